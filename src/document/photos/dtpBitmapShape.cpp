#include "document/photos/dtpBitmapShape.h"

#include "document/effects/dtpMaskEffects.h"
#include "document/photos/dtpMissingNote.h"
#include "document/shapes/ShapeHost.h"
#include "document/shapes/ShapeTags.h"
#include "document/storage/dtpDefaults.h"
#include "foundation/core/LoggedObject.h"
#include "platform/files/Folders.h"
#include "platform/graphics/Draw.h"
#include "platform/images/ImageInfo.h"
#include "platform/text/Numbers.h"
#include "shell/state/Translation.h"

#include <QRegularExpression>
#include <QScopedValueRollback>

#include <algorithm>
#include <chrono>

namespace {

constexpr float InsertDpm = 5.9055118F;  // 150 dpi
constexpr std::chrono::seconds BetweenLooks{1};
/// A file that has just come may be half there: so long more of it is expected.
constexpr std::chrono::minutes TimeToGrow{1};

}  // namespace

QSize StoredPhotoSize(const QString& file) {
  if (!HasContent(file)) return {};
  try {
    const TImageFileInfo info = ReadImageInfo(file);
    return {info.Width, info.Height};
  } catch (const std::exception& error) {
    LogExceptAction("TdtpBitmapShape", "StoredPhotoSize", error, eaRemoved, file, llWarn);
    return {};
  }
}

TdtpBitmapShape::TdtpBitmapShape() : TdtpBitmapShape(120) {}

TdtpBitmapShape::TdtpBitmapShape(int lowResDpi)
    : FScreen(TdtpPicturePreview::TPurpose::Screen),
      FPrint(TdtpPicturePreview::TPurpose::Print),
      FLowResDPM(static_cast<int>(Round(lowResDpi / 25.4))) {
  FInsertCursor = TdtpInsertCursor::Image;
  // A picture that was only located is the same as before.
  FImage.OnAfterLoadFromFile = [this] {
    if (!FIsLocating) ResourceAfterLoadFromFile();
  };
  FImage.OnObjectChanged = [this] {
    if (!FIsLocating) ResourceObjectChanged();
  };
}

void TdtpBitmapShape::LocatePicture() {
  if (!FImage.GetPictureSize().isEmpty() || !FImage.IsEmpty()) return;
  const QString stored = FImage.GetFileName();
  if (stored.size() <= 4 || TdtpCreateTemplate::IsActive()) return;
  QString file = stored;
  if (FDocument) FDocument->LocateFilename(file);
  if (!HasContent(file)) return;
  const QScopedValueRollback locating(FIsLocating, true);
  try {
    FImage.LoadFromFile(file);
    FNextLook = {};
    if (FDocument && file != stored) FDocument->ForceUpgradeFromPreviousVersion();
  } catch (const std::exception& error) {
    FImage.SetFileName(stored);
    LogExceptAction(ClassName(), "LocatePicture", error, eaRemoved, file, llWarn);
  }
}

void TdtpBitmapShape::ShowFile(const QString& file) {
  if (HasContent(file))
    FImage.LoadFromFile(file);
  else if (!file.isEmpty() && FImage.IsEmpty())
    FImage.SetFileName(file);
}

bool TdtpBitmapShape::IsPrinted() const { return TDtpShapeHelper::IsShapePrintable(FTag, FName); }

bool TdtpBitmapShape::IsPictureMissing() {
  if (IsPrinted()) Look();
  return IsShownAsMissing();
}

/// Painting must not wait for the disk: that is asked once a second, and not at all while something is
/// dragged.
bool TdtpBitmapShape::MayAskDisk() const {
  return FNextLook.hasExpired() && !(FDocument && FDocument->IsDragging());
}

void TdtpBitmapShape::LookForFile() {
  if (!FFound || MayAskDisk()) Look();
}

