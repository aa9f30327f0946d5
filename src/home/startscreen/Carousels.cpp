#include "home/startscreen/Carousels.h"

#include "home/startscreen/StartScreen.h"
#include "products/windows/ProductSelector.h"

#include <QAction>

namespace {
constexpr struct {
  const char *Selector, *LeftArrow, *RightArrow, *LeftAction, *RightAction;
} Names[] = {{"PRODUCTSSELECTOR", "BTNPRODUCTSLEFT", "BTNPRODUCTSRIGHT", "actGetProductsSelectorLeft",
              "actGetProductsSelectorRight"},
             {"CAUSESSELECTOR", "CAUSESSELECTORLEFT", "CAUSESSELECTORRIGHT", "actGetCausesSelectorLeft",
              "actGetCausesSelectorRight"}};
}  // namespace

void Carousels::ConnectArrows(TStartScreen& screen) {
  for (const auto& names : Names) {
    auto* selector = screen.Find<TProductSelector>(names.Selector);
    if (!selector) continue;
    const auto update = [selector, left = screen.ActionByName(names.LeftAction),
                         right = screen.ActionByName(names.RightAction)] {
      const bool prior = selector->CanScrollPrior(), next = selector->CanScrollNext();
      for (const auto& [action, scrolls] : {std::pair(left, prior), std::pair(right, next)}) {
        if (!action) continue;
        action->setVisible(prior || next);
        action->setEnabled(scrolls);
      }
    };
    QObject::connect(selector, &TProductSelector::ScrollRangeChanged, selector, update);
    update();
  }
}

void Carousels::Fit(const TStartScreen& screen) {
  for (const auto& names : Names) {
    auto* selector = screen.Find<TProductSelector>(names.Selector);
    if (!selector) continue;
    // Both stand in a panel of their own width, which need not be that of the window.
    const int room = selector->parentWidget()->width();
    const auto* left = screen.Find<QWidget>(names.LeftArrow);
    const auto* right = screen.Find<QWidget>(names.RightArrow);
    if (left) {
      selector->SetClientLeft(left->width());
      selector->SetClientWidth(room - left->width() - (right ? right->width() + 2 : 1));
    } else {
      selector->SetClientLeft((room - selector->width()) / 2);
    }
  }
}
