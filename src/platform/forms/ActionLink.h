#pragma once

class QAction;
class QWidget;

/// Makes the control a client of the action: it takes over enabled, visible and hint now and whenever they
/// change, and a click (or Enter and Space on what has no click of its own, like labels and pictures) runs
/// it. What is switched off looks faded. Without an action the control is released from its former one.
void LinkAction(QWidget& control, QAction* action);

/// The control from which the action that runs now was started; none for a key or a call by code.
QWidget* ActionComponent();
