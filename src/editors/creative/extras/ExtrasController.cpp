#include "editors/creative/extras/ExtrasController.h"

#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/extras/QrCodeShapes.h"
#include "editors/creative/extras/frmCreativeEditorBarcode.h"
#include "editors/creative/extras/frmCreativeEditorOptions.h"
#include "editors/creative/extras/frmCreativeEditorSpell.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/files/Paths.h"
#include "platform/forms/Guards.h"
#include "shell/state/Variables.h"

TExtrasController::TExtrasController(TEditorContext& context) : TEditorController(context) {
  Context.Offers.ChangeOptions = [this] {
    return TfrmCreativeEditorOptions::ChangeOptions(&Context.Window, *Context.xmlProject,
                                                    Variables::Project.FileName);
  };
  Context.Commands.acQRCode.Serve([this] { ShowQrCodeDialog(nullptr); });
  Context.Offers.EditQrCode = [this](TdtpBitmapShape& shape) { ShowQrCodeDialog(&shape); };
  Context.Commands.acTextCorrection.Serve([this] { btnTextCorrectionClick(); });
}

void TExtrasController::ShowQrCodeDialog(TdtpBitmapShape* shape) {
  {
    const TBusyFlag busy(Context.Busy);
    CreativeEditorTools::EditClose(Document);
    TfrmCreativeEditorBarcode dialog(&Context.Window);
    if (shape && !shape->TagVariant().isEmpty()) dialog.SetBarCodeText(shape->TagVariant());
    if (dialog.ShowModal() != mrOk) return;
    if (shape)
      ChangeQrCode(Context, *shape, dialog.GetBarcode());
    else
      AddQrCode(Context, dialog.GetBarcode());
  }
  Context.UpdateMenu();
}

void TExtrasController::btnTextCorrectionClick() {
  {
    const TBusyFlag busy(Context.Busy);
    CreativeEditorTools::EditClose(Document);
    if (!FChecker) {
      const TWaitCursor cursor;
      FChecker = std::make_unique<TSpellChecker>(ResourcesFolder() + "Dictionaries");
    }
    TfrmCreativeEditorSpell window(&Context.Window, *FChecker);
    const TUndoBracket step(Context.UndoObj);
    CreativeEditorFunctions::TextCorrection(&Document, window);
  }
  Context.UpdateMenu();
}
