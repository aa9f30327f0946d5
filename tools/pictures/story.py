"""More photos of one family: its summer journey, and grandmother's birthday."""

from random import Random

from cliparts_feasts import PARTY, balloons, birthday_cake, bunting, glasses, party_hat, present
from cliparts_outdoors import butterfly, ice_cream, lemons, life_belt, shell, starfish, suitcase
from colours import *
from motifs import *
from nature import *
from people import Figure, Look, figure, portrait
from portraits import soft_lights
from svg import *
from things import *

MOTHER, FATHER = Look(PEACH, WALNUT, "long", CORAL), Look(PEACH, BARK, "short", SNOW, beard=True)
GIRL, BOY = Look(PEACH, BRICK, "tails", SUN), Look(FAIR, HONEY, "short", SEA)
GRANDMOTHER = Look(FAIR, "#d9d3ca", "bun", ROSE)
GRANDFATHER = Look(FAIR, "#dcd8d0", "bald", "#54707c", glasses=True, beard=True)


def _day(w, h):
    return sky(w, h, "#7fc0c6", (0.6, "#e9f2e2")) + cloud(w * 0.2, h * 0.16, 15) + cloud(w * 0.84, h * 0.26, 10)


def _shore(w, h, horizon=0.45, sand=0.66):
    return (_day(w, h) + sea(w, h, h * horizon, "#6fbdb6", "#3f9a97") + ridge(w, h, h * sand - 2, 2, SNOW, 3)
            + ridge(w, h, h * sand, 2, linear("#f6e3c0", "#e6c697"), 3))


def _garden(w, h, seed):
    return sky(w, h, "#dfe9c4", "#a9c184") + soft_lights(w, h, (SUN, CREAM, LEAF), seed, 22)


def _flags(w):
    return group(bunting(), scale=w / 300)


def _table(w, h, top):
    return rect(-1, top, w + 2, h, linear(SNOW, LINEN)) + rect(-1, top, w + 2, 1, "#ffffff")


def departure(w, h):
    ground = h * 0.8
    return (_day(w, h) + tree(w * 0.9, ground, 62, seed=4) + house(w * 0.08, ground, 46, 66, CREAM, seed=3)
            + rect(-1, ground, w + 2, h, linear("#d9cdb8", "#bfb09a")) + ellipse(w * 0.6, ground + 10, 38, 2.5, INK, opacity=0.2)
            + camper(w * 0.6, ground + 8, 70, CORAL) + group(suitcase(), x=w * 0.24, y=ground + 7, scale=0.1)
            + figure(w * 0.13, ground + 14, 30, Figure(HONEY, SUN, "#54707c", child=True, right=(0.16, -0.2))))


def summit(w, h):
    foot = h * 0.88
    cheering = dict(child=True, left=(-0.18, -0.22), right=(0.18, -0.22))
    return (_day(w, h) + peak(w * 0.1, h * 0.75, 100, 52, "#8fb0b4", seed=2) + peak(w * 0.9, h * 0.75, 110, 58, "#8fb0b4", seed=5)
            + peak(w * 0.5, h * 0.78, 120, 74, "#6d949c") + ridge(w, h, h * 0.76, 4, "#6f9c80", 2)
            + ridge(w, h, foot - 4, 1.5, linear(MEADOW, MOSS), 6) + figure(w / 2 - 20, foot, 44, Figure(BARK, SNOW, "#54707c"))
            + figure(w / 2 + 1, foot + 1, 27, Figure(HONEY, SUN, "#54707c", **cheering))
            + figure(w / 2 + 21, foot + 1, 24, Figure(BRICK, CORAL, long_hair=True, **cheering))
            + flowers(w, foot + 2, h, (SNOW, SUN, LILAC), count=50))


def all_four(w, h):
    return (_day(w, h) + peak(w * 0.14, h * 0.8, 110, 62, "#7aa0a6") + peak(w * 0.88, h * 0.8, 110, 56, "#7aa0a6", seed=4)
            + ridge(w, h, h * 0.74, 4, LEAF, 2) + portrait(w / 2 - 19, h * 0.36, 36, FATHER, 5)
            + portrait(w / 2 + 18, h * 0.39, 34, MOTHER, -7) + portrait(w / 2 - 41, h * 0.69, 31, BOY, 8)
            + portrait(w / 2 + 41, h * 0.71, 30, GIRL, -8))


def meadow(w, h):
    chance = Random(3)
    stems = sorted((chance.uniform(0.5, 0.95) * h, (index + chance.random()) * w / 16) for index in range(16))
    blossoms = "".join(line([(x, y), (x + 2, (y + h) / 2), (x - 1, h + 2)], MOSS, 0.9)
                       + blossom(x, y, 8 + 14 * y / h, chance.choice((SNOW, CORAL, SNOW, LILAC)), petals=8) for y, x in stems)
    return _garden(w, h, 4) + grass(w, h + 1, LEAF, size=34) + blossoms + group(butterfly(), x=w * 0.54, y=h * 0.3, scale=0.22, turned=18)


