"""The large pictures of the shop's pages."""

from books import closed_book, open_book
from colours import *
from people import Look, portrait
from photos import photo
from prints import print_
from rooms import canvas
from signs import emblem, logo
from stages import *
from svg import *
from things import cup, plant, twig


def table_by_the_window():
    """Memories on a table. Words stand on its left, and a wide window cuts off what lies above and below."""
    width, height = 600, 250
    things = (
        twig(372, 236, 84, MOSS, turned=-40)
        + print_(300, 66, 23, 15.5, "dunes", -12)
        + print_(306, 186, 22, 15, "best_friend", 9)
        + open_book(330, 56, 104, 122, "beach_walk", ("laughing_girl", "old_town"), -3)
        + twig(556, 66, 70, FIR, turned=-150)
        + cup(560, 52, 46)
        + closed_book(506, 98, 78, 94, "wedding", "Ja!", 6, PLUM, 4)
    )
    return cloth(width, height, "#efe2d1", 11) + window_light(width, height, 0.55, 0.2) + things


def service_team():
    """Those who answer the telephone."""
    width, height = 740, 168
    looks = (
        Look(PEACH, WALNUT, "bun", TEAL),
        Look(BROWN, "#2b2422", "short", SNOW, beard=True),
        Look(FAIR, "#d9d3ca", "bob", CORAL, glasses=True),
    )
    people = "".join(_at_the_telephone(266 + 118 * i, 76, 74, look, (5, -3, -6)[i]) for i, look in enumerate(looks))
    desk = rect(-1, 142, width + 2, 28, linear(lighter(OAK, 0.2), OAK)) + rect(
        -1, 142, width + 2, 1.2, SNOW, opacity=0.6
    )
    parcels = _parcel(58, 142, 74, 46) + _parcel(78, 96, 48, 34) + _parcel(622, 142, 66, 42)
    return (
        wall(width, height, "#d6e6e1")
        + window_light(width, height, 0.5, 0.1)
        + canvas(28, 18, 44, 30, "sailing")
        + canvas(642, 22, 54, 36, "lavender")
        + people
        + desk
        + parcels
        + plant(188, 144, 62, SNOW, MOSS)
        + vase(568, 144, 56, CORAL)
    )


def _at_the_telephone(x, y, size, look, turned):
    headset = (
        path("M-42 0C-46 -70 46 -70 42 0", stroke=INK, stroke_width=5)
        + "".join(rect(s * 43 - 6, -9, 12, 24, INK, radius=6) for s in (-1, 1))
        + path("M-43 14Q-40 42 -17 39", stroke=INK, stroke_width=3)
        + circle(-15, 38, 4.5, INK)
    )
    return portrait(x, y, size, look, turned) + group(headset, x=x, y=y, turned=turned, scale=size / 104)


def _parcel(x, foot, width, height):
    card_, tape = "#d9b384", "#efdcbb"
    return (
        blurred(2, rect(x + 3, foot - 3, width, 5, INK), opacity=0.3)
        + rect(x, foot - height, width, height, linear(lighter(card_, 0.25), darker(card_, 0.08), angle=30), radius=1.5)
        + rect(x + width * 0.43, foot - height, width * 0.14, height, tape, opacity=0.8)
        + rect(x + width * 0.08, foot - height * 0.42, width * 0.28, height * 0.28, SNOW, radius=1)
        + group(emblem(height * 0.28), x=x + width * 0.68, y=foot - height * 0.42)
    )


def behind_the_counter():
    """Stands at the left edge of the service window."""
    counter = rect(0, 222, 150, 40, linear(lighter(OAK, 0.2), OAK)) + rect(0, 222, 150, 1.2, SNOW, opacity=0.6)
    return (
        wall(150, 260, "#d6e6e1")
        + canvas(20, 20, 46, 31, "sailing")
        + canvas(86, 14, 32, 44, "tulips")
        + _at_the_telephone(76, 134, 78, Look(PEACH, WALNUT, "bun", TEAL), -4)
        + counter
        + _parcel(10, 244, 54, 36)
        + plant(122, 242, 52, SNOW, MOSS)
    )


def cut_to(ratio):
    """What a format leaves of a photo: the rest turns pale."""

    def draw():
        width, height = 160, 120
        kept_width, kept_height = min(width, height * ratio), min(height, width / ratio)
        x, y = (width - kept_width) / 2, (height - kept_height) / 2
        inside = rect(x + 1, y + 1, kept_width - 2, kept_height - 2, "none", stroke=TEAL, stroke_width=2)
        scene = photo("beach_walk", 0, 0, width, height)
        veil = rect(0, 0, width, height, PAPER, opacity=0.72)
        return scene + veil + clipped(rect(x, y, kept_width, kept_height, "#000"), scene) + inside

    return draw


PICTURES = {
    "Html/team": (740, 168, service_team),
    "KeyAccount/INFO_TOP": (150, 260, behind_the_counter),
    "KeyAccount/INFO_BOTTOM": (150, 44, lambda: group(logo(), x=6, y=6, scale=0.82)),
    "Html/AspectRatio/FULL": (160, 120, cut_to(4 / 3)),
    "Html/AspectRatio/2TO3": (160, 120, cut_to(3 / 2)),
    "Html/AspectRatio/9TO16": (160, 120, cut_to(16 / 9)),
    "Html/AspectRatio/1TO1": (160, 120, cut_to(1)),
}

# As wide as a large screen, and therefore a JPEG: name, drawing and how many pixels for a unit.
START_PAGE = ("Html/StartPage/table.jpg", (600, 250, table_by_the_window), 3.6)
