#include "document/storage/dtpBitmapResource.h"

#include "document/storage/dtpRasterFormats.h"
#include "foundation/core/LoggedObject.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"

#include <mutex>
#include <vector>

namespace {
constexpr char NoFormat[] = ".zqm";  // what old versions named pictures that were not loaded from a file
constexpr char LosslessFormat[] = ".png";

const TBitmap32& AsBitmap(const TdtpResource::TObjectRef& object) {
  return *static_cast<const TBitmap32*>(object.get());
}

TdtpBitmapResource::TBitmapRef Decode(const QByteArray& stream, const QString& extension) {
  return std::make_shared<const TBitmap32>(TdtpImageFiler::LoadImageFromStream(stream, extension));
}

struct TDecoded {
  QByteArray Stream;
  TdtpBitmapResource::TBitmapRef Bitmap;
};
using TDecodedRef = std::shared_ptr<const TDecoded>;

/// What is held for the same bytes; else `made`, which others find from then on.
TDecodedRef Shared(const QByteArray& stream, const TDecodedRef& made = nullptr) {
  static std::mutex mutex;
  static std::vector<std::weak_ptr<const TDecoded>> all;
  const std::scoped_lock lock(mutex);
  std::erase_if(all, [](const auto& each) { return each.expired(); });
  for (const auto& each : all)
    if (const TDecodedRef held = each.lock(); held && held->Stream == stream) return held;
  if (made) all.push_back(made);
  return made;
}
}  // namespace

TdtpBitmapResource::TBitmapRef TdtpBitmapResource::GetBitmap() {
  const auto attempt = [this](const std::function<TObjectRef()>& load) {
    try {
      return std::static_pointer_cast<const TBitmap32>(load());
    } catch (const std::exception& error) {
      LogExceptAction("TdtpBitmapResource", "GetBitmap", error, eaRemoved, GetFileName(), llWarn);
      return TBitmapRef();
    }
  };
  const TBitmapRef bitmap = attempt([this] { return GetObjectRef(); });
  if (bitmap || GetMode() != rmIdle || GetStorage() == rsExternal || !FileExists(GetFileName()))
    return bitmap;
  // The stored copy is damaged, but the photo that it was made from is still there.
  return attempt([this] {
    TakeDecoded(Decode(DefaultLoadFromExternal(), GetExtension()));
    return GetObjectRef();
  });
}

QSize TdtpBitmapResource::GetPictureSize() {
  const TdtpResourceAccess access(*this);
  if (GetMode() == rmActive) return AsBitmap(GetObjectRef()).Bounds().size();
  if (!FPictureSize.isEmpty() && FSizeOf == GetFileName()) return FPictureSize;
  try {
    FPictureSize = TdtpImageFiler::SizeOfImage(GetStream());
    FSizeOf = GetFileName();
    return FPictureSize;
  } catch (const std::exception& error) {
    LogExceptAction("TdtpBitmapResource", "GetPictureSize", error, eaRemoved, GetFileName(), llWarn);
    return {};
  }
}

void TdtpBitmapResource::SetBitmap(TBitmapRef bitmap) {
  const TdtpResourceAccess access(*this);
  if (!bitmap) return Clear();
  FPictureSize = {};
  if (GetExtension().isEmpty()) SetExtension(NoFormat);
  SetObjectRef(std::move(bitmap));
}

void TdtpBitmapResource::SetBitmap(TBitmap32 bitmap) {
  SetBitmap(std::make_shared<const TBitmap32>(std::move(bitmap)));
}

void TdtpBitmapResource::LoadFromBitmap(TBitmap32 bitmap, const QString& extension) {
  const TdtpResourceAccess access(*this);
  Clear();
  SetExtension(extension);
  SetBitmap(std::move(bitmap));
  DoAfterLoadFromFile();
}

void TdtpBitmapResource::Clear() {
  const TdtpResourceAccess access(*this);
  FPictureSize = {};
  TdtpResource::Clear();
}

/// A mask may lie on every photo of a book: equal pictures are decoded once, and shared while they are in
/// use.
TdtpResource::TObjectRef TdtpBitmapResource::DefaultObjectFromStream(const QByteArray& stream) const {
  TDecodedRef decoded = Shared(stream);
  if (!decoded) decoded = Shared(stream, std::make_shared<TDecoded>(stream, Decode(stream, GetExtension())));
  return {decoded, decoded->Bitmap.get()};
}

QByteArray TdtpBitmapResource::DefaultObjectToStream(const TObjectRef& object) {
  if (FIsPreview) return {};
  const TRasterClassHolder* format = RasterClassFromExt(GetExtension());
  if (!format || !format->Options.testFlag(ofSaveStream)) SetExtension(LosslessFormat);
  return TdtpImageFiler::SaveImageToStream(AsBitmap(object), GetExtension());
}

/// A form that can only be read from its file is of no use in a container or a page. The name stays, for the
/// file may be needed again, and the content tells the form.
QByteArray TdtpBitmapResource::DefaultLoadFromExternal() const {
  const QByteArray bytes = TdtpResource::DefaultLoadFromExternal();
  const TRasterClassHolder* format = TdtpImageFiler::DetermineFormat(bytes, GetExtension());
  if (!format || format->Options.testFlag(ofLoadStream)) return bytes;
  return TdtpImageFiler::SaveImageToStream(TdtpImageFiler::LoadDib(GetFileName()), LosslessFormat);
}

qint64 TdtpBitmapResource::GetObjectApproximateSize(const TObjectRef& object) const {
  const TBitmap32& bitmap = AsBitmap(object);
  return qint64{4} * bitmap.Width() * bitmap.Height();
}
