#include "platform/print/PrintError.h"
#include "platform/print/PrintJob.h"
#include "platform/print/PrinterChoice.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QFile>
#include <QPrinter>
#include <QPushButton>
#include <QRadioButton>
#include <QSpinBox>
#include <QTemporaryDir>
#include <QTimer>

namespace {
class TPdf {
 public:
  TPdf() : FOld(SetPrinterChoice(PrintToPdf(FFolder.filePath("print.pdf")))) {}
  ~TPdf() { SetPrinterChoice(FOld); }

  int Pages() const {
    QFile file(FFolder.filePath("print.pdf"));
    if (!file.open(QIODevice::ReadOnly)) return 0;
    const QByteArray content = file.readAll();
    return static_cast<int>(content.count("/Type /Page\n"));
  }

 private:
  QTemporaryDir FFolder;
  TPrinterChoice FOld;
};
}  // namespace

TEST(PrintJob, MeasuresFromTheCornerOfTheWholeSheet) {
  const TPdf pdf;
  const auto job = TPrintJob::Start(nullptr, "Preise", QPageLayout::Landscape);
  ASSERT_TRUE(job);
  EXPECT_NEAR(job->SheetMillimetres().width(), 297, 0.5);
  const QRectF half = job->Percent(0, 0, 50, 100);
  EXPECT_NEAR(half.width(), job->Millimetres(0, 0, 148.5, 210).width(), 6);
  EXPECT_NEAR(half.height(), job->SheetDots().height(), 1);
  // The whole sheet can be drawn on: the painter's corner is the sheet's.
  EXPECT_EQ(job->Painter().viewport().size(), job->SheetDots());
  job->NewPage();
  job->Finish();
  EXPECT_EQ(pdf.Pages(), 2);
}

TEST(PrintJob, BreaksLongTextsOverSheets) {
  const TPdf pdf;
  QStringList lines;
  for (int i = 0; i < 100; ++i) lines << QString("            Bild %1").arg(i);
  EXPECT_TRUE(PrintLines(nullptr, "Fehler", lines, QFont("Liberation Sans", 10)));
  EXPECT_EQ(pdf.Pages(), 2);
}

TEST(PrintJob, PrintsNothingWhenTheUserGivesUpAndTellsWhenThePrinterFails) {
  const TPdf pdf;
  const auto to_pdf = SetPrinterChoice([](QWidget*) { return nullptr; });
  EXPECT_FALSE(PrintLines(nullptr, "x", {"x"}, {}));
  EXPECT_EQ(pdf.Pages(), 0);
  SetPrinterChoice(PrintToPdf("/no/such/folder/x.pdf"));
  EXPECT_THROW(PrintLines(nullptr, "x", {"x"}, {}), EPrintError);
}

TEST(PrinterChoice, OffersNoPartOfTheDocument) {
  QStringList offered;
  QTimer::singleShot(0, [&] {
    QWidget* dialog = QApplication::activeModalWidget();
    for (auto* button : dialog->findChildren<QPushButton*>())
      if (button->isVisible() && button->text().contains(">>")) button->click();
    for (const QWidget* choice : dialog->findChildren<QRadioButton*>())
      if (choice->isVisible()) offered << choice->objectName();
    const auto* copies = dialog->findChild<QSpinBox*>("copies");
    EXPECT_TRUE(copies && copies->isVisible());
    dialog->close();
  });
  EXPECT_EQ(ChoosePrinter(nullptr), nullptr);
  EXPECT_FALSE(offered.contains("printRange"));
}
