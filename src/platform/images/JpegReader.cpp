#include "platform/images/JpegReader.h"

#include "platform/images/MemoryRoom.h"

#include <jerror.h>

#include <algorithm>
#include <cstdlib>

namespace {
/// More scans than any camera or program writes; each costs a pass over the whole picture.
constexpr int MostScans = 500;
/// An empty block of 64 pixels takes a bit at least. A head that promises more pixels is damaged, and would
/// have us ask for memory that no picture will ever fill.
constexpr qint64 MostJpegPixelsInByte = 1024;

/// Of a photo that was cut off, at most one of so many lines may be missing.
constexpr int LinesToOneMissing = 10;

/// A file that is still being copied may have its full length already, and end with zeros. The decoder would
/// take them for a picture.
qsizetype SizeWithoutZeros(QByteArrayView bytes) {
  while (bytes.endsWith(QByteArrayView("\0\0", 2))) bytes.chop(1);
  return bytes.size();
}

void CheckScans(j_common_ptr library) {
  const auto* decoder = reinterpret_cast<j_decompress_ptr>(library);
  if (decoder->input_scan_number > MostScans) ERREXIT(library, JERR_BAD_PROGRESSION);
}
}  // namespace

TJpegReader::TJpegReader(const QByteArray& bytes) {
  const qsizetype size = SizeWithoutZeros(bytes);
  FLibrary.err = FErrors.Manager();
  FProgress.progress_monitor = CheckScans;
  try {
    FErrors.Call([&] {
      jpeg_create_decompress(&FLibrary);
      FLibrary.progress = &FProgress;
      jpeg_mem_src(&FLibrary, reinterpret_cast<const unsigned char*>(bytes.constData()),
                   static_cast<unsigned long>(size));
      jpeg_save_markers(&FLibrary, JPEG_APP0 + 2, 0xFFFF);
      jpeg_read_header(&FLibrary, TRUE);
    });
    if (qint64{Width()} * Height() > size * MostJpegPixelsInByte)
      throw EImageError("The file is too short for its picture");
  } catch (...) {
    jpeg_destroy_decompress(&FLibrary);
    throw;
  }
}

TJpegReader::~TJpegReader() { jpeg_destroy_decompress(&FLibrary); }

QSize TJpegReader::Start(TJpegScale scale, TJpegDetail detail) {
  // Adobe's programs, from which nearly all such files come, store how much ink is missing.
  if (FLibrary.num_components == 4)
    FInks = std::make_unique<TInks>(Profile(),
                                    FLibrary.saw_Adobe_marker ? TInkSense::Missing : TInkSense::Present);
  // It comes in layers, and the library keeps them all.
  if (FLibrary.progressive_mode) CheckRoomFor(qint64{Width()} * Height(), 8);
  FErrors.Call([&] {
    FLibrary.scale_num = 1;
    FLibrary.scale_denom = static_cast<unsigned>(scale);
    FLibrary.out_color_space = FInks ? JCS_CMYK : JCS_EXT_BGRA;  // in memory the order of AARRGGBB
    FLibrary.buffered_image = detail == TJpegDetail::ForThumbnail && FLibrary.progressive_mode;
    jpeg_start_decompress(&FLibrary);
    if (FLibrary.buffered_image) ReadScans();
  });
  return {static_cast<int>(FLibrary.output_width), static_cast<int>(FLibrary.output_height)};
}

void TJpegReader::ReadScans() {
  FLibrary.do_block_smoothing = FALSE;
  int state = JPEG_SUSPENDED;
  while (state != JPEG_REACHED_EOI && !(state == JPEG_SCAN_COMPLETED && HasThumbnailDetail()))
    state = jpeg_consume_input(&FLibrary);
  jpeg_start_output(&FLibrary, FLibrary.input_scan_number);
}

/// Colours must be exact, for their steps are wide. Brightness may lack one bit unless it was stored
/// coarsely.
bool TJpegReader::HasThumbnailDetail() const {
  constexpr int lowFrequencies = 25;  // what is left of each block of 8 x 8 pixels
  constexpr int fineStep = 12;
  const bool isFine = FLibrary.comp_info[0].quant_table->quantval[1] <= fineStep;
  for (int component = 0; component < FLibrary.num_components; ++component) {
    const int* missingBits = FLibrary.coef_bits[component];
    const int allowed = component == 0 && isFine ? 1 : 0;
    if (missingBits[0] != 0) return false;
    for (int i = 1; i < lowFrequencies; ++i)
      if (missingBits[i] < 0 || missingBits[i] > allowed) return false;
  }
  // A file that was cut off shows it only at its end.
  const QByteArrayView rest(FLibrary.src->next_input_byte,
                            static_cast<qsizetype>(FLibrary.src->bytes_in_buffer));
  return rest.contains("\xFF\xD9");
}

void TJpegReader::ReadRow(quint32* target) {
  FErrors.Call([&] {
    JSAMPROW row = reinterpret_cast<JSAMPROW>(target);
    jpeg_read_scanlines(&FLibrary, &row, 1);
  });
  if (FInks) FInks->ToColors(target, static_cast<int>(FLibrary.output_width));
}

/// Where the end of a scan holds nothing, the decoder misses neither that nor the scans behind it.
bool TJpegReader::LacksScans() const {
  for (int component = 0; FLibrary.coef_bits && component < FLibrary.num_components; ++component)
    if (std::ranges::any_of(FLibrary.coef_bits[component], [](int missing) { return missing != 0; }))
      return true;
  return false;
}

void TJpegReader::CheckEnd() const {
  if (FErrors.IsCutOff() || (FErrors.IsEndReached() && LacksScans()))
    throw EImageError("The file ends before its picture does");
}

TBitmap32 TJpegReader::ReadWhole() {
  CheckRoomFor(qint64{FLibrary.output_width} * FLibrary.output_height, 8);
  TBitmap32 result;
  result.SetSize(static_cast<int>(FLibrary.output_width), static_cast<int>(FLibrary.output_height));
  for (int y = 0; y < result.Height(); ++y) ReadRow(result.Line(y));
  CheckEnd();
  return result;
}

TBitmap32 TJpegReader::ReadWithoutEnd() {
  // Progressive pictures lack detail everywhere, which nobody notices before it is printed.
  if (FLibrary.progressive_mode) throw EImageError("The file ends before its picture does");
  CheckRoomFor(qint64{FLibrary.output_width} * FLibrary.output_height, 8);
  TBitmap32 result(static_cast<int>(FLibrary.output_width), static_cast<int>(FLibrary.output_height),
                   {0xFF808080});
  try {
    for (int y = 0; y < result.Height(); ++y) ReadRow(result.Line(y));
  } catch (const EImageError&) {
    // The lines below stay grey, as the decoder leaves them when it just runs out of data.
  }
  const auto pixels = result.Pixels();
  const auto lastSeen =
      std::find_if(pixels.rbegin(), pixels.rend(), [&](quint32 pixel) { return pixel != pixels.back(); });
  if (lastSeen - pixels.rbegin() > std::ssize(pixels) / LinesToOneMissing)
    throw EImageError("Too much of the picture is missing");
  return result;
}

QByteArray TJpegReader::Profile() {
  JOCTET* data = nullptr;
  unsigned length = 0;
  FErrors.Call([&] { jpeg_read_icc_profile(&FLibrary, &data, &length); });
  const std::unique_ptr<JOCTET, decltype(&std::free)> owner(data, &std::free);
  return data ? QByteArray(reinterpret_cast<const char*>(data), length) : QByteArray();
}
