"""Where products are photographed: tables seen from above, and rooms. Sizes are the pixels of a tile's picture."""

from random import Random

from colours import *
from svg import *

WIDTH, HEIGHT = 224, 88


def shadow(x, y, width, height, depth=3.0, turned=0, opacity=0.34):
    """What lies or hangs at a place throws it, away from the light at the upper left."""
    dark = rect(
        x + depth * 0.5,
        y + depth * 0.8,
        width,
        height,
        "#33302b",
        radius=1,
        transform=f"rotate({number(float(turned))} {number(float(x + width / 2))} {number(float(y + height / 2))})"
        if turned
        else None,
    )
    return blurred(depth * 0.55, dark, opacity=opacity)


def window_light(width=WIDTH, height=HEIGHT, strength=0.3, at=0.55):
    """The sun through a window, on whatever stands there."""
    panes = "".join(
        polygon(
            [
                (width * at + column * height * 0.42 + row * -height * 0.2 + dx, row * height * 0.62 + dy)
                for dx, dy in (
                    (0, 0),
                    (height * 0.36, 0),
                    (height * 0.18, height * 0.56),
                    (-height * 0.18, height * 0.56),
                )
            ],
            "#fff6dc",
        )
        for column in range(3)
        for row in range(-1, 3)
    )
    return blurred(height * 0.035, panes, opacity=strength)


def oak_table(width=WIDTH, height=HEIGHT, tone=OAK, seed=2):
    chance = Random(seed)
    boards = ""
    deep = height / 3
    for row in range(4):
        top = row * deep - 3
        boards += rect(-1, top, width + 2, deep, mix(tone, chance.choice((SAND, WALNUT)), chance.uniform(0.04, 0.16)))
        for _ in range(7):
            y = top + chance.uniform(2, deep - 2)
            boards += line(
                [
                    (-2, y),
                    (width * 0.3, y + chance.uniform(-1.4, 1.4)),
                    (width * 0.65, y + chance.uniform(-1.4, 1.4)),
                    (width + 2, y),
                ],
                darker(tone, 0.25),
                0.35,
                opacity=0.4,
            )
        boards += rect(-1, top - 0.35, width + 2, 0.7, darker(tone, 0.4), opacity=0.5)
    return boards


def cloth(width=WIDTH, height=HEIGHT, colour=LINEN, seed=1):
    """Linen with soft folds."""
    chance, unit = Random(seed), height / HEIGHT
    folds = ""
    for _ in range(6):
        x = chance.uniform(0, width)
        bend, end = chance.uniform(-16, 16) * unit, chance.uniform(-24, 24) * unit
        fold = [(x, -8 * unit), (x + bend, height * 0.5), (x + end, height + 8 * unit)]
        tone = chance.choice(("#ffffff", darker(colour, 0.22)))
        folds += line(fold, tone, chance.uniform(3, 7) * unit, opacity=0.4)
    ground = linear(lighter(colour, 0.2), darker(colour, 0.05), angle=30)
    return rect(-1, -1, width + 2, height + 2, ground) + blurred(3 * unit, folds)


def wall(width=WIDTH, height=HEIGHT, colour=MIST, floor=None):
    """A wall in soft light; `floor` is where it meets the skirting board."""
    parts = rect(-1, -1, width + 2, height + 2, linear(lighter(colour, 0.35), colour, darker(colour, 0.07), angle=25))
    if floor:
        parts += (
            rect(-1, floor, width + 2, height, linear(lighter(OAK, 0.15), OAK))
            + rect(-1, floor - 3.5, width + 2, 3.5, SNOW)
            + rect(-1, floor, width + 2, 0.8, WALNUT, opacity=0.35)
        )
    return parts


def sofa(x, foot, width, colour=SEA, cushions=(HONEY, CREAM)):
    high = width * 0.3
    dark = darker(colour, 0.18)
    parts = ellipse(x + width / 2, foot, width * 0.55, width * 0.022, INK, opacity=0.22)
    parts += "".join(
        rect(x + width * at, foot - width * 0.05, width * 0.025, width * 0.05, WALNUT) for at in (0.08, 0.9)
    )
    parts += rect(
        x + width * 0.05,
        foot - high,
        width * 0.9,
        high * 0.8,
        linear(lighter(colour, 0.16), colour),
        radius=width * 0.035,
    )
    parts += rect(x + width * 0.4975, foot - high * 0.95, width * 0.005, high * 0.5, dark)
    parts += "".join(
        rect(
            x + width * at,
            foot - high * 0.52,
            width * 0.415,
            high * 0.24,
            linear(lighter(colour, 0.24), colour),
            radius=width * 0.02,
        )
        for at in (0.08, 0.505)
    )
    parts += rect(x + width * 0.06, foot - high * 0.32, width * 0.88, high * 0.18, dark, radius=width * 0.01)
    parts += "".join(
        rect(
            x + width * at,
            foot - high * 0.66,
            width * 0.1,
            high * 0.52,
            linear(lighter(colour, 0.12), dark, angle=20),
            radius=width * 0.035,
        )
        for at in (0, 0.9)
    )
    for at, turned, tone in ((0.14, -9, cushions[0]), (0.72, 10, cushions[1])):
        parts += group(
            rect(0, 0, width * 0.13, width * 0.125, linear(lighter(tone, 0.25), tone), radius=width * 0.022),
            x=x + width * at,
            y=foot - high * 0.9,
            turned=turned,
        )
    return parts


