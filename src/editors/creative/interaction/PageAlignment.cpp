#include "editors/creative/interaction/PageAlignment.h"

#include "editors/creative/context/ShapeRoles.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/ShapeQueries.h"

namespace {

TFloatRect AlignmentArea(TdtpPage& page, const TdtpShape& shape, bool wholeSheet) {
  using namespace CreativeEditorTools;
  TFloatRect area = page.MarginRect();
  const TPageType type = PageTypeOf(page);
  if (wholeSheet || !IsDoublepage(page.Tag()) || type == ptFoldingcard) return area;
  const float middle = page.DocWidth() / 2;
  const bool isRight = (shape.Left() + shape.Right()) / 2 > middle;
  const TdtpShape* spine =
      IsCoverWithSpine(type) ? FindShapeByName(isRight ? "SPINERIGHT" : "SPINELEFT", page) : nullptr;
  (isRight ? area.Left : area.Right) = spine ? spine->DocLeft() : middle;
  return area;
}

}  // namespace

void AlignToPage(TdtpPage& page, Qt::Alignment where, bool wholeSheet) {
  for (TdtpShape* shape : ShapesOf(page)) {
    if (!shape->Selected() || !shape->AllowMove()) continue;
    const TFloatRect area = AlignmentArea(page, *shape, wholeSheet);
    const TFloatRect seen = shape->RealRect();
    float left = seen.Left, top = seen.Top;
    if (where & Qt::AlignLeft) left = area.Left;
    if (where & Qt::AlignRight) left = area.Right - seen.Width();
    if (where & Qt::AlignHCenter) left = (area.Left + area.Right - seen.Width()) / 2;
    if (where & Qt::AlignTop) top = area.Top;
    if (where & Qt::AlignBottom) top = area.Bottom - seen.Height();
    if (where & Qt::AlignVCenter) top = (page.DocHeight() - seen.Height()) / 2;
    shape->DocMove(shape->DocLeft() + (left - seen.Left), shape->DocTop() + (top - seen.Top));
  }
}
