#pragma once

#include "platform/graphics/Bitmap32.h"

#include <QWidget>

#include <vector>

/// Pictures of pages side by side in its middle, each in a frame, as large as its height and its width allow.
class TSampleRow : public QWidget {
  Q_OBJECT
 public:
  using QWidget::QWidget;
  /// All have the proportions of the first.
  void SetSamples(const std::vector<TBitmap32>& samples);
  const std::vector<TBitmap32>& Samples() const { return FSamples; }

 protected:
  void paintEvent(QPaintEvent* event) override;

 private:
  std::vector<TBitmap32> FSamples, FScaled;
};
