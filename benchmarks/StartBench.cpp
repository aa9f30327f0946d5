// The start of the program with the sample shop, from the first look at the data files to the painted start
// screen, and what 200 saved projects add to it.
#include "Photos.h"
#include "Rounds.h"
#include "app/start/ProgramModules.h"
#include "app/start/Session.h"
#include "foundation/app/MainApp.h"
#include "foundation/app/Variables.h"
#include "foundation/config/CheckTools.h"
#include "foundation/config/Settings.h"
#include "foundation/core/EarlyLogger.h"
#include "platform/application/Application.h"
#include "platform/application/Messages.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "sampleshop/ShopPortal.h"
#include "shell/mainwindow/DamagedProjects.h"
#include "shell/modules/MvpRegistry.h"
#include "support/SampleDocument.h"

#include <QElapsedTimer>
#include <QTemporaryDir>
#include <QWidget>

namespace {

/// Names how long each step has taken, in milliseconds.
class TSteps {
 public:
  explicit TSteps(benchmark::State& state) : FState(state) { FTime.start(); }
  void End(const char* step) {
    auto& counter = FState.counters[step];
    counter.flags = benchmark::Counter::kAvgIterations;
    counter.value += static_cast<double>(FTime.nsecsElapsed()) / 1e6;
    FTime.start();
  }

 private:
  benchmark::State& FState;
  QElapsedTimer FTime;
};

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
      state.PauseTiming();
    }
    state.ResumeTiming();
  }
}
BENCHMARK(Start)->Unit(benchmark::kMillisecond);

/// The first look at them loads all, each later one only what has changed.
void LookAtProjects(benchmark::State& state) {
  TSession session;
  session.Begin();
  const QString projects = MainApp.GetContainer()->GetSettings().GetProjectsPath();
  const QTemporaryDir folder;
  const QString document = TSampleDocument{.Folder = folder.path(), .Photo = MakePhoto, .Pages = 20}.Make();
  for (int i = 0; i < 200; ++i) {
    const QString name = "ALB" + QString::number(i);
    CreateFolder(projects + name);
    CopyFileTo(document, projects + name + '/' + name + ".dat");
    CopyFileTo("tests/projects/samples/Photobook.prj", projects + name + ".prj");
  }
  CreateFolder(ProgramFolder() + "Temp");
  QWidget window;
  TryLoadAndRepairDamagedDtpProjects(window);
  for (auto _ : state) {
    if (state.range(0) == 1) RemoveFile(ProgramFolder() + "Temp/SoundProjects.txt");
    TryLoadAndRepairDamagedDtpProjects(window);
  }
  RemoveFolder(projects);
  CreateFolder(projects);
}
BENCHMARK(LookAtProjects)->ArgName("first")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
  const std::vector<TFigure> figures = {
      Below("Start to the painted start screen", "Start", 500),
      Below("Start: 200 known projects add", "LookAtProjects/first:0", 1000),
  };
  TApplication application(argc, argv);
  const QTemporaryDir folder;
  SetProgramFolder(folder.path());
  CopyFolder("portal", ResourcesFolder());
  PointPortalAt(ResourcesFolder(), NoShopPort);
  return RunRounds(argc, argv, figures);
}
