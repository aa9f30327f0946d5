#pragma once

#include "Figures.h"
#include "support/SamplePortal.h"

#include <benchmark/benchmark.h>
#include <malloc.h>

#include <string>
#include <vector>

/// Gives freed memory back to the system, off the clock. Files are loaded once, with memory that is new to
/// the program; in a loop, whoever frees in the luckier order would be spared half of that work.
inline void BeginAnew(benchmark::State& state) {
  state.PauseTiming();
  malloc_trim(0);
  state.ResumeTiming();
}

/// The main() of a benchmark that stands beside the bare library: the rounds of all of them take turns, so
/// that a busy moment of the machine hits them alike, and medians are shown. Arguments given by hand win.
inline int RunRounds(int argc, char** argv, const std::vector<TFigure>& figures) {
  RequireSamplePortal();
  std::string defaults[] = {"--benchmark_enable_random_interleaving=true", "--benchmark_repetitions=11",
                            "--benchmark_min_time=0.05", "--benchmark_report_aggregates_only=true"};
  std::vector<char*> arguments = {argv[0]};
  for (std::string& each : defaults) arguments.push_back(each.data());
  arguments.insert(arguments.end(), argv + 1, argv + argc);
  int count = static_cast<int>(arguments.size());
  arguments.push_back(nullptr);
  benchmark::Initialize(&count, arguments.data());
  if (benchmark::ReportUnrecognizedArguments(count, arguments.data())) return 1;
  TFigureReporter reporter;
  benchmark::RunSpecifiedBenchmarks(&reporter);
  reporter.WriteRows(figures);
  return 0;
}
