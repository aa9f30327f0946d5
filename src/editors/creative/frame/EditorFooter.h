#pragma once

#include "editors/creative/context/EditorController.h"

class QLabel;
class QPushButton;
class QToolButton;

/// The strip at the foot of the editor: the ways out, what is being made, and what it costs.
class TEditorFooter : public TEditorController {
 public:
  explicit TEditorFooter(TEditorContext& context);

  QWidget* const pnlFooter;
  QPushButton *btnBackward, *btnForward;

 protected:
  bool eventFilter(QObject* watched, QEvent* event) override;

 private:
  QLabel* NewLabel(QWidget* parent, const QString& name, const char* skin);
  void ProjectDescription();
  void SetForwardButtonText();
  void RepositionFooterElements();
  void PlaceDescription(const QRect& place, bool isCompact);

  TEditorCommand acPriceList;
  QToolButton* btnProductChange;
  QWidget* pnlDescription;
  QLabel *lblHint, *lblDescription1, *lblDescription2, *lblDescription3, *lblPreis;
};
