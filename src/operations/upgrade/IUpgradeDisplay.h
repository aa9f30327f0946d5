#pragma once

#include <QStringList>

#include <memory>

/// How far the splitting of a book is; shown as long as it lives.
class ISplitProgress {
 public:
  virtual ~ISplitProgress() = default;
  virtual void ShowPart(int number) = 0;  ///< from 1
  virtual void ShowFile(int done, int total) = 0;
};

/// What the customer sees while saved projects are repaired and upgraded. Notes return once they are read.
class IUpgradeDisplay {
 public:
  virtual ~IUpgradeDisplay() = default;

  /// Between two pieces of work.
  virtual void KeepAlive() = 0;
  virtual void ShowWarning(const QString& message) = 0;
  virtual void ShowSpineAdjustment() = 0;
  /// `pages` are labels such as "Einband" and "8-9".
  virtual void ShowPageCorrection(const QString& projectTitle, const QStringList& pages) = 0;
  virtual std::unique_ptr<ISplitProgress> BeginSplit(int partCount) = 0;
};
