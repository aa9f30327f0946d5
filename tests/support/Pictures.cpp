/*
 * Makes pictures for tests, compares them, and builds JPEG and Exif bytes directly with libjpeg
 * and libexif. The results depend only on the arguments, so tests can rely on the same pixels in
 * each run. MakeForeignJpeg also supplies the thumbnail that MakeExif embeds. Both libraries work
 * with malloc and free, which decides how buffers are made and released here.
 */
#include "support/Pictures.h"

#include <jpeglib.h>
#include <libexif/exif-data.h>

#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <cstring>

TBitmap32 PhotoLike(int width, int height) {
  TBitmap32 result(width, height);
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      // From -40 to 40, a soft wave over the picture.
      const int wave = static_cast<int>(40 * std::sin(x * 0.05) * std::cos(y * 0.07));
      // The step brightens alternate fields of 37 by 23 pixels, and the grain adds 0 to 10. Red
      // thus stays within 70 to 180, green within 90 to 130 and blue within 60 to 159, so no
      // channel needs clamping.
      const int step = (x / 37 + y / 23) % 2 == 0 ? 30 : 0, grain = (x * 7919 + y * 104729) % 11;
      result.SetPixel(x, y,
                      TColor32::FromArgb(255, 110 + wave + step, 90 + step + grain, 60 + 100 * y / height));
    }
  return result;
}

namespace {
// Calls take three times for a pixel, for red, green and blue; alpha is left out. The size comes
// from the left picture, so the right one must be at least as large.
template <class T>
void ForEachDifference(const TBitmap32& left, const TBitmap32& right, const T& take) {
  for (int y = 0; y < left.Height(); ++y)
    for (int x = 0; x < left.Width(); ++x) {
      const TColor32 a = left.Pixel(x, y), b = right.Pixel(x, y);
      take(std::abs(a.Red() - b.Red()));
      take(std::abs(a.Green() - b.Green()));
      take(std::abs(a.Blue() - b.Blue()));
    }
}
}  // namespace

int LargestDifference(const TBitmap32& left, const TBitmap32& right) {
  int largest = 0;
  ForEachDifference(left, right, [&largest](int value) { largest = std::max(largest, value); });
  return largest;
}

double MeanDifference(const TBitmap32& left, const TBitmap32& right) {
  double sum = 0;
  ForEachDifference(left, right, [&sum](int value) { sum += value; });
  // Three values were added per pixel: a single pixel that is off by 3 in red alone gives 3 / 3 =
  // 1.
  return sum / (3.0 * left.Width() * left.Height());
}

QByteArray MakeForeignJpeg(const TForeignJpeg& wanted) {
  jpeg_compress_struct library = {};
  jpeg_error_mgr errors;
  library.err = jpeg_std_error(&errors);
  jpeg_create_compress(&library);
  // Null and zero make libjpeg allocate the buffer itself and enlarge it as needed.
  unsigned char* buffer = nullptr;
  unsigned long size = 0;
  jpeg_mem_dest(&library, &buffer, &size);
  library.image_width = static_cast<JDIMENSION>(wanted.Width);
  library.image_height = static_cast<JDIMENSION>(wanted.Height);
  // One byte of the sample is one channel: 1 is grey, 3 is RGB and 4 is CMYK. Other lengths have
  // no usable colour space in the table below.
  library.input_components = static_cast<int>(wanted.Sample.size());
  const J_COLOR_SPACE spaces[] = {JCS_UNKNOWN, JCS_GRAYSCALE, JCS_UNKNOWN, JCS_RGB, JCS_CMYK};
  library.in_color_space = spaces[wanted.Sample.size()];
  // Needs the input colour space, and resets the settings that follow, so it has to come before
  // them.
  jpeg_set_defaults(&library);
  jpeg_set_quality(&library, 100, TRUE);
  if (wanted.IsYcck) jpeg_set_colorspace(&library, JCS_YCCK);
  if (wanted.IsProgressive) jpeg_simple_progression(&library);
  // Set after the colour space, because jpeg_set_colorspace decides on this mark as well.
  library.write_Adobe_marker = wanted.HasAdobeMark;
  jpeg_start_compress(&library, TRUE);
  // One row serves for the whole height, as the picture has a single colour.
  QByteArray row = wanted.Sample.repeated(wanted.Width);
  for (int y = 0; y < wanted.Height; ++y) {
    JSAMPROW pixels = reinterpret_cast<JSAMPROW>(row.data());
    jpeg_write_scanlines(&library, &pixels, 1);
  }
  // Only now are the buffer's final address and size known.
  jpeg_finish_compress(&library);
  jpeg_destroy_compress(&library);
  const QByteArray result(reinterpret_cast<const char*>(buffer), static_cast<qsizetype>(size));
  std::free(buffer);
  return result;
}

