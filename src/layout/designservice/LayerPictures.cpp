#include "layout/designservice/LayerPictures.h"

#include "catalogue/types/LayersSetAside.h"
#include "layout/designservice/CalendarPages.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/images/Png.h"

#include <QRegularExpression>

#include <cerrno>
#include <cstring>

namespace {
constexpr const char* PictureFolders[] = {"Images/", "Thumbnails/"};

QString DownloadOf(const QString& file) { return ChangeExtension(file, "") + "_tmp" + ExtensionOf(file); }

void Must(bool hasWorked, const QString& file) {
  if (const int reason = errno; !hasWorked) throw EFileError(file, std::strerror(reason), reason);
}

/// Takes no room, and the old content of the target stays as it is for its other names.
void GiveSecondName(const QString& file, const QString& name) {
  Must(RemoveFile(name) && LinkFileTo(file, name), name);
}
}  // namespace

TLayerPictures::TLayerPictures(const QString& projectFolder)
    : FProjectFolder(WithTrailingSlash(projectFolder)) {}

QString TLayerPictures::ShownFile(int pageIndex, TLayerType type) const {
  return FProjectFolder + "Thumbnails/" + LayerFileName(pageIndex, type);
}

QString TLayerPictures::AsideFolder() const { return FProjectFolder + LayersSetAsideFolder + '/'; }

void TLayerPictures::Receive(int pageIndex, TLayerType type, const QByteArray& png) {
  LoadPng(png);
  const QString name = LayerFileName(pageIndex, type), shown = DownloadOf(ShownFile(pageIndex, type));
  for (const char* folder : PictureFolders)
    Must(CreateFolder(FProjectFolder + folder), FProjectFolder + folder);
  WriteFileSafely(shown, png);
  GiveSecondName(shown, FProjectFolder + "Images/" + DownloadOf(name));
  FReceived << name;
}

void TLayerPictures::Exchange() {
  for (const char* folder : PictureFolders) {
    Must(CreateFolder(AsideFolder() + folder), AsideFolder());
    for (const QString& name : FReceived) {
      const QString file = folder + name, place = FProjectFolder + file;
      const bool hasOldPicture = FileExists(place);
      if (hasOldPicture) GiveSecondName(place, AsideFolder() + file);
      Must(MoveFileTo(DownloadOf(place), place, true), place);
      FExchanged.append({file, hasOldPicture});
    }
  }
}

bool TLayerPictures::PutBack() {
  bool areBack = true;
  for (const auto& [file, hadOldPicture] : std::exchange(FExchanged, {})) {
    if (hadOldPicture)
      areBack &= MoveFileTo(AsideFolder() + file, FProjectFolder + file, true);
    else
      RemoveFile(FProjectFolder + file);
  }
  return areBack;
}

bool TLayerPictures::AreSetAside() const { return FolderExists(AsideFolder()); }

void TLayerPictures::ClearAway() const {
  static const QRegularExpression download(R"(\A\d{3}_(\w+)_tmp\.png\z)");
  for (const char* folder : PictureFolders)
    for (const QString& name : ListFiles(FProjectFolder + folder, "*_tmp.png"))
      if (const auto match = download.match(name);
          match.hasMatch() && TLayerTypeHelper::Parse(match.captured(1)) != ltUnknown)
        RemoveFile(FProjectFolder + folder + name);
  RemoveChildFolder(FProjectFolder, LayersSetAsideFolder);
}
