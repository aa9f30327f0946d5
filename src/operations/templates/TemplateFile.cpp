#include "operations/templates/TemplateFile.h"

#include "foundation/core/Exceptions.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/text/Numbers.h"
#include "products/lookups/CatalogueDocuments.h"

#include <cmath>

namespace {

/// Nothing when it is missing or empty. Raises EConversionError, also for what no page could hold.
std::optional<double> TemplateNumber(TXmlNode node, const char* attribute) {
  const QString text = node.AttributeOr(attribute);
  if (text.isEmpty()) return {};
  const std::optional<double> number = TextToFloat(text);
  if (!number || !(std::abs(*number) < 1e6))
    Raise(EConversionError::CreateTypeConversion(text, TTypeText("number")));
  return number;
}

int TemplateInteger(TXmlNode node, const char* attribute, int missing = 0) {
  return static_cast<int>(TemplateNumber(node, attribute).value_or(missing));
}

bool IsSwitchedOn(TXmlNode node, const char* attribute) { return node.AttributeIs(attribute, "1"); }

TColor TemplateColor(TXmlNode node) { return TextToColor(node.AttributeOr("color")).value_or(TColor()); }

void ReadPlace(TXmlNode node, TTemplateComponent& component) {
  using enum TTemplateComponent::TReference;
  const QString reference = node.AttributeOr("reference"), anchor = node.AttributeOr("anchor");
  component.Reference = reference == "LEFTHALF"    ? LeftHalf
                        : reference == "RIGHTHALF" ? RightHalf
                        : reference == "MIDDLE"    ? Middle
                                                   : PageEdge;
  const bool isAuto = node.AttributeIs("width", "AUTO");
  component.IsAsWideAsPage = isAuto && component.Reference != Middle;
  component.Left = TemplateNumber(node, "left").value_or(0);
  component.Top = TemplateNumber(node, "top").value_or(0);
  component.Width = isAuto ? 0 : TemplateNumber(node, "width").value_or(0);
  component.Height = TemplateNumber(node, "height").value_or(0);
  component.Angle = TemplateNumber(node, "angle").value_or(0);
  for (const auto& [word, lock] :
       {std::pair{"RIGHT", saRightLock}, {"LEFT", saLeftLock}, {"TOP", saTopLock}, {"BOTTOM", saBottomLock}})
    component.Anchors.setFlag(lock, anchor.contains(word));
}

void ReadEffects(TXmlNode effects, TTemplateComponent& component) {
  component.Mask = effects.Child("mask").AttributeOr("filename");
  if (const TXmlNode frame = effects.Child("frame"))
    component.Frame = {TemplateInteger(frame, "width", 1), TemplateColor(frame)};
  if (const TXmlNode shadow = effects.Child("shadow")) component.Shadow = TemplateColor(shadow);
  if (const TXmlNode sepia = effects.Child("sepia")) component.SepiaDepth = TemplateInteger(sepia, "depth");
}

std::optional<TTemplateComponent> ReadComponent(TXmlNode node) {
  using enum TTemplateComponent::TKind;
  static const std::map<QString, TTemplateComponent::TKind> kinds = {
      {"BACKGROUND", Background}, {"BITMAP", Bitmap}, {"CLIPART", Clipart},
      {"IMAGE", Image},           {"MEMO", Memo},     {"TEXT", Text}};
  const auto kind = kinds.find(node.AttributeOr("type"));
  if (kind == kinds.end()) return {};
  TTemplateComponent component{
      .Kind = kind->second, .FileName = node.AttributeOr("filename"), .Name = node.AttributeOr("name")};
  if (component.Kind == Background) return component;
  ReadPlace(node, component);
  component.Opacity = std::clamp(TemplateInteger(node, "opacity"), 0, 255);
  component.Permissions = TShapePermissions::Read(node);
  if (const auto tag = TemplateNumber(node, "tag")) component.Tag = static_cast<int>(*tag);
  if (component.Kind == Image) ReadEffects(node.Child("effects"), component);
  if (component.Kind == Memo || component.Kind == Text) {
    if (!node.Child("text")) return {};
    component.Text = TTextLook::Read(node.Child("text"));
    component.AllowsFontSizing = IsSwitchedOn(node, "fontsizing");
  }
  return component;
}

TTemplate ReadTemplate(TXmlNode components, const QString& path) {
  TTemplate layout{path};
  for (const TXmlNode node : components) try {
      if (auto component = ReadComponent(node)) layout.Components.push_back(std::move(*component));
    } catch (const EConversionError& error) {
      LogExceptAction("TTemplateFile", "ReadTemplate", error, eaRemoved, "Component skipped", llWarn);
    }
  return layout;
}

TXmlNode ChildWith(TXmlNode parent, const char* name, const char* attribute, const QString& value) {
  return CatalogueDocuments::Xml().NodeByAttributeValue(parent, name, attribute, value);
}

}  // namespace

