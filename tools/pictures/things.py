"""What stands, flies and floats about in photos and rooms."""

from random import Random

from colours import *
from svg import *


def balloon(x, y, size, colour, string=None):
    """A toy balloon; its string runs to the given point."""
    knot = y + size * 0.62
    cord = (
        line([(x, knot), (x + (string[0] - x) * 0.3 + size * 0.1, (knot + string[1]) / 2), string], SLATE, size * 0.025)
        if string
        else ""
    )
    return cord + (
        polygon(
            [(x, knot - size * 0.06), (x - size * 0.07, knot + size * 0.05), (x + size * 0.07, knot + size * 0.05)],
            darker(colour, 0.2),
        )
        + path(
            f"M{x:.2f} {y + size * .6:.2f}C{x - size * .7:.2f} {y + size * .25:.2f} {x - size * .6:.2f} {y - size * .6:.2f} {x:.2f} {y - size * .6:.2f}"
            f"C{x + size * .6:.2f} {y - size * .6:.2f} {x + size * .7:.2f} {y + size * .25:.2f} {x:.2f} {y + size * .6:.2f}Z",
            radial(lighter(colour, 0.55), colour, darker(colour, 0.15), x=0.35, y=0.3, radius=0.8),
        )
    )


def air_balloon(x, y, size, colours=(CORAL, CREAM)):
    """A hot-air balloon with stripes."""
    r = size / 2
    stripes = ""
    for index, half in enumerate((1, 0.72, 0.4, 0.12)):
        colour = colours[index % len(colours)]
        stripes += path(
            f"M{x:.2f} {y - r:.2f}C{x - r * 1.35 * half:.2f} {y - r:.2f} {x - r * 1.25 * half:.2f} {y + r * .35:.2f} {x - r * .22 * half:.2f} {y + r * .95:.2f}"
            f"L{x + r * .22 * half:.2f} {y + r * .95:.2f}C{x + r * 1.25 * half:.2f} {y + r * .35:.2f} {x + r * 1.35 * half:.2f} {y - r:.2f} {x:.2f} {y - r:.2f}Z",
            linear(lighter(colour, 0.35), colour, darker(colour, 0.22), angle=15),
        )
    ropes = "".join(
        line([(x + s * r * 0.2, y + r * 0.95), (x + s * r * 0.14, y + r * 1.25)], BARK, r * 0.025) for s in (-1, 1)
    )
    return stripes + ropes + rect(x - r * 0.17, y + r * 1.22, r * 0.34, r * 0.24, linear(OAK, WALNUT), radius=r * 0.05)


def sailing_boat(x, water, size, sail=SNOW, hull=BRICK):
    return group(
        path("M-2 -100C-34 -62 -46 -34 -48 -16L-2 -16Z", linear(sail, darker(sail, 0.12), angle=20)),
        path("M3 -92C22 -62 34 -36 38 -16L3 -16Z", linear(darker(sail, 0.04), darker(sail, 0.2), angle=20)),
        rect(-1.5, -104, 3, 96, WALNUT),
        path(
            "M-56 -10L52 -10C46 4 38 8 28 8L-34 8C-46 8 -52 0 -56 -10Z", linear(lighter(hull, 0.15), darker(hull, 0.2))
        ),
        x=x,
        y=water,
        scale=size / 104,
    )


def lighthouse(x, foot, size):
    bands = "".join(
        polygon(
            [
                (-11 + i * 0.02 * 60, -i * 12),
                (11 - i * 1.2, -i * 12),
                (11 - (i + 1) * 1.2, -(i + 1) * 12),
                (-11 + (i + 1) * 1.2, -(i + 1) * 12),
            ],
            linear(lighter(tone, 0.25), tone, darker(tone, 0.25), angle=0),
        )
        for i, tone in enumerate((BRICK, SNOW) * 3)
    )
    top = (
        rect(-7, -76, 14, 4.5, SLATE)
        + rect(-4.2, -84, 8.4, 9, radial("#fffdf0", SUN))
        + path("M-6 -84L0 -93L6 -84Z", BRICK)
        + rect(-4.2, -84, 8.4, 9, "none", stroke=SLATE, stroke_width=0.8)
    )
    return group(bands, top, x=x, y=foot, scale=size / 93)


