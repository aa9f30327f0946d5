#include "basket/customer/FormControls.h"

#include "platform/controls/DigitsOnly.h"
#include "platform/controls/Panel.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QFocusEvent>

#include <algorithm>

namespace {

constexpr auto InvalidSection = "EDITWARNING", ValidSection = "EDIT";

class TLeaveWatcher : public QObject {
 public:
  TLeaveWatcher(QWidget& field, std::function<void()> action) : QObject(&field), FAction(std::move(action)) {
    field.installEventFilter(this);
  }

  bool eventFilter(QObject* watched, QEvent* event) override {
    if (event->type() != QEvent::FocusOut) return false;
    // Neither a list that opens nor a window that closes is the user's leaving.
    const auto& field = static_cast<const QWidget&>(*watched);
    if (static_cast<QFocusEvent*>(event)->reason() != Qt::PopupFocusReason && field.isVisible() &&
        FormControls::IsMarked(field))
      FAction();
    return false;
  }

 private:
  const std::function<void()> FAction;
};

}  // namespace

QLabel* FormControls::NewLabel(const QString& name, const QString& text, const QString& skinSection) {
  auto* label = new QLabel(_(text).replace("\r\n", "\n"));
  label->setObjectName(name);
  label->setTextFormat(Qt::PlainText);
  if (!skinSection.isEmpty()) SetSkinSection(*label, skinSection);
  return label;
}

QLabel* FormControls::NewWrappingLabel(const QString& name, const QString& text, const QString& skinSection) {
  QLabel* label = NewLabel(name, text, skinSection);
  label->setWordWrap(true);
  return label;
}

QLineEdit* FormControls::NewEdit(const QString& name, int maxLength) {
  auto* edit = new QLineEdit;
  edit->setObjectName(name);
  edit->setMaxLength(maxLength);
  SetSkinSection(*edit, ValidSection);
  return edit;
}

QLineEdit* FormControls::NewPasswordEdit(const QString& name, const QString& hint) {
  QLineEdit* edit = NewEdit(name, std::numeric_limits<qint16>::max());
  edit->setEchoMode(QLineEdit::Password);
  edit->setPlaceholderText(_(hint));
  return edit;
}

QPushButton* FormControls::NewButton(const QString& name, const QString& text, const QString& skinSection) {
  auto* button = new QPushButton(_(text));
  button->setObjectName(name);
  SetSkinSection(*button, skinSection);
  return button;
}

QLayout* FormControls::NewButtonRow(QPushButton& back, QPushButton& forward) {
  auto* row = new QHBoxLayout;
  row->setContentsMargins(0, 4, 0, 0);
  row->setSpacing(8);
  row->addStretch();
  row->addWidget(&back);
  row->addWidget(&forward);
  forward.setDefault(true);
  return row;
}

QWidget* FormControls::NewBottomBar(const QList<QPushButton*>& left, const QList<QPushButton*>& right) {
  auto* bar = new TPanel;
  bar->setObjectName("pnlBottom");
  SetSkinSection(*bar, "FOOTER");
  auto* row = new QHBoxLayout(bar);
  row->setContentsMargins(16, 10, 16, 10);
  row->setSpacing(8);
  for (QPushButton* button : left) row->addWidget(button);
  row->addStretch();
  for (QPushButton* button : right) row->addWidget(button);
  return bar;
}

void FormControls::ShowWhole(QLineEdit& edit, const QString& text) {
  edit.setMaxLength(std::max<int>(edit.maxLength(), text.size()));
  edit.setText(text);
  edit.setCursorPosition(0);
}

void FormControls::SetDigitsOnly(QLineEdit& edit, bool digitsOnly) {
  delete edit.validator();
  edit.setValidator(digitsOnly ? new TDigitsOnly(edit, TDigitsOnly::Between) : nullptr);
}

void FormControls::Mark(QWidget& field, bool isInvalid) {
  if (IsMarked(field) != isInvalid) SetSkinSection(field, isInvalid ? InvalidSection : ValidSection);
}

bool FormControls::IsMarked(const QWidget& field) { return field.property("skin") == InvalidSection; }

void FormControls::WhenLeftMarked(QWidget& field, std::function<void()> action) {
  new TLeaveWatcher(field, std::move(action));
}
