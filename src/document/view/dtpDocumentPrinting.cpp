#include "document/view/dtpDocumentPrinting.h"

#include "document/model/dtpDocumentBrackets.h"

#include <algorithm>
#include <numeric>

namespace {

constexpr float MillimetresPerInch = 25.4F;

bool IsLargerTurned(const TdtpPage& page, QSize sheet) {
  const auto fit = [&page](int width, int height) {
    return std::min(static_cast<float>(width) / page.DocWidth(),
                    static_cast<float>(height) / page.DocHeight());
  };
  return fit(sheet.height(), sheet.width()) > fit(sheet.width(), sheet.height());
}

}  // namespace

float GetPrinterDpm(TPrintQualityType quality) {
  switch (quality) {
    case pqLow:
      return 150 / MillimetresPerInch;
    case pqMedium:
      return 300 / MillimetresPerInch;
    case pqHigh:
      return 600 / MillimetresPerInch;
    default:
      return 0;
  }
}

void PrintSelection(TdtpDocument& document, TPrintJob& job, const std::vector<int>& pages,
                    TPrintQualityType quality) {
  const TdtpWorking working(document, Qt::WaitCursor);
  const int count = static_cast<int>(pages.size());
  const auto tell = [&](int page, int done) {
    document.DoProgress(ptPrint, page, count, count > 0 ? double(done) / count : 1);
  };
  tell(0, 0);
  for (int i = 0; i < count; ++i) {
    tell(i + 1, i);
    TdtpPage* page = document.GetLoadedPages(pages[static_cast<size_t>(i)]);
    if (!page) continue;
    const QRect sheet(QPoint(0, 0), job.SheetDots());
    page->Print(
        job.Painter(), sheet,
        {.Resolution = GetPrinterDpm(quality), .Rotation = IsLargerTurned(*page, sheet.size()) ? 1 : 0});
    if (i == count - 1) break;
    job.NewPage();
    tell(i + 1, i + 1);
  }
  tell(count, count);
}

void Print(TdtpDocument& document, TPrintJob& job, TPrintQualityType quality) {
  Print(document, job, 0, document.GetPageCount(), quality);
}

void Print(TdtpDocument& document, TPrintJob& job, const TdtpPage& page, TPrintQualityType quality) {
  PrintSelection(document, job, {document.PageIndexOf(&page)}, quality);
}

void Print(TdtpDocument& document, TPrintJob& job, int start, int count, TPrintQualityType quality) {
  std::vector<int> pages(static_cast<size_t>(std::max(count, 0)));
  std::iota(pages.begin(), pages.end(), start);
  PrintSelection(document, job, pages, quality);
}
