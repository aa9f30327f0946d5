#pragma once

#include "platform/graphics/Bitmap32.h"
#include "platform/images/ImageInfo.h"
#include "platform/images/LibraryCall.h"

#include <png.h>

#include <QIODevice>

/// Reads one PNG. For the files of this room; everyone else calls LoadPng and ReadImageInfo.
class TPngReader {
 public:
  /// Reads the head; the source must live as long as the reader.
  explicit TPngReader(QIODevice& source);
  ~TPngReader();
  TPngReader(const TPngReader&) = delete;
  TPngReader& operator=(const TPngReader&) = delete;

  TImageFileInfo Info();
  TBitmap32 Read();

 private:
  static void ReadBytes(png_structp library, png_bytep target, size_t count);

  QIODevice& FSource;
  TLibraryCall FCall;
  png_structp FLibrary;
  png_infop FInfo = nullptr;
};
