#include "home/window/MenuActions.h"

#include "foundation/core/Context.h"
#include "foundation/core/Exceptions.h"
#include "home/projectlist/frmProjects.h"
#include "home/startscreen/ArticlePanel.h"
#include "home/startscreen/Categories.h"
#include "home/startscreen/ProductNavigation.h"
#include "home/startscreen/StartPage.h"
#include "home/startscreen/TileVideo.h"
#include "home/window/SavedProjectOpening.h"
#include "platform/application/Messages.h"
#include "platform/controls/Picture.h"
#include "platform/files/Paths.h"
#include "platform/forms/ActionLink.h"
#include "platform/forms/Guards.h"
#include "products/lookups/CatalogueDocuments.h"
#include "shell/services/HelpPages.h"
#include "shell/services/UsageEvents.h"
#include "shell/state/ExternalServices.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

#include <QAction>

using CatalogueDocuments::Settings;

namespace {
constexpr char BasketModule[] = "SHOPPINGBASKET";
constexpr quint32 LastShellError = 32;
constexpr int PageWidth = 800, PageHeight = 630;

TExternalServices ExternalServices() { return TExternalServices(TContext<IOsTools>::GetInstance()); }

void SendPelkoEventForGettingStartsite() {
  const auto* sender = ActionComponent();
  if (qobject_cast<const QLabel*>(sender)) SendModuleEvent("startscreen.showStartsite", "trigger", "label");
  if (qobject_cast<const TPicture*>(sender)) SendModuleEvent("startscreen.showStartsite", "trigger", "logo");
}

QString HelpTopic() {
  const struct {
    const char *Module, *Topic;
  } topics[] = {{BasketModule, "ORD001"},
                {"CREATIVEEDITOR", "CRE001"},
                {"LASEREDITOR", "CRE001"},
                {"PHOTOWALLEDITOR", "PWA001"}};
  for (const auto& [module, topic] : topics)
    if (MainApp.GetController()->IsActionActive(module)) return topic;
  return "MFR001";
}
}  // namespace

TMenuActions::TMenuActions(TStartScreen& screen, TArticlePanel& articles, TCategories& categories,
                           TProductNavigation& products, TStartPage& startPage)
    : FScreen(screen),
      FArticles(articles),
      FCategories(categories),
      FProducts(products),
      FStartPage(startPage) {
  FScreen.AddAction("actGetStartsite", [this] {
    if (FScreen.Busy) return;
    SendPelkoEventForGettingStartsite();
    GetStartsite();
  });
  FScreen.AddAction("actGetBasket", [this] { GetBasket(); });
  AddModule("actGetInfo", "startscreen.openService", "INFO");
  AddModule("actGetSettings", "startscreen.openSettings", "SETTINGS");
  FScreen.AddAction("actGetUpgrade", [] {});  // portals may name it
  AddModule("actGetPrices", "startscreen.openPricelist", "PRICELIST");
  FScreen.AddAction("actGetMyProjects", [this] { GetMyProjects(); });

  AddAddress("actGetTerms", "startscreen.showTerms", [] { return ExternalServices().ShowTerms(); });
  AddAddress("actGetPrivacyStatement", "startscreen.showPrivacystatement",
             [] { return ExternalServices().ShowPrivacyStatement(); });
  AddAddress("actGetDeliveryTimes", "startscreen.showDeliverytimes",
             [] { return ExternalServices().ShowDeliveryTimes(); });
  AddAddress(
      "actGetWebsite", "startscreen.showWebsite",
      [] { return TContext<IOsTools>::GetInstance()->ShellOpen(Settings().GetWebUrl()); }, true);
  AddPage("actGetContact", _("Kontakt"), "Contact",
          _("Kontakt-Informationen konnten nicht\n\rangezeigt werden."));
  AddPage("actGetCustomerService", _("Kundenservice"), "CustomerService",
          _("Informationen zum Kundenservice\n\rkonnten nicht angezeigt werden."));
  QAction& help = FScreen.AddAction("actGetHelp", [this] { GetHelp(); });
  help.setShortcut(Qt::Key_F1);
  FScreen.Window().addAction(&help);
}

void TMenuActions::AddModule(const QString& action, const QString& event, const QString& module) {
  FScreen.AddAction(action, [this, event, module] {
    if (FScreen.Busy) return;
    SendModuleEvent(event);
    TileVideo::StopVideos(FScreen.Window());
    const TBusyFlag keepsPage(FStartPage.RefreshWebBrowser(), false);
    MainApp.GetController()->ExecuteOnTop(module);
  });
}

