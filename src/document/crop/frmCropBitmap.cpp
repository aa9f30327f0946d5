/*
 * Edits a working copy of a photo box that is laid out as the whole photo, while the crop itself
 * is only the frame in the view. AssignBox fills the copy, BeforeShow brings the sliders into line
 * with it, and CropBox and the slider getters hand out the result. The view works in the photo as
 * shown, the crop rectangle in the photo as stored, and Turned converts between them. Busy keeps
 * one operation from starting inside another.
 */
#include "document/crop/frmCropBitmap.h"

#include "document/crop/Adjustments.h"
#include "document/crop/CropFrame.h"
#include "document/crop/EnhancementPanel.h"
#include "document/crop/SliderRow.h"
#include "document/effects/dtpColorEffects.h"
#include "document/shapes/ShapeTags.h"
#include "document/storage/dtpDefaults.h"
#include "platform/forms/Guards.h"
#include "platform/forms/MainWindow.h"
#include "platform/text/Numbers.h"

#include <algorithm>
#include <cmath>

// Copies the box by way of XML. The host receives the original's resource places before the copy
// is loaded, and the image is then assigned separately.
void TfrmCropBitmap::AssignBox(TdtpCropBitmap& box, const TCropRect& crop) {
  const auto copy = CreateXmlForDtp("shape");
  box.SaveToXml(copy->Root());
  if (box.Document()) FHost.Source = box.Document()->Places();
  FBox.SetDocument(&FHost);
  FBox.LoadFromXml(copy->Root());
  FBox.Image().Assign(box.Image());
  // Masks, frames and shadows belong to the box and not to the whole photo.
  for (int i = FBox.GetEffectCount() - 1; i >= 0; --i)
    if (!IsColorEffect(FBox.GetEffects(i))) FBox.EffectDelete(i);

  // From here on the copy is as large as the photo, one unit to a pixel, without rotation or crop.
  const QSize photo = FBox.Image().GetPictureSize();
  FPhotoSize = photo;
  FBox.SetCurbSize(0);
  FBox.SetDocBoundsAndAngle(0, 0, static_cast<float>(photo.width()), static_cast<float>(photo.height()), 0);
  FBox.SetCropRect({0, 0, photo.width(), photo.height()});
  FView->SetPhotoSize(FPhotoSize);
  FView->SetFrame(Turned(crop.ToRect()));
  RefreshPicture();
}

/// Between the photo as it is stored and as it is shown.
QRectF TfrmCropBitmap::Turned(QRectF frame) const {
  // In a photo 400 wide, a frame from 50 to 150 becomes one from 250 to 350. Doing it twice gives
  // the first frame again, so the same method serves both directions.
  if (FBox.Mirrored()) frame.moveLeft(FPhotoSize.width() - frame.right());
  if (FBox.Flipped()) frame.moveTop(FPhotoSize.height() - frame.bottom());
  return frame;
}

TCropRect TfrmCropBitmap::CropBox() const {
  const QRectF frame = Turned(FView->Frame());
  const auto inside = [](double place, double most) {
    // Rounds to whole pixels first and then keeps the edge within the photo: at a width of 400,
    // -3.2 becomes 0 and 401.7 becomes 400.
    return static_cast<int>(std::min(std::max(Round(place), qint64{0}), static_cast<qint64>(most)));
  };
  return {inside(frame.left(), FPhotoSize.width()), inside(frame.top(), FPhotoSize.height()),
          inside(frame.right(), FPhotoSize.width()), inside(frame.bottom(), FPhotoSize.height())};
}

void TfrmCropBitmap::SetQualityLimits(QSizeF least, bool showWarning, bool alwaysWarns) {
  FLeast = least;
  FShowWarning = showWarning;
  FAlwaysWarns = alwaysWarns;
  FView->SetLeastFrame(least);
  // New limits can change the warning although the frame has not moved.
  FrameChanged();
}

void TfrmCropBitmap::FrameChanged() {
  // FShowWarning has the last word: without it even FAlwaysWarns shows nothing.
  const bool warns = FShowWarning && (FAlwaysWarns || IsCropFramePoor(FView->Frame().size(), FLeast));
  for (QWidget* warning : FWarnings) warning->setVisible(warns);
}

void TfrmCropBitmap::RefreshPicture() {
  const QSize size = FView->PictureSize();
  FView->SetPicture(
      FBox.ExportToBitmap(size.width(), size.height(), TStretchFilter::Lanczos, TDeviceType::dtTransparent));
}

