"""Cliparts for weddings, births, birthdays and Christmas, each around the origin."""

from random import Random

from colours import *
from motifs import *
from nature import fir
from svg import *
from things import balloon, cake

GOLD = "#dba748"
PARTY = (CORAL, HONEY, LAGOON, ROSE, TEAL, SUN)


def one_heart():
    return heart(0, 0, 200, shaded(CORAL)) + stroke("M-76 -40Q-72 -66 -48 -66", CREAM, 7, opacity=0.6)


def hearts():
    return heart(-34, 10, 120, shaded(CORAL), -14) + heart(52, -34, 76, shaded(ROSE), 16) + heart(58, 44, 46, shaded(HONEY), 10)


def rings():
    def ring(x, y):
        return circle(x, y, 46, "none", stroke=linear(SUN, GOLD, "#b98632", angle=50), stroke_width=11) + circle(
            x, y, 48, "none", stroke=CREAM, stroke_width=1.6, opacity=0.7)

    stone = polygon([(-20, -10), (-11, -22), (11, -22), (20, -10), (0, 10)], SKY) + stroke(
        "M-20 -10H20M-11 -22L-7 -10L0 10L7 -10L11 -22M-7 -10L0 -22L7 -10", SNOW, 1.4)
    return (ring(-30, 14) + ring(30, 6) + clipped(rect(-20, 20, 44, 50, "#000"), ring(-30, 14))
            + group(stone, x=42, y=-48, turned=13) + sparkle(78, -66, 18, HONEY) + sparkle(6, -70, 12, HONEY))


def glasses():
    glass = (path("M-17 -80H17C24 -30 16 2 0 6C-16 2 -24 -30 -17 -80Z", ICE, stroke=LAGOON, stroke_width=2)
             + path("M-16.5 -56H16.5C18 -24 12 -2 0 2C-12 -2 -18 -24 -16.5 -56Z", linear(SUN, HONEY))
             + stroke("M0 6V62M-18 64Q0 58 18 64", LAGOON, 3.5)
             + "".join(circle(x, y, 2, CREAM) for x, y in ((-6, -44), (6, -34), (-3, -22), (3, -10))))
    return (group(glass, x=-36, y=10, turned=13) + group(glass, x=36, y=10, turned=-13) + heart(0, -94, 22, CORAL)
            + sparkle(-30, -92, 14, HONEY) + sparkle(30, -92, 14, HONEY))


def love_letter():
    return (rect(-90, -58, 180, 116, shaded(BLUSH), radius=7) + stroke("M-86 54L-18 -2M86 54L18 -2", ROSE, 2)
            + path("M-87 -56H87L8 14Q0 20 -8 14Z", lighter(BLUSH, 0.5), stroke=ROSE, stroke_width=2, **ROUND)
            + heart(0, 14, 42, shaded(BRICK)))


def moon():
    return (path("M14 -84A86 86 0 1 0 78 40A72 72 0 0 1 14 -84Z", shaded(SUN))
            + stroke("M-58 6q8 9 17 1M-42 34q9 7 18 0", WALNUT, 3) + circle(-62, 26, 8, CORAL, opacity=0.4)
            + star(46, -30, 34, HONEY, 12) + star(80, -62, 18, APRICOT, -10))


def rainbow():
    return "".join(stroke(f"M{-r} 40V20A{r} {r} 0 0 1 {r} 20V40", colour, 15)
                   for r, colour in ((84, CORAL), (65, HONEY), (46, BLUSH), (27, LAGOON))) + puff(
        -66, 42, 76, linear("#ffffff", ICE)) + puff(66, 42, 76, linear("#ffffff", ICE))


def bear():
    ears = "".join(circle(s * 56, -52, 27, shaded(OAK)) + circle(s * 56, -52, 15, BLUSH) for s in (-1, 1))
    face = "".join(circle(s * 28, -8, 6, BARK) + circle(s * 48, 16, 11, CORAL, opacity=0.35) for s in (-1, 1))
    return (ears + ellipse(0, 0, 76, 68, shaded(OAK)) + face + ellipse(0, 22, 28, 23, CREAM) + ellipse(0, 13, 10, 7, BARK)
            + stroke("M0 18V28M-11 29Q-5 36 0 28Q5 36 11 29", BARK, 2.6)
            + path("M0 72L-34 56V90ZM0 72L34 56V90Z", SEA, stroke=SEA, stroke_width=6, **ROUND) + circle(0, 72, 9, TEAL))


