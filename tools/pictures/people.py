"""People: portraits from the front, and whole figures seen from behind."""

from dataclasses import dataclass

from colours import *
from svg import *


@dataclass
class Look:
    skin: str = PEACH
    hair: str = WALNUT
    cut: str = "short"  # short, bob, long, bun, tails, curls, bald, tuft
    top: str = TEAL
    glasses: bool = False
    beard: bool = False
    laughing: bool = True
    hat: str = None


def _hair_behind(look):
    colour = linear(look.hair, darker(look.hair, 0.25))
    match look.cut:
        case "long":
            return path(
                "M-46 -20C-52 -62 52 -62 47 -18C50 20 56 62 44 88C20 98 -20 98 -44 88C-56 60 -50 20 -46 -20Z", colour
            )
        case "bob":
            return path(
                "M-45 -18C-52 -62 52 -62 45 -18C50 10 52 34 44 46C20 54 -20 54 -44 46C-52 34 -50 10 -45 -18Z", colour
            )
        case "bun":
            return circle(4, -62, 17, colour) + circle(0, -62, 12, lighter(look.hair, 0.12))
        case "tails":
            return "".join(
                path(f"M{s * 34} -22C{s * 66} -40 {s * 76} 6 {s * 62} 44C{s * 48} 36 {s * 44} 8 {s * 34} -8Z", colour)
                + circle(s * 40, -20, 5.5, CORAL)
                for s in (-1, 1)
            )
        case "curls":
            return "".join(
                circle(x, y, r, colour)
                for x, y, r in (
                    (-38, -26, 20),
                    (-44, 0, 17),
                    (-26, -46, 20),
                    (0, -52, 22),
                    (26, -46, 20),
                    (38, -26, 20),
                    (44, 0, 17),
                    (-40, 18, 13),
                    (40, 18, 13),
                )
            )
    return ""


def _hair_before(look):
    colour = linear(lighter(look.hair, 0.18), look.hair, angle=60)
    match look.cut:
        case "short":
            return path(
                "M-41 -2C-46 -48 -24 -58 4 -57C34 -58 46 -36 41 -1C38 -12 36 -20 30 -27C10 -22 -14 -26 -26 -36C-30 -24 -38 -16 -41 -2Z",
                colour,
            )
        case "long" | "bob" | "bun" | "tails":
            return path(
                "M-42 8C-48 -44 -26 -58 2 -57C32 -58 47 -40 42 8C40 -10 34 -24 20 -36C2 -20 -26 -14 -36 -14C-40 -6 -41 2 -42 8Z",
                colour,
            )
        case "curls":
            return "".join(
                circle(x, y, r, lighter(look.hair, 0.1))
                for x, y, r in ((-30, -34, 12), (-14, -43, 13), (5, -46, 13), (23, -40, 13), (34, -28, 10))
            )
        case "bald":
            return "".join(
                path(f"M{s * 41} 6C{s * 50} -4 {s * 50} -22 {s * 38} -28C{s * 41} -18 {s * 38} -8 {s * 41} 6Z", colour)
                for s in (-1, 1)
            )
        case "tuft":
            return path("M-8 -50C-6 -62 8 -66 14 -58C8 -58 6 -54 8 -50Z", colour)
    return ""


def _face(look):
    ink = darker(look.hair if look.cut != "tuft" else WALNUT, 0.55)
    blush = radial((0, CORAL, 0.5), (1, CORAL, 0))
    parts = "".join(circle(s * 23, 13, 10, blush) for s in (-1, 1))
    for s in (-1, 1):
        if look.laughing:
            parts += path(f"M{s * 16 - 7} 0q7 -8 14 0", stroke=ink, stroke_width=3.6, stroke_linecap="round")
        else:
            parts += ellipse(s * 16, -1, 3.7, 4.6, ink) + circle(s * 16 + 1.2, -2.6, 1.3, "#ffffff")
        parts += path(
            f"M{s * 16 - 7} -12q7 -4.5 14 0",
            stroke=mix(look.hair, look.skin, 0.15),
            stroke_width=3,
            stroke_linecap="round",
        )
    parts += path("M-2 8q4 5 6 0", stroke=darker(look.skin, 0.3), stroke_width=2.6, stroke_linecap="round")
    if look.beard:
        parts += path(
            "M-40 2C-40 34 -26 54 0 54C26 54 40 34 40 2C34 14 24 14 14 13C6 10 -6 10 -14 13C-24 14 -34 14 -40 2Z",
            linear(look.hair, darker(look.hair, 0.15)),
        )
    if look.laughing:
        parts += path("M-14 19Q0 24 14 19Q12 36 0 36Q-12 36 -14 19Z", "#8d3b36") + path(
            "M-12 20Q0 24.5 12 20Q11 26 0 26.5Q-11 26 -12 20Z", "#ffffff"
        )
    else:
        parts += path("M-11 22Q0 31 11 22", stroke="#a64d43", stroke_width=3.4, stroke_linecap="round")
    if look.glasses:
        parts += "".join(
            circle(s * 16, 0, 12, "#ffffff", fill_opacity=0.2, stroke=SLATE, stroke_width=2.6) for s in (-1, 1)
        )
        parts += path("M-4 -1q4 -3 8 0M-28 -2l-12 -3M28 -2l12 -3", stroke=SLATE, stroke_width=2.6)
    return parts


