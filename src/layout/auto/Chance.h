#pragma once

#include <QtGlobal>

#include <iterator>
#include <utility>

/// The random numbers of one run of the automatic layout. Each run has its own, so what it gives depends on
/// its seed alone, however the threads run: make or split them before the work is shared out.
class TChance {
 public:
  /// With the next seed of the program's one source. For any thread.
  TChance();
  explicit TChance(quint64 seed) : FState(seed) {}
  /// Makes that source repeat itself; for tests and benchmarks.
  static void SetSource(quint64 seed);

  /// For a run that this one starts.
  TChance Split() { return TChance(NextBits()); }
  /// From 0 to below 1.
  double Next() { return static_cast<double>(NextBits() >> 11) * 0x1p-53; }
  /// From 0 to below `count`.
  int Below(qsizetype count) { return static_cast<int>(Next() * static_cast<double>(count)); }

  /// The list must not be empty.
  template <class TList>
  auto Pick(const TList& list) {
    return list[Below(std::ssize(list))];
  }
  template <class TList>
  void Shuffle(TList& list) {
    for (auto i = std::ssize(list) - 1; i > 0; --i) std::swap(list[i], list[Below(i + 1)]);
  }

 private:
  quint64 NextBits();

  quint64 FState;
};
