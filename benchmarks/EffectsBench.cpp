// Softening a shape's opacity, for shadows and feathered edges, against the Gaussian blur of libvips.
#define QT_NO_KEYWORDS  // libvips has members of such names
#include "Rounds.h"
#include "document/graphics/dtpUtil.h"
#include "platform/graphics/ParallelRows.h"

#include <vips/vips.h>

#include <cstring>
#include <random>

namespace {

constexpr int Width = 3000, Height = 2000;

TBitmap32 Intensities() {
  TBitmap32 bitmap(Width, Height);
  std::minstd_rand random(1);
  for (quint32& pixel : bitmap.Pixels()) pixel = static_cast<quint32>(random() % 65281);
  return bitmap;
}

void Soften(benchmark::State& state, void (*soften)(TBitmap32&, double)) {
  const TSingleCore alone;
  TBitmap32 bitmap = Intensities();
  for (auto _ : state) soften(bitmap, static_cast<double>(state.range(0)));
  if (bitmap.Pixel(Width / 2, Height / 2).Value > 65280) state.SkipWithError("not an intensity");
}

void GaussianWithVips(benchmark::State& state) {
  const TBitmap32 bitmap = Intensities();
  std::vector<uchar> alpha(static_cast<size_t>(Width) * Height);
  std::ranges::transform(bitmap.Pixels(), alpha.begin(),
                         [](quint32 pixel) { return static_cast<uchar>(pixel); });
  for (auto _ : state) {
    VipsImage* source =
        vips_image_new_from_memory(alpha.data(), alpha.size(), Width, Height, 1, VIPS_FORMAT_UCHAR);
    VipsImage* soft = nullptr;
    size_t size = 0;
    if (vips_gaussblur(source, &soft, 5, nullptr) != 0)
      state.SkipWithError(vips_error_buffer());
    else
      g_free(vips_image_write_to_memory(soft, &size));
    if (size != alpha.size()) state.SkipWithError("not the expected size");
    g_clear_object(&soft);
    g_clear_object(&source);
  }
}

BENCHMARK(GaussianWithVips)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime();
BENCHMARK_CAPTURE(Soften, Blur, BlurRecursive)
    ->Arg(5)
    ->Arg(100)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime();
BENCHMARK_CAPTURE(Soften, Feather, Feather)
    ->Arg(5)
    ->Arg(100)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime();

}  // namespace

int main(int argc, char** argv) {
  const std::vector<TFigure> figures = {
      Ratio("Blur at radius 5 / libvips", "Soften/Blur/5", "GaussianWithVips", 1.5),
      Ratio("Blur at radius 100 / libvips", "Soften/Blur/100", "GaussianWithVips", 1.5),
      Ratio("Feather at radius 5 / libvips", "Soften/Feather/5", "GaussianWithVips", 1.5),
      Ratio("Feather at radius 100 / libvips", "Soften/Feather/100", "GaussianWithVips", 1.5),
  };
  if (VIPS_INIT(argv[0]) != 0) return 1;
  vips_concurrency_set(1);
  vips_cache_set_max(0);
  return RunRounds(argc, argv, figures);
}
