#pragma once

#include "editors/creative/context/EditorContext.h"

class QKeyEvent;
class TEditCommands;

/// Decides what a key means in the editor's window, before the control that has the keyboard sees it. Several
/// keys have two meanings, so this is one table in place of shortcuts.
class TEditorKeys {
 public:
  TEditorKeys(TEditorContext& context, TEditCommands& edits) : FContext(context), FEdits(edits) {}

  /// True when the key is used up.
  bool Take(const QKeyEvent& event, const QWidget* focused);

 private:
  bool TakeForPageMenu(QKeyCombination key);
  bool TakeForCommand(QKeyCombination key);
  bool TakeOnPage(QKeyCombination key);

  TEditorContext& FContext;
  TEditCommands& FEdits;
};
