#include "projects/model/ImageCollection.h"

#include "platform/files/TwoFiles.h"
#include "platform/text/Format.h"

QList<TImageCollection::TImage> TImageCollection::GetAll() const {
  QList<TImage> images;
  for (const QString& id : FImages.Keys()) images << FImages.Get(id);
  return images;
}

void TImageCollection::Add(const TImage& image) {
  if (!image) Raise(EParamNotAssignedException("projectImage"));
  FImages.Add(image->GetId(), image);
}

void TImageCollection::AddCopy(const TProjectImage& image) {
  const auto copy = std::make_shared<TProjectImage>();
  copy->Assign(image);
  Add(copy);
}

void TImageCollection::AddCopiesFrom(const std::shared_ptr<TImageCollection>& collection,
                                     TDuplicates duplicates) {
  if (collection) AddCopiesFrom(collection->GetAll(), duplicates);
}

void TImageCollection::AddCopiesFrom(const QList<TImage>& images, TDuplicates duplicates) {
  if (duplicates == dupError)
    for (const TImage& image : images)
      if (FImages.Contains(image->GetId())) {
        const QString& name = image->GetOriginalFilename();
        Raise(EKeyDuplicatedException(Format("Collection already contains file %s", {name}), TKeyName(name)));
      }
  for (const TImage& image : images) {
    const TImage held = GetById(image->GetId());
    if (!held)
      AddCopy(*image);
    else if (duplicates == dupAccept)
      held->Assign(*image);
  }
}

bool TImageCollection::DeleteByOriginalName(const QString& name) {
  const TImage image = GetByOriginalName(name);
  return image && Delete(image->GetId());
}

void TImageCollection::Remove(const TImage& image) {
  if (!image) Raise(EParamNotAssignedException("projectImage"));
  Delete(image->GetId());
}

TImageCollection::TImage TImageCollection::GetById(const QString& id) const {
  const TImage* image = FImages.Find(id);
  return image ? *image : nullptr;
}

template <class F>
TImageCollection::TImage TImageCollection::FindFile(const QString& fileName, F nameOf) const {
  for (const QString& id : FImages.Keys())
    if (const TImage& image = FImages.Get(id);
        ((*image).*nameOf)().compare(fileName, Qt::CaseInsensitive) == 0)
      return image;
  return nullptr;
}

TImageCollection::TImage TImageCollection::GetByDuplicate(const QString& fileName) const {
  return FindFile(fileName, &TProjectImage::GetDuplicateFilename);
}

TImageCollection::TImage TImageCollection::GetByThumbnail(const QString& fileName) const {
  return FindFile(fileName, &TProjectImage::GetThumbnailFilename);
}

TImageCollection::TImage TImageCollection::GetByOriginalName(const QString& name) const {
  for (const TImage& image : GetAll())
    if (const QString& own = image->GetOriginalFilename();
        own.compare(name, Qt::CaseInsensitive) == 0 && !AreTwoFiles(own, name))
      return image;
  return nullptr;
}
