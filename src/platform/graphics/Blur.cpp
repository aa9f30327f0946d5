#include "platform/graphics/Blur.h"

#include <algorithm>

void RunningAverage(std::span<const quint32> source, std::span<quint32> target, int width, int ahead) {
  Q_ASSERT(source.size() == target.size() && width > 0 && ahead >= 0 && ahead < width);
  // Dividing would be the slow part. A half more keeps the product clear of whole numbers, whatever it loses.
  const double reciprocal = 1.0 / width;
  const ptrdiff_t count = std::ssize(source);
  qint64 sum = 0;
  for (ptrdiff_t i = 0; i < std::min<ptrdiff_t>(ahead, count); ++i) sum += source[static_cast<size_t>(i)];
  for (ptrdiff_t i = 0; i < count; ++i) {
    const ptrdiff_t entering = i + ahead, leaving = entering - width;
    if (entering < count) sum += source[static_cast<size_t>(entering)];
    if (leaving >= 0) sum -= source[static_cast<size_t>(leaving)];
    target[static_cast<size_t>(i)] = static_cast<quint32>((static_cast<double>(sum) + 0.5) * reciprocal);
  }
}
