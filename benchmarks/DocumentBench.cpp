// A photo book without a window: thumbnails, saving one change beside a bare flushed write of the same bytes,
// and printing beside decoding and stretching the photos alone.
#include "Books.h"
#include "Rounds.h"

#include <QGuiApplication>

#include <future>

namespace {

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
    document.LoadFromFile(PrintedBook());
    TBitmap32 paper(4961, 3508, {0xFFFFFFFF});
    QImage image = paper.AsImage();
    QPainter painter(&image);
    document.GetCurrentPage()->Print(painter, paper.Bounds(), {});
  }
}

void DecodeAndStretch(benchmark::State& state) {
  const QDir folder = QFileInfo(PrintedBook()).dir();
  for (auto _ : state) {
    std::vector<std::future<TBitmap32>> photos;
    for (int i = 0; i < 6; ++i)
      photos.push_back(std::async(std::launch::async, [&folder, i] {
        const QByteArray bytes = ReadFile(folder.filePath(QString("Thumbnails/photo%1.jpg").arg(i)));
        return Stretched(LoadJpeg(bytes), {1417, 945}, TStretchFilter::Lanczos);
      }));
    for (auto& photo : photos) benchmark::DoNotOptimize(photo.get());
  }
}

BENCHMARK(Thumbnail)->Unit(benchmark::kMillisecond);
BENCHMARK(SaveOneChange)->Unit(benchmark::kMillisecond);
BENCHMARK(FlushedWrite)->Unit(benchmark::kMillisecond);
BENCHMARK(PrintPage)->Unit(benchmark::kMillisecond);
BENCHMARK(DecodeAndStretch)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
  const std::vector<TFigure> figures = {
      Below("Document: a page's thumbnail", "Thumbnail", 16),
      Ratio("Document: save one change / flushed write", "SaveOneChange", "FlushedWrite", 1.5),
      Ratio("Document: page at 300 dpi / bare", "PrintPage", "DecodeAndStretch", 1.5),
  };
  const QGuiApplication application(argc, argv);
  RegisterDocumentClasses();
  return RunRounds(argc, argv, figures);
}
