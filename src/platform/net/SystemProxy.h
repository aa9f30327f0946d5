#pragma once

#include "platform/net/Transfer.h"

/// The proxy that the desktop's settings or the environment name for an address; without a server when there
/// is none. Only HTTP proxies count.
TProxy SystemProxy(const QString& address);
