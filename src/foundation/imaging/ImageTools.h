#pragma once

#include "platform/graphics/Bitmap32.h"
#include "platform/images/Jpeg.h"

#include <QString>

struct TCentimetres {
  double Value;
};
struct TDpi {
  int Value;
};

/// What editors, pool, checks and orders do with photo files. Files that cannot be read raise EFileError or
/// EImageError, where nothing else is said. EXIF data go along into every JPEG that is made of a photo.
namespace ImageTools {

double GetCmFromPixel(int pixels, TDpi dpi);
int GetPixelFromCm(TCentimetres length, TDpi dpi);

/// How far the decoder may reduce a picture that must still fill the box.
TJpegScale ScaleJpegImage(QSize size, int maxWidth, int maxHeight);

/// What GetThumbnailImageEn reduces with. Its callers store the numbers 0 and 1.
enum class TThumbnailFilter { None, Lanczos };

/// A JPEG of ordinary quality; both names may be the same.
void GetThumbnailFastFromJPG(const QString& source, const QString& target, int maxWidth, int maxHeight);
/// In the best quality, as PNG or JPEG by the target's extension. For small boxes the thumbnail that the
/// camera left in the photo may serve. Raises EImageError when the target cannot be written.
void GetThumbnailImageEn(const QString& source, const QString& target, int maxWidth, int maxHeight,
                         TThumbnailFilter filter);
TBitmap32 GetThumbnailBitmap(const QString& source, int maxWidth, int maxHeight, TThumbnailFilter filter);
/// Never takes the camera's thumbnail. The small picture keeps the photo's time of change, by which lists
/// order photos without camera data. False when anything failed.
bool GetThumbnailImageEnAdv(const QString& source, const QString& target, int maxWidth, int maxHeight);
/// Writes a thumbnail for callers that must know what failed: it raises.
void WriteThumbnailImageEnAdv(const QString& source, const QString& target, int maxWidth, int maxHeight);

/// Replaces the file by a JPEG of the best quality, and returns its name.
QString ChangeFileFormat(const QString& file);
/// Saves an sRGB copy of a photo with 24-bit colours. False, and no copy, for any other kind.
bool ApplyIccProfile(const QString& source, const QString& target);

bool IsValidBitmap(const QString& file);      ///< by its head alone
bool IsValidBitmapFile(const QString& file);  ///< by decoding it

}  // namespace ImageTools
