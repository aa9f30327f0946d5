// The seven steps of an order for a book of 60 pages with photos of 12 megapixels, beside a bare loop on one
// core that decodes, reduces and encodes each photo. ORDER_BENCH_PHOTOS names another number than 120.
#include "PeakMemory.h"
#include "Photos.h"
#include "Rounds.h"
#include "ordering/generation/OrderErrors.h"
#include "platform/application/Application.h"
#include "platform/graphics/ParallelRows.h"
#include "support/OrderProgram.h"

#include <sched.h>

#include <QElapsedTimer>

namespace {
constexpr int Pages = 60, DifferentPhotos = 2;
constexpr QSizeF BoxSize(180, 135);
// BoxSize in millimetres at 300 dots per inch: 180 / 25.4 * 300 gives 2126, and 135 / 25.4 * 300
// gives 1594.
constexpr QSize PrintSize(2126, 1594);
constexpr char Book[] = "ALB_1";
// Points to a local of main, which sets it before AddBook and the rounds use it.
TOrderProgram* Program = nullptr;

// Text that is no number gives 0, and so a book without photos.
int PhotoCount() { return qEnvironmentVariable("ORDER_BENCH_PHOTOS", "120").toInt(); }
QString PhotoFile(const QString& folder, int number) {
  return ProjectFolderOf(Program->Settings(), Book) + folder + QString("/IMG%1.JPG").arg(number);
}
double Milliseconds(const QElapsedTimer& clock) { return static_cast<double>(clock.nsecsElapsed()) / 1e6; }

void AddBook() {
  Program->AddDesigned(Book, "ALB000020");
  // Each photo is stored in full and as a thumbnail of 1024 x 768, since FillBook links names in
  // both folders.
  for (int number = 0; number < DifferentPhotos; ++number) {
    const TBitmap32 photo = MakePhoto(4000, 3000, number);
    const QString name = QString("/IMG%1.JPG").arg(number);
    Program->Put(Book, "Images" + name, EncodeJpeg(photo, {.Quality = 92}));
    Program->Put(Book, "Thumbnails" + name,
                 EncodeJpeg(Stretched(photo, {1024, 768}, TStretchFilter::Linear)));
  }
  Program->Price();
}

/// Names for a few different files: they are in the system's cache, and take little room.
void FillBook(int photoCount) {
  static int filled = 0;
  // Stores the new count and compares the old one, so the book is built again only when the count
  // changes. Benchmarks with the same count share it.
  if (std::exchange(filled, photoCount) == photoCount) return;
  const auto document = Program->NewDocument(Pages);
  // With two different photos, number 7 is another name for IMG1.JPG. The boxes go round the
  // pages: of 120 photos, 0 and 60 land on the first page.
  for (int number = 0; number < photoCount; ++number) {
    for (const char* folder : {"Images", "Thumbnails"})
      LinkFileTo(PhotoFile(folder, number % DifferentPhotos), PhotoFile(folder, number));
    Program->AddBox(*document->GetPages(number % Pages), "", PhotoFile("Thumbnails", number), BoxSize);
  }
  Program->Save(*document, Book);
}

/// Within its life this thread, and those that it starts, have one core.
class TOneCore {
 public:
  TOneCore() {
    // The old mask is saved before it is narrowed, for the destructor to restore. Threads that
    // were already running keep their cores.
    sched_getaffinity(0, sizeof FAll, &FAll);
    cpu_set_t one;
    CPU_ZERO(&one);
    CPU_SET(sched_getcpu(), &one);
    sched_setaffinity(0, sizeof one, &one);
  }
  ~TOneCore() { sched_setaffinity(0, sizeof FAll, &FAll); }

