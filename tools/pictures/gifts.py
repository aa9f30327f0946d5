"""Gifts with photos on them, and frames."""

from cliparts_outdoors import smiling_sun
from furniture import CUP_LIGHT, puzzle_lines
from photos import photo
from stages import *
from things import cup, plant, twig


def breakfast_board():
    width, height = 106, 68
    board = group(
        shadow(0, 0, width, height, 5),
        rect(0.6, 1.2, width, height, "#cfc3ad", radius=6),
        rect(0, 0, width, height, CREAM, radius=6),
        clipped(circle(78, 34, 24, "#000"), photo("laughing_girl", 54, 10, 48, 48)),
        group(smiling_sun(), x=28, y=19, scale=0.13),
        text(28, 43, "Guten Morgen,", 8.4, BRICK, "Dancing Script", text_anchor="middle", font_weight="bold"),
        text(28, 56, "Lina", 12.5, DEEP, "Dancing Script", text_anchor="middle", font_weight="bold"),
        x=58,
        y=11,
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
    def coaster(x, y, turned, scene):
        face = rect(0, 0, 40, 40, "#000", radius=4)
        cork = rect(0.6, 1.2, 40, 40, "#a8744a", radius=4)
        return group(shadow(0, 0, 40, 40, 3.5), cork, clipped(face, photo(scene, 0, 0, 40, 40)), x=x, y=y, turned=turned)

    glass = (
        blurred(2, circle(205, 30, 15, INK), opacity=0.3)
        + circle(202, 26, 15, "#ffffff", fill_opacity=0.3, stroke="#ffffff", stroke_width=1)
        + circle(202, 26, 11, radial("#c2505a", "#7b2a3c"))
        + path("M193 22a11 11 0 0 1 8 -7", stroke="#ffffff", stroke_width=1.3, opacity=0.7, stroke_linecap="round")
    )
    return (
        oak_table(tone="#cda274", seed=6)
        + window_light(at=0.3)
        + coaster(9, 27, -7, "sailing")
        + coaster(55, 10, 4, "friends")
        + coaster(98, 36, -3, "air_show")
        + coaster(143, 12, 6, "best_friend")
        + glass
        + twig(176, 77, 36, MOSS, turned=-10)
    )


def puzzle():
    """Nearly done: two pieces lie beside it."""
    width, height, size = 108, 72, 12
    picture = photo("beach_walk", 0, 0, width, height)
    cuts = puzzle_lines(width, height, size)
    piece = path(
        "M0 0h4.6c-3.4 -4.6 6.2 -4.6 2.8 0H12v4.6c-4.6 -3.4 -4.6 6.2 0 2.8V12H7.4c3.4 4.6 -6.2 4.6 -2.8 0H0V7.4"
        "c4.6 3.4 4.6 -6.2 0 -2.8Z",
        "#000",
    )

    def loose(x, y, turned, from_x, from_y):
        face = clipped(piece, group(picture, x=-from_x, y=-from_y))
        return group(blurred(0.7, group(piece, x=0.7, y=1), opacity=0.4), face, x=x, y=y, turned=turned, scale=1.25)

    whole = group(
        shadow(0, 0, width, height, 2.5),
        picture,
        group(path(cuts, stroke="#ffffff", stroke_width=0.3, opacity=0.6), x=0.3, y=0.3),
        path(cuts, stroke=INK, stroke_width=0.3, opacity=0.5),
        x=46,
        y=10,
        turned=-2,
    )
    pieces = loose(172, 14, 18, 26, 18) + loose(194, 46, -24, 70, 48) + loose(168, 58, 8, 10, 38) + loose(14, 44, -14, 76, 6)
    return oak_table(seed=5) + window_light(at=0.3) + whole + pieces


def mugs():
    def mug(x, scene, is_mirrored):
        body = "M0 0V46Q0 53 7 53H41Q48 53 48 46V0Z"
        handle = "M22 12C47 5 47 45 22 41"
        handle = path(handle, stroke="#cfd2cd", stroke_width=6.4) + path(handle, stroke=SNOW, stroke_width=4.8)
        band = path("M0 5Q24 10 48 5V45Q24 51 0 45Z", "#000")
        steam = "".join(line([(at, -5), (at - 2, -10), (at + 2, -15), (at, -20)], "#ffffff", 1.6) for at in (18, 29))
        return group(
            blurred(1.6, ellipse(28, 53, 30, 2.6, INK), opacity=0.35),
            group(handle, x=24, mirrored=is_mirrored),
            path(body, SNOW),
            clipped(band, photo(scene, 0, 4, 48, 45, False)),
            path(body, CUP_LIGHT),
            ellipse(24, 0, 24, 3.4, "#e6e7e1"),
            ellipse(24, 0.7, 21, 2.2, WALNUT),
            blurred(0.6, steam, opacity=0.8),
            x=x,
            y=26,
        )

    table = rect(-1, 70, 226, 20, linear(lighter(OAK, 0.25), darker(OAK, 0.05)))
    return (
        wall(colour="#f1dcc8")
        + window_light(at=0.3, strength=0.45)
        + table
        + plant(204, 74, 48, SNOW, MOSS)
        + mug(50, "grandparents", True)
        + mug(112, "best_friend", False)
    )


def key_ring():
    """No tile shows it; the basket does, where an old project has it as an extra."""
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


ARTICLES = {"GIF000001": frames, "GIF000002": puzzle, "GIF000003": mugs, "GIF000004": breakfast_board, "GIF000005": coasters}
ARTICLES["LAS000003"] = key_ring
