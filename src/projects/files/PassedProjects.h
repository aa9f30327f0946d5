#pragma once

#include <QSet>
#include <QString>

/// The projects that have passed a check of the start, each with the sizes and times that its two files had,
/// so that the next start need not load them. Losing the list costs a moment.
class TPassedProjects {
 public:
  /// Each check has a list of its own, in the folder "Temp".
  explicit TPassedProjects(const QString& listName);

  /// Whether it passed last time and has not changed since.
  bool Contains(const QString& projectFile) const;
  void Add(const QString& projectFile);
  /// What was added takes the place of the old list. A failure is logged.
  void Save() const;

 private:
  const QString FFile;
  QSet<QByteArray> FKnown, FPassed;
};
