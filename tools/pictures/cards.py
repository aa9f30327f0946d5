"""Cards, their envelopes, and the samples of cardboard."""

from photos import photo
from stages import *
from things import twig


def envelope(x, y, width, height, colour=BLUSH, liner=ROSE, turned=0.0):
    """The back of an open one, with its lining."""
    dark = darker(colour, 0.09)
    flap = polygon([(0, 0), (width / 2, -height * 0.52), (width, 0)], darker(colour, 0.04)) + polygon(
        [(4, 0), (width / 2, -height * 0.52 + 3.6), (width - 4, 0)], liner
    )
    body = (
        rect(0, 0, width, height, liner)
        + polygon([(0, 0), (width * 0.52, height * 0.56), (0, height)], colour)
        + polygon([(width, 0), (width * 0.48, height * 0.56), (width, height)], lighter(colour, 0.2))
        + path(
            f"M0 {height:.1f}L{width * .46:.1f} {height * .47:.1f}Q{width / 2:.1f} {height * .42:.1f} {width * .54:.1f} {height * .47:.1f}L{width:.1f} {height:.1f}Z",
            linear(lighter(colour, 0.35), dark),
        )
    )
    return group(shadow(0, 0, width, height, 3.5), flap, body, x=x, y=y, turned=turned)


def letter(x, y, width, height, colour=BLUSH, seal=BRICK, turned=0.0):
    """A closed envelope with a seal."""
    return group(
        shadow(0, 0, width, height, 3.5),
        rect(0, 0, width, height, linear(lighter(colour, 0.3), colour, angle=50)),
        path(
            f"M0 {height:.1f}L{width * .42:.1f} {height * .46:.1f}M{width:.1f} {height:.1f}L{width * .58:.1f} {height * .46:.1f}",
            stroke=darker(colour, 0.16),
            stroke_width=0.5,
        ),
        polygon([(0, 0), (width / 2, height * 0.6), (width, 0)], linear(lighter(colour, 0.5), darker(colour, 0.05))),
        path(f"M0 0L{width / 2:.1f} {height * .6:.1f}L{width:.1f} 0", stroke=darker(colour, 0.2), stroke_width=0.5),
        circle(width / 2 + 0.5, height * 0.57 + 0.7, 4.6, darker(seal, 0.4), opacity=0.35),
        circle(width / 2, height * 0.57, 4.6, radial(lighter(seal, 0.25), seal)),
        path(
            f"M{width / 2:.2f} {height * .57 + 2.4:.2f}c-4.6 -3 -2.2 -5.6 0 -3.4c2.2 -2.2 4.6 .4 0 3.4Z",
            lighter(seal, 0.45),
        ),
        x=x,
        y=y,
        turned=turned,
    )


def card(x, y, width, height, scene, words, turned=0.0, colour=DEEP, share=0.76):
    """The front of a folded card."""
    deep = height * share
    return group(
        shadow(0, 0, width, height, 3.8),
        rect(1.1, 0.9, width, height, "#e4dccd"),
        rect(0, 0, width, height, linear("#ffffff", "#f9f4ea", angle=40)),
        photo(scene, 2.4, 2.4, width - 4.8, deep - 2.4),
        text(
            width / 2,
            deep + (height - deep) * 0.68,
            words,
            min((height - deep) * 0.62, width * 1.75 / len(words)),
            colour,
            "Dancing Script",
            text_anchor="middle",
            font_weight="bold",
        ),
        rect(0, 0, 1.6, height, linear((0, "#2d2a26", 0.2), (1, "#2d2a26", 0), angle=0)),
        x=x,
        y=y,
        turned=turned,
    )


