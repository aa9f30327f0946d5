/*
 * Keeps photo data by id for the automatic layout, hands their sizes to it, and turns the computed
 * boxes back into boxes with file names and tags. The id is the only link between the two
 * directions, so the photos must still be registered when the boxes are converted.
 */
#include "catalogue/types/ImageFilenameResolver.h"

#include "platform/graphics/Stretch.h"
#include "platform/text/Text.h"

TBitmap32 ReducedForLayoutPreviews(const TBitmap32& picture) {
  // A picture that is small enough comes back unscaled, so nothing is ever enlarged.
  if (std::min(picture.Width(), picture.Height()) <= LayoutPreviewWidth) return picture;
  // Expanding makes the shorter side 300 and lets the longer exceed it: 6000 x 4000 becomes 450 x
  // 300.
  const QSize size =
      picture.Bounds().size().scaled(LayoutPreviewWidth, LayoutPreviewWidth, Qt::KeepAspectRatioByExpanding);
  return Stretched(picture, size, TStretchFilter::Linear);
}

const TImageInfo& TImageFilenameResolver::GetImageInfo(int imageId) const { return *FInfos.Get(imageId); }

void TImageFilenameResolver::AddImageInfo(int imageId, TImageInfo info) {
  FInfos.Add(imageId, std::make_shared<TImageInfo>(std::move(info)));
}

// Changes the stored entry in place through its shared pointer. Without a match nothing happens.
void TImageFilenameResolver::UpdateImageInfo(const QString& fileName, int shapeTag) {
  for (const int id : FInfos.Keys())
    if (TImageInfo& info = *FInfos.Get(id); SameText(info.FileName, fileName)) {
      info.ShapeTag = shapeTag;
      return;
    }
}

QList<TInputImage> TImageFilenameResolver::GetInputImageArray() const {
  QList<TInputImage> images;
  for (const int id : FInfos.Keys()) {
    // A default QSize is -1 x -1; it is raised to 0 x 0 here. The photo stays in the list, but
    // asking for its aspect ratio raises EDivisionByZero.
    const QSize size = FInfos.Get(id)->Size.expandedTo({0, 0});
    images.append({size.width(), size.height(), id});
  }
  return images;
}

TBoxLayout TLayoutBoxInfosHelper::GetBoxLayout(const QList<TLayoutBoxInfo>& boxes,
                                               const TImageFilenameResolver& resolver) {
  TBoxLayout layout;
  for (const TLayoutBoxInfo& box : boxes) {
    TImageBoxInfo info{box.Angle, box.Bounds, {}, 0};
    // A negative id marks a box without a photo, which keeps an empty file name and tag 0. Any
    // other id must be known, or GetImageInfo raises.
    if (box.InputImageId >= 0) {
      const TImageInfo& image = resolver.GetImageInfo(box.InputImageId);
      info.Filename = image.FileName;
      info.ShapeTag = image.ShapeTag;
    }
    layout.append(info);
  }
  return layout;
}
