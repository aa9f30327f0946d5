// A design on its way onto a calendar: beside a bare loop over the same prepared pictures, and in the editor
// with the sample shop.

#include "OpenEditor.h"
#include "PeakMemory.h"
#include "Photos.h"
#include "Rounds.h"
#include "Timing.h"
#include "catalogue/model/MasterdataTools.h"
#include "document/tools/DtpExtractor.h"
#include "editors/creative/calendar/fraCalendarSettings.h"
#include "editors/creative/calendar/fraDesign.h"
#include "editors/creative/calendar/frmCalendarSettings.h"
#include "editors/creative/context/EditorContext.h"
#include "editors/creative/context/ShapeRoles.h"
#include "foundation/config/ConnectionsXmlHelper.h"
#include "layout/designservice/DesignServiceManager.h"
#include "operations/shapes/PictureShapes.h"
#include "platform/application/Application.h"
#include "platform/forms/Guards.h"
#include "platform/images/ImageFile.h"
#include "products/lookups/MessagePages.h"
#include "projects/files/EditorParams.h"
#include "support/NewProjectFixture.h"
#include "support/SmallDesignService.h"
#include "support/TestShop.h"

#include <QElapsedTimer>
#include <QPushButton>

namespace {

constexpr int PaperA4 = 102, PaperA3 = 202, SeasonsA4 = 104;
const TCalendarSettings FromNovember{2030, 11, "DE", "DE-BY"};
TSmallDesignService* Prepared;
TTestShop* Shop;

QString NewCalendarFile(const QString& article) {
  TSampleProgram::BeginProject(article);
  CreativeEditorTools::ProjectCreate({}, {}, false, {}, {});
  return Variables::Project.FileName;
}

// The manager alone. ----------------------------------------------------------------------------------------

/// The small service's first design, with the sample shop's pictures after 50 ms each.
void PreparePictures() {
  const TProxySettings proxy;
  TDesignService shop(TConnectionsXmlHelper().GetApiConfig("DESIGN"), proxy);
  const auto design = shop.GetDesignById(PaperA4);
  const TRenderParameters month = RenderParametersOfPages({ptCalendarMonthSheet}, FromNovember).front();
  for (const auto& [id, type] :
       {std::pair{11, ltBackground}, {13, ltCalendar}, {14, ltForeground}, {16, ltCoverBackground}}) {
    TServedAnswer answer = Prepared->WithChecksum(
        shop.GetRenderedLayerById(FindLayer(*design, type)->GetId(), month, ftPng, true));
    answer.DelayMs = 50;
    Prepared->Serve("/layers/" + QByteArray::number(id) + "/render", answer);
  }
}

void ApplyDesign(benchmark::State& state) {
  struct : IDesignServiceUI {
    void IncrementProgressbar() override {}
    void SetProgressbarMax(int) override {}
    void SetProgressbarPosition(int) override {}
  } progress;
  const QString file = NewCalendarFile("CAL000001");
  const auto document = TSampleProgram::OpenDocument(file);
  const auto article =
      TMasterdataTools(MainApp.GetContainer()->GetMasterdata()).GetDesignArticle(prgCalendar, "CAL000001");
  const TProxySettings proxy;
  TDesignServiceManager manager(progress, Prepared->Config(), proxy, ProgramFolder(),
                                ChangeExtension(file, ""), 150);
  manager.SetForeign("KA-A4-GLO");
  manager.GetData().SetCurrentDesignId(1);
  manager.GetData().SetCurrentCalendarSettings(FromNovember);
  TVeririZadudeConfigs configs = GetVeririZadudeConfigs(*article);
  const TPeakMemory memory(state);
  for (auto _ : state)
    state.SetIterationTime(Seconds([&] { manager.ApplyDesign(*document, configs, GetPageInfos(*article)); }));
  memory.Count();
}

void ApplyBare(benchmark::State& state) {
  const auto fetch = [](int id) {
    THttpRequest request;
    request.Address = Prepared->Server.Address(Format("%s/layers/%d/render", {QString(Prepared->Root), id}));
    benchmark::DoNotOptimize(LoadPng(SendHttp(request).Content));
  };
  for (auto _ : state)
    state.SetIterationTime(Seconds([&] {
      fetch(16);
      for (int month = 0; month < 12; ++month)
        for (const int id : {11, 13, 14}) fetch(id);
    }));
}

// The editor. -----------------------------------------------------------------------------------------------

/// The seconds from the dialog's button to the saved calendar.
double AnswerDialog(TEditorContext& context) {
  QElapsedTimer clock;
  WhenShown<TfrmCalendarSettings>([&](TfrmCalendarSettings& dialog) {
    clock.start();
    dialog.Frame->btnConfirm->click();
  });
  const TBusyFlag busy(context.Busy);
  if (!context.Designs().FirstStep()) throw std::runtime_error("the design was not applied");
  return double(clock.nsecsElapsed()) / 1e9;
}

/// With the design that has a new background for every month, from a shop that has drawn nothing yet.
void NewCalendar(benchmark::State& state) {
  Shop->Restart();
  TOpenEditor editor(CalendarDesignAndFilenameParam(NewCalendarFile("CAL000001"), SeasonsA4));
  for (auto _ : state) state.SetIterationTime(AnswerDialog(editor.Context));
}

/// A3, a photo on every sheet, and a foreground above it.
const QString& CalendarWithPhotos() {
  static const QString file = [] {
    const QString calendar = NewCalendarFile("CAL000002");
    TOpenEditor editor(CalendarDesignAndFilenameParam(calendar, PaperA3));
    AnswerDialog(editor.Context);
    const QString folder = editor.Context.ProjectFolder();
    SaveImageFile(MakePhoto(4800, 3200, 1), folder + "Images/IMG.JPG", {.Quality = 90});
    SaveImageFile(MakePhoto(1024, 683, 1), folder + "Thumbnails/IMG.JPG", {.Quality = 90});
    for (int index = 0; index < editor.Context.Document.GetPageCount(); ++index) {
      auto& box = *ShapeRoles::AsPhotoBox(
          TDtpExtractor(*editor.Context.Document.GetPages(index)).GetShapeByName("IMAGE"));
      CreativeEditorTools::LoadPhoto(box, folder + "Thumbnails/IMG.JPG");
      box.SetTag(PlainPictureTag);
    }
    editor.Context.SaveDocument();
    return calendar;
  }();
  return file;
}

void TurnSheet(benchmark::State& state) {
  TOpenEditor editor(CalendarWithPhotos());
  for (auto _ : state) state.SetIterationTime(Seconds([&] { editor.TurnTo(7); }));
}

void DragStep(benchmark::State& state) {
  TOpenEditor editor(CalendarWithPhotos());
  editor.TurnTo(5);
  const TdtpShape& photo = *TDtpExtractor(editor.Context.Page()).GetShapeByName("IMAGE");
  editor.TimeDragSteps(state, photo.ShapeToScreen({photo.DocWidth() / 4, photo.DocHeight() / 4}));
}

void RepaintDesigns(benchmark::State& state) {
  TOpenEditor editor(CalendarWithPhotos());
  editor.Context.Sheets.SelectTab(tabDesignService);
  ProcessMessages();
  QWidget& list = *editor.Window.findChild<TfraDesign*>()->List->viewport();
  TimeSlowSteps(state, [&](int) { list.repaint(); });
}

}  // namespace

