#pragma once

#include <QtGlobal>

/// The nearest whole number, halves upwards, for inner loops: the library's own rounding is a call.
/// The value must stay within 32 bits.
inline int Nearest(double value) {
  constexpr qint64 Positive = qint64{1} << 40;  // cutting off is rounding down there
  return static_cast<int>(static_cast<qint64>(value + (Positive + 0.5)) - Positive);
}
