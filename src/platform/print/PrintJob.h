#pragma once

#include <QPageLayout>
#include <QPainter>
#include <QRectF>
#include <QString>

#include <functional>
#include <memory>
#include <optional>

class QPrinter;
class QTextDocument;
class QWidget;

/// Asks on which printer and which pages to print; nothing when the user gives up. The program asks with the
/// system's dialog, tests print into a PDF.
using TPrinterChoice = std::function<std::unique_ptr<QPrinter>(QWidget* owner)>;
/// Replaces the way of asking and returns the one before.
TPrinterChoice SetPrinterChoice(TPrinterChoice choice);
TPrinterChoice PrintToPdf(const QString& file);

/// One document on its way to the printer. Places are given in percent of the sheet or in millimetres, both
/// from the corner of the whole sheet, whatever margins the printer cannot reach.
class TPrintJob {
 public:
  /// Asks for the printer; nothing when the user gives up. Raises EPrintError when the printer does not
  /// start.
  static std::unique_ptr<TPrintJob> Start(QWidget* owner, const QString& title,
                                          std::optional<QPageLayout::Orientation> orientation = {});
  ~TPrintJob();

  QPainter& Painter() { return FPainter; }  ///< in printer dots from the sheet's corner
  void NewPage();
  QSizeF SheetMillimetres() const;
  QSize SheetDots() const;
  double DotsPerMillimetre() const;
  QRectF Percent(double left, double top, double right, double bottom) const;
  QRectF Millimetres(double left, double top, double width, double height) const;
  /// Finishes the document; raises EPrintError when it did not get through. Without it the job is dropped.
  void Finish();

 private:
  explicit TPrintJob(std::unique_ptr<QPrinter> printer);
  std::unique_ptr<QPrinter> FPrinter;
  QPainter FPainter;
};

/// A page of text, broken over as many sheets as it takes. False when the user gives up.
bool PrintDocument(QWidget* owner, const QString& title, const QTextDocument& document);
/// Plain lines in the font, one below the other; long ones are wrapped.
bool PrintLines(QWidget* owner, const QString& title, const QStringList& lines, const QFont& font);
