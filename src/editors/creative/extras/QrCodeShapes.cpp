#include "editors/creative/extras/QrCodeShapes.h"

#include "document/tools/DtpExtractor.h"
#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/context/SinglePages.h"
#include "foundation/core/LoggedObject.h"
#include "foundation/imaging/ImageTools.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/PictureNames.h"
#include "operations/shapes/PictureShapes.h"
#include "operations/shapes/PictureStore.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/files/SafeFile.h"
#include "platform/forms/Guards.h"
#include "platform/images/Jpeg.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

namespace {

/// Gives the file that the page shows; empty when it could not be written.
QString StoreQrPicture(const TBitmap32& picture, const QString& name) {
  try {
    const TWaitCursor cursor;
    return TPictureStore().Add(name, EncodeJpeg(picture, {.Quality = 100}));
  } catch (const EFileError& error) {
    LogExceptAction("TfrmCreativeEditorBarcode", "GetBarcode", error, eaRemoved, {}, llError);
    MainApp.GetUIServices()->ShowWarningMessage(
        _("Der QR-Code konnte nicht gespeichert werden. Bitte prüfen Sie, ob auf dem Datenträger mit Ihren "
          "Projekten noch Platz ist. Ihre Seite bleibt, wie sie war."));
    return {};
  }
}

}  // namespace

void AddQrCode(TEditorContext& context, const TQrCode& code, std::optional<QPoint> pos) {
  using namespace CreativeEditorTools;
  const TBitmap32 picture = code.Draw();
  const QString file = StoreQrPicture(picture, GetQrCodeFileName(".JPG", false));
  if (file.isEmpty()) return;
  TDefaultLogger::GetInstance()->Info("TfrmCreativeEditor.AddQrCode", "ShapeFileName:" + file);
  const auto side = static_cast<float>(ImageTools::GetCmFromPixel(picture.Width(), {TQrCode::Dpi}) * 10);
  const QPointF middle = PrintedPartOfPage(context).center();
  const TFloatPoint corner =
      pos ? context.PagePoint(*pos)
          : TFloatPoint{static_cast<float>(middle.x()) - side / 2, static_cast<float>(middle.y()) - side / 2};
  auto shape = NewPicture(GetLowResDpi(*context.xmlProject), {corner.X, corner.Y, side, side}, 0, file);
  shape->FixAspectRatio();
  shape->SetName("QRCODE");
  shape->SetTag(ContentTag);
  shape->SetAllowRotate(false);
  shape->SetTagVariant(code.ToSettings());
  UnselectAll(context.Document);
  const TBusyFlag updating(context.Updating);
  const TUndoBracket step(context.UndoObj);
  const TdtpBitmapShape& added = *shape;
  context.Document.ShapeInsert(TDtpExtractor(context.Page()).GetFrontPosition(true), std::move(shape));
  context.Document.SetModified(true);
  if (!pos) context.View.ScrollTo(added.BoundsRect());
}

void ChangeQrCode(TEditorContext& context, TdtpBitmapShape& shape, const TQrCode& code) {
  const QString file = StoreQrPicture(code.Draw(), CreativeEditorTools::GetBitmapFileName(".JPG", false));
  if (file.isEmpty()) return;
  const TBusyFlag updating(context.Updating);
  const TUndoBracket step(context.UndoObj);
  const TShapePlace place{shape.DocLeft(), shape.DocTop(), shape.DocWidth(), shape.DocHeight()};
  shape.Image().LoadFromFile(file);
  shape.SetTagVariant(code.ToSettings());
  shape.SetDocBounds(place.Left, place.Top, place.Width, place.Height);
  context.Document.SetModified(true);
}