def lemon_tree(w, h):
    chance = Random(5)
    green = "".join(leaf(chance.uniform(-5, w), chance.uniform(-8, h * 0.26), 24, chance.choice((FIR, MOSS, LEAF)), chance.uniform(20, 160))
                    for _ in range(70))
    hanging = "".join(line([(w * x - 3, 0), (w * x, h * y - size * 42)], WALNUT, 1.2) + group(lemons(), x=w * x, y=h * y, scale=size)
                      for x, y, size in ((0.2, 0.4, 0.22), (0.84, 0.36, 0.2), (0.56, 0.6, 0.34)))
    return sky(w, h, "#8cc6c8", "#eef2dc") + sea(w, h, h * 0.8, SEA, "#a5d3cc") + green + hanging


def ice_cream_girl(w, h):
    return (sky(w, h, "#f8d9bd", "#f2b9a0") + soft_lights(w, h, (CREAM, SUN), 3) + portrait(w * 0.42, h * 0.46, 52, GIRL, 6)
            + line([(w * 0.42 + 34, h + 4), (w * 0.42 + 36, h * 0.46 + 50)], PEACH, 11)
            + group(ice_cream(), x=w * 0.42 + 37, y=h * 0.46 + 28, scale=0.27, turned=6) + circle(w * 0.42 + 35, h * 0.46 + 47, 7.5, PEACH))


def sandcastle(w, h):
    def tower(x, width, height):
        return rect(x - width / 2, -height, width, height, shaded("#dcb67f", 0)) + "".join(
            rect(x - width / 2 + index * width * 0.4, -height - 3, width * 0.2, 3.2, "#dfbc88") for index in range(3))

    castle = (ellipse(0, 0, 40, 4, "#d3ac76") + tower(0, 20, 40) + rect(-22, -17, 44, 17, "#d6ae77") + tower(-24, 14, 26)
              + tower(24, 14, 26) + path("M-5 0V-7a5 5 0 0 1 10 0V0Z", WALNUT) + stroke("M0 -42V-55", WALNUT, 0.7)
              + polygon([(0, -55), (11, -51.5), (0, -48)], CORAL) + group(shell(), y=-29, scale=0.06))
    return (_shore(w, h, 0.36, 0.6) + group(castle, x=w * 0.56, y=h * 0.87) + group(starfish(), x=w * 0.88, y=h * 0.92, scale=0.07)
            + figure(w * 0.18, h * 0.92, 44, Figure(HONEY, SEA, "#54707c", child=True, right=(0.24, 0.06))))


def finds(w, h):
    chance = Random(2)
    grains = "".join(circle(chance.uniform(0, w), chance.uniform(0, h), 0.3, OAK, opacity=0.6) for _ in range(300))
    surf = group(ridge(w, h, h * 0.76, 6, SNOW, 4), ridge(w, h, h * 0.8, 6, linear("#bfe2d8", LAGOON), 4), x=w, y=h, turned=180)
    things_ = ((starfish, 0.34, 0.62, 0.25, 14), (shell, 0.62, 0.56, 0.17, 24), (shell, 0.8, 0.8, 0.12, -30), (shell, 0.12, 0.84, 0.09, 50))
    return sky(w, h, "#e9cda0", "#f6e3c0") + grains + surf + "".join(
        group(draw(), x=w * x, y=h * y, scale=size, turned=turn) for draw, x, y, size, turn in things_)


def parasol(w, h):
    x, foot = w * 0.5, h * 0.86
    return (_shore(w, h) + ellipse(x + 4, foot, 38, 6, WALNUT, opacity=0.16)
            + polygon([(x - 30, foot - 3), (x + 6, foot - 4), (x, foot + 8), (x - 42, foot + 9)], LAGOON)
            + group(rect(-0.7, -56, 1.4, 56, WALNUT), umbrella(0, -48, 66), x=x + 6, y=foot, turned=-9)
            + group(life_belt(), x=x + 26, y=foot - 4, scale=0.13) + birds(w * 0.82, h * 0.12, 5))


def kite(w, h):
    x, y, foot = w * 0.66, h * 0.2, h * 0.94
    hand = (w * 0.3 + 11, foot - 38)
    sail = "".join(polygon([(0, 0), a, b], colour) for a, b, colour in (
        ((0, -11), (11, 0), CORAL), ((11, 0), (0, 20), SUN), ((0, 20), (-11, 0), CORAL), ((-11, 0), (0, -11), SUN)))
    tail = line([(0, 20), (5, 29), (-1, 38), (7, 48)], SNOW, 0.6) + "".join(heart(a, b, 4, BRICK) for a, b in ((5, 29), (-1, 38), (7, 48)))
    return (_shore(w, h, 0.66, 0.8) + line([hand, (w * 0.54, h * 0.48), (x, y)], SLATE, 0.3) + group(tail, sail, x=x, y=y, turned=-18)
            + figure(w * 0.3, foot, 40, Figure(BRICK, SUN, child=True, dress=True, long_hair=True), right_hand=hand))


