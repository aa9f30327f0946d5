"""Photo books, lying open and closed on a table."""

from photos import photo
from stages import *
from things import cup, twig


def closed_book(x, y, width, height, cover, title, turned=0.0, band=None, thick=2.6):
    """A bound book from above, a little from the front right, so that its pages show."""
    pages = (
        polygon(
            [
                (width, 1),
                (width + thick, thick),
                (width + thick, height + thick),
                (thick, height + thick),
                (1, height),
                (width, height),
            ],
            linear("#f4efe4", "#d8cdb9", angle=20),
        )
        + "".join(
            path(f"M{width + i:.2f} {1 + i:.2f}V{height + i:.2f}H{1 + i:.2f}", stroke="#bfb39d", stroke_width=0.25)
            for i in (0.7, 1.4, 2.1)
            if i < thick
        )
        + path(
            f"M{width + thick:.2f} {thick:.2f}V{height + thick:.2f}H{thick:.2f}",
            stroke=darker(band or SLATE, 0.2),
            stroke_width=0.9,
        )
    )
    plate_width = min(width * 0.88, len(title) * 2.75 + 9)
    plate = rect(
        (width - plate_width) / 2, height * 0.09, plate_width, 9.4, "#fffdf7", radius=0.8, opacity=0.93
    ) + text(
        width / 2, height * 0.09 + 6.9, title, 5.9, DEEP, "Dancing Script", text_anchor="middle", font_weight="bold"
    )
    hinge = rect(2.6, 0, 1.1, height, linear((0, "#1d3034", 0.32), (1, "#ffffff", 0.25), angle=0))
    return group(
        shadow(0, 0, width + thick, height + thick, 4.5),
        pages,
        photo(cover, 0, 0, width, height),
        plate,
        hinge,
        x=x,
        y=y,
        turned=turned,
    )


def open_book(x, y, width, height, left, right, turned=0.0):
    """`width` is that of one page. The left page is one photo, the right one has words under one or two."""
    margin = width * 0.07
    block = rect(-1.2, -0.6, 2 * width + 2.4, height + 2.4, "#d9cfbd", radius=1) + rect(
        -0.6, -0.2, 2 * width + 1.2, height + 1.4, "#efe8da", radius=0.8
    )
    paper = rect(0, 0, 2 * width, height, "#fffefa")
    words = "".join(
        rect(width + margin, height * at, width * share, 0.8, "#b9b5aa")
        for at, share in ((0.82, 0.5), (0.87, 0.62), (0.92, 0.38))
    )
    deep = (height * 0.78 - margin * len(right)) / len(right)
    content = (
        photo(left, 0, 0, width, height)
        + words
        + "".join(
            photo(name, width + margin, margin + index * (deep + margin), width - 2 * margin, deep)
            for index, name in enumerate(right)
        )
    )
    fold = rect(
        width - width * 0.16,
        0,
        width * 0.32,
        height,
        linear(
            (0, "#2d2a26", 0),
            (0.2, "#2d2a26", 0.03),
            (0.36, "#2d2a26", 0.11),
            (0.49, "#2d2a26", 0.34),
            (0.5, "#ffffff", 0.3),
            (0.66, "#ffffff", 0.12),
            (1, "#ffffff", 0),
            angle=0,
        ),
    )
    return group(shadow(0, 0, 2 * width, height, 5), block, paper, content, fold, x=x, y=y, turned=turned)


def spectacles(x, y, size, turned=0):
    lenses = "".join(
        circle(s * 11, 0, 8.5, "#ffffff", fill_opacity=0.25, stroke=WALNUT, stroke_width=1.8) for s in (-1, 1)
    )
    return group(
        blurred(1, group(lenses, x=1.4, y=2), opacity=0.3),
        path(
            "M-19 -3Q-24 -10 -20 -26M19 -3Q24 -10 20 -26M-2.5 -1q2.5 -2.5 5 0",
            stroke=WALNUT,
            stroke_width=1.8,
            stroke_linecap="round",
        ),
        lenses,
        x=x,
        y=y,
        turned=turned,
        scale=size / 40,
    )


def upright():
    return (
        oak_table()
        + window_light(at=0.3)
        + twig(170, 76, 40, MOSS, turned=-32)
        + closed_book(22, 8, 48, 68, "beach_walk", "Unser Sommer", -4)
        + open_book(94, 11, 46, 65, "sailing", ("dunes", "friends"), 2.5)
        + cup(207, 20, 24)
    )


def square():
    return (
        cloth(colour="#dbe8e3")
        + window_light(at=0.2, strength=0.5)
        + open_book(20, 14, 55, 55, "laughing_girl", ("birthday", "best_friend"), -3)
        + closed_book(149, 12, 57, 57, "wedding", "Ja!", 4, PLUM)
        + twig(126, 82, 34, FIR, turned=-62)
    )


def landscape():
    return (
        cloth(colour="#f0dcc8", seed=4)
        + window_light(at=0.35, strength=0.4)
        + closed_book(18, 17, 75, 53, "air_show", "Mit dem Wind", -5, BRICK)
        + open_book(112, 25, 50, 35, "lavender", ("old_town",), 5)
        + spectacles(196, 76, 25, 24)
        + twig(118, 80, 30, MOSS, turned=-6)
    )


def softcover():
    return (
        cloth(colour="#f3e3c8", seed=7)
        + window_light(at=0.3, strength=0.45)
        + closed_book(14, 20, 54, 54, "tulips", "Frühling", -11, thick=0.9)
        + closed_book(42, 13, 57, 57, "holiday_bus", "Unterwegs", 3, thick=0.9)
        + open_book(112, 20, 51, 51, "alps", ("camping", "best_friend"), -3)
    )


ARTICLES = {"DPB000002": softcover, "ALB000020": upright, "ALB000021": square, "ALB000019": landscape}
