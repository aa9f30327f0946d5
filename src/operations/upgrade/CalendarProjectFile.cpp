/*
 * Rebuilds the project tree of a calendar in place from a catalogue article. Components and
 * sections are thrown away and written anew, so nothing that the project held in them survives.
 * The steps run on the same root, and the version is written last. If a section is of the wrong
 * type, the exception therefore leaves a tree that is partly rewritten but does not yet have its
 * new version number.
 */
#include "operations/upgrade/CalendarProjectFile.h"

#include "foundation/xml/DomXmlWrapper.h"
#include "platform/text/Format.h"
#include "projects/model/ProjectTypes.h"

namespace {
// Does nothing when there is no such child.
void RemoveChildNamed(TXmlNode root, const char* name) {
  if (const TXmlNode child = root.Find(name)) root.Remove(child);
}

// The old node is spelled "calender" and the new one "calendar"; they are different nodes, and the
// months of the old one are dropped. A start of -1 and empty holiday fields stand for choices not
// yet made.
void AdaptPrjCalendarNodes(TXmlNode root) {
  root.RemoveAttribute("startdate");
  RemoveChildNamed(root, "holiday");
  RemoveChildNamed(root, "calender");
  TXmlNode calendar = root.FindOrAppend("calendar");
  calendar.SetAttribute("startyear", "-1");
  calendar.SetAttribute("startmonth", "-1");
  calendar.SetAttribute("holidaycountry", "");
  calendar.SetAttribute("holidayregion", "");
}

// Writes one node per catalogue component, in catalogue order. The "index" attribute holds the
// component's page index, not its position in this loop.
void AdaptPrjComponents(TXmlNode root, const TDefDesignArticle& article) {
  const TDomXmlWrapper xml;
  RemoveChildNamed(root, "components");
  TXmlNode components = root.Append("components");
  for (int index = 0; index < article.GetComponentCount(); ++index) {
    const TDefArticleComponent& component = *article.GetComponent(index);
    TXmlNode node = components.Append("component");
    node.SetAttribute("type", component.GetTyp());
    node.SetAttribute("name", component.GetName());
    node.SetAttribute("owner", component.GetOwner());
    node.SetAttribute("index", component.GetPageIndex());
    node.SetAttribute("reference", component.GetReference());
    xml.WriteAttributeInteger(node, "height", component.GetHeight());
    xml.WriteAttributeInteger(node, "width", component.GetWidth());
    xml.WriteAttributeInteger(node, "x", component.GetX());
    xml.WriteAttributeInteger(node, "y", component.GetY());
    node.SetAttribute("image", component.GetImageFilename());
    xml.WriteAttributeBool(node, "printable", component.GetPrintable());
  }
}

void AdaptPrjSections(TXmlNode root, const TDefDesignArticle& article) {
  const TDomXmlWrapper xml;
  RemoveChildNamed(root, "sections");
  TXmlNode sections = root.Append("sections");
  for (const auto& any : article.GetSections()) {
    const QString type = TPageTypeHelper::ToString(any->GetTypeName());
    // The article hands out its sections by a general type, while size, margins, resolution and
    // template are read from TDefArticleTemplateSection. A section of another type raises instead
    // of being skipped, as the project would otherwise lack it unnoticed.
    const auto* section = dynamic_cast<const TDefArticleTemplateSection*>(any.get());
    if (!section)
      Raise(EWrongSectionType(
          Format("Section with page-type %s does not support IDefArticleTemplateSection", {type}),
          TSource(type)));
    const TDefMargins margins = section->GetMargin();
    TXmlNode node = sections.Append("section");
    node.SetAttribute("type", type);
    xml.WriteAttributeInteger(node, "quantity", section->GetQuantity());
    xml.WriteAttributeInteger(node, "height", section->GetHeight());
    xml.WriteAttributeInteger(node, "width", section->GetWidth());
    node.SetAttribute("margin_type", margins.TypeName);
    xml.WriteAttributeInteger(node, "margin_top", margins.Top);
    xml.WriteAttributeInteger(node, "margin_bottom", margins.Bottom);
    xml.WriteAttributeInteger(node, "margin_left", margins.Left);
    xml.WriteAttributeInteger(node, "margin_right", margins.Right);
    xml.WriteAttributeInteger(node, "dpi", section->GetDpi());
    node.SetAttribute("template", section->GetTemplate());
  }
}

// Sets the surface by article number: CAL000001 to CAL000005 and CAL000008 get "GLO", and
// CAL000006, CAL000007 and CAL000009 to CAL000012 get "DIG". The number is compared in capitals,
// so "cal000006" counts too. For other articles it returns before an "additives" node is created.
void AddPrjAdditives(TXmlNode root) {
  static const QStringList Glossy = {"CAL000001", "CAL000002", "CAL000003",
                                     "CAL000004", "CAL000005", "CAL000008"},
                           Digital = {"CAL000006", "CAL000007", "CAL000009",
                                      "CAL000010", "CAL000011", "CAL000012"};
  const TDomXmlWrapper xml;
  const QString article = xml.ReadAttributeString(root, "article").toUpper();
  if (!Glossy.contains(article) && !Digital.contains(article)) return;
  TXmlNode additives = root.FindOrAppend("additives");
  TXmlNode surface = xml.NodeByAttributeValue(additives, "additive", "id", "SURFACE");
  // An existing SURFACE entry is reused and its value overwritten, so that the project does not
  // get two.
  if (!surface) surface = additives.Append("additive");
  surface.SetAttribute("id", "SURFACE");
  surface.SetAttribute("value", Glossy.contains(article) ? "GLO" : "DIG");
}
}  // namespace

void AdaptCalendarPrjFile(TXmlNode root, const TDefDesignArticle& article) {
  AdaptPrjCalendarNodes(root);
  root.FindOrAppend("design").SetAttribute("name", "");
  AdaptPrjComponents(root, article);
  AdaptPrjSections(root, article);
  AddPrjAdditives(root);
  // Must stay last: it marks the file as converted, which holds only once the steps above have
  // succeeded.
  root.SetAttribute("version", "3");
}
