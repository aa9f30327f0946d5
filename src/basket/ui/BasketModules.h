#pragma once

class TMvpRegistry;

/// Adds "SHOPPINGBASKET".
void RegisterBasketModules(TMvpRegistry& registry);
