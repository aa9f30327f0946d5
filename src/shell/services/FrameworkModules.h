#pragma once

class TMvpRegistry;

/// Adds the builders of this room's modules. Each room with modules has such a function; `app/` calls them.
void RegisterFrameworkModules(TMvpRegistry& registry);
