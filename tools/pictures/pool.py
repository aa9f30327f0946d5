"""What the windows show in which photos are picked: the check mark, the empty pool, and the signs of their views."""

from colours import *
from icons import accent, box, icons, stroke
from prints import print_
from svg import *


def check_mark():
    """Lies on photos of any colour."""
    return (
        circle(12, 12.6, 11, INK, opacity=0.25)
        + circle(12, 12, 10, TEAL, stroke=CARD, stroke_width=1.8)
        + path("M7.4 12.3L10.7 15.5L16.7 8.9", stroke=CARD, stroke_width=2.2, stroke_linecap="round", stroke_linejoin="round")
    )


def empty_pool():
    """Three prints that wait to be taken in."""
    return (
        ellipse(100, 82, 88, 64, MIST)
        + print_(60, 80, 22, 16, "alps", turned=-13.0, upright=True)
        + print_(138, 72, 24, 17, "birthday", turned=10.0)
        + print_(98, 92, 27, 19, "sailing", turned=-3.0)
        + circle(146, 120, 17, TEAL, stroke=CARD, stroke_width=3)
        + path("M138.5 120h15M146 112.5v15", stroke=CARD, stroke_width=3, stroke_linecap="round")
    )


VIEWS = {
    "view-tiles": "".join(box(x, y, 6.5, 6.5, radius=1.2) for x in (3.75, 13.75) for y in (3.75, 13.75)),
    "view-details": stroke("M9.5 6H20.25M9.5 12H20.25M9.5 18H20.25")
    + "".join(accent(f"M3.75 {y}h2.5v2.5h-2.5Z") for y in (4.75, 10.75, 16.75)),
}

PICTURES = {
    "KeyAccount/POOL00002": (24, 24, check_mark),
    "KeyAccount/POOL_EMPTY": (200, 152, empty_pool),
    **icons(VIEWS),
}
