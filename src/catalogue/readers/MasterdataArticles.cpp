/*
 * Reads articles in two stages. ReadArticleType derives the kind from the action, has the reader
 * of that kind build the object and then sets what all kinds share. Print and design articles both
 * get their hint, sections and minimum resolution from FillInternal. Design articles also collect
 * many optional parts through the readers registered for them, and end with a check that the
 * layout settings fit the sections.
 */
#include "catalogue/model/Articles.h"
#include "catalogue/readers/NodeReaders.h"
#include "catalogue/readers/VariantKeys.h"
#include "platform/text/Format.h"

namespace {

void FillInternal(const TProductNodeReader& reader, TXmlNode node, TDefInternalArticle& article) {
  article.SetHint(reader.Wrapper.ReadAttributeString(node.Child("hint"), reader.LanguageId, ""));
  if (const TXmlNode sections = node.Child("sections"))
    reader.ReadList<TDefArticleBaseSection>(sections, "section",
                                            [&](const auto& section) { article.AddSection(section); });
  // Without the attribute the article gets a minimum of 150.
  article.SetMinDpi(reader.Wrapper.ReadAttributeInteger(node, "mindpi", 150));
}

// The first mapping decides the names of the keys, which the article receives as sub-keys and
// which are used to read all the mappings. A later mapping must therefore follow the first one. A
// missing "foreign" and an empty one are treated alike.
void ReadForeignMappings(const TProductNodeReader& reader, TXmlNode mappings, TDefDesignArticle& article) {
  TVariantKeys keys(mappings.FirstChild(), "foreign");
  for (const QString& name : keys.Names()) article.AddSubKey(name);
  reader.ForEach(mappings, "mapping", [&](TXmlNode mapping) {
    const auto [key, foreign] = keys.Read(mapping);
    if (!foreign || !*foreign) reader.Wrapper.ReadAttributeString(mapping, "foreign");  // says what is wrong
    article.AddForeignMapping(key, foreign);
  });
}

void ReadUpselling(const TProductNodeReader& reader, TXmlNode node, TDefDesignArticle& article) {
  article.SetUpsellingTitle(reader.Wrapper.ReadAttributeString(node, reader.LanguageId, ""));
  reader.ReadList<TDefArticleUpselling>(node, "item", [&](const auto& item) { article.AddUpselling(*item); });
}

/// The automatic layout must know every kind of page that it may be asked to fill.
void ProofVeririZadudeConfigKeys(const TDefDesignArticle& article, const QString& articleId) {
  // A layout that is switched off needs no settings. Otherwise the first section whose type has
  // none raises, with its type and the article's id in the message. Settings for a type that no
  // section has are accepted.
  if (!article.GetVeririZadude()->GetEnabled()) return;
  for (const auto& section : article.GetSections())
    if (!article.GetVeririZadude()->HasConfigKey(section->GetTypeName()))
      Raise(EInvalidReferenceData(Format(
                "Veririzadude-config is missing for article-section of type \"%s\". Article-ID: \"%s\"",
                {TPageTypeHelper::ToString(section->GetTypeName()), articleId})),
            TRaisedIn("TDefDesignArticleReader.ProofVeririZadudeConfigKeys"));
}

}  // namespace

std::shared_ptr<IValue> ReadArticleType(const TProductNodeReader& reader, TXmlNode node) {
  // Kept optional, since a missing attribute and an empty one lead to different kinds. LINK gives
  // EXTERNAL, and any other word gives DESIGN, so a new action becomes a design article unless it
  // is handled here.
  const auto action = node.Attribute("action");
  // An empty action is one: only its absence makes a print.
  const QString kind = !action ? "PRINT" : *action == "LINK" ? "EXTERNAL" : "DESIGN";
  // The variant reader runs to its end before the id and the other common attributes are set, so
  // it cannot ask its article for them and has to take them from the node.
  const auto article = reader.ReadNodeAs<TDefArticle>(ArticlePath + '\\' + kind, node);
  article->SetId(reader.Wrapper.ReadAttributeString(node, "id"));
  // Missing and empty are parsed alike here; from now on only the class of the article tells them
  // apart.
  article->SetAction(TArticleActionHelper::Parse(action.value_or("")));
  article->SetEnabled(reader.Wrapper.ReadAttributeBool(node, "enabled", true));
  article->SetForeign(reader.Wrapper.ReadAttributeString(node, "foreign", ""));
  article->SetOption(reader.Wrapper.ReadAttributeString(node, "option", ""));
  return article;
}

