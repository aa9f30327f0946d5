#include "platform/print/PrinterChoice.h"

#include <QPrintDialog>
#include <QPrinter>
#include <QPushButton>

#include <utility>

namespace {
/// For whole documents: what a dialog offers must also happen.
class TPrintDialog : public QPrintDialog {
 public:
  TPrintDialog(QPrinter* printer, QWidget* owner) : QPrintDialog(printer, owner) {
    for (const auto option : {PrintPageRange, PrintSelection, PrintCurrentPage}) setOption(option, false);
  }

  /// Each time it appears it shows the choice of pages again, whatever its options say.
  void setVisible(bool visible) override {
    QPrintDialog::setVisible(visible);
    if (auto* pages = findChild<QWidget*>("gbPrintRange")) pages->hide();
  }
};

std::unique_ptr<QPrinter> AskWithDialog(QWidget* owner) {
  auto printer = std::make_unique<QPrinter>(QPrinter::HighResolution);
  TPrintDialog dialog(printer.get(), owner);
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
