#pragma once

#include <functional>

/// Does the work on a thread of its own, and returns when it has ended. Windows are painted meanwhile, while
/// clicks and keys wait; a wait window tells why. What the work raises, this raises.
void WorkBesideWindows(const std::function<void()>& work);
