#pragma once

#include <QImage>
#include <QString>

class TdtpDocument;
class TdtpPage;

/// The small pictures of a project's pages, as they lie in its folder "Previews". They can be painted again
/// at any time, so what fails here is only logged. Pages count from 0.
class TStripPictures {
 public:
  static constexpr QRgb FrameColor = 0xFFDCD7CD;

  explicit TStripPictures(const QString& projectFile);

  const QString& Folder() const { return FFolder; }  ///< with a trailing "/"
  QString StripFile(int index) const;
  QString PageFile(int index) const;  ///< of the large picture

  /// Whether there is one for each page and no more, and nobody has asked for new ones.
  bool AreValid(int pageCount) const;
  /// Null when it is missing or damaged.
  QImage Load(int index) const;
  void Save(int index, const QImage& picture) const;
  void DeleteAll() const;

  /// The page's thumbnail, painted anew where it is out of date.
  static QImage Paint(TdtpDocument& document, TdtpPage& page);
  static QSize SizeIn(const TdtpDocument& document);

 private:
  QString FFolder;
};
