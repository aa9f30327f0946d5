#pragma once

#include "editors/creative/preview/PageStripList.h"
#include "platform/controls/Panel.h"

class QToolButton;
class TPageRules;

/// "pnlPages": the pages of the document in a row, the buttons that move, add and delete them, and the last
/// tile, whose halves delete and add. TPagesController fills it.
class TPageStripPanel : public TPanel {
  Q_OBJECT
 public:
  explicit TPageStripPanel(QWidget* parent);

  void SetLastPageItem(const QString& caption, QSize pictureSize);
  /// Buttons and tile show what is possible.
  void ShowRules(const TPageRules& rules);

  TPageStripList* vrtPages;
  TPanel* pnlPageButtons;
  QToolButton *btnPageLeft, *btnPageRight, *btnPageAdd, *btnPageDelete;

 signals:
  void TileDeleteClicked();
  void TileAddClicked();

 private:
  void SetLastPageBMP();

  QSize FTileSize;
};
