// What repair and upgrade add to a start with many sound projects, and the split of a thick old book.

#include "Rounds.h"
#include "home/window/DamagedProjects.h"
#include "operations/upgrade/ProjectsUpgrade.h"
#include "platform/application/Application.h"
#include "platform/files/Flush.h"
#include "support/OldProjects.h"

namespace {
QString Many, Thick, Scratch;

void UseFolder(const QString& folder) {
  CreateFolder(folder);
  MainApp.GetContainer()->GetSettings().SetProjectsPath(folder);
}

void MakeManyProjects() {
  UseFolder(Many);
  for (int project = 0; project < 200; ++project) {
    TSampleProgram::BeginProject("ALB000020");
    const QString folder = ProjectPaths::ProjectFolderOf(Variables::Project.FileName);
    std::vector<TNewProjectImage> photos;
    for (int i = 0; i < 100; ++i) {
      const QString name = QString("IMG%1.JPG").arg(i);
      photos.push_back(
          {"/Urlaub/" + name, folder + "Images/" + name, folder + "Thumbnails/" + name, 900, 600});
      for (const QString& file : {photos.back().Duplicate, photos.back().Thumbnail})
        QFile(file).open(QIODevice::WriteOnly);
    }
    CreativeEditorTools::ProjectCreate(photos, {}, false, {}, {});
  }
}

void MakeThickBook() {
  UseFolder(Thick);
  OldProjects::AddArticle("ALB000015", "ALB000020");
  const QString folder = ProjectPaths::ProjectFolderOf(OldProjects::Book("ALB000015", 120));
  const QByteArray thumbnail = ReadFile(folder + "Thumbnails/IMG1.JPG");
  for (int i = 4; i < 124; ++i) {
    const QString name = QString("IMG%1.JPG").arg(i);
    WriteFileSafely(folder + "Images/" + name, thumbnail.leftJustified(500'000'000 / 120, '\0'));
    WriteFileSafely(folder + "Thumbnails/" + name, thumbnail);
  }
}

QList<TDateTime> TimesOfProjects() {
  QList<TDateTime> times;
  for (const QString& file : ListFilesDeep(Many, "*.prj;*.dat")) times << FileTime(file);
  return times;
}

void LookAtProjects(benchmark::State& state) {
  UseFolder(Many);
  OldProjects::TKeptDisplay display;
  const auto start = [&] {
    TryLoadAndRepairDamagedDtpProjects(display);
    PortalTools::UpdateProjectsToCurrentVersion(Many, display);
  };
  start();
  const QList<TDateTime> before = TimesOfProjects();
  for (auto _ : state) start();
  if (TimesOfProjects() != before) state.SkipWithError("a project was written");
}

void Split(benchmark::State& state) {
  RemoveFolder(Scratch);
  UseFolder(Scratch);
  CopyFolder(Thick, Scratch);
  FlushTree(Scratch);
  OldProjects::TKeptDisplay display;
  for (auto _ : state) PortalTools::UpdateProjectsToCurrentVersion(Scratch, display);
  if (ListFiles(Scratch, "*.prj").size() != 2) state.SkipWithError("not split");
}

void CopyTwiceBare(benchmark::State& state) {
  RemoveFolder(Scratch);
  CreateFolder(Scratch);
  const QStringList photos = ListFilesDeep(Thick, "IMG*");
  for (auto _ : state)
    for (qsizetype i = 0; i < 2 * photos.size(); ++i) {
      const QString target = Scratch + QString::number(i);
      if (QFile copy(target); copy.open(QIODevice::WriteOnly))
        copy.write(ReadFile(photos[i % photos.size()]));
      FlushToDisk(target);
    }
}

void Once(benchmark::internal::Benchmark* run) {
  run->Iterations(1)->Repetitions(3)->UseRealTime()->Unit(benchmark::kMillisecond);
}
BENCHMARK(LookAtProjects)->Apply(Once);
BENCHMARK(Split)->Apply(Once);
BENCHMARK(CopyTwiceBare)->Apply(Once);

}  // namespace

int main(int argc, char** argv) {
  TApplication application(argc, argv);
  const TSampleProgram program;
  TDefaultLogger::SetInstance(nullptr);
  Many = program.Folder.filePath("Many/");
  Thick = program.Folder.filePath("Thick/");
  Scratch = program.Folder.filePath("Scratch/");
  CreateFolder(ProgramFolder() + "Temp");
  MakeManyProjects();
  MakeThickBook();
  return RunRounds(argc, argv,
                   {Below("Start: 200 known projects add", "LookAtProjects", 1000),
                    Ratio("Splitting an old book of 500 MB", "Split", "CopyTwiceBare", 1.5)});
}
