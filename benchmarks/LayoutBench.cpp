// The automatic layout: the computation with the sample shop's configurations, and the editor's suggestions.

#include "OpenEditor.h"
#include "Photos.h"
#include "Rounds.h"
#include "Timing.h"
#include "catalogue/model/MasterdataTools.h"
#include "document/tools/DtpExtractor.h"
#include "editors/creative/context/EditorContext.h"
#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/suggestions/LayoutFrames.h"
#include "layout/auto/PageLayouter.h"
#include "operations/shapes/PictureShapes.h"
#include "platform/application/Application.h"
#include "platform/application/Messages.h"
#include "platform/images/ImageFile.h"
#include "products/lookups/MessagePages.h"
#include "shell/thumbnails/ThumbnailListView.h"
#include "support/NewProjectFixture.h"

#include <QElapsedTimer>
#include <QThread>
#include <QThreadPool>

namespace {

template <class TWork>
double Milliseconds(TWork work) {
  return 1000 * Seconds(work);
}

QString NewEmptyProject(const QString& article) {
  TSampleProgram::BeginProject(article);
  CreativeEditorTools::ProjectCreate({}, {}, false, {}, {});
  return Variables::Project.FileName;
}

// The computation. ------------------------------------------------------------------------------------------

QList<TInputImage> MixedPhotos(int count, TChance& chance) {
  const QList<QSize> shapes = {{1024, 683}, {1024, 683}, {1024, 768}, {1024, 768},
                               {1024, 576}, {683, 1024}, {768, 1024}, {1024, 1024}};
  QList<TInputImage> photos;
  for (int id = 0; id < count; ++id) {
    const QSize shape = chance.Pick(shapes);
    photos.append({shape.width(), shape.height(), id});
  }
  return photos;
}

void DoublePage(benchmark::State& state) {
  for (auto _ : state) {
    std::vector<double> times;
    int valid = 0;
    for (const QString article : {"ALB000019", "ALB000020", "ALB000021"}) {
      const auto document = TSampleProgram::OpenDocument(NewEmptyProject(article));
      const TPageInfo page = TDtpExtractor(*document->GetPages(2)).GetPageInfo();
      const TDefVeririZadudeConfig config = TMasterdataTools(MainApp.GetContainer()->GetMasterdata())
                                                .GetDesignArticle(TProductGroupHelper::Parse("ALB"), article)
                                                ->GetVeririZadude()
                                                ->GetConfig(ptPhotobookPage);
      for (const TLayoutType type : config.LayoutTypes)
        for (int seed = 0; seed < 200; ++seed) {
          TChance chance(seed);
          const int count = 2 + seed % 19;
          const QList<TInputImage> photos = MixedPhotos(count, chance);
          TPageLayouter layouter(config, chance);
          times.push_back(Milliseconds([&] {
            valid += !layouter.CreatePageLayout(page, photos, {count, 0, type, true}).isEmpty();
          }));
        }
    }
    std::ranges::sort(times);
    state.SetIterationTime(times[times.size() / 2] / 1000);
    state.counters["ms"] = times[times.size() * 95 / 100];
    state.counters["slowest"] = times.back();
    state.counters["%"] = 100.0 * valid / double(times.size());
  }
}

void TenSquares(benchmark::State& state) {
  QList<TInputImage> photos;
  for (int id = 0; id < 10; ++id) photos.append({1024, 1024, id});
  TDefVeririZadudeConfig config;
  config.AllowedColumnCount = {5};
  config.ColumnGap = config.RowGap = 40;
  for (auto _ : state) {
    double slowest = 0;
    for (int type = ltFormFitAndRasterFill; type <= ltNotRectangular; ++type)
      slowest = std::max(slowest, Milliseconds([&] {
                           TPageLayouter(config, TChance(type))
                               .CreatePageLayout({2100, 2970, {}, 0, 300, pkDefault}, photos,
                                                 {10, 0, TLayoutType(type), true});
                         }));
    state.SetIterationTime(slowest / 1000);
  }
}

// In the editor. --------------------------------------------------------------------------------------------

constexpr int FilledPages = 12, PhotosOnPage = 8;

QString NewBook() {
  using namespace CreativeEditorTools;
  const QString file = NewEmptyProject("ALB000020");
  const QString folder = Variables::Project.GetPatch() + Variables::Project.GetName();
  SaveImageFile(MakePhoto(3600, 2400, 1), ProgramFolder() + "full.jpg", {.Quality = 90});
  SaveImageFile(MakePhoto(1024, 683, 1), ProgramFolder() + "across.jpg", {.Quality = 90});
  SaveImageFile(MakePhoto(683, 1024, 2), ProgramFolder() + "upright.jpg", {.Quality = 90});
  const auto document = TSampleProgram::OpenDocument(file);
  for (int i = 0; i < FilledPages * PhotosOnPage; ++i) {
    const QString name = QString("IMG%1.JPG").arg(i);
    LinkFileTo(ProgramFolder() + "full.jpg", folder + "/Images/" + name);
    LinkFileTo(ProgramFolder() + (i % 3 ? "across.jpg" : "upright.jpg"), folder + "/Thumbnails/" + name);
    auto box = NewPhotoBox(150, {10.F + 102.F * float(i % 4), 40.F + 110.F * float(i / 4 % 2), 98, 95}, 0,
                           folder + "/Thumbnails/" + name);
    box->SetName("IMAGE");
    box->SetTag(ContentTag);
    TdtpPage& page = *document->GetLoadedPages(1 + i / PhotosOnPage);
    page.ShapeInsert(0, std::move(box));
    page.SetModified(true);
  }
  document->SaveToFile(ProjectPaths::DatFileOf(file));
  const auto project = TXmlDocument::FromFile(file);
  project->Root().SetAttribute("saved", "1");
  project->SaveToFile(file);
  return file;
}

double Median(std::vector<double> values) {
  std::ranges::sort(values);
  return values[values.size() / 2];
}

/// Each figure is the median over the pages, in milliseconds.
using TEditorFigures = std::map<std::string, double>;

TEditorFigures MeasureEditor() {
  static const QString book = NewBook();
  std::map<std::string, std::vector<double>> times;
  for (const bool suggests : {false, true}) {
    const TOpenEditor editor(book);
    TEditorContext& context = editor.Context;
    context.Sheets.SelectTab(suggests ? tabLayouts : tabMasks);
    TThumbnailListView& list = *editor.Window.findChild<TfraVeririZadude*>()->List;
    ProcessMessages();
    for (int index = 1; index <= FilledPages; ++index) {
      QElapsedTimer clock;
      clock.start();
      times[suggests ? "turn" : "bare"].push_back(Milliseconds([&] {
        context.Document.SetCurrentPageIndex(index);
        context.View.viewport()->repaint();
      }));
      double first = 0, all = 0, stall = 0;
      for (bool isOver = false; !isOver; QThread::usleep(200)) {
        isOver = QThreadPool::globalInstance()->activeThreadCount() == 0;
        const int before = list.Count();
        const double held = Milliseconds(ProcessMessages);
        if (list.Count() == before) continue;
        stall = std::max(stall, held / (list.Count() - before));
        all = double(clock.nsecsElapsed()) / 1e6;
        if (before == 0) first = all;
      }
      if (!suggests) continue;
      times["first"].push_back(first);
      times["all"].push_back(all);
      times["stall"].push_back(stall);
      times["apply"].push_back(Milliseconds([&] {
        emit list.ItemActivated(0);
        context.View.viewport()->repaint();
      }));
    }
    context.Document.SetModified(false);
  }
  TEditorFigures figures;
  for (const auto& [name, values] : times) figures[name] = Median(values);
  figures["added"] = std::max(figures["turn"] - figures["bare"], 0.001);
  return figures;
}

void Editor(benchmark::State& state, const char* figure) {
  static const TEditorFigures figures = MeasureEditor();
  for (auto _ : state) state.SetIterationTime(figures.at(figure) / 1000);
}

}  // namespace

