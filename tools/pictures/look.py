"""The buttons of the text tool box, and what the page about the enhancement of photos shows."""

from colours import *
from icons import accent, icons, stroke
from photos import photo
from svg import *

WIDTH, HEIGHT = 320, 220


def lines(*spans):
    return stroke("".join(f"M{left} {6 + 4 * row}H{right}" for row, (left, right) in enumerate(spans)))


def framed(content):
    return WIDTH, HEIGHT, lambda: clipped(rect(0, 0, WIDTH, HEIGHT, "#000", radius=6), content())


def brilliant():
    return photo("alps", 0, 0, WIDTH, HEIGHT, gloss=False)


def dull():
    return brilliant() + rect(0, 0, WIDTH, HEIGHT, "#5d6672", opacity=0.36)


BOLD = "M7.75 11.5H13A3.25 3.25 0 0 0 13 5H7.75V19H13.75A3.75 3.75 0 0 0 13.75 11.5H12"
PICTURES = icons({
    "text-bold": path(BOLD, stroke=SLATE, stroke_width=2.5, stroke_linecap="round", stroke_linejoin="round"),
    "text-italic": stroke("M10.5 5H17.5M6.5 19H13.5M14 5L10 19"),
    "text-underline": stroke("M7.5 4.5V11.5A4.5 4.5 0 0 0 16.5 11.5V4.5") + accent("M6 20H18"),
    "text-left": lines((5, 19), (5, 14), (5, 19), (5, 12)),
    "text-center": lines((5, 19), (7.5, 16.5), (5, 19), (8.5, 15.5)),
    "text-right": lines((5, 19), (10, 19), (5, 19), (12, 19)),
}) | {"Html/ImageEnhancement/before": framed(dull), "Html/ImageEnhancement/after": framed(brilliant)}
