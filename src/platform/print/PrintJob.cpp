#include "platform/print/PrintJob.h"

#include "platform/print/PrintError.h"
#include "platform/print/PrinterChoice.h"

#include <QAbstractTextDocumentLayout>
#include <QPrinter>
#include <QTextDocument>

namespace {
constexpr double MillimetresPerInch = 25.4;
constexpr double ScreenDotsPerInch = 96;
constexpr double TextMargin = 15;  // millimetres; every printer reaches this far
}  // namespace

TPrintJob::TPrintJob(std::unique_ptr<QPrinter> printer) : FPrinter(std::move(printer)) {}

std::unique_ptr<TPrintJob> TPrintJob::Start(QWidget* owner, const QString& title,
                                            std::optional<QPageLayout::Orientation> orientation) {
  auto printer = ChoosePrinter(owner);
  if (!printer) return nullptr;
  printer->setDocName(title);
  printer->setFullPage(true);
  if (orientation) printer->setPageOrientation(*orientation);
  std::unique_ptr<TPrintJob> job(new TPrintJob(std::move(printer)));
  if (!job->FPainter.begin(job->FPrinter.get()))
    throw EPrintError("The printer \"" + job->FPrinter->printerName() + "\" did not start");
  return job;
}

TPrintJob::~TPrintJob() {
  if (FPainter.isActive()) FPrinter->abort();
}

void TPrintJob::NewPage() {
  if (!FPrinter->newPage()) throw EPrintError("The printer did not take a new page");
}

QSize TPrintJob::SheetDots() const { return FPrinter->paperRect(QPrinter::DevicePixel).size().toSize(); }

QSizeF TPrintJob::SheetMillimetres() const { return FPrinter->paperRect(QPrinter::Millimeter).size(); }

double TPrintJob::DotsPerMillimetre() const { return FPrinter->resolution() / MillimetresPerInch; }

QRectF TPrintJob::Percent(double left, double top, double right, double bottom) const {
  const QSizeF sheet = QSizeF(SheetDots()) / 100;
  return {QPointF(left * sheet.width(), top * sheet.height()),
          QPointF(right * sheet.width(), bottom * sheet.height())};
}

QRectF TPrintJob::Millimetres(double left, double top, double width, double height) const {
  const double dots = DotsPerMillimetre();
  return {left * dots, top * dots, width * dots, height * dots};
}

void TPrintJob::Finish() {
  if (!FPainter.end() || FPrinter->printerState() == QPrinter::Error)
    throw EPrintError("The printer did not take the document");
}

bool PrintDocument(QWidget* owner, const QString& title, const QTextDocument& document) {
  const auto job = TPrintJob::Start(owner, title);
  if (!job) return false;
  const QSizeF sheet = job->SheetMillimetres();
  const QRectF text = job->Millimetres(TextMargin, TextMargin, sheet.width() - 2 * TextMargin,
                                       sheet.height() - 2 * TextMargin);
  // The parent of a view's document loads the pictures.
  const std::unique_ptr<QTextDocument> copy(document.clone(document.parent()));
  copy->setDocumentMargin(0);
  // Letters and pictures have their sizes in dots of the screen.
  double scale = job->Printer().resolution() / ScreenDotsPerInch;
  copy->setPageSize(text.size() / scale);
  if (const double widest = copy->size().width(); widest > copy->pageSize().width()) {
    scale = text.width() / widest;
    copy->setPageSize(text.size() / scale);
  }
  const QSizeF sheetPart = copy->pageSize();
  for (int page = 0; page < copy->pageCount(); ++page) {
    if (page > 0) job->NewPage();
    QPainter& painter = job->Painter();
    painter.save();
    painter.translate(text.topLeft());
    painter.scale(scale, scale);
    painter.translate(0, -page * sheetPart.height());
    const QRectF part(QPointF(0, page * sheetPart.height()), sheetPart);
    painter.setClipRect(part);
    QAbstractTextDocumentLayout::PaintContext context;
    context.clip = part;
    context.palette.setColor(QPalette::Text, Qt::black);  // a skin's light text would vanish on paper
    copy->documentLayout()->draw(&painter, context);
    painter.restore();
  }
  job->Finish();
  return true;
}

bool PrintLines(QWidget* owner, const QString& title, const QStringList& lines, const QFont& font) {
  QTextDocument document;
  document.setDefaultFont(font);
  document.setPlainText(lines.join('\n'));
  return PrintDocument(owner, title, document);
}
