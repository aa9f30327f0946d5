#include "document/model/dtpDocumentBrackets.h"
#include "document/model/dtpPage.h"
#include "document/shapes/ShapeTags.h"
#include "foundation/core/LoggedObject.h"
#include "platform/graphics/Draw.h"
#include "platform/graphics/Stretch.h"
#include "platform/text/Numbers.h"

#include <QScopedValueRollback>

#include <algorithm>

namespace {

constexpr float LargestDpm = 5.9055118F;  // 150 dpi
/// More pixels than that for each one of the thumbnail make it slower, not better.
constexpr float EnoughPixels = 4;

bool IsPhotoBox(const TdtpShape& shape) { return shape.ClassName() == "TdtpCropBitmap"; }

bool WantsQualitySymbol(TdtpShape& shape) {
  return IsPhotoBox(shape) && shape.Tag() != PlaceholderTag && shape.Tag() < FixedPictureTag &&
         !shape.GetName().startsWith("BACKGROUND") && shape.QualityIsGood() == 0;
}

}  // namespace

/// What the view shows is there already, in its own resolution.
bool TdtpPage::IsShown() const {
  return FOwner->View() && FOwner->GetCurrentPage() == this && FOwner->ScreenDpm() <= LargestDpm;
}

TDeviceContext TdtpPage::ThumbnailContext() {
  if (IsShown()) return PrintContext(FOwner->ScreenDpm());
  const TdtpDocumentSettings& settings = FOwner->Settings();
  return PrintContext(EnoughPixels * std::min(static_cast<float>(settings.ThumbnailWidth) / FDocWidth,
                                              static_cast<float>(settings.ThumbnailHeight) / FDocHeight));
}

bool TdtpPage::PrepareThumbnail() {
  LoadPageAsNeeded();
  return IsShown() || PreparePictures(ThumbnailContext());
}

const TBitmap32* TdtpPage::GetThumbnail() {
  if (!FIsThumbnailModified && FThumbnail) return &*FThumbnail;
  FThumbnail.reset();
  if (!FOwner) return nullptr;
  LoadPageAsNeeded();
  FThumbnail = PaintThumbnail();
  FIsThumbnailModified = false;
  return &*FThumbnail;
}

TBitmap32 TdtpPage::PaintThumbnail() {
  const TdtpDocumentSettings& settings = FOwner->Settings();
  TBitmap32 thumbnail(settings.ThumbnailWidth, settings.ThumbnailHeight, ToColor32(FOwner->Color()));
  const QSize inner = thumbnail.Bounds().size() - QSize(2, 2);
  if (inner.isEmpty()) return thumbnail;
  const TDeviceContext context = ThumbnailContext();
  TBitmap32 picture(static_cast<int>(Round(context.ActualDpm * FDocWidth)),
                    static_cast<int>(Round(context.ActualDpm * FDocHeight)));
  if (picture.IsEmpty()) return thumbnail;
  const TdtpPrinting printing(*FOwner);
  const QScopedValueRollback quiet(FOwner->OnPictureMissing, {});  // nobody pays for a thumbnail
  RenderShape(picture, {0, 0, FDocWidth, FDocHeight}, context, TShapeSpace::Own);

  QRect place(QPoint(0, 0), picture.Bounds().size().scaled(inner, Qt::KeepAspectRatio));
  place.moveTo(1 + (inner.width() - place.width()) / 2, 1 + (inner.height() - place.height()) / 2);
  const bool isReduced = place.width() < picture.Width();
  StretchBitmap(thumbnail, place, picture, picture.Bounds(),
                isReduced ? TStretchFilter::Draft : TStretchFilter::Linear);

  QRect frame(QPoint(0, 0), picture.Bounds().size().scaled(thumbnail.Bounds().size(), Qt::KeepAspectRatio));
  frame.moveTo((thumbnail.Width() - frame.width()) / 2, (thumbnail.Height() - frame.height()) / 2);
  QImage image = thumbnail.AsImage();
  QPainter painter(&image);
  TCanvas canvas(painter);
  canvas.SetPen({});
  canvas.NoBrush();
  canvas.Rectangle(frame);

  const auto poor =
      std::ranges::find_if(FShapes, [](const auto& shape) { return WantsQualitySymbol(*shape); });
  if (const TBitmap32* symbol = poor == FShapes.end() ? nullptr : (*poor)->GetPictImage())
    DrawBitmap(thumbnail,
               {thumbnail.Width() / 2 - symbol->Width() / 2, thumbnail.Height() / 2 - symbol->Height() / 2},
               *symbol, TDrawMode::Blend);
  return thumbnail;
}

void TdtpPage::SetThumbnail(std::optional<TBitmap32> value) {
  FThumbnail = std::move(value);
  FIsThumbnailModified = false;
}

void TdtpPage::UpdateThumbnail() {
  GetThumbnail();
  if (FOwner) FOwner->DoPageChanged(this);
}

std::optional<TBitmap32> TdtpPage::GetThumbnail24Bit(int width) {
  try {
    LoadPageAsNeeded();
    TBitmap32 thumbnail(width, static_cast<int>(Round(FDocHeight / FDocWidth * static_cast<float>(width))),
                        {0xFFFFFFFF});
    QImage image = thumbnail.AsImage();
    QPainter painter(&image);
    Print(painter, thumbnail.Bounds(), {});
    return thumbnail;
  } catch (const std::exception& error) {
    LogExceptAction("TdtpPage", "GetThumbnail24Bit", error, eaRemoved, GetName(), llWarn);
    return std::nullopt;
  }
}