int main(int argc, char** argv) {
  TApplication application(argc, argv);
  TSampleProgram program;
  program.Parts.Settings().SetPrgDirectory(ProgramFolder());
  TDefaultLogger::SetInstance(nullptr);
  PortalTools::DisableMessage("qualityeditor");
  TChance::SetSource(1);

  const auto add = [](const char* name, auto run, auto... arguments) {
    benchmark::RegisterBenchmark(name, run, arguments...)
        ->UseManualTime()
        ->Iterations(1)
        ->Repetitions(3)
        ->Unit(benchmark::kMillisecond);
  };
  add("DoublePage", DoublePage);
  add("TenSquares", TenSquares);
  for (const char* figure : {"added", "first", "all", "stall", "apply"}) add(figure, Editor, figure);
  return RunRounds(
      argc, argv,
      {Below("Layout: a double page, median", "DoublePage", 2),
       Below("Layout: a double page, 95th percentile", "DoublePage#ms", 20),
       Below("Layout: runs that find a valid one", "DoublePage#%", NoLimit),
       Below("Layout: ten squares, slowest type", "TenSquares", 250),
       Below("Suggestions: added to a change of page", "added", 50),
       Below("Suggestions: the first", "first", 200), Below("Suggestions: all", "all", 500),
       Below("Suggestions: one arrives", "stall", 16), Below("Suggestions: apply one", "apply", 200)});
}