def duckling():
    return (path("M-58 -34Q-84 -40 -92 -30Q-80 -16 -56 -18Z", CORAL)
            + path("M-50 0C-80 30 -60 72 0 72C60 72 88 36 84 -10C60 10 30 8 4 -4Z", shaded(SUN))
            + circle(-26, -34, 39, shaded(SUN)) + circle(-40, -42, 5, BARK) + circle(-26, -24, 8, CORAL, opacity=0.35)
            + path("M-8 26C14 16 36 28 52 20C48 54 2 62 -8 26Z", HONEY) + stroke("M-84 74q14 12 28 0t28 0t28 0t28 0t28 0t28 0", LAGOON, 7))


def mobile():
    return (stroke("M0 -96V-68M-66 -50V10M0 -68V44M66 -50V-4", QUIET, 1.4) + stroke("M-72 -48Q0 -88 72 -48", OAK, 6)
            + circle(0, -100, 7, "none", stroke=OAK, stroke_width=3) + puff(-66, 22, 62, shaded(SKY))
            + star(0, 62, 54, SUN) + heart(66, 8, 44, shaded(ROSE)) + circle(0, -10, 5, CORAL) + circle(-66, -22, 4, HONEY))


def balloons():
    return "".join(balloon(x, y, size, colour, (0, 120))
                   for x, y, size, colour in ((-36, -38, 66, LAGOON), (38, -32, 64, HONEY), (2, -72, 72, CORAL)))


def birthday_cake():
    return cake(0, 80, 160, lit=False) + "".join(
        path(f"M{x} -84q9 13 0 20q-9 -7 0 -20Z", linear(SUN, HONEY)) for x in (-22.4, 0, 22.4))


def present():
    loop = path("M0 -44C-20 -92 -70 -84 -52 -56C-44 -46 -20 -44 0 -44Z", "none", stroke=CORAL, stroke_width=10, **ROUND)
    dots = "".join(circle(x, y, 4, ICE) for x in (-48, -28, 28, 48) for y in range(8 + (abs(x) == 28) * 12, 76, 24))
    return (loop + group(loop, mirrored=True) + rect(-64, -14, 128, 96, shaded(SEA), radius=5) + dots
            + rect(-64, -14, 128, 9, DEEP, opacity=0.4) + rect(-73, -42, 146, 30, shaded(LAGOON), radius=5)
            + rect(-11, -42, 22, 124, linear(CORAL, darker(CORAL, 0.1))) + circle(0, -47, 10, BRICK))


def bunting():
    """Hangs from edge to edge of 300 by 60 units."""

    def string(start, end, sag, count, shift):
        def at(share):
            return start[0] + (end[0] - start[0]) * share, start[1] + (end[1] - start[1]) * share + sag * 4 * share * (1 - share)

        flags = ""
        for index in range(count):
            (ax, ay), (bx, by) = at((index + 0.08) / count), at((index + 0.92) / count)
            tip = (ax + bx) / 2 - (by - ay) * 1.15, (ay + by) / 2 + (bx - ax) * 1.15
            flags += polygon([(ax, ay), (bx, by), tip], shaded(PARTY[(index + shift) % 6]))
        return flags + line([at(step / 8) for step in range(9)], WALNUT, 0.8)

    return string((-4, 12), (150, 5), 22, 8, 0) + string((150, 5), (304, 12), 22, 8, 2)


def party_hat():
    cone = path("M0 -76L56 70Q0 94 -56 70Z", shaded(LAGOON))
    return (cone + clipped(cone, *(stroke(f"M-70 {y + 20}Q0 {y + 14} 70 {y - 26}", CREAM, 12) for y in (-34, 4, 42)))
            + "".join(circle(x, 82 - x * x / 260, 9, shaded(CORAL)) for x in range(-56, 57, 14)) + star(0, -82, 40, HONEY))


def confetti_rain():
    chance = Random(3)
    return "".join(confetti(x + chance.uniform(-9, 9), y + chance.uniform(-9, 9), 10, chance.choice(PARTY), chance)
                   for x in range(-120, 121, 30) for y in range(-60, 61, 30) if chance.random() < 0.9 - y / 200)


