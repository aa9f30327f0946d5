#pragma once

#include "platform/files/Folders.h"
#include "platform/files/Paths.h"

/// So many of the photos that come with the program, in its folder "Examples".
inline QStringList LayOutExamplePhotos(int count) {
  QStringList files;
  CreateFolder(ProgramFolder() + "Examples");
  for (const QString& name : ListFiles("examples", "*.jpg").first(count)) {
    files << ProgramFolder() + "Examples/" + name;
    CopyFileTo("examples/" + name, files.last());
  }
  return files;
}
