#pragma once

#include "platform/application/StrayInput.h"

#include <QApplication>

#include <exception>
#include <functional>

/// The program's application object. An exception that leaves any event handler or slot ends here and goes to
/// the hook (the crash report; in tests: the failure of the running test), so no window dies of it. Clicks
/// and keys that were meant for something else end here, too.
class TApplication : public QApplication {
 public:
  /// Called in the window thread, inside the failed event: it may log and queue, never open a window.
  using TExceptionHook = std::function<void(const std::exception_ptr&)>;

  TApplication(int& argc, char** argv);
  ~TApplication() override;
  bool notify(QObject* receiver, QEvent* event) override;

  TStrayInput StrayInput;
};

/// Replaces the hook and returns the one before. Without a hook exceptions are written to the error output.
TApplication::TExceptionHook SetExceptionHook(TApplication::TExceptionHook hook);

/// Hands an exception to the hook, from any thread.
void ReportException(const std::exception_ptr& exception) noexcept;

/// Surrounds a callback that no `notify` surrounds: of the web engine, of C libraries, of threads.
template <class TWork>
void Guarded(TWork&& work) noexcept {
  try {
    work();
  } catch (...) {
    ReportException(std::current_exception());
  }
}

/// "what()" of the exception, or a sentence for one that is no std::exception.
QString ExceptionText(const std::exception_ptr& exception);
