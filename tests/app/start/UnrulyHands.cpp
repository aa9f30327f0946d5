#include "UnrulyHands.h"

#include "document/view/dtpDocumentView.h"
#include "platform/controls/FolderTree.h"
#include "platform/forms/MainWindow.h"
#include "platform/thumbnails/ThumbnailList.h"
#include "support/Hand.h"

#include <qpa/qwindowsysteminterface.h>

#include <QAbstractButton>
#include <QAbstractSlider>
#include <QApplication>
#include <QComboBox>
#include <QDrag>
#include <QDropEvent>
#include <QLineEdit>
#include <QMenu>
#include <QUrl>
#include <QWindow>

namespace {
using TSystem = QWindowSystemInterface;
using TQueued = QWindowSystemInterface::AsynchronousDelivery;

/// Stands in the queue for a drop, which can only be sent directly.
constexpr Qt::Key DropMarker = Qt::Key_F35;

QWidget* WindowInFront() {
  if (QWidget* popup = QApplication::activePopupWidget()) return popup;
  if (QWidget* modal = QApplication::activeModalWidget()) return modal;
  return MainWindow() && MainWindow()->isVisible() ? MainWindow() : nullptr;
}

bool IsInFolderTree(const QWidget* control) {
  for (; control; control = control->parentWidget())
    if (dynamic_cast<const TFolderTree*>(control)) return true;
  return false;
}

/// Without these weights the hands would leave every window before they have done anything in it.
int WeightOf(const QWidget& control) {
  const QString name = control.objectName();
  if (name.contains("Backward") || name.contains("Abort") || name.contains("Cancel")) return 3;
  const QWidget* area = control.parentWidget();
  if (dynamic_cast<const TdtpDocumentView*>(area))
    return qobject_cast<const QAbstractSlider*>(&control) ? 5 : 120;
  if (qobject_cast<const QAbstractScrollArea*>(area) && name == "qt_scrollarea_viewport")
    return dynamic_cast<const TThumbnailList*>(area) ? 60 : 30;
  if (qobject_cast<const QAbstractButton*>(&control) || qobject_cast<const QComboBox*>(&control)) return 10;
  if (control.cursor().shape() == Qt::PointingHandCursor || control.inherits("QQuickWidget")) return 10;
  if (qobject_cast<const QLineEdit*>(&control) || qobject_cast<const QAbstractSlider*>(&control)) return 4;
  return qobject_cast<const QMenu*>(&control) ? 10 : control.children().isEmpty();
}

/// Qt's dialogs for files and printers lead out of the test's folder, too.
int ClosesInAThousand(const QWidget& window) {
  if (window.inherits("QFileDialog") || window.inherits("QPrintDialog")) return 1000;
  const QString name = window.objectName();
  return name == "frmMain" || name == "frmProjects" || name.contains("Assistant") ? 6 : 60;
}
}  // namespace

TUnrulyHands::TUnrulyHands(quint32 seed, const QStringList& filesToDrop)
    : FRandom(seed), FFilesToDrop(filesToDrop) {
  qApp->installEventFilter(this);
}

bool TUnrulyHands::eventFilter(QObject* watched, QEvent* event) {
  // Without a screen a drag ends as soon as it begins.
  if (const auto* drag = event->type() == QEvent::DeferredDelete ? qobject_cast<QDrag*>(watched) : nullptr) {
    FCarried = std::make_unique<QMimeData>();
    for (const QString& format : drag->mimeData()->formats())
      FCarried->setData(format, drag->mimeData()->data(format));
  }
  if (event->type() != QEvent::KeyPress || static_cast<QKeyEvent*>(event)->key() != DropMarker) return false;
  if (const auto act = std::exchange(FWhenInputIsTaken, {})) act();
  return true;
}

bool TUnrulyHands::MakeGesture() {
  QWidget* window = WindowInFront();
  if (!window || TSystem::windowSystemEventsQueued() > 0) return false;
  if (!QApplication::activePopupWidget() && !window->isActiveWindow()) window->activateWindow();
  if (FRandom.bounded(1000) < ClosesInAThousand(*window)) {
    Tell("close", *window);
    TSystem::handleCloseEvent<TQueued>(window->windowHandle());
  } else if (FCarried || Chance(4)) {
    Drop(*window);
  } else if (Chance(22)) {
    PressKey(*window);
  } else if (QWidget* control = ChooseControl(*window)) {
    UseMouse(*control);
  }
  return true;
}

bool TUnrulyHands::DismissWindow() {
  QWidget* window = WindowInFront();
  if (!window || window == MainWindow()) return false;
  if (TSystem::windowSystemEventsQueued() > 0) return true;
  // Some questions come back until they are answered.
  if (QWidget* control = Chance(30) ? ChooseControl(*window) : nullptr;
      qobject_cast<QAbstractButton*>(control)) {
    Tell("answer", *control);
    Hand::Click(*control, control->rect().center(), Qt::LeftButton);
  } else {
    Tell("dismiss", *window);
    TSystem::handleCloseEvent<TQueued>(window->windowHandle());
  }
  return true;
}

void TUnrulyHands::RequestClose() {
  if (TSystem::windowSystemEventsQueued() > 0) return;
  Tell("close", *MainWindow());
  TSystem::handleCloseEvent<TQueued>(MainWindow()->windowHandle());
}

QWidget* TUnrulyHands::ChooseControl(QWidget& window) {
  QWidget* chosen = nullptr;
  int total = 0;
  for (QWidget* control : window.findChildren<QWidget*>() + QWidgetList{&window}) {
    if (!control->isVisible() || control->window() != &window || control->visibleRegion().isEmpty()) continue;
    const int weight = control->isEnabled() ? WeightOf(*control) : 0;
    if (weight > 0 && FRandom.bounded(total += weight) < weight) chosen = control;
  }
  return chosen;
}

