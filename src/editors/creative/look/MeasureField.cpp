#include "editors/creative/look/MeasureField.h"

#include "platform/text/Numbers.h"

#include <QKeyEvent>
#include <QLineEdit>

#include <utility>

TMeasureField::TMeasureField(const QString& name, const QString& meaning) {
  constexpr double largest = 9999.99;
  setObjectName(name);
  setToolTip(meaning);
  setAccessibleName(meaning);
  QLocale numbers(UserDecimalSeparator() == ',' ? QLocale::German : QLocale::C);
  numbers.setNumberOptions(QLocale::OmitGroupSeparator);
  setLocale(numbers);
  setRange(-largest, largest);
  setSingleStep(0.1);
  setAlignment(Qt::AlignRight);
  setFocusPolicy(Qt::StrongFocus);
  setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
  connect(lineEdit(), &QLineEdit::textEdited, this, [this] { FIsEntered = true; });
}

void TMeasureField::Show(float measure) {
  setValue(measure);
  FIsEntered = false;
}

std::optional<float> TMeasureField::TakeEntry(std::optional<float> limit) {
  interpretText();
  if (limit && value() > *limit) {
    setValue(*limit);
    FIsEntered = true;
  }
  return std::exchange(FIsEntered, false) ? std::optional(static_cast<float>(value())) : std::nullopt;
}

void TMeasureField::stepBy(int steps) {
  FIsEntered = true;
  QDoubleSpinBox::stepBy(steps);
}

/// An entry that the shapes have taken is taken back on their page, no longer in the field.
bool TMeasureField::event(QEvent* event) {
  if (event->type() == QEvent::ShortcutOverride && !FIsEntered &&
      static_cast<QKeyEvent*>(event)->matches(QKeySequence::Undo))
    return false;
  return QDoubleSpinBox::event(event);
}

/// Point and comma both begin the decimals, or "12.5" would be read as 125.
QValidator::State TMeasureField::validate(QString& text, int& position) const {
  for (const char separator : {'.', ','}) text.replace(separator, locale().decimalPoint());
  return QDoubleSpinBox::validate(text, position);
}

void TMeasureField::fixup(QString& text) const {
  if (text.trimmed().isEmpty()) text = "0";
}

void TMeasureField::keyPressEvent(QKeyEvent* event) {
  if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter)
    emit Entered();
  else
    QDoubleSpinBox::keyPressEvent(event);
}

/// The wheel scrolls the sheet, unless the customer is in the field.
void TMeasureField::wheelEvent(QWheelEvent* event) {
  if (hasFocus())
    QDoubleSpinBox::wheelEvent(event);
  else
    event->ignore();
}
