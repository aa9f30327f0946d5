/*
 * Turns book projects of discontinued products and articles into their successors by editing the
 * project XML that is passed in. Each conversion first tests the product or article and leaves
 * other projects alone. WritePagesAdditive serves both page count conversions, and the table
 * behind SuccessorOf serves the lasting conversion of an album as well as the temporary swap by
 * TCountsAsSuccessor. Only ConvertEAS also changes the page document, which it loads and saves
 * itself.
 */
#include "operations/upgrade/BookConversions.h"

#include "catalogue/types/PageType.h"
#include "operations/upgrade/UpgradeTools.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"
#include "products/lookups/ArticleLookups.h"
#include "products/lookups/CatalogueDocuments.h"
#include "projects/files/ProjectPaths.h"

namespace {
constexpr std::pair<TPageType, TPageType> EasyBookPages[] = {{ptSimplebookCover, ptPhotobookCover},
                                                             {ptSimplebookpage, ptPhotobookPage}};

// Element names match in any case; kinds that are not in EasyBookPages stay as they are.
void ConvertEasyBookKinds(TXmlNode list, const char* element, const char* attribute) {
  for (TXmlNode node : list) {
    if (node.Name().compare(element, Qt::CaseInsensitive) != 0) continue;
    const TPageType type = TPageTypeHelper::ParseFromString(node.AttributeOr(attribute));
    for (const auto& [before, now] : EasyBookPages)
      if (type == before) node.SetAttribute(attribute, TPageTypeHelper::ToString(now));
  }
}

void ConvertEasyBookTags(const QString& file) {
  UpgradeTools::TStoredPages pages(file);
  for (int index = 0; index < pages.Document.GetPageCount(); ++index) {
    TdtpPage& page = *pages.Document.GetLoadedPages(index);
    // The tag is read anew for each pair, which does no harm because neither new kind is also an
    // old one.
    for (const auto& [before, now] : EasyBookPages)
      if (page.Tag() == TPageTypeHelper::ToPageTag(before)) page.SetTag(TPageTypeHelper::ToPageTag(now));
    page.SetModified(true);
  }
  pages.Save();
}

// Searches depth first, a node's own PAGES entry before those nested deeper, and gives a null node
// when there is none. ConvertALB thereby updates a nested entry instead of adding a second one.
TXmlNode FindPagesAdditiveBelow(TXmlNode parent) {
  if (const TXmlNode found = CatalogueDocuments::ById(parent, "additive", "PAGES")) return found;
  for (const TXmlNode child : parent)
    if (const TXmlNode found = FindPagesAdditiveBelow(child)) return found;
  return {};
}

// A null `additive` means that the project has no such entry yet, so one is added; otherwise the
// found node is overwritten.
void WritePagesAdditive(const char* routine, TXmlDocument& project, TXmlNode additive, int pages) {
  if (!project.Root().Find("additives")) UpgradeTools::LogInfo(routine, "nodAdditives added");
  if (!additive) return UpgradeTools::AddAdditive(project, "PAGES", QString::number(pages));
  additive.SetAttribute("id", "PAGES");
  additive.SetAttribute("value", QString::number(pages));
}

struct TAlbumSuccessor {
  QString Old, New, Cover, Surface;
};

// Null unless the product is ALB and the article stands in the table; the result points into
// static data and stays valid. Old articles can share a successor and differ only in surface:
// ALB000001 and ALB000007 both become ALB000020, with MAT and GLO. No successor is itself an old
// article, so a converted project is not converted again.
const TAlbumSuccessor* SuccessorOf(const TXmlDocument& project) {
  static const TAlbumSuccessor Successors[] = {
      {"ALB000001", "ALB000020", "GLO", "MAT"}, {"ALB000002", "ALB000021", "GLO", "MAT"},
      {"ALB000003", "ALB000019", "GLO", "MAT"}, {"ALB000004", "ALB000022", "GLO", "MAT"},
      {"ALB000005", "ALB000024", "", "MAT"},    {"ALB000006", "ALB000025", "", "MAT"},
      {"ALB000007", "ALB000020", "GLO", "GLO"}, {"ALB000008", "ALB000021", "GLO", "GLO"},
      {"ALB000009", "ALB000019", "GLO", "GLO"}, {"ALB000010", "ALB000022", "GLO", "GLO"},
      {"ALB000011", "ALB000024", "", "GLO"},    {"ALB000012", "ALB000025", "", "GLO"},
      {"ALB000013", "ALB000023", "GLO", "MAT"}, {"ALB000014", "ALB000023", "GLO", "GLO"}};
  const auto* next = std::ranges::find(Successors, UpgradeTools::ArticleOf(project), &TAlbumSuccessor::Old);
  return UpgradeTools::ProductOf(project) == "ALB" && next != std::end(Successors) ? next : nullptr;
}
}  // namespace

