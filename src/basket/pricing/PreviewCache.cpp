#include "basket/pricing/PreviewCache.h"

#include "platform/files/Folders.h"
#include "platform/images/Thumbnail.h"

namespace {
/// Sharp on a screen of double resolution, too.
constexpr QSize PreviewLimits(192, 192);
}  // namespace

QImage TPreviewCache::Get(const QString& file) {
  TEntry& entry = FEntries[file];
  entry.IsUsed = true;
  const TDateTime time = FileTime(file);
  if (time == entry.Time) return entry.Picture;
  entry.Time = time;
  entry.Picture = {};
  try {
    if (time != 0) entry.Picture = LoadThumbnail(file, PreviewLimits).AsImage().copy();
  } catch (const std::exception& error) {
    LogExceptAction("Get", error, eaRemoved);
  }
  return entry.Picture;
}

void TPreviewCache::DropUnused() {
  FEntries.removeIf([](auto entry) { return !std::exchange(entry->IsUsed, false); });
}
