#include "editors/creative/content/OwnTemplate.h"

#include "document/effects/dtpColorEffects.h"
#include "document/effects/dtpFrameEffects.h"
#include "document/effects/dtpMaskEffects.h"
#include "document/effects/dtpMasks.h"
#include "document/effects/dtpShadowEffects.h"
#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/context/SinglePages.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/ShapeQueries.h"
#include "operations/templates/CoverMeasures.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/text/Numbers.h"
#include "products/lookups/ArticleLookups.h"

#include <QDateTime>

namespace {

void SetRounded(TXmlNode node, const char* name, double value) {
  node.SetAttribute(name, QString::number(Round(value)));
}

void SetSwitch(TXmlNode node, const char* name, bool value) { node.SetAttribute(name, value ? "1" : "0"); }

template <class T>
T* EnabledEffect(const TdtpCropBitmap& box) {
  T* effect = box.EffectByClass<T>();
  return effect && effect->Enabled() ? effect : nullptr;
}

void WriteEffects(TXmlNode component, const TdtpCropBitmap& box) {
  const auto add = [&component](const char* name) { return component.ChildOrAppend("effects").Append(name); };
  if (const auto* masks = EnabledEffect<TdtpMaskEffect>(box))
    if (auto* mask = dynamic_cast<TdtpBitmapMask*>(masks->GetMasks(0)))
      add("mask").SetAttribute("filename", FileNameOf(mask->Image().GetFileName()));
  if (const auto* frame = EnabledEffect<TdtpFrameEffect>(box)) {
    TXmlNode node = add("frame");
    SetRounded(node, "width", frame->FrameWidth());
    node.SetAttribute("color", ColorToText(frame->FrameColor()));
  }
  if (const auto* shadow = EnabledEffect<TdtpShadowEffect>(box))
    add("shadow").SetAttribute("color", ColorToText(shadow->Color()));
  if (const auto* sepia = EnabledEffect<TdtpSepiaEffect>(box))
    SetRounded(add("sepia"), "depth", sepia->Depth());
}

void WriteTextLook(TXmlNode node, const TdtpPolygonText& text, double factor) {
  node.SetAttribute("font", text.FontName());
  SetRounded(node, "size", text.GetFontHeightPts() * factor);
  node.SetAttribute("color", ColorToText(text.FontColor()));
  SetSwitch(node, "bold", text.Bold());
  SetSwitch(node, "italic", text.Italic());
  SetSwitch(node, "underline", text.FontStyle().testFlag(fsUnderline));
  node.SetAttribute("alignment", text.Alignment() == taLeftJustify ? "0"
                                 : text.Alignment() == taCenter    ? "1"
                                                                   : "2");
}

/// Turns the shapes of the current page into components. Those of groups stand where they are seen.
class TComponentWriter {
 public:
  TComponentWriter(const TEditorContext& context, TPageType kind, TXmlNode section, TXmlNode components)
      : FPage(context.Page()), FSection(section), FComponents(components) {
    FHasHalves = kind == ptPrintbookCover || kind == ptPrintbookPage || kind == ptPhotobookCover ||
                 kind == ptPhotobookPage;
    if (CreativeEditorTools::IsCoverWithSpine(kind))
      MeasureCover(*context.xmlProject);
    else
      MeasurePage(kind);
    FScale = FOuter;
    if (kind == ptPrintbookSheet && context.Document.CurrentPageIndex() == 1) FShift = Tenths("width");
  }

  void SaveShapes(const TdtpShape& container) {
    for (TdtpShape* shape : ShapesOf(container))
      if (ShapeRoles::IsGroup(shape))
        SaveShapes(*shape);
      else if (shape->Tag() < FurnitureTag)
        Save(*shape);
  }

  int ImageCount = 0;

 private:
  double Tenths(const char* name) const { return FSection.AttributeOr(name).toDouble(); }

  void MeasureCover(const TXmlDocument& project) {
    const auto cover = TCoverMeasures::OfPage(project, FPage),
               kept = TCoverMeasures::OfSection(FSection, cover.Spine());
    FCover.emplace(cover, kept);
    FInner = FOuter = {FCover->Factor(), FCover->Factor()};
    FSplit = cover.SpineRight / 10;
    FKeptFront = kept.SpineRight;
  }

