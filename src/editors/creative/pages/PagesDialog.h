#pragma once

#include "editors/creative/dialogs/EditorDialog.h"
#include "editors/creative/dialogs/Stepper.h"

/// How many pages a book has and may have, counted as the catalogue counts them.
struct TPageLimits {
  int Current = 0, Min = 0, Max = 0, Interval = 2;
};

/// Asks how many pages a book is to gain: one interval at least, and no more than it may have.
class TfrmCreativeEditorPages : public TEditorDialog {
  Q_OBJECT
 public:
  /// `place` names the page behind which the new ones come.
  TfrmCreativeEditorPages(QWidget* owner, const TPageLimits& limits, const QString& place);

  int PageCurrent() const { return FPageCurrent; }  ///< the new number of pages

  QLabel *pnlPageCurrent, *lblPages, *lblAct;
  TStepper Stepper;
  QPushButton *btAbort, *btNext;

 protected:
  void BeforeShow() override;

 private:
  bool IsPermitted(int count) const;
  void SetPageCurrent(int count);

  const TPageLimits FLimits;
  const QString FPlace;
  int FPageCurrent;
  QString FPageStr;  ///< with its placeholders, as the portal has it
};
