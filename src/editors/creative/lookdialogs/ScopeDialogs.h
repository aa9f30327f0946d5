#pragma once

#include "editors/creative/dialogs/EditorDialog.h"

class QRadioButton;

/// Which shapes a command changes.
enum TShapeScope { scopeAtPoint, scopeSelected, scopePage, scopeProject };

/// A panel under a heading, of whose buttons only one is checked.
TPanel* NewChoices(const QString& name, const QString& heading);
QRadioButton* AddChoice(TPanel& panel, const QString& name, const QString& caption);

/// Base of the dialogs that ask which shapes a change is for. Their own controls go above that question.
class TScopeDialog : public TEditorDialog {
  Q_OBJECT
 public:
  TScopeDialog(QWidget* owner, const QString& name, const QString& caption);

  /// Chooses the selected shapes where the change suits them, and else the page.
  void PresetScope(bool suitsSelection, int pageCount);
  TShapeScope Selection() const;  ///< 0 when nothing is checked

  QRadioButton *chbShapesSelected, *chbShapesPage, *chbShapesProject;

 protected:
  /// The keyboard comes to these first.
  void KeepTabOrder(QWidgetList first);

  QPushButton *btAbort, *btNext;
};

/// Asks which photos get a mask, or lose theirs.
class TfrmCreativeEditorMask : public TScopeDialog {
  Q_OBJECT
 public:
  explicit TfrmCreativeEditorMask(QWidget* owner);
};

/// Asks which pages get a background, and which half of them. The caller reads the buttons.
class TfrmCreativeEditorBackground : public TEditorDialog {
  Q_OBJECT
 public:
  explicit TfrmCreativeEditorBackground(QWidget* owner);

  TPanel* pnlPages;
  QRadioButton *rbtCurrentPage, *rbtAllPages, *rbtLeftPage, *rbtRightPage, *rbtDoublePage;
};
