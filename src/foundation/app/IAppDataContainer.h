#pragma once

#include "foundation/core/Types.h"

class TSettings;

/// The typed data that many windows share. Changes of the settings and the basket are saved at once.
class IAppDataContainer : public IBaseInterface {
 public:
  virtual TSettings& GetSettings() = 0;
};
