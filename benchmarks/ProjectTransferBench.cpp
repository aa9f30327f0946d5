// The list of many projects, and a large project on its way into an archive, out of it, and to another
// folder.

#include "PeakMemory.h"
#include "Rounds.h"
#include "home/projectlist/frmProjects.h"
#include "home/savedprojects/ProjectExport.h"
#include "home/savedprojects/ProjectImport.h"
#include "platform/application/Application.h"
#include "platform/files/Flush.h"
#include "projects/files/ProjectsMove.h"
#include "support/NewProjectFixture.h"

#include <zlib.h>

#include <QDirIterator>
#include <QElapsedTimer>
#include <QHeaderView>
#include <QRandomGenerator>
#include <QTableView>

namespace {
// Times the list of saved projects and the export, import and move of a project of about 1 GB,
// beside loops that just walk, parse or copy the same files. Prepare() fills these folders once,
// before the first round. The benchmarks then read from Many and Large and write into Scratch,
// which is emptied off the clock. Rounds are mixed, so each benchmark has to leave Large as it
// found it.
QString Many, Large, Scratch, LargeId;

void Prepare(const TSampleProgram& program) {
  Large = program.ProjectsFolder;
  // The closing slash is needed, since names are appended to these paths directly.
  Many = program.Folder.filePath("Many/");
  Scratch = program.Folder.filePath("Scratch/");
  TSampleProgram::BeginProject("ALB000020");
  CreativeEditorTools::ProjectCreate({}, {}, false, {}, {});
  const QString file = Variables::Project.FileName;
  // Read after ProjectCreate, which sets up the project whose name and file are used from here on.
  LargeId = Variables::Project.GetName();
  for (int project = 0; project < 200; ++project) {
    const QString id = QString("ALB_%1").arg(project);
    CreateFolder(Many + id);
    QFile::copy(file, Many + id + ".prj");
    // Number 0 becomes the .dat file, 1 to 299 become photos. Opening for writing is enough to
    // create them, empty, which makes 60,000 entries to walk through in 200 folders.
    for (int i = 0; i < 300; ++i)
      QFile(Many + id + '/' + (i ? QString("%1.JPG").arg(i) : id + ".dat")).open(QIODevice::WriteOnly);
  }
  // Whole-number division gives 833,333 words, or 3,333,332 bytes a photo, and 300 of those come
  // to just under 1 GB. Random content leaves a compressor nothing to gain, and the fixed seed
  // makes it the same in each run.
  std::vector<quint32> noise(1'000'000'000 / 300 / 4);
  QRandomGenerator(1).fillRange(noise.data(), static_cast<qsizetype>(noise.size()));
  for (int i = 0; i < 300; ++i)
    WriteFileSafely(Large + LargeId + QString("/Images/%1.JPG").arg(i),
                    QByteArray::fromRawData(reinterpret_cast<const char*>(noise.data()),
                                            static_cast<qsizetype>(noise.size() * 4)));
}

void EmptyScratch(benchmark::State& state) {
  state.PauseTiming();
  RemoveFolder(Scratch);
  CreateFolder(Scratch);
  state.ResumeTiming();
}

void ReadList(benchmark::State& state) {
  // The count makes sure that a list cut short does not pass for a fast one.
  for (auto _ : state)
    if (ReadSavedProjects(Many).size() != 200) state.SkipWithError("not all are listed");
}

void ReadListBare(benchmark::State& state) {
  for (auto _ : state) {
    qint64 size = 0;
    // The least that a list needs: the size of every file, and one parse for each project file.
    // nextFileInfo() steps forward, and fileName() then speaks of the same file.
    for (QDirIterator files(Many, QDir::Files, QDirIterator::Subdirectories); files.hasNext();) {
      size += files.nextFileInfo().size();
      if (files.fileName().endsWith(".prj")) pugi::xml_document().load_file(qPrintable(files.filePath()));
    }
    // Keeps the compiler from dropping the sum, which nothing else reads.
    benchmark::DoNotOptimize(size);
  }
}

void ShowAndSortList(benchmark::State& state) {
  // Read once, outside the loop, so that showing and sorting are timed without the disk.
  const std::vector<TSavedProject> projects = ReadSavedProjects(Many);
  for (auto _ : state) {
    TfrmProjects list;
    list.ShowForm();
    QElapsedTimer time;
    time.start();
    static_cast<TProjectTable*>(list.sgProjects->model())->SetProjects(projects);
    ProcessMessages();
    // grab() paints the window at once into a picture, so the painting is within the time.
    list.grab();
    // restart() gives the time so far and begins the next span in one call, so the sorting starts
    // from zero.
    state.counters["ms shown"] = static_cast<double>(time.restart());
    // Stands for a click on the column's header, so the sorting runs through whatever the window
    // has connected to it.
    emit list.sgProjects->horizontalHeader()->sectionClicked(TProjectTable::Size);
    ProcessMessages();
    list.grab();
    state.counters["ms sorted"] = static_cast<double>(time.elapsed());
  }
}

void CopyBare(benchmark::State& state, bool withChecksum) {
  for (auto _ : state) {
    EmptyScratch(state);
    for (const QString& file : ListFilesDeep(Large + LargeId)) {
      const QByteArray content = ReadFile(file);
      if (withChecksum)
        benchmark::DoNotOptimize(
            crc32(0, reinterpret_cast<const Bytef*>(content.data()), static_cast<uInt>(content.size())));
      // The file lives within this statement alone. It is closed, and its buffer written out,
      // before the flush below opens the path.
      if (QFile copy(Scratch + FileNameOf(file)); copy.open(QIODevice::WriteOnly)) copy.write(content);
      FlushToDisk(Scratch + FileNameOf(file));
    }
  }
}

void ExportTo(const QString& archive) {
  const auto thread =
      std::make_shared<TExportThread>(TProjectExportInfo{Large, LargeId, archive}, [](int) {});
  // Waits for the thread, so that callers find the archive finished and the whole export is on
  // their clock.
  thread->Start();
  thread->WaitFor();
}

void Export(benchmark::State& state) {
  const TPeakMemory memory(state);
  for (auto _ : state) {
    EmptyScratch(state);
    ExportTo(Scratch + "A.EXP");
    // The thread hands back no result here, so the archive itself is the sign of success.
    if (!FileExists(Scratch + "A.EXP")) state.SkipWithError("no archive");
  }
  memory.Count();
}

void Import(benchmark::State& state) {
  const QString archive = ProgramFolder() + "Large.EXP";
  // Made once, ahead of the loop, and kept outside Scratch, which is emptied before each import.
  if (!FileExists(archive)) ExportTo(archive);
  for (auto _ : state) {
    EmptyScratch(state);
    if (TProjectImport(Scratch).Import(archive).Outcome != TProjectImport::Imported)
      state.SkipWithError("refused");
  }
}

void Move(benchmark::State& state) {
  const TPeakMemory memory(state);
  for (auto _ : state) {
    EmptyScratch(state);
    TProjectsMove move(Large, Scratch);
    move.OnProgress = [] {};
    move.OnCopied = [](const QStringList&) {};
    if (!move.Run()) state.SkipWithError("not moved");
    state.PauseTiming();
    // Takes the project's folder and its .prj file back off the clock. Otherwise the next
    // repetition, and the other benchmarks that read Large, would find no project.
    for (const QString& name : {LargeId, LargeId + ".prj"}) QDir().rename(Scratch + name, Large + name);
    state.ResumeTiming();
  }
  memory.Count();
}

void Once(benchmark::internal::Benchmark* run) {
  // Real time, because the export works on a thread of its own and waiting for the disk costs no
  // processor time.
  run->Iterations(1)->Repetitions(3)->UseRealTime()->Unit(benchmark::kMillisecond);
}
BENCHMARK(ReadList)->Apply(Once);
BENCHMARK(ReadListBare)->Apply(Once);
BENCHMARK(ShowAndSortList)->Apply(Once);
// The second argument becomes part of the name: the figures in main() look for "CopyBare/plain"
// and "CopyBare/checked".
BENCHMARK_CAPTURE(CopyBare, plain, false)->Apply(Once);
BENCHMARK_CAPTURE(CopyBare, checked, true)->Apply(Once);
BENCHMARK(Export)->Apply(Once);
BENCHMARK(Import)->Apply(Once);
BENCHMARK(Move)->Apply(Once);

}  // namespace

int main(int argc, char** argv) {
  TApplication application(argc, argv);
  const TSampleProgram program;
  TDefaultLogger::SetInstance(nullptr);
  Prepare(program);
  // The window is handed its rows; to read them itself it would need a basket.
  MainApp.GetContainer()->GetSettings().SetProjectsPath(program.Folder.filePath("None/"));
  // The move is held against the plain copy, export and import against the one that also computes
  // a checksum.
  return RunRounds(argc, argv,
                   {Ratio("Projects: reading 200", "ReadList", "ReadListBare", 1.5),
                    Below("Projects: showing 200", "ShowAndSortList#ms shown", 200),
                    Below("Projects: sorting 200", "ShowAndSortList#ms sorted", 50),
                    Ratio("Projects: moving 1 GB", "Move", "CopyBare/plain", 1.3),
                    Ratio("Projects: exporting 1 GB", "Export", "CopyBare/checked", 1.5),
                    Ratio("Projects: importing 1 GB", "Import", "CopyBare/checked", 1.5),
                    Below("Projects: memory of the move", "Move#MiB", 50),
                    Below("Projects: memory of the export", "Export#MiB", 50)});
}
