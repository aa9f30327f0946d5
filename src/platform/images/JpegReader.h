#pragma once

#include "platform/graphics/Bitmap32.h"
#include "platform/images/Jpeg.h"
#include "platform/images/JpegErrors.h"

#include <QByteArray>

/// A progressive picture ends with scans that make its brightness exact to the last bit. They take half the
/// time, and nobody sees them in a picture that is reduced to a quarter or less.
enum class TJpegDetail { Exact, ForThumbnail };

/// Decodes one JPEG. For the files of this room; everyone else calls LoadJpeg.
class TJpegReader {
 public:
  /// Reads the head; the bytes must live as long as the reader.
  explicit TJpegReader(const QByteArray& bytes);
  ~TJpegReader();
  TJpegReader(const TJpegReader&) = delete;
  TJpegReader& operator=(const TJpegReader&) = delete;

  int Width() const { return static_cast<int>(FLibrary.image_width); }
  int Height() const { return static_cast<int>(FLibrary.image_height); }
  TBitmap32 Read(TJpegScale scale, TJpegDetail detail = TJpegDetail::Exact);

 private:
  void ReadScans();
  bool HasThumbnailDetail() const;
  void ReadColors(TBitmap32& target);
  void ReadInks(TBitmap32& target);
  QByteArray Profile();

  TJpegErrors FErrors;
  jpeg_decompress_struct FLibrary = {};
  jpeg_progress_mgr FProgress = {};
};
