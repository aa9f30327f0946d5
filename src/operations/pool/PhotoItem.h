#pragma once

#include "platform/files/Paths.h"
#include "platform/thumbnails/ThumbnailItem.h"

/// The item of a list that shows `file` under the name by which the customer knows the photo.
inline TThumbnailItem PhotoItem(const QString& file, const QString& chosenFile) {
  TThumbnailItem item;
  item.Caption = FileNameOf(chosenFile);
  item.FileName = file;
  item.TagText = chosenFile;
  return item;
}
