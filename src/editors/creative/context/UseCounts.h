#pragma once

#include <QHash>
#include <QString>

class TdtpDocument;

/// How often each photo stands in the document. Its turned copies count as the photo itself.
class TUseCounts {
 public:
  /// By any file of the photo, or by its base name.
  int CountOf(const QString& imageFile) const;
  /// From the shapes in memory, also those in groups; true when a count is different now.
  bool Recount(const TdtpDocument& document);

 private:
  QHash<QString, int> FCounts;
};
