#pragma once

#include <QStringList>

#include <optional>

struct TVolumeSpace {
  qint64 Available = 0;  ///< for this user
  qint64 Free = 0;
  qint64 Total = 0;
};
/// Of the volume that holds the folder; nothing when the folder does not exist.
std::optional<TVolumeSpace> VolumeSpace(const QString& folder);

/// Missing: the path lies on a stick, disc or network drive that is not there now.
enum class TVolumeKind { Missing, Removable, Fixed, Network, Disc };
/// The kind of the volume on which a folder lies or, when it does not exist (any more), would lie.
TVolumeKind VolumeKind(const QString& folder);
/// By which users know the volume, such as "STICK"; also of one that is not there now.
QString VolumeName(const QString& folder);
/// The folders of the sticks, cards and discs that are plugged in. Asks none of them, so it is quick.
QStringList PluggedVolumes();
