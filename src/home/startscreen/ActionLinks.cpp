#include "home/startscreen/ActionLinks.h"

#include "foundation/core/ILogger.h"
#include "foundation/tools/StringTools.h"
#include "home/startscreen/Categories.h"
#include "home/startscreen/ProductNavigation.h"
#include "home/startscreen/StartScreen.h"
#include "operations/newproject/ProductStart.h"
#include "platform/forms/Guards.h"

#include <QRegularExpression>

TActionLink::TActionLink(const QString& text) : Parts(StringTools::Split(text, ';', true)) {
  static const QRegularExpression Path("^.*[/\\\\:]", QRegularExpression::DotMatchesEverythingOption);
  if (!Parts.isEmpty()) Keyword = Parts.takeFirst().remove(Path).toUpper();
}

bool TActionLink::IsKnown() const {
  return Keyword == "SELECTPRODUCT" || Keyword == "SELECTCATEGORY" || Keyword == "SELECTARTICLE";
}

bool TActionLink::HasParts(qsizetype count, const char* method) const {
  if (Parts.size() >= count) return true;
  TDefaultLogger::GetInstance()->Warn(QString("frmMain.") + method, "Wrong link-values-count");
  return false;
}

void TActionLinks::ExecuteActionLink(const QString& text) {
  if (FScreen.Busy || FProductStart.IsUpdating()) return;
  const TBusyFlag busy(FScreen.Busy);
  const TActionLink link(text);
  if (link.Keyword == "SELECTPRODUCT") ExecuteProductLink(link);
  if (link.Keyword == "SELECTCATEGORY") ExecuteCategoryLink(link);
  if (link.Keyword == "SELECTARTICLE") ExecuteArticleLink(link);
}

void TActionLinks::ExecuteProductLink(const TActionLink& link) {
  if (!link.HasParts(1, "ExecuteProductLink")) return;
  FCategories.GetCategories(link.Parts[0], true);
  FProducts.SelectProductSelectorItem(link.Parts[0]);
}

void TActionLinks::ExecuteCategoryLink(const TActionLink& link) {
  if (!link.HasParts(2, "ExecuteCategoryLink")) return;
  FCategories.GetCategories(link.Parts[0], false);
  FProducts.SelectProductSelectorItem(link.Parts[0]);
  FCategories.SelectCategory(link.Parts[0], link.Parts[1]);
}

void TActionLinks::ExecuteArticleLink(const TActionLink& link) {
  if (!link.HasParts(2, "ExecuteArticleLink")) return;
  FProductStart.StartArticle(link.Parts[0], link.Parts[1]);
}
