#include "editors/creative/context/UseCounts.h"

#include "editors/creative/context/ShapeRoles.h"
#include "operations/shapes/PictureNames.h"

#include <QRegularExpression>

QString UseKeyOf(const QString& imageFile) {
  return CreativeEditorTools::GetImageBaseName(imageFile).toUpper();
}

QString UseKeyOf(TdtpBitmapShape& picture) {
  static const QRegularExpression FrontHalf("F(-\\d+)?$");
  QString key = UseKeyOf(picture.Image().GetFileName());
  return ShapeRoles::IsBackground(&picture) ? key.remove(FrontHalf) : key;
}

int TUseCounts::CountOf(const QString& imageFile) const { return FCounts.value(UseKeyOf(imageFile)); }

bool TUseCounts::Recount(const TdtpDocument& document) {
  QHash<QString, int> counts;
  for (int i = 0; i < document.GetPageCount(); ++i)
    ForEachShape(*document.GetLoadedPages(i), [&](TdtpShape& shape) {
      if (TdtpBitmapShape* picture = ShapeRoles::AsBitmap(&shape)) ++counts[UseKeyOf(*picture)];
    });
  return std::exchange(FCounts, counts) != counts;
}
