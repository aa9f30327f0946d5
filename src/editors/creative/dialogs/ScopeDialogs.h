#pragma once

#include "editors/creative/dialogs/EditorDialog.h"

class QRadioButton;

/// Which shapes a command changes.
enum TShapeScope { scopeAtPoint, scopeSelected, scopePage, scopeProject };

/// Asks which photos get a mask, or lose theirs.
class TfrmCreativeEditorMask : public TEditorDialog {
  Q_OBJECT
 public:
  TfrmCreativeEditorMask(QWidget* owner, bool hasSelection);

  TShapeScope effSelect() const;

  QRadioButton *chbShapesSelected, *chbShapesPage, *chbShapesProject;
};

/// Asks which pages get a background, and which half of them. The caller reads the buttons.
class TfrmCreativeEditorBackground : public TEditorDialog {
  Q_OBJECT
 public:
  explicit TfrmCreativeEditorBackground(QWidget* owner);

  TPanel* pnlPages;
  QRadioButton *rbtCurrentPage, *rbtAllPages, *rbtLeftPage, *rbtRightPage, *rbtDoublePage;
};
