// Previews of photos of 24 megapixels as the editors ask for them, against the bare scaled decode with the
// same filter. A camera's own thumbnail spares the decode for small boxes.
#include "PeakMemory.h"
#include "Photos.h"
#include "Rounds.h"
#include "foundation/imaging/ImageTools.h"
#include "platform/files/SafeFile.h"
#include "platform/images/Exif.h"
#include "platform/images/Thumbnail.h"

#include <QTemporaryDir>

#include <fstream>

using namespace ImageTools;

namespace {
/// The least EXIF block that there is: one empty directory.
const QByteArray EmptyExif("II*\0\x08\0\0\0\0\0\0\0\0\0", 14);

const QStringList& Photos(bool hasThumbnails) {
  static const QTemporaryDir folder;
  const auto make = [](bool withThumbnail) {
    QStringList files;
    for (unsigned seed = 0; seed < 4; ++seed) {
      files += folder.filePath(QString("%1%2.jpg").arg(withThumbnail ? "camera" : "plain").arg(seed));
      WriteFileSafely(files.last(),
                      EncodeJpeg(MakePhoto(6000, 4000, seed),
                                 {.Quality = 88, .Exif = withThumbnail ? EmptyExif : QByteArray()}));
    }
    return files;
  };
  // The first call makes both sets, eight files in all, whichever is asked for; the argument only
  // chooses between them.
  static const QStringList plain = make(false), withThumbnails = make(true);
  return hasThumbnails ? withThumbnails : plain;
}

/// Calls `make` with one photo after the other, and the side of the box.
template <class T>
void MakeAll(benchmark::State& state, const T& make) {
  // Fetched before the memory is measured, so that making the photos does not count. The second
  // argument of the benchmark picks the set, the first is the side of the box.
  const QStringList& files = Photos(state.range(1));
  qsizetype next = 0;
  const TPeakMemory memory(state);
  // Goes round the four photos, so the fifth call takes the first again. The same number then
  // serves as the count of items.
  for (auto _ : state) make(files[next++ % files.size()], static_cast<int>(state.range(0)));
  state.SetItemsProcessed(next);
  memory.Count();
}

void BareDecode(benchmark::State& state) {
  MakeAll(state, [](const QString& file, int side) {
    // From 6000 x 4000, an eighth gives 750 x 500 for the side of 300, and half gives 3000 x 2000
    // for any other. Both are larger than the box, so the filter only has to reduce.
    const TBitmap32 decoded = LoadJpeg(ReadFile(file), side == 300 ? TJpegScale::Eighth : TJpegScale::Half);
    benchmark::DoNotOptimize(
        Stretched(decoded, FitSize(decoded.Bounds().size(), {side, side}), TStretchFilter::Lanczos).Line(0));
  });
}

void ThumbnailBitmap(benchmark::State& state) {
  MakeAll(state, [](const QString& file, int side) {
    benchmark::DoNotOptimize(GetThumbnailBitmap(file, side, side, TThumbnailFilter::Lanczos).Line(0));
  });
}

void ThumbnailFile(benchmark::State& state) {
  const QTemporaryDir folder;
  MakeAll(state, [&](const QString& file, int side) {
    // Each call writes to the same file, so the folder does not grow with the iterations.
    if (!GetThumbnailImageEnAdv(file, folder.filePath("small.jpg"), side, side))
      state.SkipWithError("failed");
  });
}

void Compare(benchmark::internal::Benchmark* benchmark) {
  // Every side with both sets makes four runs. The names of the arguments become part of the run's
  // name, as in side:300/camera:0, which the figures in main spell out.
  benchmark->ArgNames({"side", "camera"})->ArgsProduct({{300, 1024}, {0, 1}})->Unit(benchmark::kMillisecond);
}
// Runs on the plain photos alone, as both ratios in main compare with camera:0.
BENCHMARK(BareDecode)
    ->ArgNames({"side", "camera"})
    ->Args({300, 0})
    ->Args({1024, 0})
    ->Unit(benchmark::kMillisecond);
BENCHMARK(ThumbnailBitmap)->Apply(Compare);
BENCHMARK(ThumbnailFile)->Apply(Compare);
}  // namespace

int main(int argc, char** argv) {
  const std::vector<TFigure> figures = {
      Ratio("Photos to 300 pixels / bare decode", "ThumbnailBitmap/side:300/camera:0",
            "BareDecode/side:300/camera:0", 1.3),
      Ratio("Photos to 1024 pixels / bare decode", "ThumbnailBitmap/side:1024/camera:0",
            "BareDecode/side:1024/camera:0", 1.3),
  };
  return RunRounds(argc, argv, figures);
}
