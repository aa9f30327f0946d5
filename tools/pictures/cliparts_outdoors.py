"""Cliparts of holidays, plants, animals and the weather, each around the origin."""

from random import Random

from animals import cat, dog
from colours import *
from motifs import *
from nature import fir, peak
from svg import *
from things import air_balloon, camper, lighthouse, sailing_boat, tulip, twig, umbrella

GREENS = ("#7fa58c", FIR, LEAF, "#a7c2a4", MOSS)


def _waves(y, colour=LAGOON):
    return stroke(f"M-90 {y}q15 12 30 0t30 0t30 0t30 0t30 0t30 0", colour, 6)


def anchor():
    return (circle(0, -74, 15, "none", stroke=DEEP, stroke_width=10)
            + stroke("M0 -58V82M-36 -36H36M-68 26C-60 66 -24 74 0 84C24 74 60 66 68 26", DEEP, 12)
            + "".join(polygon([(s * 74, 4), (s * 84, 42), (s * 48, 32)], DEEP, stroke=DEEP, stroke_width=4, **ROUND) for s in (-1, 1))
            + stroke("M10 -60C50 -30 -44 -4 -20 18C-6 30 40 26 22 52", OAK, 5))


def shell():
    ribs = "".join(group(path("M0 0L-17 -112A17 17 0 0 1 17 -112Z", linear(lighter(colour, 0.4), colour), stroke=CREAM,
                              stroke_width=1.5), y=62, turned=turn, scale=1 - abs(turn) / 330)
                   for turn, colour in ((-51, ROSE), (51, ROSE), (-34, APRICOT), (34, APRICOT), (-17, ROSE), (17, ROSE), (0, APRICOT)))
    return path("M-30 40H30L24 70H-24Z", ROSE, stroke=ROSE, stroke_width=6, **ROUND) + ribs


def starfish():
    outline = [on_circle(36 if index % 2 else 92, index * 36 + (index % 4 == 0) * 5) for index in range(10)]
    return path(curve(outline, closed=True), shaded(CORAL)) + turned_copies(
        5, *(circle(at / 30, -at, 4.6 - at / 32, CREAM, opacity=0.85) for at in (16, 34, 51, 67)))


def life_belt():
    return (circle(0, 0, 86, "none", stroke=OAK, stroke_width=4) + circle(0, 0, 58, "none", stroke="#f3eee2", stroke_width=40)
            + turned_copies(4, path("M22 -53.7A58 58 0 0 1 53.7 -22", stroke=CORAL, stroke_width=40),
                            stroke("M0 -38V-87", OAK, 5))
            + circle(0, 0, 42, "none", stroke=INK, stroke_width=8, opacity=0.08))


def ice_cream():
    cone = polygon([(-36, 0), (36, 0), (0, 104)], shaded(OAK))
    waffle = "".join(f"M{at - 50} 0l100 100M{at + 50} 0l-100 100" for at in range(-60, 61, 20))

    def scoop(y, colour):
        return circle(0, y, 36, shaded(colour)) + "".join(circle(x, y + 24, 11, colour) for x in (-30, -15, 0, 15, 30))

    return cone + clipped(cone, stroke(waffle, WALNUT, 1.5, opacity=0.4)) + scoop(-22, SKY) + scoop(-66, ROSE) + circle(
        4, -106, 9, shaded(BRICK))


def camp():
    return (fir(-62, 56, 120, MOSS) + fir(70, 56, 96) + ellipse(0, 58, 104, 8, MEADOW)
            + polygon([(-72, 58), (0, -40), (72, 58)], shaded(HONEY)) + polygon([(-24, 58), (0, -6), (24, 58)], WALNUT)
            + stroke("M0 -40V-64", WALNUT, 2.5) + polygon([(1, -64), (24, -57), (1, -50)], CORAL))


def summits():
    return (circle(52, -44, 22, shaded(SUN)) + peak(48, 56, 116, 84, "#7aa3a2", seed=3) + peak(-26, 56, 156, 126, "#5d8a8c")
            + "".join(fir(x, 62, size) for x, size in ((-84, 44), (-64, 34), (66, 36), (86, 48))))