namespace {
void AddEntry(ExifData* data, ExifIfd directory, int tag, ExifFormat format, const QByteArray& bytes) {
  ExifEntry* entry = exif_entry_new();
  exif_content_add_entry(data->ifd[directory], entry);
  const size_t itemSize = exif_format_get_size(format);
  entry->tag = static_cast<ExifTag>(tag);
  entry->format = format;
  // Counts items, not bytes: the 24 bytes of three fractions are 3 components of 8.
  entry->components = static_cast<unsigned long>(bytes.size()) / itemSize;
  entry->size = static_cast<unsigned>(bytes.size());
  // Allocated with malloc, since the entry owns its data and libexif frees it.
  entry->data = static_cast<unsigned char*>(std::malloc(static_cast<size_t>(bytes.size())));
  std::memcpy(entry->data, bytes.constData(), static_cast<size_t>(bytes.size()));
  // The directory holds its own reference, so the entry lives on in it.
  exif_entry_unref(entry);
}

QByteArray Fractions(std::initializer_list<ExifRational> values) {
  QByteArray bytes(static_cast<qsizetype>(values.size()) * 8, '\0');
  auto* target = reinterpret_cast<unsigned char*>(bytes.data());
  for (const ExifRational& value : values) {
    // A fraction is two 32-bit numbers, in the byte order that MakeExif sets for the whole block.
    exif_set_rational(target, EXIF_BYTE_ORDER_INTEL, value);
    target += 8;
  }
  return bytes;
}
}  // namespace

QByteArray MakeExif() {
  const auto text = [](const char* value) {
    // The closing zero byte is counted, as Exif texts include it.
    return QByteArray(value, static_cast<qsizetype>(std::strlen(value)) + 1);
  };
  ExifData* data = exif_data_new();
  exif_data_set_byte_order(data, EXIF_BYTE_ORDER_INTEL);
  exif_data_unset_option(data, EXIF_DATA_OPTION_FOLLOW_SPECIFICATION);
  // The bytes 06 00 are 6 in Intel order: to be shown turned a quarter clockwise.
  AddEntry(data, EXIF_IFD_0, EXIF_TAG_ORIENTATION, EXIF_FORMAT_SHORT, QByteArray("\x06\0", 2));
  AddEntry(data, EXIF_IFD_0, EXIF_TAG_SOFTWARE, EXIF_FORMAT_ASCII, text("Picture Mender 7"));
  AddEntry(data, EXIF_IFD_0, EXIF_TAG_DATE_TIME, EXIF_FORMAT_ASCII, text("2023:07:16 08:00:00"));
  AddEntry(data, EXIF_IFD_EXIF, EXIF_TAG_DATE_TIME_ORIGINAL, EXIF_FORMAT_ASCII, text("2023:07:15 18:30:05"));
  // The explicit length of 9 keeps the bytes behind the zero.
  AddEntry(data, EXIF_IFD_EXIF, EXIF_TAG_USER_COMMENT, EXIF_FORMAT_UNDEFINED, QByteArray("notes\0\1\2\3", 9));
  AddEntry(data, EXIF_IFD_GPS, EXIF_TAG_GPS_LATITUDE_REF, EXIF_FORMAT_ASCII, text("S"));
  // 33 degrees, 30 minutes and 36 seconds are 33.51 degrees, and the "S" above makes them
  // southern.
  AddEntry(data, EXIF_IFD_GPS, EXIF_TAG_GPS_LATITUDE, EXIF_FORMAT_RATIONAL,
           Fractions({{33, 1}, {30, 1}, {36, 1}}));
  AddEntry(data, EXIF_IFD_GPS, EXIF_TAG_GPS_LONGITUDE_REF, EXIF_FORMAT_ASCII, text("E"));
  AddEntry(data, EXIF_IFD_GPS, EXIF_TAG_GPS_LONGITUDE, EXIF_FORMAT_RATIONAL,
           Fractions({{151, 1}, {0, 1}, {0, 1}}));
  const QByteArray thumbnail = MakeForeignJpeg({.Sample = "\x80", .Width = 16, .Height = 12});
  data->size = static_cast<unsigned>(thumbnail.size());
  // The thumbnail belongs to the Exif data from here on and is released with it.
  data->data = static_cast<unsigned char*>(std::malloc(data->size));
  std::memcpy(data->data, thumbnail.constData(), data->size);
  unsigned char* bytes = nullptr;
  unsigned size = 0;
  exif_data_save_data(data, &bytes, &size);
  const QByteArray marked(reinterpret_cast<const char*>(bytes), size);
  std::free(bytes);
  exif_data_unref(data);
  // Drops the leading "Exif" and its two zero bytes, so the result starts with the TIFF header.
  return marked.sliced(6);
}
