#pragma once

class IMvpRegistry;

/// Adds the modules of all rooms. "MAIN" makes the main window; nothing before it may open one.
void RegisterProgramModules(IMvpRegistry& registry);
