#pragma once

class QWidget;

/// The program's main window: dialogs without an owner stand over it. None before it exists.
QWidget* MainWindow();
void SetMainWindow(QWidget* window);
