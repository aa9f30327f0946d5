#pragma once

class QScrollArea;
class QWidget;

/// Content that scrolls up and down where the screen is too low for it; elsewhere nobody notices.
QScrollArea* NewPlainScroller(QWidget& content);
