"""The colours in which calendars drew their own days before there were designs. The start fills them into old
projects that name none."""

from tree import add, root

FONT_COLOURS = {
    "HEADERMONTH": "22303C", "GRIDWEEKDAY": "22303C", "GRIDWEEKDAYSATURDAY": "66727D", "GRIDWEEKDAYSUNDAY": "C0392B",
    "GRIDWEEKDAYLEGAL": "C0392B", "GRIDWEEKDAYREGIONAL": "D9822B", "GRIDWEEKDAYSPECIAL": "2E7D74",
}


def calendar_templates(calendars):
    """By their names in the portal."""
    document = root("calendartemplate")
    styles = add(document, "styles")
    for name, colour in FONT_COLOURS.items():
        add(add(styles, "style", type=name), "font", color=colour)
    add(add(styles, "style", type="FRAMEMONTH"), "fill", color="FFFFFF", opacity=200)
    return {f"Calendartemplates/{article.id}.xml": document for article in calendars.articles}
