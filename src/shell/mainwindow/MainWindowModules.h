#pragma once

class IMvpRegistry;

/// Adds "MAIN", whose window is made when the application controller takes the module.
void RegisterMainWindowModules(IMvpRegistry& registry);
