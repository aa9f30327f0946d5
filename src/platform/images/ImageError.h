#pragma once

#include <stdexcept>

/// A picture is damaged, cut off, of an unknown kind, or cannot be encoded. Files that cannot be opened or
/// written raise EFileError instead, and a picture for which the memory does not suffice std::bad_alloc.
class EImageError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};
