#pragma once

#include <QString>

class TStartScreen;
struct TNavigation;

/// The page "DEFAULTSITE" that covers the articles until a product is chosen. Its links may lead to products,
/// categories and articles. It may refresh itself until somebody has clicked in it.
class TStartPage {
 public:
  explicit TStartPage(TStartScreen& screen) : FScreen(screen) {}
  /// Once, when the controls are built; opens the portal's page.
  void Connect();

  /// Always begins with the portal's page, wherever its links have led.
  void SetStartpagesVisible(bool value);
  /// False when the portal has none; nothing is shown then.
  bool HasPage() const { return !FPage.isEmpty(); }
  /// To be cleared while a window is open over the page.
  bool& RefreshWebBrowser() { return FRefreshWebBrowser; }

 private:
  /// False cancels it. Runs inside the browser's engine.
  bool StartpagesBeforeNavigate(const TNavigation& navigation);

  TStartScreen& FScreen;
  QString FPage;
  bool FHasLeftPage = false;
  /// A page is on its way. The engine calls a server's redirect and a page's own refresh alike; only the
  /// first comes meanwhile.
  bool FIsLoading = false;
  bool FRefreshWebBrowser = true;
};
