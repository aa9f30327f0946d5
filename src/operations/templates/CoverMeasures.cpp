#include "operations/templates/CoverMeasures.h"

#include "document/model/dtpDocument.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/ShapeQueries.h"
#include "products/lookups/BookGeometry.h"

#include <QTransform>

#include <cmath>

using namespace CreativeEditorTools;

namespace {

double TenthsOf(TXmlNode section, const char* length) { return 10.0 * MillimetresOf(section, length); }

}  // namespace

TCoverMeasures TCoverMeasures::OfPage(const TXmlDocument& project, TdtpPage& cover) {
  const TPageType type = PageTypeOf(cover);
  const double width = cover.DocWidth() * 10.0, spine = SpineOfPage(project, cover) * 10.0;
  const double usualSpine = SectionOf(project.Root(), type).AttributeIs("fixedsize", "1")
                                ? TenthsOf(SectionOf(CatalogueArticleOf(project), type), "spine")
                                : spine;
  return {{(width - usualSpine) / 2, cover.DocHeight() * 10.0}, (width - spine) / 2, (width + spine) / 2};
}

TCoverMeasures TCoverMeasures::OfSection(TXmlNode section, double spine) {
  const double width = TenthsOf(section, "width");
  return {{width, TenthsOf(section, "height")}, width, width + spine};
}

TCoverTransfer::TCoverTransfer(const TCoverMeasures& from, const TCoverMeasures& to)
    : FFrom(from),
      FTo(to),
      FGrowth(to.Side.width() / from.Side.width(), to.Side.height() / from.Side.height()) {}

QPointF TCoverTransfer::Carried(QPointF point) const {
  const double y = point.y() * FGrowth.y(), fromSpine = point.x() - FFrom.SpineLeft;
  if (fromSpine <= 0) return {FTo.SpineLeft + fromSpine * FGrowth.x(), y};
  if (fromSpine < FFrom.Spine()) return {FTo.SpineLeft + fromSpine * FTo.Spine() / FFrom.Spine(), y};
  return {FTo.SpineRight + (point.x() - FFrom.SpineRight) * FGrowth.x(), y};
}

QRectF TCoverTransfer::PlaceOf(const QRectF& place, double angle, bool keepsProportions) const {
  const auto halfOf = [](QSizeF size) { return QPointF(size.width() / 2, size.height() / 2); };
  const QTransform turn = QTransform().rotate(-angle);
  const QPointF middle = place.topLeft() + turn.map(halfOf(place.size()));
  const bool isAskew = std::abs(std::remainder(angle, 90)) > 0.05, liesOnSide = LiesOnSide(angle);
  QRectF seen({}, liesOnSide ? place.size().transposed() : place.size());
  seen.moveCenter(middle);
  if (isAskew || keepsProportions) {
    seen.setSize({seen.width() * FGrowth.x(), seen.height() * FGrowth.y()});
    seen.moveCenter(Carried(middle));
  } else {
    seen = {Carried(seen.topLeft()), Carried(seen.bottomRight())};
  }
  const QSizeF size = liesOnSide ? seen.size().transposed() : seen.size();
  return {seen.center() - turn.map(halfOf(size)), size};
}

float CreativeEditorTools::SpineOfPage(const TXmlDocument& project, TdtpPage& page) {
  const TPageType type = PageTypeOf(page);
  if (!IsCoverWithSpine(type)) return 0;
  const TXmlNode root = project.Root(), own = SectionOf(root, type);
  const QString product = root.AttributeOr("product");
  const int pages = DocumentOf(page).GetPageCount();
  const float spine = pages == 1
                          ? 0
                          : PortalTools::GetArticleSpine(product, root.AttributeOr("article"),
                                                         PortalTools::GetCataloguePageCount(product, pages));
  return spine > 0 ? spine : MillimetresOf(own ? own : SectionOf(CatalogueArticleOf(project), type), "spine");
}
