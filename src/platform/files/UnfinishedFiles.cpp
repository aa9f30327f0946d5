#include "platform/files/UnfinishedFiles.h"

#include "platform/files/Folders.h"
#include "platform/files/Paths.h"

#include <sys/stat.h>
#include <unistd.h>

#include <QFile>
#include <QSet>

#include <cerrno>
#include <csignal>
#include <mutex>

namespace {
/// The number of the process that writes it follows.
constexpr char UnfinishedMark[] = ".velmora-unfinished-";

bool IsFirstVisit(const QString& folder) {
  static std::mutex mutex;
  static auto* const visited = new QSet<QString>;  // threads may still save while the program ends
  const std::scoped_lock lock(mutex);
  if (visited->contains(folder)) return false;
  visited->insert(folder);
  return true;
}

void RemoveAbandoned(const QString& folder) {
  for (const QString& name : ListFiles(folder, UnfinishedMark + QString("*"))) {
    const int writer = name.mid(qstrlen(UnfinishedMark)).section(u'-', 0, 0).toInt();
    if (writer > 0 && kill(writer, 0) != 0 && errno == ESRCH) RemoveFile(folder + name);
  }
}
}  // namespace

QString UnfinishedFileIn(const QString& folder) {
  const QString place = folder.isEmpty() ? "./" : WithTrailingSlash(folder);
  if (IsFirstVisit(place)) RemoveAbandoned(place);
  return place + UnfinishedMark + QString::number(getpid()) + "-XXXXXX";
}

void KeepGroupOf(const QString& replaced, int unfinished) {
  struct stat old, fresh;
  if (stat(QFile::encodeName(replaced), &old) == 0 && fstat(unfinished, &fresh) == 0 &&
      fresh.st_gid == getegid())
    static_cast<void>(fchown(unfinished, -1, old.st_gid) == 0);  // not everybody may
}
