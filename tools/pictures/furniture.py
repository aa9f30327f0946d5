"""Hints and fixed pictures on the pages of articles, and the cup of its preview. Lengths are in millimetres."""

from colours import *
from motifs import stroke
from output import as_png
from photos import photo
from stages import shadow
from svg import *

CUT = 3
PRINT_DENSITY = 6.4  # pixels for a millimetre that raise no quality warning


def _words(x, y, words, size, colour=QUIET, **style):
    return text(x, y, words, size, colour, "Open Sans", text_anchor="middle", **style)


def drop_hint():
    """Pages make it a fifth as high as they are."""

    def print_(scene, x, turned):
        return group(shadow(-23, -17, 46, 34, 2), rect(-23, -17, 46, 34, CARD), photo(scene, -21, -15, 42, 30, False),
                     x=x, y=37, turned=turned)

    pointer = path("M0 0V17L4.4 13L7.4 19.6L10.4 18.2L7.4 11.8H13Z", INK, stroke=CARD, stroke_width=1.2, stroke_linejoin="round")
    return (rect(1, 1, 178, 98, "#f6faf9", radius=9, stroke=LAGOON, stroke_width=1.2, stroke_dasharray="5 4")
            + print_("dunes", 72, -8) + print_("laughing_girl", 106, 6) + group(pointer, x=122, y=44)
            + _words(90, 84, "Fotos hierher ziehen", 13.5, DEEP, font_weight="600"))


def inside_of_cover():
    hatching = stroke("".join(f"M{x} 0l-216 216" for x in range(0, 440, 8)), "#e9e5dc", 0.5)
    return (rect(0, 0, 213, 216, "#f3f0e9") + hatching + rect(42, 91, 129, 34, "#f3f0e9", radius=4)
            + _words(106.5, 106, "Innenseite des Umschlags", 8, font_weight="600") + _words(106.5, 117, "Sie bleibt unbedruckt.", 6.5))


def binding(width, hangs):
    def draw():
        count = int((width - 24) / 2 / 8.5)
        places = [width / 2 + side * (index + 0.5) * 8.5 for index in range(int(hangs), count) for side in (-1, 1)]
        loops = "".join(rect(x - 2, 7, 4, 4, "#5d6669", radius=0.6) + stroke(f"M{x - 0.8} 9V1M{x + 0.8} 9V1", "#b9c0c0", 0.8) for x in places)
        return loops + (path(f"M{width / 2 - 7} {CUT}a7 7 0 0 0 14 0Z", "#d9dcd9") if hangs else "")

    return draw


def address_lines():
    """The right half of a postcard's back."""
    lines = "M2 12V99" + "".join(f"M9 {y}H66" for y in (58, 69, 80, 91))
    return stroke(lines, "#a9aeac", 0.25) + rect(46, 11, 20, 24, "none", stroke="#a9aeac", stroke_width=0.25, stroke_dasharray="1 1")


def canvas_corner():
    """A canvas from the side, with its edge in colour."""
    return (rect(3, 3, 34, 34, CARD, radius=5, opacity=0.92) + polygon([(9, 11), (26, 11), (26, 25), (9, 25)], SKY)
            + polygon([(9, 25), (15, 17), (19, 22), (22, 19), (26, 25)], SEA)
            + polygon([(26, 11), (31, 15), (31, 29), (14, 29), (9, 25), (26, 25)], CORAL) + stroke("M26 25l5 4", CARD, 0.5))


def puzzle_lines(width, height, size):
    """The cuts between the pieces, as path commands."""

    def edge(x, y, is_upright, side):
        points = [(0.4, 0), (0.44, -0.02), (0.38, 0.12), (0.3, 0.3), (0.7, 0.3), (0.62, 0.12), (0.56, -0.02), (0.6, 0), (1, 0)]
        placed_ = [(x + size * b * side, y + size * a) if is_upright else (x + size * a, y + size * b * side) for a, b in points]
        return f"M{x:.2f} {y:.2f}" + "".join("C" + " ".join(f"{a:.2f} {b:.2f}" for a, b in placed_[at:at + 3]) for at in (0, 3, 6))

    columns, rows = round(width / size), round(height / size)
    return "".join(edge(column * size, row * size, is_upright, (-1) ** (column + row + is_upright))
                   for column in range(columns) for row in range(rows) for is_upright in (False, True)
                   if (column if is_upright else row))


