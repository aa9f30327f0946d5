#pragma once

#include "foundation/core/Dictionary.h"
#include "foundation/core/Types.h"
#include "layout/types/LayoutRecords.h"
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
class IImageFilenameResolver : public IBaseInterface {
 public:
  /// Raises EKeyNotFoundException for an unknown id.
  virtual const TImageInfo& GetImageInfo(int imageId) const = 0;
  virtual QList<int> GetImageInfoKeys() const = 0;
  /// Raises EKeyDuplicatedException for an id that is taken.
  virtual void AddImageInfo(int imageId, TImageInfo info) = 0;
  /// Gives the first photo with that file name, ignoring case, the new tag.
  virtual void UpdateImageInfo(const QString& fileName, int shapeTag) = 0;
  /// In the order in which they were added.
  virtual QList<TInputImage> GetInputImageArray() const = 0;
  virtual void ClearAll() = 0;
};

class TImageFilenameResolver : public IImageFilenameResolver {
 public:
  const TImageInfo& GetImageInfo(int imageId) const override;
  QList<int> GetImageInfoKeys() const override { return FInfos.Keys(); }
  void AddImageInfo(int imageId, TImageInfo info) override;
  void UpdateImageInfo(const QString& fileName, int shapeTag) override;
  QList<TInputImage> GetInputImageArray() const override;
  void ClearAll() override { FInfos.Clear(); }

 private:
  TDictionary<int, std::shared_ptr<TImageInfo>> FInfos;
};

namespace TLayoutBoxInfosHelper {
/// The computed boxes as the page editor keeps them, each with the file and tag of its photo.
TBoxLayout GetBoxLayout(const QList<TLayoutBoxInfo>& boxes, const IImageFilenameResolver& resolver);
}  // namespace TLayoutBoxInfosHelper
