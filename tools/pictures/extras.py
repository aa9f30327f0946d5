"""What the dialog of options shows, and the notes about QR codes and designs."""

from random import Random

from books import closed_book, open_book
from cards import card
from furniture import CUP_LIGHT
from photos import photo
from stages import *

TILE = 120, 88


def framed(width, height, *content):
    return width, height, lambda: clipped(rect(0, 0, width, height, "#000", radius=5), *(draw() for draw in content))


def book_format(width, height, scene, title):
    """All formats in one scale, from millimetres."""
    width, height = width / 4.1, height / 4.1
    return framed(*TILE, lambda: cloth(*TILE, LINEN, 3), lambda: closed_book(59 - width / 2, 43 - height / 2, width, height, scene, title))


def on_the_wall(width, height):
    x, y = 60 - width / 2, 44 - height / 2
    return framed(*TILE, lambda: wall(*TILE), lambda: shadow(x, y, width, height, 3) + photo("sailing", x, y, width, height))


def mug(colour):
    def draw():
        body, handle = "M0 0V46Q0 53 7 53H41Q48 53 48 46V0Z", "M46 12C71 5 71 45 46 41"
        cup = group(
            blurred(1.6, ellipse(28, 53, 30, 2.6, INK), opacity=0.35),
            path(handle, stroke=darker(colour, 0.2), stroke_width=6.4),
            path(handle, stroke=colour, stroke_width=4.8),
            path(body, SNOW),
            clipped(path("M0 8Q24 16 48 8V45Q24 51 0 45Z", "#000"), photo("best_friend", 0, 7, 48, 42, False)),
            path(body, CUP_LIGHT),
            ellipse(24, 0, 24, 6, "#e6e7e1"),
            ellipse(24, 0, 22.6, 5, linear(darker(colour, 0.25), colour, angle=0)),
            x=66, y=22, scale=1.55)
        return wall(224, 120, "#f1dcc8") + rect(-1, 92, 226, 30, linear(lighter(OAK, 0.25), darker(OAK, 0.05))) + cup

    return framed(224, 120, draw)


def code(x, y, size, colour=NIGHT):
    """Looks like a QR code, and says nothing."""
    chance, corners = Random(4), ((0, 0), (14, 0), (0, 14))
    dots = "".join(f"M{column} {row}h1v1h-1z" for row in range(21) for column in range(21)
                   if chance.random() < 0.5 and not any(-1 <= column - left <= 7 and -1 <= row - top <= 7 for left, top in corners))
    eyes = "".join(f"M{left} {top}h7v7h-7zM{left + 1} {top + 1}v5h5v-5zM{left + 2} {top + 2}h3v3h-3z" for left, top in corners)
    return group(rect(-1, -1, 23, 23, CARD), path(dots + eyes, colour), x=x, y=y, scale=size / 21)


def telephone(x, y, height, screen, turned=0):
    """`screen` is drawn 44 by 88 units large."""
    glass = rect(0, 0, 44, 88, "#000", radius=4)
    return group(shadow(-3, -3, 50, 94, 4), rect(-3, -3, 50, 94, INK, radius=7), clipped(glass, screen),
                 x=x, y=y, turned=turned, scale=height / 94)


def film():
    return photo("beach_walk", 0, 0, 44, 88, False) + circle(22, 44, 10, CARD, opacity=0.92) + path("M19 39L28 44L19 49Z", TEAL)


def finder():
    marks = path("M4 33V26H11M33 26H40V33M40 55V62H33M11 62H4V55", stroke=HONEY, stroke_width=1.8, stroke_linecap="round")
    return rect(0, 0, 44, 88, "#e9e4d8") + code(9, 31, 26) + marks


def book_with_code(x, y):
    return open_book(x, y, 84, 88, "beach_walk", ("dunes",), 0) + code(x + 128, y + 34, 32)


def from_book_to_film():
    return cloth(290, 116, "#dbe8e3") + book_with_code(16, 14) + telephone(220, 14, 92, film(), 7)


def step(content):
    return framed(220, 140, lambda: cloth(220, 140, "#dbe8e3"), content)


def designs():
    return (cloth(470, 110, BLUSH, 2) + card(34, 14, 60, 84, "birthday", "Hurra!", -6) + card(140, 12, 84, 84, "wedding", "Ja!", 3)
            + card(268, 12, 60, 84, "laughing_girl", "Hallo!", -3) + card(372, 14, 60, 84, "grandparents", "Danke", 6))


def design_goes():
    sign = circle(0, 0, 13, CARD) + circle(0, 0, 11, BRICK) + path("M-5 0H5", stroke=CARD, stroke_width=2.4, stroke_linecap="round")
    return card(14, 8, 58, 80, "wedding", "Ja!", -4) + group(sign, x=74, y=80)


WALL_SIZES = {"LIN": ("30", "60", "90"), "PRP": ("45", "60", "75")}
MUGS = {"WEI": SNOW, "PET": TEAL, "GEL": HONEY, "ROT": BRICK}

PICTURES = {
    "Articles/ALB_FORMAT_A4": book_format(210, 297, "beach_walk", "Unser Sommer"),
    "Articles/ALB_FORMAT_QU": book_format(210, 210, "beach_walk", "Unser Sommer"),
    "Articles/ALB_FORMAT_A5": book_format(210, 148, "beach_walk", "Unser Sommer"),
    **{f"Articles/{product}_SIZE_{size}": on_the_wall(102 * int(size) / int(sizes[-1]), 68 * int(size) / int(sizes[-1]))
       for product, sizes in WALL_SIZES.items() for size in sizes},
    **{f"Articles/{product}_SHAPE_{shape}": on_the_wall(*size)
       for product in WALL_SIZES for shape, size in (("QUER", (72, 48)), ("HOCH", (48, 72)))},
    **{f"Articles/GIF000003_{id}": mug(colour) for id, colour in MUGS.items()},
    "Icons/chosen": (22, 22, lambda: circle(11, 11, 11, CARD) + circle(11, 11, 9.5, TEAL) + path(
        "M6.8 11.3L9.8 14.2L15.2 8.2", stroke=CARD, stroke_width=2, stroke_linecap="round", stroke_linejoin="round")),
    "KeyAccount/QRCODE": framed(290, 116, from_book_to_film),
    "Html/QRCode/place": step(lambda: book_with_code(26, 26)),
    "Html/QRCode/scan": step(lambda: book_with_code(-24, 26) + telephone(138, 14, 116, finder(), 5)),
    "Html/QRCode/watch": step(lambda: telephone(88, 12, 120, film(), 4)),
    "Html/LOADDESIGNS/designs": framed(470, 110, designs),
    "Html/DESIGNDELETE/design": (92, 100, design_goes),
}
