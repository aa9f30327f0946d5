#pragma once

#include "document/drawn/dtpEffectShape.h"
#include "document/photos/dtpPicturePreview.h"
#include "document/storage/dtpBitmapResource.h"

#include <QDeadlineTimer>

#include <optional>

/// Pixels per millimetre below which a picture looks poor in print: 120 dpi.
inline constexpr float DefaultLowResDpm = 4.7244096F;

/// All pixels of a photo's file, read from its head; empty when it is missing or damaged.
QSize StoredPhotoSize(const QString& file);

/// A picture stretched over the shape: clipart, a background, a QR code. Where it has too few pixels for its
/// size, the editor shows a warning on it.
///
/// In the editors it is the project's working copy; the full one lies under the same name in "Images" beside
/// the folder "Thumbnails", and decides on the quality.
class TdtpBitmapShape : public TdtpEffectShape {
 public:
  TdtpBitmapShape();
  explicit TdtpBitmapShape(int lowResDpi);
  QString ClassName() const override { return "TdtpBitmapShape"; }

  /// Loading a file into it gives the shape the size of the picture at 150 dpi.
  TdtpBitmapResource& Image() { return FImage; }
  bool ShowQualityWarning() const { return FShowQualityWarning; }
  void SetShowQualityWarning(bool value) { FShowQualityWarning = value; }
  /// In percent of what print needs; 0 without a picture.
  virtual int GetQuality();
  int QualityIsGood() override;
  /// Loads the file. One that is not there is shown as soon as it is.
  void ShowFile(const QString& file);
  /// A picture is missing that is to be printed, and whose file is not there. The shape keeps all that it is
  /// until the file is back. Whoever asks is answered from the disk, and what is painted next agrees.
  bool IsPictureMissing();
  /// A mask is missing that is switched on, and whose file is not there.
  bool IsMaskMissing() const;
  /// Whether it was painted without its files, or with one that had just come. Asks no disk.
  bool IsAwaitingFiles() const {
    return IsShownAsMissing() || (FFound && (FFound->IsMaskMissing || !FFound->GrowsUntil.hasExpired()));
  }

  TdtpResourceStorage GetStorage() const override { return FImage.GetStorage(); }
  void SetStorage(TdtpResourceStorage value) override { FImage.SetStorage(value); }
  bool HasScreenElements() override;
  QRect GetInvalidationRect() override;
  void SetDocument(ShapeHost* value) override;
  void AddArchiveResourceNames(QStringList& names) const override;
  bool PreparePictures(const TDeviceContext& context) override;
  void DropPictures() override;
  void LoadFromXml(TXmlNode node) override;
  void SaveToXml(TXmlNode node) override;

 protected:
  /// After a file was loaded into the picture.
  virtual void ResourceAfterLoadFromFile();
  /// The picture is another one.
  virtual void ResourceObjectChanged();
  /// The picture can be measured, perhaps only now. True when another part of it is shown therefore.
  virtual bool TakePictureSize(QSize /*picture*/) { return false; }
  /// What is painted, in pixels of the picture; empty when there is nothing to paint.
  virtual QRect ShownPart();
  void PaintDib(TBitmap32& target, const TDeviceContext& context) override;
  void PaintQualitySymbol(TBitmap32& image, const TDeviceContext& context) override;
  /// Finds the picture's file where documents that came from another computer name one that lies elsewhere
  /// here.
  void LocatePicture();
  /// False also for one that turned out to be damaged when it was painted.
  bool HasPicture() { return !FIsDamaged && !FImage.GetPictureSize().isEmpty(); }
  /// What painting goes by, as it was at the last look.
  bool IsShownAsMissing() const { return FFound && FFound->IsMissing && IsPrinted(); }
  bool CanPaintPicture() { return !(FFound && FFound->IsAway) && HasPicture(); }
  /// Whether the picture is missing when only its full copy is. Otherwise what is shown is printed then.
  virtual bool NeedsFullPhoto() const { return false; }
  /// The full photo's pixels, remembered until its file changes, also that there is none: each step of a drag
  /// asks. Empty when it is missing or damaged.
  QSize FullPhotoSize();
  /// Whether poor quality is shown, and where.
  virtual bool MayWarn() const;
  virtual QPoint QualitySymbolPlace(QSize symbol) const;

  TdtpBitmapResource FImage;
  /// The picture as the screen shows it, and as it is being printed.
  TdtpPicturePreview FScreen, FPrint;

 private:
  /// What the disk had at the last look.
  struct TFound {
    bool IsMissing = false;      ///< what is shown or printed
    bool IsMaskMissing = false;  ///< when the mask was painted
    bool IsAway = false;         ///< nothing can be painted
    QDeadlineTimer GrowsUntil;   ///< it was missing before, or has changed; more of it may follow
  };

  bool IsPrinted() const;
  QString FullPhotoFile() const;
  bool IsFullPhotoMissing();
  QSize PrintedSize();
  bool MayAskDisk() const;
  void LookForFile();
  void Look();
  void ForgetPictures();
  bool IsOnParent() const;
  bool WantsQualitySymbol();
  QString MissingNote();
  TdtpPicturePreview& PreviewFor(const TDeviceContext& context, const QRect& part, QSize size);

  bool FIsDamaged = false, FIsLocating = false;
  std::optional<TFound> FFound;
  QDeadlineTimer FNextLook;
  std::optional<QSize> FFullSize;
  TFileStamp FFullStamp;  ///< of its file when it was last asked for
  int FLowResDPM;
  bool FShowQualityWarning = true;
};

/// Whether something on the page, or in the group, waits for its file. A picture that was painted meanwhile
/// is for looking at, and not to be kept.
bool LacksPictures(const TdtpShape& parent);

/// What was painted without its files. Asked whether it is missing, it is painted anew when they are back.
void CollectAwaitingFiles(const TdtpShape& parent, std::vector<TdtpBitmapShape*>& pictures);
