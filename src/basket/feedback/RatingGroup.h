#pragma once

#include <QButtonGroup>
#include <QWidget>

/// The answers to one question, side by side. Where all of them are ":)", ":|" or ":(", they are drawn as
/// faces.
class TRatingGroup : public QWidget {
  Q_OBJECT
 public:
  /// Options are counted from 1; 0 is none.
  TRatingGroup(const QStringList& options, int index);
  int Index() const { return std::max(0, FOptions.checkedId()); }
  bool IsChanged() const { return Index() != FFirstIndex; }

 private:
  QButtonGroup FOptions;
  int FFirstIndex;
};