void TdtpBitmapShape::Look() {
  LocatePicture();
  const QSize size = FImage.GetPictureSize();
  const bool hasSize = !size.isEmpty(), isAdapted = hasSize && TakePictureSize(size);
  // Bytes in memory need no file, unless they are no picture: then there may have been only half of it.
  const bool asksDisk = FImage.GetStorage() == rsExternal && (FImage.GetMode() == rmStored || !hasSize);
  const TFileStamp file = asksDisk ? FileStamp(FImage.GetFileName()) : TFileStamp();
  const bool isEmpty = asksDisk ? file.Size <= 0 : FImage.IsEmpty();
  const bool isWanted = FImage.GetFileName().size() > 4;  // else it is only an extension
  const TFound before = FFound.value_or(TFound());
  TFound found;
  // The full photo is looked for also where nobody needs it: its size may have changed.
  found.IsMissing = isWanted && (isEmpty || (IsPrinted() && IsFullPhotoMissing() && NeedsFullPhoto()));
  found.IsMaskMissing = before.IsMaskMissing && IsMaskMissing();
  found.IsAway = isEmpty && !hasSize;
  const bool isBack = FImage.DropOutdated(file) || isAdapted || (before.IsMissing && !found.IsMissing) ||
                      (before.IsMaskMissing && !found.IsMaskMissing);
  found.GrowsUntil = isBack ? QDeadlineTimer(TimeToGrow) : before.GrowsUntil;
  if (isBack) {
    ForgetPictures();
    MustRegenerate();
    if (FDocument) FDocument->DoPictureBack(*this);
  }
  FFound = found;
  FNextLook.setRemainingTime(BetweenLooks);
}

bool TdtpBitmapShape::IsMaskMissing() const {
  if (!IsPrinted()) return false;
  for (int i = 0; i < GetEffectCount(); ++i) {
    const auto* effect = dynamic_cast<const TdtpMaskEffect*>(GetEffects(i));
    for (int j = 0; effect && effect->Enabled() && j < effect->GetMaskCount(); ++j) {
      TdtpMask& mask = *effect->GetMasks(j);
      if (const QString file = mask.Enabled() ? mask.MissingPicture() : QString();
          !file.isEmpty() && !HasContent(file))
        return true;
    }
  }
  return false;
}

QString TdtpBitmapShape::MissingNote() {
  QStringList lines;
  if (IsShownAsMissing()) lines << _("Foto nicht gefunden");
  if (FFound) FFound->IsMaskMissing = IsMaskMissing();
  if (FFound && FFound->IsMaskMissing) lines << _("Maske nicht gefunden");
  return lines.join('\n');
}

void TdtpBitmapShape::ResourceAfterLoadFromFile() {
  const QSize picture = FImage.GetPictureSize();
  if (picture.isEmpty()) return;
  SetDocBounds(FDocLeft, FDocTop, static_cast<float>(picture.width()) / InsertDpm,
               static_cast<float>(picture.height()) / InsertDpm);
  FixAspectRatio();
  Regenerate();
}

void TdtpBitmapShape::ResourceObjectChanged() {
  ForgetPictures();
  FFullSize.reset();
  FFound.reset();
  Refresh();
}

void TdtpBitmapShape::ForgetPictures() {
  FIsDamaged = false;
  FNextLook = {};
  FScreen.Drop();
  FPrint.Drop();
}

void TdtpBitmapShape::SetDocument(ShapeHost* value) {
  if (value == FDocument) return;
  TdtpEffectShape::SetDocument(value);
  FImage.SetPlaces(FDocument ? FDocument->Places() : nullptr);
}

void TdtpBitmapShape::AddArchiveResourceNames(QStringList& names) const {
  TdtpEffectShape::AddArchiveResourceNames(names);
  FImage.AddArchiveResourceNames(names);
}

QString TdtpBitmapShape::FullPhotoFile() const {
  // Folders above the project may be called so, too.
  static const QRegularExpression folder("([\\\\/])Thumbnails([\\\\/][^\\\\/]*)$",
                                         QRegularExpression::CaseInsensitiveOption);
  return FImage.GetFileName().replace(folder, "\\1Images\\2");
}

bool TdtpBitmapShape::IsFullPhotoMissing() {
  const QString full = FullPhotoFile();
  if (full == FImage.GetFileName()) return false;
  const TFileStamp stamp = FileStamp(full);
  if (stamp != std::exchange(FFullStamp, stamp) && stamp.Size > 0) FFullSize.reset();
  return stamp.Size <= 0;
}