std::shared_ptr<IValue> ReadExternalArticle(const TProductNodeReader& reader, TXmlNode node) {
  auto article = std::make_shared<TDefExternalArticle>();
  article->SetLink(reader.Wrapper.ReadAttributeString(node, "link"));
  return article;
}

std::shared_ptr<IValue> ReadPrintArticle(const TProductNodeReader& reader, TXmlNode node) {
  auto article = std::make_shared<TDefPrintArticle>();
  FillInternal(reader, node, *article);
  reader.ForEach(node.Child("surfaces"), "surface", [&](TXmlNode surface) {
    // Only the ids are kept; ReadSurface reads the description and the foreign name at the
    // product.
    article->AddSurface(reader.Wrapper.ReadAttributeString(surface, "id"));
  });
  return article;
}

std::shared_ptr<IValue> ReadDesignArticle(const TProductNodeReader& reader, TXmlNode node) {
  auto article = std::make_shared<TDefDesignArticle>();
  FillInternal(reader, node, *article);
  article->SetDescribable(reader.Wrapper.ReadAttributeBool(node, "describable", false));
  article->SetEditorFrameVisible(reader.Wrapper.ReadAttributeBool(node, "editorframe", false));
  // Parts like this one are set only if their element exists; without it the article keeps what
  // its construction gave it.
  if (const TXmlNode preview = node.Child("preview"))
    article->SetPreview(reader.ReadNode<TDefArticlePreview>(preview));
  if (const TXmlNode additives = node.Child("additives")) {
    reader.ReadList<TDefAdditive>(additives, "additive",
                                  [&](const auto& additive) { article->AddAdditive(additive); });
    // Mappings are read only together with additives. An article that has mappings but no
    // additives element gets none of them.
    ReadForeignMappings(reader, node.Child("mappings"), *article);
  }
  if (const TXmlNode group = node.Child("group")) article->SetGroup(reader.ReadNode<TDefArticleGroup>(group));
  if (const TXmlNode upselling = node.Child("upselling")) ReadUpselling(reader, upselling, *article);
  if (const TXmlNode components = node.Child("components"))
    reader.ReadList<TDefArticleComponent>(components, "component",
                                          [&](const auto& component) { article->AddComponent(component); });
  if (const TXmlNode crossselling = node.Child("crossselling"))
    article->SetCrossselling(reader.ReadNode<TDefArticleCrossselling>(crossselling));
  const TXmlNode layout = node.Child("veririzadude");
  // A missing element gives a default object instead of null. ProofVeririZadudeConfigKeys relies
  // on this, as it uses the layout without testing the pointer. The design service below is
  // handled in the same way.
  article->SetVeririZadude(layout ? reader.ReadNode<TDefArticleVeririZadude>(layout)
                                  : std::make_shared<TDefArticleVeririZadude>());
  const TXmlNode designService = node.Child("designservice");
  article->SetDesignService(designService ? reader.ReadNode<TDefArticleDesignService>(designService)
                                          : std::make_shared<TDefArticleDesignService>());
  // Has to come last, because it compares the sections from FillInternal with the layout set just
  // above. The id comes from the node, as the article does not have it yet.
  ProofVeririZadudeConfigKeys(*article, node.AttributeOr("id"));
  return article;
}
