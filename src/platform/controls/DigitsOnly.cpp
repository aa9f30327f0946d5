#include "platform/controls/DigitsOnly.h"

#include <QLineEdit>

TDigitsOnly::TDigitsOnly(QLineEdit& field, const char* dropped, const char* taken)
    : QRegularExpressionValidator(QRegularExpression(taken), &field),
      FField(field),
      FDropped(dropped, QRegularExpression::UseUnicodePropertiesOption) {}  // web pages have other blanks

QValidator::State TDigitsOnly::validate(QString& text, int& position) const {
  QString digits = text;
  digits.remove(FDropped);
  if (digits == text) return QRegularExpressionValidator::validate(text, position);
  // The field has cut a longer paste before it asks, perhaps in the middle of the number.
  if (digits.isEmpty() || text.size() >= FField.maxLength()) return Invalid;
  int before = static_cast<int>(text.left(position).remove(FDropped).size());
  if (QRegularExpressionValidator::validate(digits, before) != Acceptable) return Invalid;
  text = digits;
  position = before;
  return Intermediate;  // the text as it was is no number
}
