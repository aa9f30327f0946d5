#pragma once

#include "basket/context/ShoppingBasketModel.h"

/// What follows an order that the shop has, or that is on a disc. The basket is emptied before anything is
/// shown, and no step can keep another from running: a basket that stayed full would be ordered twice.
class TOrderCompletion : public TLoggedObject {
  LOGGED_CLASS(TOrderCompletion)

 public:
  /// `showBasket` brings the window, which stands behind the messages, up to date.
  TOrderCompletion(IShoppingBasketModel& model, IUIServices& uiServices, IPresenterNavigation& navigation,
                   std::function<void()> showBasket)
      : FSettings(model.GetSettings()),
        FBasket(model.GetBasket()),
        FUIServices(uiServices),
        FNavigation(navigation),
        FShowBasket(std::move(showBasket)) {}

  /// A completed order, online or on a disc, ends on the start screen; neither call raises.
  void CompleteOnlineOrder(const QString& ordersList);
  void CompleteDiscOrder();

 private:
  void EmptyBasket(bool wasOnline);
  void ClearBasket(bool wasOnline);
  void ShowTransferResultInfo(const QString& ordersList);
  void WarnIfNotSaved() const;
  void Leave();
  void Try(const char* step, const std::function<void()>& work) const;

  const TSettings& FSettings;
  TBasket& FBasket;
  IUIServices& FUIServices;
  IPresenterNavigation& FNavigation;
  const std::function<void()> FShowBasket;
};
