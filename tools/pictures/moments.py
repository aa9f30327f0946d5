"""Photos of days that somebody will want to remember."""

from random import Random

from animals import *
from colours import *
from nature import *
from people import *
from svg import *
from things import *


def beach_walk(w, h):
    """A family on its way along the water in the evening."""
    horizon, middle = h * 0.46, w * 0.56
    size = h * 0.44 if h <= 110 else 52
    foot = h * 0.9
    father, son, daughter, mother = (middle + size * at for at in (-0.62, -0.28, 0.06, 0.45))
    hands = [(middle + size * at, foot - size * high) for at, high in ((-0.43, 0.41), (-0.11, 0.29), (0.23, 0.38))]
    boy = Figure(HONEY, SUN, "#54707c", child=True)
    girl = Figure(WALNUT, LAGOON, child=True, dress=True, long_hair=True)
    people = (
        figure(father, foot, size, Figure(BARK, SNOW, "#54707c"), right_hand=hands[0])
        + figure(son, foot + 1, size * 0.56, boy, *hands[:2])
        + figure(daughter, foot + 2, size * 0.48, girl, *hands[1:])
        + figure(mother, foot, size * 0.95, Figure(WALNUT, CORAL, dress=True, long_hair=True), left_hand=hands[2])
    )
    shadows = "".join(
        ellipse(middle + dx * size, foot + 2.5, size * 0.2, 1.3, PLUM, opacity=0.28) for dx in (-0.56, -0.24, 0.1, 0.5)
    )
    return (
        sky(w, h, "#6fb0b4", "#f7d9b0", "#f9c08c")
        + sun(w * 0.3, horizon - 9, 6, glow=9)
        + cloud(w * 0.78, h * 0.16, 17, "#fdebd2", ROSE)
        + cloud(w * 0.12, h * 0.23, 11, "#fdebd2", ROSE)
        + sea(w, h, horizon, "#5ea7a4", "#f0bf93", glitter=w * 0.3)
        + path(
            f"M-2 {h * .78:.1f}Q{w * .3:.1f} {h * .7:.1f} {w * .62:.1f} {h * .77:.1f}T{w + 2:.1f} {h * .73:.1f}V{h + 2:.1f}H-2Z",
            linear("#f3d9b4", "#dcb184"),
        )
        + path(
            f"M-2 {h * .78:.1f}Q{w * .3:.1f} {h * .7:.1f} {w * .62:.1f} {h * .77:.1f}T{w + 2:.1f} {h * .73:.1f}",
            stroke=SNOW,
            stroke_width=1.6,
            opacity=0.8,
        )
        + shadows
        + people
        + birds(w * 0.5, h * 0.2, 5)
    )


def forest(w, h):
    """A walk in the autumn wood."""
    chance = Random(5)
    trunks, crowns = "", ""
    for depth, tone, count in ((0, "#e4c69b", 9), (1, "#b98b62", 7), (2, BARK, 5)):
        for index in range(count):
            x = (index + chance.uniform(0.2, 0.8)) * w / count
            if abs(x - w * 0.5) < w * (0.06 + 0.09 * depth):
                continue
            thick = 1.3 + depth * 2.1
            trunks += path(
                f"M{x - thick * .5:.1f} -2L{x - thick * .8:.1f} {h * (.62 + .12 * depth):.1f}h{thick * 1.6:.1f}L{x + thick * .5:.1f} -2Z",
                linear(lighter(tone, 0.2), tone, angle=0),
            )
    for _ in range(150):
        x, y = chance.uniform(0, w), abs(chance.gauss(0, h * 0.2))
        if abs(x - w * 0.5) < y * 0.42:
            continue
        crowns += circle(
            x, y, chance.uniform(2.5, 7), chance.choice((HONEY, SUN, "#dd9a4b", CORAL, "#c9733f", LEAF)), opacity=0.88
        )
    leaves = "".join(
        ellipse(
            chance.uniform(0, w),
            chance.uniform(h * 0.72, h),
            1.5,
            0.7,
            chance.choice((HONEY, CORAL, SUN, "#c9733f")),
            turned=chance.uniform(0, 90),
        )
        for _ in range(110)
    )
    hand = (w * 0.47 + 5.2, h * 0.88 - 10)
    who = figure(w * 0.47, h * 0.88, 25, Figure(BARK, BRICK, SLATE), right_hand=hand) + figure(
        w * 0.47 + 9, h * 0.885, 15, Figure(HONEY, SUN, SLATE, child=True, boots=TEAL), left_hand=hand
    )
    return (
        sky(w, h, "#f9e3b4", "#fbeccb", "#e9bd83")
        + circle(w * 0.5, h * 0.42, 52, radial((0, "#fff8de", 0.95), (1, "#fff8de", 0)))
        + trunks
        + rect(-1, h * 0.66, w + 2, h, linear((0, "#d99c5b", 0), (0.25, "#d4935a"), "#a8633c"))
        + path(
            f"M{w * .46:.1f} {h * .66:.1f}Q{w * .42:.1f} {h * .85:.1f} {w * .2:.1f} {h + 2:.1f}H{w * .82:.1f}Q{w * .6:.1f} {h * .85:.1f} {w * .52:.1f} {h * .66:.1f}Z",
            linear("#f3d6a4", "#d8aa78"),
        )
        + leaves
        + crowns
        + who
    )


