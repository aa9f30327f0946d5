/*
 * Brings old phone cases and gifts into line with today's catalogue, in the project XML and, where
 * sizes or components change, in the page document. Each conversion returns early for projects
 * that it does not concern. The order of the gift steps matters: ConvertGIF must run before
 * ConvertGIF000038. Otherwise the latter finds no COLOR, adds EFFECT with SNOW, and the additives
 * that now exist make ConvertGIF skip the old colour.
 */
#include "operations/upgrade/GiftConversions.h"

#include "document/photos/dtpCropBitmap.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/upgrade/UpgradeTools.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"
#include "products/lookups/CatalogueDocuments.h"
#include "projects/files/ProjectPaths.h"

#include <QMap>

#include <cerrno>

namespace {
// New size divided by old: 90 mm after 60 mm gives 1.5. If either measure is missing or not
// positive the ratio is 1, which leaves shapes as they are on that side.
float CaseRatio(TXmlNode newSection, TXmlNode oldSection, const char* side) {
  const float now = CreativeEditorTools::MillimetresOf(newSection, side),
              before = CreativeEditorTools::MillimetresOf(oldSection, side);
  return now > 0 && before > 0 ? now / before : 1;
}

// Position and size are both scaled, so a shape keeps its place relative to the page.
void ScaleCaseShape(TdtpShape& shape, float across, float down) {
  shape.SetDocBounds(shape.DocLeft() * across, shape.DocTop() * down, shape.DocWidth() * across,
                     shape.DocHeight() * down);
  auto* box = dynamic_cast<TdtpCropBitmap*>(&shape);
  if (!box) return;
  const auto scaled = [](int pixels, double ratio) { return static_cast<int>(Round(pixels * ratio)); };
  // The crop is scaled by the same ratios as the box, so that both keep matching: at 1.5 across, a
  // crop from 10 to 110 becomes 15 to 165. Edges are rounded to whole pixels.
  const TCropRect crop = box->CropRect();
  box->SetCropRect({scaled(crop.Left, across), scaled(crop.Top, down), scaled(crop.Right, across),
                    scaled(crop.Bottom, down)});
}

void ResizeCase(const QString& file, TXmlNode newSection, float across, float down) {
  using CreativeEditorTools::MillimetresOf;
  if (!FileExists(ProjectPaths::DatFileOf(file)))
    return UpgradeTools::LogWarning("ConvertSmartCase", "*.Dat file does not exist");
  UpgradeTools::TStoredPages pages(file);
  TdtpPage* page = pages.Document.GetCurrentPage();
  if (!page) return;
  // A side without a positive measure in the catalogue keeps its old length, in step with the
  // ratio of 1 from CaseRatio.
  if (const float width = MillimetresOf(newSection, "width"); width > 0) page->SetDocWidth(width);
  if (const float height = MillimetresOf(newSection, "height"); height > 0) page->SetDocHeight(height);
  // Shapes are scaled only in a document of exactly one page; otherwise just the size of the
  // current page changes.
  if (pages.Document.GetPageCount() == 1)
    for (int index = 0; index < page->GetShapeCount(); ++index)
      ScaleCaseShape(*page->GetShapes(index), across, down);
  page->SetModified(true);
  pages.Save();
}

/// The pages go on naming the pictures of the old article.
void ReplaceCasePictures(const QString& file, const QString& oldId, const QString& newId) {
  for (const char* ending : {"_100001.png", "_100002.png"})
    for (const char* folder : {"Thumbnails/", "Images/"}) {
      // The new article's picture is stored under the old article's file name, so that pages which
      // refer to the old name show the new case: "SCA000012_100001.png" is copied to
      // "SCA000001_100001.png".
      const QString picture = ResourcesFolder() + "Articles/" + newId + ending;
      const QString copy = ProjectPaths::ProjectFolderOf(file) + folder + oldId + ending;
      // A missing picture or target folder is passed over; only a copy that fails raises.
      if (FileExists(picture) && FolderExists(FolderOf(copy)) && !CopyFileTo(picture, copy))
        throw EFileError(copy, qt_error_string(errno), errno);
    }
}
}  // namespace

