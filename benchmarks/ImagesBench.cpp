// Thumbnails of photos of 24 megapixels, on one core, against those of libvips. The distance is that to the
// whole picture reduced with Lanczos.
#define QT_NO_KEYWORDS  // libvips uses them as names
#include "Photos.h"
#include "Rounds.h"
#include "platform/files/SafeFile.h"
#include "platform/graphics/ParallelRows.h"
#include "platform/images/ImageInfo.h"
#include "platform/images/Jpeg.h"
#include "platform/images/Thumbnail.h"

#include <vips/vips.h>

#include <QTemporaryDir>

#include <cmath>

namespace {
constexpr int Side = 1024;

struct TPhoto {
  QString File;
  TBitmap32 Expected;
};

const TPhoto& Photo(bool isProgressive) {
  static const QTemporaryDir folder;
  const auto make = [](bool progressive) {
    TPhoto photo{folder.filePath(progressive ? "progressive.jpg" : "baseline.jpg"), {}};
    const QByteArray bytes =
        EncodeJpeg(MakePhoto(6000, 4000, 1), {.Quality = 88, .Progressive = progressive});
    WriteFileSafely(photo.File, bytes);
    const TBitmap32 whole = LoadJpeg(bytes);
    photo.Expected = Stretched(whole, FitSize(whole.Bounds().size(), {Side, Side}), TStretchFilter::Lanczos);
    return photo;
  };
  static const TPhoto baseline = make(false), progressive = make(true);
  return isProgressive ? progressive : baseline;
}

/// The root of the mean square of all differences.
template <class T>
double Distance(const TBitmap32& expected, const T& color) {
  double sum = 0;
  for (int y = 0; y < expected.Height(); ++y)
    for (int x = 0; x < expected.Width(); ++x) {
      const TColor32 one = expected.Pixel(x, y), other = color(x, y);
      sum += std::pow(one.Red() - other.Red(), 2) + std::pow(one.Green() - other.Green(), 2) +
             std::pow(one.Blue() - other.Blue(), 2);
    }
  return std::sqrt(sum / (3.0 * expected.Width() * expected.Height()));
}

void ThumbnailByVips(benchmark::State& state) {
  const TPhoto& photo = Photo(state.range(0));
  const QByteArray file = photo.File.toUtf8();
  const int width = photo.Expected.Width();
  for (auto _ : state) {
    VipsImage* image = nullptr;
    if (vips_thumbnail(file.constData(), &image, Side, "height", Side, "no_rotate", TRUE, nullptr) != 0)
      return state.SkipWithError(vips_error_buffer());
    size_t size = 0;
    void* pixels = vips_image_write_to_memory(image, &size);
    state.PauseTiming();
    const auto* bytes = static_cast<const unsigned char*>(pixels);
    state.counters["distance"] = Distance(photo.Expected, [=](int x, int y) {
      const unsigned char* color = bytes + 3 * (y * width + x);
      return TColor32::FromArgb(255, color[0], color[1], color[2]);
    });
    g_free(pixels);
    g_object_unref(image);
    state.ResumeTiming();
  }
}

void Thumbnail(benchmark::State& state) {
  const TPhoto& photo = Photo(state.range(0));
  const TSingleCore single;
  for (auto _ : state) {
    const TBitmap32 thumbnail = LoadThumbnail(photo.File, {Side, Side});
    state.PauseTiming();
    state.counters["distance"] =
        Distance(photo.Expected, [&thumbnail](int x, int y) { return thumbnail.Pixel(x, y); });
    state.ResumeTiming();
  }
}

void ReadHead(benchmark::State& state) {
  const QString& file = Photo(false).File;
  for (auto _ : state) benchmark::DoNotOptimize(ReadImageInfo(file).Width);
}

void Compare(benchmark::internal::Benchmark* benchmark) {
  benchmark->ArgName("progressive")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime();
}
BENCHMARK(ThumbnailByVips)->Apply(Compare);
BENCHMARK(Thumbnail)->Apply(Compare);
BENCHMARK(ReadHead)->Unit(benchmark::kMicrosecond);
}  // namespace

int main(int argc, char** argv) {
  const std::vector<TFigure> figures = {
      Ratio("Thumbnail of 24 MP / libvips", "Thumbnail/progressive:0", "ThumbnailByVips/progressive:0",
            1 / 1.2),
      Ratio("Thumbnail, progressive / libvips", "Thumbnail/progressive:1", "ThumbnailByVips/progressive:1",
            1),
      Ratio("Thumbnail, quality / libvips", "Thumbnail/progressive:0#distance",
            "ThumbnailByVips/progressive:0#distance", 1),
  };
  if (VIPS_INIT(argv[0]) != 0) return 1;
  vips_concurrency_set(1);
  vips_cache_set_max(0);
  return RunRounds(argc, argv, figures);
}