QPoint TUnrulyHands::ChoosePlace(const QWidget& control) {
  const QRect area = control.visibleRegion().boundingRect();
  return area.topLeft() +
         QPoint(FRandom.bounded(std::max(area.width(), 1)), FRandom.bounded(std::max(area.height(), 1)));
}

void TUnrulyHands::UseMouse(QWidget& control) {
  const QPoint place = ChoosePlace(control);
  if (IsInFolderTree(control.window()->childAt(control.mapTo(control.window(), place)))) return;
  const bool isButton = qobject_cast<QAbstractButton*>(&control);
  if (!isButton && Chance(35)) return Drag(control);
  Hand::Point(control, place);
  if (!isButton && Chance(8)) {
    Tell("wheel", control);
    TSystem::handleWheelEvent(control.window()->windowHandle(), control.mapTo(control.window(), place),
                              control.mapToGlobal(place), {}, {0, Chance(50) ? 120 : -120},
                              Chance(20) ? Qt::ControlModifier : Qt::NoModifier);
  } else if (!isButton && Chance(12)) {
    Tell("right click", control);
    Hand::Click(control, place, Qt::RightButton);
  } else {
    const bool isDouble = Chance(isButton ? 4 : 25);
    Tell(isDouble ? "double click" : "click", control);
    const Qt::KeyboardModifier key = Chance(85)   ? Qt::NoModifier
                                     : Chance(50) ? Qt::ShiftModifier
                                                  : Qt::ControlModifier;
    for (int click = 0; click <= isDouble; ++click) Hand::Click(control, place, Qt::LeftButton, key);
  }
}

void TUnrulyHands::Drag(QWidget& control) {
  const QPoint from = ChoosePlace(control), to = ChoosePlace(control);
  Tell("drag", control);
  Hand::Point(control, from);
  Hand::Mouse(control, from, QEvent::MouseButtonPress, Qt::LeftButton, Qt::LeftButton);
  Hand::Mouse(control, (from + to) / 2, QEvent::MouseMove, Qt::NoButton, Qt::LeftButton);
  if (Chance(10)) PressKey(*control.window());
  Hand::Mouse(control, to, QEvent::MouseMove, Qt::NoButton, Qt::LeftButton);
  Hand::Mouse(control, to, QEvent::MouseButtonRelease, Qt::LeftButton, {});
}

void TUnrulyHands::PressKey(QWidget& window) {
  if (IsInFolderTree(window.focusWidget())) return;
  if (Chance(30)) {
    const QString letter(QString("aZ019 ü&<%").at(FRandom.bounded(10)));
    Tell("type " + letter, window);
    return Hand::Key(window, Qt::Key(letter[0].toUpper().unicode()), letter);
  }
  static const QStringList keys =
      QString(
          "Del Backspace Return Esc Tab Tab Shift+Tab Left Right Up Down PgUp PgDown Home End Space Ctrl+A "
          "Ctrl+C "
          "Ctrl+X Ctrl+V Ctrl+V Ctrl+Z Ctrl+Z Ctrl+Y Ctrl+S Ctrl+G Ctrl+Left Ctrl+Down Shift+Right F2 F5")
          .split(' ');
  const QString key = keys[FRandom.bounded(static_cast<int>(keys.size()))];
  Tell("key " + key, window.focusWidget() ? *window.focusWidget() : window);
  Hand::Key(window, QKeySequence(key)[0]);
}

void TUnrulyHands::Drop(QWidget& window) {
  std::shared_ptr<QMimeData> data = std::move(FCarried);
  if (!data) {
    data = std::make_shared<QMimeData>();
    data->setUrls(
        {QUrl::fromLocalFile(FFilesToDrop[FRandom.bounded(static_cast<int>(FFilesToDrop.size()))])});
  }
  QWidget* control = ChooseControl(window);
  for (int tries = 0; tries < 8 && control && !control->acceptDrops(); ++tries)
    control = ChooseControl(window);
  if (!control) return;
  Tell("drop " + data->formats().value(0), *control);
  FWhenInputIsTaken = [data, target = QPointer(&window),
                       place = control->mapTo(&window, ChoosePlace(*control))] {
    if (target != WindowInFront()) return;
    QDragEnterEvent enter(place, Qt::CopyAction, data.get(), Qt::LeftButton, {});
    QDragMoveEvent move(place, Qt::CopyAction, data.get(), Qt::LeftButton, {});
    QDropEvent drop(place, Qt::CopyAction, data.get(), Qt::LeftButton, {});
    QDragLeaveEvent leave;
    QCoreApplication::sendEvent(target->windowHandle(), &enter);
    QCoreApplication::sendEvent(target->windowHandle(), &move);
    QCoreApplication::sendEvent(target->windowHandle(),
                                move.isAccepted() ? static_cast<QEvent*>(&drop) : &leave);
  };
  Hand::Key(window, DropMarker);
}

void TUnrulyHands::Tell(const QString& gesture, const QWidget& control) const {
  QStringList path;
  for (const QWidget* each = &control; each; each = each->isWindow() ? nullptr : each->parentWidget()) {
    const QString name = each->objectName();
    if (each->isWindow() || name.startsWith("frm") ||
        (path.isEmpty() && !name.isEmpty() && !name.startsWith("qt_")))
      path.prepend(name.isEmpty() ? each->metaObject()->className() : name);
  }
  if (OnGesture) OnGesture(gesture + " in " + path.join('/'));
}
