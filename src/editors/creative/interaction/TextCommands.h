#pragma once

#include "editors/creative/context/EditorController.h"
#include "shell/state/Variables.h"

/// Adds text boxes, and sees typing in place from its start to its end.
class TTextCommands : public TEditorController {
 public:
  explicit TTextCommands(TEditorContext& context);

  /// In the tool box of texts.
  TEditorCommand acTextEdit, acTextDelete;

  /// How a new text box looks: as the customer last chose, or as the design wants it.
  Variables::FontText_rec GetTextSettings(bool useDefaultAlignment) const;

 private:
  void acShapeAddTextExecute();
  void StartFromSheet();
  void KeepPlace(const TdtpShape& box);
  TFloatPoint NextPlace(const TFloatRect& first);
  void DeleteText();
  void EditClosed(TdtpShape* shape);
  void SettleTag(TdtpShape* shape);

  Variables::Rec_LastShapePos TextLastPos;
  /// Escape gives a text its former words back only after its editing has ended.
  TdtpShape* FJustEdited = nullptr;
};
