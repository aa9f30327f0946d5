/*
 * Reads and writes PNG pictures, and changes the resolution of an encoded one without decoding it.
 * Encoding runs libpng inside TLibraryCall and collects the output in a byte array. The resolution
 * functions work on the bytes instead: FindChunk walks from chunk to chunk, and WithPngResolution
 * cuts out the old pHYs chunk and puts a new one behind the head.
 */
#include "platform/images/Png.h"

#include "platform/images/PngReader.h"
#include "platform/text/Numbers.h"

#include <zlib.h>

#include <QBuffer>
#include <QtEndian>

#include <algorithm>

namespace {
constexpr double InchesPerMetre = 1 / 0.0254;
constexpr qsizetype MarkSize = 8, LengthSize = 4, FrameSize = 12;  // a chunk's length, type and checksum

// 300 dpi are 300 / 0.0254 = 11811.02, stored as 11811.
quint32 DotsPerMetre(double dpi) { return static_cast<quint32>(Round(dpi * InchesPerMetre)); }

struct TChunk {
  qsizetype Position, Size;  ///< with its frame
};

/// The first chunk of that type before the pixels.
std::optional<TChunk> FindChunk(const QByteArray& png, QByteArrayView type) {
  qsizetype position = MarkSize;
  while (position + FrameSize <= png.size()) {
    // The stored length covers the data alone, so a pHYs chunk with 9 bytes takes 21. It is
    // widened before use, as a damaged length may be close to 2^32.
    const qsizetype size = FrameSize + qsizetype{qFromBigEndian<quint32>(png.constData() + position)};
    const QByteArrayView found = QByteArrayView(png).sliced(position + LengthSize, 4);
    // A chunk that claims more than is left ends the search, so a returned chunk lies wholly
    // within the bytes.
    if (size > png.size() - position) return std::nullopt;
    if (found == type) return TChunk{position, size};
    // The pixels start here, and a resolution has to stand before them.
    if (found == "IDAT") return std::nullopt;
    position += size;
  }
  return std::nullopt;
}

void AppendNumber(QByteArray& bytes, quint32 value) {
  const quint32 stored = qToBigEndian(value);
  bytes.append(reinterpret_cast<const char*>(&stored), sizeof stored);
}

class TPngWriter {
 public:
  explicit TPngWriter(QByteArray& result) : FResult(result) {
    FLibrary = png_create_write_struct(
        PNG_LIBPNG_VER_STRING, &FCall,
        [](png_structp library, png_const_charp message) {
          // libpng does not expect its error callback to return; Fail jumps back to Call instead.
          static_cast<TLibraryCall*>(png_get_error_ptr(library))->Fail(message);
        },
        [](png_structp, png_const_charp) {});
    if (!FLibrary) throw std::bad_alloc();
    FInfo = png_create_info_struct(FLibrary);
  }
  ~TPngWriter() { png_destroy_write_struct(&FLibrary, &FInfo); }
  TPngWriter(const TPngWriter&) = delete;
  TPngWriter& operator=(const TPngWriter&) = delete;

