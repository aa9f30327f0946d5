/*
 * Keeps the thumbnails of a list in an album file and brings them back later. TMustangPeakHelper
 * works out where the album lies, leaves foreign files alone, and logs failed reading or writing
 * and then deletes the album. SaveAlbum and LoadAlbum handle the format: a signature, then one
 * record per picture up to the end of the file. Both must name the fields of a record in the same
 * order and with the same types.
 */
#include "shell/thumbnails/ThumbnailAlbum.h"

#include "foundation/core/Exceptions.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/images/ImageFile.h"
#include "platform/images/Png.h"
#include "platform/text/Format.h"
#include "platform/thumbnails/ThumbnailLoader.h"
#include "shell/thumbnails/ExplorerList.h"

#include <QDataStream>
#include <QFileInfo>

#include <algorithm>
#include <cerrno>

namespace {
// A change to the records needs a new value here, and the old one then belongs in
// FormerSignatures, so that IsAlbum still recognises such files as the program's own.
constexpr quint32 Signature = 0x56544133;  // "VTA3"
/// Of the first one the pictures may lie on their side, and it does not tell; of the second they may be those
/// of former files.
constexpr quint32 FormerSignatures[] = {0x56544131, 0x56544132};
constexpr int Quality = 88;

QDateTime Changed(const QString& file) { return QFileInfo(ResolvePath(file)).lastModified(); }

/// The list closes only after hundreds of these.
QByteArray Compress(const QImage& picture) {
  const TBitmap32 bitmap = TBitmap32::FromImage(picture);
  // Alpha is the top byte, so 0xFF102030 counts as opaque and 0x80102030 does not. A single pixel
  // of the second kind leads to PNG, because JPEG cannot store transparency.
  const bool isOpaque =
      std::ranges::all_of(bitmap.Pixels(), [](quint32 pixel) { return pixel >= 0xFF000000; });
  return isOpaque ? EncodeJpeg(bitmap, {.Quality = Quality}) : EncodePng(bitmap, 0, TPngCompression::Fast);
}
}  // namespace

void SaveAlbum(const TThumbnailLoader& thumbnails, const QString& file) {
  WriteFileSafely(file, [&](QIODevice& device) {
    QDataStream stream(&device);
    stream << Signature;
    for (const QString& name : thumbnails.Files())
      if (const auto* loaded = thumbnails.Find(name); !loaded->Picture.isNull())
        stream << name << loaded->Changed << loaded->Limits << qint32{loaded->Orientation}
               << Compress(loaded->Picture);
  });
}

void LoadAlbum(TThumbnailLoader& thumbnails, const QString& file) {
  const QByteArray bytes = ReadFile(ResolvePath(file));
  QDataStream stream(bytes);
  quint32 signature = 0;
  stream >> signature;
  // Former albums raise here as well. LoadThumbnailsAlbum then deletes them, which it may do
  // because IsAlbum accepts their signatures.
  if (signature != Signature) Raise(EReadException("This is no thumbnail album", TSource(file)));
  while (!stream.atEnd()) {
    QString name;
    QDateTime changed;
    QSize limits;
    qint32 orientation = 1;
    QByteArray compressed;
    stream >> name >> changed >> limits >> orientation >> compressed;
    if (stream.status() != QDataStream::Ok)
      Raise(EReadException("The thumbnail album is damaged", TSource(file)));
    // A file that was changed since has another time, and a deleted one has none, so their old
    // thumbnails are skipped.
    if (changed == Changed(name))
      thumbnails.Insert(name, {LoadImageBytes(compressed).AsImage().copy(), limits, orientation, changed});
  }
}

// A file that cannot be opened or is too short leaves the signature at 0, which matches none of
// the known ones.
bool IsAlbum(const QString& file) {
  QFile album(ResolvePath(file));
  quint32 signature = 0;
  if (album.open(QIODevice::ReadOnly)) QDataStream(&album) >> signature;
  return signature == Signature || std::ranges::count(FormerSignatures, signature) > 0;
}

QString TMustangPeakHelper::AlbumFile(const TExplorerList& listView) const {
  const QString root = WithTrailingSlash(listView.RootFolder);
  if (listView.StoresPerFolder) return root + listView.StorageFileName;
  // With the root folder "D:/Pictures/Summer" the slash added above is cut off again, the last
  // part "Summer" remains, and the album is "Thumbnails/Summer.album" under the program directory.
  // FPrgDirectory has to end with a slash for this.
  return Format("%sThumbnails/%s.album", {FPrgDirectory, FileNameOf(root.chopped(1))});
}

bool TMustangPeakHelper::IsForeign(const TExplorerList& listView) const {
  const QString file = AlbumFile(listView);
  // True for a file outside the program directory that has the album's name but no known
  // signature. Saving and loading then stop early, so it is neither overwritten nor deleted.
  return !NativePath(file).startsWith(NativePath(FPrgDirectory)) && FileExists(file) && !IsAlbum(file);
}

void TMustangPeakHelper::DeleteThumbnailsAlbum(const TExplorerList& listView) {
  const QString place = QualifiedName("DeleteThumbnailsAlbum", this), file = AlbumFile(listView);
  if (!FileExists(file))
    GetLogger()->Info(place, Format("File \"%s\" does not exist", {file}));
  else if (RemoveFile(file))
    GetLogger()->Info(place, Format("File \"%s\" deleted", {file}));
  else
    GetLogger()->Warn(place,
                      Format("File \"%s\" could not be deleted. Last-Error: %d", {file, qint64(errno)}));
}

void TMustangPeakHelper::SaveThumbnailsAlbum(TExplorerList* listView) {
  if (!listView) Raise(EParamNotAssignedException("ListView"));
  // Has to be found out before CreateFolder below, which would otherwise bring back a folder that
  // the user has removed.
  const bool is_gone = listView->StoresPerFolder && !FolderExists(listView->RootFolder);
  // An empty list returns as well, so it does not replace an existing album with an empty one.
  if (listView->RootFolder.isEmpty() || is_gone || listView->Loader().Files().isEmpty()) return;
  if (IsForeign(*listView)) return;
  try {
    const QString file = AlbumFile(*listView);
    CreateFolder(FolderOf(file));
    SaveAlbum(listView->Loader(), file);
  } catch (const std::exception& error) {
    LogExceptAction("SaveThumbnailsAlbum", error, eaRemoved, {}, llInfo);
    DeleteThumbnailsAlbum(*listView);
  }
}

void TMustangPeakHelper::LoadThumbnailsAlbum(TExplorerList* listView) {
  if (!listView) Raise(EParamNotAssignedException("ListView"));
  if (!FileExists(AlbumFile(*listView)) || IsForeign(*listView)) return;
  try {
    LoadAlbum(listView->Loader(), AlbumFile(*listView));
  } catch (const std::exception& error) {
    // Thumbnails read before the damaged place stay in the list; only the file is removed, so the
    // next load does not fail on it again.
    LogExceptAction("LoadThumbnailsAlbum", error, eaRemoved, {}, llInfo);
    DeleteThumbnailsAlbum(*listView);
  }
}
