#pragma once

#include "operations/newproject/ProductRoutes.h"

class TMvpRegistry;

/// "BOOKASSISTANT", which takes a TArticleSelectionParam.
void RegisterAssistantModule(TMvpRegistry& registry);

/// The start screen's way into it.
class TBookAssistant : public IBookAssistant {
 public:
  TBookAssistantResult Run(TNonPrintProject& project) override;
};
