#include "operations/upgrade/BookChecks.h"

#include "operations/books/BookPages.h"
#include "operations/pages/PagePreviews.h"
#include "operations/pages/Pages.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/upgrade/BookConversions.h"
#include "operations/upgrade/IUpgradeDisplay.h"
#include "operations/upgrade/UpgradeTools.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"
#include "products/lookups/ArticleLookups.h"
#include "products/lookups/BookGeometry.h"
#include "products/lookups/CatalogueDocuments.h"
#include "projects/files/ProjectPaths.h"
#include "shell/state/Translation.h"

#include <set>

namespace {
/// In what the checks of the two kinds of books differ.
struct TBookKind {
  const char *Product, *Routine;
  TPageType Cover, InnerPage;
  bool IsHardcover;
};
constexpr TBookKind Softcover{"DPB", "CheckDPB", ptPrintbookCover, ptPrintbookPage, false};
constexpr TBookKind Hardcover{"ALB", "CheckALB", ptPhotobookCover, ptPhotobookPage, true};

int PrintedPagesOf(const TdtpDocument& document) { return 2 * document.GetPageCount() - 2; }

class TBookCheck {
 public:
  TBookCheck(const TBookKind& kind, TXmlDocument& project, const QString& file, TXmlNode article)
      : FKind(kind), FProject(project), FFile(file), FArticle(article), FPages(file) {}

  void Run(IUpgradeDisplay& display) {
    if (FDocument.GetPageCount() == 0) return;
    CheckCountIsOffered();
    for (int index = FDocument.GetPageCount() - 1; index >= 0; --index) CheckHasOwnSize(index);
    if (FChanged.empty()) return;
    FProject.Root().SetAttribute("pages", QString::number(PrintedPagesOf(FDocument)));
    UpgradeTools::SetAdditive(FProject, "PAGES", CataloguePages());
    FPages.Save();
    QStringList labels;
    for (const int index : FChanged) labels << LabelOf(index);
    const TdtpCreateTemplate windowsPaint(false);
    display.ShowPageCorrection(FProject.Root().AttributeOr("description"), labels);
  }

 private:
  QString CataloguePages() const {
    return QString::number(PortalTools::GetCataloguePageCount(FKind.Product, FDocument.GetPageCount()));
  }

  void CheckCountIsOffered() {
    const TXmlNode offered = CreativeEditorTools::AdditiveOf(FArticle, "PAGES");
    if (!offered && FKind.IsHardcover) CheckPagesAttribute();
    if (offered && !CatalogueDocuments::ById(offered, "item", CataloguePages())) AddPage();
  }

  void CheckPagesAttribute() {
    const QString stored = FProject.Root().AttributeOr("pages"),
                  pages = QString::number(PrintedPagesOf(FDocument));
    if (stored == pages) return;
    UpgradeTools::LogWarning(FKind.Routine,
                             Format("pages-attribute in .prj-file differs from (Document.PageCount-1)*2. "
                                    "pages-attribute is changed from %s to %s",
                                    {stored, pages}));
    FProject.Root().SetAttribute("pages", pages);
  }

  void AddPage() {
    using namespace CreativeEditorTools;
    UpgradeTools::LogInfo(FKind.Routine, "AddPage");
    // The cover stays in front, also where it is all there is.
    ProjectAddPageAdv(FProject, FDocument, std::max(FDocument.GetPageCount() - 1, 1), 1, FFile);
    const int count = FDocument.GetPageCount();
    FChanged.insert(count - 1);
    for (const int number : {count - 1, count})
      RemoveFile(PreviewsFolderOf(FFile) + PreviewFileName(number, ".bmp"));
    for (int index = 0; index < count; ++index)
      UpgradeTools::RenewAccessories(FProject, FFile, FDocument, index);
  }

