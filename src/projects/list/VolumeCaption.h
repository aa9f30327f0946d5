#pragma once

#include "foundation/app/Translation.h"
#include "platform/system/Volumes.h"

/// The name of a folder's volume within a sentence; the system's own has none that a customer knows.
inline QString VolumeCaption(const QString& folder) {
  const QString name = VolumeName(folder);
  return '"' + (name.isEmpty() || name.startsWith('/') ? _("Computer") : name) + '"';
}
