#pragma once

#include <QLabel>

/// Tells what a job is at, often the name of a file or project. Too long ones lose their middle, so that the
/// window stands still while the text changes.
class THintLabel : public QLabel {
 public:
  THintLabel(int lines, QWidget* parent);
  QSize minimumSizeHint() const override;
  QSize sizeHint() const override { return minimumSizeHint(); }

 protected:
  void paintEvent(QPaintEvent* event) override;

 private:
  int FLines;
};
