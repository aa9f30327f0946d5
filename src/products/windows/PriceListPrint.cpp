#include "products/windows/PriceListPrint.h"

#include "platform/print/PrintJob.h"

#include <QTreeWidget>

#include <array>

namespace {
// In percent of the sheet's width or height.
constexpr double Margin = 2.5, TopMargin = 5, Indent = 2.5, FirstIndent = 4;
constexpr double HintLeft = 65, PriceLeft = 80, PriceRight = 96;
constexpr double RowGap = 3.4, GroundOverlap = 1.7;  // millimetres

class TPrintedList {
 public:
  explicit TPrintedList(TPrintJob& job)
      : FJob(job),
        FPainter(job.Painter()),
        FBottom(job.Percent(0, 0, 0, 100 - TopMargin).bottom()),
        FTop(job.Percent(0, TopMargin, 0, TopMargin).top()),
        FGap(RowGap * job.DotsPerMillimetre()),
        FY(FTop) {}

  void Logo(const QImage& logo) {
    if (logo.isNull()) return;
    const double height = X(10);
    FPainter.drawImage(QRectF(X(Margin), FY, height * logo.width() / logo.height(), height), logo);
    FY += height + FTop;
  }

  void Headline(const QString& text) {
    SetFont(14, true);
    if (text.isEmpty()) return;
    FPainter.drawText(QRectF(X(Margin), FY, X(PriceRight - Margin), FTop), Qt::AlignLeft, text);
    FY += FTop;
  }

  void Rows(const QTreeWidgetItem& parent, int depth = 0) {
    SetFont(12, false);
    for (int i = 0; i < parent.childCount(); ++i) {
      Row(*parent.child(i), i, depth);
      Rows(*parent.child(i), depth + 1);
    }
  }

  void Footnote(const QString& text) {
    const QRectF place = Place(text, X(Margin), X(PriceRight));
    BreakPage(place.height());
    FPainter.drawText(place.translated(0, FY + FGap), Qt::AlignLeft | Qt::TextWordWrap, text);
  }

 private:
  double X(double percent) const { return FJob.Percent(0, 0, percent, 0).width(); }

  void SetFont(int size, bool bold) {
    QFont font("Arial", size);
    font.setBold(bold);
    FPainter.setFont(font);
  }

  /// As high as the text needs, at the top of the sheet.
  QRectF Place(const QString& text, double left, double right) const {
    const QRectF room(left, 0, right - left, FBottom);
    return {room.topLeft(),
            QSizeF(room.width(), FPainter.boundingRect(room, Qt::TextWordWrap, text).height())};
  }

  void BreakPage(double height) {
    if (FY + height <= FBottom) return;
    FJob.NewPage();
    FY = FTop;
  }

  std::array<QRectF, 3> PlacesOf(const QTreeWidgetItem& row, int depth) const {
    return {Place(row.text(0), X(Indent * depth + FirstIndent), X(HintLeft)),
            Place(row.text(1), X(HintLeft), X(PriceLeft)), Place(row.text(2), X(PriceLeft), X(PriceRight))};
  }

  double HeightOf(const QTreeWidgetItem& row, int depth) const {
    double height = FPainter.fontMetrics().height();
    for (const QRectF& place : PlacesOf(row, depth)) height = std::max(height, place.height());
    return height;
  }

  /// A heading takes its first price along to the next page.
  double HeightToFirstPrice(const QTreeWidgetItem& row, int depth) const {
    const double height = HeightOf(row, depth);
    return row.childCount() == 0 ? height : height + FGap + HeightToFirstPrice(*row.child(0), depth + 1);
  }

  void Row(const QTreeWidgetItem& row, int index, int depth) {
    BreakPage(HeightToFirstPrice(row, depth));
    const std::array<QRectF, 3> places = PlacesOf(row, depth);
    const double height = HeightOf(row, depth);
    if (row.childCount() == 0) {
      const double left = places[0].left(), overlap = GroundOverlap * FJob.DotsPerMillimetre();
      FPainter.fillRect(QRectF(left, FY - overlap, X(100 - Margin) - left, height + 2 * overlap),
                        PriceRowColor(index));
    }
    for (int column = 0; column < 3; ++column)
      FPainter.drawText(places[static_cast<size_t>(column)].translated(0, FY),
                        (column == 0 ? Qt::AlignLeft : Qt::AlignRight) | Qt::TextWordWrap, row.text(column));
    FY += height + FGap;
  }

  TPrintJob& FJob;
  QPainter& FPainter;
  const double FBottom, FTop, FGap;
  double FY;
};
}  // namespace

void PrintPriceList(QWidget* owner, const QTreeWidget& rows, const QImage& logo, const QString& headline,
                    const QString& footnote) {
  const auto job = TPrintJob::Start(owner, owner->windowTitle());
  if (!job) return;
  TPrintedList list(*job);
  list.Logo(logo);
  list.Headline(headline);
  list.Rows(*rows.invisibleRootItem());
  list.Footnote(footnote);
  job->Finish();
}