def house(x, foot, width, height, wall, roof=BRICK, beams=False, lit=False, seed=1):
    """A gabled town house."""
    chance = Random(seed)
    eaves = foot - height * 0.66
    parts = rect(x, eaves, width, foot - eaves, linear(lighter(wall, 0.2), wall, angle=15))
    parts += polygon(
        [(x - width * 0.07, eaves), (x + width / 2, foot - height), (x + width * 1.07, eaves)],
        linear(lighter(roof, 0.12), darker(roof, 0.12)),
    )
    if beams:
        parts += polygon(
            [(x + width * 0.12, eaves), (x + width / 2, foot - height * 0.93), (x + width * 0.88, eaves)],
            linear(lighter(wall, 0.2), wall),
        )
        beam = dict(stroke=WALNUT, stroke_width=width * 0.045)
        parts += path(
            f"M{x:.1f} {eaves:.1f}h{width:.1f}M{x:.1f} {(eaves + foot) / 2:.1f}h{width:.1f}M{x + width / 2:.1f} {eaves:.1f}L{x + width / 2:.1f} {foot - height * .93:.1f}"
            f"M{x:.1f} {(eaves + foot) / 2:.1f}L{x + width * .25:.1f} {eaves:.1f}M{x + width:.1f} {(eaves + foot) / 2:.1f}L{x + width * .75:.1f} {eaves:.1f}"
            f"M{x + width * .02:.1f} {eaves:.1f}V{foot:.1f}M{x + width * .98:.1f} {eaves:.1f}V{foot:.1f}",
            **beam,
        )
    glass = linear(SUN, HONEY) if lit else linear(SLATE, SEA)
    for row in (0, 1):
        for column in (0, 1):
            wx, wy = x + width * (0.17 + 0.42 * column), eaves + (foot - eaves) * (0.14 + 0.46 * row)
            parts += rect(wx - width * 0.02, wy - width * 0.02, width * 0.28, width * 0.34, SNOW) + rect(
                wx, wy, width * 0.24, width * 0.3, glass
            )
            parts += rect(wx + width * 0.11, wy, width * 0.02, width * 0.3, SNOW)
            if chance.random() < 0.6:
                parts += ellipse(
                    wx + width * 0.12,
                    wy + width * 0.33,
                    width * 0.15,
                    width * 0.05,
                    chance.choice((CORAL, ROSE, HONEY)),
                )
    return parts


def cake(x, foot, size, icing=ROSE, candles=3, lit=True):
    """Two tiers on a stand; `size` is the width of the lower one."""

    def tier(y, half, high, colour):
        drips = f"M{x - half:.2f} {y - high:.2f}"
        for index in range(6):
            drips += f"q{half / 6:.2f} {high * (.85 if index % 2 else .5):.2f} {half / 3:.2f} 0"
        return (
            rect(
                x - half,
                y - high,
                2 * half,
                high,
                linear(lighter(CREAM, 0.2), CREAM, darker(CREAM, 0.16), angle=0),
                radius=size * 0.02,
            )
            + rect(x - half, y - high * 0.3, 2 * half, high * 0.08, darker(colour, 0.05), opacity=0.6)
            + path(drips + "Z", colour)
            + ellipse(x, y - high, half, size * 0.045, lighter(colour, 0.25))
        )

    stand = ellipse(x, foot, size * 0.24, size * 0.035, darker(SNOW, 0.15)) + rect(
        x - size * 0.05, foot - size * 0.12, size * 0.1, size * 0.12, linear(SNOW, darker(SNOW, 0.2), angle=0)
    )
    stand += ellipse(x, foot - size * 0.12, size * 0.62, size * 0.06, linear(SNOW, darker(SNOW, 0.18)))
    parts = (
        stand
        + tier(foot - size * 0.13, size * 0.5, size * 0.34, icing)
        + tier(foot - size * 0.46, size * 0.32, size * 0.26, icing)
    )
    for index in range(candles):
        cx = x + (index - (candles - 1) / 2) * size * 0.42 / candles
        top = foot - size * 0.74
        parts += rect(
            cx - size * 0.014, top - size * 0.15, size * 0.028, size * 0.16, (TEAL, HONEY, CORAL, LILAC)[index % 4]
        )
        if lit:
            parts += circle(cx, top - size * 0.2, size * 0.13, radial((0, SUN, 0.75), (1, SUN, 0)))
            parts += path(
                f"M{cx:.2f} {top - size * .26:.2f}q{size * .035:.2f} {size * .06:.2f} 0 {size * .1:.2f}q{-size * .035:.2f} {-size * .04:.2f} 0 {-size * .1:.2f}Z",
                "#fff6cf",
            )
    berries = "".join(
        circle(x + dx * size, foot - size * 0.495, size * 0.035, radial(CORAL, BRICK, x=0.35, y=0.3))
        for dx in (-0.43, -0.37, 0.38, 0.44)
    )
    return parts + berries


