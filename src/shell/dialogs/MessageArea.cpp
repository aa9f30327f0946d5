/*
 * Places a text in an area that grows with it up to 380 pixels and scrolls beyond that. The
 * constructor adopts the text widget, and Place must be called again when the text or the width
 * changes.
 */
#include "shell/dialogs/MessageArea.h"

#include "platform/controls/ControlClass.h"

#include <QStyle>

#include <algorithm>

namespace {
constexpr int LargestHeight = 380;
constexpr int PanelPadding = 8;  // the skin's, around a text that scrolls
}  // namespace

TMessageArea::TMessageArea(QWidget& parent, QWidget& text) : QScrollArea(&parent) {
  setObjectName("scbMessage");
  setFrameShape(QFrame::NoFrame);
  setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
  setWidget(&text);
  // A scroll area gives its content a ground of its own.
  text.setAutoFillBackground(false);
  viewport()->setAutoFillBackground(false);
}

void TMessageArea::Place(QPoint corner, int width) {
  QWidget& text = *widget();
  const bool scrolls = text.heightForWidth(width) > LargestHeight;
  // Room for the bar and padding is taken off only when scrolling: with a bar of 17, a width of
  // 400 leaves 400 - (17 + 16) = 367.
  const int used = scrolls ? style()->pixelMetric(QStyle::PM_ScrollBarExtent) + 2 * PanelPadding : 0;
  text.resize(width - used, text.heightForWidth(width - used));
  setGeometry(QRect(corner, QSize(width, std::min(text.height(), LargestHeight))));
  // Focus lets the keyboard scroll the text.
  setFocusPolicy(scrolls ? Qt::StrongFocus : Qt::NoFocus);
  SetSkinSection(*this, scrolls ? "PANEL" : "BARPANEL");
}