QSize TdtpBitmapShape::FullPhotoSize() {
  if (FFullSize && FFullSize->isEmpty() && MayAskDisk()) IsFullPhotoMissing();  // it may have come
  if (!FFullSize) {
    const QString file = FullPhotoFile();
    FFullStamp = FileStamp(file);
    FFullSize = StoredPhotoSize(file);
  }
  return *FFullSize;
}

/// What has no full copy is printed as it is shown.
QSize TdtpBitmapShape::PrintedSize() {
  const QSize shown = FImage.GetPictureSize();
  const bool isCopy = !shown.isEmpty() && FullPhotoFile() != FImage.GetFileName();
  const QSize full = isCopy ? FullPhotoSize() : QSize();
  return full.isEmpty() ? shown : full;
}

int TdtpBitmapShape::QualityIsGood() {
  const QSize picture = PrintedSize();
  if (picture.isEmpty()) return 1;
  const float dpm = std::min(static_cast<float>(picture.width()) / FDocWidth,
                             static_cast<float>(picture.height()) / FDocHeight);
  return dpm >= static_cast<float>(FLowResDPM) ? 1 : 0;
}

int TdtpBitmapShape::GetQuality() {
  const QSize picture = PrintedSize();
  if (picture.isEmpty() || !(FDocWidth > 0 && FDocHeight > 0)) return 0;
  return static_cast<int>(Round(100 * std::min(picture.width() / double(FDocWidth * DefaultLowResDpm),
                                               picture.height() / double(FDocHeight * DefaultLowResDpm))));
}

QRect TdtpBitmapShape::ShownPart() { return {QPoint(0, 0), FImage.GetPictureSize()}; }

TdtpPicturePreview& TdtpBitmapShape::PreviewFor(const TDeviceContext& context, const QRect& part,
                                                QSize size) {
  // Thumbnails are prints too, and often in the size in which the view shows the page.
  return context.DeviceType == TDeviceType::dtPrinter && !FScreen.Fits(part, size) ? FPrint : FScreen;
}

/// What lies beside the page is hardly ever painted.
bool TdtpBitmapShape::IsOnParent() const {
  TFloatRect overlap;
  return !FParent ||
         IntersectRect(overlap, ParentRect(false), {0, 0, FParent->DocWidth(), FParent->DocHeight()});
}

bool TdtpBitmapShape::PreparePictures(const TDeviceContext& context) {
  const bool areChildrenReady = TdtpEffectShape::PreparePictures(context);
  LookForFile();
  if (!CanPaintPicture() || CacheIsValid() || !IsOnParent()) return areChildrenReady;
  const float dpm = GetMustCache() ? context.CacheDpm : context.ActualDpm;
  const QSize size(static_cast<int>(Round(FDocWidth * dpm)), static_cast<int>(Round(FDocHeight * dpm)));
  const QRect part = ShownPart();
  return PreviewFor(context, part, size).Prepare(FImage, part, size) && areChildrenReady;
}

void TdtpBitmapShape::DropPictures() {
  TdtpEffectShape::DropPictures();
  ForgetPictures();
  FImage.Drop();
}

void TdtpBitmapShape::PaintDib(TBitmap32& target, const TDeviceContext& context) {
  LookForFile();
  const QRect canvas = CanvasRect();
  if (canvas.isEmpty() || !canvas.intersects(target.Bounds())) return;
  const QRect part = CanPaintPicture() ? ShownPart() : QRect();
  if (!part.isEmpty()) {
    try {
      const bool isMoving = FDocument && FDocument->IsDragging();
      return PreviewFor(context, part, canvas.size()).Paint(target, canvas, FImage, part, isMoving);
    } catch (const std::exception& error) {
      LogExceptAction(ClassName(), "PaintDib", error, eaRemoved, FImage.GetFileName(), llWarn);
      FIsDamaged = true;
      if (FImage.IsEmpty()) FFound.emplace().IsMissing = true;  // it has gone since the last look
    }
  }
  const bool wasWanted = FImage.GetFileName().size() > 4;  // else it is only an extension
  if (FDocument && context.DeviceType == TDeviceType::dtPrinter && wasWanted)
    FDocument->DoPictureMissing(*this, FImage.GetFileName());
}

