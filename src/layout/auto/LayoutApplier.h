#pragma once

#include "catalogue/types/LayoutRecords.h"
#include "foundation/core/LoggedObject.h"

class TDesign;
class TdtpCropBitmap;
class TdtpPage;
class TdtpShape;

/// A photo box that a layout replaces, or a group with one.
bool HoldsPhotoBox(const TdtpShape& shape);
/// What would be left of a group without its photos would lie over them, and take their clicks.
void DissolveGroupsWithPhotos(TdtpPage& page);

/// Replaces the photo boxes of a page by those of a layout, and dissolves the groups that they were in. Undo
/// and the editor's lists are the caller's.
class TLayoutApplier : public TLoggedObject {
  LOGGED_CLASS(TLayoutApplier)
 public:
  /// With or without a "/" at the end. The project's folder is the one that holds "Thumbnails".
  TLayoutApplier(const QString& programFolder, const QString& projectFolder);

  /// The boxes lie in the layout's order, above the backgrounds, or where the design (null: none) wants its
  /// photos. Raises ELayoutApplierException, and the page is as it was.
  void Apply(TdtpPage& page, const TBoxLayout& boxLayout, int minDpi, const TDesign* design) const;

 private:
  std::unique_ptr<TdtpCropBitmap> CreateBox(const TImageBoxInfo& info, int minDpi) const;

  QString FPrgDirectory, FProjectDirectory;
};
