#pragma once

#include "editors/creative/dialogs/EditorDialog.h"

/// A dialog that is as large as the main window and takes its place: where it is moved, that one follows.
class TCoveringWindow : public TEditorDialog {
  Q_OBJECT
 public:
  TCoveringWindow(QWidget* owner, const QString& name, const QString& caption);

 protected:
  void moveEvent(QMoveEvent* event) override;
};
