#pragma once

class TMvpRegistry;

/// Adds the builders of this room's modules.
void RegisterCatalogueModules(TMvpRegistry& registry);