void TfrmCropBitmap::MoveFrame(const QString& direction) {
  QRectF frame = FView->Frame();
  // One step is a hundredth of the photo but at least one pixel: 40 for a width of 4000, 1 for a
  // width of 30.
  const double across = std::max(std::round(FPhotoSize.width() / 100), 1.0),
               down = std::max(std::round(FPhotoSize.height() / 100), 1.0);
  const QHash<QString, QPointF> ways{
      {"LEFT", {-across, 0}}, {"RIGHT", {across, 0}}, {"UP", {0, -down}}, {"DOWN", {0, down}}};
  if (direction == "CENTRING")
    frame.moveCenter({FPhotoSize.width() / 2, FPhotoSize.height() / 2});
  else
    frame = PulledCropFrame(frame, AllEdges, ways.value(direction), FPhotoSize, {});
  FView->SetFrame(frame);
}

void TfrmCropBitmap::Mirror(const QString& direction) {
  if (Busy) return;
  const TBusyFlag busy(Busy);
  const TWaitCursor wait;
  // The frame is converted to the stored photo before the flags change, because Turned reads them.
  // Converted back with the new flags, it still surrounds the same part of the photo. "VERTICAL"
  // swaps left and right, "HORIZONTAL" top and bottom.
  const QRectF stored = Turned(FView->Frame());
  if (direction == "VERTICAL") FBox.SetMirrored(!FBox.Mirrored());
  if (direction == "HORIZONTAL") FBox.SetFlipped(!FBox.Flipped());
  FView->SetFrame(Turned(stored));
  RefreshPicture();
}

int TfrmCropBitmap::Opacity() const { return FOpacity->Position(); }
float TfrmCropBitmap::Brightness() const { return Adjustments::BrightnessOf(FBrightness->Position()); }
float TfrmCropBitmap::Contrast() const { return Adjustments::ContrastOf(FContrast->Position()); }

void TfrmCropBitmap::ApplyLightTo(TdtpCropBitmap& box) const {
  auto* light = box.EffectByClass<TdtpBrightContrEffect>();
  // A box without this effect gets one, and one that was disabled is enabled below, so the values
  // take effect either way.
  if (!light) light = &box.EffectAddClass<TdtpBrightContrEffect>();
  light->SetBrightness(Brightness());
  light->SetContrast(Contrast());
  light->SetEnabled(true);
}

void TfrmCropBitmap::TakeAdjustments() {
  if (Busy) return;
  const TBusyFlag busy(Busy);
  FBox.SetMasterAlpha(Opacity());
  ApplyLightTo(FBox);
  RefreshPicture();
}

/// The photo is enhanced either by hand or by itself.
void TfrmCropBitmap::FinishAdjustment() {
  if (Busy) return;
  const TBusyFlag busy(Busy);
  // Position 0 is neutral on both sliders. Once the tag is switched off this is false, so further
  // adjustments do not call the event again.
  const bool isSwitchedOff =
      FBox.Tag() == EnhancementTag(true) && (FBrightness->Position() != 0 || FContrast->Position() != 0);
  if (isSwitchedOff) FBox.SetTag(EnhancementTag(false));
  // Tag and panel are settled before the event, so whatever it opens meets the window in its new
  // state.
  UpdateEnhancementPanel();
  if (isSwitchedOff && ImageEnhancementOffDialogEvent) ImageEnhancementOffDialogEvent();
}

void TfrmCropBitmap::UpdateEnhancementPanel() { FEnhancement->ShowState(EnhancementStateOf(FBox)); }

void TfrmCropBitmap::LampClicked(QWidget* lamp) {
  if (Busy || !ImageEnhancementHintDialogEvent) return;
  // Holds for as long as the event runs, so a second click on a lamp meanwhile is ignored.
  const TBusyFlag busy(Busy);
  ImageEnhancementHintDialogEvent(lamp);
}

void TfrmCropBitmap::BeforeShow() {
  const TBusyFlag busy(Busy);
  if (MainWindow()) setWindowTitle(MainWindow()->windowTitle());
  FOpacity->SetPosition(FBox.MasterAlpha());
  const auto* light = FBox.EffectByClass<TdtpBrightContrEffect>();
  // A missing or disabled effect counts as neutral, and both sliders then stand at 0.
  const bool isLit = light && light->Enabled();
  FBrightness->SetPosition(isLit ? Adjustments::BrightnessPosition(light->Brightness()) : 0);
  FContrast->SetPosition(isLit ? Adjustments::ContrastPosition(light->Contrast()) : 0);
  UpdateEnhancementPanel();
}
