/*
 * Encodes a bitmap as JPEG into a byte array, through a fixed buffer that is emptied into the
 * result whenever it is full. Write sets the defaults, lets WriteHead change them and start the
 * compression, then adds EXIF and profile, and last the rows. The library accepts markers only
 * between the start and the first row, so this order must stay.
 */
#include "platform/images/JpegWriter.h"

#include "platform/images/Exif.h"
#include "platform/text/Numbers.h"

#include <jerror.h>

#include <algorithm>

namespace {
// The 16-bit length of a marker counts its own two bytes: 65535 - 2 = 65533.
constexpr qsizetype LargestMarker = 65533;
/// From here on colours keep their full resolution: people choose such a quality for texts and thin lines
/// too.
constexpr int FullColorQuality = 90;
}  // namespace

TJpegWriter::TJpegWriter() {
  FLibrary.err = FErrors.Manager();
  FErrors.Call([&] { jpeg_create_compress(&FLibrary); });
  FTarget.Manager.init_destination = Rewind;
  FTarget.Manager.empty_output_buffer = [](j_compress_ptr library) -> boolean {
    // When the library calls this, the whole buffer is full, whatever free_in_buffer says.
    Append(library, sizeof TTarget::Buffer);
    Rewind(library);
    return TRUE;
  };
  FTarget.Manager.term_destination = [](j_compress_ptr library) {
    // At the end only the used part counts: with 65000 of 65536 bytes free, 536 are appended.
    Append(library, sizeof TTarget::Buffer - library->dest->free_in_buffer);
  };
  FLibrary.dest = &FTarget.Manager;
}

TJpegWriter::~TJpegWriter() { jpeg_destroy_compress(&FLibrary); }

void TJpegWriter::Rewind(j_compress_ptr library) {
  library->dest->next_output_byte = reinterpret_cast<TTarget*>(library->dest)->Buffer;
  library->dest->free_in_buffer = sizeof TTarget::Buffer;
}

void TJpegWriter::Append(j_compress_ptr library, size_t count) {
  auto* target = reinterpret_cast<TTarget*>(library->dest);
  bool fits = true;
  try {
    target->Result->append(reinterpret_cast<const char*>(target->Buffer), static_cast<qsizetype>(count));
  } catch (const std::bad_alloc&) {
    fits = false;
  }
  // The error jumps out with longjmp, so it is raised after the catch block has ended and released
  // its exception. The exception itself must not pass through the library's C frames.
  if (!fits) ERREXIT1(library, JERR_OUT_OF_MEMORY, 0);
}

QByteArray TJpegWriter::Write(const TBitmap32& bitmap, const TJpegOptions& options) {
  QByteArray result;
  FTarget.Result = &result;
  // Both arrays live outside the lambda, because an error jumps past its end and would skip their
  // destructors.
  QByteArray exif = options.Exif.isEmpty() ? QByteArray() : ExifMark.toByteArray() + options.Exif;
  // The size includes the mark, which takes its share of the limit.
  if (exif.size() > LargestMarker) exif.clear();  // of a PNG, where it may be larger
  FErrors.Call([&] {
    FLibrary.image_width = static_cast<JDIMENSION>(bitmap.Width());
    FLibrary.image_height = static_cast<JDIMENSION>(bitmap.Height());
    FLibrary.input_components = 4;
    FLibrary.in_color_space = JCS_EXT_BGRX;  // in memory the order of AARRGGBB
    jpeg_set_defaults(&FLibrary);
    WriteHead(options);
    if (!exif.isEmpty())
      jpeg_write_marker(&FLibrary, JPEG_APP0 + 1, reinterpret_cast<const JOCTET*>(exif.constData()),
                        static_cast<unsigned>(exif.size()));
    if (!options.IccProfile.isEmpty())
      jpeg_write_icc_profile(&FLibrary, reinterpret_cast<const JOCTET*>(options.IccProfile.constData()),
                             static_cast<unsigned>(options.IccProfile.size()));
    while (FLibrary.next_scanline < FLibrary.image_height) {
      const quint32* line = bitmap.Line(static_cast<int>(FLibrary.next_scanline));
      JSAMPROW row = reinterpret_cast<JSAMPROW>(const_cast<quint32*>(line));
      jpeg_write_scanlines(&FLibrary, &row, 1);
    }
    jpeg_finish_compress(&FLibrary);
  });
  return result;
}

void TJpegWriter::WriteHead(const TJpegOptions& options) {
  jpeg_set_quality(&FLibrary, std::clamp(options.Quality, 1, 100), TRUE);
  // By default brightness is sampled 2 x 2 against 1 x 1 for colours; with 1 x 1 for all, colours
  // are not reduced.
  if (options.Quality >= FullColorQuality)
    FLibrary.comp_info[0].h_samp_factor = FLibrary.comp_info[0].v_samp_factor = 1;
  if (options.Progressive) jpeg_simple_progression(&FLibrary);
  if (options.Dpi > 0) {
    FLibrary.density_unit = 1;  // dots per inch
    // The field has 16 bits, and 0.3 dpi would round to 0, so the value is kept from 1 to 65535.
    FLibrary.X_density = FLibrary.Y_density =
        static_cast<UINT16>(std::clamp<qint64>(Round(options.Dpi), 1, 65535));
  }
  jpeg_start_compress(&FLibrary, TRUE);
}
