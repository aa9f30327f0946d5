"""Photos that are all about faces."""

from math import cos, pi, sin
from random import Random

from animals import dog
from colours import *
from nature import *
from people import *
from svg import *
from things import *


def soft_lights(w, h, colours, seed=1, count=16):
    """Out-of-focus leaves and lamps behind somebody."""
    chance = Random(seed)
    return "".join(
        circle(
            chance.uniform(0, w),
            chance.uniform(0, h),
            chance.uniform(6, 17),
            chance.choice(colours),
            opacity=chance.uniform(0.2, 0.5),
        )
        for _ in range(count)
    )


def best_friend(w, h):
    return (
        sky(w, h, "#b9d8c4", "#e8e7b8", "#9dbb7d")
        + soft_lights(w, h, (SUN, SNOW, LEAF), 3)
        + dog(w * 0.5, h * 0.44, 54, scarf=CORAL)
        + flowers(w, h * 0.86, h, (SNOW, SUN), 4, 50, 2.2)
    )


def laughing_girl(w, h):
    balloons = (
        balloon(w * 0.16, h * 0.24, 21, CORAL, (w * 0.3, h))
        + balloon(w * 0.86, h * 0.3, 18, SUN, (w * 0.74, h))
        + balloon(w * 0.72, h * 0.1, 13, LAGOON, (w * 0.7, h))
    )
    return (
        sky(w, h, "#9fd0cd", "#f0efd8")
        + soft_lights(w, h, (SNOW, CREAM), 5, 9)
        + balloons
        + portrait(w * 0.47, h * 0.5, 56, Look(PEACH, BRICK, "tails", SUN), turned=-5)
    )


def grandparents(w, h):
    return (
        sky(w, h, "#f2dcae", "#e3d09c", "#a9ba7d")
        + soft_lights(w, h, (SUN, LEAF, CREAM), 7)
        + portrait(
            w * 0.5 - 21, h * 0.46, 47, Look(FAIR, "#dcd8d0", "bald", "#54707c", glasses=True, beard=True), turned=6
        )
        + portrait(w * 0.5 + 22, h * 0.52, 44, Look(FAIR, "#d9d3ca", "bun", ROSE), turned=-9)
    )


def wedding(w, h):
    chance = Random(6)
    arch = "".join(
        circle(
            w / 2 + 45 * cos(a * pi / 40) + chance.uniform(-4, 4),
            h * 0.52 - 46 * sin(a * pi / 40) + chance.uniform(-4, 4),
            chance.uniform(2, 5.5),
            chance.choice((ROSE, SNOW, BLUSH, LEAF, MOSS, CORAL)),
        )
        for a in range(41)
        for _ in range(3)
    )
    veil = path(
        f"M{w / 2 + 6:.1f} {h * .3:.1f}C{w / 2 + 46:.1f} {h * .26:.1f} {w / 2 + 50:.1f} {h * .7:.1f} {w / 2 + 54:.1f} {h + 2:.1f}H{w / 2 + 4:.1f}Z",
        "#ffffff",
        opacity=0.6,
    )
    return (
        sky(w, h, "#cfe2d0", "#f5e8cc")
        + soft_lights(w, h, (SNOW, SUN), 2, 10)
        + arch
        + portrait(w / 2 - 17, h * 0.48, 42, Look(TAN, BARK, "short", "#28494e"), turned=7)
        + polygon([(w / 2 - 23, h * 0.48 + 28), (w / 2 - 17, h * 0.48 + 44), (w / 2 - 11, h * 0.48 + 28)], SNOW)
        + veil
        + portrait(w / 2 + 19, h * 0.54, 39, Look(FAIR, WALNUT, "bun", SNOW), turned=-9)
    )


def friends(w, h):
    looks = (
        (-35, 0.56, Look(DARK, BARK, "curls", HONEY)),
        (35, 0.55, Look(FAIR, HONEY, "long", CORAL)),
        (0, 0.5, Look(TAN, "#2b2422", "short", TEAL, beard=True)),
    )
    return (
        sky(w, h, "#86c3c8", "#f6e7c3")
        + sun(w * 0.84, h * 0.16, 6, glow=8)
        + sea(w, h, h * 0.55, SEA, "#bcdcd2")
        + "".join(portrait(w / 2 + x, h * y, 46, look, turned=-x * 0.2) for x, y, look in looks)
    )


def baby(w, h):
    blanket = path(
        f"M-2 {h * .8:.1f}Q{w * .5:.1f} {h * .68:.1f} {w + 2:.1f} {h * .82:.1f}V{h + 2:.1f}H-2Z",
        linear(lighter(LAGOON, 0.35), LAGOON),
    )
    dots = "".join(
        circle(x * 11 + (y % 2) * 5, h * 0.83 + y * 9, 1.2, SNOW, opacity=0.8)
        for x in range(int(w / 11) + 2)
        for y in range(5)
    )
    return (
        sky(w, h, "#fbeedb", "#f1dcc2")
        + soft_lights(w, h, (SNOW, BLUSH), 4, 8)
        + portrait(w * 0.5, h * 0.47, 58, Look(FAIR, HONEY, "tuft", CREAM, laughing=True), turned=-8)
        + blanket
        + dots
    )


def winter_kid(w, h):
    chance = Random(3)
    return (
        sky(w, h, "#8fc0c4", "#e4efea")
        + "".join(fir(w * a, h * 0.7, s, "#4d8882", SNOW) for a, s in ((0.08, 50), (0.9, 58), (0.28, 34)))
        + rect(-1, h * 0.68, w + 2, h, SNOW)
        + portrait(w * 0.54, h * 0.5, 52, Look(PEACH, WALNUT, "bob", TEAL, hat=CORAL), turned=5)
        + path(f"M{w * .54 - 20:.1f} {h * .5 + 25:.1f}q20 10 40 0l2 9q-22 11 -44 0Z", CORAL)
        + "".join(
            circle(chance.uniform(0, w), chance.uniform(0, h), chance.uniform(0.6, 1.8), "#ffffff", opacity=0.9)
            for _ in range(46)
        )
    )


def father(w, h):
    return (
        sky(w, h, "#f6d9b2", "#f2c494")
        + sun(w * 0.16, h * 0.26, 9, glow=8)
        + soft_lights(w, h, (SUN, CREAM), 8, 8)
        + portrait(w * 0.5 - 16, h * 0.42, 50, Look(BROWN, "#2b2422", "short", MIST, beard=True), turned=6)
        + portrait(w * 0.5 + 23, h * 0.6, 39, Look(BROWN, "#33261f", "curls", CORAL), turned=-8)
    )


PHOTOS = {
    scene.__name__: scene
    for scene in (best_friend, laughing_girl, grandparents, wedding, friends, baby, winter_kid, father)
}
