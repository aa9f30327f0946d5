"""Photos of journeys."""

from random import Random

from animals import *
from colours import *
from nature import *
from svg import *
from things import *


def sailing(w, h):
    horizon = h * 0.55
    return (
        sky(w, h, "#7fc0c2", "#dcefe6", "#fbe8c4")
        + sun(w * 0.72, h * 0.26, 7, glow=7)
        + cloud(w * 0.25, h * 0.2, 18)
        + cloud(w * 0.95, h * 0.33, 12)
        + ridge(w, horizon + 1, horizon - 3, 3, "#8fbdb9", 4, 4)
        + sea(w, h, horizon, TEAL, "#a5d3cb", glitter=w * 0.72)
        + sailing_boat(w * 0.82, horizon + 4, 13, CREAM, TEAL)
        + sailing_boat(w * 0.42, h * 0.78, 48)
        + ellipse(w * 0.42, h * 0.8, 25, 2, NIGHT, opacity=0.25)
        + gull(w * 0.62, h * 0.3, 11)
        + gull(w * 0.12, h * 0.42, 7)
    )


def alps(w, h):
    """A mountain lake with its mirror image."""
    shore = h * 0.62
    land = (
        peak(w * 0.18, shore, 78, 44, "#7d9ba0", seed=2)
        + peak(w * 0.84, shore, 84, 40, "#7d9ba0", seed=5)
        + peak(w * 0.52, shore, 92, 54, "#668b91", seed=3)
        + ridge(w, shore, shore - 7, 3, "#6f9a7c", 4, 6)
        + "".join(
            fir(x, shore, s, FIR)
            for x, s in (
                (w * 0.04, 24),
                (w * 0.1, 30),
                (w * 0.17, 22),
                (w * 0.9, 27),
                (w * 0.97, 33),
                (w * 0.83, 19),
                (w * 0.76, 13),
                (w * 0.24, 14),
                (w * 0.3, 10),
            )
        )
    )
    mirror = tag("g", "", land, transform=f"translate(0 {number(shore * 2)}) scale(1 -1)", opacity=0.45)
    return (
        sky(w, h, "#84bfc6", "#e6f1e8")
        + cloud(w * 0.3, h * 0.12, 13)
        + cloud(w * 0.72, h * 0.1, 10)
        + land
        + clipped(
            rect(-1, shore, w + 2, h, "#000"),
            rect(-1, shore, w + 2, h, linear("#a9d2cd", "#2f8784")),
            mirror,
            *(
                ellipse(Random(i).uniform(0, w), shore + i * (h - shore) / 9, 18 + i * 3, 0.35, SNOW, opacity=0.5)
                for i in range(1, 9)
            ),
        )
        + path(
            f"M{w * .36:.1f} {h + 2:.1f}L{w * .44:.1f} {h * .75:.1f}h8L{w * .62:.1f} {h + 2:.1f}Z",
            linear("#c99f74", "#96694a"),
        )
        + "".join(
            line(
                [
                    (w * (0.44 - 0.08 * t), h * 0.75 + (h * 0.27) * t),
                    (w * 0.44 + 8 + (w * 0.18 - 8) * t, h * 0.75 + h * 0.27 * t),
                ],
                BARK,
                0.5,
                opacity=0.5,
            )
            for t in (0.06, 0.16, 0.3, 0.5, 0.75)
        )
    )


def air_show(w, h):
    """Hot-air balloons over the hills at sunrise."""
    return (
        sky(w, h, "#7cb8bd", "#f5dfc0", "#f8c39a")
        + sun(w * 0.22, h * 0.6, 7, glow=8)
        + cloud(w * 0.88, h * 0.5, 13, "#fdeedd", ROSE)
        + ridge(w, h, h * 0.7, 5, "#a9bfae", 3, 4)
        + ridge(w, h, h * 0.78, 5, "#7fa48c", 8, 4)
        + ridge(w, h, h * 0.88, 4, MOSS, 5, 3)
        + "".join(
            tree(x, y, s, FIR, seed=i)
            for i, (x, y, s) in enumerate(((w * 0.1, h * 0.93, 13), (w * 0.17, h * 0.95, 10), (w * 0.8, h * 0.94, 15)))
        )
        + air_balloon(w * 0.62, h * 0.34, 42)
        + air_balloon(w * 0.24, h * 0.26, 22, (TEAL, CREAM))
        + air_balloon(w * 0.88, h * 0.24, 14, (HONEY, BRICK))
        + air_balloon(w * 0.4, h * 0.62, 10, (PLUM, APRICOT))
    )


