#include "platform/images/Icc.h"

#include "platform/graphics/ParallelRows.h"

#include <lcms2.h>

#include <memory>

namespace {
struct TProfileCloser {
  void operator()(void* profile) const { cmsCloseProfile(profile); }
};
using TProfile = std::unique_ptr<void, TProfileCloser>;

TProfile Open(const QByteArray& bytes) {
  return TProfile(cmsOpenProfileFromMem(bytes.constData(), static_cast<cmsUInt32Number>(bytes.size())));
}

struct TTransformDeleter {
  void operator()(void* transform) const { cmsDeleteTransform(transform); }
};
}  // namespace

QString IccDescription(const QByteArray& profile) {
  const TProfile opened = Open(profile);
  if (!opened) return {};
  char text[256] = {};
  cmsGetProfileInfoASCII(opened.get(), cmsInfoDescription, "en", "US", text, sizeof text);
  return QString::fromLatin1(text);
}

bool ConvertColors(TBitmap32& bitmap, const QByteArray& from, const QByteArray& to) {
  const TProfile source = Open(from), target = Open(to);
  if (!source || !target || cmsGetColorSpace(source.get()) != cmsSigRgbData ||
      cmsGetColorSpace(target.get()) != cmsSigRgbData)
    return false;
  // Several threads share the transform, so it may not remember the last colour.
  const std::unique_ptr<void, TTransformDeleter> transform(
      cmsCreateTransform(source.get(), TYPE_BGRA_8, target.get(), TYPE_BGRA_8, INTENT_PERCEPTUAL,
                         cmsFLAGS_COPY_ALPHA | cmsFLAGS_NOCACHE));
  if (!transform) return false;
  ParallelRows(bitmap.Height(), bitmap.Width(), [&](int first, int end) {
    for (int y = first; y < end; ++y)
      cmsDoTransform(transform.get(), bitmap.Line(y), bitmap.Line(y),
                     static_cast<cmsUInt32Number>(bitmap.Width()));
  });
  return true;
}
