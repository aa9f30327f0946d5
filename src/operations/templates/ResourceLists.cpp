#include "operations/templates/ResourceLists.h"

#include "document/model/dtpDocument.h"
#include "foundation/core/LoggedObject.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/templates/TemplateThumbnails.h"
#include "platform/files/Paths.h"
#include "platform/images/ImageInfo.h"
#include "platform/text/Text.h"
#include "products/lookups/ArticleLookups.h"
#include "shell/state/Variables.h"
#include "shell/thumbnails/ExplorerList.h"

#include <QComboBox>
#include <QSet>

namespace CreativeEditorTools {

namespace {

TXmlNode ResourceOf(const QString& kind, const QString& productId, const QString& articleId) {
  const auto& resources = Variables::xmlResources;
  return resources ? GetResourceNode(resources->Root(), kind, productId, articleId) : TXmlNode();
}

void ShowCategories(const TResourceCategories& categories, QStringList& ids, QComboBox& box) {
  const QSignalBlocker quiet(box);
  ids = categories.Ids;
  box.clear();
  box.addItems(categories.Captions);
  box.setCurrentIndex(categories.Selected);
}

QString CaptionOfFile(const QString& file) { return ChangeExtension(FileNameOf(file), ""); }

/// Paints its thumbnail where that is missing; nothing when anything about it is wrong.
std::optional<TThumbnailItem> GetResourcesItem(const TXmlDocument& project, const TResourceEntry& entry,
                                               bool isDesign, int pageIndex) {
  const QString thumbnail = ChangeExtension(entry.File, ".jpg");
  try {
    const TItemObj data{
        isDesign ? entry.Position : entry.ImageCount,
        entry.PageTypeName.isEmpty() ? 0 : TPageTypeHelper::ConvertStringToTag(entry.PageTypeName)};
    if (!isDesign && PortalTools::GetProductModule(project.Root().AttributeOr("product")) == "LASER")
      GetResourcesThumbnailLAS(project, entry.File, thumbnail);
    else
      GetResourcesThumbnail(project, entry.File, thumbnail, pageIndex);
    return TThumbnailItem{
        CaptionOfFile(thumbnail), ResolvePath(thumbnail), {}, {}, isDesign ? entry.Position : 0, {},
        QVariant::fromValue(data)};
  } catch (const std::exception& error) {
    LogExceptAction("CreativeEditorTools", "GetResourcesItem", error, eaRemoved, entry.File, llWarn);
    return {};
  }
}

}  // namespace

void GetResourcesCategories(QStringList& ids, const QString& kind, QComboBox& box, const QString& productId,
                            const QString& articleId) {
  ShowCategories(ReadResourceCategories(ResourceOf(kind, productId, articleId), articleId), ids, box);
}

void GetResourcesSubCategories(QStringList& ids, const QString& kind, const QString& categoryId,
                               QComboBox& box, const QString& productId, const QString& articleId) {
  ShowCategories(ReadResourceSubCategories(ResourceOf(kind, productId, articleId), articleId, categoryId),
                 ids, box);
}

bool GetResourcesItems(const TXmlDocument& project, const QString& kind, const QString& categoryId,
                       const QString& subCategoryId, const QString& productId, const QString& articleId,
                       TdtpPage& page, TExplorerList& list) {
  if (list.Count() > 0) {
    list.ApplyFilter();
    return true;
  }
  const TXmlNode resource = ResourceOf(kind, productId, articleId);
  if (!resource.Child("files")) return false;
  const QString folder = ResourceFile(resource.AttributeOr("path"));
  list.RootFolder = folder.isEmpty() ? folder : WithTrailingSlash(folder);
  const bool isDesign = SameText(kind, u"designs"), isTemplate = SameText(kind, u"templates");
  const bool takesSize = list.objectName() == "vrtTemplates" || list.objectName() == "vrtCreativeTemplates";
  QSet<QString> captions;
  for (const TResourceEntry& entry : ReadResourceEntries(resource, articleId, categoryId, subCategoryId)) {
    if (!isDesign && !isTemplate) {
      list.Add({CaptionOfFile(entry.File), ResolvePath(entry.File), {}, {}, 0, {}, {}});
      continue;
    }
    if (captions.contains(CaptionOfFile(entry.File)) || (isDesign && entry.Position < 0)) continue;
    const auto item = GetResourcesItem(project, entry, isDesign, DocumentOf(page).CurrentPageIndex());
    if (!item) continue;
    if (takesSize && captions.isEmpty()) GetResourcesItemsTumbSize(entry.File, list);
    captions << list.Add(*item).Caption;
  }
  return true;
}

void GetResourcesItemsTumbSize(const QString& templateFile, TThumbnailList& list) {
  try {
    const TImageFileInfo thumbnail = ReadImageInfo(ChangeExtension(templateFile, ".jpg"));
    list.SetThumbnailLimits({thumbnail.Width, thumbnail.Height});
  } catch (const std::exception& error) {
    LogExceptAction("CreativeEditorTools", "GetResourcesItemsTumbSize", error, eaRemoved, templateFile,
                    llWarn);
  }
}

}  // namespace CreativeEditorTools
