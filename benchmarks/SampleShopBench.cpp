// The sample shop stands between ./run and the program, and between every two tests that use it.

#include "Rounds.h"
#include "platform/files/Folders.h"
#include "sampleshop/SampleShop.h"

#include <QCoreApplication>
#include <QTemporaryDir>

namespace {

/// With the pointing of the portal, which only a taken port needs.
void ShopReady(benchmark::State& state) {
  const QTemporaryDir resources, folder;
  std::optional<TSampleShop> shop;
  for (auto _ : state) {
    state.PauseTiming();
    shop.reset();
    for (const QString& name : ListFiles("portal", "*.xml"))
      CopyFileTo("portal/" + name, resources.filePath(name));
    state.ResumeTiming();
    shop.emplace(resources.path(), folder.path());
    PointPortalAt(resources.path(), shop->Port());
  }
}
BENCHMARK(ShopReady)->Iterations(10)->Unit(benchmark::kMillisecond);

void ShopStop(benchmark::State& state) {
  const QTemporaryDir folder;
  std::optional<TSampleShop> shop;
  for (auto _ : state) {
    state.PauseTiming();
    shop.emplace("portal", folder.path());
    state.ResumeTiming();
    shop.reset();
  }
}
BENCHMARK(ShopStop)->Iterations(10)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
  const QCoreApplication application(argc, argv);
  return RunRounds(
      argc, argv,
      {Below("Sample shop: ready", "ShopReady", 100), Below("Sample shop: stopped", "ShopStop", 100)});
}