void PortalTools::ConvertEAS(TXmlDocument& project, const QString& file) {
  using namespace UpgradeTools;
  if (ProductOf(project) != "EAS") return;
  TXmlNode root = project.Root();
  root.SetAttribute("product", "ALB");
  if (const QString article = ArticleOf(project); article == "EAS000002") {
    root.SetAttribute("article", "ALB000016");
    LogInfo("ConvertEAS", "EAS000002 converted To ALB000016");
  } else {
    // Every article other than EAS000002 ends here, hence the warning.
    root.SetAttribute("article", "ALB000015");
    LogWarning("ConvertEAS", article + " coverted To ALB000015");
  }
  // Swaps the article part of the design name and keeps the rest from the first underscore on:
  // "EAS000001_Blue" becomes "ALB000013_Blue". Without an underscore, indexOf gives -1, which is
  // raised to 0, and the whole old name is appended.
  const QString design = root.AttributeOr("template");
  root.SetAttribute("template", "ALB000013" + design.mid(std::max<qsizetype>(design.indexOf('_'), 0), 255));
  ConvertEasyBookKinds(root.Find("sections"), "section", "type");
  ConvertEasyBookKinds(root.Find("components"), "component", "owner");
  // A missing page document is only logged; the changes to the project above stand.
  if (FileExists(ProjectPaths::DatFileOf(file)))
    ConvertEasyBookTags(file);
  else
    LogWarning("ConvertEAS", "*.Dat-File is missing");
}

// The additive holds two less than the "pages" attribute: 34 pages give "32". ConvertALB writes
// the count unchanged.
void PortalTools::ConvertDPB(TXmlDocument& project) {
  if (UpgradeTools::ProductOf(project) == "DPB")
    WritePagesAdditive("ConvertDPB", project, UpgradeTools::FindAdditive(project, "PAGES"),
                       CatalogueDocuments::Integer(project.Root(), "pages") - 2);
}

void PortalTools::ConvertALB(TXmlDocument& project) {
  if (UpgradeTools::ProductOf(project) == "ALB")
    WritePagesAdditive("ConvertALB", project, FindPagesAdditiveBelow(project.Root().Find("additives")),
                       CatalogueDocuments::Integer(project.Root(), "pages"));
}

void PortalTools::ConvertALB_V_3_7_0(TXmlDocument& project) {
  using namespace UpgradeTools;
  const TAlbumSuccessor* next = SuccessorOf(project);
  if (!next) return;

  const bool hasBoxes = CrosssellingEnabled(next->New.left(3), next->New);
  LogInfo("ConvertALB_V_3_7_0",
          Format("Converted %s to %s|Cover:%s|Surface:%s|Crossselling:%d",
                 {next->Old, next->New, next->Cover, next->Surface, hasBoxes ? -1 : 0}));
  project.Root().SetAttribute("article", next->New);
  // A row with an empty Cover leaves the COVER additive of the project untouched, while SURFACE is
  // set for every row.
  if (!next->Cover.isEmpty()) SetAdditive(project, "COVER", next->Cover);
  SetAdditive(project, "SURFACE", next->Surface);
  if (hasBoxes) project.Root().FindOrAppend("crosssellings");
}

// Swaps the article only when it has a successor and the catalogue no longer defines it. Otherwise
// FOwnArticle stays empty, which tells the destructor to do nothing. The project is held by
// reference and must outlive this object.
PortalTools::TCountsAsSuccessor::TCountsAsSuccessor(TXmlDocument& project) : FProject(project) {
  const QString article = UpgradeTools::ArticleOf(project);
  const TAlbumSuccessor* next = SuccessorOf(project);
  if (!next || CatalogueDocuments::DefArticle("ALB", article)) return;
  FOwnArticle = article;
  project.Root().SetAttribute("article", next->New);
}

// Overwrites whatever article the project has by then, so a lasting conversion must not run while
// this object lives.
PortalTools::TCountsAsSuccessor::~TCountsAsSuccessor() {
  if (!FOwnArticle.isEmpty()) FProject.Root().SetAttribute("article", FOwnArticle);
}
