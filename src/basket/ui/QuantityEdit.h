#pragma once

#include <QLineEdit>

/// How many are ordered, from 1 to 999. It tells each such number as it is typed, and keeps the customer's
/// text and caret while the basket is priced anew.
class TQuantityEdit : public QLineEdit {
  Q_OBJECT
 public:
  explicit TQuantityEdit(QWidget* parent = nullptr);

  /// What the basket holds.
  void ShowQuantity(const QString& quantity);
  /// For the buttons beside it; nothing happens at the limits.
  void Step(int by);

 signals:
  void QuantityChanged(int quantity);

 protected:
  void keyPressEvent(QKeyEvent* event) override;
  void focusOutEvent(QFocusEvent* event) override;

 private:
  /// Nothing for a text that is no quantity.
  std::optional<int> Typed() const;
  void Send(int quantity);
  void Finish();
};
