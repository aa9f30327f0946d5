"""Posters and canvases where they are to hang. Within a family, all sizes share one scale."""

from photos import photo
from stages import *
from things import plant


def poster(x, y, width, height, scene, clip=SLATE):
    """Photo paper, held by two wooden strips."""
    strips = "".join(
        rect(x - 1, y + at, width + 2, 2, linear(lighter(OAK, 0.25), WALNUT), radius=0.5) for at in (-1, height - 1)
    )
    return (
        shadow(x, y, width, height, 3)
        + rect(x, y, width, height, "#fffefa")
        + photo(scene, x, y, width, height)
        + strips
        + path(
            f"M{x + width * .25:.2f} {y - 1:.2f}L{x + width / 2:.2f} {y - 6:.2f}L{x + width * .75:.2f} {y - 1:.2f}",
            stroke=clip,
            stroke_width=0.4,
        )
        + circle(x + width / 2, y - 6, 0.7, clip)
    )


def canvas(x, y, width, height, scene, deep=3.2):
    """The photo runs on over the edges of the wooden frame."""
    side = [
        (x + width, y),
        (x + width + deep, y + deep * 0.7),
        (x + width + deep, y + height + deep * 0.7),
        (x + deep, y + height + deep * 0.7),
        (x, y + height),
        (x + width, y + height),
    ]
    return (
        shadow(x, y, width + deep, height + deep, 4.5, opacity=0.42)
        + clipped(
            polygon(side, "#000"),
            photo(scene, x, y, width + deep, height + deep),
            polygon(side, "#17262a", opacity=0.3),
        )
        + photo(scene, x, y, width, height)
        + path(f"M{x:.2f} {y + height:.2f}V{y:.2f}H{x + width:.2f}", stroke="#ffffff", stroke_width=0.4, opacity=0.6)
    )


def shelf(y, colour=OAK):
    return blurred(1.5, rect(-4, y + 4, 232, 4, INK), opacity=0.25) + rect(
        -2, y, 228, 4.5, linear(lighter(colour, 0.2), darker(colour, 0.15))
    )


def spines(x, foot, tones, size=28):
    """Some books on the shelf."""
    return "".join(
        rect(
            x + i * 5.2,
            foot - size * high,
            4.8,
            size * high,
            linear(lighter(tone, 0.18), tone, darker(tone, 0.15), angle=0),
            radius=0.4,
        )
        + rect(x + i * 5.2 + 0.8, foot - size * high * 0.8, 3.2, 1, CREAM, opacity=0.7)
        for i, (tone, high) in enumerate(zip(tones, (1, 0.86, 0.95, 0.78, 1.04, 0.9)))
    )


# Posters: nine tenths of a pixel for a centimetre ---------------------------------------------------------------


def small_posters():
    return (
        wall(colour="#f1e0cd")
        + window_light(at=0.4, strength=0.45)
        + poster(66, 10, 27, 40.5, "tulips")
        + poster(100, 10, 27, 40.5, "window_cat")
        + poster(134, 10, 27, 40.5, "best_friend")
        + sideboard(42, 100, 142)
        + lamp(56, 66, 36)
        + vase(172, 66, 33, SEA)
        + spines(100, 65, (TEAL, CORAL, HONEY, SNOW), 11)
    )


def middle_posters():
    return (
        wall(colour="#cfe2dd")
        + window_light(at=0.2, strength=0.4)
        + poster(54, 11, 36, 54, "lavender")
        + poster(98, 11, 36, 54, "air_show")
        + armchair(146, 98, 54, CORAL)
        + plant(22, 96, 70, SNOW, FIR)
        + lamp(212, 100, 88)
    )


def large_posters():
    return (
        wall(colour="#eadfce")
        + window_light(at=0.15, strength=0.5)
        + poster(140, 9, 45, 67.5, "forest")
        + poster(88, 9, 45, 67.5, "alps")
        + sofa(-62, 104, 144, TEAL)
        + plant(205, 98, 66, BRICK, MOSS)
    )


def posters_across(width, scenes, colour, furniture):
    """Side by side, in the middle of the wall."""

    def draw():
        left = 112 - (len(scenes) * (width + 8) - 8) / 2
        hung = "".join(poster(left + i * (width + 8), 11, width, width / 1.5, scene) for i, scene in enumerate(scenes))
        return wall(colour=colour) + window_light(at=0.25, strength=0.45) + hung + furniture

    return draw


# Canvases --------------------------------------------------------------------------------------------------------


def on_shelf(width, height, scene):
    """The smallest stands between the books."""

    def draw():
        x = 112 - width / 2
        return (
            wall(colour="#d5e5e0" if width > height else "#f2ddcd")
            + window_light(at=0.35, strength=0.45)
            + shelf(74)
            + spines(38, 74, (BRICK, CREAM, TEAL, HONEY, SEA), 40)
            + canvas(x, 74 - height - 2.2, width, height, scene)
            + (plant(176, 74, 42, SNOW) if width > height else vase(172, 74, 40, TEAL))
            + spines(194, 74, (PLUM, SAND, SEA), 34)
        )

    return draw


def above_sideboard(width, height, scene):
    def draw():
        upright = height > width
        return (
            wall(colour="#efe0cf" if not upright else "#d3e3df")
            + window_light(at=0.25, strength=0.45)
            + canvas(112 - width / 2, 7, width, height, scene)
            + (
                sideboard(36, 102, 152, "#c99e70") + vase(54, 65, 40, TEAL) + lamp(172, 66, 38)
                if not upright
                else armchair(18, 96, 56, HONEY) + plant(184, 96, 74, BRICK, FIR)
            )
        )

    return draw


def above_sofa(width, height, scene):
    def draw():
        upright = height > width
        return (
            wall(colour="#dfe9e4" if not upright else "#f0dfd0")
            + window_light(at=0.2, strength=0.5)
            + canvas(112 - width / 2 + (30 if upright else 0), 5, width, height, scene, 4)
            + (sofa(26, 110, 172, CORAL, (CREAM, TEAL)) if not upright else sofa(-70, 104, 168, SEA))
            + (plant(14, 100, 60, SNOW) + lamp(210, 104, 92) if not upright else plant(200, 98, 62, SNOW, MOSS))
        )

    return draw


ARTICLES = {
    "PRP000001": posters_across(
        40.5, ("sailing", "friends", "dunes"), "#d5e5e0", sideboard(42, 98, 142) + vase(56, 61, 20, CORAL) + plant(204, 96, 58)
    ),
    "PRP000002": small_posters,
    "PRP000003": posters_across(
        54, ("holiday_bus", "camping"), "#f1e0cd", sofa(40, 104, 144, SEA) + lamp(206, 100, 84) + plant(18, 96, 62, SNOW, MOSS)
    ),
    "PRP000004": middle_posters,
    "PRP000005": posters_across(
        67.5, ("lavender",), "#dfe9e4", armchair(14, 98, 56, HONEY) + sideboard(78, 104, 130) + vase(180, 71, 40, TEAL)
    ),
    "PRP000006": large_posters,
    "LIN000001": on_shelf(52, 35, "dunes"),
    "LIN000002": above_sideboard(72, 48, "old_town"),
    "LIN000003": above_sofa(84, 56, "beach_walk"),
    "LIN000004": on_shelf(35, 52, "winter_kid"),
    "LIN000005": above_sideboard(48, 72, "swing"),
    "LIN000006": above_sofa(51, 77, "air_show"),
}