void PortalTools::ConvertSmartCase(TXmlDocument& project, const QString& file) {
  using namespace UpgradeTools;
  static const QMap<QString, QString> Successors = {{"SCA000001", "SCA000012"},
                                                    {"SCA000002", "SCA000011"},
                                                    {"SCA000003", "SCA000010"},
                                                    {"SCA000004", "SCA000009"}};
  TXmlNode root = project.Root(), section = root.Find("sections").Find("section");
  // An article that is not in the table gives an empty id and ends the conversion. No successor is
  // a key of the table, so a converted case is not converted again.
  const QString oldId = ArticleOf(project), newId = Successors.value(oldId);
  if (ProductOf(project) != "SCA" || !section || newId.isEmpty()) return;
  LogInfo("ConvertSmartCase", "articleOld:" + oldId + "|articleNew:" + newId);

  const TXmlNode article = CatalogueDocuments::DefArticle("SCA", newId);
  if (const TXmlNode newSection = article.Child("sections").Child("section")) {
    // Both ratios must be taken before the loop below overwrites the old width and height in
    // `section`.
    const float across = CaseRatio(newSection, section, "width"),
                down = CaseRatio(newSection, section, "height");
    root.SetAttribute("article", newId);
    for (const char* name : {"width", "height", "template"})
      section.SetAttribute(name, newSection.AttributeOr(name));
    root.Remove(root.Find("components"));
    CreativeEditorTools::CopyXmlNode(article.Child("components"), root, true);
    ResizeCase(file, newSection, across, down);
  }
  // Stands outside the condition, so the pictures are also replaced when the catalogue has no
  // section for the successor.
  ReplaceCasePictures(file, oldId, newId);
}

void PortalTools::ConvertGIF(TXmlDocument& project) {
  using namespace UpgradeTools;
  const TXmlNode root = project.Root();
  // An existing "additives" node counts as a sign that the gift has already been converted.
  if (ProductOf(project) != "GIF" || root.Find("additives")) return;
  // The attribute name in capitals becomes the id, as "color" becomes COLOR; the attribute itself
  // stays on the root.
  for (const QString name : {"color", "size"}) {
    if (!root.HasAttribute(name)) continue;
    if (!root.Find("additives")) LogInfo("ConvertGIF", "nodAdditives added");
    AddAdditive(project, name.toUpper(), root.AttributeOr(name));
    LogInfo("ConvertGIF", "nodAdditive id=" + name.toUpper() + " added");
  }
}

void PortalTools::ConvertGIF000038(TXmlDocument& project) {
  using namespace UpgradeTools;
  constexpr char routine[] = "ConvertGIF000038";
  if (ArticleOf(project) != "GIF000038") return;
  // Only the id changes, so the chosen value is kept. SNOW is added just when there is neither a
  // COLOR nor an EFFECT.
  if (TXmlNode color = FindAdditive(project, "COLOR")) {
    color.SetAttribute("id", "EFFECT");
    LogInfo(routine, "Changed additive id from COLOR to EFFECT");
  } else if (!FindAdditive(project, "EFFECT")) {
    AddAdditive(project, "EFFECT", "SNOW");
    LogInfo(routine, "Added additive with id EFFECT and value SNOW");
  }
  TXmlNode visual = CatalogueDocuments::Xml().NodeByAttributeValue(project.Root().Find("components"),
                                                                   "component", "name", "VISUAL");
  if (!visual) return;
  LogInfo(routine, "Update VISUAL component");
  // The placeholder in the image name has to follow the renamed additive. A name without "{COLOR}"
  // stays the same, so this can run again.
  visual.SetAttribute("image", visual.AttributeOr("image").replace("{COLOR}", "{EFFECT}"));
}

void PortalTools::CheckPrjComponents(TXmlDocument& project, const QString& file) {
  using namespace UpgradeTools;
  constexpr char routine[] = "CheckPrjComponents";
  const TXmlNode article = CreativeEditorTools::CatalogueArticleOf(project);
  if (ProductOf(project) != "GIF" || !article) return;
  TXmlNode components = project.Root().Find("components");
  // Emptied before the catalogue is asked for components, so an article that offers none leaves
  // the project without any. If the article itself is not in the catalogue, the old ones are kept.
  components.Clear();
  LogInfo(routine, "Components deleted");
  if (const TXmlNode offered = article.Child("components")) {
    CreativeEditorTools::CopyXmlNode(offered, components, false);
    LogInfo(routine, "Components added");
  }
  if (!FileExists(ProjectPaths::DatFileOf(file))) return;
  TStoredPages pages(file);
  for (int index = 0; index < pages.Document.GetPageCount(); ++index) {
    // Comes after the project's components have been renewed, since the project is handed over
    // along with each page.
    RenewAccessories(project, file, pages.Document, index);
    LogInfo(routine, Format("Refreshed Accessoires of page:%d", {index}));
  }
  pages.Save();
}