void TMenuActions::AddAddress(const QString& action, const QString& event,
                              const std::function<quint32()>& open, bool heedsBusy) {
  FScreen.AddAction(action, [this, event, open, heedsBusy] {
    if (heedsBusy && FScreen.Busy) return;
    SendModuleEvent(event);
    TileVideo::StopVideos(FScreen.Window());
    if (open() <= LastShellError)
      MainApp.GetUIServices()->ShowInfoMessage(_("Die Internetseite konnte nicht geöffnet werden."));
  });
}

void TMenuActions::AddPage(const QString& action, const QString& caption, const QString& file,
                           const QString& failure) {
  FScreen.AddAction(action, [this, caption, file, failure] {
    if (FScreen.Busy) return;
    TileVideo::StopVideos(FScreen.Window());
    const TBusyFlag keepsPage(FStartPage.RefreshWebBrowser(), false);
    const QString path = ResourcesFolder() + "Html/" + file + '.' + Settings().GetLanguageId();
    try {
      MainApp.GetUIServices()->ShowHtmlFile(caption, path, false, PageWidth, PageHeight);
    } catch (const std::exception& error) {
      TDefaultLogger::GetInstance()->Warn(
          "frmMain." + file, (FileExists(path) ? "Corrupt Html-File:" : "file not exists:") + path + ' ' +
                                 ExceptionMessage(error));
      MainApp.GetUIServices()->ShowInfoMessage(failure);
    }
  });
}

void TMenuActions::GetStartsite() {
  LeaveCategory();
  // Instead of an empty window.
  if (!FStartPage.HasPage()) FProducts.OpenStartCategory();
}

void TMenuActions::LeaveCategory() {
  const TBusyFlag busy(FScreen.Busy);
  FScreen.SelectedCategory.clear();
  FStartPage.SetStartpagesVisible(true);
  FArticles.ClearArticles();
  FCategories.ClearCategories();
  FProducts.DeselectProductSelector();
  IApplicationController& controller = *MainApp.GetController();
  if (controller.IsActionActive(BasketModule)) controller.SwitchTo(controller.GetActiveModule(), "MAIN");
}

void TMenuActions::GetBasket() {
  if (FScreen.Busy || !FScreen.Find<QWidget>("BODY")) return;
  SendModuleEvent("startscreen.openCart");
  TileVideo::StopVideos(FScreen.Window());
  const TBusyFlag busy(FScreen.Busy), keepsPage(FStartPage.RefreshWebBrowser(), false);
  MainApp.GetController()->ExecuteOnTop(BasketModule);
  if (auto* picture = FScreen.Find<TPicture>("BASKET"))
    picture->LoadFile(ResourcesFolder() + "KeyAccount/BUTTON00002.png");
}

void TMenuActions::GetMyProjects() {
  if (FScreen.Busy) return;
  SendModuleEvent("startscreen.openProjectManagement");
  TileVideo::StopVideos(FScreen.Window());
  {
    const TBusyFlag busy(FScreen.Busy), keepsPage(FStartPage.RefreshWebBrowser(), false);
    const TModalResult result = TfrmProjects(&FScreen.Window()).ShowModal();
    if (const QString file = Variables::Project.FileName; result == mrYes && FileExists(file))
      OpenSavedProject(FScreen.Window(), file);
    if (result != mrOk) return;
  }
  CreateOrRefreshBasket();
}

void TMenuActions::CreateOrRefreshBasket() {
  IApplicationController& controller = *MainApp.GetController();
  if (!controller.IsActionActive(BasketModule)) {
    GetBasket();
  } else if (auto* shown =
                 dynamic_cast<IActivateNotification*>(std::to_address(controller.GetActiveModule()))) {
    shown->NotifyActivate();
  }
}

void TMenuActions::GetHelp() {
  if (FScreen.Busy) return;
  TileVideo::StopVideos(FScreen.Window());
  const TBusyFlag keepsPage(FStartPage.RefreshWebBrowser(), false);
  const QString topic = HelpTopic();
  TDefaultLogger::GetInstance()->Info("frmMain.actGetHelpExecute", "lnk:" + topic);
  GetHelpTopic(topic);
}
