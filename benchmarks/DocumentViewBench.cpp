// A photo book in its window: opening, turning pages and dragging a photo, beside a plain program that paints
// the same photos and text with QPainter (but not the shadow). The distance is that of a photo on the page to
// the whole photo reduced with Lanczos.
#include "Books.h"
#include "PeakMemory.h"
#include "Rounds.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/view/dtpDocumentView.h"

#include <malloc.h>

#include <QApplication>
#include <QFile>
#include <QMouseEvent>

#include <cmath>

namespace {

constexpr QSize Window(1200, 880);
/// Upright and without effects.
constexpr int ComparedPhoto = 3;

/// The root of the mean square of all differences to what the photo should look like there.
double Distance(TdtpDocument& document, const QImage& page) {
  auto& photo = dynamic_cast<TdtpCropBitmap&>(*document.GetShapes(ComparedPhoto));
  const QRect place(RoundPoint(photo.ShapeToScreen({0, 0})),
                    RoundPoint(photo.ShapeToScreen({photo.DocWidth(), photo.DocHeight()})) - QPoint(1, 1));
  const TBitmap32 expected =
      Stretched(LoadJpeg(ReadFile(photo.Image().GetFileName())), place.size(), TStretchFilter::Lanczos);
  double sum = 0;
  for (int y = 0; y < place.height(); ++y)
    for (int x = 0; x < place.width(); ++x) {
      const QColor shown = page.pixelColor(place.topLeft() + QPoint(x, y));
      const TColor32 color = expected.Pixel(x, y);
      sum += std::pow(shown.red() - color.Red(), 2) + std::pow(shown.green() - color.Green(), 2) +
             std::pow(shown.blue() - color.Blue(), 2);
    }
  return std::sqrt(sum / (3.0 * place.width() * place.height()));
}

struct TShownDocument {
  TShownDocument() {
    View.setFrameShape(QFrame::NoFrame);
    View.resize(Window);
    View.show();
    QCoreApplication::processEvents();
  }
  void Paint() { View.viewport()->repaint(); }
  void TurnPage() {
    Document.SetCurrentPageIndex((Document.CurrentPageIndex() + 1) % Document.GetPageCount());
    Paint();
  }
  void Mouse(QEvent::Type type, QPointF place) {
    const QPointF pos = Document.GetCurrentPage()->ShapeToScreen(dtpPoint(place));
    const auto button = type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton;
    QMouseEvent event(type, pos, pos, button, Qt::LeftButton, {});
    QCoreApplication::sendEvent(View.viewport(), &event);
  }

  TdtpDocumentView View;
  TdtpDocument& Document = View.Document();
};

/// Knows where everything stands from the document, and paints it in the simplest way.
class TPlainPage {
 public:
  explicit TPlainPage(TdtpDocument& document) : FDocument(document) {}

