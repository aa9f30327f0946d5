#include "document/storage/dtpBitmapResource.h"

#include "document/storage/dtpRasterFormats.h"
#include "foundation/core/LoggedObject.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"

#include <QThreadPool>

namespace {
constexpr char NoFormat[] = ".zqm";  // what old versions named pictures that were not loaded from a file

const TBitmap32& AsBitmap(const TdtpResource::TObjectRef& object) {
  return *static_cast<const TBitmap32*>(object.get());
}

TdtpBitmapResource::TBitmapRef Decode(const QByteArray& stream, const QString& extension) {
  return std::make_shared<const TBitmap32>(TdtpImageFiler::LoadImageFromStream(stream, extension));
}
}  // namespace

TdtpBitmapResource::TBitmapRef TdtpBitmapResource::GetBitmap() {
  const auto attempt = [this](const std::function<void()>& load) {
    try {
      load();
      return std::static_pointer_cast<const TBitmap32>(GetObjectRef());
    } catch (const std::exception& error) {
      LogExceptAction("TdtpBitmapResource", "GetBitmap", error, eaRemoved, GetFileName(), llWarn);
      return TBitmapRef();
    }
  };
  const TBitmapRef bitmap = attempt([this] {
    if (FDecoding.valid()) TakeDecoded(std::exchange(FDecoding, {}).get());
  });
  if (bitmap || GetMode() != rmIdle || GetStorage() == rsExternal || !FileExists(GetFileName()))
    return bitmap;
  // The stored copy is damaged, but the photo that it was made from is still there.
  return attempt([this] { TakeDecoded(Decode(ReadFile(GetFileName()), GetExtension())); });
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
  FDecoding = {};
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
  FDecoding = {};
  FPictureSize = {};
  TdtpResource::Clear();
}

void TdtpBitmapResource::Prefetch() {
  if (FDecoding.valid() || GetMode() == rmActive) return;
  QByteArray stream;
  try {
    stream = GetStream();
  } catch (const std::exception&) {
    return;  // GetBitmap will meet the same error, and tell of it
  }
  if (stream.isEmpty()) return;
  auto task = std::make_shared<std::packaged_task<TBitmapRef()>>(
      [stream, extension = GetExtension()] { return Decode(stream, extension); });
  FDecoding = task->get_future();
  QThreadPool::globalInstance()->start([task] { (*task)(); });
}

bool TdtpBitmapResource::IsReady() const {
  if (!FDecoding.valid()) return GetMode() == rmActive || IsEmpty();
  return FDecoding.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

TdtpResource::TObjectRef TdtpBitmapResource::DefaultObjectFromStream(const QByteArray& stream) const {
  return Decode(stream, GetExtension());
}

QByteArray TdtpBitmapResource::DefaultObjectToStream(const TObjectRef& object) {
  if (FIsPreview) return {};
  if (!RasterClassFromExt(GetExtension())) SetExtension(".png");
  return TdtpImageFiler::SaveImageToStream(AsBitmap(object), GetExtension());
}

qint64 TdtpBitmapResource::GetObjectApproximateSize(const TObjectRef& object) const {
  const TBitmap32& bitmap = AsBitmap(object);
  return qint64{4} * bitmap.Width() * bitmap.Height();
}