def twig(x, y, size, colour=FIR, leaves=6, turned=0):
    """Eucalyptus, for tables and letters."""
    parts = line([(0, 0), (leaves * 4, -3), (leaves * 8.5, -2)], darker(colour, 0.1), 1.1)
    for index in range(leaves):
        at, r = 6 + index * 8, 6.2 - index * 0.5
        for s in (-1, 1):
            parts += ellipse(
                at + 3,
                -2 + s * r * 0.9,
                r,
                r * 0.72,
                linear(lighter(colour, 0.45), lighter(colour, 0.12), angle=50),
                turned=s * 38,
            )
    return group(parts, x=x, y=y, turned=turned, scale=size / 56)


def tulip(x, foot, size, colour=CORAL, lean=0):
    top = (x + lean * size, foot - size)
    return (
        line(
            [(x, foot), (x + lean * size * 0.3, foot - size * 0.45), (top[0], top[1] + size * 0.2)], MOSS, size * 0.035
        )
        + path(
            f"M{x:.2f} {foot:.2f}Q{x - size * .2:.2f} {foot - size * .3:.2f} {x - size * .14:.2f} {foot - size * .62:.2f}Q{x + size * .02:.2f} {foot - size * .3:.2f} {x:.2f} {foot:.2f}Z",
            LEAF,
        )
        + group(
            path(
                "M-11 -2C-15 -16 -12 -24 -10 -30L-4 -21L0 -32L4 -21L10 -30C12 -24 15 -16 11 -2C7 5 -7 5 -11 -2Z",
                linear(lighter(colour, 0.35), colour, darker(colour, 0.12)),
            ),
            path("M0 -32C-7 -20 -7 -6 0 3C7 -6 7 -20 0 -32Z", lighter(colour, 0.22), opacity=0.8),
            x=top[0],
            y=top[1] + size * 0.25,
            scale=size / 110,
            turned=lean * 40,
        )
    )


def cup(x, y, size, colour=SNOW):
    """Coffee, seen from above."""
    return (
        ellipse(x + size * 0.06, y + size * 0.08, size * 0.62, size * 0.6, INK, opacity=0.12)
        + circle(x, y, size * 0.6, linear(colour, darker(colour, 0.1), angle=50))
        + line(
            [(x + size * 0.3, y - size * 0.2), (x + size * 0.62, y - size * 0.42)], darker(colour, 0.06), size * 0.12
        )
        + circle(x, y, size * 0.38, linear(SNOW, darker(SNOW, 0.12), angle=230))
        + circle(x, y, size * 0.32, radial("#b98255", WALNUT, radius=0.6))
        + path(
            f"M{x - size * .13:.2f} {y - size * .04:.2f}q{size * .06:.2f} {-size * .12:.2f} {size * .13:.2f} 0q{size * .07:.2f} {-size * .12:.2f} {size * .13:.2f} 0q0 {size * .1:.2f} {-size * .13:.2f} {size * .18:.2f}q{-size * .13:.2f} {-size * .08:.2f} {-size * .13:.2f} {-size * .18:.2f}Z",
            CREAM,
            opacity=0.9,
        )
    )


