// Photo boxes in print and on the screen, beside the bare decoder and resampler doing the same on all cores,
// and a step of the mouse in the crop window.
#include "Photos.h"
#include "Rounds.h"
#include "document/crop/frmCropBitmap.h"
#include "platform/files/SafeFile.h"
#include "platform/graphics/Draw.h"
#include "platform/graphics/ParallelRows.h"
#include "platform/images/Jpeg.h"

#include <QApplication>
#include <QMouseEvent>
#include <QTemporaryDir>
#include <QThreadPool>

namespace {

// Dots per millimetre, not per inch: print has about 11.81, and at 4 an A4 page of 210 x 297
// becomes 840 x 1188 pixels.
constexpr float PrintDpm = 300 / 25.4F, ScreenDpm = 4;
constexpr int BoxCount = 10;

// Width and seed make up the name, as in 1200-3.jpg, so two photos that differ only in height
// would share a file. The folder is static and stays until the program ends.
QString SavePhoto(int width, int height, unsigned seed) {
  static const QTemporaryDir folder;
  const QString file = folder.filePath(QString("%1-%2.jpg").arg(width).arg(seed));
  WriteFileSafely(file, EncodeJpeg(MakePhoto(width, height, seed), {.Quality = 88}));
  return file;
}

const QString& LargePhoto() {
  static const QString file = SavePhoto(6000, 4000, 0);
  return file;
}

const QStringList& WorkingCopies() {
  static const QStringList files = [] {
    QStringList made;
    // Seeds 1 to 10; the large photo has seed 0.
    for (unsigned seed = 1; seed <= BoxCount; ++seed) made += SavePhoto(1200, 800, seed);
    return made;
  }();
  return files;
}

std::unique_ptr<TdtpCropBitmap> BoxWith(const QString& photo, const TFloatRect& place) {
  auto box = std::make_unique<TdtpCropBitmap>();
  box->SetDocRect(place);
  box->Image().LoadFromFile(photo);
  return box;
}

// Pictures are prepared and drawn with one and the same context, so they are made for the
// resolution at which they are painted.
void Paint(TdtpShape& page, TBitmap32& paper, TDeviceType device, float dpm) {
  TDeviceContext context;
  context.DeviceType = device;
  context.ActualDpm = context.CacheDpm = dpm;
  page.PreparePictures(context);
  page.RenderShape(paper, {0, 0, page.DocWidth(), page.DocHeight()}, context, TShapeSpace::Own);
}

// Rounds to the nearest pixel: 300 x 200 mm in print gives 3543 x 2362. Box and bare picture both
// get their size here, which Compare relies on.
QSize PixelsOf(float width, float height, float dpm) {
  return {static_cast<int>(std::lrint(width * dpm)), static_cast<int>(std::lrint(height * dpm))};
}

/// Speed must not be bought with another picture.
void Compare(benchmark::State& state, const TBitmap32& painted, const TBitmap32& bare) {
  // The mean distance of the green channel over all pixels; more than 3 of 255 fails the run.
  // Small differences in rounding pass. Both pictures must have the same size, as one index serves
  // both.
  double difference = 0;
  for (size_t i = 0; i < painted.Pixels().size(); ++i)
    difference += std::abs(TColor32{painted.Pixels()[i]}.Green() - TColor32{bare.Pixels()[i]}.Green());
  if (difference / static_cast<double>(painted.Pixels().size()) > 3) state.SkipWithError("another picture");
}

TBitmap32 PrintedBare() {
  return Stretched(LoadJpeg(ReadFile(LargePhoto())), PixelsOf(300, 200, PrintDpm), TStretchFilter::Lanczos);
}

void BarePrint(benchmark::State& state) {
  // Has the file written before the clock starts.
  LargePhoto();
  for (auto _ : state) benchmark::DoNotOptimize(PrintedBare().Line(0));
}

void PrintPhotoBox(benchmark::State& state) {
  const auto box = BoxWith(LargePhoto(), {0, 0, 300, 200});
  const QSize size = PixelsOf(300, 200, PrintDpm);
  TBitmap32 paper;
  for (auto _ : state) {
    // A new paper in each iteration, timed, because the bare run has to allocate its result too.
    paper = TBitmap32(size.width(), size.height());
    Paint(*box, paper, TDeviceType::dtPrinter, PrintDpm);
    state.PauseTiming();
    // Without this, the second print could reuse the picture of the first and skip the decoding
    // that is to be measured.
    box->DropPictures();
    state.ResumeTiming();
  }
  Compare(state, paper, PrintedBare());
}

/// Ten boxes in five rows on a page in A4.
TFloatRect PlaceOf(int index) {
  // Even numbers stand on the left, odd ones on the right, and index / 2 is the row. Box 3 starts
  // at (107, 65) and ends at (200, 118).
  const float left = index % 2 == 0 ? 10 : 107, top = 8 + static_cast<float>(index / 2) * 57;
  return {left, top, left + 93, top + 53};
}

TBitmap32 PaintedBare() {
  TBitmap32 paper(840, 1188, {0xFFFFFFFF});
  // Each task writes to its own slot, so no lock is needed. The array is declared before the pool
  // and outlives it.
  std::array<TBitmap32, BoxCount> pictures;
  QThreadPool pool;
  for (int i = 0; i < BoxCount; ++i)
    pool.start([&pictures, i] {
      // The pool already spreads the photos over the cores, so each task keeps to its own thread.
      const TSingleCore alone;
      const TBitmap32 photo = LoadJpeg(ReadFile(WorkingCopies()[i]));
      const TFloatRect place = PlaceOf(i);
      const QSize size = PixelsOf(place.Width(), place.Height(), ScreenDpm);
      // The part of the photo with the shape of the box, at full width and centred. A box of 93 x
      // 53 mm has 372 x 212 pixels, so the part is 683 high and starts at 58.
      const int height = 1200 * size.height() / size.width();
      TBitmap32& picture = pictures[static_cast<size_t>(i)];
      picture.SetSize(size.width(), size.height());
      StretchBitmap(picture, picture.Bounds(), photo, {0, (800 - height) / 2, 1200, height},
                    TStretchFilter::Lanczos);
    });
  // The pictures may be read only after this. They are then drawn one by one, as all go onto the
  // same paper.
  pool.waitForDone();
  for (int i = 0; i < BoxCount; ++i) {
    const TFloatRect place = PlaceOf(i);
    DrawBitmap(paper, {int(place.Left * ScreenDpm), int(place.Top * ScreenDpm)},
               pictures[static_cast<size_t>(i)], TDrawMode::Merge);
  }
  return paper;
}

void BareFirstPaint(benchmark::State& state) {
  WorkingCopies();
  for (auto _ : state) benchmark::DoNotOptimize(PaintedBare().Line(0));
}

void FirstPaint(benchmark::State& state) {
  TdtpShape page;
  page.SetDocBounds(0, 0, 210, 297);
  for (int i = 0; i < BoxCount; ++i) page.ShapeAdd(BoxWith(WorkingCopies()[i], PlaceOf(i)));
  TBitmap32 paper;
  for (auto _ : state) {
    state.PauseTiming();
    // Turns each iteration into a first paint again, outside the time.
    page.DropPictures();
    state.ResumeTiming();
    // White like the paper in PaintedBare, so that Compare finds differences only in the photos.
    paper = TBitmap32(840, 1188, {0xFFFFFFFF});
    Paint(page, paper, TDeviceType::dtScreen, ScreenDpm);
  }
  Compare(state, paper, PaintedBare());
}

void MovePhotoInBox(benchmark::State& state) {
  const auto box = BoxWith(WorkingCopies()[0], {0, 0, 150, 100});
  box->SetCropRect({100, 100, 1000, 700});
  TBitmap32 paper(600, 400);
  float way = 1;
  for (auto _ : state) {
    box->PaintCrop({way, way});
    // Back and forth by one, so the photo stays near its place however many iterations there are.
    way = -way;
    Paint(*box, paper, TDeviceType::dtScreen, ScreenDpm);
  }
}

/// From the move of the mouse until the window shows it.
void MoveFrameInCropWindow(benchmark::State& state) {
  const auto box = BoxWith(WorkingCopies()[0], {0, 0, 150, 100});
  TfrmCropBitmap window;
  window.AssignBox(*box, {300, 200, 900, 600});
  window.resize(1920, 1080);
  window.ShowForm();
  // Lets the window settle before the centre of the view is read below.
  QCoreApplication::processEvents();
  auto& view = *window.findChild<QWidget*>("imgView");
  QPoint place = view.rect().center();
  // Takes the place by reference, so each call sends the current one. The left button counts as
  // held in every event, which makes the moves a drag.
  const auto send = [&](QEvent::Type type, Qt::MouseButton button) {
    QMouseEvent event(type, place, view.mapToGlobal(place), button, Qt::LeftButton, Qt::NoModifier);
    QCoreApplication::sendEvent(&view, &event);
  };
  send(QEvent::MouseButtonPress, Qt::LeftButton);
  int way = 5;
  for (auto _ : state) {
    place += {way, way};
    way = -way;
    send(QEvent::MouseMove, Qt::NoButton);
    // Paints at once, where update would leave it to the event loop and outside the time.
    view.repaint();
  }
}

BENCHMARK(BarePrint)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(PrintPhotoBox)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(BareFirstPaint)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(FirstPaint)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(MovePhotoInBox)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(MoveFrameInCropWindow)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace

int main(int argc, char** argv) {
  const std::vector<TFigure> figures = {
      Ratio("Photo box: print / bare", "PrintPhotoBox", "BarePrint", 1.15),
      Ratio("Photo box: first paint of ten / bare", "FirstPaint", "BareFirstPaint", 1.3),
      Below("Crop window: drag step", "MoveFrameInCropWindow", 16),
  };
  // Must exist before the rounds, as the crop window is a widget.
  const QApplication application(argc, argv);
  return RunRounds(argc, argv, figures);
}
