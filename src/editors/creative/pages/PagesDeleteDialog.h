#pragma once

#include "editors/creative/pages/PagesDialog.h"
#include "editors/creative/preview/PageStripList.h"

/// Lets the customer mark the sheets that are to leave a book, of two pages each: a multiple of the interval,
/// and no more than it can spare.
class TfrmCreativeEditorPagesDelete : public TEditorDialog {
  Q_OBJECT
 public:
  /// One interval of sheets is marked from the start, beginning with the focused one, until the customer
  /// marks another.
  TfrmCreativeEditorPagesDelete(QWidget* owner, const TPageLimits& limits, std::vector<TThumbnailItem> sheets,
                                int focused);

  std::vector<int> MarkedSheets() const { return vrtPages->Selection(); }

  QLabel *lblCheck, *lblHint, *lblInterval, *lblNewCount;
  TPageStripList* vrtPages;
  QPushButton *btAbort, *btNext;

 protected:
  void BeforeShow() override;
  void showEvent(QShowEvent* event) override;

 private:
  void MarkFirstInterval();
  void SelectionChanged();

  const TPageLimits FLimits;
  const int FFocused;
  std::vector<int> FMarked;
  QString FPageNewCountStr, FPageIntervalStr;  ///< with their placeholders, as the portal has them
};
