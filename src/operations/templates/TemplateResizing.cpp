#include "document/model/dtpDocument.h"
#include "foundation/core/ILogger.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/templates/Templates.h"
#include "platform/text/Numbers.h"
#include "products/lookups/BookGeometry.h"

namespace CreativeEditorTools {

namespace {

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
    const double factor =
        !fitToPage && LiesInside(component) ? ScaleInside(component) : ScaleWhole(component);
    // A page of the template's own size is measured in single precision, and may come out a hair smaller.
    if (int& size = component.Text.Size; size > 0)
      size = std::max(1, static_cast<int>(Trunc(size * factor + 0.001)));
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
    const bool isPhoto = component.Kind == TTemplateComponent::TKind::Image;
    if (isPhoto && component.Reference == TReference::RightHalf) {
      component.Reference = TReference::LeftHalf;
      component.Left += FHalves * FWidth / 2 + FSpine;
    }
    const double x = FPageWidth / (FHalves * FWidth + (isPhoto ? FSpine : 0)), y = FPageHeight / FHeight;
    component.Left *= x;
    component.Width *= x;
    component.Top *= y;
    component.Height *= y;
    return std::min(x, y);
  }

  const bool FIsCover;
  const double FHalves, FWidth, FHeight, FSpine, FLeft, FTop, FInnerWidth, FInnerHeight;
  const double FPageSpine, FPageWidth, FPageHeight, FPageLeft, FPageTop, FPageInnerWidth, FPageInnerHeight;
};

/// In millimetres.
float SpineOfPage(const TXmlDocument& project, TdtpPage& page) {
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

}  // namespace

TTemplate ResizeTemplate(const TXmlDocument& project, TdtpPage& page, TTemplate layout, bool fitToPage) {
  const TPageType type = PageTypeOf(page);
  const TTemplateScale scale(SectionOf(CatalogueArticleOf(project), type), page,
                             SpineOfPage(project, page) * 10.0);
  if (!scale.IsUsable()) {
    TDefaultLogger::GetInstance()->Warn(
        "CreativeEditorTools.ResizeTemplate",
        "The catalogue has no measures for " + TPageTypeHelper::ToString(type));
    return layout;
  }
  for (TTemplateComponent& component : layout.Components) scale.Apply(component, fitToPage);
  return layout;
}

}  // namespace CreativeEditorTools
