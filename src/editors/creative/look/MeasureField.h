#pragma once

#include <QDoubleSpinBox>

#include <optional>

/// A length or an angle with two decimals, which knows whether the customer has entered it.
class TMeasureField : public QDoubleSpinBox {
  Q_OBJECT
 public:
  TMeasureField(const QString& name, const QString& meaning);

  void Show(float measure);
  /// What was typed or stepped to, but no more than `limit`; it may equal what was shown, which other
  /// selected shapes need not have. Nothing while it is only shown: a shape must not move by what rounding
  /// has taken away. An entry is given once, or it would return with the next one for other shapes.
  std::optional<float> TakeEntry(std::optional<float> limit = {});
  void stepBy(int steps) override;

 signals:
  void Entered();

 protected:
  bool event(QEvent* event) override;
  QValidator::State validate(QString& text, int& position) const override;
  void fixup(QString& text) const override;
  void keyPressEvent(QKeyEvent* event) override;
  void wheelEvent(QWheelEvent* event) override;

 private:
  bool FIsEntered = false;
};
