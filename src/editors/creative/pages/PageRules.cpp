#include "editors/creative/pages/PageRules.h"

#include "operations/pages/Pages.h"
#include "operations/shapes/EditorHelpers.h"
#include "platform/text/Numbers.h"
#include "products/lookups/BookGeometry.h"
#include "products/lookups/CatalogueDocuments.h"
#include "shell/state/Translation.h"

#include <algorithm>
#include <numeric>

TPageRules::TPageRules(const TXmlDocument& project, int pageCount, int currentIndex, TPageType currentType)
    : FProduct(project.Root().AttributeOr("product")),
      FRights(CreativeEditorTools::GetProjectPages(project)),
      FArticle(CreativeEditorTools::CatalogueArticleOf(project)),
      FPages(CreativeEditorTools::AdditiveOf(FArticle, "PAGES")),
      FPageCount(pageCount),
      FIndex(currentIndex),
      FType(currentType) {
  using CatalogueDocuments::Integer;
  Limits = {PortalTools::GetCataloguePageCount(FProduct, pageCount), Integer(FPages, "min"),
            Integer(FPages, "max"),
            PortalTools::GetPageInterval(FProduct, project.Root().AttributeOr("article"))};
}

bool TPageRules::IsBook() const {
  return FPages && (FType == ptPhotobookCover || FType == ptPhotobookPage || FType == ptPrintbookCover ||
                    FType == ptPrintbookPage);
}

bool TPageRules::CanAdd() const {
  return IsBook() && FRights[0] == '1' && Limits.Current + Limits.Interval <= Limits.Max;
}

bool TPageRules::CanDelete() const {
  return IsBook() && FRights[1] == '1' && Limits.Current - Limits.Interval >= Limits.Min && IsLoose(FIndex);
}

bool TPageRules::CanMoveLeft() const { return !HasFixedPages() && IsLoose(FIndex) && IsLoose(FIndex - 1); }

bool TPageRules::CanMoveRight() const { return !HasFixedPages() && IsLoose(FIndex) && IsLoose(FIndex + 1); }

int TPageRules::Step() const { return static_cast<int>(Round(Limits.Interval / 2.0)); }

std::vector<int> TPageRules::RunToDelete() const {
  const int count = std::clamp(Limits.Interval / 2, 0, std::max(0, LastLoose() - FirstLoose() + 1));
  std::vector<int> run(static_cast<size_t>(count));
  std::iota(run.begin(), run.end(), std::max(FirstLoose(), std::min(FIndex, LastLoose() - count + 1)));
  return run;
}

int TPageRules::DropIndex(TDropPlace place) const {
  const bool isAfterCover = place.Index == 0 && place.IsAfter && !IsSoftcover();
  if (HasFixedPages() || !IsLoose(FIndex) || !(IsLoose(place.Index) || isAfterCover)) return -1;
  const int gap = place.Index + (place.IsAfter ? 1 : 0);
  const int index = gap > FIndex ? gap - 1 : gap;
  return index == FIndex ? -1 : index;
}

QString TPageRules::TileCaption() const {
  if (FPages.AttributeIs("type", "CALCULATION")) return _("Doppelseite");
  const bool hasInterval =
      CatalogueDocuments::Integer(FArticle, "pageinterval") != 0 || FProduct == "ALB" || IsSoftcover();
  return hasInterval ? QString::number(Limits.Interval) + _(" Seiten") : QString();
}
