/*
 * Runs work on a second thread while a local event loop keeps painting, then hands on its
 * exception through the future.
 */
#include "platform/application/BesideWindows.h"

#include "platform/application/Messages.h"

#include <QEventLoop>
#include <QScopeGuard>

#include <future>

void WorkBesideWindows(const std::function<void()>& work) {
  QEventLoop painting;
  std::future<void> done = std::async(std::launch::async, [&] {
    // Runs also when the work raises, else the loop would never end.
    const auto end = qScopeGuard([&] { QMetaObject::invokeMethod(&painting, "quit", Qt::QueuedConnection); });
    work();
  });
  painting.exec(QEventLoop::ExcludeUserInputEvents);
  WakeUpLoop();
  done.get();
}
