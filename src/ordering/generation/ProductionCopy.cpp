#include "ordering/generation/ProductionCopy.h"

#include "document/shapes/ShapeTags.h"
#include "document/text/dtpMemoShapes.h"
#include "ordering/generation/OrderDocument.h"

namespace {

void ChangeFontColorOfLaserTextShapes(TdtpPage& page) {
  for (int i = 0; i < page.GetShapeCount(); ++i)
    if (auto* text = dynamic_cast<TdtpPolygonMemo*>(page.GetShapes(i)); text && text->Tag() != PlaceholderTag)
      text->SetFontColor(TColor::FromRgb(0, 0, 0));
}

void DeleteNonPrintableShapes(TdtpShape& parent) {
  for (int i = parent.GetShapeCount() - 1; i >= 0; --i)
    if (TdtpShape& shape = *parent.GetShapes(i); IsPrinted(shape))
      DeleteNonPrintableShapes(shape);
    else
      parent.ShapeDelete(i);
}

}  // namespace

void WriteProductionCopy(const TBaseProject& project, const QString& sourceFile, const QString& targetFile,
                         TStepProgress& progress) {
  TOrderDocument document(sourceFile);
  for (int index = 0; index < document.PageCount(); ++index) {
    progress.Breathe();
    document.WorkOnPage(index, [&](TdtpPage& page) {
      if (project.GetModule() == prmLaser) ChangeFontColorOfLaserTextShapes(page);
      DeleteNonPrintableShapes(page);
      page.SetModified(true);
    });
  }
  document.SaveCopy(targetFile);
}
