/*
 * Serves the commands for frame, shadow and image effects by one route: the busy flag is set, open
 * text editing is closed, and a dialog is preset from the selection and shown. Only a confirmed
 * dialog leads to a change, which is passed on with the scope chosen in it.
 */
#include "editors/creative/look/EffectCommands.h"

#include "document/effects/dtpFrameEffects.h"
#include "document/effects/dtpShadowEffects.h"
#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/look/ShapeEffects.h"
#include "editors/creative/lookdialogs/frmColors.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/forms/Guards.h"
#include "platform/text/Numbers.h"

#include <QCheckBox>
#include <QLineEdit>

TEffectCommands::TEffectCommands(TEditorContext& context) : TEditorController(context) {
  const auto serve = [this](TEditorCommand& command, void (TEffectCommands::*click)()) {
    command.Serve([this, click] {
      // Held until the click handler returns, thus for as long as the dialog is open. Editing is
      // closed before the handler looks at the selection.
      const TBusyFlag busy(Context.Busy);
      CreativeEditorTools::EditClose(Document);
      (this->*click)();
    });
  };
  serve(Context.Commands.acFrame, &TEffectCommands::btnFrameClick);
  serve(Context.Commands.acShadow, &TEffectCommands::btnShadowClick);
  serve(Context.Commands.acImageEffects, &TEffectCommands::btnImageEffectsClick);
}

bool TEffectCommands::Ask(TScopeDialog& dialog, const std::function<bool(TdtpShape&)>& suits) {
  bool suitsSelection = false;
  // The `|=` calls `suits` even after a match, which matters because the callbacks also fill in
  // the dialog. Where several shapes carry the effect, the last one seen sets the preset.
  const auto look = [&](TdtpShape& shape) { suitsSelection |= suits(shape); };
  for (TdtpShape* shape : Document.SelectedShapes()) {
    look(*shape);
    if (ShapeRoles::IsGroup(shape)) ForEachShape(*shape, look);
  }
  dialog.PresetScope(suitsSelection, Document.GetPageCount());
  return dialog.ShowModal() == mrOk;
}

void TEffectCommands::btnFrameClick() {
  TfrmCreativeEditorFrames dialog(&Context.Window);
  const bool isConfirmed = Ask(dialog, [&dialog](TdtpShape& shape) {
    const TdtpCropBitmap* box = AsFramedPhoto(shape);
    // Without a frame effect the dialog keeps its own defaults, but the photo still counts as
    // suitable.
    if (const auto* frame = box ? box->EffectByClass<TdtpFrameEffect>() : nullptr) {
      dialog.edtFrameWidth->setText(QString::number(Round(frame->FrameWidth())));
      dialog.btnFrameColor->SetColor(frame->FrameColor());
    }
    return box != nullptr;
  });
  if (isConfirmed) SetFrame(Context, dialog.Selection(), dialog.btnFrameColor->Color(), dialog.FrameWidth());
}

void TEffectCommands::btnShadowClick() {
  TfrmCreativeEditorShadow dialog(&Context.Window);
  const bool isConfirmed = Ask(dialog, [&dialog](TdtpShape& shape) {
    const TdtpCropBitmap* box = AsFramedPhoto(shape);
    if (const auto* shadow = box ? box->EffectByClass<TdtpShadowEffect>() : nullptr)
      dialog.btnShadowColor->SetColor(shadow->Color());
    return box != nullptr;
  });
  if (isConfirmed)
    SetShadow(Context, dialog.Selection(), dialog.chbEnabled->isChecked(), dialog.btnShadowColor->Color());
}

void TEffectCommands::btnImageEffectsClick() {
  TfrmCreativeEditorEffects dialog(&Context.Window);
  // This check only judges the shape; no current effect is read into the dialog.
  if (Ask(dialog, [](TdtpShape& shape) { return ShapeRoles::AsBitmap(&shape) != nullptr; }))
    SetSepiaEffect(Context, dialog.Selection(), dialog.effSelected());
}
