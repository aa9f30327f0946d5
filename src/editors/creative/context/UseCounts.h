#pragma once

#include <QHash>
#include <QString>

class TdtpBitmapShape;
class TdtpDocument;

/// What all files of one photo have in common, also those of its turned copies. The key of a key is itself.
QString UseKeyOf(const QString& imageFile);
/// A photo around a folded card is two pictures; its front half, "…F" or "…F-2", stands for it.
QString UseKeyOf(TdtpBitmapShape& picture);

/// How often each photo stands in the document. Its turned copies count as the photo itself.
class TUseCounts {
 public:
  /// By any file of the photo, or by its base name.
  int CountOf(const QString& imageFile) const;
  /// From the shapes in memory, also those in groups; true when a count is different now.
  bool Recount(const TdtpDocument& document);

  /// The customer may go back to the pages as they were counted last.
  void Keep() { FKept = FCounts; }
  /// Whether the photo's files must stay: for the document, or for the pages that he may go back to.
  bool IsNeeded(const QString& imageFile) const {
    return CountOf(imageFile) > 0 || FKept.contains(UseKeyOf(imageFile));
  }

 private:
  QHash<QString, int> FCounts, FKept;
};