bool TdtpBitmapShape::MayWarn() const {
  return FShowQualityWarning && !FImage.GetFileName().contains("QRCODE");
}

QPoint TdtpBitmapShape::QualitySymbolPlace(QSize symbol) const {
  const QRect canvas = CanvasRect();
  return canvas.topLeft() +
         QPoint((canvas.width() - symbol.width()) / 2, (canvas.height() - symbol.height()) / 2);
}

bool TdtpBitmapShape::WantsQualitySymbol() {
  if (!FDocument || !FDocument->ShowsQualityWarnings() || !FDocument->QualityPicture()) return false;
  if (IsShownAsMissing()) return false;  // its size would be looked for in vain, at every step of a drag
  // Shapes of the catalogue and backgrounds that are no photos of the customer never warn.
  if (FTag == PlaceholderTag || FTag >= FixedPictureTag ||
      (FName.startsWith("BACKGROUND") && FTagVariant.isEmpty()))
    return false;
  return MayWarn() && !QualityIsGood();
}

bool TdtpBitmapShape::HasScreenElements() {
  return WantsQualitySymbol() || TdtpEffectShape::HasScreenElements();
}

/// The mark of a poor picture is as large on a small shape as on any other. It stands in the middle, or one
/// mark further down.
QRect TdtpBitmapShape::GetInvalidationRect() {
  const QRect all = TdtpEffectShape::GetInvalidationRect();
  const TBitmap32* symbol = FDocument ? FDocument->QualityPicture() : nullptr;
  if (!symbol) return all;
  QRect around(QPoint(0, 0), 3 * symbol->Bounds().size());
  around.moveCenter(ShapeToScreen({FDocWidth / 2, FDocHeight / 2}).toPoint());
  return all | around;
}

void TdtpBitmapShape::PaintQualitySymbol(TBitmap32& image, const TDeviceContext& context) {
  if (const QString note = MissingNote(); !note.isEmpty())
    return PaintMissingNote(image, CanvasRect(), note, context.ActualDpm, !CanPaintPicture());
  if (context.DeviceType != TDeviceType::dtScreen || !WantsQualitySymbol()) return;
  const TBitmap32& symbol = *FDocument->QualityPicture();
  QRect place = symbol.Bounds().translated(QualitySymbolPlace(symbol.Bounds().size()));
  if (!FDocument->DrawQualityIndicator(*this, image, place, GetQuality()))
    DrawBitmap(image, place.topLeft(), symbol, TDrawMode::Merge);
}

void TdtpBitmapShape::LoadFromXml(TXmlNode node) {
  Invalidate();  // it may stand on a page already, and elsewhere than it will
  TdtpEffectShape::LoadFromXml(node);
  FShowQualityWarning = ReadBool(node, "ShowQualityWarning", true);
  if (const TXmlNode image = node.Find("Image")) FImage.LoadFromXml(image);
  ForgetPictures();
  FFullSize.reset();
  FFound.reset();
  Refresh();
}

void TdtpBitmapShape::SaveToXml(TXmlNode node) {
  TdtpEffectShape::SaveToXml(node);
  if (FImage.IsEmpty()) LocatePicture();  // also one that was never painted
  FImage.SaveToXml(node.Append("Image"));
  WriteBool(node, "ShowQualityWarning", FShowQualityWarning);
}

bool LacksPictures(const TdtpShape& parent) {
  for (int i = 0; i < parent.GetShapeCount(); ++i) {
    TdtpShape& shape = *parent.GetShapes(i);
    auto* picture = dynamic_cast<TdtpBitmapShape*>(&shape);
    if ((picture && (picture->IsPictureMissing() || picture->IsMaskMissing())) || LacksPictures(shape))
      return true;
  }
  return false;
}

void CollectAwaitingFiles(const TdtpShape& parent, std::vector<TdtpBitmapShape*>& pictures) {
  for (int i = 0; i < parent.GetShapeCount(); ++i) {
    TdtpShape& shape = *parent.GetShapes(i);
    auto* picture = dynamic_cast<TdtpBitmapShape*>(&shape);
    if (picture && picture->IsAwaitingFiles()) pictures.push_back(picture);
    CollectAwaitingFiles(shape, pictures);
  }
}