def dunes(w, h):
    horizon = h * 0.58
    return (
        sky(w, h, "#8cc7ca", "#eaf2e6")
        + cloud(w * 0.2, h * 0.25, 20)
        + cloud(w * 0.9, h * 0.16, 13)
        + sea(w, h, horizon, "#5fb0ab", "#a9d6cf")
        + ridge(w, h, h * 0.74, 5, linear("#f3e0bf", "#e2c294"), 11, 3)
        + lighthouse(w * 0.66, h * 0.76, h * 0.62 if h < 120 else 70)
        + ridge(w, h, h * 0.85, 5, linear("#ecd4ab", "#d6b080"), 6, 3)
        + group(grass(w * 0.5, h * 0.9, "#8ea873", 3, 13, 46))
        + group(grass(w * 0.36, h * 0.97, "#77965f", 9, 15, 40), x=w * 0.68)
        + "".join(line([(w * x, h * 0.97), (w * x, h * 0.83)], "#a98058", 1.4) for x in (0.05, 0.2, 0.35, 0.5))
        + line([(0, h * 0.87), (w * 0.28, h * 0.885), (w * 0.52, h * 0.87)], "#c39a70", 1)
        + gull(w * 0.36, h * 0.28, 11)
    )


def lavender(w, h):
    horizon, vanish = h * 0.45, w * 0.6
    rows = ""
    for index in range(-9, 10):
        low, next_ = vanish + index * w * 0.17, vanish + (index + 0.62) * w * 0.17
        rows += polygon(
            [(vanish + index * 3, horizon), (vanish + index * 3 + 1.7, horizon), (next_, h + 2), (low, h + 2)],
            linear("#a795bb", "#7f6299"),
        )
        rows += polygon(
            [(vanish + index * 3, horizon), (vanish + index * 3 + 0.6, horizon), (low + w * 0.04, h + 2), (low, h + 2)],
            "#c5b2cf",
            opacity=0.6,
        )
    return (
        sky(w, h, "#f2cfa8", "#f9e6c4")
        + sun(w * 0.24, horizon - 5, 6, glow=10)
        + ridge(w, horizon + 2, horizon - 4, 3, "#b7a9b4", 6, 4)
        + rect(-1, horizon, w + 2, h, linear("#c3b98a", "#87955f"))
        + clipped(rect(-1, horizon, w + 2, h, "#000"), rows)
        + house(w * 0.79, horizon + 3, 13, 13, CREAM, "#c9825f")
        + tree(w * 0.74, horizon + 4, 20, MOSS, seed=4)
        + fir(w * 0.93, horizon + 3, 17, MOSS)
    )


def winter(w, h):
    chance = Random(2)
    flakes = "".join(
        circle(chance.uniform(0, w), chance.uniform(0, h), chance.uniform(0.3, 0.9), "#ffffff", opacity=0.85)
        for _ in range(70)
    )
    x, y = w * 0.52, h * 0.8
    cabin = (
        rect(x - 15, y - 17, 30, 17, linear("#8c6246", WALNUT))
        + "".join(line([(x - 15, y - i * 3.4), (x + 15, y - i * 3.4)], BARK, 0.4) for i in range(1, 5))
        + polygon([(x - 20, y - 15), (x, y - 32), (x + 20, y - 15)], WALNUT)
        + path(
            f"M{x - 21:.1f} {y - 14:.1f}L{x:.1f} {y - 33:.1f}L{x + 21:.1f} {y - 14:.1f}L{x + 19:.1f} {y - 18:.1f}Q{x + 4:.1f} {y - 36:.1f} {x:.1f} {y - 37:.1f}Q{x - 4:.1f} {y - 36:.1f} {x - 19:.1f} {y - 18:.1f}Z",
            SNOW,
        )
        + "".join(
            circle(wx + 3, y - 8.5, 15, radial((0, SUN, 0.55), (1, SUN, 0)))
            + rect(wx, y - 12, 6, 7, "#ffe6a3")
            + line([(wx + 3, y - 12), (wx + 3, y - 5)], BARK, 0.5)
            for wx in (x - 11, x + 5)
        )
        + rect(x - 2.5, y - 10, 5, 10, BRICK)
        + rect(x + 8, y - 36, 4, 10, BARK)
        + "".join(circle(x + 11 + i * 2, y - 39 - i * 4, 2 + i * 0.8, SNOW, opacity=0.5 - i * 0.1) for i in range(4))
    )
    return (
        sky(w, h, "#26606a", "#7fb3b4", "#f0d3b8")
        + peak(w * 0.2, h * 0.74, 80, 38, "#6f98a0", seed=4)
        + peak(w * 0.86, h * 0.74, 90, 44, "#6f98a0", seed=6)
        + ridge(w, h, h * 0.72, 4, "#dfece9", 3, 4)
        + "".join(
            fir(w * a, h * 0.77, s, "#2b6660", SNOW)
            for a, s in ((0.06, 34), (0.18, 43), (0.29, 27), (0.76, 30), (0.87, 46), (0.98, 33))
        )
        + ridge(w, h, h * 0.8, 3, linear(SNOW, "#cfe4e4"), 9, 3)
        + cabin
        + ridge(w, h, h * 0.9, 3, linear("#ffffff", "#d5e7e6"), 4, 3)
        + flakes
    )


