/*
 * Runs the crop window for one photo box and writes the outcome back only when the window closes
 * with mrOk. ShowCropDialog loads the form with the box's frame, mask and quality limits, and
 * TakeResult later copies the choices to the box as one undo step.
 */
#include "document/crop/CropDialog.h"

#include "document/shapes/ShapeTags.h"
#include "platform/application/Messages.h"
#include "platform/forms/MainWindow.h"

#include <algorithm>

namespace {

/// How much larger the full photo is than the one on the page.
float FullPhotoFactor(const TdtpCropBitmap& box) {
  // A full photo 4000 pixels wide with a thumbnail 1000 wide gives 4. An empty size, or a
  // thumbnail that is not smaller, gives 1.
  const QSize full = StoredPhotoSize(box.Duplicate), shown = StoredPhotoSize(box.Thumbnail);
  if (full.isEmpty() || shown.isEmpty()) return 1;
  const bool isReduced = shown.width() < full.width() || shown.height() < full.height();
  return isReduced ? static_cast<float>(full.width()) / static_cast<float>(shown.width()) : 1;
}

void LimitQuality(const TdtpCropBitmap& box, QSizeF photo, TfrmCropBitmap& form) {
  const double factor = FullPhotoFactor(box);
  const double dpm =
      std::min(photo.width() * factor / box.DocWidth(), photo.height() * factor / box.DocHeight());
  // Capping at the photo's own density keeps the least frame within the photo. With a limit of 10,
  // a DocWidth of 100 and a factor of 4, the frame needs 10 * 100 / 4 = 250 pixels of the shown
  // photo.
  const double limit = std::min<double>(box.LowresDPM(), dpm);
  const bool isBackground = box.GetName().startsWith("BACKGROUND");
  form.SetQualityLimits({limit * box.DocWidth() / factor, limit * box.DocHeight() / factor}, !isBackground,
                        !isBackground && dpm <= limit);
}

void TakeResult(TdtpCropBitmap& box, const TfrmCropBitmap& form) {
  box.SetCropRect(form.CropBox());
  box.SetMasterAlpha(form.Opacity());
  form.ApplyLightTo(box);
  box.SetMirrored(form.WorkingBox().Mirrored());
  box.SetFlipped(form.WorkingBox().Flipped());
  box.SetTag(form.WorkingBox().Tag());
}

}  // namespace

TfrmCropBitmap* CreateCropDialog() { return new TfrmCropBitmap(MainWindow()); }

bool ShowCropDialog(TdtpCropBitmap& box, TfrmCropBitmap* form) {
  // Takes the form over before the first return, so that it is released on every way out.
  const std::unique_ptr<TfrmCropBitmap, void (*)(TfrmCropBitmap*)> owner(
      form, [](TfrmCropBitmap* window) { ReleaseWindow(*window); });
  if (box.Tag() == PlaceholderTag || box.IsEmpty()) return false;
  form->AssignBox(box, box.CropRect().IsSet() ? box.CropRect() : box.GetDefaultCropRect());
  form->SetMask(box.EffectByClass<TdtpMaskEffect>());
  LimitQuality(box, box.Image().GetPictureSize(), *form);
  if (form->ShowModal() != mrOk) return false;
  AsOneUndoStep(box.Document(), [&] { TakeResult(box, *form); });
  box.Changed();
  box.Regenerate();
  return true;
}
