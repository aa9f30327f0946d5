#pragma once

#include "basket/context/ShoppingBasketModel.h"

/// What follows an order that the shop has, or that is on a disc. The basket is emptied before anything is
/// shown, and no step can keep another from running: a basket that stayed full would be ordered twice.
class TOrderCompletion : public TLoggedObject {
  LOGGED_CLASS(TOrderCompletion)

 public:
  TOrderCompletion(IShoppingBasketModel& model, IUIServices& uiServices, IPresenterNavigation& navigation)
      : FSettings(model.GetSettings()),
        FBasket(model.GetBasket()),
        FUIServices(uiServices),
        FNavigation(navigation) {}

  /// Both end on the start screen, and never raise.
  void CompleteOnlineOrder(const QString& ordersList);
  void CompleteDiscOrder();

 private:
  void EmptyBasket();
  void ShowTransferResultInfo(const QString& ordersList);
  void Leave();
  void Try(const char* step, const std::function<void()>& work) const;

  const TSettings& FSettings;
  TBasket& FBasket;
  IUIServices& FUIServices;
  IPresenterNavigation& FNavigation;
};
