/*
 * Lets child processes die from SIGSEGV and SIGABRT and reads, in the parent, the trace that each
 * of them left in a shared file.
 */
#include "platform/files/SafeFile.h"
#include "platform/system/CrashTrace.h"

#include <gtest/gtest.h>

#include <QTemporaryDir>

#include <csignal>

namespace {
TEST(CrashTraceDeathTest, TellsWhatEndedTheProgram) {
  const QTemporaryDir folder;
  const QString file = folder.filePath("Crash.txt");
  const auto crash = [&](int signal) {
    LeaveCrashTrace(file);
    raise(signal);
  };
  for (const auto& [signal, name] : {std::pair(SIGSEGV, "SEGV"), std::pair(SIGABRT, "ABRT")}) {
    // EXPECT_EXIT runs the crash in a child process. The signal itself still has to end that child
    // after the trace is written, so a handler that merely exits would fail here.
    EXPECT_EXIT(crash(signal), testing::KilledBySignal(signal), "");
    const QByteArray trace = ReadFile(file);
    EXPECT_TRUE(trace.startsWith("Signal: " + QByteArray(name) + "\n")) << trace.toStdString();
    EXPECT_GT(trace.count('\n'), 3) << "the calls are missing";
  }
}
}  // namespace