def birthday(w, h):
    """The cake comes in: lights in the dark of the room."""
    chance = Random(12)
    lights = "".join(
        circle(
            chance.uniform(0, w),
            chance.uniform(0, h * 0.66),
            chance.uniform(2, 7),
            chance.choice((SUN, APRICOT, CORAL, LAGOON)),
            opacity=chance.uniform(0.18, 0.5),
        )
        for _ in range(34)
    )
    flags = path(f"M-2 8Q{w / 2:.1f} 26 {w + 2:.1f} 6", stroke=CREAM, stroke_width=0.7)
    for index in range(11):
        t = (index + 0.5) / 11
        x, y = t * w, 8 + 34 * t * (1 - t) - 2 * t
        flags += polygon([(x - 4, y), (x + 4, y), (x, y + 9)], (CORAL, CREAM, SEA, SUN)[index % 4])
    return (
        sky(w, h, "#24555a", "#3b6f6d", "#6a6a5d")
        + lights
        + flags
        + rect(-1, h * 0.8, w + 2, h, linear("#c48f61", "#8a5c40"))
        + circle(w / 2, h * 0.4, 62, radial((0, SUN, 0.5), (1, SUN, 0)))
        + ellipse(w / 2, h * 0.92, 34, 3.5, BARK, opacity=0.45)
        + cake(w / 2, h * 0.92, 54, candles=5)
    )


def holiday_bus(w, h):
    road = path(
        f"M{w * .5:.1f} {h * .6:.1f}Q{w * .7:.1f} {h * .66:.1f} {w * .5:.1f} {h * .75:.1f}T{w * .3:.1f} {h + 2:.1f}H{w * .85:.1f}Q{w * .62:.1f} {h * .85:.1f} {w * .68:.1f} {h * .75:.1f}T{w * .52:.1f} {h * .6:.1f}Z",
        linear("#cfc8b6", "#a7a294"),
    )
    return (
        sky(w, h, "#78bcc3", "#f6ecd0")
        + sun(w * 0.78, h * 0.2, 6, glow=7)
        + cloud(w * 0.28, h * 0.2, 14)
        + peak(w * 0.3, h * 0.62, 90, 34, "#7ba0a2", seed=3)
        + peak(w * 0.9, h * 0.62, 70, 26, "#7ba0a2", seed=8)
        + ridge(w, h, h * 0.62, 4, "#a7bf8d", 3, 4)
        + ridge(w, h, h * 0.72, 4, "#8dae77", 5, 3)
        + road
        + tree(w * 0.08, h * 0.8, 34, MOSS, 3)
        + tree(w * 0.95, h * 0.78, 26, MOSS, 6)
        + ellipse(w * 0.5, h * 0.885, 28, 2.5, INK, opacity=0.3)
        + camper(w * 0.5, h * 0.88, 52, CORAL)
        + flowers(w, h * 0.9, h, (SUN, CREAM, CORAL), 3, 44)
    )


def rain_boots(w, h):
    """Two children, one umbrella and a very good puddle."""
    x, foot, size = w * 0.5, h * 0.84, 50
    rain = "".join(
        line(
            [(left := Random(i).uniform(0, w), top := Random(i + 99).uniform(0, h * 0.74)), (left - 1.5, top + 7)],
            "#ffffff",
            0.4,
            opacity=0.6,
        )
        for i in range(60)
    )
    children = figure(
        x - 9, foot, size, Figure(WALNUT, SUN, SLATE, child=True, boots=BRICK, right=(0.05, 0.02))
    ) + figure(x + 11, foot + 1, size * 0.86, Figure(HONEY, SEA, SLATE, child=True, boots=SUN, long_hair=True))
    return (
        sky(w, h, "#84b1b1", "#d5e3d6")
        + cloud(w * 0.2, h * 0.14, 24, "#e6eeea", "#a9c6c3")
        + cloud(w * 0.82, h * 0.18, 20, "#e6eeea", "#a9c6c3")
        + ridge(w, h, h * 0.52, 4, "#9dbb9c", 3, 4)
        + "".join(
            tree(w * a, h * 0.62, s, MOSS, i) for i, (a, s) in enumerate(((0.06, 42), (0.2, 28), (0.93, 46), (0.8, 27)))
        )
        + rect(-1, h * 0.6, w + 2, h, linear("#b9b69f", "#8d9083"))
        + ellipse(x, foot + 3, 42, 8, linear("#cfe5e0", "#6ba3a1"))
        + ellipse(x, foot + 5, 16, 4, "#d98a6c", opacity=0.45)
        + rain
        + line([(x, foot - size * 0.5), (x, foot - size * 1.2)], BARK, 1)
        + children
        + umbrella(x, foot - size * 0.76, 52)
    )


