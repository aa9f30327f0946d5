#pragma once

// For benchmarks that tell their times themselves (UseManualTime).

#include <benchmark/benchmark.h>

#include <QElapsedTimer>

#include <algorithm>
#include <functional>
#include <vector>

template <class TWork>
double Seconds(TWork work) {
  QElapsedTimer clock;
  clock.start();
  work();
  return double(clock.nsecsElapsed()) / 1e9;
}

/// The time that 95 of 100 steps stay below.
inline void TimeSlowSteps(benchmark::State& state, const std::function<void(int)>& step) {
  for (auto _ : state) {
    std::vector<double> times;
    for (int i = 0; i < 100; ++i) times.push_back(Seconds([&] { step(i); }));
    std::ranges::sort(times);
    state.SetIterationTime(times[94]);
  }
}
