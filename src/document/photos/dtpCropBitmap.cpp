/*
 * Keeps the cut of a photo box in step with the photo, the size of the box and the mouse, and
 * measures the print quality of that cut. FCropRect is what is shown; FChosenCut is the cut that
 * later changes of proportions start from, so that reshaping a box repeatedly adds up no losses.
 * New rectangles are computed by the functions of dtpCropRect and mostly go through SetCropRect,
 * which clears FChosenCut, so whoever wants to keep that sets it again afterwards. TakePictureSize
 * serves a photo whose size becomes known only later.
 */
#include "document/photos/dtpCropBitmap.h"

#include "document/photos/dtpStoredCrop.h"
#include "document/shapes/ShapeHost.h"
#include "document/storage/dtpDefaults.h"
#include "platform/files/Paths.h"
#include "platform/text/Numbers.h"

#include <algorithm>
#include <cmath>

namespace {

/// A crop that just reaches the limit still counts as poor.
constexpr float Reserve = 1.05F;

bool IsSideOfBox(THitTestInfo hit) {
  using enum THitTestInfo;
  return hit == htLeft || hit == htRight || hit == htTop || hit == htBottom;
}

/// Sizes are stored with six digits, so a part that is computed again may differ by a pixel.
bool IsAlike(const TCropRect& a, const TCropRect& b) {
  return std::abs(a.Left - b.Left) <= 1 && std::abs(a.Top - b.Top) <= 1 && std::abs(a.Right - b.Right) <= 1 &&
         std::abs(a.Bottom - b.Bottom) <= 1;
}

/// Towards zero, but for what turning a way leaves of a whole number.
double WholePixels(double way) { return std::trunc(way + std::copysign(1e-3, way)); }

}  // namespace

TdtpCropBitmap::TdtpCropBitmap() {
  // Makes the first PaintDib forget the screen preview.
  FUpdate = true;
  FImage.SetStorage(rsExternal);
}

TdtpCropBitmap::TdtpCropBitmap(int lowResDpi) : TdtpCropBitmap() {
  // From dots per inch to pixels per millimetre: 120 becomes about 4.72.
  FLowresDPM = static_cast<float>(lowResDpi) / 25.4F;
}

// The photo. ------------------------------------------------------------------------------------------------

void TdtpCropBitmap::ResourceAfterLoadFromFile() {
  const QSize photo = FImage.GetPictureSize();
  SetPlaceholderVisible(photo.isEmpty());
  // The chosen cut was measured in the photo before, so it goes even when the new file gives no
  // size. FCropRect stays as it was in that case.
  FChosenCut = {};
  if (photo.isEmpty()) return;
  FCropRect = {0, 0, photo.width(), photo.height()};
  if (FAdaptAspectToImage)
    TakeProportionsOf(photo);
  else
    FCropRect = GetDefaultCropRect();
  FixAspectRatio();
  Regenerate();
}

bool TdtpCropBitmap::IsEmpty() {
  // Has to come before HasPicture, since it may find the file in another place.
  LocatePicture();
  return !HasPicture();
}

// Quality. --------------------------------------------------------------------------------------------------

void TdtpCropBitmap::SetLowresDpm(float value) {
  if (value == FLowresDPM) return;
  FLowresDPM = value;
  Refresh();
}

TFloatPoint TdtpCropBitmap::LeastCropSize() {
  // The limit counts pixels of the full photo, but the result is in pixels of the copy in the box.
  // A copy of 1000 x 750 of a photo of 4000 x 3000 has scale 4; in a box of 100 x 75 mm the
  // default limit gives about 118 x 89. An unset result means that nothing can be measured, and
  // QualityIsGood takes it as good.
  const QSize photo = FImage.GetPictureSize(), full = FullPhotoSize();
  if (photo.isEmpty() || full.isEmpty() || !(FDocWidth > 0 && FDocHeight > 0)) return {};
  const auto width = static_cast<float>(photo.width()), height = static_cast<float>(photo.height());
  const bool isWhole = photo.width() >= full.width() && photo.height() >= full.height();
  const float scale = isWhole ? 1 : static_cast<float>(full.width()) / width;
  // A photo with fewer pixels than the limit is good enough as a whole at best.
  const float dpm = std::min({width * scale / FDocWidth, height * scale / FDocHeight, FLowresDPM});
  // A whole photo of 400 x 300 in a box of 100 x 75 mm has 4 pixels per millimetre, less than
  // 4.72. The result is then all of the photo, and ResizeCrop cannot zoom in.
  return {dpm * FDocWidth / scale, FDocHeight * dpm / scale};
}

int TdtpCropBitmap::QualityIsGood() {
  // Files whose names start with these letters, in upper or lower case, count as good without
  // being measured.
  const QString name = FileNameOf(FImage.GetFileName()).toUpper();
  if (name.startsWith("COL") || name.startsWith("PAT")) return 1;
  const TFloatPoint least = LeastCropSize();
  if (least == TFloatPoint{}) return 1;
  const TCropRect cut = Cut();
  // Both directions must pass: where 118 pixels are the least width, the cut needs more than about
  // 124.
  return least.X * Reserve < static_cast<float>(cut.Width()) &&
         least.Y * Reserve < static_cast<float>(cut.Height());
}

