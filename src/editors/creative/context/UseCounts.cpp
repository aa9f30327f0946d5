#include "editors/creative/context/UseCounts.h"

#include "editors/common/operations/PictureNames.h"
#include "editors/creative/context/ShapeRoles.h"

namespace {

QString UseKeyOf(const QString& imageFile) {
  return CreativeEditorTools::GetImageBaseName(imageFile).toUpper();
}

}  // namespace

int TUseCounts::CountOf(const QString& imageFile) const { return FCounts.value(UseKeyOf(imageFile)); }

bool TUseCounts::Recount(const TdtpDocument& document) {
  QHash<QString, int> counts;
  for (int i = 0; i < document.GetPageCount(); ++i)
    ForEachShape(*document.GetLoadedPages(i), [&](TdtpShape& shape) {
      if (TdtpBitmapShape* picture = ShapeRoles::AsBitmap(&shape))
        ++counts[UseKeyOf(picture->Image().GetFileName())];
    });
  return std::exchange(FCounts, counts) != counts;
}
