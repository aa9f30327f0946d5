#pragma once

class IMvpRegistry;

/// Adds the builders of this room's modules. Each room with modules has such a function; `app/` calls them.
void RegisterFrameworkModules(IMvpRegistry& registry);
