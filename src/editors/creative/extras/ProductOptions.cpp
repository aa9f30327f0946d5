#include "editors/creative/extras/ProductOptions.h"

#include "operations/shapes/EditorHelpers.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "products/lookups/ArticleDescriptions.h"
#include "products/lookups/ArticleLookups.h"
#include "products/lookups/ArticlePrices.h"
#include "products/lookups/BookGeometry.h"
#include "products/lookups/CatalogueDocuments.h"
#include "products/lookups/ProjectPrice.h"
#include "shell/state/Translation.h"

#include <map>

namespace {

bool IsActiveItem(TXmlNode item) { return !item.AttributeIs("active", "0"); }

QString ItemOfMapping(TXmlNode mapping, const QString& groupId) {
  for (const auto& [name, value] : mapping.Attributes())
    if (SameText(name, groupId)) return value;
  return {};
}

/// Empty when the group does not show that item.
QString ShownItemId(const TOptionsGroup& group, const QString& id) {
  for (const TXmlNode item : group.Items)
    if (SameText(item.AttributeOr("id"), id)) return item.AttributeOr("id");
  return {};
}

/// The sheets of a project or an article: how many of each kind.
std::map<QString, int> SheetsOf(TXmlNode owner) {
  std::map<QString, int> sheets;
  for (const TXmlNode section : owner.Child("sections"))
    sheets[section.AttributeOr("type").toUpper()] += CatalogueDocuments::Integer(section, "quantity");
  return sheets;
}

/// Not every format is made with as many pages as the book has, or with the sheets of a folding card.
bool TakesPages(const TXmlDocument& project) {
  using namespace CatalogueDocuments;
  const TXmlNode article = CreativeEditorTools::CatalogueArticleOf(project),
                 own = CreativeEditorTools::AdditiveOf(project.Root(), "PAGES"),
                 offered = CreativeEditorTools::AdditiveOf(article, "PAGES");
  if (!offered && !own) return SheetsOf(project.Root()) == SheetsOf(article);
  if (!offered || !own) return true;
  if (offered.AttributeIs("type", "VALUE") && !ById(offered, "item", own.AttributeOr("value"))) return false;
  const int pages = Integer(own, "value"), least = Integer(offered, "min"), most = Integer(offered, "max");
  // Where the spine is reckoned, no items list what is offered.
  const int step = offered.AttributeIs("type", "CALCULATION")
                       ? PortalTools::GetPageInterval(project.Root().AttributeOr("product"),
                                                      project.Root().AttributeOr("article"))
                       : 1;
  return pages >= least && (most == 0 || pages <= most) && (pages - least) % step == 0;
}

}  // namespace

TProductOptions::TProductOptions(const TXmlDocument& project) : FAtOpening(project.ToBytes()) { Reset(); }

void TProductOptions::Reset() {
  FProject.Load(FAtOpening);
  LoadSettings();
}

QString TProductOptions::Product() const { return FProject.Root().AttributeOr("product"); }
QString TProductOptions::Article() const { return FProject.Root().AttributeOr("article"); }

void TProductOptions::LoadSettings() {
  using namespace CatalogueDocuments;
  FGroups.clear();
  FMappings = {};
  // Also a project whose article is no longer offered keeps it, and can change its other options.
  FLeadsToArticle = FTakesPages = true;
  for (const TXmlNode child : DefArticle(Product(), Article())) {
    if (child.HasName("group")) {
      const TXmlNode group = ById(DefProduct(Product()).Child("groups"), "group", child.AttributeOr("id"));
      FMappings = group.Child("mappings");
      for (const TXmlNode items : group)
        if (items.HasName("items")) AddArticleGroup(items);
    } else if (child.HasName("additives")) {
      for (const TXmlNode additive : child) {
        if (!additive.AttributeIs("type", "OPTION")) continue;
        if (additive.AttributeIs("dialog", "1"))
          AddOptionsGroup(additive);
        else
          FitHiddenAdditive(additive);
      }
    }
  }
}