  void MeasurePage(TPageType kind) {
    const double width = Tenths("width"), height = Tenths("height");
    const double innerWidth = FPage.DocWidth() - FPage.GetMarginLeft() - FPage.GetMarginRight();
    const double innerHeight = FPage.DocHeight() - FPage.GetMarginTop() - FPage.GetMarginBottom();
    const auto ratio = [](double tenths, double millimetres) {
      return tenths / std::max(1.0, static_cast<double>(Round(millimetres * 10)));
    };
    if (FHasHalves || kind == ptSimplebookpage || kind == ptPrintbookSheet) {
      FInner.rx() = ratio(width - Tenths("margin_left"), innerWidth / 2);
      FOuter.rx() = 2 * width / 10 / FPage.DocWidth();
    } else {
      FInner.rx() = ratio(width - Tenths("margin_left") - Tenths("margin_right"), innerWidth);
      FOuter.rx() = ratio(width, FPage.DocWidth());
    }
    FInner.ry() = ratio(height - Tenths("margin_top") - Tenths("margin_bottom"), innerHeight);
    FOuter.ry() = ratio(height, FPage.DocHeight());
    FSplit = FPage.DocWidth() / 2;
  }

  void Save(TdtpShape& shape) {
    using namespace ShapeRoles;
    const TdtpCropBitmap* box = AsPhotoBox(&shape);
    TdtpBitmapShape* clipart = !box && shape.GetName() == "CLIPART" ? AsBitmap(&shape) : nullptr;
    const TdtpPolygonText* text = AsText(&shape);
    if (!box && !clipart && !text) return;
    TXmlNode node = FComponents.Append("component");
    const auto describe = [&](const char* type, const std::optional<QString>& file) {
      node.SetAttribute("type", type);
      node.SetAttribute("name", shape.GetName());
      if (file) node.SetAttribute("filename", *file);
    };
    if (box && shape.GetName().startsWith("BACKGROUND")) return describe("BACKGROUND", shape.Hint());
    if (box) {
      node.SetAttribute("type", "IMAGE");
      WriteEffects(node, *box);
      ++ImageCount;
    } else if (text) {
      describe(AsTextBox(&shape) ? "MEMO" : "TEXT", std::nullopt);
    } else if (const QString file = FileNameOf(clipart->Image().GetFileName());
               FileExists(ResourcesFolder() + "Cliparts/" + file)) {
      describe("BITMAP", file);
    }
    WritePlace(node, shape, text);
    SetRounded(node, "tag", clipart ? shape.Tag() : PlaceholderTag);
  }

  void WritePlace(TXmlNode node, const TdtpShape& shape, const TdtpPolygonText* text) {
    const auto [corner, angle] = CreativeEditorTools::CornerOnPage(shape, FPage);
    const QRectF place(corner, QSizeF(shape.DocWidth(), shape.DocHeight()));
    const bool isSpineTitle = text && shape.GetName() == "COVERTITLESLAVE";
    const bool isRight = FHasHalves && place.left() > FSplit, isInside = LiesInside(place);
    node.SetAttribute("reference", isSpineTitle ? "MIDDLE" : isRight ? "RIGHTHALF" : "LEFTHALF");
    if (isSpineTitle)
      node.SetAttribute("anchor", "RIGHT");
    else
      FScale = isInside ? FInner : FOuter;
    if (text) WriteTextLook(node.Append("text"), *text, (isSpineTitle ? FInner : FScale).x());
    WritePermissions(node, shape);
    if (dynamic_cast<const TdtpPolygonMemo*>(text)) SetSwitch(node, "fontsizing", text->AllowFontSizing());
    SetRounded(node, "angle", angle * 10);
    if (isSpineTitle) return SetRounded(node, "left", -text->GetFontHeightPts() * FScale.x() * 2);
    const QRectF kept = FCover ? OnCover(place, angle, isRight, text || shape.GetName() == "CLIPART")
                               : OnPage(place, isRight, isInside);
    SetRounded(node, "left", kept.left());
    SetRounded(node, "top", kept.top());
    SetRounded(node, "width", kept.width());
    SetRounded(node, "height", kept.height());
  }

