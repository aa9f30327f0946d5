#pragma once

class QHBoxLayout;
class QToolButton;
class QWidget;

/// A number between the buttons that lower and raise it.
struct TStepper {
  explicit TStepper(QWidget& number);

  QToolButton *btnQuantityMinus, *btnQuantityPlus;
  QHBoxLayout* Row;  ///< for the caller to place
};