  void Load() {
    for (int i = 0; i < 6; ++i) {
      auto& photo = dynamic_cast<TdtpCropBitmap&>(*FDocument.GetShapes(i));
      const QSizeF size = QSizeF(photo.DocWidth(), photo.DocHeight()) * FDocument.ScreenDpm();
      FPhotos[i] = QImage(photo.Image().GetFileName())
                       .scaled(size.toSize(), Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
                       .convertToFormat(QImage::Format_RGB32);
    }
  }

  void Paint(const QRect& part) {
    QPainter painter(&Picture);
    painter.setClipRect(part);
    painter.fillRect(part, Qt::white);
    painter.setRenderHints(QPainter::SmoothPixmapTransform | QPainter::Antialiasing);
    for (int i = 0; i < 6; ++i) {
      const TdtpShape& shape = *FDocument.GetShapes(i);
      painter.save();
      painter.translate(RoundPoint(shape.ShapeToScreen({0, 0})));
      painter.rotate(-shape.DocAngle());
      painter.drawImage(0, 0, FPhotos[i]);
      painter.restore();
    }
    QFont font("Liberation Sans");
    font.setPixelSize(static_cast<int>(8 * FDocument.ScreenDpm()));
    painter.setFont(font);
    painter.drawText(FDocument.GetShapes(6)->BoundsRect(), Qt::TextWordWrap,
                     "Ein Sommer am Meer: Sonne, Wind und abends Fisch vom Grill.");
  }

  QImage Picture{Window, QImage::Format_RGB32};

 private:
  TdtpDocument& FDocument;
  QImage FPhotos[6];
};

void OpenToFirstPage(benchmark::State& state) {
  TShownDocument shown;
  for (auto _ : state) {
    shown.Document.LoadFromFile(Book());
    shown.Paint();
  }
}

void PageChange(benchmark::State& state) {
  TShownDocument shown;
  shown.Document.LoadFromFile(Book());
  for (auto _ : state) shown.TurnPage();
  state.counters["distance"] = Distance(shown.Document, shown.View.grab().toImage());
}

void PlainPageChange(benchmark::State& state) {
  TShownDocument shown;
  shown.Document.LoadFromFile(Book());
  TPlainPage page(shown.Document);
  for (auto _ : state) {
    page.Load();
    page.Paint(page.Picture.rect());
  }
  state.counters["distance"] = Distance(shown.Document, page.Picture);
}

/// One step of a photo that follows the mouse, with about 400 by 300 pixels to paint; upright, turned, and
/// with a shadow.
void DragStep(benchmark::State& state) {
  TShownDocument shown;
  shown.Document.LoadFromFile(Book());
  TdtpShape& photo = *shown.Document.GetShapes(static_cast<int>(state.range(0)));
  photo.DocResize(140, 105);
  shown.Paint();
  const QPointF grip = photo.ShapeToParent({30, 30});
  shown.Mouse(QEvent::MouseButtonPress, grip);
  int step = 0;
  for (auto _ : state) {
    shown.Mouse(QEvent::MouseMove, grip + QPointF(5 + ++step % 10, 5));
    shown.Paint();
  }
  if (photo.DocLeft() == 15) state.SkipWithError("nothing moves");
}

void PlainDragStep(benchmark::State& state) {
  TShownDocument shown;
  shown.Document.LoadFromFile(Book());
  TdtpShape& photo = *shown.Document.GetShapes(static_cast<int>(state.range(0)));
  photo.DocResize(140, 105);
  TPlainPage page(shown.Document);
  page.Load();
  int step = 0;
  for (auto _ : state) {
    QRect part = photo.BoundsRect();
    photo.SetDocPosition(static_cast<float>(20 + ++step % 10), photo.DocTop());
    page.Paint(part | photo.BoundsRect());
  }
}

// Memory. ---------------------------------------------------------------------------------------------------

/// Pages with photos of 24 megapixels are turned and then printed: the most that this takes at any time.
void PeakMemory(benchmark::State& state) {
  PrintedBook();
  for (auto _ : state) {
    const TPeakMemory peak(state);
    TShownDocument shown;
    shown.Document.LoadFromFile(PrintedBook());
    for (int i = 0; i < 3; ++i) shown.TurnPage();
    QImage paper(4961, 3508, QImage::Format_RGB32);
    QPainter painter(&paper);
    shown.Document.GetCurrentPage()->Print(painter, paper.rect(), {});
    peak.Count();
  }
}

BENCHMARK(OpenToFirstPage)->Unit(benchmark::kMillisecond);
BENCHMARK(PageChange)->Unit(benchmark::kMillisecond);
BENCHMARK(PlainPageChange)->Unit(benchmark::kMillisecond);
BENCHMARK(DragStep)->ArgName("photo")->Arg(0)->Arg(1)->Arg(2)->Unit(benchmark::kMillisecond);
BENCHMARK(PlainDragStep)->ArgName("photo")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);
BENCHMARK(PeakMemory)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace

int main(int argc, char** argv) {
  const std::vector<TFigure> figures = {
      Below("View: open to the first page", "OpenToFirstPage", 150),
      Below("View: page change", "PageChange", 100),
      Below("View: drag step", "DragStep/photo:0", 16),
      Below("View: drag step, second photo", "DragStep/photo:1", 16),
      Below("View: drag step, third photo", "DragStep/photo:2", 16),
      Below("View: peak memory", "PeakMemory#MiB", 400),
  };
  const QApplication application(argc, argv);
  RegisterDocumentClasses();
  return RunRounds(argc, argv, figures);
}
