/*
 * Runs and wakes Qt's event loop, passes requests to drop input on to the application's
 * TStrayInput, and delays the deletion of windows until no counted call is running. Depth and the
 * list of released windows work together: scopes nest, and the outermost one empties the list when
 * it ends.
 */
#include "platform/application/Messages.h"

#include "platform/application/Application.h"

#include <QAbstractEventDispatcher>
#include <QPointer>
#include <QThread>
#include <QWidget>

#include <algorithm>
#include <utility>
#include <vector>

namespace {
int Depth = 0;  // only the window thread counts

// An entry turns null when its window is destroyed by someone else, so none is deleted twice.
std::vector<QPointer<QWidget>>& Released() {
  static std::vector<QPointer<QWidget>> windows;
  return windows;
}

bool InWindowThread() {
  const auto* application = QCoreApplication::instance();
  return !application || application->thread() == QThread::currentThread();
}

/// Null in other threads.
TStrayInput* StrayInput() {
  auto* application = InWindowThread() ? dynamic_cast<TApplication*>(QCoreApplication::instance()) : nullptr;
  return application ? &application->StrayInput : nullptr;
}
}  // namespace

void PostTo(QObject& receiver, std::function<void()> work) {
  QMetaObject::invokeMethod(&receiver, std::move(work), Qt::QueuedConnection);
}

void ProcessMessages() { QCoreApplication::processEvents(); }

void ProcessMessagesWithoutInput() {
  TStrayInput* stray = StrayInput();
  // Rounds of the loop below may count down although input stays queued. With 3 before and 1
  // after, 3 are set again.
  const int rounds = stray ? stray->RoundsLeft() : 0;
  QCoreApplication::processEvents(QEventLoop::ExcludeUserInputEvents);
  WakeUpLoop();
  // What was to be forgotten still waits.
  if (rounds > 0) stray->ForgetQueue(std::max(rounds, stray->RoundsLeft()));
}

void WakeUpLoop() {
  // Threads without a loop of Qt have none.
  if (QAbstractEventDispatcher* loop = QAbstractEventDispatcher::instance()) loop->wakeUp();
}

void ForgetInput() {
  if (TStrayInput* stray = StrayInput()) stray->ForgetQueue();
}

bool IsForgettingInput() {
  const TStrayInput* stray = StrayInput();
  return stray && stray->RoundsLeft() > 0;
}

void ForgetPress() {
  if (TStrayInput* stray = StrayInput()) stray->ForgetPress();
}

TCallScope::TCallScope() {
  if (InWindowThread()) ++Depth;
}

TCallScope::~TCallScope() {
  if (!InWindowThread() || --Depth > 0 || Released().empty()) return;
  // The list is emptied before the windows are touched.
  for (const auto& window : std::exchange(Released(), {}))
    if (window) window->deleteLater();
}

void ReleaseWindow(QWidget& window) {
  window.hide();
  // Outside any event this scope is the outermost, so the window is scheduled for deletion on
  // return.
  const TCallScope scope;
  Released().emplace_back(&window);
}

void DestroyReleased() {
  // Deletes directly, as deleteLater would need a loop that still runs.
  for (const auto& window : std::exchange(Released(), {})) delete window;
}