def opened(x, y, width, height, scene, turned=0.0):
    """The inside of a folded card."""
    lines = "".join(
        rect(width * (1.5 - share / 2), height * at, width * share, 0.75, "#aaa79d")
        for at, share in ((0.45, 0.6), (0.53, 0.7), (0.61, 0.52), (0.69, 0.64))
    )
    return group(
        shadow(0, 0, width * 2, height, 3.5),
        rect(0, 0, width * 2, height, "#fffefa"),
        photo(scene, 0, 0, width, height),
        text(
            width * 1.5,
            height * 0.3,
            "Danke!",
            height * 0.15,
            BRICK,
            "Dancing Script",
            text_anchor="middle",
            font_weight="bold",
        ),
        lines,
        rect(width - 4, 0, 8, height, linear((0, "#2d2a26", 0), (0.5, "#2d2a26", 0.25), (1, "#2d2a26", 0), angle=0)),
        x=x,
        y=y,
        turned=turned,
    )


def folded():
    return (
        cloth(colour="#dce8e2", seed=3)
        + window_light(at=0.25, strength=0.5)
        + envelope(34, 33, 68, 48, BLUSH, ROSE, -7)
        + card(48, 5, 50, 70, "wedding", "Wir heiraten", -3)
        + twig(112, 74, 44, FIR, turned=-58)
        + opened(130, 16, 40, 56, "baby", 4)
    )


def square():
    return (
        cloth(colour="#f3ddd0", seed=6)
        + window_light(at=0.4, strength=0.4)
        + letter(118, 12, 78, 62, "#a9cbc4", BRICK, 8)
        + card(40, 9, 68, 68, "birthday", "Feier mit uns!", -5, BRICK, 0.8)
        + twig(140, 83, 34, MOSS, turned=-14)
        + "".join(
            circle(x, y, r, tone)
            for x, y, r, tone in (
                (18, 20, 1.8, HONEY),
                (27, 66, 1.4, CORAL),
                (12, 47, 1.1, TEAL),
                (205, 76, 1.8, HONEY),
                (211, 16, 1.3, CORAL),
                (117, 7, 1.2, TEAL),
                (32, 10, 1, CORAL),
            )
        )
    )


def postcard():
    """Both sides: the photo, and the greeting with its stamp."""
    width, height = 96, 66
    back = (
        rect(0, 0, width, height, linear("#fffefa", "#f6efe2", angle=40))
        + rect(width * 0.53, 8, 0.5, height - 16, "#cfc6b5")
        + rect(width - 18, 5, 13, 16, SNOW, stroke="#d9cfbd", stroke_width=0.5, stroke_dasharray="1.1 .8")
        + photo("dunes", width - 16.8, 6.2, 10.6, 13.6)
        + circle(width - 22, 15, 7.5, "none", stroke=SLATE, stroke_width=0.5, opacity=0.6)
        + "".join(
            path(f"M{width - 40} {10 + i * 2.6}q3 -1.6 6 0t6 0", stroke=SLATE, stroke_width=0.45, opacity=0.6)
            for i in range(4)
        )
    )
    greeting = "".join(
        text(9, 15 + i * 7.6, words, 6.1, "#2b5f72", "Dancing Script")
        for i, words in enumerate(
            ("Liebe Oma,", "hier scheint die", "Sonne, und die", "Möwen klauen", "die Pommes!", "Deine Lotte")
        )
    )
    address = "".join(
        rect(width * 0.58, height * at, width * 0.35, 0.5, "#b9b0a0") for at in (0.52, 0.66, 0.8)
    ) + "".join(
        text(width * 0.59, height * at, words, 5.4, "#2b5f72", "Dancing Script")
        for at, words in ((0.5, "Erika Sommer"), (0.64, "Lindenweg 4"), (0.78, "Ahornstadt"))
    )
    return (
        oak_table(tone="#c79a6c", seed=5)
        + window_light(at=0.25)
        + group(shadow(0, 0, width, height, 3.5), back, greeting, address, x=112, y=8, turned=5)
        + group(
            shadow(0, 0, width, height, 4),
            rect(0, 0, width, height, SNOW),
            photo("sailing", 3, 3, width - 6, height - 6),
            text(8, height - 8, "Grüße vom Meer", 10, SNOW, "Dancing Script", font_weight="bold"),
            x=16,
            y=13,
            turned=-4,
        )
    )


