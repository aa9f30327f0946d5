/*
 * Prints into a PDF file in a temporary folder and judges the result by counting words in the raw
 * bytes of that file. The printer choice is one setting for the whole process: TPdf replaces it
 * for the length of a test, and the print functions then ask it instead of the user. The last test
 * calls the real dialog and operates it from a timer.
 */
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
#include <QTextBrowser>
#include <QTimer>

namespace {
class TPdf {
 public:
  // FFolder is declared before FOld and therefore exists when this initializer asks it for a path.
  // With the fields swapped, the path would come from a folder that is not yet constructed.
  TPdf() : FOld(SetPrinterChoice(PrintToPdf(FFolder.filePath("print.pdf")))) {}
  // Puts back the choice from before the test, whatever other choices the test has set in between.
  ~TPdf() { SetPrinterChoice(FOld); }

  // The line break belongs to the search: without it the /Type /Pages of the page tree would count
  // as a sheet too.
  int Pages() const { return Count("/Type /Page\n"); }
  int Count(const char* words) const {
    QFile file(FFolder.filePath("print.pdf"));
    // A file that does not exist counts as 0, which is how a print that was given up is
    // recognised.
    return file.open(QIODevice::ReadOnly) ? static_cast<int>(file.readAll().count(words)) : 0;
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
  // Half of the 297 mm is 148.5 mm. Both ways of measuring are rounded differently, hence the
  // tolerance of 6 dots.
  EXPECT_NEAR(half.width(), job->Millimetres(0, 0, 148.5, 210).width(), 6);
  EXPECT_NEAR(half.height(), job->SheetDots().height(), 1);
  // The whole sheet can be drawn on: the painter's corner is the sheet's.
  EXPECT_EQ(job->Painter().viewport().size(), job->SheetDots());
  job->NewPage();
  // The pages are counted only after Finish, when the file is complete.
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

TEST(PrintJob, GivesLettersAndPicturesTheSizeThatTheyHaveOnTheScreen) {
  struct TView : QTextBrowser {
    // Answers every request with the same picture, so the name in the HTML needs no file behind
    // it. Its 2000 pixels are far wider than the text.
    QVariant loadResource(int, const QUrl&) override {
      QImage picture(2000, 20, QImage::Format_RGB32);
      picture.fill(Qt::darkGreen);
      return picture;
    }
  };
  const TPdf pdf;
  TView view;
  const QString lines = QString("<div style='font: 14px Liberation Sans'>Zeile</div>").repeated(80);
  view.setHtml(lines);
  EXPECT_TRUE(PrintDocument(nullptr, "Tipps", *view.document()));
  EXPECT_EQ(pdf.Pages(), 2);
  view.setHtml("<img src='wide.png'>" + lines);
  EXPECT_TRUE(PrintDocument(nullptr, "Tipps", *view.document()));
  // The picture is stored with all its 2000 pixels; only its size on the sheet shrinks. The 80
  // lines shrink with it, so what took two sheets before now fits on one.
  EXPECT_EQ(pdf.Count("/Width 2000\n"), 1);
  EXPECT_EQ(pdf.Pages(), 1) << "the whole page is made smaller until the picture fits";
  view.setHtml(lines + QString(1000, 'x'));
  EXPECT_TRUE(PrintDocument(nullptr, "Tipps", *view.document()));
  EXPECT_EQ(pdf.Pages(), 2) << "a long word is wrapped";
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
  // ChoosePrinter blocks until its dialog closes, so this has to be queued beforehand; it runs in
  // the dialog's own event loop.
  QTimer::singleShot(0, [&] {
    QWidget* dialog = QApplication::activeModalWidget();
    // The button with >> unfolds the options. Until it is clicked they are not visible, and the
    // check below would find nothing to object to.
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
