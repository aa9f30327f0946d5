#pragma once

#include "platform/text/DateTime.h"
#include "projects/model/PagedArticle.h"
#include "projects/model/ProjectTypes.h"

/// Calendars. Older projects keep the look of each month; those of today only name a design, whose look is in
/// the page document.

class TCalendarHoliday : public TChildEntity {
  LOGGED_CLASS(TCalendarHoliday)
  ENTITY_VALUE(bool, Active)
  ENTITY_VALUE(QString, Country)
  ENTITY_VALUE(bool, SpecialActive)
  ENTITY_VALUE(TGermanyState, State)

 public:
  using TChildEntity::TChildEntity;
  void Assign(const TEntity& source) override;
};

class TCalendarMonthFill : public TChildEntity {
  LOGGED_CLASS(TCalendarMonthFill)
  ENTITY_VALUE(bool, Active)
  ENTITY_VALUE(TColor, Color)
  ENTITY_VALUE(int, Opacity)

 public:
  using TChildEntity::TChildEntity;
  void Assign(const TEntity& source) override;
};

class TCalendarMonthOutline : public TChildEntity {
  LOGGED_CLASS(TCalendarMonthOutline)
  ENTITY_VALUE(bool, Active)
  ENTITY_VALUE(TColor, Color)

 public:
  using TChildEntity::TChildEntity;
  void Assign(const TEntity& source) override;
};

class TCalendarMonth : public TChildEntity {
  LOGGED_CLASS(TCalendarMonth)
  ENTITY_VALUE(int, Id)
  ENTITY_VALUE(bool, CalendariumVisible)

 public:
  using TChildEntity::TChildEntity;
  void Assign(const TEntity& source) override;

  TColor GetMonthFontColors(TColoredCalendarElements element) const { return FMonthFontColors[element]; }
  void SetMonthFontColor(TColoredCalendarElements element, TColor value);
  TCalendarMonthFill& GetMonthFill() { return FMonthFill; }
  const TCalendarMonthFill& GetMonthFill() const { return FMonthFill; }
  void SetMonthFill(const TCalendarMonthFill& value) { FMonthFill.Assign(value); }
  TCalendarMonthOutline& GetMonthOutline() { return FMonthOutline; }
  const TCalendarMonthOutline& GetMonthOutline() const { return FMonthOutline; }
  void SetMonthOutline(const TCalendarMonthOutline& value) { FMonthOutline.Assign(value); }

 private:
  TSpecialCalendarColors FMonthFontColors{};
  TCalendarMonthFill FMonthFill{this};
  TCalendarMonthOutline FMonthOutline{this};
};

/// Of projects of version 2.
class TCalendarArticle : public TPagedArticle {
  LOGGED_CLASS(TCalendarArticle)
  ENTITY_VALUE(TDateTime, StartDate)

 public:
  std::unique_ptr<TArticle> CreateSame() const override { return std::make_unique<TCalendarArticle>(); }
  void Assign(const TEntity& source) override;

  TCalendarHoliday& GetHoliday() { return FHoliday; }
  const TCalendarHoliday& GetHoliday() const { return FHoliday; }
  void SetHoliday(const TCalendarHoliday& value) { FHoliday.Assign(value); }

  TCalendarMonth& GetMonth(int id) const { return *FMonths.Get(id); }  ///< raises EKeyNotFoundException
  const QList<int>& GetMonthsKeys() const { return FMonths.Keys(); }
  /// Adds a copy. Raises EKeyException for an id that is there already.
  void AddMonth(const TCalendarMonth& month);

 private:
  TCalendarHoliday FHoliday{this};
  TDictionary<int, std::unique_ptr<TCalendarMonth>> FMonths;
};

/// Of projects of version 3. Year and month are -1 until the customer has chosen a start.
class TCalendarArticleV3 : public TPagedArticle {
  LOGGED_CLASS(TCalendarArticleV3)
  ENTITY_VALUE(QString, DesignName)
  ENTITY_VALUE(int, StartYear)
  ENTITY_VALUE(int, StartMonth)
  ENTITY_VALUE(QString, HolidayCountry)
  ENTITY_VALUE(QString, HolidayRegion)

 public:
  std::unique_ptr<TArticle> CreateSame() const override { return std::make_unique<TCalendarArticleV3>(); }
  void Assign(const TEntity& source) override;
};
