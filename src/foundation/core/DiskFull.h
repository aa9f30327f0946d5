#pragma once

#include <exception>

/// Whether a write failed for lack of room, whichever exception tells of it, and whatever was raised for it
/// since.
bool IsDiskFull(const std::exception& error);
