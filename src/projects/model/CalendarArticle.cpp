#include "projects/model/CalendarArticle.h"

#include "platform/text/Format.h"

void TCalendarHoliday::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TCalendarHoliday&>(source);
  auto update = BeginEvent();
  SetActive(other.FActive);
  SetCountry(other.FCountry);
  SetSpecialActive(other.FSpecialActive);
  SetState(other.FState);
  update.EndEvent();
}

void TCalendarMonthFill::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TCalendarMonthFill&>(source);
  auto update = BeginEvent();
  SetActive(other.FActive);
  SetColor(other.FColor);
  SetOpacity(other.FOpacity);
  update.EndEvent();
}

void TCalendarMonthOutline::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TCalendarMonthOutline&>(source);
  auto update = BeginEvent();
  SetActive(other.FActive);
  SetColor(other.FColor);
  update.EndEvent();
}

void TCalendarMonth::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TCalendarMonth&>(source);
  auto update = BeginEvent();
  SetCalendariumVisible(other.FCalendariumVisible);
  SetId(other.FId);
  SetMonthFill(other.FMonthFill);
  SetMonthOutline(other.FMonthOutline);
  for (int element = cceHeader; element <= cceSunday; ++element)
    SetMonthFontColor(static_cast<TColoredCalendarElements>(element), other.FMonthFontColors[element]);
  update.EndEvent();
}

void TCalendarMonth::SetMonthFontColor(TColoredCalendarElements element, TColor value) {
  if (FMonthFontColors[element] == value) return;
  FMonthFontColors[element] = value;
  Change();
}

void TCalendarArticle::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TCalendarArticle&>(source);
  if (&other == this) return;
  auto update = BeginEvent();
  TPagedArticle::Assign(other);
  SetStartDate(other.FStartDate);
  SetHoliday(other.FHoliday);
  FMonths.Clear();
  for (const int id : other.FMonths.Keys()) AddMonth(other.GetMonth(id));
  update.EndEvent();
}

void TCalendarArticle::AddMonth(const TCalendarMonth& month) {
  const int id = month.GetId();
  if (FMonths.Contains(id))
    Raise(EKeyException(Format("Die Liste enthält den Monat %d bereits", {qint64{id}}),
                        TKeyName(QString::number(id))));
  auto copy = std::make_unique<TCalendarMonth>(this);
  copy->Assign(month);
  FMonths.Add(id, std::move(copy));
  Change();
}

void TCalendarArticleV3::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TCalendarArticleV3&>(source);
  auto update = BeginEvent();
  TPagedArticle::Assign(other);
  SetDesignName(other.FDesignName);
  SetStartYear(other.FStartYear);
  SetStartMonth(other.FStartMonth);
  SetHolidayCountry(other.FHolidayCountry);
  SetHolidayRegion(other.FHolidayRegion);
  update.EndEvent();
}
