#pragma once

#include <functional>

/// Runs a print job; when the printer fails, the user is told so.
void PrintOrTell(const std::function<void()>& print);
