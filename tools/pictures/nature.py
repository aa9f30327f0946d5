"""Sky, land, water and what grows there. Lengths are in the units of a photo, whose shorter side measures 100."""

from random import Random

from colours import *
from svg import *


def sky(width, height, *colours):
    return rect(-1, -1, width + 2, height + 2, linear(*colours))


def sun(x, y, radius, colour=SUN, glow=5):
    halo = radial((0, colour, 0.85), (0.25, colour, 0.45), (1, colour, 0))
    return circle(x, y, radius * glow, halo) + circle(
        x, y, radius, radial("#fffdf2", (0.7, lighter(colour, 0.6)), colour)
    )


def cloud(x, y, size, colour=SNOW, shade=None, opacity=0.9):
    """Flat below, heaped above."""
    puffs = [(-0.55, 0.05, 0.2), (-0.28, -0.1, 0.28), (0.1, -0.18, 0.36), (0.42, -0.02, 0.26), (0.66, 0.07, 0.16)]
    fill = linear(colour, (0.6, colour), shade or mix(colour, SKY, 0.4))
    return clipped(
        rect(x - size, y - size, 2 * size, 1.18 * size, "#000"),
        group(*(circle(x + dx * size, y + dy * size, r * size, fill) for dx, dy, r in puffs), opacity=opacity),
    )


def ridge(width, height, top, rise, fill, seed, bumps=5):
    """Rolling land from edge to edge, down to the bottom of the photo."""
    chance = Random(seed)
    step = width / bumps
    points = [
        ((i - 0.5) * step + chance.uniform(-0.2, 0.2) * step, top - chance.uniform(-1, 1) * rise)
        for i in range(bumps + 2)
    ]
    return path(
        curve([(-20, top), *points, (width + 20, top)]) + f"L{width + 20:.1f} {height + 2:.1f}L-20 {height + 2:.1f}Z",
        fill,
    )


def peak(x, foot, width, rise, colour, snow=SNOW, seed=1):
    """A mountain with the sun on its left side."""
    chance = Random(seed)
    top = (x + chance.uniform(-0.06, 0.06) * width, foot - rise)
    left = [
        (x - width / 2, foot),
        (x - width * 0.34, foot - rise * 0.36),
        (x - width * 0.25, foot - rise * 0.42),
        (x - width * 0.12, foot - rise * 0.76),
    ]
    right = [
        (x + width * 0.1, foot - rise * 0.82),
        (x + width * 0.2, foot - rise * 0.55),
        (x + width * 0.31, foot - rise * 0.43),
        (x + width / 2, foot),
    ]
    fold = [
        (x + width * 0.02, foot - rise * 0.7),
        (x - width * 0.05, foot - rise * 0.5),
        (x + width * 0.05, foot - rise * 0.25),
        (x, foot),
    ]
    cap = [
        top,
        left[3],
        (x - width * 0.14, foot - rise * 0.6),
        (x - width * 0.07, foot - rise * 0.66),
        (x - width * 0.03, foot - rise * 0.5),
        (x + width * 0.03, foot - rise * 0.64),
        (x + width * 0.09, foot - rise * 0.54),
        (x + width * 0.14, foot - rise * 0.68),
        right[0],
    ]
    return (
        polygon([*left, top, *right], linear(lighter(colour, 0.45), lighter(colour, 0.3)))
        + polygon([top, *fold, right[3], *right[2::-1]], linear(colour, lighter(colour, 0.2)))
        + (
            polygon(cap, snow)
            + polygon([top, fold[0], (x + width * 0.03, foot - rise * 0.64), *cap[6:]], mix(snow, colour, 0.35))
            if snow
            else ""
        )
    )


def sea(width, height, top, near, far, glitter=None, shine=SUN, seed=3):
    """Water from the horizon down, with the light's path under `glitter`."""
    chance = Random(seed)
    water = rect(-1, top, width + 2, height - top + 2, linear(far, near))
    waves = ""
    depth = height - top
    for row in range(13):
        near_by = ((row + 0.6) / 13) ** 1.6
        y = top + depth * near_by
        for _ in range(3):
            x, length = chance.uniform(0, width), (4 + 22 * near_by) * chance.uniform(0.5, 1.2)
            waves += ellipse(x, y, length, 0.25 + 0.55 * near_by, lighter(far, 0.5), opacity=0.35)
        if glitter is not None:
            spread = 3 + 15 * near_by
            for _ in range(4):
                waves += ellipse(
                    glitter + chance.gauss(0, 0.6) * spread,
                    y + chance.uniform(-1, 1),
                    chance.uniform(0.3, 0.9) * spread * 0.7,
                    0.35 + 0.7 * near_by,
                    shine,
                    opacity=0.75,
                )
    return water + clipped(rect(-1, top, width + 2, depth + 2, "#000"), waves)


