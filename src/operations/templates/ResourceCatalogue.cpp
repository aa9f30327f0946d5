#include "operations/templates/ResourceCatalogue.h"

#include "operations/shapes/EditorHelpers.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/text/Numbers.h"
#include "platform/text/Text.h"
#include "products/lookups/CatalogueDocuments.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

#include <QHash>
#include <QSet>

namespace CreativeEditorTools {

namespace {

TXmlNode CategoryOf(TXmlNode categories, const QString& id) {
  return CatalogueDocuments::ById(categories, "category", id);
}

TResourceCategories ChoicesOf(TXmlNode resource, TXmlNode categories) {
  if (!resource.FirstChild()) return {{"LST"}, {_("<Alle>")}};
  TResourceCategories choices{{}, {}, CatalogueDocuments::Integer(categories, "index")};
  for (const TXmlNode category : categories) {
    choices.Ids << category.AttributeOr("id");
    choices.Captions << CatalogueDocuments::NameOf(category);
  }
  return choices;
}

/// Gathers the files of one kind, category by category.
class TEntryCollector {
 public:
  TEntryCollector(TXmlNode resource, const QString& articleId)
      : FResource(resource), FArticleId(articleId), FPath(resource.AttributeOr("path")) {
    int position = 0;
    for (const TXmlNode file : resource.Child("files")) {
      if (const QString id = file.AttributeOr("id"); !FFiles.contains(id))
        FFiles.insert(id, {file, position});
      ++position;
    }
  }

  /// A category of sub-categories gives all of them.
  void AddCategory(TXmlNode category) {
    if (category.AttributeIs("type", "item")) AddItems(category);
    if (category.AttributeIs("type", "local")) AddLocalFiles();
    if (category.AttributeIs("type", "sub"))
      for (const TXmlNode sub : category.Child("categories"))
        if (sub.AttributeIs("type", "item")) AddItems(sub);
  }

  std::vector<TResourceEntry> Entries;

 private:
  void AddItems(TXmlNode category) {
    if (const QString owner = FResource.AttributeOr("article");
        !owner.isEmpty() && !SameText(owner, FArticleId))
      return;
    for (const TXmlNode item : category.Child("items")) {
      const QString id = item.AttributeOr("id");
      if (!SameText(item.AttributeOr("type"), u"PACKAGE"))
        AddFile(item);
      else if (const TXmlNode package = CatalogueDocuments::ById(FResource.Child("packages"), "package", id))
        for (const TXmlNode part : package) AddFile(part);
      else
        TDefaultLogger::GetInstance()->Warn("CreativeEditorTools.ReadResourceEntries",
                                            "Package \"" + id + "\" is missing");
    }
  }

  void AddFile(TXmlNode reference) {
    const auto [file, position] = FFiles.value(reference.AttributeOr("id"));
    if (!TextToBoolean(file.AttributeOr("installed")).value_or(false)) return;
    const QString name = FPath + file.AttributeOr("filename"), path = ResourceFile(name);
    if (!FileExists(path))
      return TDefaultLogger::GetInstance()->Warn("CreativeEditorTools.ReadResourceEntries",
                                                 "File \"" + name + "\" does not exist");
    Add({path, reference.AttributeOr("type"), CatalogueDocuments::Integer(file, "images"), position});
  }

  void AddLocalFiles() {
    const QString folder = ResourceFile(FPath + "Local");
    for (const QString& name : ListFiles(folder, "*.xml")) try {
        const QString file = ResolvePath(folder + '/' + name);
        const auto own = TXmlDocument::FromFile(file);
        if (const TXmlNode root = own->Root(); SameText(root.AttributeOr("article"), FArticleId))
          Add({file, root.AttributeOr("type"), CatalogueDocuments::Integer(root, "images")});
      } catch (const std::exception& error) {
        LogExceptAction("CreativeEditorTools", "ReadResourceEntries", error, eaRemoved, name, llWarn);
      }
  }

  void Add(TResourceEntry entry) {
    if (FListed.contains(entry.File)) return;
    FListed << entry.File;
    Entries.push_back(std::move(entry));
  }

  const TXmlNode FResource;
  const QString FArticleId, FPath;
  QHash<QString, std::pair<TXmlNode, int>> FFiles;
  QSet<QString> FListed;
};

}  // namespace

TXmlNode GetResourceNode(TXmlNode root, const QString& kind, const QString& productId,
                         const QString& articleId) {
  const QString name = kind.toLower();
  for (const auto& [attribute, id] : {std::pair{"product", productId}, {"article", articleId}})
    if (!id.isEmpty())
      if (const TXmlNode own = CatalogueDocuments::Xml().NodeByAttributeValue(root, name, attribute, id))
        return own;
  static const QStringList shared = {"cliparts", "masks", "backgrounds", "patterns"};
  return shared.contains(name) ? root.Child(name) : TXmlNode();
}

TXmlNode GetResourcesCategoriesNode(TXmlNode resource, const QString& articleId) {
  if (!resource)
    TDefaultLogger::GetInstance()->Warn("CreativeEditorTools.CreativeEditorTools.GetResourcesCategoriesNode",
                                        "resource-node is not assigned");
  for (const TXmlNode child : resource)
    if (child.HasName("categories") && child.AttributeOr("articleids", articleId).contains(articleId))
      return child;
  return {};
}

TXmlNode GetResourceFileNode(const QString& kind, const QString& fileName) {
  if (!Variables::xmlResources) return {};
  for (const TXmlNode resource : Variables::xmlResources->Root())
    if (resource.HasName(kind))
      if (const TXmlNode file = CatalogueDocuments::Xml().NodeByAttributeValue(
              resource.Child("files"), "file", "filename", FileNameOf(fileName)))
        return file;
  return {};
}

TResourceCategories ReadResourceCategories(TXmlNode resource, const QString& articleId) {
  return ChoicesOf(resource, resource ? GetResourcesCategoriesNode(resource, articleId) : TXmlNode());
}

TResourceCategories ReadResourceSubCategories(TXmlNode resource, const QString& articleId,
                                              const QString& categoryId) {
  const TXmlNode categories = resource ? GetResourcesCategoriesNode(resource, articleId) : TXmlNode();
  return ChoicesOf(resource, CategoryOf(categories, categoryId).Child("categories"));
}

std::vector<TResourceEntry> ReadResourceEntries(TXmlNode resource, const QString& articleId,
                                                const QString& categoryId, const QString& subCategoryId) {
  const TXmlNode categories = GetResourcesCategoriesNode(resource, articleId);
  const TXmlNode category = CategoryOf(categories, categoryId);
  TEntryCollector collector(resource, articleId);
  if (category.AttributeIs("type", "list")) {
    for (const TXmlNode other : categories) collector.AddCategory(other);
  } else if (category.AttributeIs("type", "sub")) {
    const TXmlNode sub = CategoryOf(category.Child("categories"), subCategoryId);
    collector.AddCategory(sub.AttributeIs("type", "list") ? category : sub);
  } else {
    collector.AddCategory(category);
  }
  return std::move(collector.Entries);
}

}  // namespace CreativeEditorTools
