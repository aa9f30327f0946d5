"""The pictures of the page editor's pool, its page strip and its notes."""

from colours import *
from icons import accent, badge, box, poor_quality, stroke, PLUS
from photos import photo
from prints import print_
from svg import *

FADED = "#c9c4b8"


def use_count(words):
    """In the corner of a photo that stands on so many pages."""
    size = 12.5 if len(words) == 1 else 10.5
    number_ = text(12, 12 + size * 0.36, words, size, CARD, "Open Sans", text_anchor="middle", font_weight="bold")
    return 24, 24, lambda: circle(12, 12, 10.5, CARD) + circle(12, 12, 9, TEAL) + number_


def page_sign(commands, colour):
    sign = path(commands, stroke=CARD, stroke_width=2.2, stroke_linecap="round")
    return 26, 26, lambda: circle(13, 13, 12, colour) + sign


def add_image():
    return box(3, 4, 17, 14, fill=MIST) + stroke("M3.5 15L8.5 10L13 14.5") + circle(15, 8.6, 1.4, SLATE) + badge(PLUS)


def invitation():
    """Photos on their way into the empty pool."""
    tray = rect(8, 34, 144, 82, MIST, radius=12, stroke=LAGOON, stroke_width=1.5, stroke_dasharray="5 5")
    photos = print_(52, 52, 16.5, 11.5, "dunes", -10) + print_(106, 44, 16.5, 11.5, "best_friend", 8)
    plus = path("M73 94H87M80 87V101", stroke=CARD, stroke_width=2.6, stroke_linecap="round")
    return tray + photos + circle(80, 94, 14, TEAL) + plus


def thicker_spine():
    def book(x, spine, colour):
        return (
            rect(x, 8, 86 + spine, 62, colour, radius=3)
            + rect(x + 43, 8, spine, 62, darker(colour, 0.25))
            + rect(x + 51 + spine, 17, 27, 32, CREAM, radius=1.5)
            + rect(x + 55 + spine, 55, 19, 3, CREAM, radius=1.5)
        )

    return group(book(2, 6, SEA), accent("M106 39H128M122 33L128 39L122 45"), book(140, 18, SEA), scale=0.65)


def blurred_photo():
    frame = rect(2, 2, 120, 84, "#000", radius=4)
    return clipped(frame, blurred(1.8, photo("best_friend", -4, -4, 132, 96))) + group(poor_quality(), x=99, y=64)


def done():
    tick = path("M15 24.5L21.5 31L33 18", stroke=CARD, stroke_width=3.4, stroke_linecap="round", stroke_linejoin="round")
    return circle(24, 24, 24, MIST) + circle(24, 24, 18.5, TEAL) + tick


ADD, DELETE = "M8 13H18M13 8V18", "M8 13H18"
PICTURES = {f"KeyAccount/POOL0001{count}": use_count(str(count) if count else "9+") for count in range(10)} | {
    "KeyAccount/PAGE_ADD": page_sign(ADD, TEAL),
    "KeyAccount/PAGE_ADD_disabled": page_sign(ADD, FADED),
    "KeyAccount/PAGE_DELETE": page_sign(DELETE, SLATE),
    "KeyAccount/PAGE_DELETE_disabled": page_sign(DELETE, FADED),
    "KeyAccount/ADDIMAGE": (24, 24, add_image),
    "KeyAccount/POOL_DRAGDROPHINT": (160, 120, invitation),
    "Html/spineadjustment/spine": (160, 51, thicker_spine),
    "Html/spineadjustmentconvert/spine": (160, 51, thicker_spine),
    "Html/QUALITYPREVIEW/blurred": (132, 96, blurred_photo),
    "Html/ARTICLECONVERTSUCCESS/done": (48, 48, done),
}
