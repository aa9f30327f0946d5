"""The pictures of the window in which an order is sent."""

from colours import *
from prints import print_
from svg import *

ROUND = dict(stroke_linecap="round", stroke_linejoin="round")


def step_bar(steps, current):
    """The steps before the current one are ticked off."""
    width = 190

    def step(index, words):
        colour = TEAL if index <= current else QUIET
        if index < current:
            sign = circle(16, 20, 13, TEAL) + path("M10.5 20.5L14.5 24.5L21.5 16", stroke=CARD, stroke_width=2.2, **ROUND)
        else:
            sign = circle(16, 20, 12.5, MIST if index == current else CARD, stroke=TEAL if index == current else LINE, stroke_width=2)
            sign += text(16, 25, str(index + 1), 14, colour, "Open Sans", text_anchor="middle", font_weight="bold")
        sign += text(38, 25, words, 14, colour, "Open Sans", font_weight="bold" if index == current else "normal")
        if index < len(steps) - 1:
            sign += path(f"M{50 + 8 * len(words)} 20H{width - 8}", stroke=LINE, stroke_width=2, **ROUND)
        return group(sign, x=index * width)

    return width * len(steps) - 30, 40, lambda: "".join(step(*each) for each in enumerate(steps))


def upload():
    photos = print_(50, 62, 16.5, 11.5, "dunes", -10) + print_(102, 54, 16.5, 11.5, "best_friend", 8)
    arrow = path("M78 102V87M71.5 93L78 86.5L84.5 93", stroke=CARD, stroke_width=2.6, **ROUND)
    return circle(78, 62, 58, MIST) + photos + circle(78, 94, 16, TEAL) + arrow


def disc():
    photo = print_(52, 58, 16.5, 11.5, "dunes", -10)
    plate = circle(100, 68, 38, CARD, stroke=LINE, stroke_width=1.5) + circle(100, 68, 12, TEAL) + circle(100, 68, 4.5, MIST)
    shine = path("M105 41A27.5 27.5 0 0 1 127 63M95 95A27.5 27.5 0 0 1 73 73", stroke=TEAL, stroke_width=2, **ROUND)
    return circle(78, 62, 58, MIST) + photo + plate + shine


PICTURES = {
    "KeyAccount/DISC": (156, 124, disc),
    "KeyAccount/STEPBAR_NOPAYMENT_CD": step_bar(["Warenkorb", "CD brennen", "Zur Filiale"], 1),
    "KeyAccount/STEPBAR_NOPAYMENT_ONLINE": step_bar(["Warenkorb", "Übertragung", "Auftragsnummer"], 1),
    "KeyAccount/STEPBAR_PAYMENT": step_bar(["Warenkorb", "Bezahlung", "Übertragung", "Auftragsnummer"], 1),
    "KeyAccount/STEPBAR_PAYMENT_UPLOAD": step_bar(["Warenkorb", "Bezahlung", "Übertragung", "Auftragsnummer"], 2),
    "KeyAccount/UPLOAD": (156, 124, upload),
}