def swing(w, h):
    """Summer holidays under the old tree."""
    x, y = w * 0.56, h * 0.62
    ropes = line([(x - 20, h * 0.1), (x - 5, y)], WALNUT, 0.6) + line([(x - 11, h * 0.08), (x + 5, y + 1)], WALNUT, 0.6)
    girl = group(
        line([(-3, 0), (8, 2), (15, -3)], PEACH, 3) + line([(-3, 0), (8, 4), (16, 1)], PEACH, 3),
        path("M-7 2C-8 -8 -6 -15 -3 -18L3 -18C6 -12 8 -4 9 3Z", linear(lighter(CORAL, 0.2), CORAL)),
        path("M-4 -20C-10 -20 -17 -16 -18 -9C-12 -12 -8 -12 -4 -13Z", HONEY),
        circle(0, -23, 5, PEACH),
        path("M-5 -22C-6 -30 5 -30 5 -24C1 -26 -1 -25 -2 -20Z", HONEY),
        line([(-2, -15), (-7, -12), (-5, -19)], PEACH, 1.7),
        line([(2, -15), (6, -11), (6, -18)], PEACH, 1.7),
        x=x,
        y=y,
        turned=-14,
        scale=1.15,
    )
    crown = "".join(
        circle(
            Random(i).uniform(-0.05, 1.05) * w,
            abs(Random(i + 50).gauss(0, 0.11)) * h,
            Random(i + 9).uniform(6, 13),
            (darker(MOSS, 0.2), MOSS, LEAF, "#9dbb72")[i % 4],
        )
        for i in range(56)
    )
    trunk = path(
        f"M{w * .1:.1f} {h * .86:.1f}C{w * .15:.1f} {h * .6:.1f} {w * .13:.1f} {h * .3:.1f} {w * .1:.1f} -2L{w * .22:.1f} -2C{w * .23:.1f} {h * .3:.1f} {w * .23:.1f} {h * .65:.1f} {w * .28:.1f} {h * .87:.1f}Z",
        linear("#8b6448", BARK, angle=0),
    )
    return (
        sky(w, h, "#f5e1b2", "#fbf0cf")
        + sun(w * 0.82, h * 0.42, 8, glow=9)
        + ridge(w, h, h * 0.66, 4, "#c6cf94", 5, 4)
        + ridge(w, h, h * 0.78, 3, linear("#a9bd75", "#7f9f5c"), 2, 3)
        + trunk
        + crown
        + ropes
        + ellipse(x + 2, h * 0.88, 13, 1.8, FIR, opacity=0.35)
        + rect(x - 8, y + 1, 17, 2, WALNUT)
        + girl
        + flowers(w, h * 0.86, h, (SNOW, SUN, ROSE), 8, 46, 1.3)
    )


def window_cat(w, h):
    """A cat that waits for somebody."""
    x, sill, half = w * 0.5, h * 0.82, 34
    outside = clipped(
        rect(x - half, h * 0.08, 2 * half, sill - h * 0.08, "#000"),
        sky(w, h, "#8cc5ca", "#f4ecd2"),
        cloud(x + 12, h * 0.24, 13),
        ridge(w, h, h * 0.56, 4, "#a3bd90", 4, 4),
        tree(x - 22, h * 0.72, 32, MOSS, 2),
        ridge(w, h, h * 0.68, 3, "#7fa36b", 7, 4),
    )
    frame = (
        rect(x - half, h * 0.08, 2 * half, sill - h * 0.08, "none", stroke=SNOW, stroke_width=4)
        + rect(x - 1.2, h * 0.08, 2.4, sill - h * 0.08, SNOW)
        + rect(x - half, h * 0.36, 2 * half, 2, SNOW)
    )
    curtains = "".join(
        path(
            f"M{x + s * (half + 22):.1f} 2H{x + s * (half - 8):.1f}Q{x + s * (half - 4):.1f} {h * .4:.1f} {x + s * (half + 10):.1f} {h * .58:.1f}Q{x + s * (half + 4):.1f} {h * .7:.1f} {x + s * (half + 7):.1f} {sill:.1f}H{x + s * (half + 22):.1f}Z",
            linear(lighter(ROSE, 0.4), ROSE, lighter(ROSE, 0.2), angle=0),
            opacity=0.95,
        )
        for s in (-1, 1)
    )
    return (
        rect(-1, -1, w + 2, h + 2, linear("#f0dcc0", "#dcc09c"))
        + outside
        + frame
        + curtains
        + rect(x - half - 12, sill, 2 * half + 24, 6, linear(SNOW, "#dccfba"))
        + cat(x + 5, sill + 1, 44)
        + plant(x - 24, sill + 1, 25, TEAL, MOSS)
    )


PHOTOS = {scene.__name__: scene for scene in (beach_walk, forest, birthday, holiday_bus, rain_boots, swing, window_cat)}
