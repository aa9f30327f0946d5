#pragma once

#include "document/crop/CropView.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/shapes/ShapeHost.h"
#include "platform/forms/Form.h"

class TEnhancementPanel;
class TPanel;
class TSliderRow;

/// "Bild bearbeiten": the customer chooses the part of a photo that its box shows, mirrors it, and sets
/// opacity, brightness, contrast and the automatic enhancement. All of that happens to a working copy of the
/// box; ShowCropDialog prepares the window and takes over the result.
class TfrmCropBitmap : public TForm {
  Q_OBJECT
 public:
  explicit TfrmCropBitmap(QWidget* owner = nullptr);
  ~TfrmCropBitmap() override;

  /// Shows the whole photo of the box with its crop rectangle as the frame.
  void AssignBox(TdtpCropBitmap& box, const TCropRect& crop);
  /// The frame, in pixels of the photo as it is stored.
  TCropRect CropBox() const;
  const TdtpCropBitmap& WorkingBox() const { return FBox; }
  int Opacity() const;
  float Brightness() const;
  float Contrast() const;
  void ApplyLightTo(TdtpCropBitmap& box) const;  ///< both of them

  /// The smallest frame, in pixels of the photo. Near it, or always, a warning stands on the photo.
  void SetQualityLimits(QSizeF least, bool showWarning, bool alwaysWarns);
  void SetMask(TdtpMaskEffect* mask) { FView->SetMask(mask); }

  /// The customer asks what the automatic enhancement does; the lamp that was clicked.
  std::function<void(QWidget*)> ImageEnhancementHintDialogEvent;
  /// A change by hand has switched it off.
  std::function<void()> ImageEnhancementOffDialogEvent;

 protected:
  void BeforeShow() override;

 private:
  /// The working copy has no page, but it reads its pictures where the original does.
  class TBoxHost : public ShapeHost {
   public:
    int GetNewSessionRef() override { return ++FLastRef; }
    std::shared_ptr<TdtpResourcePlaces> Places() const override { return Source; }
    std::shared_ptr<TdtpResourcePlaces> Source;

   private:
    int FLastRef = 0;
  };

  QWidget* BuildCutPanel();
  QWidget* BuildEffectsPanel();
  QWidget* BuildEnhancementPanel();
  QWidget* BuildTools();
  QWidget* BuildFooter();

  void RefreshPicture();
  void FrameChanged();
  void MoveFrame(const QString& direction);
  void Mirror(const QString& direction);
  void TakeAdjustments();
  void FinishAdjustment();
  void UpdateEnhancementPanel();
  void LampClicked(QWidget* lamp);
  QRectF Turned(QRectF frame) const;

  TBoxHost FHost;
  TdtpCropBitmap FBox;
  QSizeF FPhotoSize{1, 1}, FLeast;
  bool FShowWarning = true, FAlwaysWarns = false;
  bool Busy = false;

  TCropView* FView;
  TSliderRow *FOpacity = nullptr, *FBrightness = nullptr, *FContrast = nullptr;
  std::vector<QWidget*> FWarnings;
  TEnhancementPanel* FEnhancement = nullptr;
};
