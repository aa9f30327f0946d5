#pragma once

#include "platform/xml/Xml.h"

/// The names of pictures in a project's folders.
namespace CreativeEditorTools {

/// "IMG" or "QRCODE", the time and the suffix: a name that "Images" of the open project does not hold. No
/// time is given twice in a run, whatever the suffix. Any thread may ask while the open project stays the
/// same.
QString GetBitmapFileName(const QString& suffix, bool withFolder);
QString GetQrCodeFileName(const QString& suffix, bool withFolder);

/// Without folder, extension and all from the first "_" on.
QString GetImageBaseName(const QString& fileName);
/// Where the project's list has a picture in "Thumbnails"; -1 for one that is not on it.
int GetImageIndex(const TXmlDocument& project, const QString& imageFile);
/// What the file was called that the customer chose for a picture in "Thumbnails"; empty for other pictures.
QString GetImageFileName(const TXmlDocument& project, const QString& imageFile);

/// Gives 300 dpi to a PNG file that states no resolution.
void CorrectPngImage(const QString& fileName);

}  // namespace CreativeEditorTools
