#include "operations/shapes/PictureNames.h"

#include "foundation/core/ILogger.h"
#include "operations/shapes/PictureStore.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/images/Png.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"

#include <QDateTime>

#include <mutex>

namespace CreativeEditorTools {

namespace {

/// Counts local time, so that no stamp comes again when the clocks are put back.
QString NextStamp() {
  static std::mutex mutex;
  static qint64 last = 0;
  const QDateTime now = QDateTime::currentDateTime();
  const std::scoped_lock lock(mutex);
  last = std::max(last + 1, now.toMSecsSinceEpoch() + qint64(now.offsetFromUtc()) * 1000);
  return QDateTime::fromMSecsSinceEpoch(last, Qt::UTC).toString("yyyyMMddHHmmsszzz");
}

QString NewPictureName(const QString& prefix, const QString& suffix, bool withFolder) {
  const TPictureStore store;
  QString name;
  do name = prefix + NextStamp() + suffix;
  while (FileExists(store.ImageFile(name)));
  return withFolder ? store.ImageFile(name) : name;
}

}  // namespace

QString GetBitmapFileName(const QString& suffix, bool withFolder) {
  return NewPictureName("IMG", suffix, withFolder);
}

QString GetQrCodeFileName(const QString& suffix, bool withFolder) {
  return NewPictureName("QRCODE", suffix, withFolder);
}

QString GetImageBaseName(const QString& fileName) {
  return ChangeExtension(FileNameOf(fileName), "").section('_', 0, 0);
}

int GetImageIndex(const TXmlDocument& project, const QString& imageFile) {
  // Without the folder, for the project may have moved since its photos were listed.
  const QString name = GetImageBaseName(imageFile) + ExtensionOf(imageFile);
  int index = 0;
  for (const TXmlNode image : project.Root().Child("images")) {
    if (SameText(FileNameOf(image.AttributeOr("thumbnail")), name)) return index;
    ++index;
  }
  return -1;
}

QString GetImageFileName(const TXmlDocument& project, const QString& imageFile) {
  const TXmlNode image = project.Root().Child("images").ChildAt(GetImageIndex(project, imageFile));
  return FileNameOf(image.AttributeOr("file"));
}

void CorrectPngImage(const QString& fileName) {
  const auto warn = [&](const char* text) {
    TDefaultLogger::GetInstance()->Warn("CreativeEditorTools.CorrectPngImage", Format(text, {fileName}));
  };
  if (!FileExists(fileName)) return warn("Png-image \"%s\" does not exist");
  const QByteArray png = ReadFile(fileName);
  if (PngHasResolution(png)) return;
  warn("Invalid png-image \"%s\" corrected");
  WriteFileSafely(fileName, WithPngResolution(png, 300));
}

}  // namespace CreativeEditorTools
