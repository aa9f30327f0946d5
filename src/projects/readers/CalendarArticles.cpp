/*
 * Turns the calendar elements of a project file into calendar articles, in two layouts: one lists
 * its months with their colours, fill and outline, the other gives a design name, a start month
 * and a holiday region. Both have the common paged part read from the same element first and then
 * add their own values. Nested elements go back through the node reader instead of being read by
 * direct calls.
 */
#include "foundation/tools/ColorTools.h"
#include "platform/text/Format.h"
#include "projects/model/CalendarArticle.h"
#include "projects/readers/NodeReaders.h"

namespace {

// The text is fetched outside the try block, so errors in reading the attribute pass unchanged;
// only a failed conversion becomes an EReadException that names the value, the attribute and the
// element.
TColor ReadColor(const TProjectNodeReader& reader, TXmlNode node, const char* name) {
  const QString text = reader.Wrapper.ReadAttributeString(node, name);
  try {
    return ColorTools::HexToTColor(text);
  } catch (const EConversionError&) {
    const QString element = node.Name();
    Raise(EReadException(Format("Value \"%s\" in Attribute %s in Node %s could not be parsed as color value",
                                {text, QString(name), element}),
                         TSource(element)));
  }
}

}  // namespace

std::unique_ptr<TEntity> ReadCalendarHoliday(const TProjectNodeReader& reader, TXmlNode node) {
  auto holiday = std::make_unique<TCalendarHoliday>();
  holiday->SetActive(reader.Wrapper.ReadAttributeBool(node, "holidayactive"));
  holiday->SetCountry(reader.Wrapper.ReadAttributeString(node, "holidaycountry"));
  holiday->SetSpecialActive(reader.Wrapper.ReadAttributeBool(node, "specialactive"));
  const int state = reader.Wrapper.ReadAttributeInteger(node, "holidaystate");
  // The state number has been read by now for every country, but it is used for "DE" alone. Any
  // other text, "de" included, returns here and leaves the state as the new object had it.
  if (holiday->GetCountry() != "DE") return holiday;
  // Both ends of the range are allowed. The check has to come before the cast below, which would
  // take any integer and could yield a state without an enumerator.
  if (state < gsAll || state > gsThüringen)
    Raise(ERangeCheckException(
        Format("Argument  out of bounds (%s=%d)", {QString("holidaystate"), qint64{state}}),
        TSource(node.Name())));
  holiday->SetState(static_cast<TGermanyState>(state));
  return holiday;
}

std::unique_ptr<TEntity> ReadCalendarMonthFill(const TProjectNodeReader& reader, TXmlNode node) {
  reader.Validator.CheckNodeName(node, "fill", reader.Place());
  auto fill = std::make_unique<TCalendarMonthFill>();
  fill->SetColor(ReadColor(reader, node, "color"));
  fill->SetActive(reader.Wrapper.ReadAttributeBool(node, "active"));
  fill->SetOpacity(reader.Wrapper.ReadAttributeInteger(node, "opacity", 150));
  return fill;
}

std::unique_ptr<TEntity> ReadCalendarMonthOutline(const TProjectNodeReader& reader, TXmlNode node) {
  reader.Validator.CheckNodeName(node, "outline", reader.Place());
  auto outline = std::make_unique<TCalendarMonthOutline>();
  outline->SetColor(ReadColor(reader, node, "color"));
  outline->SetActive(reader.Wrapper.ReadAttributeBool(node, "active"));
  return outline;
}

std::unique_ptr<TEntity> ReadCalendarMonth(const TProjectNodeReader& reader, TXmlNode node) {
  auto month = std::make_unique<TCalendarMonth>();
  month->SetId(reader.Wrapper.ReadAttributeInteger(node, "id"));
  month->SetCalendariumVisible(reader.Wrapper.ReadAttributeBool(node, "calendarium"));
  const TXmlNode colors = reader.ChildOf(node, "fontcolor");
  // In the order of TColoredCalendarElements.
  int element = cceHeader;
  // The counter rises by one for each name, so "header" gets cceHeader, "legal" the next value and
  // "sunday" cceHeader + 6. A name added here needs the same place in the enumeration.
  for (const char* name : {"header", "legal", "regional", "saturday", "special", "standard", "sunday"})
    month->SetMonthFontColor(static_cast<TColoredCalendarElements>(element++),
                             ReadColor(reader, colors, name));
  month->SetMonthFill(*reader.ReadNode<TCalendarMonthFill>(reader.ChildOf(node, "fill")));
  month->SetMonthOutline(*reader.ReadNode<TCalendarMonthOutline>(reader.ChildOf(node, "outline")));
  return month;
}

std::unique_ptr<TEntity> ReadCalendarArticle(const TProjectNodeReader& reader, TXmlNode node) {
  auto article = std::make_unique<TCalendarArticle>();
  // The qualified call copies only the TPagedArticle part, since the object that ReadNodeAs gives
  // need not be a calendar itself.
  article->TPagedArticle::Assign(*reader.ReadNodeAs<TPagedArticle>(ProjectPath::Paged, node));
  article->SetStartDate(reader.Wrapper.ReadAttributeDateTime(node, "startdate"));
  article->SetHoliday(*reader.ReadNode<TCalendarHoliday>(reader.ChildOf(node, "holiday")));
  const TXmlNode months = reader.ChildOf(node, "calender");
  reader.Validator.CheckChildNodesExists(months, "month", reader.Place());
  reader.ReadList<TCalendarMonth>(months, "month", [&](const auto& month) { article->AddMonth(*month); });
  return article;
}

// This layout has no list of months. The design and calendar elements are required, but a missing
// design name, holiday country or region becomes an empty text.
std::unique_ptr<TEntity> ReadCalendarArticleV3(const TProjectNodeReader& reader, TXmlNode node) {
  const TDomXmlWrapper& wrapper = reader.Wrapper;
  auto article = std::make_unique<TCalendarArticleV3>();
  article->TPagedArticle::Assign(*reader.ReadNodeAs<TPagedArticle>(ProjectPath::Paged, node));
  article->SetDesignName(wrapper.ReadAttributeString(reader.ChildOf(node, "design"), "name", ""));
  const TXmlNode calendar = reader.ChildOf(node, "calendar");
  article->SetStartYear(wrapper.ReadAttributeInteger(calendar, "startyear"));
  article->SetStartMonth(wrapper.ReadAttributeInteger(calendar, "startmonth"));
  article->SetHolidayCountry(wrapper.ReadAttributeString(calendar, "holidaycountry", ""));
  article->SetHolidayRegion(wrapper.ReadAttributeString(calendar, "holidayregion", ""));
  return article;
}