int TdtpCropBitmap::GetQuality() {
  if (!(FDocWidth > 0 && FDocHeight > 0)) return 0;
  const TCropRect cut = Cut();
  // The worse direction decides. At the default limit a box of 100 x 100 mm needs 472 pixels each
  // way, so a cut of 472 x 236 gives 50. An unset cut gives 0.
  return static_cast<int>(Round(100 * std::min(cut.Height() / double(FDocHeight * FLowresDPM),
                                               cut.Width() / double(FDocWidth * FLowresDPM))));
}

const TBitmap32* TdtpCropBitmap::GetPictImage() { return FDocument ? FDocument->QualityPicture() : nullptr; }

bool TdtpCropBitmap::MayWarn() const { return true; }

/// Below the middle, where the crop handle stands.
QPoint TdtpCropBitmap::QualitySymbolPlace(QSize symbol) const {
  const QRect canvas = CanvasRect();
  // In a canvas 200 high, a symbol of 20 starts at 110, half its height below the middle.
  return canvas.topLeft() +
         QPoint((canvas.width() - symbol.width()) / 2, (canvas.height() + symbol.height()) / 2);
}

// The shown part. -------------------------------------------------------------------------------------------

void TdtpCropBitmap::SetCropRect(const TCropRect& value) {
  // An equal rectangle changes nothing, so FChosenCut and the modified state stay too.
  if (value == FCropRect) return;
  FCropRect = value;
  FChosenCut = {};
  if (!FDocument || !FDocument->IsLoading()) SetModified(true);
  Refresh();
}

TCropRect TdtpCropBitmap::GetDefaultCropRect() {
  return DefaultCropRect(FImage.GetPictureSize(), FDocWidth, FDocHeight);
}

void TdtpCropBitmap::PlaceKeepingCut(float left, float top, float width, float height) {
  // A mere move needs no new cut.
  if (width == FDocWidth && height == FDocHeight) return SetDocBounds(left, top, width, height);
  // Must run before the size changes, as it judges the cut by the present proportions.
  TakePictureSize(FImage.GetPictureSize());
  TCropRect chosen = FChosenCut;
  // A cut that differs from the usual one is taken as the customer's. The usual one is not
  // remembered, so the box gets the usual cut of its new proportions.
  if (!chosen.IsSet() && !IsAlike(FCropRect, GetDefaultCropRect())) chosen = FCropRect;
  SetDocBounds(left, top, width, height);
  FixAspectRatio();
  SetCropRect(chosen.IsSet() ? ReshapedCut(chosen, FImage.GetPictureSize(), width / height)
                             : GetDefaultCropRect());
  // Only after SetCropRect, which clears it. A cut of 300 x 200 that a square box widens to 300 x
  // 300 is thus 300 x 200 again when the box returns to 3:2.
  FChosenCut = chosen;
}

bool TdtpCropBitmap::TakePictureSize(QSize photo) {
  if (photo.isEmpty() || !(FDocWidth > 0 && FDocHeight > 0)) return false;
  const float proportions = FDocWidth / FDocHeight;
  // Without a photo size ReshapedCut only narrows the cut. If FCropRect is such a result, it can
  // be computed better now; any other cut that is set stays untouched.
  const bool hasCut = FCropRect.IsSet(),
             isOfChosen = FChosenCut.IsSet() && IsAlike(FCropRect, ReshapedCut(FChosenCut, {}, proportions));
  if (hasCut && !isOfChosen) return false;
  const auto usualIn = [photo](auto width, auto height) {
    return DefaultCropRect(photo, static_cast<float>(width), static_cast<float>(height));
  };
  // Without the photo, the usual cut looked like one that the customer had made.
  const bool isUsual = !hasCut || IsAlike(FChosenCut, usualIn(FChosenCut.Width(), FChosenCut.Height()));
  const TCropRect cut =
      isUsual ? usualIn(FDocWidth, FDocHeight) : ReshapedCut(FChosenCut, photo, proportions);
  // A pixel of rounding in a reshaped cut is not reported as a change.
  if (isUsual ? cut == FCropRect : IsAlike(cut, FCropRect)) return false;
  if (isUsual) FChosenCut = {};
  FCropRect = cut;
  if (FDocument) FDocument->ForceUpgradeFromPreviousVersion();
  return true;
}

/// What lies beside the photo, as damaged documents have it, is treated as not chosen yet.
QRect TdtpCropBitmap::ShownPart() {
  // Tested before the intersection, because QRect swaps reversed edges there and would make a
  // visible part of them. FCropRect itself is not corrected.
  const bool isSound = FCropRect.Width() > 0 && FCropRect.Height() > 0;
  const QRect part = isSound ? FCropRect.ToRect() & TdtpSnapBitmap::ShownPart() : QRect();
  return part.isEmpty() ? GetDefaultCropRect().ToRect() : part;
}