TShapePermissions TShapePermissions::Read(TXmlNode component) {
  const auto is = [component](const char* name) { return IsSwitchedOn(component, name); };
  return {is("resize"), is("delete"), is("move"), is("rotate"), is("select"), is("edit")};
}

void TShapePermissions::ApplyTo(TdtpShape& shape) const {
  shape.SetAllowResize(Resize);
  shape.SetAllowDelete(Delete);
  shape.SetAllowMove(Move);
  shape.SetAllowRotate(Rotate);
  shape.SetAllowSelect(Select);
  shape.SetAllowEdit(Edit);
}

TTextLook TTextLook::Read(TXmlNode text) {
  TTextLook look{.Font = text.AttributeOr("font"),
                 .Color = TemplateColor(text),
                 .Size = TemplateInteger(text, "size"),
                 .Alignment = ReadAlignment(text),
                 .AutoSize = IsSwitchedOn(text, "autosize"),
                 .Wrap = text.AttributeOr("wrap", "1") == "1",
                 .Text = text.AttributeOr(CatalogueDocuments::Settings().GetLanguageId(),
                                          CreativeEditorTools::PlaceholderText)};
  look.Style.setFlag(fsBold, IsSwitchedOn(text, "bold"));
  look.Style.setFlag(fsItalic, IsSwitchedOn(text, "italic"));
  look.Style.setFlag(fsUnderline, IsSwitchedOn(text, "underline"));
  return look;
}

std::optional<TAlignment> TTextLook::ReadAlignment(TXmlNode node) {
  const QString number = node.AttributeOr("alignment");
  if (number == "0") return taLeftJustify;
  if (number == "1") return taCenter;
  if (number == "2") return taRightJustify;
  return {};
}

void TTextLook::ApplyTo(TdtpTextBaseShape& shape) const {
  if (!Font.isEmpty()) shape.SetFontName(Font);
  shape.SetFontColor(Color);
  if (Size > 0) shape.SetFontHeightPts(static_cast<float>(Size));
  shape.SetFontStyle(Style);
  if (Alignment) shape.SetAlignment(*Alignment);
}

TTemplateFile::TTemplateFile(const QString& file) : FDocument(TXmlDocument::FromFile(file)) {}

bool TTemplateFile::IsPackage() const { return Root().AttributeIs("type", "PACKAGE"); }

TTemplate TTemplateFile::ForPage(const QString& pageTypeName, int pageIndex, int pageCount) const {
  const TXmlNode chosen =
      Root().HasName("template") ? Root() : ChildWith(Root(), "template", "type", pageTypeName);
  if (!chosen.AttributeIs("type", "PACKAGE")) {
    TTemplate layout = ReadTemplate(chosen.Child("components"), chosen.AttributeOr("path"));
    layout.IsCustomers = chosen.AttributeIs("local", "1");
    layout.Width = CreativeEditorTools::MillimetresOf(chosen, "width");
    layout.Height = CreativeEditorTools::MillimetresOf(chosen, "height");
    layout.Spine = 10 * CreativeEditorTools::MillimetresOf(chosen, "spine");
    return layout;
  }
  if (pageIndex != 0 && pageIndex != pageCount - 1) return {};
  const TXmlNode part = ChildWith(chosen, "components", "index", pageIndex == 0 ? "FIRST" : "LAST");
  return ReadTemplate(part, part.AttributeOr("path"));
}

std::vector<std::pair<bool, TTemplate>> TTemplateFile::PackageParts() const {
  std::vector<std::pair<bool, TTemplate>> parts;
  for (const TXmlNode part : Root())
    if (const bool isFirst = part.AttributeIs("index", "FIRST"); isFirst || part.AttributeIs("index", "LAST"))
      parts.emplace_back(isFirst, ReadTemplate(part, part.AttributeOr("path")));
  return parts;
}
