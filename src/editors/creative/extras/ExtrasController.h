#pragma once

#include "editors/creative/context/EditorController.h"
#include "editors/creative/extras/SpellChecker.h"

/// Opens the windows of this room for the editor: the product's options, QR codes and the spelling of a text.
class TExtrasController : public TEditorController {
 public:
  explicit TExtrasController(TEditorContext& context);

 private:
  /// For a new code without a shape.
  void ShowQrCodeDialog(TdtpBitmapShape* shape);
  void btnTextCorrectionClick();

  std::unique_ptr<TSpellChecker> FChecker;  ///< read when it is first needed
};
