#pragma once

#include "editors/creative/dialogs/EditorDialog.h"

/// Says that the product of an archive is not sold here.
class TfrmProjectImportError : public TEditorDialog {
  Q_OBJECT
 public:
  explicit TfrmProjectImportError(QWidget* owner);
};
