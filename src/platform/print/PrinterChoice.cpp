#include "platform/print/PrinterChoice.h"

#include <QPrintDialog>
#include <QPrinter>
#include <QPushButton>

#include <utility>

namespace {
std::unique_ptr<QPrinter> AskWithDialog(QWidget* owner) {
  auto printer = std::make_unique<QPrinter>(QPrinter::HighResolution);
  QPrintDialog dialog(printer.get(), owner);
  // Whole documents only: what the dialog offers must also happen.
  for (const auto option : {QAbstractPrintDialog::PrintPageRange, QAbstractPrintDialog::PrintSelection,
                            QAbstractPrintDialog::PrintCurrentPage})
    dialog.setOption(option, false);
  // Where a skin sets the least width of buttons, longer captions would be cut off.
  for (auto* button : dialog.findChildren<QPushButton*>()) {
    button->ensurePolished();
    button->setMinimumWidth(button->sizeHint().width());
  }
  return dialog.exec() == QDialog::Accepted ? std::move(printer) : nullptr;
}

TPrinterChoice& Choice() {
  static TPrinterChoice choice = AskWithDialog;
  return choice;
}
}  // namespace

TPrinterChoice SetPrinterChoice(TPrinterChoice choice) { return std::exchange(Choice(), std::move(choice)); }

std::unique_ptr<QPrinter> ChoosePrinter(QWidget* owner) { return Choice()(owner); }

TPrinterChoice PrintToPdf(const QString& file) {
  return [file](QWidget*) {
    auto printer = std::make_unique<QPrinter>(QPrinter::HighResolution);
    printer->setOutputFormat(QPrinter::PdfFormat);
    printer->setOutputFileName(file);
    printer->setPageSize(QPageSize(QPageSize::A4));
    return printer;
  };
}
