#include "platform/system/CrashTrace.h"

#include <execinfo.h>
#include <fcntl.h>
#include <signal.h>
#include <unistd.h>

#include <QFile>

#include <cstring>

namespace {
// The handler runs in a program that is broken: no memory may be taken any more, no lock.
char TraceFile[4096];
char SignalStack[64 * 1024];

void WriteText(int file, const char* text) {
  if (write(file, text, std::strlen(text)) < 0) return;
}

void WriteTrace(int signal) {
  const int file = open(TraceFile, O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
  if (file >= 0) {
    WriteText(file, "Signal: ");
    WriteText(file, sigabbrev_np(signal));
    WriteText(file, "\n");
    void* calls[64];
    backtrace_symbols_fd(calls, backtrace(calls, 64), file);
    close(file);
  }
  raise(signal);  // the system has its own way again, and ends the program
}
}  // namespace

void LeaveCrashTrace(const QString& file) {
  const QByteArray name = QFile::encodeName(file);
  if (name.size() >= qsizetype(sizeof(TraceFile))) return;
  std::memcpy(TraceFile, name.constData(), size_t(name.size()) + 1);
  // The first call loads a library, which the handler could not.
  void* call = nullptr;
  backtrace(&call, 1);

  // An endless recursion has used up the ordinary stack.
  stack_t stack = {};
  stack.ss_sp = SignalStack;
  stack.ss_size = sizeof(SignalStack);
  sigaltstack(&stack, nullptr);
  struct sigaction action = {};
  action.sa_handler = WriteTrace;
  action.sa_flags = int(SA_RESETHAND | SA_ONSTACK);
  for (const int signal : {SIGSEGV, SIGBUS, SIGILL, SIGFPE, SIGABRT}) sigaction(signal, &action, nullptr);
}
