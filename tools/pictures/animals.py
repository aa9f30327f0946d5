"""Those who are photographed most after the children."""

from colours import *
from svg import *


def dog(x, y, size, coat=OAK, ears=WALNUT, scarf=None):
    """A dog's head and chest from the front; `x`, `y` is the middle of the head."""
    fur = linear(lighter(coat, 0.3), coat, darker(coat, 0.1), angle=50)
    body = path("M-58 150C-60 90 -40 44 0 40C40 44 60 90 58 150L58 420L-58 420Z", linear(coat, darker(coat, 0.15)))
    bib = path("M-26 150C-28 96 -18 50 0 48C18 50 28 96 26 150L26 420L-26 420Z", SNOW, opacity=0.9)
    skull = path(
        "M-40 -8C-42 -42 -20 -52 0 -52C20 -52 42 -42 40 -8C40 14 30 28 22 38C12 50 -12 50 -22 38C-30 28 -40 14 -40 -8Z",
        fur,
    )
    blaze = path("M-7 -50C-4 -20 -10 -4 -20 12C-26 30 -14 46 0 47C14 46 26 30 20 12C10 -4 4 -20 7 -50Z", SNOW)
    flaps = "".join(
        path(
            f"M{s * 28} -46C{s * 50} -56 {s * 66} -26 {s * 60} 12C{s * 56} 30 {s * 42} 28 {s * 38} 8C{s * 36} -12 {s * 34} -26 {s * 28} -46Z",
            linear(lighter(ears, 0.18), ears, angle=70),
        )
        for s in (-1, 1)
    )
    eyes = "".join(ellipse(s * 19, -8, 5, 6, INK) + circle(s * 19 + 1.6, -10.5, 1.8, "#ffffff") for s in (-1, 1))
    muzzle = (
        path("M-10 30Q0 36 10 30L9 44Q0 58 -9 44Z", CORAL)
        + path("M0 18L0 27M-13 25Q-6 33 0 27Q6 33 13 25", stroke=INK, stroke_width=2.8, stroke_linecap="round")
        + path("M-10 8Q0 3 10 8Q10 17 0 20Q-10 17 -10 8Z", INK)
        + ellipse(-3, 9, 3, 1.6, "#ffffff", opacity=0.5)
    )
    cloth = ""
    if scarf:
        cloth = path(
            "M-36 56Q0 78 36 56L34 68Q18 82 4 84L-8 108L-20 80Q-30 76 -35 68Z",
            linear(lighter(scarf, 0.15), darker(scarf, 0.1)),
        )
    return group(body, bib, cloth, skull, blaze, flaps, eyes, muzzle, x=x, y=y, scale=size / 104)


def cat(x, foot, size, coat=HONEY):
    """Sitting with its back to us, looking out."""
    dark = darker(coat, 0.22)
    tail = line([(24, -8), (48, -2), (62, -16), (56, -34)], coat, 9)
    body = path(
        "M-30 0C-42 -30 -26 -62 -16 -74L16 -74C26 -62 42 -30 30 0Q0 6 -30 0Z",
        linear(lighter(coat, 0.25), coat, dark, angle=20),
    )
    ears = "".join(path(f"M{s * 6} -108L{s * 21} -122L{s * 24} -98Z", coat) for s in (-1, 1))
    head = ellipse(0, -90, 25, 21, linear(lighter(coat, 0.25), coat, angle=40))
    stripes = "".join(
        path(f"M{-w} {y}Q0 {y - 6} {w} {y}", stroke=dark, stroke_width=4, stroke_linecap="round", opacity=0.6)
        for y, w in ((-100, 7), (-92, 9), (-56, 11), (-44, 14), (-31, 16))
    )
    return group(tail, body, ears, head, stripes, x=x, y=foot, scale=size / 122)


def gull(x, y, size):
    return group(
        path(
            "M0 0C-14 -16 -34 -18 -50 -6C-32 -10 -16 -2 -6 8C-2 12 6 12 12 8C22 -4 36 -12 50 -8C36 -20 14 -16 0 0Z",
            linear(SNOW, ICE),
        ),
        path("M-50 -6C-44 -12 -38 -14 -34 -13L-40 -8Z", SLATE),
        path("M50 -8C44 -13 38 -15 34 -14L40 -9Z", SLATE),
        x=x,
        y=y,
        scale=size / 100,
    )