def old_town(w, h):
    walls = (
        (CREAM, True),
        (ROSE, False),
        (SUN, True),
        (LAGOON, False),
        (SNOW, True),
        (APRICOT, False),
        (LILAC, False),
        (CREAM, True),
    )
    width, quay = 21, h * 0.74
    row = "".join(
        house(
            -6 + i * width,
            quay,
            width - 1,
            48 + (i * 7) % 13,
            wall,
            (BRICK, "#a4644e", "#8a4a44")[i % 3],
            beams,
            seed=i,
        )
        for i, (wall, beams) in enumerate(walls * (1 + int(w) // 160))
    )
    mirror = tag("g", "", row, transform=f"translate(0 {number(quay * 2 + 5)}) scale(1 -1)", opacity=0.4)
    return (
        sky(w, h, "#7fbdc4", "#f3ead2")
        + cloud(w * 0.3, h * 0.14, 15)
        + cloud(w * 0.8, h * 0.1, 11)
        + row
        + rect(-1, quay, w + 2, 3, "#b9a489")
        + clipped(rect(-1, quay + 3, w + 2, h, "#000"), rect(-1, quay, w + 2, h, linear("#6fb0ae", DEEP)), mirror)
        + sailing_boat(w * 0.3, h * 0.9, 24, SNOW, TEAL)
        + sailing_boat(w * 0.78, h * 0.86, 15, CREAM)
    )


def tulips(w, h):
    chance = Random(4)
    soft = "".join(
        circle(
            chance.uniform(0, w),
            chance.uniform(h * 0.1, h),
            chance.uniform(5, 12),
            chance.choice((ROSE, SUN, CORAL, SNOW)),
            opacity=0.35,
        )
        for _ in range(26)
    )
    bed = sorted(
        (
            chance.uniform(38, 78),
            chance.uniform(0, w),
            chance.choice((CORAL, ROSE, SUN, BRICK, CREAM, LILAC)),
            chance.uniform(-0.12, 0.12),
        )
        for _ in range(int(w / 5))
    )
    return (
        sky(w, h, "#cfe6d6", "#f5efcf", "#a7c487")
        + sun(w * 0.8, h * 0.14, 7, glow=9)
        + soft
        + "".join(tulip(x, h + 12 - size * 0.05, size, colour, lean) for size, x, colour, lean in bed[::-1])
    )


def camping(w, h):
    chance = Random(8)
    stars = "".join(
        circle(
            chance.uniform(0, w),
            chance.uniform(0, h * 0.6),
            abs(chance.gauss(0.3, 0.25)) + 0.1,
            "#fff9e0",
            opacity=chance.uniform(0.5, 1),
        )
        for _ in range(130)
    )
    way = group(
        ellipse(0, 0, 70, 13, radial((0, "#d7e6dc", 0.55), (1, "#d7e6dc", 0))), x=w * 0.55, y=h * 0.28, turned=-38
    )
    return (
        sky(w, h, "#0e3038", "#1d5257", "#5f9a94")
        + way
        + stars
        + peak(w * 0.25, h * 0.76, 96, 38, "#24565c", snow="#8fb5b4", seed=2)
        + peak(w * 0.8, h * 0.76, 86, 30, "#24565c", snow="#8fb5b4", seed=7)
        + ridge(w, h, h * 0.76, 3, "#1c4a4a", 3, 4)
        + "".join(fir(w * a, h * 0.82, s, "#153c3f") for a, s in ((0.03, 40), (0.12, 30), (0.88, 34), (0.97, 46)))
        + ridge(w, h, h * 0.84, 3, "#2a5b4d", 6, 3)
        + tent(w * 0.36, h * 0.88, 30)
        + camper(w * 0.7, h * 0.89, 32)
    )


PHOTOS = {
    scene.__name__: scene for scene in (sailing, alps, air_show, dunes, lavender, winter, old_town, tulips, camping)
}
