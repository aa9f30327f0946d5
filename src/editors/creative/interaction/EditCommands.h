#pragma once

#include "editors/creative/context/EditorController.h"

/// The commands that work on the selected shapes as a whole: undo and redo, deleting, stacking, grouping and
/// aligning. It also says when they can be used.
class TEditCommands : public TEditorController {
 public:
  explicit TEditCommands(TEditorContext& context);

  TEditorCommand acSelectAll, acGroup, acUngroup;

  /// With Alt held a double page counts as one.
  void SetAlignment(Qt::Alignment where);
  /// `align` is one of the document's own, such as AlignLeft.
  void AlignToEachOther(void (TdtpDocument::*align)());
  /// By millimetres. A run of them on one selection is one step.
  void MoveSelection(float right, float down);

 private:
  void StepThroughLog(const QString& command, void (TEditorUndo::*step)(), size_t pages);
  void acDeleteExecute();
  void acGroupExecute();
  void acUngroupExecute();
  void Restack(void (*move)(TdtpPage&, const TDesign*));
  /// Ends a text edit, and makes one step of the work.
  void ChangePage(const std::function<void()>& work, TEditorUndoType kind = undoPage);
  void UpdateMenu();
};
