#include "document/model/dtpPage.h"
#include "foundation/core/ILogger.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/templates/CoverMeasures.h"
#include "operations/templates/Templates.h"
#include "platform/text/Numbers.h"
#include "products/lookups/ArticleLookups.h"
#include "products/lookups/CatalogueDocuments.h"

namespace CreativeEditorTools {

namespace {

void ScaleLetters(TTemplateComponent& component, double factor) {
  // A page of the template's own size is measured in single precision, and may come out a hair smaller.
  if (int& size = component.Text.Size; size > 0)
    size = std::max(1, static_cast<int>(Trunc(size * factor + 0.001)));
}

/// Takes components from a section of the catalogue to a page. All lengths are tenths of a millimetre.
///
/// What lies between the margins keeps its place between them; the rest is scaled with the whole page.
class TTemplateScale {
 public:
  TTemplateScale(TXmlNode section, TdtpPage& page, double pageSpine)
      : FIsCover(IsCoverWithSpine(PageTypeOf(page))),
        FHalves(FIsCover || IsInnerBookPage(PageTypeOf(page)) ? 2 : 1),
        FWidth(Tenths(section, "width")),
        FHeight(Tenths(section, "height")),
        FSpine(FIsCover ? Tenths(section, "spine") : 0),
        FLeft(Tenths(section, "margin_left")),
        FTop(Tenths(section, "margin_top")),
        FInnerWidth(FHalves * FWidth - FLeft - Tenths(section, "margin_right")),
        FInnerHeight(FHeight - FTop - Tenths(section, "margin_bottom")),
        FPageSpine(pageSpine),
        FPageWidth(page.DocWidth() * 10.0),
        FPageHeight(page.DocHeight() * 10.0),
        FPageLeft(page.GetMarginLeft() * 10.0),
        FPageTop(page.GetMarginTop() * 10.0),
        FPageInnerWidth(FPageWidth - FPageLeft - page.GetMarginRight() * 10.0 - FPageSpine),
        FPageInnerHeight(FPageHeight - FPageTop - page.GetMarginBottom() * 10.0) {}

  bool IsUsable() const { return FWidth > 0 && FHeight > 0 && FInnerWidth > 0 && FInnerHeight > 0; }

  void Apply(TTemplateComponent& component, bool fitToPage) const {
    ScaleLetters(component,
                 !fitToPage && LiesInside(component) ? ScaleInside(component) : ScaleWhole(component));
  }

 private:
  using TReference = TTemplateComponent::TReference;

  static double Tenths(TXmlNode node, const char* name) {
    return static_cast<double>(Round(MillimetresOf(node, name) * 10.0));
  }

  bool LiesInside(const TTemplateComponent& component) const {
    const double right = component.Left + component.Width, middle = FInnerWidth / 2;
    if (component.IsAsWideAsPage || (FIsCover && component.Left < middle && right > middle)) return false;
    return (component.Left >= FLeft || component.Reference == TReference::RightHalf) &&
           right <= FLeft + FInnerWidth && component.Top >= FTop &&
           component.Top + component.Height <= FTop + FInnerHeight;
  }

  // Both give the smaller of their two factors.
  double ScaleInside(TTemplateComponent& component) const {
    const double x = FPageInnerWidth / FInnerWidth, y = FPageInnerHeight / FInnerHeight;
    const bool crossesSpine =
        FIsCover && component.Left < FWidth && component.Left + component.Width > FWidth;
    component.Left = component.Reference == TReference::RightHalf ? component.Left * x
                                                                  : FPageLeft + (component.Left - FLeft) * x;
    component.Width = component.Width * x + (crossesSpine ? FPageSpine - FSpine : 0);
    component.Top = FPageTop + (component.Top - FTop) * y;
    component.Height *= y;
    return std::min(x, y);
  }

