"""The files of all cliparts, and those that are words or stationery."""

import cliparts_feasts
import cliparts_outdoors
from colours import *
from motifs import *
from output import as_cut_out, as_jpeg, as_png
from svg import *

PIXELS = 1100  # raises no warning at the size in which the editor puts a clipart on the largest page


def _lettering(words, colour, above="", below="", accent=CORAL):
    def small(line_, y):
        return text(0, y, line_, 12, accent, "Quicksand", text_anchor="middle", font_weight="bold", letter_spacing=3.2)

    return lambda: (small(above, -50) if above else "") + text(
        0, 0, words, min(56, 820 / len(words)), colour, "Dancing Script", text_anchor="middle", font_weight="bold") + (small(below, 28) if below else "")


def _tape(colour, pattern):
    def draw():
        teeth = [(100 + index % 2 * 4, -22 + index * 5.5) for index in range(9)]
        strip = polygon(teeth + [(-x, -y) for x, y in teeth], colour)
        return group(strip, clipped(strip, *map(pattern, range(-120, 121, 20))), opacity=0.88)

    return draw


def _label():
    shape = "M-88 -44H88A12 12 0 0 0 100 -32V32A12 12 0 0 0 88 44H-88A12 12 0 0 0 -100 32V-32A12 12 0 0 0 -88 -44Z"
    return path(shape, CREAM, stroke=SAND, stroke_width=1) + path(shape, stroke=OAK, stroke_width=1.1, transform="scale(0.94 0.87)")


def _rule():
    half = stroke("M36 0H110", "#cfa85c", 1.3) + sprig(9, 0, 32, "#cfa85c", 0, 3)
    return half + group(half, mirrored=True) + heart(0, 0, 11, "#cfa85c")


CUT_OUT = cliparts_feasts.CLIPARTS | cliparts_outdoors.CLIPARTS | {
    "wir-heiraten": _lettering("Wir heiraten", DEEP),
    "hallo-welt": _lettering("Hallo Welt!", DEEP, below="ICH BIN DA"),
    "alles-gute": _lettering("Alles Gute", BRICK, below="ZUM GEBURTSTAG", accent=TEAL),
    "einladung": _lettering("Einladung", DEEP, above="FEIER MIT UNS", accent=BRICK),
    "danke": _lettering("Danke", PLUM, above="VON HERZEN", accent=BRICK),
    "frohe-weihnachten": _lettering("Frohe Weihnachten", "#f0c672"),
    "gruesse": _lettering("Sonnige Grüße", DEEP),
    "guten-morgen": _lettering("Guten Morgen", BRICK),
    "klebeband-gruen": _tape(LAGOON, lambda x: stroke(f"M{x} 30l30 -60", ICE, 6)),
    "klebeband-rose": _tape(ROSE, lambda x: circle(x, -11, 3, CREAM) + circle(x + 10, 0, 3, CREAM) + circle(x, 11, 3, CREAM)),
    "etikett": _label,
    "zierlinie": _rule,
}

FILES = {
    f"portal/Cliparts/{name}": make for name, make in {
        **{f"{name}.png": as_cut_out(draw, PIXELS) for name, draw in CUT_OUT.items()},
        "kranz.png": as_png(200, 200, cliparts_outdoors.wreath, 6),
        "wimpel.png": as_png(300, 60, cliparts_feasts.bunting, 5),
        "tannengirlande.png": as_png(300, 68, cliparts_feasts.fir_garland, 5),
        # It fades out through a mask of its own.
        "lichtschein.png": as_png(100, 100, lambda: circle(50, 50, 50, radial("#fffdf0", SUN)), PIXELS / 100),
        "lichtschein.mas.jpg": as_jpeg(100, 100, lambda: rect(0, 0, 100, 100, radial((0.3, "#ffffff"), (1, "#000000"))), 4),
    }.items()}
