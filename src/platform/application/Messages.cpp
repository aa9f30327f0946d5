#include "platform/application/Messages.h"

#include <QCoreApplication>
#include <QPointer>
#include <QThread>
#include <QWidget>

#include <utility>
#include <vector>

namespace {
int Depth = 0;  // only the window thread counts

std::vector<QPointer<QWidget>>& Released() {
  static std::vector<QPointer<QWidget>> windows;
  return windows;
}

bool InWindowThread() {
  const auto* application = QCoreApplication::instance();
  return !application || application->thread() == QThread::currentThread();
}
}  // namespace

void PostTo(QObject& receiver, std::function<void()> work) {
  QMetaObject::invokeMethod(&receiver, std::move(work), Qt::QueuedConnection);
}

void ProcessMessages() { QCoreApplication::processEvents(); }

void ProcessMessagesWithoutInput() { QCoreApplication::processEvents(QEventLoop::ExcludeUserInputEvents); }

TCallScope::TCallScope() {
  if (InWindowThread()) ++Depth;
}

TCallScope::~TCallScope() {
  if (!InWindowThread() || --Depth > 0 || Released().empty()) return;
  for (const auto& window : std::exchange(Released(), {}))
    if (window) window->deleteLater();
}

void ReleaseWindow(QWidget& window) {
  window.hide();
  const TCallScope scope;
  Released().emplace_back(&window);
}

void DestroyReleased() {
  for (const auto& window : std::exchange(Released(), {})) delete window;
}