def sideboard(x, foot, width, colour=OAK):
    high = width * 0.26
    parts = ellipse(x + width / 2, foot, width * 0.53, width * 0.02, INK, opacity=0.2) + "".join(
        polygon(
            [
                (x + width * a, foot - high * 0.3),
                (x + width * (a + 0.03), foot - high * 0.3),
                (x + width * (a + 0.015), foot),
            ],
            WALNUT,
        )
        for a in (0.07, 0.9)
    )
    parts += rect(x, foot - high, width, high * 0.75, linear(lighter(colour, 0.25), colour, angle=40), radius=1)
    for door in range(3):
        left = x + width * (0.02 + 0.323 * door)
        parts += rect(
            left,
            foot - high * 0.93,
            width * 0.313,
            high * 0.61,
            linear(lighter(colour, 0.1), darker(colour, 0.06)),
            radius=0.6,
        ) + circle(left + width * 0.28, foot - high * 0.62, width * 0.008, WALNUT)
    return parts


def armchair(x, foot, size, colour=HONEY):
    dark = darker(colour, 0.2)
    return (
        ellipse(x + size / 2, foot, size * 0.5, size * 0.035, INK, opacity=0.22)
        + "".join(
            line([(x + size * a, foot - size * 0.2), (x + size * b, foot)], WALNUT, size * 0.035)
            for a, b in ((0.2, 0.14), (0.8, 0.86))
        )
        + rect(
            x + size * 0.13,
            foot - size,
            size * 0.74,
            size * 0.75,
            linear(lighter(colour, 0.25), colour),
            radius=size * 0.16,
        )
        + rect(
            x + size * 0.1,
            foot - size * 0.45,
            size * 0.8,
            size * 0.25,
            linear(lighter(colour, 0.1), dark),
            radius=size * 0.06,
        )
        + "".join(
            rect(
                x + size * a,
                foot - size * 0.6,
                size * 0.17,
                size * 0.42,
                linear(lighter(colour, 0.12), dark, angle=25),
                radius=size * 0.07,
            )
            for a in (0, 0.83)
        )
    )


def lamp(x, foot, size, shade=CREAM):
    return (
        circle(x, foot - size * 0.84, size * 0.5, radial((0, SUN, 0.4), (1, SUN, 0)))
        + rect(x - size * 0.008, foot - size * 0.8, size * 0.016, size * 0.8, SLATE)
        + ellipse(x, foot, size * 0.09, size * 0.015, SLATE)
        + polygon(
            [
                (x - size * 0.08, foot - size),
                (x + size * 0.08, foot - size),
                (x + size * 0.14, foot - size * 0.78),
                (x - size * 0.14, foot - size * 0.78),
            ],
            linear(lighter(shade, 0.3), "#f3d193"),
        )
    )


def vase(x, foot, size, colour=SNOW):
    """With dried grasses."""
    stalks = "".join(
        line(
            [
                (x, foot - size * 0.4),
                (x + lean * size * 0.2, foot - size * 0.75),
                (x + lean * size * 0.42, foot - size * (1.05 - abs(lean) * 0.2)),
            ],
            "#b99567",
            size * 0.018,
        )
        + ellipse(
            x + lean * size * 0.42,
            foot - size * (1.08 - abs(lean) * 0.2),
            size * 0.035,
            size * 0.13,
            linear(SAND, "#cda470"),
            turned=lean * 28,
        )
        for lean in (-0.9, -0.45, 0, 0.4, 0.85)
    )
    return stalks + path(
        f"M{x - size * .07:.2f} {foot - size * .48:.2f}h{size * .14:.2f}Q{x + size * .06:.2f} {foot - size * .38:.2f} {x + size * .16:.2f} {foot - size * .2:.2f}Q{x + size * .17:.2f} {foot:.2f} {x:.2f} {foot:.2f}"
        f"Q{x - size * .17:.2f} {foot:.2f} {x - size * .16:.2f} {foot - size * .2:.2f}Q{x - size * .06:.2f} {foot - size * .38:.2f} {x - size * .07:.2f} {foot - size * .48:.2f}Z",
        linear(lighter(colour, 0.4), colour, darker(colour, 0.18), angle=10),
    )
