#include "document/model/DocumentFixture.h"
#include "document/view/dtpDocumentPrinting.h"
#include "platform/files/SafeFile.h"
#include "platform/print/PrinterChoice.h"

namespace {

class DocumentPrinting : public DocumentTest {
 protected:
  DocumentPrinting() : FOld(SetPrinterChoice(PrintToPdf(File("print.pdf")))) {}
  ~DocumentPrinting() override { SetPrinterChoice(FOld); }
  int Sheets() const { return static_cast<int>(ReadFile(File("print.pdf")).count("/Type /Page\n")); }

 private:
  TPrinterChoice FOld;
};

TEST_F(DocumentPrinting, PrintsEachPageOnItsSheet) {
  TdtpDocument document;
  FillWithPages(document, 3);
  QString progress;
  document.OnProgress = [&](TdtpProgressType type, int count, int total, double part) {
    EXPECT_EQ(ptPrint, type);
    if (count == 0 || part == 1) progress += QString("%1/%2 ").arg(count).arg(total);
    EXPECT_THROW(document.Undo(), EDocumentWorking);
  };
  const auto job = TPrintJob::Start(nullptr, "Buch");
  PrintSelection(document, *job, {2, 0});
  job->Finish();
  EXPECT_EQ(2, Sheets());
  EXPECT_EQ("0/2 2/2 2/2 ", progress);
  document.OnProgress = nullptr;
  const auto all = TPrintJob::Start(nullptr, "Buch");
  Print(document, *all, pqMedium);
  all->Finish();
  EXPECT_EQ(3, Sheets());
  const auto some = TPrintJob::Start(nullptr, "Buch");
  Print(document, *some, 1, 2);
  some->Finish();
  EXPECT_EQ(2, Sheets());
  const auto one = TPrintJob::Start(nullptr, "Buch");
  Print(document, *one, *document.GetPages(2));
  one->Finish();
  EXPECT_EQ(1, Sheets());
}

TEST_F(DocumentPrinting, TurnsWhatIsLargerThatWay) {
  const struct {
    float Width, Height;
    QPoint Mark;  // where the page's left top corner comes to lie, in tenths of the sheet
  } cases[] = {{210, 297, {1, 1}}, {297, 210, {1, 9}}};
  for (const auto& [width, height, mark] : cases) {
    TdtpDocument document;
    document.SetPageWidth(width);
    document.SetPageHeight(height);
    auto& field = Add<TdtpRectangleShape>(document, {0, 0, 50, 50});
    field.SetFillColor(TColor::FromRgb(255, 0, 0));
    const auto job = TPrintJob::Start(nullptr, "Karte");
    QImage sheet(job->SheetDots() / 8, QImage::Format_RGB32);
    job->Painter().end();
    job->Painter().begin(&sheet);
    job->Painter().scale(1 / 8.0, 1 / 8.0);
    PrintSelection(document, *job, {0});
    job->Painter().end();
    EXPECT_EQ(QColor(Qt::red),
              sheet.pixelColor(sheet.width() * mark.x() / 10, sheet.height() * mark.y() / 10))
        << width;
  }
}

TEST_F(DocumentPrinting, NothingIsPrintedAfterAnError) {
  TdtpDocument document;
  document.OnPaintForeground = [](auto&&...) { throw std::runtime_error("no memory"); };
  auto job = TPrintJob::Start(nullptr, "Buch");
  EXPECT_THROW(Print(document, *job), std::runtime_error);
  job.reset();
  EXPECT_FALSE(document.IsWorking());
  EXPECT_FALSE(document.IsPrinting());
}

}  // namespace
