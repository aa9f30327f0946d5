#pragma once

#include "shell/productstart/ProductRoutes.h"

class IMvpRegistry;

/// "BOOKASSISTANT", which takes a TArticleSelectionParam.
void RegisterAssistantModule(IMvpRegistry& registry);

/// The start screen's way into it.
class TBookAssistant : public IBookAssistant {
 public:
  TBookAssistantResult Run(TNonPrintProject& project) override;
};
