#pragma once

#include "platform/thumbnails/ThumbnailList.h"

/// A thumbnail list of files that keeps its thumbnails in an album on disk: in the folder that it shows, or
/// with all albums of the program.
class TExplorerList : public TThumbnailList {
  Q_OBJECT
 public:
  using TThumbnailList::TThumbnailList;

  QString RootFolder;
  QString StorageFileName = "Thumbnails.db";
  bool StoresPerFolder = true;
};
