#include "editors/creative/context/SinglePages.h"

#include "editors/creative/context/EditorContext.h"

#include <cmath>

namespace {
bool ShowsLastPage(const TEditorContext& context) {
  return context.Document.CurrentPageIndex() == context.Document.GetPageCount() - 1;
}
}  // namespace

bool ShowsSinglePage(const TEditorContext& context) {
  return context.PageType() == ptPrintbookPage &&
         (context.Document.CurrentPageIndex() == 1 || ShowsLastPage(context));
}

QRectF PrintedPartOfPage(const TEditorContext& context) {
  const double width = context.Page().DocWidth(), height = context.Page().DocHeight();
  if (!ShowsSinglePage(context)) return {0, 0, width, height};
  return {ShowsLastPage(context) ? 0 : width / 2, 0, width / 2, height};
}

float LeftOnHalf(const QRectF& printed, float left, float width) {
  const auto start = static_cast<float>(printed.left()), half = static_cast<float>(printed.width());
  return start + std::fmod(std::fmod(left, half), half - width);
}
