"""Cards as the customer has chosen them: the pile grows with the order, and mother-of-pearl shimmers."""

from cards import card, pile
from photos import photo
from stages import *

PEARL = ("#d9cdea", "#fbe3dc", "#cfeae6", "#f9efcf", "#d5dcf2")


def _star(x, y, size):
    side = size * 0.16
    points = [(0, -size), (side, -side), (size, 0), (side, side), (0, size), (-side, side), (-size, 0), (-side, -side)]
    return circle(x, y, size * 1.1, radial((0, "#ffffff", 0.8), (1, "#ffffff", 0))) + polygon(
        [(x + dx, y + dy) for dx, dy in points], "#ffffff"
    )


def _shimmer(x, y, width, height):
    streak = [(x + width * at, y + height * down) for at, down in ((0.45, 0), (0.62, 0), (0.28, 1), (0.11, 1))]
    return (
        rect(x, y, width, height, linear(*PEARL, angle=35), opacity=0.2)
        + clipped(rect(x, y, width, height, "#000"), blurred(2, polygon(streak, "#ffffff"), opacity=0.6))
        + _star(x + width * 0.86, y + height * 0.1, 4.2)
        + _star(x + width * 0.1, y + height * 0.74, 2.8)
    )


def order(scene, words, width, height, count, shimmering):
    def draw():
        x, foot = 66 - width / 2, 79
        ground = wall(colour="#dde8e8" if shimmering else "#f2e2d2") + window_light(at=0.35, strength=0.5)
        table = rect(-1, 73, 226, 16, linear(lighter(OAK, 0.2), darker(OAK, 0.05))) + rect(
            -1, 73, 226, 0.7, SNOW, opacity=0.6
        )
        if words:
            front = card(x, foot - height, width, height, scene, words)
        else:
            front = shadow(x, foot - height, width, height, 3.5) + rect(x, foot - height, width, height, "#fffefa")
            front += photo(scene, x + 2.4, foot - height + 2.4, width - 4.8, height - 4.8)
        if shimmering:
            front += _shimmer(x, foot - height, width, height)
        number_ = text(207, 69, f"{count}", 15, DEEP, "Quicksand", text_anchor="middle", font_weight="bold")
        cards = pile(124, 83, 58 if words else 64, round(count * 0.62), scene, 1.15, (0.34, -0.26))
        return ground + table + front + cards + number_

    return draw


_FRONTS = {
    "CRD000001": ("wedding", "Wir heiraten", 50, 70),
    "CRD000002": ("birthday", "Feier mit uns!", 68, 68),
    "CRD000003": ("sailing", "", 92, 64),
}
ARTICLES = {
    f"{article}_{count}_{surface}": order(*front, count, surface == "PER")
    for article, front in _FRONTS.items()
    for count in (10, 25, 50)
    for surface in ("MAT", "PER")
}
