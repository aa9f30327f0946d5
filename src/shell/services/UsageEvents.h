#pragma once

#include "foundation/net/PelkoEvent.h"

#include <functional>

/// Tells the shop's service what people use. What fails here is logged and never reaches the user.
void SendPelkoEvent(const QString& id, const std::function<void(TPelkoData&)>& fill);

/// Sends an event with the name of the active module, as most events have it, and one value more.
void SendModuleEvent(const QString& id, const QString& key = {}, const QString& value = {});
