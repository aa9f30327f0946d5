#pragma once

#include "Photos.h"
#include "document/tools/PageDocument.h"
#include "support/SampleDocument.h"

#include <QTemporaryDir>

// Photo books as customers have them, made once for all rounds.

/// 60 double pages with working copies of the photos, as they are edited.
inline const QString& Book() {
  static const QTemporaryDir folder;
  static const QString file = TSampleDocument{.Folder = folder.path(), .Photo = MakePhoto}.Make();
  return file;
}

/// A few pages with the photos as they came from the camera, as they are printed.
inline const QString& PrintedBook() {
  static const QTemporaryDir folder;
  static const QString file = TSampleDocument{
      .Folder = folder.path(),
      .Photo = MakePhoto,
      .Pages = 3,
      .Photos = 6,
      .WorkingCopy = {6000, 4000}}.Make();
  return file;
}
