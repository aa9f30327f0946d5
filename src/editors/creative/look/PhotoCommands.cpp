/*
 * Serves the tool box commands for one photo, the first shape of the selection. A shared wrapper
 * finds the photo box, marks the editor as busy during the work, then updates the menu and
 * repaints. Turning loads another picture file into the box, zooming moves the crop rectangle, and
 * both record an undo step once the new state is known.
 */
#include "editors/creative/look/PhotoCommands.h"

#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/look/TurnedPhotos.h"
#include "foundation/core/ILogger.h"
#include "operations/shapes/PictureShapes.h"
#include "operations/shapes/PictureStore.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/forms/Guards.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

TPhotoCommands::TPhotoCommands(TEditorContext& context) : TEditorController(context) {
  const auto serve = [this](TEditorCommand& command, std::function<void(TdtpCropBitmap&)> work) {
    command.Serve([this, work = std::move(work)] {
      TdtpCropBitmap* box = ShapeRoles::AsPhotoBox(Document.GetSelection(0));
      // Without a selected photo box the command does nothing, so the work functions can take a
      // reference.
      if (!box) return;
      {
        // The inner block ends the busy state before the menu is updated and the page repainted.
        const TBusyFlag busy(Context.Busy);
        work(*box);
      }
      Context.UpdateMenu();
      Document.Repaint();
    });
  };
  TEditorCommands& commands = Context.Commands;
  serve(commands.acShapeRotateRight, [this](TdtpCropBitmap& box) { Rotate(box, true); });
  serve(commands.acShapeRotateLeft, [this](TdtpCropBitmap& box) { Rotate(box, false); });
  serve(commands.acShapeCropPlus, [this](TdtpCropBitmap& box) { ZoomCrop(box, false); });
  serve(commands.acShapeCropMinus, [this](TdtpCropBitmap& box) { ZoomCrop(box, true); });
  serve(commands.acShapeCropping, [this](TdtpCropBitmap& box) { Context.Offers.ShowCropWindow(box); });
  serve(commands.acShapeAsBackground, [this](TdtpCropBitmap& box) { UseAsBackground(box); });
}

void TPhotoCommands::Rotate(TdtpCropBitmap& box, bool clockwise) {
  TDefaultLogger::GetInstance()->Info("frmCreativeEditor.acShapeRotateRightExecute",
                                      clockwise ? "Sender:btnShapeRotateRight" : "Sender:btnShapeRotateLeft");
  std::optional<QString> turned;
  {
    const TWaitCursor cursor;
    // In a mirror things turn the other way.
    const bool isInMirror = box.Mirrored() != box.Flipped();
    // One reflection reverses the direction: a mirrored box turned clockwise needs its file turned
    // counterclockwise. Mirrored and flipped together make a half turn, so the direction stays.
    turned = TurnedPhoto(TPictureStore(), box.Image().GetFileName(), clockwise != isInMirror);
  }
  // Checked before the undo step opens, so a failure leaves the box untouched and no empty step
  // behind.
  if (!turned)
    return MainApp.GetUIServices()->ShowWarningMessage(
        _("Das Foto konnte nicht gedreht werden. Seine Datei fehlt oder ist beschädigt, oder auf dem "
          "Datenträger ist kein Platz mehr. Ihre Seite bleibt, wie sie war."));
  const TUndoBracket step(Context.UndoObj, undoSelected);
  CreativeEditorTools::LoadPhoto(box, *turned);
  box.Changed();
}

void TPhotoCommands::ZoomCrop(TdtpCropBitmap& box, bool showsMore) {
  // A box without a crop of its own starts from its default one.
  const TCropRect crop = box.CropRect().IsSet() ? box.CropRect() : box.GetDefaultCropRect();
  const TCropRect zoomed = ZoomedCropRect(crop, box.Image().GetPictureSize(), showsMore ? 1 : -1, {});
  // If zooming yields the same rectangle, no undo step is made.
  if (zoomed != crop) {
    const TUndoBracket step(Context.UndoObj, undoSelected);
    box.SetCropRect(zoomed);
    box.Changed();
  }
  Context.Page().SetModified(true);
  Document.SetModified(true);
}

void TPhotoCommands::UseAsBackground(TdtpCropBitmap& box) {
  constexpr int opacity = 120;
  // This product gets no background from here, and its selection stays.
  if (Context.Product() == "STR") return;
  const QString photo = TPictureStore().ImageFile(FileNameOf(box.Image().GetFileName()));
  if (HasContent(photo))
    Context.Offers.AddBackground(
        {ResolvePath(photo), "STRETCH", opacity, true, box.Flipped(), box.Mirrored()});
  else
    MainApp.GetUIServices()->ShowWarningMessage(
        _("Dieses Foto kann nicht als Hintergrund verwendet werden, weil seine Datei fehlt."));
  CreativeEditorTools::UnselectAll(Document);
}
