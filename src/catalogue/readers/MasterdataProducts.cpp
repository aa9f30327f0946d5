/*
 * Reads the products of the master data. ReadMasterdata passes ReadProduct on as the function for
 * a single product; that one picks the print or design variant by the module, sets the common
 * attributes and adds the articles. The variant readers fill the lists that only their kind has:
 * aspect ratios and surfaces for print, hints and groups for design. A group combines several sets
 * of choices with mappings that lead from one choice in each set to an article.
 */
#include "catalogue/model/DefProduct.h"
#include "catalogue/readers/NodeReaders.h"

namespace {

std::shared_ptr<TDefProduct> ReadProduct(const TProductNodeReader& reader, TXmlNode node) {
  const TDomXmlWrapper& wrapper = reader.Wrapper;
  const QString module = wrapper.ReadAttributeString(node, "module");
  // PRINT is the only module with a variant of its own; all others are read as DESIGN. The product
  // still keeps the module as it was written, so they can be told apart later.
  const QString kind = module == "PRINT" ? "PRINT" : "DESIGN";
  // The object comes back with the lists of its variant already filled; what follows completes it.
  // The path must match one that RegisterMasterdataNodeReader registers.
  auto product = reader.ReadNodeAs<TDefProduct>(R"(masterdata\products\product\)" + kind, node);
  product->SetId(StrToProductGroup(wrapper.ReadAttributeString(node, "id")));
  product->SetEnabled(wrapper.ReadAttributeBool(node, "enabled"));
  product->SetGroup(wrapper.ReadAttributeString(node, "group"));
  product->SetVat(wrapper.ReadAttributeString(node, "vat"));
  product->SetModule(module);
  // Each article passes through ReadArticleType, which stands under this path and decides on the
  // class that is added.
  reader.ReadList<TDefArticle>(node.Child("articles"), "article",
                               [&](const auto& article) { product->AddArticle(article); });
  return product;
}

}  // namespace

std::shared_ptr<IValue> ReadMasterdata(const TProductNodeReader& reader, TXmlNode root) {
  return reader.ReadProducts<TDefProductList>(root, ReadProduct);
}

std::shared_ptr<IValue> ReadPrintProduct(const TProductNodeReader& reader, TXmlNode node) {
  auto product = std::make_shared<TDefPrintProduct>();
  reader.ReadList<TDefAspectRatio>(node.Child("aspectratios"), "aspectratio",
                                   [&](const auto& ratio) { product->AddDefAspectRatio(*ratio); });
  reader.ReadList<TDefProductSurface>(node.Child("surfaces"), "surface",
                                      [&](const auto& surface) { product->AddDefProductSurface(*surface); });
  return product;
}

std::shared_ptr<IValue> ReadDesignProduct(const TProductNodeReader& reader, TXmlNode node) {
  auto product = std::make_shared<TDefDesignProduct>();
  // Hints and groups may both be absent, and the product then simply has none. The lists of
  // ReadPrintProduct are read without such a test.
  if (const TXmlNode hints = node.Child("hints"))
    reader.ReadList<TDefProductHint>(hints, "hint",
                                     [&](const auto& hint) { product->AddDefProductHint(*hint); });
  if (const TXmlNode groups = node.Child("groups"))
    reader.ReadList<TDefGroup>(groups, "group", [&](const auto& group) { product->AddDefGroups(*group); });
  return product;
}

std::shared_ptr<IValue> ReadAspectRatio(const TProductNodeReader& reader, TXmlNode node) {
  auto ratio = std::make_shared<TDefAspectRatio>();
  ratio->SetId(reader.Wrapper.ReadAttributeString(node, "id"));
  // No default is given for the text, unlike the description in ReadAdditive, which may be empty.
  // The same holds for surfaces, groups of items and their items.
  ratio->SetDescription(reader.Wrapper.ReadAttributeString(node, reader.LanguageId));
  return ratio;
}

std::shared_ptr<IValue> ReadSurface(const TProductNodeReader& reader, TXmlNode node) {
  auto surface = std::make_shared<TDefProductSurface>();
  surface->SetId(reader.Wrapper.ReadAttributeString(node, "id"));
  surface->SetForeign(reader.Wrapper.ReadAttributeString(node, "foreign"));
  surface->SetDescription(reader.Wrapper.ReadAttributeString(node, reader.LanguageId));
  return surface;
}

std::shared_ptr<IValue> ReadHint(const TProductNodeReader& reader, TXmlNode node) {
  auto hint = std::make_shared<TDefProductHint>();
  hint->SetId(reader.Wrapper.ReadAttributeString(node, "id"));
  hint->SetFilename(reader.Wrapper.ReadAttributeString(node, "file"));
  return hint;
}

std::shared_ptr<IValue> ReadGroup(const TProductNodeReader& reader, TXmlNode node) {
  auto group = std::make_shared<TDefGroup>();
  group->SetId(reader.Wrapper.ReadAttributeString(node, "id"));
  // The keys of the mappings are built from these elements, so a group without any would have
  // nothing to choose by.
  reader.CheckChildNodesExists(node, "items");
  // The "items" elements stand directly in the group, next to "mappings", so children with other
  // names are skipped and not treated as errors.
  for (const TXmlNode child : node)
    if (child.HasName("items")) group->AddDefGroupItems(*reader.ReadNode<TDefGroupItems>(child));
  // Needs the complete set of items from the loop above, since their keys, in lower case, are the
  // names of the attributes to read. With the keys SIZE and COLOR in this order, a mapping with
  // size="A4", color="RED" and article="X1" stores X1 under "A4;RED". The order comes from the
  // group, not from the attributes, and whoever looks up an article must join the choices in the
  // same order with the same separator.
  reader.ForEach(node.Child("mappings"), "mapping", [&](TXmlNode mapping) {
    QStringList chosen;
    for (const QString& question : group->GetDefGroupItemsKeysOrdered())
      chosen.append(reader.Wrapper.ReadAttributeString(mapping, question.toLower()));
    group->AddArticleMapping(chosen.join(';'), reader.Wrapper.ReadAttributeString(mapping, "article"));
  });
  return group;
}

std::shared_ptr<IValue> ReadGroupItems(const TProductNodeReader& reader, TXmlNode node) {
  auto items = std::make_shared<TDefGroupItems>();
  items->SetId(reader.Wrapper.ReadAttributeString(node, "id"));
  items->SetDescription(reader.Wrapper.ReadAttributeString(node, reader.LanguageId));
  // The items are found under the path of the group's "items" element, where ReadGroupItem is
  // registered.
  reader.ReadList<TDefGroupItem>(node, "item", [&](const auto& item) { items->AddDefGroupItem(*item); });
  return items;
}

std::shared_ptr<IValue> ReadGroupItem(const TProductNodeReader& reader, TXmlNode node) {
  auto item = std::make_shared<TDefGroupItem>();
  item->SetId(reader.Wrapper.ReadAttributeString(node, "id"));
  item->SetDescription(reader.Wrapper.ReadAttributeString(node, reader.LanguageId));
  item->SetImageFilename(reader.Wrapper.ReadAttributeString(node, "image"));
  return item;
}
