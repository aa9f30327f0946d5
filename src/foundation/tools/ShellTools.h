#pragma once

#include "platform/text/Text.h"

namespace ShellTools {
/// In natural order: "img2" before "IMG10". A digit sorts before any other character.
inline int CompareStringOrdinal(const QString& left, const QString& right) {
  return CompareNatural(left, right);
}
}  // namespace ShellTools
