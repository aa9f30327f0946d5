// A photo book as customers have it: opening, turning pages, and saving one change beside a bare flushed
// write of the same bytes.
#include "Photos.h"
#include "Rounds.h"
#include "document/drawn/RegisterDrawnShapes.h"
#include "document/effects/RegisterEffects.h"
#include "document/photos/RegisterPhotoShapes.h"
#include "document/shapes/dtpShapeClasses.h"
#include "document/text/dtpMemoShapes.h"
#include "support/SampleDocument.h"

#include <QGuiApplication>
#include <QTemporaryDir>

#include <future>

namespace {

// Both are made once for all rounds.
const QString& Book() {
  static const QTemporaryDir folder;
  static const QString file = TSampleDocument{.Folder = folder.path(), .Photo = MakePhoto}.Make();
  return file;
}

/// A page with the photos as they came from the camera, as it is printed.
const QString& PrintFolder() {
  static const QTemporaryDir folder;
  static const QString path = folder.path();
  static const QString file = TSampleDocument{
      .Folder = path,
      .Photo = MakePhoto,
      .Pages = 1,
      .Photos = 6,
      .WorkingCopy = {6000, 4000}}.Make();
  return path;
}

/// As wide as a usual window shows it.
void PaintCurrentPage(TdtpDocument& document) {
  TdtpPage& page = *document.GetCurrentPage();
  constexpr int width = 1200;
  const float dpm = width / page.DocWidth();
  TBitmap32 picture(width, static_cast<int>(page.DocHeight() * dpm));
  TDeviceContext context;
  context.Background = ToColor32(page.GetPageColor(), 0);
  context.ActualDpm = context.CacheDpm = dpm;
  page.RenderShape(picture, {0, 0, page.DocWidth(), page.DocHeight()}, context, TShapeSpace::Own);
  benchmark::DoNotOptimize(picture.Pixels().data());
}

void OpenToFirstPage(benchmark::State& state) {
  for (auto _ : state) {
    TdtpDocument document;
    document.LoadFromFile(Book());
    PaintCurrentPage(document);
  }
}

void PageChange(benchmark::State& state) {
  TdtpDocument document;
  document.LoadFromFile(Book());
  for (auto _ : state) {
    document.SetCurrentPageIndex((document.CurrentPageIndex() + 1) % document.GetPageCount());
    PaintCurrentPage(document);
  }
}

void Thumbnail(benchmark::State& state) {
  TdtpDocument document;
  document.LoadFromFile(Book());
  for (auto _ : state) {
    document.GetCurrentPage()->SetIsThumbnailModified(true);
    benchmark::DoNotOptimize(document.GetCurrentPage()->GetThumbnail());
  }
}

void SaveOneChange(benchmark::State& state) {
  TdtpDocument document;
  document.LoadFromFile(Book());
  for (auto _ : state) {
    document.GetCurrentPage()->SetTag(document.GetCurrentPage()->Tag() + 1);
    document.SaveToFile(Book());
  }
}

void FlushedWrite(benchmark::State& state) {
  const QByteArray bytes = ReadFile(Book());
  const QTemporaryDir folder;
  for (auto _ : state) WriteFileSafely(folder.filePath("bytes"), bytes);
}

void PrintPage(benchmark::State& state) {
  TdtpDocument document;
  document.SetQuality(TStretchFilter::Lanczos);
  for (auto _ : state) {
    document.LoadFromFile(PrintFolder() + "/book.dat");
    TBitmap32 paper(4961, 3508, {0xFFFFFFFF});
    QImage image = paper.AsImage();
    QPainter painter(&image);
    document.GetCurrentPage()->Print(painter, paper.Bounds(), {});
  }
}

void DecodeAndStretch(benchmark::State& state) {
  PrintFolder();
  for (auto _ : state) {
    std::vector<std::future<TBitmap32>> photos;
    for (int i = 0; i < 6; ++i)
      photos.push_back(std::async(std::launch::async, [i] {
        const QByteArray bytes = ReadFile(QString("%1/Thumbnails/photo%2.jpg").arg(PrintFolder()).arg(i));
        return Stretched(LoadJpeg(bytes), {1417, 945}, TStretchFilter::Lanczos);
      }));
    for (auto& photo : photos) benchmark::DoNotOptimize(photo.get());
  }
}

BENCHMARK(OpenToFirstPage)->Unit(benchmark::kMillisecond);
BENCHMARK(PageChange)->Unit(benchmark::kMillisecond);
BENCHMARK(Thumbnail)->Unit(benchmark::kMillisecond);
BENCHMARK(SaveOneChange)->Unit(benchmark::kMillisecond);
BENCHMARK(FlushedWrite)->Unit(benchmark::kMillisecond);
BENCHMARK(PrintPage)->Unit(benchmark::kMillisecond);
BENCHMARK(DecodeAndStretch)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
  const QGuiApplication application(argc, argv);
  RegisterBaseShapes();
  RegisterDrawnShapes();
  RegisterTextShapes();
  RegisterEffects();
  RegisterPhotoShapes();
  RegisterPageClass();
  return RunRounds(argc, argv);
}
