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

/// Around the lines of a text, beyond which its box may reach far.
QRectF RectOfLines(const TdtpPolygonMemo& text) {
  QPolygonF corners;
  for (const TdtpTextSpan& line : text.Spans())
    for (const float x : {line.Left, line.Left + line.Width})
      for (const float y : {line.Top, line.Top + line.Height}) corners << text.ShapeToParent({x, y});
  return corners.boundingRect();
}

/// A text is judged by its lines while they all lie within the margins, and else by its box, as pictures are:
/// words that have left the sheet reach into none of the strips, and nobody would be warned of them.
QRectF JudgedRectOf(TdtpShape& shape, TdtpPage& page) {
  if (const TdtpPolygonMemo* text = ShapeRoles::AsTextBox(&shape)) {
    const QRectF lines = RectOfLines(*text);
    if (ToQRect(page.MarginRect()).contains(lines)) return lines;
  }
  return ToQRect(shape.RealRect());
}

}  // namespace

TMarginFinding CheckMargins(TdtpPage& page, const QString& articleId) {
  using namespace ShapeRoles;
  TMarginFinding finding;
  const auto note = [&finding](TdtpShape& shape) {
    finding.HasPicture |= AsBitmap(&shape) != nullptr;
    finding.HasText |= AsTextBox(&shape) != nullptr;
  };
  QRectF all;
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
    if (!strip || std::abs(fromEdge[side]) <= atEdge) continue;
    const bool overlaps = all.intersects(ToQRect(strip->RealRect()));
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
