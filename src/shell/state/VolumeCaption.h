#pragma once

#include "platform/system/Volumes.h"
#include "shell/state/Translation.h"

/// What customers call the volume of a folder; the system's own has no name that they know.
inline QString VolumeCaption(const QString& folder) {
  const QString name = VolumeName(folder);
  return name.isEmpty() || name.startsWith('/') ? _("Computer") : name;
}

inline QString QuotedVolumeCaption(const QString& folder) { return '"' + VolumeCaption(folder) + '"'; }
