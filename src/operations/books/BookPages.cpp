#include "operations/books/BookPages.h"

#include "document/model/dtpDocument.h"
#include "operations/books/CoverAdaptation.h"
#include "operations/pages/Pages.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/templates/Furniture.h"
#include "platform/text/Numbers.h"
#include "products/lookups/BookGeometry.h"

#include <algorithm>
#include <set>

bool TBookPages::HasBookCover() const {
  TdtpPage* cover = FDocument.GetLoadedPages(0);
  const TPageType type = cover ? CreativeEditorTools::PageTypeOf(*cover) : ptUnknown;
  return type == ptPhotobookCover || type == ptPrintbookCover;
}

int TBookPages::Insert(int index, int count) {
  const int oldCount = FDocument.GetPageCount();
  const int first =
      CreativeEditorTools::ProjectAddPageAdv(FProject, FDocument, index, count, FProjectFile, OnPageInserted);
  FollowPageCount(oldCount);
  // The new pages are copies of one, and the outer pages of a book have furniture of their own.
  const int added = FDocument.GetPageCount() - oldCount;
  if (first == oldCount)
    for (int page = first - 1; page < first + added; ++page) RenewFurniture(page);
  else if (first == 1)
    for (int page = first; page <= first + added; ++page) RenewFurniture(page);
  return first;
}

void TBookPages::Delete(const std::vector<int>& indexes) {
  FHasSpineChanged = false;
  if (!HasBookCover()) return;
  const int oldCount = FDocument.GetPageCount();
  const std::set<int, std::greater<>> doomed(indexes.begin(), indexes.end());
  for (const int index : doomed)
    if (index > 0) FDocument.PageDelete(index);
  FollowPageCount(oldCount);
  if (doomed.contains(1)) RenewFurniture(1);
  RenewFurniture(FDocument.GetPageCount() - 1);
}

void TBookPages::Move(int from, int to) {
  FDocument.PageMove(from, to);
  const auto [low, high] = std::minmax(from, to);
  if (low > 1 && high < FDocument.GetPageCount() - 1) return;
  for (const int page : std::set{low, low + 1, high - 1, high}) RenewFurniture(page);
}

bool TBookPages::MendPageCount() {
  using namespace CreativeEditorTools;
  const TXmlNode root = FProject.Root();
  const QString product = root.AttributeOr("product"), article = root.AttributeOr("article");
  const int count = FDocument.GetPageCount(), pages = PortalTools::GetCataloguePageCount(product, count);
  const TXmlNode stored = AdditiveOf(root, "PAGES");
  if ((product != "ALB" && product != "DPB") || !HasBookCover() || !stored ||
      stored.AttributeIs("value", QString::number(pages)) ||
      root.AttributeIs("pages", QString::number(2 * count - 2)))
    return false;
  WritePageCount();
  TdtpPage& cover = *FDocument.GetPages(0);
  TXmlNode section = SectionOf(root, PageTypeOf(cover));
  if (const qint64 spine = Round(10 * PortalTools::GetArticleSpine(product, article, pages)); spine != 0)
    section.SetAttribute("spine", QString::number(spine));
  if (section.AttributeIs("fixedsize", "1")) PortalTools::FitFixedSizeCover(FProject, cover, pages);
  return true;
}

void TBookPages::FollowPageCount(int oldCount) {
  const int count = FDocument.GetPageCount();
  FHasSpineChanged = HasBookCover() &&
                     PortalTools::AdaptCover(FProject, FProjectFile, *FDocument.GetPages(0), oldCount, count);
  WritePageCount();
}

void TBookPages::WritePageCount() {
  const int count = FDocument.GetPageCount();
  TXmlNode root = FProject.Root();
  root.SetAttribute("pages", QString::number(2 * count - 2));
  TXmlNode pages = CreativeEditorTools::AdditiveOf(root, "PAGES");
  if (!pages) {
    pages = root.FindOrAppend("additives").Append("additive");
    pages.SetAttribute("id", "PAGES");
  }
  if (const QString product = root.AttributeOr("product"); product == "ALB" || product == "DPB")
    pages.SetAttribute("value", QString::number(PortalTools::GetCataloguePageCount(product, count)));
}

void TBookPages::RenewFurniture(int index) {
  if (index < 1) return;
  TdtpPage* page = FDocument.GetLoadedPages(index);
  if (!page) return;
  CreativeEditorTools::RemoveAccessories(*page);
  CreativeEditorTools::AddAccessories(FProject, FProjectFile, *page, FDocument.GetPageCount());
}