 private:
  cpu_set_t FAll;
};

// Runs the order and records its peak memory and longest stall, the widest gap between two reports
// of progress. Reports at 0, 30 and 250 ms give 220. The first report only starts the clock.
void Steps(benchmark::State& state, int photoCount) {
  FillBook(photoCount);
  const TPeakMemory memory(state);
  double stall = 0;
  QElapsedTimer sinceBreath;
  Program->Progress.OnPosition = [&] {
    if (sinceBreath.isValid()) stall = std::max(stall, Milliseconds(sinceBreath));
    sinceBreath.start();
  };
  for (auto _ : state) Program->RunSteps();
  // The callback refers to locals of this function, so it must be gone before they are.
  Program->Progress.OnPosition = {};
  if (Program->Step != 7) return state.SkipWithError("the order has issues");
  memory.Count();
  state.counters["ms"] = stall;
}

void AllCores(benchmark::State& state) { Steps(state, PhotoCount()); }
// By default 480 photos. Main gives it the same memory limit as AllCores, so memory that grows
// with the number of photos shows up.
void ManyPhotos(benchmark::State& state) { Steps(state, 4 * PhotoCount()); }
void OneCore(benchmark::State& state) {
  // Stands before Steps, so that threads started during the run inherit the single core.
  const TOneCore one;
  Steps(state, PhotoCount());
}

void Bare(benchmark::State& state) {
  FillBook(PhotoCount());
  // Keeps the drawing code from spreading its rows over several threads; the loop is the measure
  // for one core.
  const TSingleCore alone;
  for (auto _ : state)
    for (int number = 0; number < PhotoCount(); ++number)
      benchmark::DoNotOptimize(EncodeJpeg(
          Stretched(LoadJpeg(ReadFile(PhotoFile("Images", number))), PrintSize, TStretchFilter::Lanczos),
          {.Quality = 85}));
}

/// From the click, when the first print image is written, to the end of the run.
void Cancel(benchmark::State& state) {
  FillBook(PhotoCount());
  TTestProgress& progress = Program->Progress;
  QElapsedTimer sinceClick;
  progress.OnPosition = [&] {
    // Earlier steps, and step 7 at position 0, leave the flag down. The clock restarts with each
    // report, so the time read in the catch counts from the last one.
    progress.IsAborted = Program->Step == 7 && progress.Position > 0;
    sinceClick.start();
  };
  for (auto _ : state) try {
      Program->RunSteps();
      state.SkipWithError("it was not cancelled");
    } catch (const EAbort&) {
      // The library expects seconds here; the benchmark is registered with manual time and takes
      // its figure from this call.
      state.SetIterationTime(Milliseconds(sinceClick) / 1000);
    }
  // Drops the callback with its references to locals, and the abort flag, which would otherwise
  // stop the next run.
  progress = {};
}

// A single iteration keeps the library from repeating a whole order until its time is steady.
void Once(benchmark::internal::Benchmark* run) {
  run->Unit(benchmark::kMillisecond)->Iterations(1)->Repetitions(1);
}
BENCHMARK(AllCores)->Apply(Once)->UseRealTime();
BENCHMARK(OneCore)->Apply(Once)->UseRealTime();
BENCHMARK(ManyPhotos)->Apply(Once)->UseRealTime();
BENCHMARK(Bare)->Apply(Once)->UseRealTime();
BENCHMARK(Cancel)->Apply(Once)->UseManualTime();
}  // namespace

int main(int argc, char** argv) {
  const TApplication application(argc, argv);
  TOrderProgram program;
  Program = &program;
  AddBook();
  return RunRounds(argc, argv,
                   {Ratio("Order of a book, one core / bare loop", "OneCore", "Bare", 1.7),
                    Ratio("Order of a book, all cores / bare loop", "AllCores", "Bare", 0.7),
                    Below("Order of a book: peak of added memory", "AllCores#MiB", 600),
                    Below("Order of a book: the same with four times the photos", "ManyPhotos#MiB", 600),
                    Below("Order of a book: longest stall, saves included", "AllCores#ms", 200),
                    Below("Order of a book: cancel", "Cancel", 1000)});
}
