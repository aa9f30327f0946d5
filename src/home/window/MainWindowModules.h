#pragma once

class TMvpRegistry;

/// Adds "MAIN", whose window is made when the application controller takes the module.
void RegisterMainWindowModules(TMvpRegistry& registry);
