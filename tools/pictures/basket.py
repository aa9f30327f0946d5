"""The pictures of the basket's windows. Those of the payments show plain words, and nobody's logo."""

from colours import *
from svg import *

ROUND = dict(stroke_linecap="round", stroke_linejoin="round")


def payment(words, sign):
    def draw():
        return (
            rect(0.5, 0.5, 149, 25, PAPER, radius=5, stroke=LINE, stroke_width=1)
            + group(path(sign, stroke=TEAL, stroke_width=1.4, **ROUND), x=8, y=5)
            + text(32, 17.5, words, 12.5, INK, "Open Sans", font_weight="600")
        )

    return 150, 26, draw


def map_with_pin():
    return clipped(
        rect(0, 0, 52, 52, "#000", radius=7),
        rect(0, 0, 52, 52, LINEN),
        ellipse(47, 48, 16, 13, MEADOW),
        path("M-2 9C12 16 18 4 30 -2", stroke=SKY, stroke_width=6),
        path("M-2 42L54 30M12 54L18 -2M40 -2L36 54", stroke=CARD, stroke_width=3.5),
        path("M26 40C20 31 16 27 16 21A10 10 0 0 1 36 21C36 27 32 31 26 40Z", TEAL),
        circle(26, 21, 3.8, CARD),
    )


def disc():
    return (
        circle(20, 20, 19, linear(ICE, SKY, BLUSH, ICE, angle=40), stroke=LAGOON, stroke_width=1)
        + circle(20, 20, 6.5, CARD, stroke=LAGOON, stroke_width=1)
        + circle(20, 20, 2.4, LAGOON)
    )


def prints():
    """Stands for a project that has no preview."""

    def sheet(turned, sky, hill):
        return group(
            rect(-27, -20, 54, 40, CARD, radius=2, stroke=LINE, stroke_width=1),
            rect(-24, -17, 48, 34, sky),
            circle(12, -7, 4.5, SUN),
            path("M-24 17V8L-11 -5L2 8L9 2L24 14V17Z", hill),
            x=36, y=36, turned=turned,
        )

    return sheet(-11, BLUSH, CORAL) + sheet(5, SKY, SEA)


def arrow():
    return path("M3 4V18Q3 26 10 26H14M10.5 22L14.5 26L10.5 30", stroke=LAGOON, stroke_width=1.8, **ROUND)


def voucher():
    ticket = "M8 0H192Q200 0 200 8V34A10 10 0 0 0 200 54V80Q200 88 192 88H8Q0 88 0 80V54A10 10 0 0 0 0 34V8Q0 0 8 0Z"
    return group(
        path(ticket, linear(SEA, TEAL, DEEP, angle=30)),
        path("M144 8V80", stroke=ICE, stroke_width=1.5, stroke_dasharray="3 5", **ROUND),
        text(76, 52, "Gutschein", 21, CARD, "Quicksand", font_weight="bold", text_anchor="middle"),
        text(168, 55, "%", 30, SUN, "Quicksand", font_weight="bold", text_anchor="middle"),
        x=8, y=18, turned=-4,
    )


PICTURES = {
    f"KeyAccount/BASKET_{name}": picture
    for name, picture in {
        "INVOICE": payment("Rechnung", "M3 1H10L13 4V15H3ZM5.5 7H10.5M5.5 10.5H10.5"),
        "KLARNA": payment("Klarna", "M1 3H15V13H1ZM1 6.5H15M3.5 10H6.5"),
        "PAYPAL": payment("PayPal", "M1 4H15V14H1ZM1 4L11 1.5L12 4M15 7.5H10.5V10.5H15"),
        "MAP": (52, 52, map_with_pin),
        "DISC": (40, 40, disc),
        "PHOTOS": (72, 72, prints),
        "ARROW": (17, 34, arrow),
        "VOUCHER": (222, 110, voucher),
    }.items()
}
