/*
 * Turns the additives of an article, and their items, into model objects. ReadAdditive chooses a
 * variant by the id, lets the reader of that variant build the object with its items, and then
 * sets the attributes that both variants share. The variant readers look at the first item to find
 * the word that selects one item reader for the whole list. The item readers create the object of
 * their own class and leave the common attributes to the Fill functions.
 */
#include "catalogue/model/Additives.h"
#include "catalogue/readers/NodeReaders.h"
#include "foundation/core/Exceptions.h"

namespace {

void FillPageItem(const TProductNodeReader& reader, TXmlNode node, TDefPageAdditiveItem& item) {
  item.SetId(reader.Wrapper.ReadAttributeString(node, "id"));
  item.SetMaxFontSize(reader.Wrapper.ReadAttributeInteger(node, "maxfontsize"));
  item.SetSpine(reader.Wrapper.ReadAttributeInteger(node, "spine"));
  // A missing cover width becomes -1, which keeps it apart from a width of 0.
  item.SetCoverWidth(reader.Wrapper.ReadAttributeInteger(node, "coverwidth", -1));
}

void FillMiscItem(const TProductNodeReader& reader, TXmlNode node, TDefMiscAdditiveItem& item) {
  item.SetId(reader.Wrapper.ReadAttributeString(node, "id"));
  item.SetActive(reader.Wrapper.ReadAttributeBool(node, "active", true));
}

void FillColorItem(const TProductNodeReader& reader, TXmlNode node, TDefColorAdditiveItem& item) {
  FillMiscItem(reader, node, item);
  item.SetColor(reader.Wrapper.ReadAttributeString(node, "color"));
}

/// The first item says what kind all of them are.
QString GetItemTypeName(const TProductNodeReader& reader, TXmlNode additive) {
  const TXmlNode first = additive.FirstChild();
  if (first.HasAttribute("image")) return "IMAGE";
  // Must be tested before "color", because font colour items carry both attributes:
  // ReadFontColorItem reads "color" too, through FillColorItem. The other way round, an item with
  // color and fontcolor would be taken for COLOR and its font colour would be lost.
  if (first.HasAttribute("fontcolor")) return "FONTCOLOR";
  if (first.HasAttribute("color")) return "COLOR";
  // Reached when the first item has none of the three attributes. There is no general kind to fall
  // back on, so the additive cannot be read.
  Raise(EReadException("Unknown additive item type", TSource(additive.Name())),
        TRaisedIn(QualifiedName("GetItemTypeName", &reader)));
}

}  // namespace

std::shared_ptr<IValue> ReadAdditive(const TProductNodeReader& reader, TXmlNode node) {
  const QString id = reader.Wrapper.ReadAttributeString(node, "id");
  const QString kind = id == "PAGES" ? "PAGES" : "MISC";
  // The variant reader creates the object and adds the items; the calls below complete that same
  // object. The id PAGES leads to the path ending in \PAGES, any other id to the one ending in
  // \MISC, so a new id needs no new reader.
  const auto additive = reader.ReadNodeAs<TDefAdditive>(AdditivePath + '\\' + kind, node);
  additive->SetId(id);
  additive->SetTyp(reader.Wrapper.ReadAttributeString(node, "type"));
  additive->SetDefaultValue(reader.Wrapper.ReadAttributeString(node, "default"));
  // The attribute that holds the text is named after the language. A language without a text gives
  // an empty description, not an error.
  additive->SetDescription(reader.Wrapper.ReadAttributeString(node, reader.LanguageId, ""));
  return additive;
}

std::shared_ptr<IValue> ReadPageAdditive(const TProductNodeReader& reader, TXmlNode node) {
  auto additive = std::make_shared<TDefPageAdditive>();
  additive->SetMin(reader.Wrapper.ReadAttributeInteger(node, "min"));
  additive->SetMax(reader.Wrapper.ReadAttributeInteger(node, "max"));
  const TXmlNode first = node.FirstChild();
  // Both margins must be on the first item. If it has margin_left alone, the whole list is read as
  // PAGE and no margins are read; if it has both, ReadPageMarginItem asks for both on each later
  // item as well.
  const bool hasMargins = first.HasAttribute("margin_left") && first.HasAttribute("margin_right");
  reader.ReadList<TDefPageAdditiveItem>(
      node, "item", [&](const auto& item) { additive->AddItem(item); }, hasMargins ? "PAGEMARGIN" : "PAGE");
  return additive;
}

std::shared_ptr<IValue> ReadMiscAdditive(const TProductNodeReader& reader, TXmlNode node) {
  auto additive = std::make_shared<TDefMiscAdditive>();
  additive->SetKind(reader.Wrapper.ReadAttributeString(node, "kind", ""));
  additive->SetDialog(reader.Wrapper.ReadAttributeBool(node, "dialog", false));
  // Comes before the list is read, since GetItemTypeName judges the kind by the first child and
  // needs one to look at.
  reader.CheckChildNodesExists(node, "item");
  reader.ReadList<TDefMiscAdditiveItem>(
      node, "item", [&](const auto& item) { additive->AddItem(item); }, GetItemTypeName(reader, node));
  return additive;
}

std::shared_ptr<IValue> ReadPageItem(const TProductNodeReader& reader, TXmlNode node) {
  auto item = std::make_shared<TDefPageAdditiveItem>();
  FillPageItem(reader, node, *item);
  return item;
}

std::shared_ptr<IValue> ReadPageMarginItem(const TProductNodeReader& reader, TXmlNode node) {
  auto item = std::make_shared<TDefPageMarginAdditiveItem>();
  FillPageItem(reader, node, *item);
  item->SetMarginLeft(reader.Wrapper.ReadAttributeInteger(node, "margin_left"));
  item->SetMarginRight(reader.Wrapper.ReadAttributeInteger(node, "margin_right"));
  return item;
}

std::shared_ptr<IValue> ReadColorItem(const TProductNodeReader& reader, TXmlNode node) {
  auto item = std::make_shared<TDefColorAdditiveItem>();
  FillColorItem(reader, node, *item);
  return item;
}

std::shared_ptr<IValue> ReadFontColorItem(const TProductNodeReader& reader, TXmlNode node) {
  auto item = std::make_shared<TDefFontColorAdditiveItem>();
  FillColorItem(reader, node, *item);
  item->SetFontColor(reader.Wrapper.ReadAttributeString(node, "fontcolor"));
  return item;
}

std::shared_ptr<IValue> ReadImageItem(const TProductNodeReader& reader, TXmlNode node) {
  auto item = std::make_shared<TDefImageAdditiveItem>();
  FillMiscItem(reader, node, *item);
  item->SetImageFilename(reader.Wrapper.ReadAttributeString(node, "image"));
  item->SetDescription(reader.Wrapper.ReadAttributeString(node, reader.LanguageId, ""));
  return item;
}
