"""Loose prints, and the papers to choose from."""

from random import Random

from photos import photo
from stages import *

CENTIMETRE = 3.4


def print_(x, y, long, short, scene, turned=0.0, upright=False):
    """`x`, `y` is the middle; the sides are in centimetres."""
    width, height = (short, long) if upright else (long, short)
    width, height = width * CENTIMETRE, height * CENTIMETRE
    border = 1.3
    return group(
        shadow(-width / 2, -height / 2, width, height, 2.6, opacity=0.4),
        rect(-width / 2, -height / 2, width, height, "#fffefa"),
        photo(scene, border - width / 2, border - height / 2, width - 2 * border, height - 2 * border),
        x=x,
        y=y,
        turned=turned,
    )


def paper(shining):
    """The same photo on both papers: one mirrors the window, the other has a fine grain."""

    def draw():
        chance = Random(1)
        surface = (
            "".join(
                polygon(
                    [(40 + i * 24, -8), (59 + i * 24, -8), (27 + i * 24, 80), (8 + i * 24, 80)], "#ffffff", opacity=0.42
                )
                for i in (0, 1)
            )
            if shining
            else "".join(
                circle(
                    chance.uniform(0, 96), chance.uniform(0, 68), 0.3, "#ffffff" if i % 2 else "#47635f", opacity=0.22
                )
                for i in range(2600)
            )
        )
        sheet = group(
            shadow(0, 0, 96, 68, 4),
            rect(0, 0, 96, 68, "#fffefa"),
            photo("sailing", 3, 3, 90, 62, gloss=shining),
            clipped(rect(0, 0, 96, 68, "#000"), blurred(0.8, surface) if shining else surface),
            x=12,
            y=11,
            turned=-4,
        )
        return clipped(
            rect(0, 0, 120, 88, "#000", radius=5), cloth(120, 88, "#d9e7e1" if shining else "#f2dfd0", 3), sheet
        )

    return draw


CHOICES = {
    f"{product}_SURFACE_{surface}": (120, 88, paper(surface == "GLO"))
    for product in ("ALB", "PRP")
    for surface in ("MAT", "GLO")
} | {"CAL_SURFACE_GLO": (120, 88, paper(True))}
