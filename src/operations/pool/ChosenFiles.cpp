/*
 * Finds the project's copies of a customer's file by its case-folded path, and for HasPhoto
 * compares their contents until one matches.
 */
#include "operations/pool/ChosenFiles.h"

#include "operations/pool/CorrectedCopy.h"
#include "platform/files/TwoFiles.h"

#include <algorithm>

QStringList TChosenFiles::CopiesOf(const QString& file) const {
  QStringList copies;
  for (const TPhoto& photo : FPhotos.values(file.toCaseFolded()))
    if (!AreTwoFiles(photo.File, file)) copies << photo.Copy;
  return copies;
}

bool TChosenFiles::HasPhoto(const QString& file) const {
  return std::ranges::any_of(CopiesOf(file), [&file](const QString& copy) { return IsCopyOf(copy, file); });
}
