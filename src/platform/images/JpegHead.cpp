/*
 * Collects size, colour, resolution, profile and EXIF of a JPEG from a device without decoding
 * pixels. The constructor gives libjpeg a source of its own and reads the header; Info then
 * gathers the results from the library's fields and saved markers. Fill and Skip share the buffer
 * and the device position, and Info needs both to tell where the head ends.
 */
#include "platform/images/JpegHead.h"

#include "platform/images/Exif.h"
#include "platform/images/ExifReader.h"
#include "platform/images/JpegErrors.h"
#include "platform/images/Resolution.h"

#include <jerror.h>

#include <algorithm>
#include <cstdlib>
#include <memory>

namespace {

class TJpegHead {
 public:
  explicit TJpegHead(QIODevice& source) : FDevice(source) {
    FLibrary.err = FErrors.Manager();
    FSource.Manager.init_source = [](j_decompress_ptr) {};
    FSource.Manager.fill_input_buffer = Fill;
    FSource.Manager.skip_input_data = Skip;
    FSource.Manager.resync_to_restart = jpeg_resync_to_restart;
    FSource.Manager.term_source = [](j_decompress_ptr) {};
    FSource.Owner = this;
    try {
      FErrors.Call([&] {
        jpeg_create_decompress(&FLibrary);
        FLibrary.src = &FSource.Manager;
        // Markers must be asked for before the header is read, or the library skips them. APP1
        // holds EXIF and APP2 the ICC profile; 0xFFFF is more than a marker can hold, so none is
        // cut short.
        jpeg_save_markers(&FLibrary, JPEG_APP0 + 1, 0xFFFF);
        jpeg_save_markers(&FLibrary, JPEG_APP0 + 2, 0xFFFF);
        jpeg_read_header(&FLibrary, TRUE);
      });
    } catch (...) {
      // The destructor does not run when a constructor throws, so the library's memory is released
      // here.
      jpeg_destroy_decompress(&FLibrary);
      throw;
    }
  }
  ~TJpegHead() { jpeg_destroy_decompress(&FLibrary); }
  TJpegHead(const TJpegHead&) = delete;
  TJpegHead& operator=(const TJpegHead&) = delete;

  TImageFileInfo Info() {
    TImageFileInfo info;
    info.Format = TImageFormat::Jpeg;
    info.Width = static_cast<int>(FLibrary.image_width);
    info.Height = static_cast<int>(FLibrary.image_height);
    info.BitsPerPixel = FLibrary.num_components * FLibrary.data_precision;
    info.ColorSpace = ColorSpace();
    info.IsProgressive = FLibrary.progressive_mode;
    info.HasBestQuality = HasBestQuality();
    // The device is ahead of the library by what is still in the buffer. At position 16384 with
    // 1000 bytes unread, the head ends at 15384.
    info.HeadSize = FDevice.pos() - static_cast<qint64>(FSource.Manager.bytes_in_buffer);
    if (FLibrary.saw_JFIF_marker && FLibrary.density_unit > 0) {
      // Unit 2 means dots per centimetre: 118 of them are 118 * 2.54 = 299.72 dpi. Unit 0 gives
      // only an aspect ratio and is passed over above.
      const double factor = FLibrary.density_unit == 2 ? CentimetresPerInch : 1;
      info.DpiX = FLibrary.X_density * factor;
      info.DpiY = FLibrary.Y_density * factor;
    }
    info.IccProfile = Profile();
    const QByteArray exif = Exif();
    if (!exif.isEmpty()) ReadExif(exif, info);
    return info;
  }

 private:
  struct TSource {
    jpeg_source_mgr Manager = {};  // first, so that the callbacks find the object
    TJpegHead* Owner = nullptr;
  };

  static TJpegHead& Self(j_decompress_ptr library) {
    return *reinterpret_cast<TSource*>(library->src)->Owner;
  }

  static boolean Fill(j_decompress_ptr library) {
    TJpegHead& self = Self(library);
    const qint64 count = self.FDevice.read(self.FBuffer, sizeof FBuffer);
    // Neither an end nor a read error may return here, for the library would go on with an empty
    // buffer.
    if (count <= 0) ERREXIT(library, JERR_INPUT_EOF);
    library->src->next_input_byte = reinterpret_cast<const JOCTET*>(self.FBuffer);
    library->src->bytes_in_buffer = static_cast<size_t>(count);
    return TRUE;
  }

  static void Skip(j_decompress_ptr library, long count) {
    jpeg_source_mgr& source = *library->src;
    const auto buffered = static_cast<long>(source.bytes_in_buffer);
    if (count <= 0) return;
    if (count > buffered) {
      QIODevice& device = Self(library).FDevice;
      // Only the part beyond the buffer moves the device. To skip 5000 bytes with 2000 buffered,
      // it seeks 3000 ahead; below, the buffer is emptied, so that the next Fill reads from the
      // new position.
      if (!device.seek(device.pos() + count - buffered)) ERREXIT(library, JERR_INPUT_EOF);
    }
    const long used = std::min(count, buffered);
    source.next_input_byte += used;
    source.bytes_in_buffer -= static_cast<size_t>(used);
  }

  TJpegColorSpace ColorSpace() const {
    switch (FLibrary.jpeg_color_space) {
      case JCS_GRAYSCALE:
        return TJpegColorSpace::Grey;
      case JCS_RGB:
        return TJpegColorSpace::Rgb;
      case JCS_YCbCr:
        return TJpegColorSpace::YCbCr;
      case JCS_CMYK:
        return TJpegColorSpace::Cmyk;
      case JCS_YCCK:
        return TJpegColorSpace::Ycck;
      default:
        return TJpegColorSpace::Unknown;
    }
  }

  bool HasBestQuality() const {
    // A step of 1 divides nothing away, so only rounding is lost. Null entries are table slots
    // that the file does not use.
    return std::ranges::all_of(FLibrary.quant_tbl_ptrs, [](const JQUANT_TBL* table) {
      return !table || std::ranges::all_of(table->quantval, [](UINT16 step) { return step == 1; });
    });
  }

  QByteArray Profile() {
    JOCTET* data = nullptr;
    unsigned length = 0;
    FErrors.Call([&] { jpeg_read_icc_profile(&FLibrary, &data, &length); });
    // The library allocates the joined profile with malloc, so it must go back through free.
    // Without a profile data stays null and length 0, and the result is empty.
    const std::unique_ptr<JOCTET, decltype(&std::free)> owner(data, &std::free);
    return {reinterpret_cast<const char*>(data), static_cast<qsizetype>(length)};
  }

  QByteArray Exif() const {
    // APP1 is also used for other things, such as XMP, so the mark decides. The first match wins,
    // and its mark is cut off.
    for (auto marker = FLibrary.marker_list; marker; marker = marker->next) {
      const QByteArrayView content(marker->data, marker->data_length);
      if (marker->marker == JPEG_APP0 + 1 && content.startsWith(ExifMark))
        return content.sliced(ExifMark.size()).toByteArray();
    }
    return {};
  }

  QIODevice& FDevice;
  TJpegErrors FErrors;
  jpeg_decompress_struct FLibrary = {};
  TSource FSource;
  char FBuffer[1 << 14];
};
}  // namespace

TImageFileInfo ReadJpegHead(QIODevice& source) { return TJpegHead(source).Info(); }
