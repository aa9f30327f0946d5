// From a heap of photos to a finished book.

#include "PeakMemory.h"
#include "Photos.h"
#include "Rounds.h"
#include "editors/assistant/AutoImageDistributionPresenter.h"
#include "editors/assistant/FrmBookAssistant.h"
#include "editors/assistant/fraAutoImageDistribution.h"
#include "layout/distribution/DBScanImageDistributor.h"
#include "operations/books/LegacyProjectEditor.h"
#include "platform/application/Application.h"
#include "platform/images/ImageInfo.h"
#include "support/AssistantBook.h"

#include <QSlider>
#include <QThreadPool>

namespace {

TAssistantBook* Assistant = nullptr;

/// A new book whose pool holds so many photos of a journey, each with a working copy of the usual size.
void BeginWithPhotos(int count) {
  static const QStringList journey = WriteJourney(Assistant->PhotoFolder, 500);
  static const QByteArray across = EncodeJpeg(MakePhoto(1024, 683, 1)),
                          upright = EncodeJpeg(MakePhoto(683, 1024, 2));
  const QString folder = Assistant->Folder.filePath("Copies/");
  QDir().mkpath(folder);
  const auto project = TAssistantBook::DefaultProject("ALB000020");
  for (int number = 0; number < count; ++number) {
    const bool isUpright = number % 3 == 2;
    TProjectImage image;
    image.SetOriginalFilename(journey[number]);
    image.SetDuplicateFilename(journey[number]);
    image.SetThumbnailFilename(folder + FileNameOf(journey[number]));
    image.SetWidth(isUpright ? 4000 : 6000);
    image.SetHeight(isUpright ? 6000 : 4000);
    if (QFile copy(image.GetThumbnailFilename()); !copy.exists() && copy.open(QIODevice::WriteOnly))
      copy.write(isUpright ? upright : across);
    project->AddImage(image);
  }
  Assistant->Begin(*project);
}

/// Ten days of sightseeing within a few kilometres, where nearly every pair has to be measured.
void Distribute(benchmark::State& state) {
  std::mt19937 chance(1);
  std::uniform_real_distribution<double> share;
  TImageDataList images;
  for (int number = 0; number < 3000; ++number)
    images.push_back({QString::number(number),
                      45000 + number / 300 + share(chance) / 2,
                      {11 + share(chance) / 20, 47 + share(chance) / 20}});
  for (auto _ : state) benchmark::DoNotOptimize(TDBScanImageDistributor(1).Distribute(60, images));
}
BENCHMARK(Distribute)->Unit(benchmark::kMillisecond);

void CaptureData(benchmark::State& state) {
  BeginWithPhotos(500);
  for (auto _ : state) benchmark::DoNotOptimize(Assistant->Model.GetDistributableImageDataList());
}
BENCHMARK(CaptureData)->Unit(benchmark::kMillisecond);

void CaptureDataBare(benchmark::State& state) {
  BeginWithPhotos(500);
  const auto images = Assistant->Model.GetImagePool()->GetJpgImages();
  for (auto _ : state)
    for (const auto& image : images) benchmark::DoNotOptimize(ReadImageInfo(image->GetDuplicateFilename()));
}
BENCHMARK(CaptureDataBare)->Unit(benchmark::kMillisecond);

void SliderStep(benchmark::State& state) {
  BeginWithPhotos(300);
  TFrmBookAssistant window(nullptr);
  window.ShowStepView(basDispatchImages, Assistant->Parts.Settings());
  (new TAutoImageDistributionPresenter(window, {&Assistant->Model, [](TAssistantModel*) {}}))
      ->InitializationNeeded();
  window.ShowForm();
  ProcessMessages();
  QSlider& slider = *window.DistributionPage().trbAvgImages;
  for (auto _ : state) {
    slider.setValue(slider.value() < slider.maximum() ? slider.value() + 1 : slider.minimum());
    ProcessMessages();
  }
  QThreadPool::globalInstance()->waitForDone();
}
BENCHMARK(SliderStep)->UseRealTime()->Unit(benchmark::kMillisecond);

void CreateBook(benchmark::State& state) {
  BeginWithPhotos(static_cast<int>(state.range(0)));
  Assistant->Choose(Assistant->Model.GetAverageImageCountConstraint().Min);
  const TPeakMemory memory(state);
  for (auto _ : state) Assistant->MakeBook();
  memory.Count();
}
BENCHMARK(CreateBook)->Arg(300)->Iterations(1)->UseRealTime()->Unit(benchmark::kMillisecond);

void ApplyPageLayouts(benchmark::State& state) {
  BeginWithPhotos(300);
  const TAssistantModel& model = Assistant->Model;
  model.CreateProject();
  TBookPlan plan{.MaxPageIndex = 50,
                 .ProjectImages = model.GetImagePool()->GetJpgImages(),
                 .ColorScheme = model.GetSelectedColorScheme()};
  for (int page = 1; page <= 50; ++page) {
    plan.EmptyPages.push_back(page);
    auto& boxes = plan.BoxInfos.emplace_back();
    for (int box = 0; box < 6; ++box)
      boxes << TLayoutBoxInfo{0, {700 * box, 100, 700 * box + 600, 700}, 6 * (page - 1) + box};
  }
  TSilentProgress progress;
  for (auto _ : state)
    TLegacyProjectEditor(model.GetSettings())
        .ApplyPageLayouts(model.GetInitialProject(), nullptr, plan, progress);
}
BENCHMARK(ApplyPageLayouts)->Iterations(1)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
  TApplication application(argc, argv);
  TAssistantBook assistant;
  Assistant = &assistant;
  TDefaultLogger::SetInstance(nullptr);
  TChance::SetSource(1);
  return RunRounds(argc, argv,
                   {Below("3,000 photos shared out over 60 pages", "Distribute", 500),
                    Ratio("Capture data of 500 photos", "CaptureData", "CaptureDataBare", 1.3),
                    Below("Assistant: a step of the slider", "SliderStep", 16),
                    Below("Assistant: book of 300 photos", "CreateBook/300", 3000),
                    Below("Assistant: added memory for that book", "CreateBook/300#MiB", 200),
                    Below("50 double pages of six boxes filled", "ApplyPageLayouts", 2000)});
}
