"""Calendars on the wall and on the desk."""

from photos import photo
from stages import *
from things import plant


def _days(x, y, width, height, first, count, holidays=()):
    """A month's days under their weekdays, which begin on Monday."""
    cell, row = width / 7, height / 6
    parts = ""
    for index in range(count + 7):
        column, line_ = (index, 0) if index < 7 else ((first + index - 7) % 7, 1 + (first + index - 7) // 7)
        day = index - 6
        words = ("Mo", "Di", "Mi", "Do", "Fr", "Sa", "So")[index] if index < 7 else str(day)
        red = index >= 7 and (column == 6 or day in holidays)
        parts += text(
            x + cell * (column + 0.5),
            y + row * (line_ + 0.75),
            words,
            row * (0.6 if index < 7 else 0.78),
            QUIET if index < 7 else BRICK if red else INK,
            text_anchor="middle",
        )
    return parts


def _rings(x, y, width, colour=SLATE):
    loops = "".join(
        rect(x + i * 2.6 + 1, y - 1.7, 0.9, 3.6, colour, radius=0.45)
        for i in range(int(width / 2.6))
        if abs(x + i * 2.6 + 1.4 - x - width / 2) > 5
    )
    return loops + path(f"M{x + width / 2 - 5:.2f} {y:.2f}q5 -9 10 0", stroke=colour, stroke_width=0.7)


def wall_calendar(x, y, width, height, scene, month, first=2, count=30, holidays=()):
    """One that hangs from a nail: the photo above, the days below."""
    wide = width > height
    deep = height * (0.8 if wide else 0.63)
    sheets = "".join(
        rect(i * 0.35, i * 0.55, width, height, "#f3eee3", stroke="#cfc6b5", stroke_width=0.2) for i in (3, 2, 1)
    )
    if wide:
        cell = (width - 8) / count
        days = text(
            4, deep + (height - deep) * 0.55, month, height * 0.095, DEEP, "Caladea", font_weight="bold"
        ) + "".join(
            text(
                4 + cell * (i + 0.5),
                deep + (height - deep) * 0.86,
                str(i + 1),
                cell * 0.68,
                BRICK if (i + first) % 7 == 6 or i + 1 in holidays else INK,
                text_anchor="middle",
            )
            for i in range(count)
        )
    else:
        days = text(
            width * 0.07, deep + height * 0.085, month, height * 0.075, DEEP, "Caladea", font_weight="bold"
        ) + _days(width * 0.06, deep + height * 0.1, width * 0.88, height * 0.25, first, count, holidays)
    return group(
        circle(width / 2, -5.2, 0.9, SLATE),
        shadow(0, 0, width, height, 4),
        sheets,
        rect(0, 0, width, height, "#fffefa"),
        photo(scene, 0, 0, width, deep),
        days,
        _rings(0, 0, width),
        x=x,
        y=y,
    )


def upright():
    return (
        wall(colour="#f3e3d0")
        + window_light(at=0.5, strength=0.5)
        + wall_calendar(24, 8, 52, 74, "tulips", "Mai", 3, 31, (1, 29))
        + wall_calendar(88, 8, 52, 74, "swing", "Juli", 1, 31)
        + wall_calendar(152, 8, 52, 74, "winter", "Dezember", 0, 31, (25, 26))
    )


def landscape():
    return (
        wall(colour="#cfe3de", floor=81)
        + window_light(at=0.55, strength=0.35)
        + wall_calendar(70, 8, 100, 66, "alps", "August", 4, 31)
        + armchair(6, 85, 46)
        + plant(200, 84, 52, SNOW, FIR)
    )


def on_desk():
    """It stands like a roof, the photo to the left of the days."""
    width, height, x, y = 118, 58, 52, 17
    face = (
        rect(0, 0, width, height, "#fffefa")
        + photo("best_friend", 0, 0, width * 0.56, height)
        + text(width * 0.6, height * 0.17, "September", 7.4, DEEP, "Caladea", font_weight="bold")
        + _days(width * 0.585, height * 0.23, width * 0.39, height * 0.7, 0, 30)
    )
    back = polygon(
        [(x + width, y + 1), (x + width + 9, y + height - 3), (x + width, y + height + 1)], linear("#d9cfbd", "#b8ab95")
    )
    pencils = "".join(
        group(
            rect(-1.1, -38, 2.2, 32, tone) + polygon([(-1.1, -38), (1.1, -38), (0, -42.5)], SAND),
            x=28 + dx,
            y=74,
            turned=lean,
        )
        for dx, lean, tone in ((-4, -9, CORAL), (0, 1, HONEY), (4, 10, SEA))
    )
    mug = rect(19, 50, 18, 26, linear(lighter(TEAL, 0.25), TEAL, DEEP, angle=10), radius=2)
    return (
        wall(colour="#f1e4d3")
        + window_light(at=0.42, strength=0.5)
        + rect(-1, 70, 226, 20, linear(lighter(OAK, 0.12), darker(OAK, 0.08)))
        + rect(-1, 70, 226, 0.7, lighter(OAK, 0.5))
        + blurred(2, ellipse(x + width / 2 + 4, y + height + 1, width * 0.56, 3.4, INK), opacity=0.4)
        + back
        + group(face, _rings(0, 0, width), x=x, y=y)
        + ellipse(29, 77, 13, 1.6, INK, opacity=0.25)
        + pencils
        + mug
        + ellipse(201, 78, 12, 1.6, INK, opacity=0.25)
        + plant(200, 78, 47, ROSE, MOSS)
    )


ARTICLES = {"CAL000001": upright, "CAL000002": landscape, "CAL000003": on_desk}
