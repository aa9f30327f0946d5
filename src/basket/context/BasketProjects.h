#pragma once

#include "products/lookups/ProjectLookups.h"

class IAppDataContainer;
class TBasket;

/// Loads those that are not loaded. One that is damaged stays out of reach, like one whose folder is away.
void LoadReadableProjects(TBasket& basket, IAppDataContainer& data);

/// Answers from the program's basket, whose projects it loads for that.
class TBasketProjects : public IBasketProjects {
 public:
  QStringList GetProjectIds(TProductGroup group) override;
};
