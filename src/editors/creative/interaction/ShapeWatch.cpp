#include "editors/creative/interaction/ShapeWatch.h"

#include "editors/creative/context/ShapeRoles.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/application/Messages.h"
#include "platform/forms/Guards.h"

namespace {

bool IsWatchedPicture(TdtpShape& shape) {
  using namespace ShapeRoles;
  if (!AsPhotoBox(&shape)) return AsClipart(&shape) != nullptr;
  return HoldsPhoto(shape) &&
         (IsBackground(&shape) ? shape.TagVariant() == "img" : shape.GetName() == "IMAGE");
}

}  // namespace

TShapeWatch::TShapeWatch(TEditorContext& context) : TEditorController(context) {
  TEditorNotices& notices = Context.Notices;
  Hear(notices.SelectionChanged, [this] { SelectionChanged(); });
  Hear(notices.ShapeChanged, [this](TdtpShape* shape) {
    if (shape) ShapeChanged(*shape);
  });
  Hear(notices.FocusShape, [](TdtpShape* shape) {
    if (ShapeRoles::AsPhotoBox(shape)) shape->SetPreserveAspect(shape->Tag() != PlaceholderTag);
  });
  Hear(notices.ShapeDestroy, [this](TdtpShape* shape) {
    if (shape == FChangedPicture) FChangedPicture = nullptr;
  });
  Hear(notices.PageTurned, [this](int, int) { FChangedPicture = nullptr; });
}

void TShapeWatch::SelectionChanged() {
  TdtpShape* first = Document.GetSelection(0);
  const bool isPhoto =
      Document.GetSelectionCount() == 1 && ShapeRoles::AsPhotoBox(first) && first->GetName() == "IMAGE";
  QualityBeforeChange = isPhoto || ShapeRoles::AsClipart(first) ? first->QualityIsGood() : -1;
  Context.UpdateMenu();
  Context.Offers.SettingsResources();
}

void TShapeWatch::ShapeChanged(TdtpShape& shape) {
  using namespace ShapeRoles;
  using CreativeEditorTools::SmallestQrCode;
  if (!Context.Updating && AsQrCode(&shape) &&
      std::min(shape.DocWidth(), shape.DocHeight()) < SmallestQrCode) {
    const TBusyFlag updating(Context.Updating);
    shape.SetPreserveAspect(false);
    shape.DocResize(SmallestQrCode, SmallestQrCode);
    shape.SetPreserveAspect(true);
  }
  if (AsPhotoBox(&shape) && !Document.IsDragging()) shape.SetUpdate(true);
  if (shape.Selected() && IsWatchedPicture(shape) && !std::exchange(FChangedPicture, &shape))
    PostTo(*this, [this] { CheckQuality(); });
  if ((AsText(&shape) && !shape.IsEditing()) || AsClipart(&shape))
    Context.Layouts().RefreshAutoLayoutPreviewsForeground();
}

void TShapeWatch::CheckQuality() {
  TdtpShape* picture = std::exchange(FChangedPicture, nullptr);
  // Its page may have gone meanwhile, which tells nobody of the shapes on it.
  if (!Context.IsOpen() || Context.Page().ShapeIndexOf(picture) < 0) return;
  const int before = std::exchange(QualityBeforeChange, picture->QualityIsGood());
  // A command that is still running speaks for itself.
  if (before == 1 && QualityBeforeChange == 0 && !Context.Busy) Context.Offers.QualityDialog(std::nullopt, 1);
}
