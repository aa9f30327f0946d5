#pragma once

#include "editors/creative/dialogs/EditorDialog.h"

class THtmlLabel;

enum TDragDropTooManyImagesResult { ddApplyOnEditorAndPool, ddCancel, ddOnlyApplyToPool };

/// Asks whether a great many photos that were dropped on a page are really meant to stand on it.
class TfrmDragDropTooManyImagesMessageDialog : public TEditorDialog {
  Q_OBJECT
 public:
  static TDragDropTooManyImagesResult Execute(QWidget* owner, int imageCount, int pageCount);

  THtmlLabel* htmlLabel;
  QPushButton *btnOnlyApplyToPool, *btnApplyImages;

 private:
  explicit TfrmDragDropTooManyImagesMessageDialog(QWidget* owner);
  void InitializeDialog(int imageCount, int pageCount);
};
