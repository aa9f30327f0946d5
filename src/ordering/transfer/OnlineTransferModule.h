#pragma once

class IMvpRegistry;

/// "ONLINETRANSFER": opened with an IOnlineTransferParams, it places the order inside that very call and goes
/// back by itself.
void RegisterOnlineTransferModule(IMvpRegistry& registry);
