#pragma once

class TMvpRegistry;

/// Adds the modules of all rooms. "MAIN" makes the main window; nothing before it may open one.
void RegisterProgramModules(TMvpRegistry& registry);
