// Bringing pictures to size, drawing them and filling outlines, against libvips and a plain copy of memory.
#define QT_NO_KEYWORDS  // libvips has members of such names
#include "Rounds.h"
#include "document/graphics/dtpSampler.h"
#include "platform/graphics/Draw.h"
#include "platform/graphics/ParallelRows.h"
#include "platform/graphics/Polygon.h"
#include "platform/graphics/Stretch.h"

#include <vips/vips.h>

#include <cmath>
#include <cstring>
#include <random>

namespace {

/// Noise, so that no loop can take a short cut but by alpha.
TBitmap32 Noise(int width, int height, quint32 leastAlpha) {
  TBitmap32 bitmap(width, height);
  std::minstd_rand random(1);
  for (quint32& pixel : bitmap.Pixels()) {
    const quint32 value = static_cast<quint32>(random()) * 2654435761u;
    pixel = (value & 0xFFFFFF) | std::max(value >> 24, leastAlpha) << 24;
  }
  return bitmap;
}

const TBitmap32& Photo(bool opaque) {
  static const TBitmap32 photos[] = {Noise(6000, 4000, 0), Noise(6000, 4000, 255)};
  return photos[opaque];
}

void ReduceWithVips(benchmark::State& state) {
  const TBitmap32& photo = Photo(true);
  for (auto _ : state) {
    VipsImage* source = vips_image_new_from_memory(photo.Line(0), photo.Pixels().size_bytes(), photo.Width(),
                                                   photo.Height(), 4, VIPS_FORMAT_UCHAR);
    VipsImage* reduced = nullptr;
    size_t size = 0;
    if (vips_resize(source, &reduced, 0.5, "kernel", VIPS_KERNEL_LANCZOS3, nullptr) != 0)
      state.SkipWithError(vips_error_buffer());
    else
      g_free(vips_image_write_to_memory(reduced, &size));
    if (size != size_t{3000} * 2000 * 4) state.SkipWithError("not the expected size");
    g_clear_object(&reduced);
    g_clear_object(&source);
  }
}

void Reduce(benchmark::State& state, bool opaque) {
  const TSingleCore alone;
  for (auto _ : state)
    benchmark::DoNotOptimize(Stretched(Photo(opaque), {3000, 2000}, TStretchFilter::Lanczos).Line(0));
}

void Copy72Megabytes(benchmark::State& state) {
  const std::vector<char> from(72'000'000, 'x');
  std::vector<char> to(from.size());
  for (auto _ : state) {
    std::memcpy(to.data(), from.data(), from.size());
    benchmark::ClobberMemory();
  }
}

void DrawOn(benchmark::State& state, TDrawMode mode, quint32 groundAlpha) {
  const TBitmap32 source = Noise(3000, 2000, 0);
  TBitmap32 ground = Noise(3000, 2000, groundAlpha);
  for (auto _ : state) {
    DrawBitmap(ground, {0, 0}, source, mode);
    benchmark::ClobberMemory();
  }
}

void BlendOnOpaqueGround(benchmark::State& state) {
  const TSingleCore alone;
  DrawOn(state, TDrawMode::Merge, 255);
}

void MergeOnGroundWithAlphaOnAllCores(benchmark::State& state) { DrawOn(state, TDrawMode::Merge, 0); }

void FillPageOfSmallOutlines(benchmark::State& state) {
  TPolygon page;
  for (int i = 0; i < 2000; ++i)
    for (const double radius : {5.0, 3.0}) {
      TContour& ring = page.emplace_back();
      for (double turn = 0; turn < 6.28; turn += 0.2)
        ring.push_back(
            {20 + i % 50 * 12 + radius * std::cos(turn), 20 + i / 50 * 20 + radius * std::sin(turn)});
    }
  TBitmap32 ground(640, 840, {0xFFFFFFFF});
  const TSingleCore alone;
  for (auto _ : state) FillPolygon(ground, page, TFillRule::EvenOdd, {0xFF000000});
}

void TurnedPhotoBox(benchmark::State& state) {
  const TBitmap32 box = Noise(1000, 700, 255);
  TBitmap32 page(1400, 1000, {0xFFFFFFFF});
  TdtpTransform turn;
  turn.Rotate(0, 0, 10);
  turn.Translate(200, 50);
  const TSingleCore alone;
  for (auto _ : state) TdtpMapSampler(turn).SampleRect(page, box, {0, 0, 1000, 700});
}

BENCHMARK(ReduceWithVips)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK_CAPTURE(Reduce, Opaque, true)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK_CAPTURE(Reduce, WithAlpha, false)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(Copy72Megabytes)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(BlendOnOpaqueGround)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(MergeOnGroundWithAlphaOnAllCores)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(FillPageOfSmallOutlines)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(TurnedPhotoBox)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace

int main(int argc, char** argv) {
  const std::vector<TFigure> figures = {
      Ratio("Lanczos 24 MP, opaque / libvips", "Reduce/Opaque", "ReduceWithVips", 0.5),
      Ratio("Lanczos 24 MP, with alpha / libvips", "Reduce/WithAlpha", "ReduceWithVips", 0.5),
      Ratio("Blend on opaque ground / copy", "BlendOnOpaqueGround", "Copy72Megabytes", 2.5),
      Below("Merge on ground with alpha", "MergeOnGroundWithAlphaOnAllCores", 10),
  };
  if (VIPS_INIT(argv[0]) != 0) return 1;
  vips_concurrency_set(1);
  vips_cache_set_max(0);
  return RunRounds(argc, argv, figures);
}
