#include "home/startscreen/StartPage.h"

#include "foundation/core/ILogger.h"
#include "home/startscreen/ActionLinks.h"
#include "home/startscreen/StartScreen.h"
#include "platform/files/Paths.h"
#include "platform/web/BrowserPane.h"
#include "products/lookups/CatalogueDocuments.h"

#include <utility>

namespace {
void Warn(const QString& method, const QString& message) {
  TDefaultLogger::GetInstance()->Warn("frmMain." + method, message);
}
}  // namespace

void TStartPage::Connect() {
  auto* pane = FScreen.Find<TBrowserPane>("DEFAULTSITE");
  if (!pane) return;
  pane->SetBeforeNavigate(
      [this](const TNavigation& navigation) { return StartpagesBeforeNavigate(navigation); });
  QObject::connect(pane, &TBrowserPane::NavigationFinished, pane, [this] { FIsLoading = false; });
  const QString page =
      ResourcesFolder() + "Html/StartPage/STARTPAGE001." + CatalogueDocuments::Settings().GetLanguageId();
  if (FileExists(page)) {
    FPage = page;
    pane->Navigate(page);
  } else {
    Warn("FormCreate", "file not exists:" + page);
    pane->hide();
  }
}

void TStartPage::SetStartpagesVisible(bool value) {
  FRefreshWebBrowser = value;
  auto* pane = FScreen.Find<TBrowserPane>("DEFAULTSITE");
  if (!pane) return Warn("SetStartpagesVisible", "Control of defaultsite could not be found");
  if (value && std::exchange(FHasLeftPage, false)) pane->Navigate(FPage);
  pane->setVisible(value && HasPage());
}

bool TStartPage::StartpagesBeforeNavigate(const TNavigation& navigation) {
  if (navigation.Cause == TNavigationCause::Redirect) return FIsLoading || FRefreshWebBrowser;
  if (navigation.Cause != TNavigationCause::LinkClicked) return FIsLoading = true;
  FRefreshWebBrowser = false;
  const QString link = navigation.Text();
  if (!TActionLink(link).IsKnown()) return FIsLoading = FHasLeftPage = true;
  FScreen.PostActionLink(link);
  return false;
}
