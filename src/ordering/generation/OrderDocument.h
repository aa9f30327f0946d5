#pragma once

#include "document/model/dtpDocument.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/tools/ProjectPictures.h"
#include "projects/model/Project.h"

/// Whether the project has a page document; the others are prints.
bool HasPageDocument(const TBaseProject& project);

bool IsPrinted(const TdtpShape& shape);

/// The printed shapes of a page in their order, those in groups too, but not the groups themselves.
std::vector<TdtpShape*> PrintedShapes(const TdtpShape& page);

/// The picture of its mask; null without one that is switched on.
TdtpResource* MaskPictureOf(TdtpBitmapShape& picture);

/// A page document that is opened for its structure: no photo is read. Windows that paint between two of its
/// operations get their photos as ever. Pictures that have moved with the project or the program are named by
/// their present place.
class TOrderDocument {
 public:
  explicit TOrderDocument(const QString& file);

  int PageCount() const { return FDocument.GetPageCount(); }
  /// Raises for a page that cannot be read.
  void WorkOnPage(int index, const std::function<void(TdtpPage&)>& work);

  /// For production. Thumbnails stay as they were: new ones would show no photos.
  void SaveCopy(const QString& file);
  /// For the customer. The thumbnails of changed pages are painted anew, with their photos.
  void SaveOriginal() { FDocument.SaveToFile(FDocument.FileName()); }

 private:
  void LocatePictures(TdtpPage& page) const;

  const TProjectPictures FPictures;
  TdtpDocument FDocument;
};
