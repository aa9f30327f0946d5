"""Masks of photo boxes: the photo shows where they are white. They measure 100 units and are stretched with the box."""

from random import Random

from motifs import *
from output import converted, rendered
from svg import *

WHITE, BLACK = "#ffffff", "#000000"


def _along_edges(inset, count, radius, colour):
    places = [inset + (100 - 2 * inset) * index / count for index in range(count + 1)]
    return "".join(circle(x, y, radius, colour) for at in places
                   for x, y in ((at, inset), (at, 100 - inset), (inset, at), (100 - inset, at)))


def _brush():
    chance = Random(2)
    bristles = "".join(
        stroke(f"M{chance.uniform(4, 15):.1f} {y + 2}Q50 {y - 1} {chance.uniform(85, 96):.1f} {y - 2}", WHITE,
               chance.uniform(2.2, 4.4)) for y in range(8, 94, 2))
    return frayed(0.3, 2.2, bristles)


MASKS = {
    "kreis": lambda: circle(50, 50, 49.8, WHITE),
    "abgerundet": lambda: rect(0, 0, 100, 100, WHITE, radius=9),
    "bogen": lambda: path("M0 100V40A50 40 0 0 1 100 40V100Z", WHITE),
    "herz": lambda: heart(50, 50, 99, WHITE),
    "stern": lambda: star(50, 54, 103, WHITE, waist=0.58),
    "sechseck": lambda: group(polygon([on_circle(50, turn) for turn in range(0, 360, 60)], WHITE), x=50, y=50),
    "bluete": lambda: group(circle(0, 0, 42, WHITE), turned_copies(14, circle(0, -39.5, 10.2, WHITE)), x=50, y=50),
    "kiesel": lambda: path(curve([(52, 3), (90, 18), (97, 58), (72, 93), (28, 94), (3, 60), (14, 20)], closed=True), WHITE),
    "blatt": lambda: path("M0 0H62A38 38 0 0 1 100 38V100H38A38 38 0 0 1 0 62Z", WHITE),
    "weich": lambda: blurred(2.6, rect(7, 7, 86, 86, WHITE)),
    "vignette": lambda: circle(50, 50, 50, radial((0.68, WHITE), (0.84, "#909090"), (1, BLACK))),
    "briefmarke": lambda: rect(0, 0, 100, 100, WHITE) + _along_edges(0, 14, 2.2, BLACK),
    "wellenrand": lambda: rect(4, 4, 92, 92, WHITE) + _along_edges(4.4, 12, 4.3, WHITE),
    "gerissen": lambda: frayed(0.09, 6, rect(3.5, 3.5, 93, 93, WHITE)),
    "pinsel": _brush,
    "fenster": lambda: "".join(rect(x, y, 49, 49, WHITE, radius=2) for x in (0, 51) for y in (0, 51)),
}


def _file(draw):
    return lambda: converted(rendered(document(100, 100, rect(0, 0, 100, 100, BLACK), draw()), 14),
                             "-alpha", "off", "-colorspace", "Gray", "-depth", "8", "-strip", "png:-")


FILES = {f"portal/Masks/maske-{name}.png": _file(draw) for name, draw in MASKS.items()}