void TProductOptions::AddArticleGroup(TXmlNode items) {
  using namespace CatalogueDocuments;
  TOptionsGroup group{
      TOptionsGroup::otGroup, TOptionsGroup::okImage, items.AttributeOr("id"), NameOf(items), {}, {}};
  for (const TXmlNode item : items) group.Items.push_back(item);
  const TXmlNode mapping = Xml().NodeByAttributeValue(FMappings, "mapping", "article", Article());
  group.SelectedTileId = ShownItemId(group, ItemOfMapping(mapping, group.Id));
  FGroups.push_back(std::move(group));
}

void TProductOptions::AddOptionsGroup(TXmlNode additive) {
  using namespace CatalogueDocuments;
  const QString kind = additive.AttributeOr("kind", "IMAGE"), usual = additive.AttributeOr("default");
  TOptionsGroup group{TOptionsGroup::otOption,
                      kind == "COLOR"  ? TOptionsGroup::okColor
                      : kind == "TEXT" ? TOptionsGroup::okText
                                       : TOptionsGroup::okImage,
                      additive.AttributeOr("id"),
                      NameOf(additive),
                      {},
                      {}};
  for (const TXmlNode item : additive)
    if (kind == "COLOR" ? IsActiveItem(item) : kind == "TEXT" || kind == "IMAGE" || kind == "COLORIMAGE")
      group.Items.push_back(item);

  TXmlNode stored = GetProjectAdditiveNode(group.Id, usual);
  const TXmlNode storedItem = ById(additive, "item", stored.AttributeOr("value"));
  group.SelectedTileId =
      ShownItemId(group, storedItem && IsActiveItem(storedItem) ? stored.AttributeOr("value") : usual);
  // What is shown as selected is what is priced and confirmed.
  if (!group.SelectedTileId.isEmpty()) stored.SetAttribute("value", group.SelectedTileId);
  FGroups.push_back(std::move(group));
}

void TProductOptions::FitHiddenAdditive(TXmlNode additive) {
  const QString usual = additive.AttributeOr("default");
  TXmlNode stored = GetProjectAdditiveNode(additive.AttributeOr("id"), usual);
  if (!CatalogueDocuments::ById(additive, "item", stored.AttributeOr("value")))
    stored.SetAttribute("value", usual);
}

TXmlNode TProductOptions::GetProjectAdditiveNode(const QString& id, const QString& usualValue) {
  if (const TXmlNode stored = CreativeEditorTools::AdditiveOf(FProject.Root(), id)) return stored;
  TXmlNode added = FProject.Root().ChildOrAppend("additives").Append("additive");
  added.SetAttribute("id", id);
  added.SetAttribute("value", usualValue);
  return added;
}

bool TProductOptions::Select(size_t group, const QString& itemId) {
  TOptionsGroup& changed = FGroups.at(group);
  changed.SelectedTileId = itemId;
  bool isOtherArticle = false;
  if (changed.Typ == TOptionsGroup::otOption) {
    GetProjectAdditiveNode(changed.Id, itemId).SetAttribute("value", itemId);
  } else {
    const QString article = FindChosenArticle();
    isOtherArticle = !article.isEmpty() && article != Article();
    if (isOtherArticle) TakeArticle(article);
    FLeadsToArticle = !article.isEmpty() && FTakesPages;
  }
  CleanUpProjectAdditives();
  return isOtherArticle;
}

void TProductOptions::TakeArticle(const QString& article) {
  // A mere look at a format that lacks it must not change what no group shows.
  FProject.Load(FAtOpening);
  const bool isOwn = article == Article();
  FProject.Root().SetAttribute("article", article);
  for (const TOptionsGroup& group : FGroups)
    if (group.Typ == TOptionsGroup::otOption && !group.SelectedTileId.isEmpty())
      GetProjectAdditiveNode(group.Id, {}).SetAttribute("value", group.SelectedTileId);
  LoadSettings();
  // The project keeps its own format, even where the shop makes that with other pages by now.
  FTakesPages = isOwn || TakesPages(FProject);
}

