#pragma once

#include "catalogue/types/LayoutRecords.h"
#include "foundation/core/Dictionary.h"
#include "foundation/core/Types.h"
#include "platform/graphics/Bitmap32.h"

#include <functional>

/// Previews of layouts are this many pixels wide, and need no more of a photo's shorter side.
inline constexpr int LayoutPreviewWidth = 300;
TBitmap32 ReducedForLayoutPreviews(const TBitmap32& picture);

/// A photo of a page.
struct TImageInfo {
  QSize Size;  ///< of its working copy; empty when that cannot be read
  QString FileName;
  int ShapeTag = 0;  ///< of the photo box that it came from
  /// Small, for previews. Any thread may ask; the first one waits for it. Raises what is wrong with the
  /// photo.
  std::function<std::shared_ptr<const TBitmap32>()> GetBitmap;
};

/// Knows the photos of a page by the ids under which the automatic layout places them.
class TImageFilenameResolver {
 public:
  /// Raises EKeyNotFoundException for an unknown id.
  const TImageInfo& GetImageInfo(int imageId) const;
  QList<int> GetImageInfoKeys() const { return FInfos.Keys(); }
  /// Raises EKeyDuplicatedException for an id that is taken.
  void AddImageInfo(int imageId, TImageInfo info);
  /// Gives the first photo with that file name, ignoring case, the new tag.
  void UpdateImageInfo(const QString& fileName, int shapeTag);
  /// In the order in which they were added.
  QList<TInputImage> GetInputImageArray() const;
  void ClearAll() { FInfos.Clear(); }

 private:
  TDictionary<int, std::shared_ptr<TImageInfo>> FInfos;
};

namespace TLayoutBoxInfosHelper {
/// The computed boxes as the page editor keeps them, each with the file and tag of its photo.
TBoxLayout GetBoxLayout(const QList<TLayoutBoxInfo>& boxes, const TImageFilenameResolver& resolver);
}  // namespace TLayoutBoxInfosHelper
