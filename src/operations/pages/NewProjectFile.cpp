#include "operations/pages/NewProjectFile.h"

#include "foundation/tools/StringTools.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/SpineTitle.h"
#include "platform/files/Paths.h"
#include "platform/text/DateTime.h"
#include "platform/text/Numbers.h"
#include "products/lookups/BookGeometry.h"
#include "products/lookups/CatalogueDocuments.h"
#include "shell/state/Variables.h"

namespace CreativeEditorTools {

namespace {

constexpr int MostAssistantPages = 100;

void WriteHead(TXmlNode root, TXmlNode article, const QString& templateFile) {
  using Variables::Select;
  const QString now = FormatDateTime("DD.MM.YYYY hh:nn:ss", Now());
  const auto flag = [article](const char* name) {
    return article.AttributeOr(name).isEmpty() ? "0" : article.AttributeOr(name);
  };
  const std::pair<const char*, QString> attributes[] = {
      {"saved", "0"},
      {"assemble", "1"},
      {"created", now},
      {"description", now},
      {"describable", flag("describable")},
      {"editorframe", flag("editorframe")},
      {"ieedited", "2"},
      {"ieunedited", "1"},
      {"ieoffmessage", "1"},
      {"product", Select.Product},
      {"article", Select.Article},
      {"template", ChangeExtension(FileNameOf(templateFile), "")},
      {"additive", Select.Additive},
      {"version", "3"}};
  for (const auto& [name, value] : attributes) root.SetAttribute(name, value);
  if (!Select.Startdate.isEmpty()) root.SetAttribute("startdate", Select.Startdate);
  root.SetAttribute("quantity", "1");
}

void WriteAdditives(TXmlNode root, TXmlNode article, const QString& chosenIds, const QString& chosenValues) {
  for (const TXmlNode offered : article.Child("additives")) {
    if (!offered.HasName("additive") || offered.AttributeIs("type", "ARTICLE")) continue;
    TXmlNode additive = root.ChildOrAppend("additives").Append("additive");
    additive.SetAttribute("id", offered.AttributeOr("id"));
    additive.SetAttribute("value", offered.AttributeOr("default"));
  }
  const QStringList ids = StringTools::Split(chosenIds, ';', true);
  const QStringList values = StringTools::Split(chosenValues, ';', true);
  if (ids.size() != values.size()) return;
  for (qsizetype i = 0; i < ids.size(); ++i) AdditiveOf(root, ids[i]).SetAttribute("value", values[i]);
}

void WriteImages(TXmlNode list, const std::vector<TNewProjectImage>& images) {
  for (const TNewProjectImage& image : images) {
    TXmlNode entry = list.Append("image");
    entry.SetAttribute("file", image.File);
    entry.SetAttribute("duplicate", image.Duplicate);
    entry.SetAttribute("thumbnail", image.Thumbnail);
    entry.SetAttribute("width", QString::number(image.Width));
    entry.SetAttribute("height", QString::number(image.Height));
  }
}

/// The design service fills them in when the editor opens.
void WriteCalendar(TXmlNode root) {
  root.Append("design").SetAttribute("name", "");
  TXmlNode calendar = root.Append("calendar");
  calendar.SetAttribute("startyear", "-1");
  calendar.SetAttribute("startmonth", "-1");
  calendar.SetAttribute("holidaycountry", "");
  calendar.SetAttribute("holidayregion", "");
}

/// A page for each photo but the cover's.
void MakeRoomForPhotos(TXmlNode pages, int photoCount) {
  const int count =
      std::min(std::max(CatalogueDocuments::Integer(pages, "value"), photoCount - 1), MostAssistantPages);
  pages.SetAttribute("value", QString::number(count + count % 2));
}

void FitCoverToPages(TXmlNode cover, int documentPages) {
  using Variables::Select;
  const QString typeName = cover.AttributeOr("type");
  const TPageType type = TPageTypeHelper::ParseFromString(typeName);
  if (!IsCoverWithSpine(type)) return;
  const int pages = PortalTools::GetCataloguePageCount(Select.Product, documentPages);
  if (const float spine = PortalTools::GetArticleSpine(Select.Product, Select.Article, pages); spine > 0)
    cover.SetAttribute("spine", QString::number(Round(spine * 10.0)));
  if (type == ptSimplebookCover) return;
  cover.SetAttribute("width", QString::number(PortalTools::GetArticleCoverWidth(
                                  Select.Product, Select.Article, pages, typeName)));
  if (!cover.AttributeIs("fixedsize", "1")) return;
  const TXmlNode item = GetPagesItem(Select.Product, Select.Article, pages);
  for (const char* margin : {"margin_left", "margin_right"})
    if (item.HasAttribute(margin)) cover.SetAttribute(margin, item.AttributeOr(margin));
}

}  // namespace

std::shared_ptr<TXmlDocument> NewProjectFile(const std::vector<TNewProjectImage>& images,
                                             const QString& templateFile, bool assistant,
                                             const QString& additiveIds, const QString& additiveValues) {
  const TXmlNode article = RequiredArticle(Variables::Select.Product, Variables::Select.Article);
  const auto project = TXmlDocument::Create("project");
  TXmlNode root = project->Root();
  WriteHead(root, article, templateFile);
  WriteAdditives(root, article, additiveIds, additiveValues);
  if (article.Child("crossselling")) root.Append("crosssellings");
  CopyXmlNode(article.Child("sections"), root, true);
  CopyXmlNode(article.Child("components"), root, true);
  WriteImages(root.Append("images"), images);
  if (const TXmlNode service = article.Child("designservice");
      Variables::Select.Product == "CAL" && service &&
      CatalogueDocuments::Xml().ReadAttributeInteger(service, "enabled") == 1)
    WriteCalendar(root);
  if (assistant) MakeRoomForPhotos(AdditiveOf(root, "PAGES"), static_cast<int>(images.size()));

  int documentPages = 0;
  for (const TXmlNode section : root.Child("sections")) documentPages += PageCountOfSection(section);
  if (documentPages > 1) FitCoverToPages(root.Child("sections").FirstChild(), documentPages);
  root.SetAttribute("pages", QString::number(2 * (documentPages - 1)));
  for (const QString id : {"COLOR", "SIZE"})
    if (const TXmlNode additive = AdditiveOf(article, id))
      root.SetAttribute(id.toLower(), additive.AttributeOr("default"));
  return project;
}

int PageCountOfSection(TXmlNode section) {
  const TXmlNode root = section.Parent().Parent(), pages = AdditiveOf(root, "PAGES");
  const TPageType type = TPageTypeHelper::ParseFromString(section.AttributeOr("type"));
  const int quantity = CatalogueDocuments::Xml().ReadAttributeInteger(section, "quantity", 1);
  if (type == ptSimplebookpage) return (std::max(root.Child("images").ChildCount(), quantity) + 1) / 2;
  if (!IsInnerBookPage(type)) return std::max(quantity, 0);
  const auto doublePages =
      static_cast<int>(Round((pages ? CatalogueDocuments::Integer(pages, "value") : quantity) / 2.0));
  // A softcover begins with a right page and ends with a left one.
  return std::max(doublePages, 0) + (type == ptPrintbookPage);
}

}  // namespace CreativeEditorTools
