#pragma once

#include <QSize>

class QWidget;

/// The largest size that a window can have while its title bar and the desktop's bars stay visible. A window
/// that is not shown yet is taken to appear over the main window.
QSize RoomOnScreen(const QWidget& window);

/// Makes the window no larger than that, though its smallest size may ask for more.
void FitOnScreen(QWidget& window);
