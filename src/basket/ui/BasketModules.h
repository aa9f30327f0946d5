#pragma once

class IMvpRegistry;

/// Adds "SHOPPINGBASKET".
void RegisterBasketModules(IMvpRegistry& registry);
