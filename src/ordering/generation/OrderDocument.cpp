#include "ordering/generation/OrderDocument.h"

#include "document/drawn/dtpGroupShape.h"
#include "document/effects/dtpMaskEffects.h"
#include "document/effects/dtpMasks.h"
#include "document/shapes/ShapeTags.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"

bool HasPageDocument(const TBaseProject& project) {
  const TProjectModule module = project.GetModule();
  return module == prmBook || module == prmPhotowall || module == prmLaser;
}

bool IsPrinted(const TdtpShape& shape) {
  return TDtpShapeHelper::IsShapePrintable(shape.Tag(), shape.GetName());
}

std::vector<TdtpShape*> PrintedShapes(const TdtpShape& page) {
  std::vector<TdtpShape*> printed;
  for (int i = 0; i < page.GetShapeCount(); ++i)
    if (TdtpShape* shape = page.GetShapes(i); dynamic_cast<TdtpGroupShape*>(shape))
      std::ranges::copy(PrintedShapes(*shape), std::back_inserter(printed));
    else if (IsPrinted(*shape))
      printed.push_back(shape);
  return printed;
}

TdtpResource* MaskPictureOf(TdtpBitmapShape& picture) {
  const auto* effect = picture.EffectByClass<TdtpMaskEffect>();
  auto* mask = effect && effect->Enabled() ? dynamic_cast<TdtpBitmapMask*>(effect->GetMasks(0)) : nullptr;
  return mask && mask->Enabled() ? &mask->Image() : nullptr;
}

TOrderDocument::TOrderDocument(const QString& file)
    : FPictures(FolderOf(FolderOf(file).chopped(1)), ChangeExtension(FileNameOf(file), {})) {
  const TdtpCreateTemplate withoutPhotos;
  FDocument.SetUndoEnabled(false);
  FDocument.LoadFromFile(file);
}

void TOrderDocument::WorkOnPage(int index, const std::function<void(TdtpPage&)>& work) {
  const TdtpCreateTemplate withoutPhotos;
  FDocument.SetCurrentPageIndex(index);
  TdtpPage* page = FDocument.GetCurrentPage();
  if (!page) return;
  LocatePictures(*page);
  work(*page);
}

/// The editor would mend their names, but a project can lie in the basket without being opened again.
void TOrderDocument::LocatePictures(TdtpPage& page) const {
  const auto locate = [this](TdtpResource* picture) {
    if (!picture || HasContent(picture->GetFileName())) return;
    if (const QString place = FPictures.ConfinedPlace(picture->GetFileName()); HasContent(place))
      picture->SetFileName(place);
  };
  for (TdtpShape* shape : PrintedShapes(page))
    if (auto* picture = dynamic_cast<TdtpBitmapShape*>(shape)) {
      locate(&picture->Image());
      locate(MaskPictureOf(*picture));
    }
}

void TOrderDocument::SaveCopy(const QString& file) {
  const TdtpCreateTemplate withoutPhotos;
  for (int i = 0; i < PageCount(); ++i) FDocument.GetPages(i)->SetIsThumbnailModified(false);
  FDocument.SaveToFile(file);
}