def christmas_tree():
    balls = ((-22, 48, CORAL), (24, 54, SUN), (2, 30, CREAM), (-14, 4, SUN), (17, 8, CORAL), (-2, -34, CORAL), (-34, 62, CREAM))
    return fir(0, 90, 180, "#3a7a68") + "".join(circle(x, y, 5, shaded(c)) for x, y, c in balls) + star(0, -88, 30, HONEY)


def _bauble(x, y, radius, colour, top):
    ball = circle(0, 0, 50, radial(lighter(colour, 0.45), colour, darker(colour, 0.2), x=0.35, y=0.3, radius=0.8))
    pattern = stroke("M-50 -12Q0 4 50 -12M-50 14Q0 30 50 14", CREAM, 3) + "".join(
        circle(at, 9 - at * at / 310, 4, CREAM) for at in range(-36, 37, 18))
    return stroke(f"M{x} {top}V{y}", GOLD, radius / 18) + group(
        rect(-11, -61, 22, 16, GOLD, radius=3), ball, clipped(ball, pattern), x=x, y=y, scale=radius / 50)


def baubles():
    return _bauble(-56, 6, 30, SEA, -100) + _bauble(60, -22, 25, HONEY, -100) + _bauble(8, 54, 37, BRICK, -100)


def golden_star():
    return turned_copies(5, polygon([(0, 0), (0, -100), on_circle(44, -36)], SUN, stroke=SUN, stroke_width=0.5),
                         polygon([(0, 0), (0, -100), on_circle(44, 36)], GOLD))


def fir_garland():
    """Hangs from edge to edge of 300 by 68 units."""
    chance, twigs = Random(6), ""
    needles = "M0 0H40" + "".join(f"M{at} 0l7 -6M{at} 0l7 6" for at in range(2, 40, 3))
    for colour, reach in (("#2f6f5e", 1), ("#4f8f72", 0.85), ("#7fae86", 0.62)):
        for x in range(-10, 311, 11):
            twigs += group(stroke(needles, colour, 1.2), x=x, y=chance.uniform(-6, 2), turned=90 + chance.uniform(-55, 55),
                           scale=reach * (0.62 + abs(x - 150) / 420))
    red = "".join(circle(x + dx, y + dy, 2.4, shaded(CORAL)) for x, y in ((14, 20), (62, 14), (112, 12), (186, 11), (236, 15), (284, 22))
                  for dx, dy in ((0, 0), (4.4, 1), (1.6, 4.2)))
    return _bauble(30, 56, 9, CORAL, 0) + _bauble(56, 43, 6.5, HONEY, 0) + _bauble(268, 55, 9, HONEY, 0) + _bauble(
        243, 42, 6.5, CORAL, 0) + twigs + red


def snowman():
    snow = radial("#ffffff", (0.6, ICE), SKY, x=0.38, y=0.32, radius=0.8)
    return (stroke("M-40 14L-82 -14M-68 -5L-70 -22M40 14L82 -14M68 -5L84 0", WALNUT, 4) + circle(0, 44, 54, snow)
            + circle(0, -32, 38, snow) + path("M-32 -8Q0 6 32 -8L34 5Q30 8 26 9L32 42L15 44L12 13Q-14 16 -34 5Z", shaded(CORAL))
            + "".join(circle(x, y, 3.6, INK) for x, y in ((-13, -38), (13, -38), (-2, 36), (-2, 54), (-2, 72)))
            + polygon([(-2, -32), (26, -25), (-2, -22)], "#e8924a") + stroke("M-13 -18Q-4 -11 6 -15", INK, 2)
            + group(rect(-24, -36, 48, 36, shaded(DEEP), radius=4), rect(-24, -12, 48, 8, HONEY),
                    rect(-37, -4, 74, 7, DEEP, radius=3), x=-4, y=-60, turned=-8))


CLIPARTS = {
    "herz": one_heart, "herzen": hearts, "ringe": rings, "glaeser": glasses, "liebesbrief": love_letter,
    "mond": moon, "regenbogen": rainbow, "baer": bear, "entchen": duckling, "mobile": mobile,
    "luftballons": balloons, "torte": birthday_cake, "geschenk": present, "partyhut": party_hat,
    "konfettiregen": confetti_rain, "tannenbaum": christmas_tree, "kugeln": baubles, "stern": golden_star,
    "schneeflocke": lambda: snowflake(0, 0, 200, LAGOON) + circle(0, 0, 11, SKY), "schneemann": snowman,
}
