#pragma once

#include "platform/controls/ControlClass.h"
#include "platform/controls/NewControl.h"

#include <QLabel>
#include <QLineEdit>
#include <QPushButton>

template <class T>
T* WithSkin(const char* section, T* control) {
  SetSkinSection(*control, section);
  return control;
}

/// The named controls that the windows from the basket to the order are made of. Texts are translated here.
namespace FormControls {

/// Shows plain text. The skin has the sections "FORMHEADING", "STRONG", "FORMHINT" and "FORMERROR" for them.
QLabel* NewLabel(const QString& name, const QString& text, const QString& skinSection = {});
QLabel* NewWrappingLabel(const QString& name, const QString& text = {}, const QString& skinSection = {});
QLineEdit* NewEdit(const QString& name, int maxLength = 100);
QLineEdit* NewPasswordEdit(const QString& name, const QString& hint);
QPushButton* NewButton(const QString& name, const QString& text, const QString& skinSection = "BUTTON");
/// At the right edge; Enter presses the one that leads on.
QLayout* NewButtonRow(QPushButton& back, QPushButton& forward);
/// Along the lower edge of a larger window: "pnlBottom".
QWidget* NewBottomBar(const QList<QPushButton*>& left, const QList<QPushButton*>& right);

/// Also a text that is longer than what can be typed. It shows its beginning.
void ShowWhole(QLineEdit& edit, const QString& text);
/// Of what is typed or pasted from now on.
void SetDigitsOnly(QLineEdit& edit, bool digitsOnly = true);

/// Shows that a field is missing or wrong.
void Mark(QWidget& field, bool isInvalid);
bool IsMarked(const QWidget& field);
/// Calls the action each time the user leaves the field while it is marked.
void WhenLeftMarked(QWidget& field, std::function<void()> action);

}  // namespace FormControls