def portrait(x, y, size, look, turned=0, shoulders=True):
    """Head and shoulders; `x`, `y` is the middle of the face and `size` the height of the head."""
    skin = linear(lighter(look.skin, 0.25), look.skin, darker(look.skin, 0.08), angle=40)
    body = path(
        "M-82 150C-82 92 -56 76 -22 68L22 68C56 76 82 92 82 150L82 420L-82 420Z",
        linear(lighter(look.top, 0.15), darker(look.top, 0.12), angle=60),
    )
    neck = path("M-15 36L-17 70Q0 88 17 70L15 36Z", darker(look.skin, 0.13))
    head = path("M-40 -8C-42 -44 -22 -54 0 -54C22 -54 42 -44 40 -8C40 26 22 50 0 50C-22 50 -40 26 -40 -8Z", skin)
    ears = "".join(ellipse(s * 40, 2, 6, 9, darker(look.skin, 0.05)) for s in (-1, 1))
    hat = ""
    if look.hat:
        hat = (
            path("M-44 -18C-46 -66 46 -66 44 -18Q0 -34 -44 -18Z", linear(lighter(look.hat, 0.2), look.hat))
            + path("M-47 -15Q0 -34 47 -15L45 -25Q0 -45 -45 -25Z", darker(look.hat, 0.15))
            + circle(0, -60, 9, lighter(look.hat, 0.45))
        )
    whole = group(
        _hair_behind(look),
        (body if shoulders else "") + neck,
        group(ears, head, _face(look), _hair_before(look), hat, turned=turned),
    )
    return group(whole, x=x, y=y, scale=size / 104)


@dataclass
class Figure:
    """Somebody seen from behind. Hands hang at a distance from the shoulder, in parts of the height."""

    hair: str = WALNUT
    top: str = TEAL
    legs: str = SLATE
    skin: str = PEACH
    child: bool = False
    dress: bool = False
    long_hair: bool = False
    left: tuple = (-0.08, 0.33)
    right: tuple = (0.08, 0.33)
    step: float = 0.05
    boots: str = None


def figure(x, foot, height, who, left_hand=None, right_hand=None):
    """Who holds something or somebody has a hand at that very place."""
    h = height
    head = h * (0.105 if who.child else 0.072)
    neck = foot - h + 2 * head
    hips = foot - h * (0.42 if who.child else 0.47)
    wide = h * (0.105 if who.child else 0.092)
    limb = h * (0.055 if who.child else 0.045)
    parts = ""
    for s in (-1, 1):
        knee = (x + s * (wide * 0.55 + who.step * h * 0.3), (hips + foot) / 2)
        parts += line(
            [(x + s * wide * 0.45, hips), knee, (x + s * (wide * 0.5 + who.step * h), foot - limb * 0.4)],
            who.skin if who.dress else who.legs,
            limb * (1 if who.dress else 1.35),
        )
        parts += ellipse(
            x + s * (wide * 0.55 + who.step * h), foot - limb * 0.2, limb * 0.8, limb * 0.42, who.boots or BARK
        )
        if who.boots:
            parts += line(
                [
                    (x + s * (wide * 0.5 + who.step * h), foot - h * 0.13),
                    (x + s * (wide * 0.5 + who.step * h), foot - limb * 0.4),
                ],
                who.boots,
                limb * 1.5,
            )
    shoulder = neck + head * 0.55
    for s, (dx, dy), held in ((-1, who.left, left_hand), (1, who.right, right_hand)):
        start = (x + s * wide * 0.8, shoulder + limb * 0.45)
        hand = held or (start[0] + dx * h, shoulder + dy * h)
        elbow = ((start[0] + hand[0]) / 2 + s * limb * 0.3, (start[1] + hand[1]) / 2 + limb * 0.3)
        parts += line([start, elbow, hand], who.skin, limb * 0.8) + line([start, elbow], darker(who.top, 0.1), limb)
    cloth = linear(lighter(who.top, 0.22), who.top, darker(who.top, 0.12), angle=20)
    hem = hips + (h * 0.17 if who.dress else h * 0.03)
    flare = wide * (1.75 if who.dress else 1.02)
    parts += path(
        f"M{x - wide:.2f} {shoulder + limb * .2:.2f}Q{x - wide * .9:.2f} {shoulder - limb * .3:.2f} {x - wide * .3:.2f} {shoulder - limb * .4:.2f}"
        f"L{x + wide * .3:.2f} {shoulder - limb * .4:.2f}Q{x + wide * .9:.2f} {shoulder - limb * .3:.2f} {x + wide:.2f} {shoulder + limb * .2:.2f}"
        f"L{x + wide * .8:.2f} {(shoulder + hips) / 2:.2f}L{x + flare:.2f} {hem:.2f}Q{x:.2f} {hem + limb * .6:.2f} {x - flare:.2f} {hem:.2f}"
        f"L{x - wide * .8:.2f} {(shoulder + hips) / 2:.2f}Z",
        cloth,
    )
    parts += rect(x - head * 0.35, neck - head * 0.3, head * 0.7, head * 0.9, darker(who.skin, 0.1))
    if who.long_hair:
        parts += path(
            f"M{x - head:.2f} {neck - head:.2f}Q{x - head * 1.15:.2f} {neck + head * .7:.2f} {x - head * .7:.2f} {neck + head * 1.1:.2f}"
            f"L{x + head * .7:.2f} {neck + head * 1.1:.2f}Q{x + head * 1.15:.2f} {neck + head * .7:.2f} {x + head:.2f} {neck - head:.2f}Z",
            who.hair,
        )
    return parts + ellipse(
        x, neck - head * 0.95, head * 0.92, head, linear(lighter(who.hair, 0.25), who.hair, angle=45)
    )
