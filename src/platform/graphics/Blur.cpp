#include "platform/graphics/Blur.h"

#include <algorithm>

void RunningAverage(std::span<const quint32> source, std::span<quint32> target, int width, int ahead) {
  Q_ASSERT(source.size() == target.size() && width > 0 && ahead >= 0 && ahead < width);
  // Dividing by the width is the slow part; a multiplication finds the same whole number.
  const quint64 reciprocal = (quint64{1} << 47) / static_cast<quint64>(width) + 1;
  const ptrdiff_t count = std::ssize(source);
  quint64 sum = 0;
  for (ptrdiff_t i = 0; i < std::min<ptrdiff_t>(ahead, count); ++i) sum += source[static_cast<size_t>(i)];
  for (ptrdiff_t i = 0; i < count; ++i) {
    const ptrdiff_t entering = i + ahead, leaving = entering - width;
    if (entering < count) sum += source[static_cast<size_t>(entering)];
    if (leaving >= 0) sum -= source[static_cast<size_t>(leaving)];
    target[static_cast<size_t>(i)] = static_cast<quint32>(sum * reciprocal >> 47);
  }
}
