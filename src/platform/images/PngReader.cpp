#include "platform/images/PngReader.h"

#include "platform/images/ExifReader.h"
#include "platform/images/MemoryRoom.h"
#include "platform/images/Resolution.h"

#include <vector>

namespace {
/// Compression makes the rows at most this much smaller. A head that promises more is damaged, and would have
/// us ask for memory that no picture will ever fill.
constexpr qint64 MostBytesFromOne = 1100;
constexpr png_uint_32 AnySize = 0x7FFFFFFF;
}  // namespace

TPngReader::TPngReader(QIODevice& source) : FSource(source) {
  FLibrary = png_create_read_struct(
      PNG_LIBPNG_VER_STRING, &FCall,
      [](png_structp library, png_const_charp message) {
        static_cast<TLibraryCall*>(png_get_error_ptr(library))->Fail(message);
      },
      [](png_structp, png_const_charp) {});
  if (!FLibrary) throw std::bad_alloc();
  try {
    FCall.Call([&] {
      FInfo = png_create_info_struct(FLibrary);
      png_set_user_limits(FLibrary, AnySize, AnySize);
      png_set_read_fn(FLibrary, this, ReadBytes);
      png_read_info(FLibrary, FInfo);
    });
  } catch (...) {
    png_destroy_read_struct(&FLibrary, &FInfo, nullptr);
    throw;
  }
}

TPngReader::~TPngReader() { png_destroy_read_struct(&FLibrary, &FInfo, nullptr); }

void TPngReader::ReadBytes(png_structp library, png_bytep target, size_t count) {
  auto* self = static_cast<TPngReader*>(png_get_io_ptr(library));
  const auto wanted = static_cast<qint64>(count);
  if (self->FSource.read(reinterpret_cast<char*>(target), wanted) != wanted)
    png_error(library, "The file ends before its picture does");
}

TImageFileInfo TPngReader::Info() {
  TImageFileInfo info;
  info.Format = TImageFormat::Png;
  info.HeadSize = FSource.pos();
  png_charp name = nullptr;
  png_bytep profile = nullptr, exif = nullptr;
  png_uint_32 profileSize = 0, exifSize = 0, dotsX = 0, dotsY = 0;
  int compression = 0, unit = 0;
  FCall.Call([&] {
    info.Width = static_cast<int>(png_get_image_width(FLibrary, FInfo));
    info.Height = static_cast<int>(png_get_image_height(FLibrary, FInfo));
    info.BitsPerPixel = png_get_bit_depth(FLibrary, FInfo) * png_get_channels(FLibrary, FInfo);
    png_get_pHYs(FLibrary, FInfo, &dotsX, &dotsY, &unit);
    png_get_iCCP(FLibrary, FInfo, &name, &compression, &profile, &profileSize);
    png_get_eXIf_1(FLibrary, FInfo, &exifSize, &exif);
  });
  if (unit == PNG_RESOLUTION_METER) {
    info.DpiX = dotsX * MetresPerInch;
    info.DpiY = dotsY * MetresPerInch;
  }
  if (profile) info.IccProfile = QByteArray(reinterpret_cast<const char*>(profile), profileSize);
  if (exif) ReadExif(QByteArray(reinterpret_cast<const char*>(exif), exifSize), info);
  return info;
}

TBitmap32 TPngReader::Read() {
  int passes = 1;
  FCall.Call([&] {
    png_set_expand(FLibrary);
    png_set_scale_16(FLibrary);
    png_set_gray_to_rgb(FLibrary);
    png_set_bgr(FLibrary);
    png_set_add_alpha(FLibrary, 0xFF, PNG_FILLER_AFTER);
    passes = png_set_interlace_handling(FLibrary);
  });
  const auto storedRow = static_cast<qint64>(png_get_rowbytes(FLibrary, FInfo));
  const int width = static_cast<int>(png_get_image_width(FLibrary, FInfo));
  const int height = static_cast<int>(png_get_image_height(FLibrary, FInfo));
  if (storedRow * height > FSource.size() * MostBytesFromOne)
    throw EImageError("The file is too short for its picture");
  CheckRoomFor(qint64{width} * height, 8);
  TBitmap32 result;
  result.SetSize(width, height);
  FCall.Call([&] {
    png_read_update_info(FLibrary, FInfo);
    for (int pass = 0; pass < passes; ++pass)
      for (int y = 0; y < height; ++y)
        png_read_row(FLibrary, reinterpret_cast<png_bytep>(result.Line(y)), nullptr);
  });
  return result;
}
