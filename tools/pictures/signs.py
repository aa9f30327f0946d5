"""The shop's logo, the program's icon, and the buttons and grounds of the start screen."""

from colours import *
from photos import photo
from svg import *


def emblem(size):
    """A photo that a book is about to take in: together they are the V of the name."""
    return group(
        rect(0, 0, 100, 100, linear("#2b918a", TEAL, "#125550", angle=55), radius=24),
        circle(50, 33, 27, radial((0, SUN, 0.5), (1, SUN, 0))),
        circle(50, 31, 10.5, radial("#fff3cf", SUN, HONEY)),
        path("M50 80C42 66 32 58 14 55L14 33C32 36 44 46 50 60Z", linear("#ffffff", "#d9ebe6", angle=20)),
        path("M50 80C58 66 68 58 86 55L86 33C68 36 56 46 50 60Z", linear("#ffffff", "#c4dfd9", angle=150)),
        path("M50 88C41 74 31 66 14 63L14 58C32 61 42 69 50 82C58 69 68 61 86 58L86 63C69 66 59 74 50 88Z", SUN),
        scale=size / 100,
    )


def logo():
    return group(emblem(36), x=2, y=2) + text(
        48, 29.5, "velmora", 27, DEEP, "Quicksand", font_weight="bold", letter_spacing="-.3"
    )


def notice_logo():
    """For small windows of their own."""
    return group(emblem(54), x=0, y=6) + text(
        0, 90, "velmora", 27, DEEP, "Quicksand", font_weight="bold", letter_spacing="-.3"
    )


def icon():
    return group(emblem(240), x=8, y=8)


def basket():
    weave = "".join(
        path(f"M{x} 17.5l{1.6 if x < 24 else -1.6 if x > 24 else 0} 11", stroke=TEAL, stroke_width=1.3)
        for x in (19, 24, 29)
    )
    return (
        path("M16 16L21 7.5M32 16L27 7.5", stroke=DEEP, stroke_width=2, stroke_linecap="round")
        + path(
            "M11.5 16.5H36.5L33.4 29.2Q33 31 31 31H17Q15 31 14.6 29.2Z",
            MIST,
            stroke=DEEP,
            stroke_width=2,
            stroke_linejoin="round",
        )
        + weave
        + rect(9.5, 14.6, 29, 3.8, DEEP, radius=1.9)
        + text(24, 43.5, "Warenkorb", 8.7, DEEP, "Open Sans", text_anchor="middle", font_weight="600")
    )


def arrow(right, hover):
    def draw():
        ground = circle(16, 48, 13.5, TEAL if hover else CARD, stroke=TEAL if hover else LINE, stroke_width=1)
        return group(
            ground,
            path(
                "M13 41.5L19.5 48L13 54.5",
                stroke=CARD if hover else TEAL,
                stroke_width=2.6,
                stroke_linecap="round",
                stroke_linejoin="round",
            ),
            x=0 if right else 32,
            mirrored=not right,
        )

    return draw


def button(hover):
    return lambda: rect(0, 0, 92, 26, linear("#1c6f69", DEEP) if hover else linear("#26857e", TEAL), radius=6)


def choose():
    """Stands beside the list of categories."""
    return "".join(
        rect(x, y, 6.5, 6.5, TEAL if (x, y) == (2, 2) else "#ffffff", radius=1.5, stroke=TEAL, stroke_width=1.3)
        for x in (2, 11.5)
        for y in (2, 11.5)
    )


def tile(height):
    """A white card on the paper of the window."""
    return lambda: (
        rect(0.5, 1.5, 239, height - 2, "#4a3f2c", radius=7, opacity=0.1)
        + rect(0.5, 0.5, 239, height - 2, CARD, radius=7, stroke=LINE, stroke_width=1)
    )


def magnifier():
    """For the strip above the window; 24 x 24."""
    return (
        path("M15.5 15.5L21.5 21.5", stroke=DEEP, stroke_width=3.6, stroke_linecap="round")
        + circle(10, 10, 7.4, "#ffffff", stroke=DEEP, stroke_width=2.4)
        + path("M6.8 10h6.4M10 6.8v6.4", stroke=TEAL, stroke_width=1.9, stroke_linecap="round")
    )


def missing_photo():
    """Fills photo boxes that wait for a photo or have lost theirs; 400 x 300, of which boxes may show any middle part."""
    # Of one middle tone, so that it stands out on white, on pale and on dark pages, and is nobody's photo.
    return (
        rect(0, 0, 400, 300, linear("#b4d0cc", "#d2e3df"))
        + circle(232, 112, 21, "#f1f7f5")
        + path("M0 205Q70 190 118 168T170 148T222 172T290 176T400 196V300H0Z", "#9bbdb8")
        + path("M0 232Q90 196 190 216T400 208V300H0Z", "#86aca7")
    )


# A JPEG, as photos are: name, drawing and how many pixels for a unit.
MISSING_PHOTO = ("KeyAccount/Default.jpg", (400, 300, missing_photo), 3)

PICTURES = {
    "KeyAccount/LOGO": (200, 40, logo),
    "KeyAccount/NOTICE": (177, 99, notice_logo),
    "KeyAccount/BUTTON00002": (48, 48, basket),
    "KeyAccount/CATEGORIES": (20, 20, choose),
    **{
        f"KeyAccount/{name}{ending}": (32, 96, arrow(name == "RIGHT", bool(ending)))
        for name in ("LEFT", "RIGHT")
        for ending in ("", "_HOVER")
    },
    **{f"KeyAccount/BUTTON{ending}": (92, 26, button(bool(ending))) for ending in ("", "_HOVER")},
    **{f"KeyAccount/TILE{height}": (240, height, tile(height)) for height in (172, 238)},
}
