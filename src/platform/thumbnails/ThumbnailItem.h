#pragma once

#include <QImage>
#include <QString>
#include <QVariant>

/// One tile of a thumbnail list.
struct TThumbnailItem {
  /// Marks the last tile ("add more"): always at the end, never selected, dragged, filtered or sorted.
  static constexpr qint64 LastTileTag = 10000;

  QString Caption;
  QString FileName;  ///< its picture is loaded when the tile comes into view
  QImage Picture;    ///< a picture made by the caller; goes before the file's
  QString Hint;
  qint64 Tag = 0;
  QString TagText;
  QVariant Data;

  bool IsLastTile() const { return Tag == LastTileTag; }
};
