#pragma once

#include <QPageLayout>
#include <QPainter>
#include <QRectF>
#include <QString>

#include <memory>
#include <optional>

class QPrinter;
class QTextDocument;
class QWidget;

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
  QPrinter& Printer() { return *FPrinter; }
  void NewPage();
  QSize SheetDots() const;
  QSizeF SheetMillimetres() const;
  double DotsPerMillimetre() const;
  /// In printer dots.
  QRectF Percent(double left, double top, double right, double bottom) const;
  QRectF Millimetres(double left, double top, double width, double height) const;
  /// Sends the document; raises EPrintError when it did not get through. A job without it is dropped.
  void Finish();

 private:
  explicit TPrintJob(std::unique_ptr<QPrinter> printer);

  std::unique_ptr<QPrinter> FPrinter;
  QPainter FPainter;
};

/// A text on as many sheets as it takes. False when the user gives up.
bool PrintDocument(QWidget* owner, const QString& title, const QTextDocument& document);
/// Plain lines in the font, one below the other; long ones are wrapped, blanks in front of them stay.
bool PrintLines(QWidget* owner, const QString& title, const QStringList& lines, const QFont& font);
