#pragma once

#include <functional>

class QAbstractButton;
class QWidget;

/// Makes a label or a picture a further target for what a button does. For the mouse alone: what the keyboard
/// must reach, too, gets LinkAction.
void OnClick(QWidget& control, std::function<void()> handler);
/// A click on the control is the user's click on the check box or radio button beside it.
void ClickAlong(QWidget& control, QAbstractButton& button);
