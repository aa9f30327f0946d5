#include "editors/creative/questions/ProjectGaps.h"

#include "editors/creative/context/ShapeRoles.h"

namespace {
constexpr int MostNamedPages = 5;
}

TShapeCounts CountShapeTypes(const TdtpPage& page) {
  using namespace ShapeRoles;
  TShapeCounts counts;
  ForEachShape(page, [&counts](TdtpShape& shape) {
    const QString name = shape.GetName();
    TdtpBitmapShape* picture = AsBitmap(&shape);
    if (picture && picture->IsPictureMissing())
      ++counts.BlankShapes;
    else if (AsTextBox(&shape) && name.contains("MEMO"))
      counts.FullShapes += shape.Tag() == ContentTag;
    else if (AsPhotoBox(&shape) && name.contains("IMAGE") && !name.contains("BACKGROUND"))
      ++(HoldsPhoto(shape) ? counts.FullShapes : counts.BlankShapes);
    else if (picture && name.contains("CLIPART"))
      ++counts.FullShapes;
  });
  return counts;
}

bool IsPageEmpty(const TdtpPage& page) {
  const TShapeCounts counts = CountShapeTypes(page);
  return page.GetShapeCount() > 0 && (counts.BlankShapes > 0 || counts.FullShapes == 0);
}

QStringList GetStringsOfEmptyPagesOrShapes(const TdtpDocument& document, const QStringList& captions) {
  QStringList pages;
  for (int i = 0; i < document.GetPageCount(); ++i) {
    if (IsPageEmpty(*document.GetLoadedPages(i))) pages << captions.value(i);
    if (pages.size() == MostNamedPages) return pages << "…";
  }
  return pages;
}

TPoorPhotos FindPoorPhotos(const TdtpDocument& document, const QStringList& captions) {
  TPoorPhotos poor;
  for (int i = 0; i < document.GetPageCount(); ++i) {
    const int before = poor.Count;
    ForEachShape(*document.GetLoadedPages(i), [&poor](TdtpShape& shape) {
      poor.Count += ShapeRoles::AsPhotoBox(&shape) && shape.GetName().startsWith("IMAGE") &&
                    shape.Tag() != PlaceholderTag && shape.QualityIsGood() == 0;
    });
    if (poor.Count == before || document.GetPageCount() == 1 || poor.Pages.size() > MostNamedPages) continue;
    poor.Pages << (poor.Pages.size() < MostNamedPages ? captions.value(i) : "…");
  }
  return poor;
}
