#include "platform/forms/ScreenRoom.h"

#include "platform/forms/MainWindow.h"

#include <QLayout>
#include <QScreen>
#include <QWidget>

namespace {
/// Desktops tell a window's frame only once they have drawn it.
constexpr QSize UsualFrame(4, 34);

const QWidget& ShownWindowFor(const QWidget& window) {
  return !window.isVisible() && MainWindow() && MainWindow()->isVisible() ? *MainWindow() : window;
}
}  // namespace

QSize RoomOnScreen(const QWidget& window) {
  const QWidget& shown = ShownWindowFor(window);
  const QSize frame = shown.frameGeometry().size() - shown.size();
  return shown.screen()->availableGeometry().size() - frame.expandedTo(UsualFrame);
}

void FitOnScreen(QWidget& window) {
  const QSize room = RoomOnScreen(window);
  // The smallest size that the layout asks for is known after this.
  if (window.layout()) window.layout()->activate();
  if (window.minimumWidth() > room.width()) window.setMinimumWidth(room.width());
  if (window.minimumHeight() > room.height()) window.setMinimumHeight(room.height());
  const bool isSizedByDesktop = window.windowState() & (Qt::WindowMaximized | Qt::WindowFullScreen);
  const QSize size = window.size().boundedTo(room);
  if (window.testAttribute(Qt::WA_Resized) && !isSizedByDesktop && window.size() != size) window.resize(size);
}
