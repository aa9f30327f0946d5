#include "layout/auto/LayoutApplier.h"

#include "catalogue/types/LayoutExceptions.h"
#include "document/drawn/dtpGroupShape.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/tools/DtpExtractor.h"
#include "document/tools/LayoutBoxPlace.h"
#include "platform/files/Paths.h"

namespace {

constexpr char PhotoBoxName[] = "IMAGE";
constexpr int EmptyBoxTag = -1;

/// The customer's photo boxes go, with the groups that held nothing else, and so does a background that came
/// with a template and cannot be selected.
void DeleteCropBitmapShapes(TdtpShape& parent, bool isPage) {
  for (int i = parent.GetShapeCount() - 1; i >= 0; --i) {
    TdtpShape& shape = *parent.GetShapes(i);
    bool goes = false;
    if (dynamic_cast<TdtpGroupShape*>(&shape)) {
      DeleteCropBitmapShapes(shape, false);
      goes = shape.GetShapeCount() == 0;
    } else {
      goes = (dynamic_cast<TdtpCropBitmap*>(&shape) && shape.GetName() == PhotoBoxName) ||
             (isPage && shape.GetName().startsWith("BACKGROUND") && !shape.AllowSelect());
    }
    if (goes) parent.ShapeDelete(i);
  }
}

}  // namespace

TLayoutApplier::TLayoutApplier(const QString& programFolder, const QString& projectFolder)
    : FPrgDirectory(WithTrailingSlash(programFolder)), FProjectDirectory(WithTrailingSlash(projectFolder)) {}

void TLayoutApplier::Apply(TdtpPage& page, const TBoxLayout& boxLayout, int minDpi,
                           const TDesign* design) const try {
  // All that can fail comes before the page is touched: also a design that does not suit it.
  const TDtpExtractor reader(page);
  reader.GetBackgroundPosition(design);
  std::vector<std::unique_ptr<TdtpCropBitmap>> boxes;
  for (const TImageBoxInfo& info : boxLayout) boxes.push_back(CreateBox(info, minDpi));

  DeleteCropBitmapShapes(page, true);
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
  box->SetTag(info.Filename.isEmpty() ? EmptyBoxTag : info.ShapeTag);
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
