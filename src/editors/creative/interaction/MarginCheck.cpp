#include "editors/creative/interaction/MarginCheck.h"

#include "document/drawn/dtpOutlinedShapes.h"
#include "editors/creative/context/EditorGuards.h"
#include "editors/creative/context/MarginStrips.h"
#include "editors/creative/context/ShapeRoles.h"
#include "operations/shapes/ShapeQueries.h"

#include <QPolygonF>

namespace {

/// So small that the usual distances would leave no room on it.
constexpr char SmallArticle[] = "GIF000055";

QRectF ToQRect(const TFloatRect& rect) { return {rect.Left, rect.Top, rect.Width(), rect.Height()}; }

/// Where on the page a shape has what must be whole to be read: the lines of a text, beyond which its box may
/// reach far, or a QR code.
QRectF ReadableRectOf(TdtpShape& shape, const TdtpPage& page) {
  QPolygonF corners;
  const auto add = [&](const QRectF& part) {
    for (const QPointF& corner : QPolygonF(part)) corners << page.DocToShape(shape.ShapeToDoc(corner));
  };
  if (const TdtpPolygonMemo* text = ShapeRoles::AsTextBox(&shape))
    for (const TdtpTextSpan& line : text->Spans()) add({line.Left, line.Top, line.Width, line.Height});
  if (ShapeRoles::AsQrCode(&shape)) add({0, 0, shape.DocWidth(), shape.DocHeight()});
  return corners.boundingRect();
}

/// A text is judged by its lines while they all lie within the margins, and else by its box, as pictures are:
/// words that have left the sheet reach into none of the strips, and nobody would be warned of them.
QRectF JudgedRectOf(TdtpShape& shape, TdtpPage& page) {
  const QRectF readable = ReadableRectOf(shape, page);
  return ToQRect(page.MarginRect()).contains(readable) ? readable : ToQRect(shape.RealRect());
}

}  // namespace

TMarginFinding CheckMargins(TdtpPage& page, const QString& articleId) {
  using namespace ShapeRoles;
  TMarginFinding finding;
  QRectF all, readable;
  const auto note = [&](TdtpShape& shape) {
    finding.HasPicture |= AsBitmap(&shape) != nullptr;
    finding.HasText |= AsTextBox(&shape) != nullptr;
    readable |= ReadableRectOf(shape, page);
  };
  for (TdtpShape* shape : ShapesOf(page)) {
    if (!shape->Selected() || shape->Tag() >= FurnitureTag) continue;
    if (!AsBitmap(shape) && !AsTextBox(shape) && !IsGroup(shape)) continue;
    all |= JudgedRectOf(*shape, page);
    note(*shape);
    if (IsGroup(shape)) ForEachShape(*shape, note);
  }
  if (all.isNull()) return finding;

  const bool isSmall = articleId == SmallArticle;
  const double near = isSmall ? 0.8 : 3, atEdge = isSmall ? 0.1 : 0.5;
  const double fromEdge[] = {all.left(), all.top(), page.DocWidth() - all.right(),
                             page.DocHeight() - all.bottom()};
  const float margins[] = {page.GetMarginLeft(), page.GetMarginTop(), page.GetMarginRight(),
                           page.GetMarginBottom()};
  for (size_t side = 0; side < std::size(MarginStrips::Names); ++side) {
    const TdtpRectangleShape* strip = MarginStrips::Find(page, side);
    if (!strip) continue;
    // What was aligned to the margin can reach a thousandth beyond it.
    const QRectF trimmed = ToQRect(strip->RealRect()).adjusted(0.01, 0.01, -0.01, -0.01);
    // Pictures end at the sheet's edge to be trimmed there. Words and QR codes only get there by mistake.
    if (std::abs(fromEdge[side]) <= atEdge && !readable.intersects(trimmed)) continue;
    const bool overlaps = all.intersects(trimmed);
    finding.IsCut[side] = overlaps && fromEdge[side] < margins[side];
    finding.IsNear |= overlaps || (fromEdge[side] >= 0 && fromEdge[side] < margins[side] + near);
  }
  return finding;
}

TMarginWatch::TMarginWatch(TEditorContext& context) : TEditorController(context) {
  Context.Offers.CheckShapePosition = [this] { CheckShapePosition(); };
  TEditorNotices& notices = Context.Notices;
  for (auto* notice : {&notices.Opened, &notices.SelectionChanged, &notices.UndoneOrRedone})
    Hear(*notice, [this] { CheckShapePosition(); });
  Hear(notices.ShapeChanged, [this](TdtpShape*) { CheckShapePosition(); });
  Hear(notices.PageTurned, [this](int, int) { CheckShapePosition(); });
}

void TMarginWatch::CheckShapePosition() {
  if (!Document.GetCurrentPage() || Context.Product() == "STR") return;
  const TMarginFinding finding = CheckMargins(Context.Page(), Context.Article());
  ColourStrips(Context.Page(), finding);
  const bool isCut = std::ranges::count(finding.IsCut, true) > 0, tells = isCut || finding.IsNear;
  Context.Offers.SetRandMessage(!isCut, tells && finding.HasText, tells && finding.HasPicture);
}

void TMarginWatch::ColourStrips(TdtpPage& page, const TMarginFinding& finding) {
  for (size_t side = 0; side < finding.IsCut.size(); ++side) {
    const TColor color = finding.IsCut[side] ? MarginStrips::Alarmed : MarginStrips::Calm;
    TdtpRectangleShape* strip = MarginStrips::Find(page, side);
    if (!strip || strip->FillColor() == color) continue;
    const TScreenOnlyChange unnoticed(Context, page);
    strip->SetFillColor(color);
  }
}