  double ScaleWhole(TTemplateComponent& component) const {
    const bool isPhoto = component.Kind == TTemplateComponent::TKind::Image,
               isOnRight = isPhoto && component.Reference == TReference::RightHalf;
    const double half = (FPageWidth - FPageSpine) / FHalves, right = component.Left + component.Width,
                 whole = FPageWidth / (FHalves * FWidth + (isPhoto ? FSpine : 0));
    // Scaled with the whole cover of a thick book, a photo of the back may reach onto the spine.
    const bool endsAtSpine =
        isPhoto && component.Reference == TReference::LeftHalf && right <= FWidth && right * whole > half;
    const double x = isOnRight || endsAtSpine ? half / FWidth : whole, y = FPageHeight / FHeight;
    component.Left *= x;
    component.Width *= x;
    if (isOnRight) {
      component.Reference = TReference::LeftHalf;
      component.Left += (FPageWidth + FPageSpine) / 2;
    }
    component.Top *= y;
    component.Height *= y;
    return std::min(x, y);
  }

  const bool FIsCover;
  const double FHalves, FWidth, FHeight, FSpine, FLeft, FTop, FInnerWidth, FInnerHeight;
  const double FPageSpine, FPageWidth, FPageHeight, FPageLeft, FPageTop, FPageInnerWidth, FPageInnerHeight;
};

/// The customer sees his own cover again as he made it, on a book of any thickness.
void ScaleOwnCover(TTemplate& layout, TXmlNode section, const TCoverMeasures& page) {
  using enum TTemplateComponent::TKind;
  using enum TTemplateComponent::TReference;
  double spine = layout.Spine;  // only what lies across it depends on it
  if (spine <= 0) spine = 10 * MillimetresOf(section, "spine");
  if (spine <= 0) spine = page.Spine();
  const TCoverMeasures kept = TCoverMeasures::OfSection(section, spine);
  const TCoverTransfer transfer(kept, page);
  for (TTemplateComponent& component : layout.Components) {
    ScaleLetters(component, transfer.Factor());
    if (component.Reference == Middle) continue;
    const double left = component.Left + (component.Reference == RightHalf ? kept.SpineRight : 0);
    // The box of a text grows with its words alone, so only its middle follows the spine.
    const bool keepsSize = component.Kind == Bitmap || component.Kind == Memo || component.Kind == Text;
    const QRectF place = transfer.PlaceOf({left, component.Top, component.Width, component.Height},
                                          component.Angle / 10, keepsSize);
    component.Reference = PageEdge;
    component.Left = place.left();
    component.Top = place.top();
    component.Width = place.width();
    component.Height = place.height();
  }
}

/// Several formats may share the templates of one, in whose measures these are kept.
TXmlNode SectionOfTemplate(const TXmlDocument& project, TPageType type, const TTemplate& layout) {
  const QString product = project.Root().AttributeOr("product"),
                owner = PortalTools::GetArticleTemplate(product, project.Root().AttributeOr("article"));
  const TXmlNode shared = SectionOf(CatalogueDocuments::DefArticle(product, owner), type);
  const bool isKeptInIt = shared && MillimetresOf(shared, "width") == layout.Width &&
                          MillimetresOf(shared, "height") == layout.Height;
  return isKeptInIt ? shared : SectionOf(CatalogueArticleOf(project), type);
}

}  // namespace

TTemplate ResizeTemplate(const TXmlDocument& project, TdtpPage& page, TTemplate layout, bool fitToPage) {
  const TPageType type = PageTypeOf(page);
  const TXmlNode section = SectionOfTemplate(project, type, layout);
  const TTemplateScale scale(section, page, SpineOfPage(project, page) * 10.0);
  if (!scale.IsUsable()) {
    TDefaultLogger::GetInstance()->Warn(
        "CreativeEditorTools.ResizeTemplate",
        "The catalogue has no measures for " + TPageTypeHelper::ToString(type));
  } else if (layout.IsCustomers && IsCoverWithSpine(type)) {
    ScaleOwnCover(layout, section, TCoverMeasures::OfPage(project, page));
  } else {
    for (TTemplateComponent& component : layout.Components) scale.Apply(component, fitToPage);
  }
  return layout;
}

}  // namespace CreativeEditorTools
