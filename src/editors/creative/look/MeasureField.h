#pragma once

#include <QDoubleSpinBox>

#include <optional>

/// A length or an angle with two decimals, which knows whether the customer has changed what it was given.
class TMeasureField : public QDoubleSpinBox {
  Q_OBJECT
 public:
  TMeasureField(const QString& name, const QString& meaning);

  void Show(float measure);
  /// What was typed, but no more than `limit`. Nothing while it reads as it was shown: a shape must not move
  /// by what rounding has taken away.
  std::optional<float> Changed(std::optional<float> limit = {});

 signals:
  void Entered();

 protected:
  QValidator::State validate(QString& text, int& position) const override;
  void fixup(QString& text) const override;
  void keyPressEvent(QKeyEvent* event) override;
  void wheelEvent(QWheelEvent* event) override;

 private:
  double FShown = 0;
};
