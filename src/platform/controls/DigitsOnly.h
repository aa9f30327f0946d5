#pragma once

#include <QRegularExpressionValidator>

class QLineEdit;

/// Lets a field take digits alone, and drops the blanks and line ends that were copied along with them.
class TDigitsOnly : public QRegularExpressionValidator {
 public:
  static constexpr char Around[] = R"(^\s+|\s+$)";
  /// For the numbers of telephones and cards. Elsewhere "10 20" is no 1020.
  static constexpr char Between[] = R"([\s/-])";

  explicit TDigitsOnly(QLineEdit& field, const char* dropped = Around, const char* taken = "[0-9]*");

  State validate(QString& text, int& position) const override;

 private:
  const QLineEdit& FField;
  const QRegularExpression FDropped;
};
