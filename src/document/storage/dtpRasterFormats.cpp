#include "document/storage/dtpRasterFormats.h"

#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/images/ImageError.h"
#include "platform/text/Format.h"

#include <QFileInfo>

#include <algorithm>
#include <deque>

namespace {
std::deque<TRasterClassHolder>& Holders() {
  constexpr TdtpRasterOptions usual = ofLoadStream | ofLoadFile | ofSaveStream | ofSaveFile;
  static std::deque<TRasterClassHolder> holders = {
      {std::make_shared<TdtpBmpFormat>(), "Windows Bitmap", ".bmp;.dib;", usual},
      {std::make_shared<TdtpJpgFormat>(), "JPEG images", ".jpg;.jp;.jpeg;",
       usual | ofHasThumb | ofLossy | ofExif | ofIptc},
      {std::make_shared<TdtpPngFormat>(), "Portable Network Graphics", ".png;", usual | ofHasAlpha},
  };
  return holders;
}

template <class TTest>
TRasterClassHolder* FirstHolder(const TTest& fits) {
  const auto found = std::ranges::find_if(Holders(), fits);
  return found == Holders().end() ? nullptr : &*found;
}

TRasterClassHolder* HolderOfClass(const QString& name) {
  return FirstHolder([&](const TRasterClassHolder& holder) { return holder.Raster->ClassName() == name; });
}

const TRasterClassHolder* HolderOfExtension(const QString& extension, TdtpRasterOptions needed = {}) {
  if (extension.isEmpty()) return nullptr;
  const QString wanted = extension.toLower() + ';';
  return FirstHolder([&](const TRasterClassHolder& holder) {
    return holder.Extensions.contains(wanted) && (holder.Options & needed) == needed;
  });
}

const TRasterClassHolder& HolderForLoading(const QByteArray& bytes, const QString& extension) {
  const TRasterClassHolder* holder = TdtpImageFiler::DetermineFormat(bytes, extension);
  if (!holder) throw ERasterError(Format("Unknown raster format \"%s\"", {extension}).toStdString());
  return *holder;
}

const TdtpRaster& RasterForSaving(const QString& extension, TdtpRasterOption way) {
  const TRasterClassHolder* holder = HolderOfExtension(extension, way);
  if (!holder) throw ERasterError(Format("Cannot save format \"%s\"", {extension}).toStdString());
  return *holder->Raster;
}

QSize SizeLimit(QSize maxSize) { return maxSize.isEmpty() ? TdtpImageFiler::DefaultMaxSize : maxSize; }
}  // namespace

void RegisterRasterClass(std::shared_ptr<const TdtpRaster> raster, const QString& formatName,
                         const QString& extensions, TdtpRasterOptions options) {
  TRasterClassHolder* known = HolderOfClass(raster->ClassName());
  (known ? *known : Holders().emplace_back()) =
      TRasterClassHolder{std::move(raster), formatName, extensions.toLower(), options};
}

const TRasterClassHolder* RasterClassFromExt(const QString& fileName) {
  return HolderOfExtension(ExtensionOf(fileName));
}

TdtpRasterOptions GetRasterClassOptions(const QString& className) {
  const TRasterClassHolder* holder = HolderOfClass(className);
  return holder ? holder->Options : TdtpRasterOptions();
}

const TRasterClassHolder* TdtpImageFiler::DetermineFormat(const QByteArray& bytes, const QString& extension) {
  const auto accepts = [&bytes](const TRasterClassHolder& holder) { return holder.Raster->CanLoad(bytes); };
  const TRasterClassHolder* named = HolderOfExtension(extension);
  return named && accepts(*named) ? named : FirstHolder(accepts);
}

TBitmap32 TdtpImageFiler::LoadDib(const QString& file, QSize maxSize, int page) {
  const QByteArray bytes = ReadFile(file);
  const TRasterClassHolder& holder = HolderForLoading(bytes, ExtensionOf(file));
  return holder.Options.testFlag(ofLoadStream)
             ? holder.Raster->LoadImageFromStream(bytes, page, SizeLimit(maxSize))
             : holder.Raster->LoadImageFromFile(file, page, SizeLimit(maxSize));
}

TBitmap32 TdtpImageFiler::LoadImageFromStream(const QByteArray& bytes, const QString& extension,
                                              QSize maxSize, int page) {
  return HolderForLoading(bytes, extension).Raster->LoadImageFromStream(bytes, page, SizeLimit(maxSize));
}

QSize TdtpImageFiler::SizeOfImage(const QByteArray& bytes, QSize maxSize) {
  const TRasterClassHolder* holder = DetermineFormat(bytes);
  if (!holder || !holder->Options.testFlag(ofLoadStream)) return {};
  try {
    return holder->Raster->SizeOfImage(bytes, SizeLimit(maxSize));
  } catch (const EImageError&) {
    return {};
  }
}

int TdtpImageFiler::GetPageCount(const QByteArray& bytes, const QString& extension) {
  return HolderForLoading(bytes, extension).Raster->GetPageCount(bytes);
}

QByteArray TdtpImageFiler::SaveImageToStream(const TBitmap32& bitmap, const QString& extension) {
  return RasterForSaving(extension, ofSaveStream).SaveImageToStream(bitmap);
}

qint64 TdtpImageFiler::SaveDib(const TBitmap32& bitmap, const QString& file, const QString& extension) {
  const QString own = ExtensionOf(file);
  RasterForSaving(own.isEmpty() ? extension : own, ofSaveFile).SaveImageToFile(file, bitmap);
  return QFileInfo(ResolvePath(file)).size();
}
