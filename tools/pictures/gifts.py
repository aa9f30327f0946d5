"""Engraved things, and frames."""

from math import cos, pi, sin

from photos import photo
from stages import *
from things import cup, plant, twig

BURNT = "#6d4022"


def _sun(x, y, size, colour, width):
    """A rising sun in lines."""
    rays = "".join(
        f"M{x + cos(a) * size * .62:.2f} {y - sin(a) * size * .62:.2f}L{x + cos(a) * size:.2f} {y - sin(a) * size:.2f}"
        for a in (pi * i / 8 for i in range(9))
    )
    return path(
        f"M{x - size * .45:.2f} {y:.2f}a{size * .45:.2f} {size * .45:.2f} 0 0 1 {size * .9:.2f} 0M{x - size * 1.1:.2f} {y:.2f}h{size * 2.2:.2f}"
        + rays,
        stroke=colour,
        stroke_width=width,
        stroke_linecap="round",
    )


def breakfast_board():
    width, height = 106, 68
    grain = "".join(
        line(
            [
                (0, 5 + i * 5.4),
                (35, 5 + i * 5.4 + (i * 31 % 5 - 2) * 0.6),
                (70, 5 + i * 5.4 + (i * 17 % 5 - 2) * 0.7),
                (width, 5 + i * 5.4),
            ],
            "#c48f5f",
            0.45,
            opacity=0.55,
        )
        for i in range(12)
    )
    board = group(
        shadow(0, 0, width, height, 5),
        rect(0.8, 1.6, width, height, "#a8744a", radius=7),
        rect(0, 0, width, height, linear("#f0cfa2", "#e0b27f", angle=30), radius=7),
        clipped(rect(0, 0, width, height, "#000", radius=7), grain),
        circle(width - 9, 9, 3.2, "#a8744a"),
        circle(width - 8.6, 9.5, 2.5, "#d9e6e0"),
        _sun(width / 2, 27, 14, BURNT, 1),
        text(width / 2, 44, "Guten Morgen,", 12.5, BURNT, "Dancing Script", text_anchor="middle"),
        text(width / 2, 58, "Lina", 14.5, BURNT, "Dancing Script", text_anchor="middle", font_weight="bold"),
        x=58,
        y=9,
        turned=-3,
    )
    slice_ = group(
        shadow(0, 0, 30, 30, 2.5),
        path("M3 30Q-1 30 0 24L1 12C-5 2 6 -3 15 -2C24 -3 35 2 29 12L30 24Q31 30 27 30Z", "#a8693b"),
        path("M5 28Q2 28 3 23L4 12C-1 5 8 0 15 1C22 0 31 5 26 12L27 23Q28 28 25 28Z", "#f3d7a5"),
        path(
            "M8 24C4 18 9 14 8 9C14 5 18 9 23 8C24 14 20 18 22 23C16 26 12 22 8 24Z",
            linear("#c94f4b", "#9d3038"),
            opacity=0.92,
        ),
        x=180,
        y=12,
        turned=12,
        scale=1.02,
    )
    egg = (
        circle(191, 67, 13, linear(SNOW, darker(SNOW, 0.14)))
        + circle(191, 67, 9.5, "#e3ece6")
        + ellipse(191, 66, 7, 7.6, radial("#fff3e2", "#eac6a2", x=0.35, y=0.3))
    )
    return (
        cloth(colour="#d7e6e0", seed=9)
        + window_light(at=0.25, strength=0.5)
        + board
        + slice_
        + shadow(180, 56, 22, 22, 2.5)
        + egg
        + cup(28, 26, 30)
        + twig(14, 74, 34, MOSS, turned=-8)
    )


def coasters():
    def stone(x, y, turned, mark):
        edge = [
            (1, 0),
            (12, 0.8),
            (24, -0.3),
            (37, 0.6),
            (40, 2),
            (39.4, 14),
            (40.5, 27),
            (39.6, 39),
            (28, 40),
            (14, 39.3),
            (2, 40.4),
            (0, 38),
            (0.7, 25),
            (-0.4, 12),
        ]
        chips = "".join(
            line([(3, 6 + i * 8), (16, 4 + i * 8.3), (37, 7 + i * 7.8)], "#8fa0a2", 0.35, opacity=0.28)
            for i in range(5)
        )
        return group(
            shadow(0, 0, 40, 40, 3.5),
            polygon(edge, linear("#5d6b6f", "#39474c", angle=50)),
            chips,
            mark,
            x=x,
            y=y,
            turned=turned,
            scale=0.96,
        )

    chalk = dict(stroke="#dfe7e5", stroke_width=0.9, stroke_linecap="round", stroke_linejoin="round")
    hills = path(
        "M6 27L15 13L20 20L25 14L34 27ZM12.4 17.2l2.6 2 2 -2.6M23 17l2.4 1.8 2 -1.5M6 31q3.5 -2 7 0t7 0t7 0t7 0",
        **chalk,
    )
    names = text(20, 19, "Mia", 11, "#dfe7e5", "Dancing Script", text_anchor="middle") + text(
        20, 31, "& Jonas", 9.5, "#dfe7e5", "Dancing Script", text_anchor="middle"
    )
    heart = path("M20 31C8 23 6 16 11 12C15 9.5 19 12 20 16C21 12 25 9.5 29 12C34 16 32 23 20 31Z", **chalk)
    vine = text(20, 26, "Prost!", 13, "#dfe7e5", "Dancing Script", text_anchor="middle", font_weight="bold") + path(
        "M9 31h22", **chalk
    )
    glass = (
        blurred(2, circle(205, 30, 15, INK), opacity=0.3)
        + circle(202, 26, 15, "#ffffff", fill_opacity=0.3, stroke="#ffffff", stroke_width=1)
        + circle(202, 26, 11, radial("#c2505a", "#7b2a3c"))
        + path("M193 22a11 11 0 0 1 8 -7", stroke="#ffffff", stroke_width=1.3, opacity=0.7, stroke_linecap="round")
    )
    return (
        oak_table(tone="#cda274", seed=6)
        + window_light(at=0.3)
        + stone(10, 25, -7, hills)
        + stone(56, 10, 4, names)
        + stone(103, 34, -3, heart)
        + stone(148, 12, 6, vine)
        + glass
        + twig(176, 77, 36, MOSS, turned=-10)
    )


