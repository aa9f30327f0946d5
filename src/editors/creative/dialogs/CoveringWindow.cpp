#include "editors/creative/dialogs/CoveringWindow.h"

#include "platform/forms/MainWindow.h"

#include <QBoxLayout>
#include <QMoveEvent>

TCoveringWindow::TCoveringWindow(QWidget* owner, const QString& name, const QString& caption)
    : TEditorDialog(owner, name, caption) {
  Body->setContentsMargins({});
  Body->setSpacing(0);
  if (const QWidget* main = MainWindow()) {
    const int inset = main->isMaximized() ? 8 : 0;
    setGeometry(main->geometry().adjusted(inset, inset, -inset, -inset));
  } else {
    resize(1022, 580);
  }
}

void TCoveringWindow::moveEvent(QMoveEvent* event) {
  TEditorDialog::moveEvent(event);
  // No desktop lets a program move a maximised window.
  QWidget* main = MainWindow();
  if (main && isVisible() && event->spontaneous() && !main->isMaximized())
    main->move(main->pos() + geometry().topLeft() - main->geometry().topLeft());
}
