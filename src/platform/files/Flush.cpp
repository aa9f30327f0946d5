/*
 * Pushes files and folders out to the disk through handles opened just for that. FlushTree works
 * from below: first the entries, then the folder that holds their names, and it stops at the first
 * failure.
 */
#include "platform/files/Flush.h"

#include "platform/files/Folders.h"
#include "platform/files/Paths.h"

#include <fcntl.h>
#include <unistd.h>

#include <QFile>

#include <algorithm>
#include <cerrno>

bool FlushToDisk(const QString& path) {
  const int handle = open(QFile::encodeName(ResolvePath(path)), O_RDONLY | O_CLOEXEC);
  const bool isDone = handle >= 0 && fsync(handle) == 0;
  // Closing may change errno, where the caller looks for the reason.
  const int reason = errno;
  if (handle >= 0) close(handle);
  errno = reason;
  return isDone;
}

void BeginFlush(const QString& file) {
  const int handle = open(QFile::encodeName(ResolvePath(file)), O_RDONLY | O_CLOEXEC);
  if (handle < 0) return;
  // Offset 0 with length 0 means the whole file; the call starts the writing without waiting for
  // its end.
  sync_file_range(handle, 0, 0, SYNC_FILE_RANGE_WRITE);
  close(handle);
}

bool FlushTree(const QString& folder) {
  const auto flush = [&](const TFolderEntry& entry) {
    const QString path = WithTrailingSlash(folder) + entry.Name;
    return entry.IsLink || (entry.IsFolder ? FlushTree(path) : FlushToDisk(path));
  };
  return std::ranges::all_of(ListEntries(folder), flush) && FlushToDisk(folder);
}
