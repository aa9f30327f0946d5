#include "platform/application/SystemEnd.h"

#include "platform/application/Application.h"

#include <sys/eventfd.h>
#include <unistd.h>

#include <QLibrary>
#include <QPointer>
#include <QSocketNotifier>
#include <QThread>
#include <QTimer>

#include <csignal>
#include <cstdlib>
#include <utility>

namespace {
constexpr int MostSeconds = 30;
constexpr int RetryInterval = 100;  // milliseconds

/// A signal's handler may do little more than write to it.
const int SignalLine = eventfd(0, EFD_CLOEXEC);

void HearSignal(int) {
  // It can come twice, so only time ends a program that hangs.
  std::signal(SIGTERM, SIG_IGN);
  alarm(MostSeconds);
  eventfd_write(SignalLine, 1);
}

class TLastWork : public QObject {
 public:
  TLastWork(QObject& owner, std::function<bool()> work)
      : QObject(&owner), FWork(std::move(work)), FSignal(SignalLine, QSocketNotifier::Read) {
    connect(&FSignal, &QSocketNotifier::activated, this, [this] {
      FSignal.setEnabled(false);
      End();
    });
  }

  /// What fails is not tried again.
  bool Try() {
    bool isDone = true;
    Guarded([&] { isDone = FWork(); });
    return isDone;
  }

 private:
  void End() {
    if (!Try()) return QTimer::singleShot(RetryInterval, this, &TLastWork::End);
    std::signal(SIGTERM, SIG_DFL);
    std::raise(SIGTERM);
  }

  const std::function<bool()> FWork;
  QSocketNotifier FSignal;
};

QPointer<TLastWork> LastWork;
QtMessageHandler FormerMessageHandler;

/// When the screen's server has gone there is no time to wait. A thread of the graphics driver may be the
/// first to notice; the pages are not its to read.
void WorkAtOnce() {
  if (!LastWork || LastWork->thread() != QThread::currentThread()) return;
  if (const QPointer work = std::exchange(LastWork, nullptr)) work->Try();
}

/// Often the screen's server is ended first. Qt says so, and ends the program right after that.
void HearMessage(QtMsgType type, const QMessageLogContext& context, const QString& message) {
  FormerMessageHandler(type, context, message);
  if (message.contains("connection broke")) WorkAtOnce();
}

/// What a library of X11 calls when the other side of a connection has gone; its own handler would end the
/// program at once. libICE takes no result.
void SetLossHandler(const char* library, const char* function, int (*handler)(void* connection)) {
  constexpr int version = 6;  // of both libraries
  using TSet = void (*)(int (*)(void*));
  if (const auto set = reinterpret_cast<TSet>(QLibrary::resolve(library, version, function))) set(handler);
}

void HearLostConnections() {
  // The session manager: GNOME ends it 90 seconds after a question that nobody answers. The screen is still
  // there, so there is as much time as after a signal.
  SetLossHandler("ICE", "IceSetIOErrorHandler", [](void*) { return std::raise(SIGTERM); });
  // The screen's server, where GTK hears of its end before Qt.
  SetLossHandler("X11", "XSetIOErrorHandler", [](void*) -> int {
    WorkAtOnce();
    std::_Exit(EXIT_FAILURE);
  });
}
}  // namespace

void BeforeTheSystemEnds(QObject& owner, std::function<bool()> work) {
  LastWork = new TLastWork(owner, std::move(work));
  if (FormerMessageHandler) return;
  FormerMessageHandler = qInstallMessageHandler(nullptr);  // known before a thread can speak
  qInstallMessageHandler(HearMessage);
  HearLostConnections();
  std::signal(SIGTERM, HearSignal);
}