def boy_at_sea(w, h):
    return _shore(w, h, 0.5, 0.86) + portrait(w * 0.5, h * 0.48, 54, BOY, -6)


def last_evening(w, h):
    horizon = h * 0.6
    return (sky(w, h, "#7b6a92", (0.3, "#e79c8a"), (0.6, "#fbd596")) + sun(w * 0.42, horizon - 3, 11, glow=6)
            + sea(w, h, horizon, "#4d5f7d", "#e9a98c", glitter=w * 0.42) + sailing_boat(w * 0.72, horizon + 9, 30, PLUM, PLUM)
            + cloud(w * 0.18, h * 0.24, 16, "#f6c3a8", ROSE) + birds(w * 0.56, h * 0.22, 5, PLUM))


def garden_table(w, h):
    top = h * 0.72
    return (_garden(w, h, 6) + _flags(w) + group(balloons(), x=w * 0.88, y=top - 26, scale=0.24) + _table(w, h, top)
            + group(birthday_cake(), x=w * 0.5, y=top - 10, scale=0.27) + group(present(), x=w * 0.76, y=top + 6, scale=0.14)
            + "".join(tulip(w * 0.2, top + 2, 36, colour, lean) for colour, lean in ((SUN, -0.25), (LILAC, 0.25), (CORAL, 0)))
            + rect(w * 0.2 - 6, top - 6, 12, 20, shaded(SEA), radius=4))


def jubilarian(w, h):
    x, y = w * 0.5, h * 0.42
    bouquet = "".join(sprig(0, 20, 50, MOSS, turn) for turn in range(-160, -10, 28)) + "".join(
        rose(a, b, size, colour) for a, b, size, colour in ((-19, 6, 22, APRICOT), (19, 6, 22, SUN), (0, -3, 25, CORAL), (-8, 17, 20, BLUSH), (11, 19, 20, ROSE)))
    return _garden(w, h, 9) + portrait(x, y, 50, GRANDMOTHER, -5) + group(bouquet, x=x, y=y + 62)


def presents(w, h):
    chance, top = Random(4), h * 0.76
    return (sky(w, h, "#f8e3d2", "#f0c5ae") + "".join(
        confetti(chance.uniform(0, w), chance.uniform(0, top), 3, chance.choice(PARTY), chance) for _ in range(46))
            + _table(w, h, top) + group(present(), x=w * 0.48, y=top - 14, scale=0.32)
            + group(present(), x=w * 0.48 + 38, y=top + 2, scale=0.18) + group(party_hat(), x=w * 0.48 - 40, y=top - 2, scale=0.17))


def toast(w, h):
    return (sky(w, h, "#2d6662", NIGHT) + soft_lights(w, h, (SUN, HONEY, LAGOON), 2, 24)
            + group(glasses(), x=w / 2, y=h * 0.56, scale=0.56))


def everybody(w, h):
    places = ((-50, 0.42, 27, FATHER), (50, 0.44, 26, MOTHER), (-16, 0.44, 29, GRANDFATHER), (16, 0.48, 27, GRANDMOTHER),
              (-34, 0.75, 24, BOY), (35, 0.76, 23, GIRL))
    return _garden(w, h, 3) + _flags(w) + "".join(portrait(w / 2 + x, h * y, size, look, -x / 7) for x, y, size, look in places)


def lanterns(w, h):
    def lantern(x, y, size, colour):
        ribs = "".join(ellipse(x, y, size * share, size, "none", stroke=darker(colour, 0.15), stroke_width=0.25) for share in (0.35, 0.72))
        return (circle(x, y, size * 2.6, radial((0, SUN, 0.4), (1, SUN, 0))) + circle(x, y, size, radial(CREAM, colour, radius=0.6)) + ribs
                + rect(x - size * 0.3, y - size * 1.1, size * 0.6, size * 0.22, BARK))

    chance = Random(7)
    stars = "".join(circle(chance.uniform(0, w), chance.uniform(0, h * 0.7), 0.35, CREAM) for _ in range(60))
    cord = [(w * step / 6, h * (0.14 + 0.2 * step / 6 + 0.5 * step / 6 * (1 - step / 6))) for step in range(7)]
    return (sky(w, h, "#12333f", "#2f6a6c") + stars + tree(w * 0.1, h, 56, "#17474a", 2, NIGHT) + tree(w * 0.9, h, 48, "#17474a", 5, NIGHT)
            + house(w * 0.4, h + 2, 30, 40, "#47706e", NIGHT, lit=True) + line(cord, "#0d262b", 0.6)
            + "".join(lantern(x, y + 9.5, 8.5, PARTY[index]) for index, (x, y) in enumerate(cord[1:6])))


PHOTOS = {scene.__name__: scene for scene in (
    departure, summit, all_four, meadow, lemon_tree, ice_cream_girl, sandcastle, finds, parasol, kite, boy_at_sea, last_evening,
    garden_table, jubilarian, presents, toast, everybody, lanterns)}
