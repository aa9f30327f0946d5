#pragma once

#include "basket/model/Basket.h"
#include "shell/state/AppDataContainer.h"

/// The settings of the program's parts, and a basket that is kept in no file.
struct TDataWithBasket : TAppDataContainer {
  explicit TDataWithBasket(TSettings& settings) : Settings(settings) {}
  TSettings& GetSettings() override { return Settings; }
  TBasket& GetBasket() override { return Basket; }
  TSettings& Settings;
  TBasket Basket;
};
