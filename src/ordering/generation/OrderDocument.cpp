#include "ordering/generation/OrderDocument.h"

#include "document/drawn/dtpGroupShape.h"
#include "foundation/imaging/ImagingTypes.h"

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

TOrderDocument::TOrderDocument(const QString& file) {
  const TdtpCreateTemplate withoutPhotos;
  FDocument.SetUndoEnabled(false);
  FDocument.LoadFromFile(file);
}

void TOrderDocument::WorkOnPage(int index, const std::function<void(TdtpPage&)>& work) {
  const TdtpCreateTemplate withoutPhotos;
  FDocument.SetCurrentPageIndex(index);
  if (TdtpPage* page = FDocument.GetCurrentPage()) work(*page);
}

void TOrderDocument::SaveCopy(const QString& file) {
  const TdtpCreateTemplate withoutPhotos;
  for (int i = 0; i < PageCount(); ++i) FDocument.GetPages(i)->SetIsThumbnailModified(false);
  FDocument.SaveToFile(file);
}
