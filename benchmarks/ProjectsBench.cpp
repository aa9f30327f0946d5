// Project files of 1,000 photos each, read into the model as the program's lists do, against the bare XML
// library.
#include "Rounds.h"
#include "catalogue/readers/ProductConfiguration.h"
#include "foundation/core/Context.h"
#include "platform/files/Folders.h"
#include "platform/files/SafeFile.h"
#include "projects/files/ProjectBackupManager.h"
#include "projects/files/ProjectPaths.h"
#include "projects/model/NonPrintProject.h"
#include "projects/readers/ProjectBroker.h"
#include "projects/readers/ProjectsConfiguration.h"

#include <QTemporaryDir>

#include <filesystem>

namespace {

// Times two pairs: 500 project files loaded through the broker against a bare parse of the same
// files, and the backup of one large page document against a plain copy. The test files are
// generated at first use and shared by both sides of a pair. main() installs the readers and the
// broker before the rounds start, since ReadThroughBroker loads through them.
constexpr int Projects = 500;

/// The names of the files, which are there as long as the program runs.
const QStringList& Files() {
  // Declared before the list, so the folder exists when the files are written. It is removed when
  // the program ends.
  static const QTemporaryDir folder;
  static const QStringList files = [] {
    QByteArray xml =
        "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<project version=\"3\" product=\"ALB\" "
        "article=\"ALB000001\" created=\"15.03.2024 14:30:05\" saved=\"1\" description=\"Südtirol\">\n"
        "  <sections>\n    <section type=\"PHOTOBOOKPAGE\" dpi=\"250\" width=\"4200\" height=\"2970\" "
        "quantity=\"12\" margin_type=\"CUT\"/>\n  </sections>\n  <images>\n";
    for (int image = 0; image < 1000; ++image) {
      // Ends with the closing quote and a space, so it finishes the attribute in each of the three
      // paths below. Numbers run from 10000 to 10999, which keeps all names equally long.
      const QByteArray name = "IMG" + QByteArray::number(10000 + image) + ".JPG\" ";
      xml += "    <image file=\"C:\\Users\\Anna\\Pictures\\Urlaub 2024\\" + name +
             "duplicate=\"C:\\Fotoprojekte\\ALB_240315143005\\Images\\" + name +
             "thumbnail=\"C:\\Fotoprojekte\\ALB_240315143005\\Thumbnails\\" + name +
             "width=\"4000\" height=\"3000\"/>\n";
    }
    xml += "  </images>\n</project>\n";
    QStringList names;
    for (int i = 0; i < Projects; ++i) {
      names << folder.filePath(QString("ALB_%1.prj").arg(i));
      // All files have the same content, so both readers face the same work with every file.
      WriteFileSafely(names.last(), xml);
    }
    return names;
  }();
  return files;
}

void ParseBare(benchmark::State& state) {
  for (auto _ : state)
    for (const QString& file : Files()) {
      // A new document for each file, so that freeing the last one is part of the time, as it is
      // when the broker's project goes.
      pugi::xml_document document;
      if (!document.load_file(file.toUtf8().constData())) state.SkipWithError("not parsed");
    }
}

void ReadThroughBroker(benchmark::State& state) {
  for (auto _ : state)
    for (const QString& file : Files()) {
      const auto project = TDefaultBroker().Load<TBaseProject>(file);
      // The count shows that the images have reached the model. The cast to a reference throws if
      // the broker gives another kind of project.
      if (dynamic_cast<const TNonPrintProject&>(*project).GetImageCount() != 1000)
        state.SkipWithError("not read");
    }
}

/// A project whose page document has 100 MB. It lies beside the program, because temporary folders may be
/// kept in memory.
const QString& LargeProject() {
  static const QTemporaryDir folder("ProjectsBenchXXXXXX");
  static const QString project = [] {
    const QString file = folder.filePath("Large.prj");
    // The folder with the project's name is made before the page document is written.
    CreateFolder(folder.filePath("Large"));
    WriteFileSafely(file, QByteArray("<project/>"));
    // 100 << 20 is 104,857,600 bytes.
    WriteFileSafely(ProjectPaths::DatFileOf(file), QByteArray(100 << 20, 'x'));
    return file;
  }();
  return project;
}

void CopyBare(benchmark::State& state) {
  const std::filesystem::path source = ProjectPaths::DatFileOf(LargeProject()).toStdString();
  for (auto _ : state) {
    // copy_file throws if the target exists, so the copy has to be removed after each round. That
    // is done off the clock.
    std::filesystem::copy_file(source, source.string() + ".copy");
    state.PauseTiming();
    std::filesystem::remove(source.string() + ".copy");
    state.ResumeTiming();
  }
}

void Backup(benchmark::State& state) {
  for (auto _ : state) {
    TProjectBackupManager().BackupProject(LargeProject());
    state.PauseTiming();
    // Takes the backup away again, so that each iteration starts without one and the disk does not
    // fill up.
    RemoveFolder(ProjectPaths::BackupFolderOf(ProjectPaths::DatFileOf(LargeProject())));
    state.ResumeTiming();
  }
}

// No fixed number of iterations here: the library chooses it from the shortest time that RunRounds
// sets, and the eleven repetitions apply.
BENCHMARK(CopyBare)->Unit(benchmark::kMillisecond);
BENCHMARK(Backup)->Unit(benchmark::kMillisecond);
BENCHMARK(ParseBare)->Unit(benchmark::kMillisecond);
BENCHMARK(ReadThroughBroker)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
  // The second and third names must be those of the benchmark functions registered above; the
  // first of the two is divided by the other.
  const std::vector<TFigure> figures = {
      Ratio("Projects of 1,000 photos / bare parse", "ReadThroughBroker", "ParseBare", 3),
      Ratio("Backup / plain copy", "Backup", "CopyBare", 1.2),
  };
  // In the program pictures have come and gone before, after which the allocator keeps what is freed.
  { const QByteArray picture(16 << 20, ' '); }
  // For products as for projects, the factory is installed first and Init() of the configuration
  // called after it.
  TContext<IProductsReaderRegistry>::SetInstance(std::make_shared<TBaseProductReaderFactory>("DE", "EUR"));
  TProductConfiguration().Init();
  TContext<IProjectsReaderRegistry>::SetInstance(std::make_shared<TBaseProjectReaderFactory>());
  TProjectsConfiguration().Init();
  // Ties the class to its broker, which Load<TBaseProject> in ReadThroughBroker depends on.
  TBrokerContext::GetRegistry().RegisterBroker(TEntityClass::Of<TBaseProject>(),
                                               std::make_shared<TProjectBroker>());
  return RunRounds(argc, argv, figures);
}
