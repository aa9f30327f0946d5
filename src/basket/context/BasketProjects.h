#pragma once

#include "catalogue/lookups/ProjectLookups.h"

/// Answers from the program's basket, whose projects it loads for that.
class TBasketProjects : public IBasketProjects {
 public:
  QStringList GetProjectIds(TProductGroup group) override;
};