/// The handle in the middle of a small box would leave no other place to move it by.
bool TdtpCropBitmap::HasCropHandle() const {
  constexpr double least = 80;  // pixels from corner to corner
  return std::hypot(FDocWidth, FDocHeight) * ScreenDpm() >= least;
}

void TdtpCropBitmap::PaintCrop(TFloatPoint delta) {
  if (!HasOwnPhoto() || !(FDocWidth > 0 && FDocHeight > 0)) return;
  const TCropRect crop = Cut();
  // Pixels of the photo per millimetre of the box.
  const double scale = std::max(crop.Width() / FDocWidth, crop.Height() / FDocHeight);
  const QPointF way = DocToShapeMove(delta) * scale;
  // The cut moves against the mouse: pulling the photo to the right uncovers what lies further
  // left. Mirroring and flipping turn this round.
  FCropRest += {FMirrored ? way.x() : -way.x(), FFlipped ? way.y() : -way.y()};
  // Slow movements add up: three ways of 0.4 pixels move the cut by one pixel and leave 0.2.
  const QPointF pixels(WholePixels(FCropRest.x()), WholePixels(FCropRest.y()));
  const TCropRect moved = MovedCropRect(crop, FImage.GetPictureSize(), static_cast<int>(pixels.x()),
                                        static_cast<int>(pixels.y()));
  // Taken off even where the photo's edge stopped the cut, so that the way back works at once.
  FCropRest -= pixels;
  SetCropRect(moved);
}

void TdtpCropBitmap::ResizeCrop(int steps) {
  if (!HasOwnPhoto()) return;
  const TCropRect crop = Cut();
  SetCropRect(ZoomedCropRect(crop, FImage.GetPictureSize(), steps, LeastCropSize()));
}

void TdtpCropBitmap::SetDocSize(float width, float height) {
  TdtpSnapBitmap::SetDocSize(width, height);
  if (!FDocument || !IsSideOfBox(FDocument->HitInfo())) return;
  // During a drag each size is computed from the cut at its beginning, so pulling a side out and
  // back restores it. It is read before the next line clears it.
  const TCropRect start = DraggingCropRect.IsSet() ? DraggingCropRect : FCropRect;
  if (!FDocument->IsDragging()) DraggingCropRect = {};
  if (!start.IsSet()) return;
  const QSize photo = FImage.GetPictureSize();
  const TCropRect chosen = photo.isEmpty() && FChosenCut.IsSet() ? FChosenCut : start;
  SetCropRect(PulledCropRect(chosen, photo, FDocument->HitInfo(), width, height));
  // SetCropRect has cleared it, but TakePictureSize needs it once the photo is back.
  if (photo.isEmpty()) FChosenCut = chosen;
}

// Painting and storage. -------------------------------------------------------------------------------------

void TdtpCropBitmap::PaintDib(TBitmap32& target, const TDeviceContext& context) {
  // The flag works once; later paintings may use the preview again.
  if (std::exchange(FUpdate, false)) FScreen.Forget();
  TdtpSnapBitmap::PaintDib(target, context);
}

void TdtpCropBitmap::DoAfterPaste() {
  TdtpSnapBitmap::DoAfterPaste();
  FScreen.Forget();
}

void TdtpCropBitmap::LoadFromXml(TXmlNode node) {
  TdtpSnapBitmap::LoadFromXml(node);
  // The stored preview is not read: it is made anew, and a document from elsewhere may name any file there.
  FCropRect = ReadCropRect(node);
  FChosenCut = ReadCropRect(node, "ChosenCut");
  FLowresDPM = ReadFloat(node, "LowresDPM", DefaultLowResDpm);
  FAdaptAspectToImage = ReadBool(node, "AdaptAspectToImage");
  FUpdate = true;
  if (FDocument && node.Find("TempImage")) FDocument->ForceUpgradeFromPreviousVersion();
  // A photo whose file is merely missing gets no placeholder, since it may come back.
  ShowPlaceholder(IsEmpty() && !IsPictureMissing());
  // Needs both rectangles, so it follows their reading. Without a chosen cut the stored one is
  // used as it was read.
  if (FChosenCut.IsSet()) TakePictureSize(FImage.GetPictureSize());
}

void TdtpCropBitmap::SaveToXml(TXmlNode node) {
  TdtpSnapBitmap::SaveToXml(node);
  FScreen.Picture().SaveToXml(node.Append("LowresImage"));
  WriteCropRect(node, FCropRect);
  if (FChosenCut.IsSet()) WriteCropRect(node, FChosenCut, "ChosenCut");
  WriteFloat(node, "LowresDPM", FLowresDPM);
  WriteBool(node, "AdaptAspectToImage", FAdaptAspectToImage);
}

void PlaceKeepingCut(TdtpShape& shape, float left, float top, float width, float height) {
  if (auto* box = dynamic_cast<TdtpCropBitmap*>(&shape))
    box->PlaceKeepingCut(left, top, width, height);
  else
    shape.SetDocBounds(left, top, width, height);
}