def suitcase():
    return (stroke("M-26 -50V-68H26V-50", WALNUT, 9) + rect(-92, -52, 184, 124, shaded(CORAL), radius=14)
            + "".join(rect(x, -52, 14, 124, WALNUT) + rect(x - 3, -10, 20, 16, SUN, radius=3) for x in (-66, 52))
            + circle(-18, -14, 19, CREAM) + star(-18, -14, 24, SEA)
            + group(rect(-24, -14, 48, 28, LAGOON, radius=4), stroke("M-15 2q5 -7 10 0t10 0t10 0", SNOW, 3), x=14, y=36, turned=-12))


def camera():
    return (rect(-70, -60, 26, 14, CORAL, radius=4) + path("M-34 -46L-22 -70H22L34 -46Z", "#e4ddcd")
            + rect(-92, -50, 184, 118, shaded(LINEN), radius=16) + rect(-92, -18, 184, 60, shaded(SEA))
            + circle(0, 10, 47, SNOW) + circle(0, 10, 39, SLATE) + circle(0, 10, 27, radial(SEA, NIGHT))
            + circle(-10, 0, 7, SNOW, opacity=0.8) + rect(54, -40, 24, 14, SUN, radius=3))


def compass():
    needle = polygon([(-13, 0), (0, -58), (13, 0)], CORAL) + polygon([(-13, 0), (0, 58), (13, 0)], DEEP)
    return (circle(0, -92, 13, "none", stroke=HONEY, stroke_width=6) + circle(0, 0, 84, shaded(HONEY)) + circle(0, 0, 71, CREAM)
            + turned_copies(16, stroke("M0 -66V-60", OAK, 2)) + sparkle(0, 0, 116, SAND) + group(needle, turned=32)
            + circle(0, 0, 6, SUN))


def _posy(x, y, size, turned=0):
    return group(rose(-25, 4, 32, APRICOT), blossom(26, 3, 28, "#fdf1df", turned=20, petals=6), rose(0, 0, 42, ROSE, 10),
                 blossom(-44, -3, 15, SUN, CORAL), blossom(44, -6, 14, CORAL, SUN), x=x, y=y, scale=size / 100, turned=turned)


