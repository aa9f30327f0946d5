#include "layout/auto/LayoutApplier.h"

#include "catalogue/types/LayoutExceptions.h"
#include "document/drawn/dtpGroupShape.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/shapes/ShapeTags.h"
#include "document/tools/DtpExtractor.h"
#include "document/tools/LayoutBoxPlace.h"
#include "document/tools/ShapeWalks.h"
#include "platform/files/Paths.h"

#include <algorithm>

namespace {

constexpr char PhotoBoxName[] = "IMAGE";

/// The customer's photo boxes go, and so does a background that came with a template and cannot be selected.
void DeleteCropBitmapShapes(TdtpPage& page) {
  for (int i = page.GetShapeCount() - 1; i >= 0; --i) {
    const TdtpShape& shape = *page.GetShapes(i);
    if (HoldsPhotoBox(shape) || (shape.GetName().startsWith("BACKGROUND") && !shape.AllowSelect()))
      page.ShapeDelete(i);
  }
}

}  // namespace

/// A layout knows a single spelling of the name.
bool HoldsPhotoBox(const TdtpShape& shape) {
  return (dynamic_cast<const TdtpCropBitmap*>(&shape) && shape.GetName() == PhotoBoxName) ||
         std::ranges::any_of(ShapesOf(shape), [](const TdtpShape* child) { return HoldsPhotoBox(*child); });
}

void DissolveGroupsWithPhotos(TdtpPage& page) {
  for (int index = 0; index < page.GetShapeCount(); ++index) {
    auto* group = dynamic_cast<TdtpGroupShape*>(page.GetShapes(index));
    if (!group || !HoldsPhotoBox(*group)) continue;
    group->Ungroup();
    page.ShapeDelete(index--);
  }
  for (TdtpShape* shape : ShapesOf(page)) shape->SetSelected(false);
}

TLayoutApplier::TLayoutApplier(const QString& programFolder, const QString& projectFolder)
    : FPrgDirectory(WithTrailingSlash(programFolder)), FProjectDirectory(WithTrailingSlash(projectFolder)) {}

void TLayoutApplier::Apply(TdtpPage& page, const TBoxLayout& boxLayout, int minDpi,
                           const TDesign* design) const try {
  // All that can fail comes before the page is touched: also a design that does not suit it.
  const TDtpExtractor reader(page);
  reader.GetBackgroundPosition(design);
  std::vector<std::unique_ptr<TdtpCropBitmap>> boxes;
  for (const TImageBoxInfo& info : boxLayout) boxes.push_back(CreateBox(info, minDpi));

  DissolveGroupsWithPhotos(page);
  DeleteCropBitmapShapes(page);
  int position = reader.GetBackgroundPosition(design);
  for (auto& box : boxes) {
    TdtpShape& inserted = *box;
    page.ShapeInsert(position++, std::move(box));
    inserted.Invalidate();
  }
} catch (const std::exception& error) {
  LogExceptAction("Apply", error, eaWrapped);
  Raise(ELayoutApplierException("Unknown error while applying layout"));
}

std::unique_ptr<TdtpCropBitmap> TLayoutApplier::CreateBox(const TImageBoxInfo& info, int minDpi) const {
  auto box = std::make_unique<TdtpCropBitmap>(minDpi);
  box->SetName(PhotoBoxName);
  box->SetTag(info.Filename.isEmpty() ? PlaceholderTag : info.ShapeTag);
  box->SetFullImageStorage(rsExternal);
  box->SetStorage(rsExternal);

  const TShapePlace place = PlaceOfLayoutBox(info.Bounds, info.Angle);
  box->SetDocBoundsAndAngle(place.Left, place.Top, place.Width, place.Height, static_cast<float>(info.Angle));
  box->FixAspectRatio();
  box->SetPreserveAspect(true);

  const TdtpCreateTemplate reading(false);
  if (info.Filename.isEmpty())
    box->Image().LoadFromFile(FPrgDirectory + "Resources/KeyAccount/Default.JPG");
  else
    box->ShowFile(FProjectDirectory + "Thumbnails/" + FileNameOf(info.Filename));
  return box;
}
