// A photo book as customers have it: opening, turning pages, and saving one change beside a bare flushed
// write of the same bytes.
#include "Photos.h"
#include "Rounds.h"
#include "document/drawn/RegisterDrawnShapes.h"
#include "document/effects/RegisterEffects.h"
#include "document/shapes/dtpShapeClasses.h"
#include "document/text/dtpMemoShapes.h"
#include "support/SampleDocument.h"

#include <QGuiApplication>
#include <QTemporaryDir>

namespace {

/// Made once for all rounds.
const QString& Book() {
  static const QTemporaryDir folder;
  static const QString file = TSampleDocument{.Folder = folder.path(), .Photo = MakePhoto}.Make();
  return file;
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

BENCHMARK(OpenToFirstPage)->Unit(benchmark::kMillisecond);
BENCHMARK(PageChange)->Unit(benchmark::kMillisecond);
BENCHMARK(Thumbnail)->Unit(benchmark::kMillisecond);
BENCHMARK(SaveOneChange)->Unit(benchmark::kMillisecond);
BENCHMARK(FlushedWrite)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
  const QGuiApplication application(argc, argv);
  RegisterBaseShapes();
  RegisterDrawnShapes();
  RegisterTextShapes();
  RegisterEffects();
  RegisterPageClass();
  return RunRounds(argc, argv);
}
