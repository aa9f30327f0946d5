#include "editors/assistant/SampleRow.h"

#include "platform/graphics/Stretch.h"

#include <QPainter>

void TSampleRow::SetSamples(const std::vector<TBitmap32>& samples) {
  FSamples = samples;
  FScaled.clear();
  update();
}

void TSampleRow::paintEvent(QPaintEvent*) {
  constexpr int Gap = 10, MostSamples = 4;
  if (FSamples.empty()) return;
  // Room is kept for a full row, so that the pages keep their size when fewer are found.
  const int count = static_cast<int>(FSamples.size()), places = std::max(count, MostSamples);
  const QSize size = QSize(FSamples[0].Width(), FSamples[0].Height())
                         .scaled((width() + Gap) / places - Gap, height(), Qt::KeepAspectRatio);
  if (size.isEmpty()) return;
  const QSize pixels = size * devicePixelRatioF();
  if (FScaled.empty() || FScaled[0].Width() != pixels.width()) {
    FScaled.clear();
    for (const TBitmap32& sample : FSamples)
      FScaled.push_back(Stretched(sample, pixels, TStretchFilter::Lanczos));
  }
  QPainter painter(this);
  painter.setPen(Qt::black);
  QRect place({(width() + Gap - count * (size.width() + Gap)) / 2, (height() - size.height()) / 2}, size);
  for (const TBitmap32& sample : FScaled) {
    painter.drawImage(place, sample.AsImage());
    painter.drawRect(QRectF(place).adjusted(0.5, 0.5, -0.5, -0.5));
    place.translate(size.width() + Gap, 0);
  }
}
