#include "layout/auto/LayoutApplier.h"

#include "document/drawn/dtpGroupShape.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/tools/DtpExtractor.h"
#include "layout/types/LayoutExceptions.h"
#include "platform/files/Paths.h"

#include <QtMath>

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

  // A shape turns about its left top corner; a layout's box turns about its middle.
  const double width = (info.Bounds.Right - info.Bounds.Left) / 10.0;
  const double height = (info.Bounds.Bottom - info.Bounds.Top) / 10.0;
  const double cos = std::cos(qDegreesToRadians(info.Angle)), sin = std::sin(qDegreesToRadians(info.Angle));
  const double left = info.Bounds.Left / 10.0 + (width - cos * width - sin * height) / 2;
  const double top = info.Bounds.Top / 10.0 + (height - cos * height + sin * width) / 2;
  box->SetDocBoundsAndAngle(float(left), float(top), float(width), float(height), float(info.Angle));
  box->FixAspectRatio();
  box->SetPreserveAspect(true);

  const TdtpCreateTemplate reading(false);
  box->Image().LoadFromFile(FileExists(info.Filename)
                                ? FProjectDirectory + "Thumbnails/" + FileNameOf(info.Filename)
                                : FPrgDirectory + "Resources/KeyAccount/Default.JPG");
  return box;
}
