"""Loose prints on a table. All sizes share one scale, beside the same pencil."""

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


def pencil(x, y, turned):
    """Nearly 18 centimetres, like any other."""
    return group(
        blurred(1, rect(1, 2, 56, 3, INK), opacity=0.35),
        rect(0, -1.5, 50, 3, linear(lighter(TEAL, 0.25), TEAL, DEEP)),
        rect(-4, -1.5, 4, 3, ROSE, radius=1),
        rect(-0.5, -1.5, 2, 3, "#d8d3c6"),
        polygon([(50, -1.5), (57, 0), (50, 1.5)], SAND),
        polygon([(55, -0.5), (57, 0), (55, 0.5)], INK),
        x=x,
        y=y,
        turned=turned,
    )


def small():
    scenes = ("old_town", "tulips", "camping", "father", "dunes", "best_friend", "swing", "laughing_girl")
    places = (
        (24, 28, -14),
        (50, 62, 9),
        (86, 24, 5),
        (113, 62, -7),
        (150, 25, 11),
        (183, 60, -10),
        (78, 48, -4),
        (146, 48, 3),
    )
    return (
        oak_table(seed=3)
        + window_light(at=0.3)
        + "".join(print_(x, y, 13, 9, scene, turned) for scene, (x, y, turned) in zip(scenes, places))
        + pencil(166, 80, -4)
    )


def album():
    return (
        cloth(colour="#d9e7e1", seed=8)
        + window_light(at=0.3, strength=0.5)
        + print_(34, 34, 15, 10, "holiday_bus", -10)
        + print_(60, 56, 15, 10, "beach_walk", 6)
        + print_(112, 32, 15, 10, "friends", -4)
        + print_(190, 38, 15, 10, "forest", 7, True)
        + print_(146, 54, 15, 10, "grandparents", 5)
        + pencil(84, 82, -3)
    )


def for_frames():
    return (
        cloth(colour="#f3dfd0", seed=5)
        + window_light(at=0.3, strength=0.4)
        + print_(44, 45, 18, 13, "lavender", -9)
        + print_(186, 42, 18, 13, "rain_boots", 8, True)
        + print_(100, 42, 18, 13, "baby", 4)
        + print_(144, 48, 18, 13, "window_cat", -6, True)
        + pencil(12, 83, -4)
    )


def large():
    return (
        oak_table(tone="#b98a62", seed=7)
        + window_light(at=0.3)
        + print_(62, 44, 30, 20, "air_show", -4)
        + print_(158, 44, 30, 20, "alps", 3)
        + pencil(86, 83, -5)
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


ARTICLES = {"PHO000001": small, "PHO000002": album, "PHO000003": for_frames, "PHO000004": large}
CHOICES = {
    f"{product}_SURFACE_{surface}": (120, 88, paper(surface == "GLO"))
    for product in ("ALB", "PRP")
    for surface in ("MAT", "GLO")
}
