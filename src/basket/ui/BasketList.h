#pragma once

#include "basket/ui/LineFrames.h"
#include "platform/controls/Panel.h"

#include <QHash>

class IDesignTools;
class QBoxLayout;

/// The lines of the basket below their column heads; the only part of the window that scrolls. A line keeps
/// its frame from one display to the next, and so its focus and what is being typed.
class TBasketList : public TPanel {
  Q_OBJECT
 public:
  TBasketList();
  void Display(const QList<TShoppingBasketDisplayItem>& items, IDesignTools& designTools);

 signals:
  void ActionChosen(const QString& id, TBasketItemActions action);
  void QuantityChanged(const QString& id, int newQuantity);

 private:
  TBasketLineFrame* NewFrame(const TShoppingBasketDisplayItem& item, IDesignTools& designTools);

  QLabel* const lblEmpty;
  QBoxLayout* const FRows;
  QHash<std::pair<QString, TBasketItemTypes>, TBasketLineFrame*> FFrames;
};
