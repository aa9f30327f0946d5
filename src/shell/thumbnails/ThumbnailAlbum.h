#pragma once

#include "foundation/core/LoggedObject.h"

#include <QString>

class TExplorerList;
class TThumbnailLoader;

/// Writes the loaded thumbnails of a list into a file and reads them back, with the dates of their files, so
/// that changed ones are made anew. Raise EFileException and EReadException.
void SaveAlbum(const TThumbnailLoader& thumbnails, const QString& file);
void LoadAlbum(TThumbnailLoader& thumbnails, const QString& file);

/// Whether the file begins as our albums do: other programs give theirs the same name.
bool IsAlbum(const QString& file);

/// Keeps the thumbnail albums of lists on disk.
/// A damaged album is deleted, never reported: it is made again from the pictures.
class TMustangPeakHelper : public TLoggedInterfacedObject {
  LOGGED_CLASS(TMustangPeakHelper)
 public:
  explicit TMustangPeakHelper(const QString& programFolder) : FPrgDirectory(programFolder) {}
  void SaveThumbnailsAlbum(TExplorerList* listView);
  void LoadThumbnailsAlbum(TExplorerList* listView);
  void DeleteThumbnailsAlbum(const TExplorerList& listView);

 private:
  QString AlbumFile(const TExplorerList& listView) const;
  /// Among the customer's files, one of that name that is no album of ours is neither replaced nor deleted.
  bool IsForeign(const TExplorerList& listView) const;
  QString FPrgDirectory;
};
