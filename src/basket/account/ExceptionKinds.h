#pragma once

#include <exception>

/// For failure rules that let some classes of exceptions pass and wrap all others.
template <class... E>
bool IsOneOf(const std::exception& error) {
  return (dynamic_cast<const E*>(&error) || ...);
}
