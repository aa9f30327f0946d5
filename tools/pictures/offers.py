"""Boxes for photo books, and the signs of the feedback."""

from books import closed_book
from output import as_jpeg
from stages import *
from things import cup, twig

MATERIALS = {"BOX000001": ("#cdb08a", 0), "BOX000002": (TEAL, 0), "BOX000003": (WALNUT, 7)}  # colour, lines of grain


def box(article, x, y, size, label="Sommer", turned=0.0):
    """Closed, from above and a little from the left, so that the label on its back shows."""
    colour, grain = MATERIALS[article]
    back = size * 0.17
    lid = rect(back, 0, size, size, linear(lighter(colour, 0.16), colour, angle=50), radius=size * 0.015)
    lid += "".join(
        line([(back + size * (i + 0.7) / (grain + 0.4) + size * 0.012 * (-1) ** (i + j), size * j / 4) for j in range(5)],
             darker(colour, 0.4), size * 0.006, opacity=0.5)
        for i in range(grain))
    lid += rect(back + size * 0.07, size * 0.07, size * 0.86, size * 0.86, "none", stroke=lighter(colour, 0.45),
                stroke_width=size * 0.008)
    lid += twig(back + size * 0.42, size * 0.72, size * 0.46, lighter(colour, 0.6), turned=20)
    side = polygon([(0, size * 0.04), (back + 0.2, 0), (back + 0.2, size), (0, size * 1.04)], darker(colour, 0.25))
    side += group(
        rect(-size * 0.3, -back * 0.32, size * 0.6, back * 0.64, "#fffdf7", radius=size * 0.01),
        text(0, back * 0.17, label, back * 0.52, DEEP, "Dancing Script", text_anchor="middle", font_weight="bold"),
        x=back / 2, y=size * 0.52, turned=-90)
    return group(shadow(0, size * 0.02, size + back, size, size * 0.1), side, lid, x=x, y=y, turned=turned)


def sample(article):
    """112 units square."""
    thing = box(article, 12, 20, 74, turned=-4) if article in MATERIALS else group(
        closed_book(0, 0, 52, 52, "beach_walk", "Sommer"), x=17, y=20, turned=-4, scale=1.4)
    return cloth(112, 112) + thing


def teaser():
    """As wide as the window of the offers, in quarters of its pixels."""
    return (
        cloth(258, 88, "#efe4d3")
        + window_light(258, 88, at=0.45, strength=0.4)
        + text(8, 33, "Gut aufgehoben", 11.5, NIGHT, "Caladea", font_weight="bold")
        + text(8, 43, "Eine Box schützt Ihr Fotobuch vor Licht und", 4.1, INK, "Open Sans")
        + text(8, 49, "Staub. Auf ihrem Rücken steht, was Sie möchten.", 4.1, INK, "Open Sans")
        + twig(62, 76, 36, MOSS, turned=-12)
        + box("BOX000003", 192, 5, 50, "Unser Jahr", 7)
        + box("BOX000002", 111, 16, 56, "Unser Sommer", -6)
        + closed_book(166, 31, 48, 48, "beach_walk", "Unser Sommer", 5)
        + cup(240, 74, 19)
    )


def feedback():
    """For the strip above the window; 24 x 24."""
    bubble = "M5.5 3.5h13a3 3 0 0 1 3 3v7.5a3 3 0 0 1 -3 3h-7l-4.5 4v-4h-1.5a3 3 0 0 1 -3 -3v-7.5a3 3 0 0 1 3 -3z"
    return path(bubble, "#ffffff", stroke=DEEP, stroke_width=2.2, stroke_linejoin="round") + path(
        "M7.5 8.3h9M7.5 12.2h6", stroke=TEAL, stroke_width=1.9, stroke_linecap="round")


def camera():
    body = "M4.5 6.5h2.7l1.8 -2.7h6l1.8 2.7h2.7a2.5 2.5 0 0 1 2.5 2.5v8.5a2.5 2.5 0 0 1 -2.5 2.5h-15"
    body += "a2.5 2.5 0 0 1 -2.5 -2.5v-8.5a2.5 2.5 0 0 1 2.5 -2.5z"
    return path(body, "#ffffff", stroke=DEEP, stroke_width=2.2, stroke_linejoin="round") + circle(
        12, 12.8, 3.5, "none", stroke=TEAL, stroke_width=2)


def image_file():
    return (
        rect(1, 1.5, 19, 16, ICE, radius=2, stroke=DEEP, stroke_width=1.4)
        + polygon([(3, 15.5), (8, 8.5), (12, 13), (14.5, 11), (18, 15.5)], TEAL)
        + circle(15, 6, 1.7, HONEY)
    )


PICTURES = {f"Articles/{id}": (112, 112, lambda id=id: sample(id)) for id in MATERIALS}
PICTURES["Icons/IMAGE"] = (21, 19, image_file)
FILES = {
    f"portal/Articles/{id}_DLG.jpg": as_jpeg(112, 112, lambda id=id: sample(id), 1.5)
    for id in ("BOX000000", *MATERIALS)
}
FILES["portal/Articles/BOX_TEASER.jpg"] = as_jpeg(258, 88, teaser, 8, quality=82)