def _puzzle(width, height):
    cuts = puzzle_lines(width, height, 25)
    return group(stroke(cuts, "#ffffff", 0.4, opacity=0.45), x=0.3, y=0.3) + stroke(cuts, INK, 0.35, opacity=0.4)


def _rounded(radius):
    def draw(width, height):
        r = radius
        outline = (f"M{r} 0H{width - r}a{r} {r} 0 0 1 {r} {r}V{height - r}a{r} {r} 0 0 1 {-r} {r}H{r}a{r} {r} 0 0 1 {-r} {-r}"
                   f"V{r}a{r} {r} 0 0 1 {r} {-r}Z")
        return path(f"M0 0H{width}V{height}H0Z{outline}", CARD, fill_rule="evenodd") + stroke(outline, "#b9b5aa", 0.4)

    return draw


def _visuals(id, width, height, draw):
    """The editor shows the page with what is cut off, the preview without."""
    yield f"GIF/{id}_VISUAL", as_png(width + 2 * CUT, height + 2 * CUT, lambda: group(draw(width, height), x=CUT, y=CUT), PRINT_DENSITY)
    yield f"GIF/{id}_PREVIEW", as_png(width, height, lambda: draw(width, height), PRINT_DENSITY)


# The cup, in pixels: the catalogue lets the page slide behind the 120 by 140 of its body, which begin at 90, 10.

CUP_BODY = "M0 4V128Q0 139 14 139H106Q120 139 120 128V4Z"
CUP_LIGHT = linear((0, INK, 0.3), (0.1, INK, 0.06), (0.22, "#ffffff", 0.3), (0.34, "#ffffff", 0), (0.8, INK, 0.05), (1, INK, 0.34), angle=0)


def _cup_body():
    return (path(CUP_BODY, "#fdfdfb") + path(CUP_BODY, CUP_LIGHT)
            + ellipse(60, 4.5, 59.5, 4, linear("#cfd3d0", "#f4f5f2", angle=0), stroke="#c4c9c6", stroke_width=1))


def _cup(side):
    handle = "M56 34C112 18 114 112 56 106"
    handle = stroke(handle, "#c9cdca", 15) + stroke(handle, "#f4f5f2", 12)
    return lambda: (rect(0, 0, 300, 160, CARD) + blurred(2.5, ellipse(150, 149, 74, 4, INK), opacity=0.25)
                    + (group(handle, x=150, y=10, mirrored=side < 0) if side else "") + group(_cup_body(), x=90, y=10))


def _cup_mask(side):
    """The cup once more, as wide as the page, with a window where it is printed."""
    window = f"M{10 if side < 0 else 0} 14Q60 20 {110 if side > 0 else 120} 14V126Q60 134 {10 if side < 0 else 0} 126Z"
    around = path(f"M0 0H120V140H0Z{window}", "#000", clip_rule="evenodd")
    return lambda: group(clipped(around, group(_cup(side)(), x=-90, y=-10)),
                         clipped(path(window, "#000"), path(CUP_BODY, CUP_LIGHT)), x=80 + 80 * side)


def _files():
    yield "DRAGDROPHINT_EDITOR", as_png(180, 100, drop_hint, 7)
    yield "DPB/INSIDE", as_png(213, 216, inside_of_cover, PRINT_DENSITY)
    for id, width, hangs in (("CAL000001", 216, True), ("CAL000002", 426, True), ("CAL000003", 216, False)):
        yield f"CAL/{id}_BINDING", as_png(width, 14, binding(width, hangs), PRINT_DENSITY)
    yield "CRD/ADDRESSLINES", as_png(77, 111, address_lines, 12)
    yield "LIN/BORDER", as_png(40, 40, canvas_corner, PRINT_DENSITY)
    yield "LIN/BOTTOMLEFTDEFAULT", as_png(40, 40, lambda: rect(0, 0, 40, 40, SNOW), PRINT_DENSITY)
    yield from _visuals("GIF000002", 300, 200, _puzzle)
    yield from _visuals("GIF000004", 230, 150, _rounded(12))
    yield from _visuals("GIF000005", 100, 100, _rounded(9))
    for name, side in (("LEFT", -1), ("MIDDLE", 0), ("RIGHT", 1)):
        yield f"GIF/CUP_{name}", as_png(300, 160, _cup(side), 1)
        yield f"GIF/CUP_{name}_MASK", as_png(280, 140, _cup_mask(side), 1)


FILES = {f"portal/KeyAccount/{name}.png": make for name, make in _files()}
