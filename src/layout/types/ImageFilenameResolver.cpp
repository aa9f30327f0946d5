#include "layout/types/ImageFilenameResolver.h"

#include "platform/text/Text.h"

const TImageInfo& TImageFilenameResolver::GetImageInfo(int imageId) const { return *FInfos.Get(imageId); }

const TBitmap32& TImageFilenameResolver::GetBitmap(int imageId) const { return FInfos.Get(imageId)->Bitmap; }

void TImageFilenameResolver::AddImageInfo(int imageId, TImageInfo info) {
  FInfos.Add(imageId, std::make_shared<TImageInfo>(std::move(info)));
}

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
    const TBitmap32& bitmap = FInfos.Get(id)->Bitmap;
    images.append({bitmap.Width(), bitmap.Height(), id});
  }
  return images;
}

TBoxLayout TLayoutBoxInfosHelper::GetBoxLayout(const QList<TLayoutBoxInfo>& boxes,
                                               const IImageFilenameResolver& resolver) {
  TBoxLayout layout;
  for (const TLayoutBoxInfo& box : boxes) {
    TImageBoxInfo info{box.Angle, box.Bounds, {}, 0};
    if (box.InputImageId >= 0) {
      const TImageInfo& image = resolver.GetImageInfo(box.InputImageId);
      info.Filename = image.FileName;
      info.ShapeTag = image.ShapeTag;
    }
    layout.append(info);
  }
  return layout;
}