def fir(x, foot, size, colour=FIR, snow=None):
    parts = rect(x - size * 0.03, foot - size * 0.12, size * 0.06, size * 0.13, BARK)
    for base, tip, half in ((0.1, 0.55, 0.25), (0.34, 0.78, 0.19), (0.58, 1, 0.125)):
        low, high, wide = foot - base * size, foot - tip * size, half * size
        droop = size * 0.035
        parts += path(
            f"M{x:.2f} {high:.2f}Q{x - wide * .35:.2f} {low - wide * .5:.2f} {x - wide:.2f} {low + droop:.2f}"
            f"Q{x:.2f} {low - droop:.2f} {x + wide:.2f} {low + droop:.2f}Q{x + wide * .35:.2f} {low - wide * .5:.2f} {x:.2f} {high:.2f}Z",
            linear(lighter(colour, 0.25), colour, darker(colour, 0.25), angle=35),
        )
        if snow:
            parts += path(
                f"M{x:.2f} {high:.2f}Q{x - wide * .3:.2f} {low - wide * .6:.2f} {x - wide * .8:.2f} {low:.2f}"
                f"Q{x - wide * .3:.2f} {low - wide * .35:.2f} {x + wide * .2:.2f} {low - wide * .6:.2f}Z",
                snow,
            )
    return parts


def tree(x, foot, size, colour=MOSS, seed=1, trunk=BARK):
    """A broad crown in three tones, lit from the upper left."""
    chance = Random(seed)
    stem = path(
        f"M{x - size * .05:.2f} {foot:.2f}Q{x - size * .02:.2f} {foot - size * .2:.2f} {x - size * .03:.2f} {foot - size * .5:.2f}"
        f"L{x + size * .03:.2f} {foot - size * .5:.2f}Q{x + size * .02:.2f} {foot - size * .2:.2f} {x + size * .055:.2f} {foot:.2f}Z",
        trunk,
    )
    crown = ""
    leaves = [(chance.gauss(0, 0.17), chance.gauss(0.64, 0.11), chance.uniform(0.12, 0.2)) for _ in range(15)]
    for shift, tone in ((0.03, darker(colour, 0.28)), (0, colour), (-0.045, lighter(colour, 0.22))):
        keep = leaves if shift >= 0 else leaves[:7]
        grow = 1 if shift >= 0 else 0.62
        crown += "".join(
            circle(x + (dx + shift) * size, foot - (dy - shift) * size, r * size * grow, tone) for dx, dy, r in keep
        )
    return stem + crown


def grass(width, foot, colour, seed=5, size=7, count=70):
    chance = Random(seed)
    blades = ""
    for _ in range(count):
        x, high, lean = chance.uniform(-2, width + 2), size * chance.uniform(0.5, 1.3), chance.uniform(-0.35, 0.35)
        blades += path(
            f"M{x - .5:.2f} {foot:.2f}Q{x:.2f} {foot - high * .6:.2f} {x + lean * high:.2f} {foot - high:.2f}"
            f"Q{x + .6:.2f} {foot - high * .5:.2f} {x + .6:.2f} {foot:.2f}Z",
            chance.choice((colour, lighter(colour, 0.15), darker(colour, 0.15))),
        )
    return blades


def flowers(width, top, bottom, colours, seed=7, count=60, size=1.6):
    """Dots of blossom, small in the distance and large in front."""
    chance = Random(seed)
    places = sorted(
        (chance.random() ** 0.8, chance.uniform(-2, width + 2), chance.choice(colours)) for _ in range(count)
    )
    dots = ""
    for near, x, colour in places:
        y, r = top + (bottom - top) * near, size * (0.25 + near)
        dots += circle(x, y, r, darker(colour, 0.12)) + circle(
            x - r * 0.15, y - r * 0.25, r * 0.75, lighter(colour, 0.12)
        )
    return dots


def birds(x, y, size, colour=SLATE):
    return "".join(
        path(
            f"M{x + dx * size:.2f} {y + dy * size:.2f}q{s * .3 * size:.2f} {-s * .25 * size:.2f} {s * .5 * size:.2f} 0"
            f"q{s * .2 * size:.2f} {-s * .25 * size:.2f} {s * .5 * size:.2f} 0",
            stroke=colour,
            stroke_width=0.09 * size,
            stroke_linecap="round",
        )
        for dx, dy, s in ((0, 0, 1), (1.3, -0.5, 0.7), (1.9, 0.3, 0.55))
    )
