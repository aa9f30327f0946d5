"""Small things that patterns, cliparts and masks share. Each lies around the place that it is given."""

from math import cos, pi, sin

from colours import *
from svg import *

HEART = "M0 44C-22 26 -50 8 -50 -18C-50 -46 -12 -54 0 -24C12 -54 50 -46 50 -18C50 8 22 26 0 44Z"
ROUND = dict(stroke_linecap="round", stroke_linejoin="round")


def shaded(colour, angle=55):
    return linear(lighter(colour, 0.28), colour, darker(colour, 0.1), angle=angle)


def stroke(commands, colour, width, **style):
    return path(commands, stroke=colour, stroke_width=width, **ROUND, **style)


def on_circle(radius, degrees):
    """Clockwise from the top."""
    return radius * sin(degrees * pi / 180), -radius * cos(degrees * pi / 180)


def turned_copies(count, *content):
    return "".join(group(*content, turned=index * 360 / count) for index in range(count))


def heart(x, y, size, fill, turned=0):
    return group(path(HEART, fill), x=x, y=y, scale=size / 100, turned=turned)


def star(x, y, size, fill, turned=0, points=5, waist=0.5):
    corners = [on_circle(46 * (waist if index % 2 else 1), index * 180 / points) for index in range(2 * points)]
    return group(polygon(corners, fill, stroke=fill, stroke_width=8, **ROUND), x=x, y=y, scale=size / 100, turned=turned)


def sparkle(x, y, size, fill):
    return group(path("M0 -50Q6 -6 50 0Q6 6 0 50Q-6 6 -50 0Q-6 -6 0 -50Z", fill), x=x, y=y, scale=size / 100)


def leaf(x, y, length, colour, turned=0, width=1.0):
    """Grows from its place to the right."""
    w = 26 * width
    return group(
        path(f"M0 0C22 {-w:.0f} 66 {-w:.0f} 100 0C66 {w:.0f} 22 {w:.0f} 0 0Z", colour),
        path(f"M0 0C22 {-w:.0f} 66 {-w:.0f} 100 0Z", lighter(colour, 0.18)),
        x=x, y=y, scale=length / 100, turned=turned)


def sprig(x, y, length, colour, turned=0, pairs=4):
    leaves = "".join(leaf(12 + index * 62 / pairs, 0, 34 - index * 2, colour, side * 38)
                     for index in range(pairs) for side in (-1, 1))
    return group(stroke("M0 0H74", darker(colour, 0.1), 1.6), leaves, leaf(70, 0, 30, colour),
                 x=x, y=y, scale=length / 100, turned=turned)


def berries(x, y, length, colour, turned=0):
    ends = ((96, 0), (74, -24), (70, 24), (44, -24))
    return group(*(stroke(f"M0 0Q{a * 0.6:.0f} 0 {a} {b}", MOSS, 2.6) for a, b in ends),
                 *(circle(a, b, 9.5, shaded(colour)) for a, b in ends), x=x, y=y, scale=length / 100, turned=turned)


def blossom(x, y, size, colour, middle=HONEY, petals=5, turned=0):
    petal = ellipse(0, -27, min(21, 105 / petals), 23, linear(lighter(colour, 0.3), colour))
    return group(turned_copies(petals, petal), circle(0, 0, 12, middle),
                 turned_copies(7, circle(0, -7, 1.7, darker(middle, 0.25))), x=x, y=y, scale=size / 100, turned=turned)


def rose(x, y, size, colour, turned=0):
    rings = "".join(
        group(turned_copies(5, circle(0, -24, 26, linear(lighter(colour, light), (0.75, mix(colour, BRICK, 0.3))))),
              scale=scale, turned=turn)
        for scale, turn, light in ((1, 0, 0.5), (0.74, 36, 0.4), (0.5, 8, 0.3), (0.28, 40, 0.2)))
    return group(rings, turned_copies(5, circle(0, -4, 2.2, SUN)), x=x, y=y, scale=size / 100, turned=turned)


def lemon(x, y, size, turned=0):
    return group(
        path("M-50 0C-46 -6 -42 -8 -40 -12C-24 -40 24 -40 40 -12C42 -8 48 -6 50 0C48 6 42 8 40 12C24 40 -24 40 -40 12"
             "C-42 8 -46 6 -50 0Z", linear("#fbe59b", "#f2c552")),
        stroke("M-24 -14Q-12 -25 6 -23", CREAM, 3.5, opacity=0.8), x=x, y=y, scale=size / 100, turned=turned)


def snowflake(x, y, size, colour, turned=0):
    arm = stroke("M0 0V-48M-10 -42L0 -33L10 -42M-13 -28L0 -17L13 -28", colour, 4)
    return group(turned_copies(6, arm), x=x, y=y, scale=size / 100, turned=turned)


def puff(x, y, size, fill):
    """A cloud as children draw it."""
    return group(path("M-34 22C-56 22 -56 -8 -35 -8C-36 -32 -2 -40 8 -18C18 -28 36 -20 34 -6C56 -6 54 22 34 22Z", fill),
                 x=x, y=y, scale=size / 100)


def confetti(x, y, size, colour, chance):
    piece = chance.choice((circle(0, 0, 3.4, colour), rect(-6, -2.2, 12, 4.4, colour, radius=1),
                           stroke("M-9 0q3 -5 6 0t6 0t6 0", colour, 2.2), star(0, 0, 11, colour)))
    return group(piece, x=x, y=y, scale=size / 10, turned=chance.uniform(0, 180))
