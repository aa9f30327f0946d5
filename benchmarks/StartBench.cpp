// The start of the program with the sample shop, from the first look at the data files to the painted start
// screen.
#include "Rounds.h"
#include "app/start/ProgramModules.h"
#include "app/start/Session.h"
#include "foundation/config/CheckTools.h"
#include "foundation/config/Settings.h"
#include "foundation/core/EarlyLogger.h"
#include "platform/application/Application.h"
#include "platform/application/Messages.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "sampleshop/ShopPortal.h"
#include "shell/modules/MvpRegistry.h"
#include "shell/state/MainApp.h"
#include "shell/state/Variables.h"

#include <QElapsedTimer>
#include <QTemporaryDir>

namespace {

/// Names how long each step has taken, in milliseconds.
class TSteps {
 public:
  // The clock runs from here, so the first End() covers everything since the construction.
  explicit TSteps(benchmark::State& state) : FState(state) { FTime.start(); }
  void End(const char* step) {
    auto& counter = FState.counters[step];
    // The sum over all iterations is divided by their number when it is reported: five starts with
    // 400 ms in one step show 80.
    counter.flags = benchmark::Counter::kAvgIterations;
    counter.value += static_cast<double>(FTime.nsecsElapsed()) / 1e6;
    // Started again last, so that the bookkeeping above falls into no step.
    FTime.start();
  }

 private:
  benchmark::State& FState;
  QElapsedTimer FTime;
};

// Goes through a whole start in each iteration and ends a step after each stage. The numbers in
// the names keep the counters in order, as they are sorted by name.
void Start(benchmark::State& state) {
  for (auto _ : state) {
    TSteps steps(state);
    TDefaultLogger::SetInstance(std::make_shared<TEarlyLogger>());
    RestoreDamagedXmlFiles();
    steps.End("1 data files");
    {
      TSession session;
      session.Begin();
      steps.End("2 services");
      Variables::SetSettings();
      steps.End("3 documents");
      TMvpRegistry modules;
      RegisterProgramModules(modules);
      for (int i = 0; i < modules.GetCount(); ++i) MainApp.GetController()->AddModule(*modules.GetItems(i));
      steps.End("4 catalogue and window");
      MainApp.GetController()->GetMainModule()->Show(nullptr, {});
      steps.End("5 tiles");
      ProcessMessages();
      steps.End("6 painting");
      // Stops the clock before the brace, where the modules and then the session are destroyed. It
      // resumes behind it, so each iteration begins with a new session and the closing is not
      // counted.
      state.PauseTiming();
    }
    state.ResumeTiming();
  }
}
BENCHMARK(Start)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
  const std::vector<TFigure> figures = {
      Below("Start to the painted start screen", "Start", 500),
  };
  TApplication application(argc, argv);
  const QTemporaryDir folder;
  // Must come before ResourcesFolder() is used. The portal is copied next, so that the copy and
  // not "portal" itself is pointed at a port.
  SetProgramFolder(folder.path());
  CopyFolder("portal", ResourcesFolder());
  PointPortalAt(ResourcesFolder(), NoShopPort);
  return RunRounds(argc, argv, figures);
}
