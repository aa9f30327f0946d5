#pragma once

#include <benchmark/benchmark.h>
#include <malloc.h>

#include <QFile>

/// The most memory that the work between its making and Count takes, as the counter "MiB".
class TPeakMemory {
 public:
  explicit TPeakMemory(benchmark::State& state) : FState(state) {
    malloc_trim(0);  // what earlier rounds have left would hide it
    QFile peak("/proc/self/clear_refs");
    if (!peak.open(QIODevice::WriteOnly) || peak.write("5") != 1) state.SkipWithError("no account of memory");
    peak.close();
    FBefore = Mebibytes("VmRSS:");
  }

  void Count() const { FState.counters["MiB"] = Mebibytes("VmHWM:") - FBefore; }

 private:
  /// From the process's own account.
  static double Mebibytes(const QByteArray& name) {
    QFile status("/proc/self/status");
    if (!status.open(QIODevice::ReadOnly)) return 0;
    for (const QByteArray& line : status.readAll().split('\n'))
      if (line.startsWith(name)) return line.simplified().split(' ')[1].toDouble() / 1024;
    return 0;
  }

  benchmark::State& FState;
  double FBefore = 0;
};