  void Write(const TBitmap32& bitmap, double dpi, TPngCompression compression, bool isOpaque,
             QByteArray exif) {
    // libpng wants bytes that are not const, so this works on the function's own copy, and data()
    // detaches it from the caller's array.
    auto* const exifBytes = reinterpret_cast<png_bytep>(exif.data());
    FCall.Call([&] {
      png_set_write_fn(FLibrary, &FResult, Append, nullptr);
      // Without this, libpng refuses pictures with more than a million pixels on a side.
      png_set_user_limits(FLibrary, 0x7FFFFFFF, 0x7FFFFFFF);
      png_set_IHDR(FLibrary, FInfo, static_cast<png_uint_32>(bitmap.Width()),
                   static_cast<png_uint_32>(bitmap.Height()), 8,
                   isOpaque ? PNG_COLOR_TYPE_RGB : PNG_COLOR_TYPE_RGBA, PNG_INTERLACE_NONE,
                   PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
      if (compression == TPngCompression::Fast) {
        png_set_compression_level(FLibrary, 1);
        // One fixed filter saves libpng from trying several on each row.
        png_set_filter(FLibrary, 0, PNG_FILTER_SUB);
      }
      if (dpi > 0) png_set_pHYs(FLibrary, FInfo, DotsPerMetre(dpi), DotsPerMetre(dpi), PNG_RESOLUTION_METER);
      if (!exif.isEmpty()) png_set_eXIf_1(FLibrary, FInfo, static_cast<png_uint_32>(exif.size()), exifBytes);
      png_write_info(FLibrary, FInfo);
      // Rows lie in memory as blue, green, red, alpha. These transformations must come after the
      // info is written and before the first row; the filler setting makes libpng drop the fourth
      // byte of opaque pictures.
      png_set_bgr(FLibrary);
      if (isOpaque) png_set_filler(FLibrary, 0, PNG_FILLER_AFTER);
      for (int y = 0; y < bitmap.Height(); ++y)
        png_write_row(FLibrary, reinterpret_cast<png_const_bytep>(bitmap.Line(y)));
      png_write_end(FLibrary, FInfo);
    });
  }

 private:
  static void Append(png_structp library, png_bytep bytes, size_t count) {
    bool fits = true;
    try {
      static_cast<QByteArray*>(png_get_io_ptr(library))
          ->append(reinterpret_cast<const char*>(bytes), static_cast<qsizetype>(count));
    } catch (const std::bad_alloc&) {
      fits = false;
    }
    // This jumps too, so it waits until the catch block is left.
    if (!fits) png_error(library, "Out of memory");
  }

  QByteArray& FResult;
  TLibraryCall FCall;
  png_structp FLibrary;
  png_infop FInfo;
};
}  // namespace

TBitmap32 LoadPng(const QByteArray& bytes) {
  QBuffer source;
  source.setData(bytes);
  source.open(QIODevice::ReadOnly);
  return TPngReader(source).Read();
}

QByteArray EncodePng(const TBitmap32& bitmap, double dpi, TPngCompression compression,
                     const QByteArray& exif) {
  if (bitmap.IsEmpty()) throw EImageError("An empty picture cannot be saved");
  // Alpha is the top byte, so only pixels with alpha 255 reach this value; 0xFEFFFFFF is just
  // below it. A picture without transparency is then stored with three channels.
  const bool isOpaque =
      std::ranges::all_of(bitmap.Pixels(), [](quint32 pixel) { return pixel >= 0xFF000000; });
  QByteArray result;
  TPngWriter(result).Write(bitmap, dpi, compression, isOpaque, exif);
  return result;
}

bool PngHasResolution(const QByteArray& png) { return FindChunk(png, "pHYs").has_value(); }

QByteArray WithPngResolution(const QByteArray& png, double dpi) {
  const auto head = FindChunk(png, "IHDR");
  if (!head) throw EImageError("This is no PNG picture");
  QByteArray chunk("pHYs");
  AppendNumber(chunk, DotsPerMetre(dpi));
  AppendNumber(chunk, DotsPerMetre(dpi));
  chunk.append(char{PNG_RESOLUTION_METER});
  // The checksum covers type and data but not the length, which is therefore built apart and put
  // in front later.
  AppendNumber(chunk, static_cast<quint32>(crc32(0, reinterpret_cast<const Bytef*>(chunk.constData()),
                                                 static_cast<uInt>(chunk.size()))));
  QByteArray length;
  // Two numbers of 4 bytes and one byte for the unit.
  AppendNumber(length, 9);

  QByteArray result = png;
  if (const auto old = FindChunk(png, "pHYs")) result.remove(old->Position, old->Size);
  // The head comes first in a PNG, so removing a later chunk does not move its end: 8 + 25 = 33.
  return result.insert(head->Position + head->Size, length + chunk);
}