  void CheckHasOwnSize(int index) {
    using namespace CreativeEditorTools;
    TdtpPage& page = *FDocument.GetLoadedPages(index);
    if (!page.GetIsDefaultPage()) return;
    UpgradeTools::LogInfo(FKind.Routine, Format("Page %d is default page", {index}));
    page.SetIsDefaultPage(false);
    const QString typeName = TPageTypeHelper::ConvertTagToString(page.Tag());
    const TXmlNode section = CatalogueDocuments::Xml().NodeByAttributeValue(FArticle.Child("sections"),
                                                                            "section", "type", typeName);
    if (!section)
      return UpgradeTools::LogWarning(FKind.Routine, "Section of type " + typeName + " not found.");

    FChanged.insert(index);
    const TPageType type = PageTypeOf(page);
    if (type == FKind.Cover)
      page.SetDocWidth(2 * MillimetresOf(section, "width") + MillimetresOf(section, "spine"));
    if (type == FKind.InnerPage) page.SetDocWidth(2 * MillimetresOf(section, "width"));
    page.SetDocHeight(MillimetresOf(section, "height"));
    page.SetMarginLeft(MarginOf(section, "margin_left"));
    page.SetMarginTop(MarginOf(section, "margin_top"));
    page.SetMarginBottom(MarginOf(section, "margin_bottom"));
    page.SetMarginRight(MarginOf(section, "margin_right"));
    page.SetGridSize(2);
    page.SetGridColor({0xE6E6E6});
    page.SetPageColor({0xFFFFFF});
    page.SetIsCreativeTemplate(false);
    page.SetBackgroundTiled(false);
    FDocument.SetCurrentPageIndex(index);
    page.Changed();
    UpgradeTools::LogInfo(FKind.Routine, Format("IsDefaultPage set to false on page %d", {index}));
  }

  float MarginOf(TXmlNode section, const char* name) const {
    if (!FKind.IsHardcover) return CreativeEditorTools::MillimetresOf(section, name);
    return static_cast<float>(CatalogueDocuments::Xml().ReadAttributeInteger(section, name)) / 10;
  }

  /// A softcover book begins with a right page and ends with a left one.
  QString LabelOf(int index) const {
    if (index == 0) return _("Einband");
    if (FKind.IsHardcover) return Format("%d-%d", {2 * index - 1, 2 * index});
    if (index == 1) return "1";
    if (index == FDocument.GetPageCount() - 1) return QString::number(2 * index - 2);
    return Format("%d-%d", {2 * index - 2, 2 * index - 1});
  }

  const TBookKind& FKind;
  TXmlDocument& FProject;
  const QString FFile;
  const TXmlNode FArticle;
  UpgradeTools::TStoredPages FPages;
  TdtpDocument& FDocument = FPages.Document;
  std::set<int> FChanged;
};

void CheckBook(const TBookKind& kind, TXmlDocument& project, const QString& file, IUpgradeDisplay& display) {
  if (UpgradeTools::ProductOf(project) != kind.Product) return;
  if (const QString datFile = ProjectPaths::DatFileOf(file); !FileExists(datFile))
    return UpgradeTools::LogWarning(kind.Routine, datFile + "does not exist");
  const QString articleId = project.Root().AttributeOr("article", kind.Product + QString("000001"));
  if (const TXmlNode article = CatalogueDocuments::DefArticle(kind.Product, articleId))
    TBookCheck(kind, project, file, article).Run(display);
}
}  // namespace

bool PortalTools::CheckPageCount(TXmlDocument& project, const QString& file) {
  using namespace UpgradeTools;
  const QString product = ProductOf(project);
  if ((product != "ALB" && product != "DPB") || !FileExists(ProjectPaths::DatFileOf(file))) return true;
  TStoredPages pages(file);
  TdtpDocument& document = pages.Document;
  if (document.GetPageCount() == 0) return true;

  // Where the editor was ended between its two saves the spine must follow too; once the counts agree, nobody
  // could tell any more.
  bool isChanged = VersionOf(project) >= 2 && TBookPages(project, file, document).MendPageCount();
  const auto write = [&isChanged](TXmlNode node, const char* attribute, int count) {
    if (CatalogueDocuments::Integer(node, attribute) == count) return;
    node.SetAttribute(attribute, QString::number(count));
    isChanged = true;
  };
  write(project.Root(), "pages", PrintedPagesOf(document));
  if (const TXmlNode additive = FindAdditive(project, "PAGES"); additive.HasAttribute("value"))
    write(additive, "value", GetCataloguePageCount(product, document.GetPageCount()));
  if (isChanged) CreativeEditorTools::SaveProjectFile(project, file, "PortalTools.CheckPageCount");
  return !isChanged;
}

void PortalTools::CheckDPB(TXmlDocument& project, const QString& file, IUpgradeDisplay& display) {
  CheckBook(Softcover, project, file, display);
}

void PortalTools::CheckALB(TXmlDocument& project, const QString& file, IUpgradeDisplay& display) {
  const TCountsAsSuccessor measured(project);
  CheckBook(Hardcover, project, file, display);
}

void PortalTools::CheckALBCrossselling(TXmlDocument& project) {
  if (UpgradeTools::ProductOf(project) == "ALB" &&
      !CrosssellingEnabled("ALB", UpgradeTools::ArticleOf(project)))
    project.Root().Remove(project.Root().Find("crosssellings"));
}
