#pragma once

#include "sampleshop/Page.h"

#include <optional>

/// The help for a window of the program, by the topic that it asks for: "mfr001".
std::optional<TShopPage> HelpTopicPage(const QString& topic);
