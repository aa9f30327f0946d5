#pragma once

#include "foundation/config/ProxySettings.h"
#include "platform/net/Transfer.h"

/// The proxy that calls take while the settings stand as they do now.
TProxy CurrentProxy(const TProxySettings& settings);
