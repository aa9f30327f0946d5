/*
 * Reads an article by first choosing a reader for its product group and then adding the id and
 * group itself. Paged articles are gathered from additives, components, sections and
 * crosssellings. Sections and components come from the catalogue's readers and travel inside a
 * TPagedArticle made for the purpose, because a node function must return a TEntity it owns;
 * ReadPagedArticle unpacks them again.
 */
#include "catalogue/readers/ProductsReaderRegistry.h"
#include "foundation/core/Context.h"
#include "projects/model/PagedArticle.h"
#include "projects/readers/NodeReaders.h"

namespace {

/// Sections and components look as in the catalogue, whose readers read them.
template <class T>
std::shared_ptr<const T> ReadByCatalogue(TXmlNode node) {
  const auto value = TContext<IProductsReaderRegistry>::GetInstance()->GetReader(node)->Read(node);
  // The result shares ownership with the value but points to its T part. Casting a reference means
  // that an object of another class raises std::bad_cast and never gives a null pointer.
  return std::shared_ptr<const T>(value, &dynamic_cast<const T&>(*value));
}

QString ArticlePathOf(TProductGroup group) {
  switch (group) {
    case prgPhoto:
    case prgPhotoStd:
    case prgPoster:
      return ProjectPath::PrintSection;
    case prgDecorPoster:
    case prgDecorPosterPlus:
      return ProjectPath::DecorposterSection;
    case prgCalendar:
      return ProjectPath::Calendar;
    default:
      return ProjectPath::Paged;
  }
}

}  // namespace

std::unique_ptr<TEntity> ReadArticle(const TProjectNodeReader& reader, TXmlNode node) {
  const QString id = reader.Wrapper.ReadAttributeString(node, "article");
  // Without a product attribute the first three characters of the article id stand in for it:
  // "PHS12" gives "PHS".
  const TProductGroup group =
      TProductGroupHelper::Parse(reader.Wrapper.ReadAttributeString(node, "product", id.left(3)));
  auto article = reader.ReadNodeAs<TArticle>(ArticlePathOf(group), node);
  // Set here for all groups, since ReadPagedArticle and ReadCalendarArticle leave both values
  // alone.
  article->SetId(id);
  article->SetGroup(group);
  return article;
}

std::unique_ptr<TEntity> ReadSection(const TProjectNodeReader&, TXmlNode node) {
  auto article = std::make_unique<TPagedArticle>();
  article->AddSection(ReadByCatalogue<TDefArticleBaseSection>(node));
  return article;
}

std::unique_ptr<TEntity> ReadComponent(const TProjectNodeReader&, TXmlNode node) {
  auto article = std::make_unique<TPagedArticle>();
  article->AddComponent(ReadByCatalogue<TDefArticleComponent>(node));
  return article;
}

std::unique_ptr<TEntity> ReadCrossselling(const TProjectNodeReader& reader, TXmlNode node) {
  constexpr auto negative = "Attribute %s have negative value";
  auto item = std::make_unique<TCrossselling>();
  item->SetId(reader.ReadSize(node, "id", negative));
  item->GetArticle().SetId(reader.Wrapper.ReadAttributeString(node, "article"));
  // Unlike in ReadArticle, the product is not derived from the article id when it is absent.
  item->GetArticle().SetGroup(
      TProductGroupHelper::Parse(reader.Wrapper.ReadAttributeString(node, "product")));
  item->SetQuantity(reader.ReadSize(node, "quantity", negative));
  item->SetTitle(reader.Wrapper.ReadAttributeString(node, "title", ""));
  return item;
}

std::unique_ptr<TEntity> ReadPagedArticle(const TProjectNodeReader& reader, TXmlNode node) {
  auto article = std::make_unique<TPagedArticle>();
  reader.ForEach(node.Child("additives"), "additive", [&](TXmlNode additive) {
    article->AddOrSetAdditive(reader.Wrapper.ReadAttributeString(additive, "id"),
                              reader.Wrapper.ReadAttributeString(additive, "value"));
  });
  // Index 0 is enough because ReadComponent puts exactly one component into its article.
  reader.ReadList<TPagedArticle>(node.Child("components"), "component",
                                 [&](const auto& read) { article->AddComponent(read->GetComponents(0)); });
  const TXmlNode sections = reader.ChildOf(node, "sections");
  // Called for its check alone: the sections element must hold at least one section. Additives,
  // components and crosssellings are fetched with Child and may be absent.
  reader.ChildOf(sections, "section");
  reader.ReadList<TPagedArticle>(sections, "section", [&](const auto& read) {
    for (int i = 0; i < read->GetSectionCount(); ++i) article->AddSection(read->GetSections(i));
  });
  reader.ReadList<TCrossselling>(node.Child("crosssellings"), "crossselling",
                                 [&](const auto& item) { article->AddCrossselling(*item); });
  return article;
}
