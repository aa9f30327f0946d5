#pragma once

#include "platform/images/Jpeg.h"
#include "platform/images/JpegErrors.h"

/// Encodes one JPEG. For the files of this room; everyone else calls EncodeJpeg.
class TJpegWriter {
 public:
  TJpegWriter();
  ~TJpegWriter();
  TJpegWriter(const TJpegWriter&) = delete;
  TJpegWriter& operator=(const TJpegWriter&) = delete;

  /// The EXIF block goes into the file as it is.
  QByteArray Write(const TBitmap32& bitmap, const TJpegOptions& options);

 private:
  /// Collects what the library writes.
  struct TTarget {
    jpeg_destination_mgr Manager = {};  // first, so that the callbacks find the object
    QByteArray* Result = nullptr;
    JOCTET Buffer[1 << 16];
  };
  static void Rewind(j_compress_ptr library);
  static void Append(j_compress_ptr library, size_t count);
  void WriteHead(const TJpegOptions& options);

  TJpegErrors FErrors;
  jpeg_compress_struct FLibrary = {};
  TTarget FTarget;
};
