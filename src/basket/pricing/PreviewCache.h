#pragma once

#include "foundation/core/LoggedObject.h"
#include "platform/text/DateTime.h"

#include <QHash>
#include <QImage>

/// The small pictures of the basket's lines. The list is made anew at every click; a file is read only when
/// it has changed.
class TPreviewCache : public TLoggedObject {
  LOGGED_CLASS(TPreviewCache)

 public:
  /// Null for a file that is missing or no picture.
  QImage Get(const QString& file);
  /// Forgets those that nobody has asked for since the last call.
  void DropUnused();

 private:
  struct TEntry {
    TDateTime Time = 0;
    QImage Picture;
    bool IsUsed = false;
  };
  QHash<QString, TEntry> FEntries;
};