  QRectF OnCover(const QRectF& place, double angle, bool isRight, bool keepsProportions) const {
    return FCover->PlaceOf({place.topLeft() * 10, place.size() * 10}, angle, keepsProportions)
        .translated(isRight ? -FKeptFront : 0, 0);
  }

  QRectF OnPage(const QRectF& place, bool isRight, bool isInside) const {
    const double x = 10 * FScale.x(), y = 10 * FScale.y();
    const double left = isRight    ? (place.left() - FSplit) * x
                        : isInside ? Tenths("margin_left") + (place.left() - FPage.GetMarginLeft()) * x
                                   : place.left() * x;
    const double top =
        isInside ? Tenths("margin_top") + (place.top() - FPage.GetMarginTop()) * y : place.top() * y;
    return {left - FShift, top, place.width() * x, place.height() * y};
  }

  void WritePermissions(TXmlNode node, const TdtpShape& shape) const {
    SetRounded(node, "opacity", shape.MasterAlpha());
    SetSwitch(node, "resize", shape.AllowResize());
    SetSwitch(node, "delete", shape.AllowDelete());
    SetSwitch(node, "move", shape.AllowMove());
    SetSwitch(node, "rotate", shape.AllowRotate());
    SetSwitch(node, "select", shape.AllowSelect() || shape.Parent() != &FPage);
    SetSwitch(node, "edit", shape.AllowEdit());
  }

  bool LiesInside(const QRectF& place) const {
    const TFloatRect margins = FPage.MarginRect();
    if (place.right() > margins.Right || place.top() < margins.Top || place.bottom() > margins.Bottom)
      return false;
    if (place.left() > FSplit) return true;
    const double middle = FPage.DocWidth() / 2;
    return place.left() >= margins.Left && !(FHasHalves && place.left() < middle && place.right() > middle);
  }

  TdtpPage& FPage;
  TXmlNode FSection, FComponents;
  QPointF FInner, FOuter;  ///< factors for what lies between the margins, and for the rest
  QPointF FScale;          ///< those of the last shape, which the spine's title takes over
  double FSplit = 0, FShift = 0;
  bool FHasHalves = false;
  std::optional<TCoverTransfer> FCover;  ///< to the measures in which the template keeps a cover
  double FKeptFront = 0;
};

}  // namespace

QString TemplateKeyOf(const TEditorContext& context) {
  return PortalTools::GetArticleTemplate(context.Product(), context.Article());
}

QString OwnTemplatesFolder(const QString& product) {
  return ResourcesFolder() + "Templates/" + product + "/Local/";
}

QString SaveTemplate(const TEditorContext& context) {
  using namespace CreativeEditorTools;
  if (context.Page().GetShapeCount() == 0) return {};
  const QString product = context.Product(), key = TemplateKeyOf(context);
  if (!IsPlainName(product) || !IsPlainName(key)) throw std::runtime_error("No folder for this product");
  const TXmlNode section = SectionOf(RequiredArticle(key.left(3), key), context.PageType());
  if (!section.HasAttribute("margin_top"))
    throw std::runtime_error("The article has no measures for this page");
  const TPageType kind = ShowsSinglePage(context) ? ptPrintbookSheet : context.PageType();

  const auto document = TXmlDocument::Create("template");
  TXmlNode root = document->Root();
  root.SetAttribute("article", key);
  root.SetAttribute("type", TPageTypeHelper::ToString(kind));
  root.SetAttribute("local", "1");
  for (const char* side : {"width", "height"}) root.SetAttribute(side, section.AttributeOr(side, "0"));
  root.SetAttribute("path", "resources\\templates\\" + product + "\\local\\");
  TComponentWriter writer(context, kind, section, root.Append("components"));
  writer.SaveShapes(context.Page());
  if (IsCoverWithSpine(kind))
    SetRounded(root, "spine", SpineOfPage(*context.xmlProject, context.Page()) * 10);
  SetRounded(root, "images", writer.ImageCount);

  const QString file = ResolvePath(OwnTemplatesFolder(product) + key + '_' +
                                   QDateTime::currentDateTime().toString("yyyyMMddhhmmsszzz") + ".xml");
  CreateFolderFor(file);
  document->SaveToFile(file);
  return file;
}
