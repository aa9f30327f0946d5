#pragma once

#include <QByteArray>
#include <QString>

#include <functional>

/// The way by which pictures of the shop and of the editors enter a project: the full picture goes into
/// "Images", and under the same name the one that pages show into "Thumbnails".
///
/// A picture keeps its name where it can. A copy with the same content is used again, together with its
/// preview, whose pixels existing crops count; a different picture of that name gets a free one. Whatever
/// adds a picture gives the full name of the file in "Thumbnails", and raises EFileError or EImageError.
class TPictureStore {
 public:
  using TMakePreview = std::function<void(const QString& picture, const QString& preview)>;

  TPictureStore();  ///< of the open project
  explicit TPictureStore(const QString& projectFolder);

  /// Without `makePreview` the preview is a second copy.
  QString Add(const QString& file, const TMakePreview& makePreview = {}) const;
  QString Add(const QString& name, const QByteArray& content, const TMakePreview& makePreview = {}) const;
  /// For masks and cliparts, which are printed from the file that the page shows.
  QString AddToThumbnails(const QString& file) const;

  QString ImageFile(const QString& name) const { return FFolder + "Images/" + name; }
  QString ThumbnailFile(const QString& name) const { return FFolder + "Thumbnails/" + name; }

 private:
  QString NameFor(const QString& wanted, const QByteArray& content) const;

  QString FFolder;
};
