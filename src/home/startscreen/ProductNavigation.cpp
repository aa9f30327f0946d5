#include "home/startscreen/ProductNavigation.h"

#include "foundation/core/ILogger.h"
#include "home/startscreen/ActionLinks.h"
#include "home/startscreen/Categories.h"
#include "home/startscreen/PortalCells.h"
#include "home/startscreen/PortalValues.h"
#include "home/startscreen/StartScreen.h"
#include "operations/newproject/ProductStart.h"
#include "platform/files/Paths.h"
#include "platform/forms/Guards.h"
#include "platform/text/Format.h"
#include "products/windows/ProductSelector.h"
#include "shell/services/UsageEvents.h"
#include "shell/state/Variables.h"

using PortalValues::IsOn;

namespace {
QString WindowState(const QWidget& window) {
  if (window.isMinimized()) return "minimized";
  return window.isMaximized() ? "maximized" : "normal";
}

void SendPelkoEventForProductSelectorNavigationEvent(const TStartScreen& screen, const QString& action) {
  const auto* selector = screen.Find<TProductSelector>("PRODUCTSSELECTOR");
  if (!selector) return;
  SendPelkoEvent("startscreen.productNavigation." + action, [&](TPelkoData& data) {
    data.AddElement("actualSelectorWidth", selector->width());
    data.AddElement("requiredSelectorWidth", selector->RequiredWidth());
    data.AddElement("windowState", WindowState(screen.Window()));
  });
}

void SendPelkoEventForProductSelectorItemSelect(const QString& headlineId) {
  const TXmlNode headline = PortalCells::FindHeadline(headlineId);
  // In German for every user, so that the service can compare.
  if (headline)
    SendPelkoEvent("startscreen.productNavigation.select",
                   [&](TPelkoData& data) { data.AddElement("category", headline.AttributeOr("de")); });
}

/// The customer sees a gap where it is missing.
QString PictureOf(TXmlNode node, const QString& id) {
  const QString file = PortalValues::FileOf(node);
  if (!FileExists(file))
    TDefaultLogger::GetInstance()->Warn(
        "frmMain.GetProducts",
        Format("The picture of <%s id=\"%s\"> does not exist: %s", {node.Name(), id, file}));
  return file;
}
}  // namespace

TProductNavigation::TProductNavigation(TStartScreen& screen, TCategories& categories,
                                       TProductStart& productStart)
    : FScreen(screen), FCategories(categories), FProductStart(productStart) {
  const auto addArrow = [&](const char* action, const char* selector, const char* event,
                            void (TProductSelector::*scroll)()) {
    FScreen.AddAction(action, [&screen, selector, event, scroll] {
      if (*event) SendPelkoEventForProductSelectorNavigationEvent(screen, event);
      if (auto* control = screen.Find<TProductSelector>(selector)) (control->*scroll)();
    });
  };
  addArrow("actGetProductsSelectorLeft", "PRODUCTSSELECTOR", "scrollLeft", &TProductSelector::Prior);
  addArrow("actGetProductsSelectorRight", "PRODUCTSSELECTOR", "scrollRight", &TProductSelector::Next);
  addArrow("actGetCausesSelectorLeft", "CAUSESSELECTOR", "", &TProductSelector::Prior);
  addArrow("actGetCausesSelectorRight", "CAUSESSELECTOR", "", &TProductSelector::Next);
}

void TProductNavigation::Connect() {
  if (auto* products = FScreen.Find<TProductSelector>("PRODUCTSSELECTOR"))
    QObject::connect(products, &TProductSelector::ItemClicked, products,
                     [this](const QString& key) { ProductsSelectorItemClick(key); });
  if (auto* causes = FScreen.Find<TProductSelector>("CAUSESSELECTOR"))
    QObject::connect(causes, &TProductSelector::ItemClicked, causes,
                     [this](const QString& key) { CausesSelectorItemClick(key); });
}

void TProductNavigation::GetProducts() {
  auto* products = FScreen.Find<TProductSelector>("PRODUCTSSELECTOR");
  if (!products) return;
  for (const TXmlNode headline : Variables::xmlPortal->Root().Child("startscreen"))
    if (const QString id = headline.AttributeOr("id"); IsOn(headline, "enabled") && !id.isEmpty())
      products->AddItem(PictureOf(headline, id), id);
  products->ShowSelector();
}

void TProductNavigation::ProductsSelectorItemClick(const QString& key) {
  if (FScreen.Busy) return;
  const TBusyFlag busy(FScreen.Busy);
  FScreen.FinalizeDesignSelection();
  Variables::DefaultSelect();
  SendPelkoEventForProductSelectorItemSelect(key);
  FCategories.GetCategories(key, true);
}

void TProductNavigation::SelectProductSelectorItem(const QString& key) {
  auto* products = FScreen.Find<TProductSelector>("PRODUCTSSELECTOR");
  if (!products) {
    TDefaultLogger::GetInstance()->Warn("frmMain.SelectProductSelectorItem",
                                        "Control of productselector could not be found");
    return;
  }
  const QString id = PortalCells::FindHeadline(key).AttributeOr("id");  // a link may write it in any case
  products->SelectItem(static_cast<int>(products->Keys().indexOf(id)) + 1);
}

void TProductNavigation::DeselectProductSelector() {
  if (auto* products = FScreen.Find<TProductSelector>("PRODUCTSSELECTOR")) products->Deselect();
}

void TProductNavigation::OpenStartCategory() {
  const QString headline = Variables::xmlPortal->Root().Child("startscreen").AttributeOr("startheadline");
  if (FScreen.Busy || headline.isEmpty()) return;
  const TBusyFlag busy(FScreen.Busy);
  Variables::DefaultSelect();
  SelectProductSelectorItem(headline);
  FCategories.GetCategories(headline, true);
}

void TProductNavigation::GetCauses(TXmlNode causes) {
  auto* selector = FScreen.Find<TProductSelector>("CAUSESSELECTOR");
  if (!selector || !causes.FirstChild()) return;
  selector->Clear();
  for (const TXmlNode cause : causes)
    if (IsOn(cause, "enabled"))
      selector->AddItem(
          PictureOf(cause, cause.AttributeOr("category")),
          Format("SELECTARTICLE;%s;%s;%s", {cause.AttributeOr("product"), cause.AttributeOr("article"),
                                            cause.AttributeOr("category")}));
  selector->ShowSelector();
}

void TProductNavigation::CausesSelectorItemClick(const QString& key) {
  if (FScreen.Busy) return;
  const TBusyFlag busy(FScreen.Busy);
  const TActionLink link(key);
  if (link.Keyword != "SELECTARTICLE" || link.Parts.size() < 2) return;
  const QString cause = link.Parts.value(2);  // only for the library of designs
  TDefaultLogger::GetInstance()->Info(
      "frmMain.CausesSelectorItemClick",
      Format("Product:%s|Article:%s|Cause:%s", {link.Parts[0], link.Parts[1], cause}));
  FProductStart.StartArticle(link.Parts[0], link.Parts[1], cause);
}
