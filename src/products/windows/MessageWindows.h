#pragma once

#include "products/lookups/MessagePages.h"

/// The windows of the running program.
class TMessageWindows : public IMessageWindows {
 public:
  bool ShowHtmlFile(const QString& file, bool canDisable) override;
  bool ShowInformation(const QString& html, bool canDisable) override;
};