QString TProductOptions::FindChosenArticle() const {
  for (const TXmlNode mapping : FMappings) {
    const bool matches = std::ranges::all_of(FGroups, [&](const TOptionsGroup& group) {
      return group.Typ != TOptionsGroup::otGroup ||
             (!group.SelectedTileId.isEmpty() &&
              SameText(ItemOfMapping(mapping, group.Id), group.SelectedTileId));
    });
    if (!matches) continue;
    const QString article = mapping.AttributeOr("article");
    // An article that the catalogue lacks would cost the project its additives.
    const bool isOffered =
        CatalogueDocuments::DefArticle(Product(), article) && PortalTools::IsSold(Product(), article);
    return isOffered ? article : QString();
  }
  return {};
}

void TProductOptions::CleanUpProjectAdditives() {
  const TXmlNode article = CatalogueDocuments::DefArticle(Product(), Article());
  TXmlNode additives = FProject.Root().Child("additives");
  for (int index = additives.ChildCount() - 1; index >= 0; --index)
    if (const TXmlNode additive = additives.ChildAt(index);
        !CreativeEditorTools::AdditiveOf(article, additive.AttributeOr("id")))
      additives.Remove(additive);
}

QString TProductOptions::DescriptionHtml() const {
  const QString reference = CatalogueDocuments::SpecArticle(Product(), Article()).AttributeOr("reference");
  return PortalTools::GetArticlesDescription(Product(), reference.isEmpty() ? Article() : reference);
}

QString TProductOptions::OptionLinesHtml() const {
  using namespace CatalogueDocuments;
  QStringList lines;
  for (const TOptionsGroup& group : FGroups)
    if (const TXmlNode additive = CreativeEditorTools::AdditiveOf(SpecProduct(Product()), group.Id);
        additive && group.Typ == TOptionsGroup::otOption)
      lines << NameOf(additive) + ": " +
                   PortalTools::GetAdditiveText(Product(), group.Id, group.SelectedTileId);
  if (!FTakesPages) {
    const TXmlNode pages = CreativeEditorTools::AdditiveOf(FProject.Root(), "PAGES");
    lines << (pages ? Format(_("Mit %s Seiten nicht möglich"), {pages.AttributeOr("value")})
                    : _("Dieses Format hat andere Seiten"));
  }
  return lines.join("<br>");
}

QString TProductOptions::PreviewFile() const {
  QString name = CatalogueDocuments::DefArticle(Product(), Article()).AttributeOr("image");
  for (const TOptionsGroup& group : FGroups)
    if (group.Typ == TOptionsGroup::otOption)
      name.replace('{' + group.Id.toUpper() + '}', group.SelectedTileId);
  return PathInside(ResourcesFolder(), name);
}

int TProductOptions::Price() const { return GetProjectPrice(FProject); }

bool TProductOptions::SettingsChanged(const QString& projectFile) const {
  std::shared_ptr<TXmlDocument> file;
  try {
    file = TXmlDocument::FromFile(projectFile);
  } catch (const std::exception& error) {
    LogExceptAction("TProductOptions", "SettingsChanged", error, eaRemoved, projectFile);
    return true;
  }
  const TXmlNode saved = file->Root(), additives = FProject.Root().Child("additives");
  if (!saved.AttributeIs("product", Product()) || !saved.AttributeIs("article", Article()) ||
      saved.Child("additives").ChildCount() != additives.ChildCount())
    return true;
  for (const TXmlNode additive : additives)
    if (CreativeEditorTools::AdditiveOf(saved, additive.AttributeOr("id")).Attribute("value") !=
        additive.Attribute("value"))
      return true;
  return false;
}

void TProductOptions::ApplyTo(TXmlDocument& project) const {
  project.Root().SetAttribute("article", Article());
  const TXmlNode chosen = FProject.Root().Child("additives");
  if (!chosen) return;
  TXmlNode additives = project.Root().ChildOrAppend("additives");
  additives.Clear();
  for (const TXmlNode additive : chosen) additives.AppendCopy(additive);
}
