#pragma once

#include <QScrollArea>

/// Holds the text of a message box and is as high as that; a long one scrolls in a frame, so that the buttons
/// stay on the screen.
class TMessageArea : public QScrollArea {
 public:
  TMessageArea(QWidget& parent, QWidget& text);
  void Place(QPoint corner, int width);
};
