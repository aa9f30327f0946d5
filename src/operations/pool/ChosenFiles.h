#pragma once

#include "platform/files/TwoFiles.h"

#include <QMultiHash>
#include <QStringList>

#include <algorithm>

/// The customer's own files behind the photos of a pool. They are found whatever the case of their paths;
/// only where two files differ in nothing else, each stands for itself.
class TChosenFiles {
 public:
  void Insert(const QString& file) { FFiles.insert(file.toCaseFolded(), file); }
  bool Contains(const QString& file) const {
    return std::ranges::any_of(FFiles.values(file.toCaseFolded()),
                               [&file](const QString& known) { return !AreTwoFiles(known, file); });
  }

 private:
  QMultiHash<QString, QString> FFiles;
};
