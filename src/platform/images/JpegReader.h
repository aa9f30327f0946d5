#pragma once

#include "platform/graphics/Bitmap32.h"
#include "platform/images/Inks.h"
#include "platform/images/Jpeg.h"
#include "platform/images/JpegErrors.h"

#include <QByteArray>
#include <QSize>

#include <memory>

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
  /// The size that the picture will have. The rows follow from top to bottom.
  QSize Start(TJpegScale scale, TJpegDetail detail = TJpegDetail::Exact);
  void ReadRow(quint32* target);
  /// Behind the last row: raises for a file that ended before its picture did.
  void CheckEnd() const;
  /// All rows, instead of these two.
  TBitmap32 ReadWhole();
  /// All rows of a file that was cut off, as far as there are any.
  TBitmap32 ReadWithoutEnd();

 private:
  void ReadScans();
  bool HasThumbnailDetail() const;
  bool LacksScans() const;
  QByteArray Profile();

  TJpegErrors FErrors;
  jpeg_decompress_struct FLibrary = {};
  jpeg_progress_mgr FProgress = {};
  std::unique_ptr<TInks> FInks;  // of pictures that hold four of them
};
