#include "document/crop/frmCropBitmap.h"

#include "document/crop/CropFrame.h"
#include "document/crop/HotSpotImage.h"
#include "document/crop/SliderRow.h"
#include "document/effects/dtpColorEffects.h"
#include "document/storage/dtpDefaults.h"
#include "platform/forms/ControlStyle.h"
#include "platform/forms/Guards.h"
#include "platform/forms/MainWindow.h"
#include "platform/text/Numbers.h"

#include <QCheckBox>
#include <QLabel>

#include <algorithm>
#include <cmath>

namespace {

/// Off and locked, off, on.
int EnhancementState(const TdtpCropBitmap& box) {
  const auto* sepia = box.EffectByClass<TdtpSepiaEffect>();
  const auto* light = box.EffectByClass<TdtpBrightContrEffect>();
  const auto* colors = box.EffectByClass<TdtpHSLAdjustEffect>();
  const bool isChanged =
      (sepia && sepia->Enabled()) ||
      (light && light->Enabled() && (light->Brightness() != 0 || light->Contrast() != 1)) ||
      (colors && colors->Enabled() && colors->Saturation() != 0);
  const bool isOwnPhoto =
      box.Tag() != -1 && (!box.GetName().contains("BACKGROUND") || box.TagVariant() == "img");
  if (isChanged || !isOwnPhoto) return 0;
  return box.Tag() == 2 ? 1 : 2;
}

/// Masks, frames and shadows belong to the box and not to the whole photo.
bool IsColorEffect(const TdtpEffect* effect) {
  return dynamic_cast<const TdtpColorLUTEffect*>(effect) ||
         dynamic_cast<const TdtpColorFunctionEffect*>(effect);
}

}  // namespace

void TfrmCropBitmap::AssignBox(TdtpCropBitmap& box, const TCropRect& crop) {
  const auto copy = CreateXmlForDtp("shape");
  box.SaveToXml(copy->Root());
  if (box.Document()) FHost.Source = box.Document()->Places();
  FBox.SetDocument(&FHost);
  FBox.LoadFromXml(copy->Root());
  FBox.Image().Assign(box.Image());
  for (int i = FBox.GetEffectCount() - 1; i >= 0; --i)
    if (!IsColorEffect(FBox.GetEffects(i))) FBox.EffectDelete(i);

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
  if (FBox.Mirrored()) frame.moveLeft(FPhotoSize.width() - frame.right());
  if (FBox.Flipped()) frame.moveTop(FPhotoSize.height() - frame.bottom());
  return frame;
}

TCropRect TfrmCropBitmap::CropBox() const {
  const QRectF frame = Turned(FView->Frame());
  const auto inside = [](double place, double most) {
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
  FrameChanged();
}

void TfrmCropBitmap::FrameChanged() {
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
  const QRectF stored = Turned(FView->Frame());
  if (direction == "VERTICAL") FBox.SetMirrored(!FBox.Mirrored());
  if (direction == "HORIZONTAL") FBox.SetFlipped(!FBox.Flipped());
  FView->SetFrame(Turned(stored));
  RefreshPicture();
}

int TfrmCropBitmap::Opacity() const { return FOpacity->Position(); }
float TfrmCropBitmap::Brightness() const { return static_cast<float>(FBrightness->Position()) / 1000 * 200; }
float TfrmCropBitmap::Contrast() const {
  const float step = static_cast<float>(FContrast->Position()) / 1000 + 1;
  return step * step;
}

void TfrmCropBitmap::TakeAdjustments() {
  if (Busy) return;
  const TBusyFlag busy(Busy);
  FBox.SetMasterAlpha(Opacity());
  auto* light = FBox.EffectByClass<TdtpBrightContrEffect>();
  if (!light) light = &FBox.EffectAddNew<TdtpBrightContrEffect>();
  light->SetBrightness(Brightness());
  light->SetContrast(Contrast());
  light->SetEnabled(true);
  RefreshPicture();
}

/// The photo is enhanced either by hand or by itself.
void TfrmCropBitmap::FinishAdjustment() {
  if (Busy) return;
  const TBusyFlag busy(Busy);
  const bool isSwitchedOff = FBox.Tag() == 1 && (FBrightness->Position() != 0 || FContrast->Position() != 0);
  if (isSwitchedOff) FBox.SetTag(2);
  UpdateEnhancementPanel();
  if (isSwitchedOff && ImageEnhancementOffDialogEvent) ImageEnhancementOffDialogEvent();
}

void TfrmCropBitmap::UpdateEnhancementPanel() {
  static const struct {
    const char *Text, *Ground;
  } looks[] = {{"", "#f8f8f8"}, {"#b6a051", "#fef7e4"}, {"#458b3b", "#ddf0da"}};
  const int state = EnhancementState(FBox);
  FEnhancementBox->setEnabled(state > 0);
  FEnhancementBox->setChecked(state == 2);
  FEnhancementLabel->setEnabled(state > 0);
  SetControlStyle(*FEnhancementLabel, "color", looks[state].Text);
  SetControlStyle(*FEnhancement, "background-color", looks[state].Ground);
  for (int i = 0; i < 3; ++i) FLamps[static_cast<size_t>(i)]->setVisible(i == state);
}

void TfrmCropBitmap::LampClicked(THotSpotImage* lamp) {
  if (Busy || !ImageEnhancementHintDialogEvent) return;
  const TBusyFlag busy(Busy);
  ImageEnhancementHintDialogEvent(lamp);
}

bool TfrmCropBitmap::eventFilter(QObject* watched, QEvent* event) {
  if (watched == FEnhancementLabel && event->type() == QEvent::MouseButtonRelease) FEnhancementBox->click();
  return TForm::eventFilter(watched, event);
}

void TfrmCropBitmap::BeforeShow() {
  const TBusyFlag busy(Busy);
  if (MainWindow()) setWindowTitle(MainWindow()->windowTitle());
  FOpacity->SetPosition(FBox.MasterAlpha());
  const auto* light = FBox.EffectByClass<TdtpBrightContrEffect>();
  const bool isLit = light && light->Enabled();
  FBrightness->SetPosition(isLit ? static_cast<int>(Round(light->Brightness() / 200 * 1000)) : 0);
  FContrast->SetPosition(isLit ? static_cast<int>(Round((std::sqrt(light->Contrast()) - 1) * 1000)) : 0);
  UpdateEnhancementPanel();
}