def plant(x, foot, size, pot=BRICK, leaf=FIR):
    """A pot plant with long leaves."""
    leaves = ""
    for index, lean in enumerate((-1, 0.95, -0.7, 0.65, -0.38, 0.34, -0.05)):
        tip = (x + lean * size * 0.38, foot - size * (1.02 - abs(lean) * 0.33))
        bend = (x + lean * size * 0.12, foot - size * 0.7)
        wide = size * 0.075
        leaves += path(
            f"M{x:.2f} {foot - size * .28:.2f}Q{bend[0] - wide:.2f} {bend[1]:.2f} {tip[0]:.2f} {tip[1]:.2f}Q{bend[0] + wide:.2f} {bend[1] + wide:.2f} {x + size * .02:.2f} {foot - size * .28:.2f}Z",
            linear(lighter(leaf, 0.1 + 0.06 * index), leaf),
        )
    return leaves + path(
        f"M{x - size * .15:.2f} {foot - size * .32:.2f}h{size * .3:.2f}l{-size * .04:.2f} {size * .32:.2f}h{-size * .22:.2f}Z",
        linear(lighter(pot, 0.2), pot, darker(pot, 0.2), angle=10),
    )


def camper(x, foot, size, colour=SEA):
    """A little bus for the great journey."""
    return group(
        path(
            "M-60 -8L-60 -44C-60 -58 -52 -64 -40 -64L34 -64C48 -64 54 -52 58 -36L60 -8Z",
            linear(SNOW, darker(SNOW, 0.06)),
        ),
        path("M-60 -8L-60 -34L58 -34L60 -8Z", linear(lighter(colour, 0.1), darker(colour, 0.12))),
        rect(-60, -36.5, 119, 3, SNOW),
        *(rect(x_, -58, 21, 17, linear(SLATE, SEA, angle=60), radius=3) for x_ in (-52, -27, -2)),
        path("M23 -58L34 -58C42 -58 47 -48 50 -41L23 -41Z", linear(SLATE, SEA, angle=60)),
        rect(-50, -70, 74, 6, OAK, radius=2),
        rect(-36, -78, 24, 8, BRICK, radius=2),
        rect(-9, -76, 20, 6, HONEY, radius=2),
        *(circle(x_, -7, 11, INK) + circle(x_, -7, 5.5, SNOW) for x_ in (-36, 36)),
        circle(55, -22, 4, SUN),
        x=x,
        y=foot,
        scale=size / 120,
    )


def tent(x, foot, size, colour=HONEY):
    return group(
        circle(0, -22, 70, radial((0, SUN, 0.45), (1, SUN, 0))),
        polygon([(-50, 0), (-6, -50), (50, 0)], linear(lighter(colour, 0.4), colour)),
        polygon([(-6, -50), (50, 0), (16, 0)], darker(colour, 0.25)),
        polygon([(-6, -50), (-20, 0), (4, 0)], "#fff4d2"),
        x=x,
        y=foot,
        scale=size / 100,
    )


def umbrella(x, y, size, colour=CORAL):
    """Open, seen from behind; `x`, `y` is the middle of its edge."""
    r = size / 2
    panels = ""
    for index, (left, right) in enumerate(((-1, -0.55), (-0.55, 0), (0, 0.55), (0.55, 1))):
        tone = (lighter(colour, 0.25), lighter(colour, 0.1), colour, darker(colour, 0.12))[index]
        panels += path(
            f"M{x:.2f} {y - r * .95:.2f}Q{x + left * r * 1.02:.2f} {y - r * .85:.2f} {x + left * r:.2f} {y:.2f}Q{x + (left + right) / 2 * r:.2f} {y - r * .22:.2f} {x + right * r:.2f} {y:.2f}"
            f"Q{x + right * r * 1.02:.2f} {y - r * .85:.2f} {x:.2f} {y - r * .95:.2f}Z",
            tone,
        )
    return panels + rect(x - r * 0.02, y - r * 1.08, r * 0.04, r * 0.16, BARK)
