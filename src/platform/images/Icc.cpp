/*
 * Converts pixels between ICC profiles with Little CMS and reads a profile's description.
 * ConvertColors opens both profiles and picks the way by the source's colour space: greys go
 * through a table of 256 colours, RGB rows through a transform that the threads share. All checks
 * come before the first pixel is written, so a result of false leaves the bitmap as it was.
 */
#include "platform/images/Icc.h"

#include "platform/graphics/ParallelRows.h"

#include <lcms2.h>

#include <algorithm>
#include <array>
#include <memory>

namespace {
struct TProfileCloser {
  void operator()(void* profile) const { cmsCloseProfile(profile); }
};
using TProfile = std::unique_ptr<void, TProfileCloser>;

// Null when the library cannot read the bytes; the closer is not called then.
TProfile Open(const QByteArray& bytes) {
  return TProfile(cmsOpenProfileFromMem(bytes.constData(), static_cast<cmsUInt32Number>(bytes.size())));
}

struct TTransformDeleter {
  void operator()(void* transform) const { cmsDeleteTransform(transform); }
};
using TTransform = std::unique_ptr<void, TTransformDeleter>;

/// There are but 256 of them, so that each is converted once.
bool ConvertGreys(TBitmap32& bitmap, const TProfile& from, const TProfile& to) {
  // Grey means three equal channels: 0x80 * 0x010101 is 0x808080. Alpha is ignored.
  const auto isGrey = [](quint32 pixel) { return (pixel & 0xFFFFFF) == (pixel & 0xFF) * 0x010101; };
  if (!std::ranges::all_of(bitmap.Pixels(), isGrey)) return false;
  const TTransform transform(
      cmsCreateTransform(from.get(), TYPE_GRAY_8, to.get(), TYPE_BGRA_8, INTENT_PERCEPTUAL, 0));
  if (!transform) return false;
  std::array<quint8, 256> greys;
  std::array<quint32, 256> colors = {};
  for (size_t grey = 0; grey < greys.size(); ++grey) greys[grey] = static_cast<quint8>(grey);
  cmsDoTransform(transform.get(), greys.data(), colors.data(), greys.size());
  // The table is complete before the threads start, and they only read it. Each pixel keeps its
  // own alpha; the fourth byte of the table is masked out.
  ParallelRows(bitmap.Height(), bitmap.Width(), [&](int first, int end) {
    for (quint32& pixel : std::span(bitmap.Line(first), bitmap.Line(end)))
      pixel = (pixel & 0xFF000000) | (colors[pixel & 0xFF] & 0x00FFFFFF);
  });
  return true;
}
}  // namespace

QString IccDescription(const QByteArray& profile) {
  const TProfile opened = Open(profile);
  if (!opened) return {};
  // Filled with zeros, so that a profile without a description gives an empty text.
  char text[256] = {};
  cmsGetProfileInfoASCII(opened.get(), cmsInfoDescription, "en", "US", text, sizeof text);
  return QString::fromLatin1(text);
}

bool ConvertColors(TBitmap32& bitmap, const QByteArray& from, const QByteArray& to) {
  const TProfile source = Open(from), target = Open(to);
  // The result is written as RGB pixels, so a target for greys or inks is refused.
  if (!source || !target || cmsGetColorSpace(target.get()) != cmsSigRgbData) return false;
  if (cmsGetColorSpace(source.get()) == cmsSigGrayData) return ConvertGreys(bitmap, source, target);
  if (cmsGetColorSpace(source.get()) != cmsSigRgbData) return false;
  // Several threads share the transform, so it may not remember the last colour.
  const TTransform transform(cmsCreateTransform(source.get(), TYPE_BGRA_8, target.get(), TYPE_BGRA_8,
                                                INTENT_PERCEPTUAL, cmsFLAGS_COPY_ALPHA | cmsFLAGS_NOCACHE));
  if (!transform) return false;
  ParallelRows(bitmap.Height(), bitmap.Width(), [&](int first, int end) {
    for (int y = first; y < end; ++y)
      cmsDoTransform(transform.get(), bitmap.Line(y), bitmap.Line(y),
                     static_cast<cmsUInt32Number>(bitmap.Width()));
  });
  return true;
}
