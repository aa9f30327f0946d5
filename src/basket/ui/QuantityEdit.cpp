/*
 * Edits a quantity from 1 to 999 and emits QuantityChanged while the user types, steps or
 * finishes. Incomplete input stays unreported until Finish forces it into the range.
 */
#include "basket/ui/QuantityEdit.h"

#include <QKeyEvent>

namespace {
constexpr int MinQuantity = 1, MaxQuantity = 999, MaxDigits = 3;
}

TQuantityEdit::TQuantityEdit(QWidget* parent) : QLineEdit(parent) {
  setAlignment(Qt::AlignCenter);
  connect(this, &QLineEdit::textEdited, this, [this] {
    if (const auto quantity = Typed()) emit QuantityChanged(*quantity);
  });
}

// Empty text converts to 0 and so gives no quantity.
std::optional<int> TQuantityEdit::Typed() const {
  const int number = text().toInt();
  return number >= MinQuantity && number <= MaxQuantity ? std::optional(number) : std::nullopt;
}

// Spares a field in use: if the user has emptied it, an incoming 5 does not fill it again, but a
// typed 7 gives way to 5.
void TQuantityEdit::ShowQuantity(const QString& quantity) {
  const bool isBeingTyped =
      hasFocus() && isModified() && Typed().value_or(quantity.toInt()) == quantity.toInt();
  if (!isBeingTyped && text() != quantity) setText(quantity);
}

void TQuantityEdit::Step(int by) {
  // The wider type keeps the sum from overflowing. At 999 a step up gives 1000 and is dropped.
  const qint64 next = qint64{text().toInt()} + by;
  if (by < 0 ? next >= MinQuantity : next <= MaxQuantity)
    Send(static_cast<int>(std::clamp<qint64>(next, MinQuantity, MaxQuantity)));
}

void TQuantityEdit::Send(int quantity) {
  // One that only shows a number waits for the basket, which may refuse the change.
  if (!isReadOnly()) setText(QString::number(quantity));
  emit QuantityChanged(quantity);
}

void TQuantityEdit::Finish() {
  if (!isReadOnly()) Send(std::clamp(text().toInt(), MinQuantity, MaxQuantity));
}

void TQuantityEdit::keyPressEvent(QKeyEvent* event) {
  if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter) return Finish();
  const QString letters = event->text();
  if (!letters.isEmpty() && letters[0].isPrint() && !event->modifiers().testFlag(Qt::ControlModifier)) {
    const bool isDigit = letters[0] >= '0' && letters[0] <= '9';
    // Selected digits will be replaced and do not count: 123 with one digit selected still takes
    // another.
    if (!isDigit || text().size() - selectionLength() >= MaxDigits) return;
  }
  QLineEdit::keyPressEvent(event);
}

void TQuantityEdit::focusOutEvent(QFocusEvent* event) {
  QLineEdit::focusOutEvent(event);
  // Opening a context menu does not end the input.
  if (event->reason() != Qt::PopupFocusReason) Finish();
}
