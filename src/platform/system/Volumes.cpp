/*
 * Tells on what volume a path lies, how full it is and what users call it. VolumeKind and
 * VolumeName look at the path in two ways: MountPlace reads the mount folder from the text alone,
 * which still works when the stick is gone, and ExistingParent finds the nearest folder that is
 * there, whose volume can be asked. PluggedVolumes goes through the mount table instead.
 */
#include "platform/system/Volumes.h"

#include "platform/files/Paths.h"

#include <mntent.h>
#include <sys/statvfs.h>

#include <QFile>
#include <QFileInfo>
#include <QRegularExpression>
#include <QStorageInfo>

namespace {
QString ExistingParent(const QString& folder) {
  // The climb ends at "/" at the latest. Links are resolved last, so the volume found is the one
  // that really holds the folder.
  QString path = QFileInfo(ResolvePath(folder)).absoluteFilePath();
  while (!QFileInfo::exists(path)) path = QFileInfo(path).path();
  return QFileInfo(path).canonicalFilePath();
}

/// The folder in which the desktop makes a volume appear, "/media/anna/STICK"; "" for other paths.
QString MountPlace(const QString& path) {
  static const QRegularExpression Place("^(/run)?/media/[^/]+/[^/]+|^/run/user/\\d+/gvfs/[^/]+|^/mnt/[^/]+");
  return Place.match(path).captured();
}

/// A stick or card reader says so itself, wherever it is mounted.
bool IsRemovableDevice(const QByteArray& device) {
  // "/sys/class/block/sdb1" leads to the folder of the partition, which lies in that of the disk.
  const QString block = QFileInfo("/sys/class/block/" + FileNameOf(device)).canonicalFilePath();
  // A partition has no flag of its own, so the second place asks its disk; a whole disk answers at
  // the first. An empty block means that the system knows no such device, and the paths would then
  // start at the root.
  for (const QString& place : {block + "/removable", block + "/../removable"})
    if (QFile flag(place); !block.isEmpty() && flag.open(QIODevice::ReadOnly)) return flag.read(1) == "1";
  return false;
}
}  // namespace

std::optional<TVolumeSpace> VolumeSpace(const QString& folder) {
  struct statvfs volume;
  if (folder.isEmpty() || statvfs(QFile::encodeName(ResolvePath(folder)), &volume) != 0) return std::nullopt;
  // statvfs counts in units of f_frsize. f_bavail leaves out what is reserved for root, so it can
  // be less than f_bfree.
  const auto bytes = [&volume](fsblkcnt_t blocks) { return static_cast<qint64>(blocks * volume.f_frsize); };
  return TVolumeSpace{bytes(volume.f_bavail), bytes(volume.f_bfree), bytes(volume.f_blocks)};
}

TVolumeKind VolumeKind(const QString& folder) {
  // Bound only at the start, so "nfs4" and "fuse.gvfsd-fuse" match too.
  static const QRegularExpression NetworkTypes(
      "^(nfs|cifs|smb|afs|ceph|9p|fuse\\.(sshfs|gvfsd|rclone|davfs))");
  const QString place = MountPlace(QFileInfo(NativePath(folder)).absoluteFilePath());
  const QString parent = ExistingParent(folder);
  const QStorageInfo volume(parent);
  const QString type = volume.fileSystemType();
  if (NetworkTypes.match(type).hasMatch()) return TVolumeKind::Network;
  if (type == "iso9660" || type == "udf") return TVolumeKind::Disc;
  // With the stick of "/media/anna/STICK" gone, the nearest parent lies on another volume, whose
  // root does not begin with that place. If the place itself is gone as well, the volume is
  // missing.
  const bool isMountedThere = !place.isEmpty() && volume.rootPath().startsWith(place);
  if (!place.isEmpty() && !isMountedThere && !QFileInfo::exists(place)) return TVolumeKind::Missing;
  // Fixed disks are mounted under "/mnt" too, so there the device decides.
  if (isMountedThere && !place.startsWith("/mnt/")) return TVolumeKind::Removable;
  return IsRemovableDevice(volume.device()) ? TVolumeKind::Removable : TVolumeKind::Fixed;
}

QStringList PluggedVolumes() {
  const std::unique_ptr<FILE, int (*)(FILE*)> table(setmntent("/proc/self/mounts", "re"), endmntent);
  QStringList folders;
  mntent entry;
  char texts[4096];
  // The entry points into texts, which the next turn overwrites; folder and device are therefore
  // copies.
  while (table && getmntent_r(table.get(), &entry, texts, sizeof texts)) {
    const QString folder = QFile::decodeName(entry.mnt_dir);
    const QByteArray device = entry.mnt_fsname;
    const bool isPlacedByDesktop = folder.startsWith("/media/") || folder.startsWith("/run/media/");
    if (isPlacedByDesktop || (folder != "/" && device.startsWith("/dev/") && IsRemovableDevice(device)))
      folders << folder;
  }
  folders.removeDuplicates();
  return folders;
}

QString VolumeName(const QString& folder) {
  const QString place = MountPlace(QFileInfo(NativePath(folder)).absoluteFilePath());
  return place.isEmpty() ? QStorageInfo(ExistingParent(folder)).displayName() : FileNameOf(place);
}