# The choices: how many, and on which cardboard ------------------------------------------------------------------


def pile(x, foot, width, sheets, scene, thick=1.2, lean=(0.3, -0.24)):
    """Cards on each other, seen from the front and above."""
    high, deep = sheets * thick, width * 0.68
    edges = "".join(
        rect(x + (i * 7 % 5) * 0.3, foot - (i + 1) * thick, width, thick * 0.84, "#fffdf7" if i % 2 else "#e6dccb")
        for i in range(sheets)
    )
    front = rect(
        x, foot - high, width + 1.2, high, linear((0, "#33302b", 0), (0.8, "#33302b", 0.04), (1, "#33302b", 0.22))
    )
    top = placed(
        (1, 0, -lean[0], -lean[1], x + 0.4 + lean[0] * deep, foot - high + lean[1] * deep),
        rect(0, 0, width, deep, "#ffffff"),
        photo(scene, 1.6, 1.6, width - 3.2, deep - 3.2),
    )
    return blurred(2, rect(x + 2, foot - 4, width + 8, 6, INK), opacity=0.35) + edges + front + top


def quantity(count):
    def draw():
        return (
            rect(0, 0, 110, 60, linear("#f6eee2", "#e6d9c5"))
            + pile(9, 55, 50, round(count * 0.52), "tulips")
            + text(90, 37, str(count), 21, DEEP, "Quicksand", text_anchor="middle", font_weight="bold")
            + text(90, 47.5, "Karten", 8.4, QUIET, "Open Sans", text_anchor="middle")
        )

    return draw


def cardboard(shimmering):
    """White words stand on the lower half."""

    def draw():
        tones = ("#e6e0ef", "#fae9e2", "#dff0ed", "#f8f0da", "#e2e5f3") if shimmering else ("#fcf9f2", "#efe7d8")
        ground = rect(0, 0, 180, 320, linear(*tones, angle=35))
        grain = "".join(
            line(
                [
                    (-4, i * 2.4),
                    (60, i * 2.4 + (i * 37 % 5 - 2) * 0.5),
                    (120, i * 2.4 + (i * 53 % 5 - 2) * 0.5),
                    (184, i * 2.4),
                ],
                "#ffffff" if i % 2 else "#d8cdb9",
                0.7,
                opacity=0.3,
            )
            for i in range(62)
        )
        sheen = blurred(
            8,
            polygon([(40, -10), (78, -10), (-10, 170), (-50, 170)], "#ffffff"),
            polygon([(140, -10), (162, -10), (72, 170), (50, 170)], "#ffffff"),
            opacity=0.9,
        )
        scene, words = ("wedding", "Ja, wir wollen") if shimmering else ("grandparents", "Danke für alles")
        gleam = (
            blurred(5, polygon([(96, 0), (116, 0), (76, 130), (56, 130)], "#ffffff"), opacity=0.45)
            if shimmering
            else ""
        )
        return (
            ground
            + (sheen if shimmering else grain)
            + card(46, 10, 86, 108, scene, words, -3 if shimmering else 3, share=0.8)
            + gleam
            + rect(0, 112, 180, 208, linear((0, NIGHT, 0), (0.12, NIGHT, 1), (1, "#0d2f34")))
        )

    return draw


ARTICLES = {"CRD000001": folded, "CRD000002": square, "CRD000003": postcard}
CHOICES = {
    **{f"CRD_QUANTITY_{count}": (110, 60, quantity(count)) for count in (10, 25, 50)},
    "CRD_SURFACE_MAT": (180, 320, cardboard(False)),
    "CRD_SURFACE_PER": (180, 320, cardboard(True)),
}
