/*
 * Watches the events of a window through an event filter and passes drags of files on to the
 * receiver. Entering fills FFilenames, which from then on marks a drag of files as under way;
 * while it is empty, events go their usual way. Moves ask the receiver through IsAllowed, and
 * leaving or dropping empties the list.
 */
#include "platform/forms/DropTarget.h"

#include "platform/application/Application.h"

#include <QDropEvent>
#include <QMimeData>
#include <QWidget>

namespace {
QStringList FileNamesOf(const QDropEvent& event) {
  QStringList names;
  // Web addresses are left out, so a drag of one local file and one link counts as a drag of that
  // file.
  for (const QUrl& address : event.mimeData()->urls())
    if (address.isLocalFile()) names += address.toLocalFile();
  return names;
}
}  // namespace

TDropTarget::TDropTarget(QWidget& window, IDragDrop& dragDrop) : FWindow(window), FDragDrop(dragDrop) {
  FWindow.setAcceptDrops(true);
  FWindow.installEventFilter(this);
}

// Qt removes the filter itself when this object goes.
TDropTarget::~TDropTarget() { FWindow.setAcceptDrops(false); }

bool TDropTarget::eventFilter(QObject* watched, QEvent* event) {
  if (event->type() == QEvent::DragEnter) FFilenames = FileNamesOf(static_cast<QDropEvent&>(*event));
  // Other drags are the window's own business.
  if (FFilenames.isEmpty()) return QObject::eventFilter(watched, event);

  switch (event->type()) {
    case QEvent::DragEnter:
    case QEvent::DragMove: {
      auto& drag = static_cast<QDropEvent&>(*event);
      drag.setDropAction(IsAllowed(drag) ? Qt::CopyAction : Qt::IgnoreAction);
      // Without having entered there would be no moves, and what is refused here may be welcome further on.
      drag.setAccepted(event->type() == QEvent::DragEnter || drag.dropAction() == Qt::CopyAction);
      return true;
    }
    case QEvent::DragLeave:
      FFilenames.clear();
      return true;
    case QEvent::Drop: {
      auto& drop = static_cast<QDropEvent&>(*event);
      drop.setDropAction(Qt::CopyAction);
      drop.accept();
      // The list is emptied before the receiver runs: should Drop open a dialog, events that reach
      // the window meanwhile no longer count as part of this drag.
      const QStringList names = std::exchange(FFilenames, {});
      Guarded([&] { FDragDrop.Drop(names, PointOf(drop)); });
      return true;
    }
    default:
      return QObject::eventFilter(watched, event);
  }
}

QPoint TDropTarget::PointOf(const QDropEvent& event) const {
  return FWindow.mapToGlobal(event.position().toPoint());
}

bool TDropTarget::IsAllowed(const QDropEvent& event) const {
  try {
    return FDragDrop.DropAllowed(FFilenames, PointOf(event));
  } catch (const std::exception& error) {
    // A dialog would get into the way of the mouse; the window refuses.
    qWarning("DropAllowed failed: %s", error.what());
    return false;
  }
}
