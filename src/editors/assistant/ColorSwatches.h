#pragma once

#include "platform/graphics/Color.h"

#include <QWidget>

#include <vector>

class QAbstractButton;
class TPicture;

/// A row of colours to choose from, with a marker on the chosen one.
class TColorSwatches : public QWidget {
  Q_OBJECT
 public:
  explicit TColorSwatches(QWidget* parent = nullptr);

  void SetColors(const std::vector<TColor>& colors);
  void Mark(int index);

  std::vector<QAbstractButton*> Swatches;
  TPicture* imgSelectedColorBright;  ///< for a white swatch
  TPicture* imgSelectedColorDark;

 signals:
  void Chosen(int index);

 private:
  std::vector<TColor> FColors;
};