int main(int argc, char** argv) {
  TApplication application(argc, argv);
  TSampleProgram program;
  program.Parts.Settings().SetPrgDirectory(ProgramFolder());
  TDefaultLogger::SetInstance(nullptr);
  PortalTools::DisableMessage("qualityeditor");
  TTestShop shop;
  TSmallDesignService prepared;
  Shop = &shop;
  Prepared = &prepared;
  PreparePictures();

  const std::pair<const char*, void (*)(benchmark::State&)> runs[] = {
      {"ApplyDesign", ApplyDesign}, {"ApplyBare", ApplyBare}, {"NewCalendar", NewCalendar},
      {"TurnSheet", TurnSheet},     {"DragStep", DragStep},   {"RepaintDesigns", RepaintDesigns}};
  for (const auto& [name, run] : runs)
    benchmark::RegisterBenchmark(name, run)->UseManualTime()->Iterations(1)->Repetitions(3)->Unit(
        benchmark::kMillisecond);
  return RunRounds(argc, argv,
                   {Ratio("Calendar: apply a design / bare loop", "ApplyDesign", "ApplyBare", 1.3),
                    Below("Calendar: apply a design, added memory", "ApplyDesign#MiB", 150),
                    Below("Calendar: from the dialog to the saved A4 calendar", "NewCalendar", 5000),
                    Below("Calendar: turn to an A3 sheet for the first time", "TurnSheet", 200),
                    Below("Calendar: drag step between the layers, 95th percentile", "DragStep", 16),
                    Below("Calendar: repaint the designs, 95th percentile", "RepaintDesigns", 16)});
}
