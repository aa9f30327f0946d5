#pragma once

class IMvpRegistry;

/// Adds the builders of this room's modules.
void RegisterOfferModules(IMvpRegistry& registry);
