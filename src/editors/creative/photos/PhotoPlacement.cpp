#include "editors/creative/photos/PhotoPlacement.h"

#include "document/crop/EnhancementPanel.h"
#include "document/tools/DtpExtractor.h"
#include "editors/creative/context/EditorContext.h"
#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/context/SinglePages.h"
#include "editors/creative/photos/NewBoxPlaces.h"
#include "foundation/core/LoggedObject.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/PictureNames.h"
#include "operations/shapes/PictureShapes.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "products/lookups/ProjectLookups.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

#include <algorithm>
#include <cmath>

namespace {
bool IsPngFile(const QString& file) { return SameText(ExtensionOf(file), u".png"); }

bool IsImageAllowedToDrop(const QString& file) {
  return IsPngFile(file) || SameText(ExtensionOf(file), u".jpg") || SameText(ExtensionOf(file), u".jpeg");
}

bool GetsPhotoBox(const QString& file) {
  return IsImageAllowedToDrop(file) && !IsPngFile(file) && !StoredPhotoSize(file).isEmpty();
}

TdtpCropBitmap* AsDropTarget(TdtpShape* shape) {
  TdtpCropBitmap* box = ShapeRoles::AsPhotoBox(shape);
  const bool takesPhotos =
      box && box->Tag() != NeverFilledTag && !box->GetName().startsWith("BACKGROUND", Qt::CaseInsensitive);
  return takesPhotos ? box : nullptr;
}

void AddImageToCropBitmap(TdtpCropBitmap& box, const QString& file, int tag) {
  if (TdtpMemoShape* caption = box.GetMemo()) caption->SetText({});
  CreativeEditorTools::MirrorPhoto(box, false, false);
  SetTagOfNewPhoto(box, tag);
  CreativeEditorTools::LoadPhoto(box, file);
  box.SetUpdate(true);
  box.Changed();
}
}  // namespace

bool TPhotoPlacement::Arranges(const QStringList& thumbnails) const {
  using CreativeEditorTools::IsPageFreeOfShapes;
  TdtpPage& page = FContext.Page();
  const auto photos = std::ranges::count_if(thumbnails, GetsPhotoBox);
  if (photos == 0) return false;
  if (IsPageFreeOfShapes(page)) return true;

  const std::deque<TdtpCropBitmap*> empty = GetEmptyCropBitmapShapes(nullptr);
  if (photos == 1 || empty.size() != 1 || TDtpExtractor(page).GetImageBoxCount() != 1) return false;
  const TdtpCropBitmap& box = *empty.front();
  if (box.GetHasEffects() || box.DocAngle() != 0) return false;  // framed, masked or turned: meant to stay
  // The chosen design of a calendar tells the layout where its days are. Of one that the shop has withdrawn
  // only the pictures are left on the page, and they would hide the photos.
  IDesignCatalogue& designs = FContext.Designs();
  return designs.IsDesignServiceActive() ? designs.GetCurrentDesign() != nullptr
                                         : IsPageFreeOfShapes(page, &box);
}

bool TPhotoPlacement::DropImagesToDocument(const QStringList& thumbnails, TFloatPoint place,
                                           TdtpShape* droppedOn) {
  if (thumbnails.isEmpty()) return false;
  CreativeEditorTools::UnselectAll(FContext.Document);
  const bool areArranged = Arranges(thumbnails);
  TOutcome outcome;
  {
    const TUndoBracket step(FContext.UndoObj);
    outcome = AddImagesToDocument(thumbnails, place, AsDropTarget(droppedOn));
  }
  TellLayouts(areArranged);
  FContext.Offers.ApplyZoom();
  TellWhatWasLeftOut(outcome);
  // What is arranged gets other sizes, and is judged then.
  return outcome.HasPoorQuality && !(areArranged && FContext.Layouts().IsVeririZadudeActive());
}

