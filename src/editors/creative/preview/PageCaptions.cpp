#include "editors/creative/preview/PageCaptions.h"

#include "operations/pages/PagePreviews.h"
#include "platform/text/Format.h"
#include "shell/state/Translation.h"

namespace {
QString PageNumberText(int number) { return Format(_("Seite %d"), {number}); }
QString DoublePageText(int left) { return Format(_("Seite %d-%d"), {left, left + 1}); }
}  // namespace

QString TPageCaptions::OfNewItem(TPageType firstPage, int index) const {
  const bool isCard =
      firstPage == ptCardFrontSheet || firstPage == ptCardInsideSheet || firstPage == ptCardBackSheet;
  if (isCard && index == 1 && PageCount == 3) return _("Innenseite");
  if (firstPage == ptCardFrontSheet && index == 0) return _("Vorderseite");
  return Renewed(firstPage, index).value_or(QString());
}

std::optional<QString> TPageCaptions::Renewed(TPageType page, int index) const {
  switch (page) {
    case ptCalendarCoverSheet:
    case ptCalendarMonthSheet:
      if (index == 0 && HasCoverSheet) return _("Deckblatt");
      return CreativeEditorTools::GetMonthSheetPageCaption(Product, Article, Start.Year, Start.Month,
                                                           HasCoverSheet ? index : index + 1);
    case ptPhotobookCover:
    case ptSimplebookCover:
      return index == 0 ? _("Einband") : DoublePageText(2 * index - 1);
    case ptFoldingcard:
      return index == 0 ? _("Rückseite | Vorderseite") : _("Linke Seite | Rechte Seite");
    case ptPrintbookCover:
    case ptPrintbookPage:
      if (index < 2) return index == 0 ? _("Einband") : PageNumberText(1);
      return index == PageCount - 1 ? PageNumberText(2 * index - 2) : DoublePageText(2 * index - 2);
    case ptCardFrontSheet:
      return index == 0 ? _("Frontseite") : _("Rückseite");
    default:
      return {};
  }
}

std::pair<QString, QString> TPageCaptions::OfHalves(int index) const {
  if (Product != "ALB" && Product != "DPB") return {};
  if (index == 0) return {_("Rückseite"), _("Vorderseite")};
  if (Product == "ALB") return {PageNumberText(2 * index - 1), PageNumberText(2 * index)};
  if (index == 1) return {{}, PageNumberText(1)};
  return {PageNumberText(2 * index - 2), index == PageCount - 1 ? QString() : PageNumberText(2 * index - 1)};
}