def key_ring():
    tag_ = (
        shadow(0, 0, 88, 52, 4.5)
        + rect(0.6, 1.4, 88, 52, BARK, radius=8)
        + rect(0, 0, 88, 52, linear("#8f6244", "#6a4731", angle=30), radius=8)
        + clipped(
            rect(0, 0, 88, 52, "#000", radius=8),
            *(
                line(
                    [
                        (-2, 4 + i * 5),
                        (30, 4 + i * 5 + (i * 29 % 5 - 2)),
                        (60, 3 + i * 5 + (i * 13 % 5 - 2)),
                        (90, 5 + i * 5),
                    ],
                    "#4b3022",
                    0.5,
                    opacity=0.55,
                )
                for i in range(11)
            ),
        )
        + path(
            "M28 19l8.5 -7.5 8.5 7.5M30.3 17.5v9h12.4v-9M35 26.5v-5h3.4v5",
            stroke="#f0d3aa",
            stroke_width=1.1,
            stroke_linejoin="round",
            stroke_linecap="round",
            transform="translate(10.5 -1)",
        )
        + text(47, 42, "Zuhause", 15, "#f0d3aa", "Dancing Script", text_anchor="middle", font_weight="bold")
        + circle(9, 26, 4.2, "#3a261b")
        + circle(9, 26, 3.2, "#b78b62")
    )
    ring = circle(0, 0, 15, "none", stroke="#8d9694", stroke_width=3) + circle(
        0, 0, 15, "none", stroke="#e8ecea", stroke_width=1
    )
    key = (
        circle(0, 0, 9, "none", stroke="#c79a45", stroke_width=4.4)
        + rect(8, -2.2, 36, 4.4, linear("#e8c578", "#b98632"), radius=1)
        + rect(34, 1, 4, 7, "#c79a45")
        + rect(40, 1, 3.4, 5, "#c79a45")
    )
    silver = (
        circle(0, 0, 9.5, "#b9c2c0")
        + circle(-3, 0, 2.8, "#e7d3bd")
        + rect(8, -3, 32, 6, linear("#dfe5e3", "#98a3a1"), radius=1)
        + path("M16 3l3 3 3 -2 3 3 4 -3 3 2 4 -3Z", "#98a3a1")
    )
    strap = line([(62, 45), (76, 38), (93, 42)], "#8a4b2f", 5.5) + line([(62, 45), (76, 38), (93, 42)], "#b36a45", 3)
    return (
        cloth(colour="#f0ddc9", seed=12)
        + window_light(at=0.3, strength=0.45)
        + group(blurred(1.6, group(key, x=2, y=3), opacity=0.3), key, x=38, y=58, turned=152)
        + group(blurred(1.6, group(silver, x=2, y=3), opacity=0.3), silver, x=40, y=36, turned=208)
        + blurred(1.5, group(ring, x=52, y=50), opacity=0.35)
        + group(ring, x=50, y=46)
        + group(tag_, x=88, y=18, turned=-5)
        + strap
        + twig(182, 78, 36, FIR, turned=-28)
    )


def frames():
    def frame(x, foot, width, height, scene, wood, wide=4.2, mat=5):
        y = foot - height
        return (
            shadow(x, y, width, height, 4, opacity=0.4)
            + rect(x, y, width, height, linear(lighter(wood, 0.3), wood, darker(wood, 0.18), angle=55), radius=0.6)
            + path(
                f"M{x:.1f} {y:.1f}l{wide} {wide}M{x + width:.1f} {y:.1f}l{-wide} {wide}M{x:.1f} {foot:.1f}l{wide} {-wide}M{x + width:.1f} {foot:.1f}l{-wide} {-wide}",
                stroke=darker(wood, 0.3),
                stroke_width=0.35,
            )
            + rect(x + wide, y + wide, width - 2 * wide, height - 2 * wide, "#fffdf8")
            + rect(x + wide, y + wide, width - 2 * wide, 1.2, INK, opacity=0.14)
            + photo(scene, x + wide + mat, y + wide + mat, width - 2 * (wide + mat), height - 2 * (wide + mat))
            + polygon(
                [
                    (x + width * 0.62, y + wide),
                    (x + width * 0.8, y + wide),
                    (x + width * 0.5, foot - wide),
                    (x + width * 0.32, foot - wide),
                ],
                "#ffffff",
                opacity=0.13,
            )
        )

    return (
        wall(colour="#d6e5e0")
        + window_light(at=0.3, strength=0.45)
        + rect(-1, 77, 226, 12, linear(lighter(OAK, 0.25), darker(OAK, 0.05)))
        + rect(-1, 77, 226, 0.7, SNOW, opacity=0.7)
        + frame(58, 79, 52, 70, "grandparents", OAK)
        + frame(150, 79, 52, 60, "swing", "#f6f2ea")
        + frame(100, 81, 62, 48, "friends", WALNUT, 4, 4)
        + plant(30, 80, 54, CORAL, MOSS)
    )


ARTICLES = {"LAS000001": breakfast_board, "LAS000002": coasters, "LAS000003": key_ring, "GIF000001": frames}