TPhotoPlacement::TOutcome TPhotoPlacement::AddImagesToDocument(const QStringList& thumbnails,
                                                               TFloatPoint place, TdtpCropBitmap* target) {
  TdtpPage& page = FContext.Page();
  std::deque<TdtpCropBitmap*> boxes = GetEmptyCropBitmapShapes(target);
  if (target) boxes.push_front(target);
  const bool fillsPage = PortalTools::GetArticleImagebox(*FContext.xmlProject) == "FILL";
  TOutcome outcome;
  const auto goOnFrom = [&place](float left, float top) { place = {left + CascadeStep, top + CascadeStep}; };
  auto following = static_cast<int>(thumbnails.size());
  for (const QString& file : thumbnails) {
    --following;
    if (!IsImageAllowedToDrop(file)) continue;
    const QSize pixels = StoredPhotoSize(file);
    TdtpCropBitmap* box = nullptr;
    if (pixels.isEmpty()) {
      outcome.Unreadable.append(file);
    } else if (IsPngFile(file)) {
      FContext.Offers.AddClipart(file, QPointF(place.X, place.Y), PlainPictureTag);
      goOnFrom(place.X, place.Y);
    } else if (!boxes.empty()) {
      box = boxes.front();
      boxes.pop_front();
      AddImageToCropBitmap(*box, file, FContext.Offers.IsImageEnhancementActivated(file));
      if (box == target) goOnFrom(std::trunc(box->DocLeft()), std::trunc(box->DocTop()));
    } else if (!SameText(FContext.Product(), u"STR")) {  // a sticker has the boxes that it came with
      box = &AddCropBitmapShape(file, FContext.Offers.IsImageEnhancementActivated(file),
                                fillsPage ? TSingleRect{0, 0, page.DocWidth(), page.DocHeight()}
                                          : GetDefaultCropBitmapSize(page, PrintedPartOfPage(FContext),
                                                                     pixels, place.X, place.Y, following));
      goOnFrom(box->DocLeft(), box->DocTop());
    }
    if (box && box->QualityIsGood() == 0) outcome.HasPoorQuality = true;
  }
  return outcome;
}

std::deque<TdtpCropBitmap*> TPhotoPlacement::GetEmptyCropBitmapShapes(const TdtpCropBitmap* except) const {
  std::deque<TdtpCropBitmap*> boxes;
  for (TdtpShape* shape : ShapesOf(FContext.Page())) {
    TdtpCropBitmap* box = ShapeRoles::AsPhotoBox(shape);
    if (box && box != except && box->Tag() != NeverFilledTag &&
        SameText(FileNameOf(box->Image().GetFileName()), u"DEFAULT.JPG"))
      boxes.push_back(box);
  }
  return boxes;
}

bool TPhotoPlacement::HasEmptyBox(const TdtpShape& marked) const {
  return std::ranges::any_of(GetEmptyCropBitmapShapes(nullptr), [&marked](const TdtpCropBitmap* box) {
    return box->GetIndex() > marked.GetIndex() || !marked.BoundsRect().contains(box->BoundsRect());
  });
}

TdtpCropBitmap& TPhotoPlacement::AddCropBitmapShape(const QString& file, int tag, const TSingleRect& place) {
  auto created =
      CreativeEditorTools::NewPhotoBox(CreativeEditorTools::GetLowResDpi(*FContext.xmlProject),
                                       {place.Left, place.Top, place.Width, place.Height}, 0, file);
  TdtpCropBitmap& box = *created;
  box.SetName("IMAGE");
  box.SetTag(tag);
  FContext.Document.ShapeInsert(FContext.GetImageShapeInsertIndex(), std::move(created));
  return box;
}

void TPhotoPlacement::AddEmptyBox() {
  CreativeEditorTools::UnselectAll(FContext.Document);
  TdtpPage& page = FContext.Page();
  // A single box would be laid across the whole double page, and hide the paper that was chosen for it.
  const bool wasFree = CreativeEditorTools::IsPageFreeOfShapes(page) &&
                       std::ranges::none_of(ShapesOf(page), ShapeRoles::IsBackground);
  {
    const TUndoBracket step(FContext.UndoObj);
    TdtpCropBitmap& box =
        AddCropBitmapShape(CreativeEditorTools::PlaceholderPictureFile(), PlaceholderTag,
                           NextEmptyBoxPlace(page, PrintedPartOfPage(FContext), ImageLastPos));
    box.SetSelected(true);
    FContext.Document.SetFocusedShape(&box);
    FContext.View.ScrollTo(box.BoundsRect());
  }
  TellLayouts(wasFree);
}

void TPhotoPlacement::TellLayouts(bool areArranged) {
  FContext.Layouts().FillVeririZadudeComboboxImagesOnlyBoxesLayer();
  if (areArranged) FContext.Layouts().FreePageFilled();
}

void TPhotoPlacement::TellWhatWasLeftOut(const TOutcome& outcome) const {
  QStringList names;
  for (const QString& file : outcome.Unreadable) {
    const QString chosen = CreativeEditorTools::GetImageFileName(*FContext.xmlProject, file);
    names.append(FileNameOf(chosen.isEmpty() ? file : chosen));
  }
  if (!names.isEmpty())
    MainApp.GetUIServices()->ShowWarningMessage(Format(
        _("Diese Fotos lassen sich nicht öffnen und wurden nicht platziert:\r\r%s"), {names.join(", ")}));
}
