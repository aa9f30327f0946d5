#pragma once

#include "home/startscreen/PortalCells.h"
#include "home/startscreen/StartScreen.h"

#include <QPointer>

#include <functional>
#include <vector>

class TArticleArea;
class TArticleTile;
class TProductStart;

/// Fills the area "ARTICLESSELECTOR" with the tiles of a category. A category is named by the six characters
/// of its headline followed by its own six.
class TArticlePanel {
 public:
  TArticlePanel(TStartScreen& screen, TProductStart& productStart)
      : FScreen(screen), FProductStart(productStart) {}

  /// Into an empty area. Whatever happens, the window can be resized again afterwards and no wait window
  /// stays.
  void GetArticles(const QString& categoryKey);
  /// Frees all tiles. The panel "CAUSESSELECTORPANEL" is taken back into the window before, hidden.
  void ClearArticles();
  /// Puts the tiles to their places after the window has changed its size.
  void SetArticlePosition(const QString& categoryKey);

  /// Fills the carousel of occasions that stands above the tiles of some categories.
  std::function<void(TXmlNode causes)> OnGetCauses;

 private:
  void ShowHeader(const PortalCells::TCategory& category);
  void BuildTiles(TArticleArea& area, const PortalCells::TCategory& category);
  void OpenVideoLater(const QString& address);
  /// Gives the height that they take.
  int PlaceCauses(TArticleArea& area, const PortalCells::TCategory& category);
  void AddHint(TArticleArea& area, TXmlNode node);

  TStartScreen& FScreen;
  TProductStart& FProductStart;
  std::vector<QPointer<TArticleTile>> FTiles;  ///< in the order of the cells
};
