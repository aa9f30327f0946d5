#pragma once

#include "shell/state/DocumentTools.h"

/// Registers every class that stored page documents may name: shapes, effects, masks and the page itself.
void RegisterDocumentClasses();

/// Makes page documents for rooms that do not know the engine.
class TPageDocumentFactory : public IPageDocumentFactory {
 public:
  std::unique_ptr<IPageDocument> CreateDocument() override;
  std::unique_ptr<IPageDocument> CreateTemplate() override;
};
