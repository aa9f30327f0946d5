#pragma once

#include "foundation/core/Exceptions.h"

#include <limits>

/// Sums are made in 64 bits; baskets and orders hold 32. Raises ERangeCheckException for more.
inline int CheckedAmount(qint64 amount) {
  if (amount > std::numeric_limits<int>::max() || amount < std::numeric_limits<int>::min())
    Raise(ERangeCheckException("Amount is out of range", TSource(QString::number(amount))));
  return static_cast<int>(amount);
}
