#pragma once

#include "document/photos/dtpCropRect.h"
#include "document/photos/dtpSnapBitmap.h"
#include "document/shapes/ShapeTags.h"

/// The photo box: shows a part of a photo, which the customer moves and zooms under the frame.
class TdtpCropBitmap : public TdtpSnapBitmap {
 public:
  TdtpCropBitmap();
  explicit TdtpCropBitmap(int lowResDpi);
  QString ClassName() const override { return "TdtpCropBitmap"; }

  const TCropRect& CropRect() const { return FCropRect; }
  void SetCropRect(const TCropRect& value);
  /// Not set without a photo.
  TCropRect GetDefaultCropRect();
  /// Gives the box another place and size without distorting the photo. What the customer has cut stays
  /// visible, and is there again as soon as the box has its proportions.
  void PlaceKeepingCut(float left, float top, float width, float height);
  /// Nothing tells afterwards that the photo was away while its box was given other proportions: the cut is
  /// computed again. Whoever has not loaded the photo into the box, but knows its size, calls this himself.
  bool TakePictureSize(QSize photo) override;
  /// As it was when the mouse began to pull a side; the view sets it for the time of a drag. Without a drag
  /// it serves for the next change of size alone.
  TCropRect DraggingCropRect;

  float LowresDPM() const { return FLowresDPM; }  ///< the limit of good quality, pixels per millimetre
  void SetLowresDpm(float value);
  /// The least part, in pixels of the photo, that is still good enough; for the present size of the box.
  TFloatPoint LeastCropSize();
  int GetQuality() override;
  int QualityIsGood() override;
  const TBitmap32* GetPictImage() override;

  /// A photo changes the proportions of the box instead of being cropped.
  bool AdaptAspectToImage() const { return FAdaptAspectToImage; }
  void SetAdaptAspectToImage(bool value) { FAdaptAspectToImage = value; }

  /// True without a photo that can be shown.
  bool IsEmpty();
  /// The photo as the screen shows it. It is made anew whenever it is missing, and never stored.
  TdtpBitmapResource& LowresImage() { return FScreen.Picture(); }
  TdtpResourceStorage FullImageStorage() const { return FImage.GetStorage(); }
  void SetFullImageStorage(TdtpResourceStorage value) { FImage.SetStorage(value); }
  /// The storage of the picture that is shown, not of the full photo.
  TdtpResourceStorage GetStorage() const override { return FScreen.Picture().GetStorage(); }
  void SetStorage(TdtpResourceStorage value) override { FScreen.Picture().SetStorage(value); }

  /// The full photo and the one that is shown: the editor sets them before it opens the crop window.
  QString Duplicate, Thumbnail;

  /// Moves the photo in the box by a way of the mouse, in page millimetres.
  void PaintCrop(TFloatPoint delta) override;
  /// Shows more of the photo with each step above 0, and less with each below.
  void ResizeCrop(int steps) override;
  /// While the document's HitInfo is a side, the crop follows the box.
  void SetDocSize(float width, float height) override;

  bool HasCropHandle() const override;
  void DoAfterPaste() override;
  void LoadFromXml(TXmlNode node) override;
  void SaveToXml(TXmlNode node) override;

 protected:
  void ResourceAfterLoadFromFile() override;
  bool NeedsFullPhoto() const override { return true; }
  QRect ShownPart() override;
  void PaintDib(TBitmap32& target, const TDeviceContext& context) override;
  bool MayWarn() const override;
  QPoint QualitySymbolPlace(QSize symbol) const override;

 private:
  bool HasOwnPhoto() { return FTag != PlaceholderTag && !IsEmpty(); }
  /// The usual one as long as nobody has chosen any, as while the photo is away.
  TCropRect Cut() { return FCropRect.IsSet() ? FCropRect : GetDefaultCropRect(); }

  TCropRect FCropRect;
  /// What the customer has cut, once the box was given another size and may show another part.
  TCropRect FChosenCut;
  float FLowresDPM = DefaultLowResDpm;
  bool FAdaptAspectToImage = false;
  /// What is left of ways of the mouse that were shorter than a pixel of the photo.
  QPointF FCropRest;
};

/// Gives a shape the place and size that it has before it is turned. A photo is not distorted, and keeps what
/// the customer has cut.
void PlaceKeepingCut(TdtpShape& shape, float left, float top, float width, float height);
