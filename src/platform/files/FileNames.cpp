/*
 * Finds the first control character or one of nine listed signs; an empty name has none.
 */
#include "platform/files/FileNames.h"

#include <algorithm>

std::optional<QChar> ForbiddenSignIn(const QString& name) {
  const auto sign = std::ranges::find_if(
      name, [](QChar letter) { return letter < u' ' || QStringView(u"/\\:*\"?<>|").contains(letter); });
  return sign == name.end() ? std::nullopt : std::optional(*sign);
}
