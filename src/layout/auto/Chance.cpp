#include "layout/auto/Chance.h"

#include <QRandomGenerator>

#include <mutex>

namespace {
std::mutex SeedSourceLock;

TChance& SeedSource() {
  static TChance source(QRandomGenerator::system()->generate64());
  return source;
}
}  // namespace

TChance::TChance() {
  const std::scoped_lock lock(SeedSourceLock);
  FState = SeedSource().NextBits();
}

void TChance::SetSource(quint64 seed) {
  const std::scoped_lock lock(SeedSourceLock);
  SeedSource() = TChance(seed);
}

// SplitMix64: a whole generator in one number, so a run costs nothing to seed.
quint64 TChance::NextBits() {
  quint64 bits = FState += 0x9E3779B97F4A7C15;
  bits = (bits ^ (bits >> 30)) * 0xBF58476D1CE4E5B9;
  bits = (bits ^ (bits >> 27)) * 0x94D049BB133111EB;
  return bits ^ (bits >> 31);
}
