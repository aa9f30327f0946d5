"""What the book assistant shows: its steps, the marks on its colours, and the two ways to a book."""

from books import open_book
from colours import *
from prints import print_
from stages import *
from svg import *

CHOICE_WIDTH, CHOICE_HEIGHT = 322, 170
ZOOM = CHOICE_HEIGHT / HEIGHT
MIDDLE = CHOICE_WIDTH / ZOOM / 2
ROUND = dict(stroke_linecap="round", stroke_linejoin="round")


def step(number, is_active):
    disc = circle(14, 14, 13.5, TEAL) if is_active else circle(14, 14, 12.8, CARD, stroke="#b9cbc8", stroke_width=1.4)
    digit = text(14, 19.6, str(number), 17, CARD if is_active else QUIET, text_anchor="middle", font_weight="bold")
    return 28, 28, lambda: disc + digit


def tick(x, y, colour):
    return path(f"M{x - 5} {y + 0.4}l3.5 3.5l6.5 -7.4", stroke=colour, stroke_width=2.4, **ROUND)


def colour_mark(disc, sign):
    return 40, 40, lambda: circle(20, 20.5, 12.5, INK, opacity=0.3) + circle(20, 20, 11.5, disc) + tick(20, 20, sign)


def sparkle(x, y, size, colour=HONEY):
    return group(path("M0 -1Q0 0 1 0Q0 0 0 1Q0 0 -1 0Q0 0 0 -1Z", colour), x=x, y=y, scale=size)


def automated():
    """Prints fly into a book that is finished already."""
    return (
        cloth(colour="#dbe8e3")
        + window_light(at=0.2, strength=0.5)
        + open_book(MIDDLE - 27, 20, 52, 52, "sailing", ("friends", "dunes"), 3)
        + print_(25, 68, 10.5, 7.5, "camping", turned=-14.0)
        + print_(20, 40, 10.5, 7.5, "alps", turned=-8.0, upright=True)
        + print_(45, 21, 10.5, 7.5, "birthday", turned=12.0)
        + sparkle(44, 45, 6)
        + sparkle(49, 56, 2.6, CORAL)
        + sparkle(52, 79, 3.4)
        + sparkle(74, 10, 3.6, CORAL)
        + sparkle(MIDDLE + 68, 11, 5)
        + sparkle(MIDDLE + 58, 15, 2.4, CORAL)
    )


def manual():
    """The pointer carries a print to the empty box of a page."""
    empty_page = rect(52.6, 0.5, 51, 51, "#fffefa") + rect(
        59, 9, 39, 29, MIST, radius=1, stroke=TEAL, stroke_width=0.7, stroke_dasharray="2 1.5"
    )
    pointer = path("M0 0V13L3.4 10L5.8 15.2L8 14.2L5.7 9.2H10Z", CARD, stroke=INK, stroke_width=0.9, **ROUND)
    return (
        cloth(colour="#f0dcc8", seed=4)
        + window_light(at=0.35, strength=0.4)
        + group(open_book(0, 0, 52, 52, "laughing_girl", ("birthday",)), empty_page, x=18, y=20, turned=-3)
        + print_(MIDDLE + 41, 52, 17, 12.5, "best_friend", turned=9.0)
        + group(pointer, x=MIDDLE + 50, y=58)
    )


def choice(draw):
    corners = rect(0, 0, CHOICE_WIDTH, CHOICE_HEIGHT, "#000", radius=5)
    return CHOICE_WIDTH, CHOICE_HEIGHT, lambda: clipped(corners, group(draw(), scale=ZOOM))


PICTURES = {
    **{
        f"KeyAccount/STEP{number}{state}": step(number, state == "ACTIVE")
        for number in (1, 2, 3)
        for state in ("ACTIVE", "INACTIVE")
    },
    "KeyAccount/STEPFINISHED": (16, 16, lambda: tick(8, 8, TEAL)),
    "KeyAccount/COLOR_MARK_BRIGHT": colour_mark(TEAL, CARD),
    "KeyAccount/COLOR_MARK_DARK": colour_mark(CARD, TEAL),
    "KeyAccount/ASSISTANT_AUTOMATED": choice(automated),
    "KeyAccount/ASSISTANT_MANUAL": choice(manual),
}
