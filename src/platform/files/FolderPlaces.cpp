/*
 * Compares folders by what the system knows of them: device and inode for the same folder, the
 * device alone for the same volume, and resolved paths for one inside the other.
 */
#include "platform/files/FolderPlaces.h"

#include "platform/files/Paths.h"

#include <sys/stat.h>

#include <QFile>

#include <algorithm>
#include <filesystem>
#include <optional>

namespace {
std::string SystemNameOf(const QString& folder) {
  return QFile::encodeName(ResolvePath(folder)).toStdString();
}

std::optional<struct stat> StatusOfFolder(const QString& folder) {
  struct stat status;
  if (stat(SystemNameOf(folder).c_str(), &status) != 0 || !S_ISDIR(status.st_mode)) return {};
  return status;
}
}  // namespace

bool IsSameFolder(const QString& one, const QString& other) {
  const auto first = StatusOfFolder(one), second = StatusOfFolder(other);
  return first && second && first->st_dev == second->st_dev && first->st_ino == second->st_ino;
}

bool IsSameVolume(const QString& one, const QString& other) {
  const auto first = StatusOfFolder(one), second = StatusOfFolder(other);
  return first && second && first->st_dev == second->st_dev;
}

bool IsInsideFolder(const QString& folder, const QString& parent) {
  std::error_code error;
  // The inner path is resolved as far as it exists and the rest is appended, so it may still be to
  // come; the outer one must exist.
  const auto inner = std::filesystem::weakly_canonical(SystemNameOf(folder), error),
             outer = std::filesystem::canonical(SystemNameOf(parent), error);
  // Compared part by part and not letter by letter: "/a/b/c" lies inside "/a/b", but "/a/bc" does
  // not.
  return !error && std::mismatch(outer.begin(), outer.end(), inner.begin(), inner.end()).first == outer.end();
}