def wreath():
    """Lies around a circle of 140 in a square of 200 units."""
    chance, green = Random(4), ""
    for turn in range(0, 360, 10):
        x, y = on_circle(74 + chance.uniform(-1, 2), turn)
        green += sprig(x, y, chance.uniform(27, 35), GREENS[turn // 10 % 5], turn + (-22, 16, -4)[turn // 10 % 3], 3)
    for turn in range(14, 360, 40):
        green += berries(*on_circle(75, turn), 19, (HONEY, ROSE)[turn // 40 % 2], turn - 42)
    small = "".join(blossom(*on_circle(76, turn), 12, colour, turned=turn)
                    for turn, colour in ((100, BLUSH), (112, "#fdf1df"), (150, ROSE), (290, "#fdf1df"), (302, BLUSH), (338, ROSE)))
    return group(circle(0, 0, 71, "none", stroke="#cfa85c", stroke_width=2.6), green, small,
                 _posy(*on_circle(77, 218), 88, 38), _posy(*on_circle(77, 42), 62, 222), x=100, y=100)


def _greenery():
    return (twig(20, 0, 70, FIR, turned=-12) + sprig(24, 2, 92, GREENS[0], 3, 5) + sprig(14, 4, 56, LEAF, 20, 3)
            + berries(30, -2, 40, HONEY, -28) + leaf(4, 0, 34, MOSS, -56))


def flower_border():
    return _greenery() + group(_greenery(), mirrored=True) + _posy(0, 0, 100)


def flower_corner():
    return group(_greenery(), group(_greenery(), turned=-90, mirrored=True), leaf(0, 0, 36, LEAF, 225), rose(4, 28, 32, APRICOT),
                 blossom(30, 3, 28, "#fdf1df", petals=6), rose(0, 0, 46, ROSE), blossom(24, 24, 16, SUN, CORAL), x=-50, y=-50)


def autumn_leaf():
    half = [(0, -96), (16, -62), (32, -70), (26, -20), (52, -46), (58, -30), (86, -36), (76, -2), (88, 6), (44, 40), (48, 56), (0, 48)]
    outline = half + [(-x, y) for x, y in half[::-1]]
    return polygon(outline, linear(HONEY, CORAL), stroke=linear(HONEY, CORAL), stroke_width=6, **ROUND) + stroke(
        "M0 92V-66M0 40L60 -14M0 40L-60 -14", BRICK, 3)


def lemons():
    return (leaf(0, -44, 74, MOSS, -24, 1.1) + leaf(0, -44, 68, LEAF, 200, 1.1) + leaf(0, -44, 50, FIR, -100)
            + lemon(34, 6, 92, 58) + lemon(-24, 12, 106, 110) + blossom(2, -42, 34, "#ffffff"))


def dog_badge():
    badge = circle(0, 0, 96, shaded(SKY))
    return badge + clipped(badge, dog(0, -10, 98, scarf=CORAL))


def butterfly():
    wings = (path("M2 4C44 0 76 24 62 54C48 80 8 56 2 4Z", shaded(HONEY)) + circle(40, 42, 9, CREAM)
             + path("M2 2C10 -50 60 -84 88 -62C106 -36 66 12 2 2Z", shaded(CORAL)) + circle(62, -42, 13, CREAM) + circle(38, -18, 6, SUN)
             + stroke("M1 -26Q6 -54 22 -62", BARK, 2.2))
    return wings + group(wings, mirrored=True) + ellipse(0, 10, 6, 34, BARK) + circle(0, -26, 7.5, BARK)


def smiling_sun():
    return (turned_copies(12, stroke("M0 -70V-94", HONEY, 8)) + circle(0, 0, 56, shaded(SUN))
            + stroke("M-28 -6q8 -10 16 0M12 -6q8 -10 16 0M-15 16Q0 31 15 16", WALNUT, 3.6)
            + "".join(circle(s * 33, 12, 9, CORAL, opacity=0.4) for s in (-1, 1)))


def rain():
    drops = "".join(path(f"M{x} {y}q9 14 0 17q-9 -3 0 -17Z", LAGOON) for x, y in ((-86, -84), (-54, -104), (66, -100), (92, -70)))
    return stroke("M0 -10V76a14 14 0 0 1 -28 0", WALNUT, 6) + umbrella(0, 0, 180) + drops


CLIPARTS = {
    "segelboot": lambda: sailing_boat(0, 70, 160, CREAM) + _waves(80, SEA),
    "leuchtturm": lambda: polygon([(-78, -92), (78, -56), (78, -92), (-78, -56)], SUN, opacity=0.6) + lighthouse(0, 86, 188)
    + path("M-56 96Q-30 76 0 80Q34 76 56 96Z", shaded(SAND)),
    "anker": anchor, "muschel": shell, "seestern": starfish, "rettungsring": life_belt, "eis": ice_cream,
    "bus": lambda: camper(0, 60, 200), "zelt": camp, "heissluftballon": lambda: air_balloon(0, -20, 150),
    "gipfel": summits, "koffer": suitcase, "kamera": camera, "kompass": compass,
    "eukalyptus": lambda: twig(-70, 60, 190, FIR, 7, -40), "blumenranke": flower_border, "blumenecke": flower_corner,
    "bluete": lambda: leaf(0, 0, 110, LEAF, 30) + leaf(0, 0, 104, MOSS, 165) + rose(0, 0, 150, ROSE),
    "tulpen": lambda: tulip(-4, 90, 160, HONEY, -0.26) + tulip(4, 90, 160, LILAC, 0.26) + tulip(0, 90, 186),
    "herbstblatt": autumn_leaf, "zitrone": lemons, "hund": dog_badge, "katze": lambda: cat(0, 90, 170), "schmetterling": butterfly,
    "sonne": smiling_sun, "wolke": lambda: puff(0, 0, 200, linear(ICE, SKY)), "regenschirm": rain,
}
