#include "catalogue/model/DescriptiveNames.h"

#include "foundation/core/Exceptions.h"
#include "platform/text/Format.h"

namespace {

QString Spread(int left) { return Format("Seite %d-%d", {qint64(left), qint64(left + 1)}); }

QString PhotoBookName(const ICaptionedProject&, int page, int) {
  return page == 0 ? "Einband" : Spread(2 * page - 1);
}

/// Begins with a right page alone, and ends with a left one.
QString DigitalPhotoBookName(const ICaptionedProject&, int page, int count) {
  if (page == 0) return "Einband";
  if (page == 1) return "Seite 1";
  return page == count - 1 ? Format("Seite %d", {qint64(2 * page - 2)}) : Spread(2 * page - 2);
}

QString CalendarName(const ICaptionedProject& project, int page, int) {
  if (!project.HasCoverSheet()) ++page;
  if (page == 0) return "Deckblatt";
  const auto start = project.GetCalendarStartDate();
  if (!start) return {};
  const QDate month = FromDateTime(*start).date();
  return QDate(month.year(), month.month(), 1).addMonths(page - 1).toString("MM.yyyy");
}

QString CardName(const ICaptionedProject&, int page, int count) {
  if (count > 3 || count == 1) return {};
  if (page == 0) return "Vorderseite";
  return page == 1 && count == 3 ? "Innenseite" : "Rückseite";
}

class TDescriptiveName : public IDescriptiveName {
 public:
  using TNaming = QString(const ICaptionedProject& project, int page, int count);
  explicit TDescriptiveName(TNaming* naming) : FNaming(naming) {}

  QString GetName(const ICaptionedProject& project, int pageIndex, int pageCount) const override {
    if (pageIndex < 0 || pageIndex >= pageCount)
      Raise(EInvalidParamException(
          Format("Page index %d out of bounds (0 - %d)", {qint64(pageIndex), qint64(pageCount - 1)}),
          TParamName("PageIndex")));
    return FNaming(project, pageIndex, pageCount);
  }

 private:
  TNaming* FNaming;
};

class TEmptyName : public IDescriptiveName {
 public:
  QString GetName(const ICaptionedProject&, int, int) const override { return {}; }
};

}  // namespace

std::shared_ptr<IDescriptiveName> TDescriptiveNamesFactory::CreateInstance(TProductGroup group) const {
  switch (group) {
    case prgDigitalPhotoBook:
      return std::make_shared<TDescriptiveName>(DigitalPhotoBookName);
    case prgPhotobook:
      return std::make_shared<TDescriptiveName>(PhotoBookName);
    case prgCalendar:
      return std::make_shared<TDescriptiveName>(CalendarName);
    case prgCard:
      return std::make_shared<TDescriptiveName>(CardName);
    default:
      return std::make_shared<TEmptyName>();
  }
}
