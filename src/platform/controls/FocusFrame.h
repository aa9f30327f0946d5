#pragma once

class QPainter;
class QWidget;

/// Shows that the keyboard is with a control that is a picture: a dark and a light line along its edge, so
/// that one of them stands out on any ground. Draws nothing while the keyboard is elsewhere.
void PaintFocusFrame(QPainter& painter, const QWidget& control);
