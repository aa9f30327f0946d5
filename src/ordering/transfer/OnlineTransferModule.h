#pragma once

#include "ordering/upload/KavOrder.h"

class TMvpRegistry;

/// "ONLINETRANSFER": opened with an IOnlineTransferParams, it places the order inside that very call and goes
/// back by itself.
void RegisterOnlineTransferModule(TMvpRegistry& registry, const TOrderPace& pace = {});
