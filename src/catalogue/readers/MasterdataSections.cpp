/*
 * Reads the sections of articles and of projects. ReadSectionType finds the reader for the type of
 * a section and returns what that one builds. The Fill functions build on each other: FillBase
 * sets what all sections have, and FillTemplate adds margins and a template for the template,
 * cover and page sections. Image sections use the base alone.
 */
#include "catalogue/model/ArticleSections.h"
#include "catalogue/readers/NodeReaders.h"
#include "foundation/core/Exceptions.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"

namespace {

void FillBase(const TProductNodeReader& reader, TXmlNode node, TDefArticleBaseSection& section) {
  section.SetTypeName(TPageTypeHelper::ParseFromString(reader.Wrapper.ReadAttributeString(node, "type")));
  section.SetDpi(reader.Wrapper.ReadAttributeInteger(node, "dpi"));
  section.SetHeight(reader.Wrapper.ReadAttributeInteger(node, "height"));
  section.SetWidth(reader.Wrapper.ReadAttributeInteger(node, "width"));
  section.SetQuantity(reader.Wrapper.ReadAttributeInteger(node, "quantity"));
}

void FillTemplate(const TProductNodeReader& reader, TXmlNode node, TDefArticleTemplateSection& section) {
  FillBase(reader, node, section);
  // New receives the kind of margin, and then all four sides are overwritten. A side that is not
  // given thus ends up as 0, whatever New has put there.
  TDefMargins margin = TDefMargins::New(reader.Wrapper.ReadAttributeString(node, "margin_type"));
  margin.Top = reader.Wrapper.ReadAttributeInteger(node, "margin_top", 0);
  margin.Bottom = reader.Wrapper.ReadAttributeInteger(node, "margin_bottom", 0);
  margin.Left = reader.Wrapper.ReadAttributeInteger(node, "margin_left", 0);
  margin.Right = reader.Wrapper.ReadAttributeInteger(node, "margin_right", 0);
  section.SetMargin(margin);
  section.SetTemplate(reader.Wrapper.ReadAttributeString(node, "template", ""));
}

/// Projects once got spines with half a tenth of a millimetre.
int ReadSpine(const TProductNodeReader& reader, TXmlNode node) {
  // Only nodes below a project are rounded: a spine of 12.4 becomes 12 there. In the catalogue,
  // and in a project where the text is no number, the value goes through the strict reading of
  // integers below.
  if (TBaseNodeReader::GetXmlPath(node).startsWith("project\\"))
    if (const auto spine = TextToFloat(node.AttributeOr("spine"))) return static_cast<int>(Round(*spine));
  return reader.Wrapper.ReadAttributeInteger(node, "spine");
}

}  // namespace

std::shared_ptr<IValue> ReadSectionType(const TProductNodeReader& reader, TXmlNode node) {
  reader.CheckNodeName(node, "section");
  const QString type = reader.Wrapper.ReadAttributeString(node, "type");
  std::shared_ptr<IDomXmlNodeReader> section;
  // Only the lookup is inside the try. The section is read after it, so that a key missing
  // somewhere within that reader is not reported as an unknown type.
  try {
    // The variants stand only under the path of the catalogue, so a section of a project is looked
    // up there as well, wherever its node is.
    section = reader.GetReader(SectionPath + '\\' + type);
  } catch (const EKeyNotFoundException&) {
    Raise(EReadException(Format("No reader registered for type %s", {type}), TSource("section")),
          TRaisedIn(QualifiedName("Read", &reader)));
  }
  return section->Read(node);
}

std::shared_ptr<IValue> ReadImageSection(const TProductNodeReader& reader, TXmlNode node) {
  auto section = std::make_shared<TDefArticleImageSection>();
  FillBase(reader, node, *section);
  // Limits that are not given are stored as 0.
  section->SetWidthMax(reader.Wrapper.ReadAttributeInteger(node, "width_max", 0));
  section->SetWidthMin(reader.Wrapper.ReadAttributeInteger(node, "width_min", 0));
  return section;
}

std::shared_ptr<IValue> ReadTemplateSection(const TProductNodeReader& reader, TXmlNode node) {
  auto section = std::make_shared<TDefArticleTemplateSection>();
  FillTemplate(reader, node, *section);
  return section;
}

std::shared_ptr<IValue> ReadCoverSection(const TProductNodeReader& reader, TXmlNode node) {
  auto section = std::make_shared<TDefArticleCoverSection>();
  FillTemplate(reader, node, *section);
  section->SetFixedSize(reader.Wrapper.ReadAttributeBool(node, "fixedsize"));
  section->SetSpine(ReadSpine(reader, node));
  return section;
}

std::shared_ptr<IValue> ReadPageSection(const TProductNodeReader& reader, TXmlNode node) {
  auto section = std::make_shared<TDefArticlePageSection>();
  FillTemplate(reader, node, *section);
  // The only thing a page adds to a template section; if absent it is empty, like the template
  // itself.
  section->SetSheetTemplate(reader.Wrapper.ReadAttributeString(node, "sheettemplate", ""));
  return section;
}
