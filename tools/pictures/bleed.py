"""What the page about the trimmed edge shows: one sheet that is laid out well, and one that is not."""

from colours import *
from photos import photo
from svg import *

WIDTH, HEIGHT, EDGE = 320, 220, 14


def sheet(content):
    strip = path(
        f"M0 0H{WIDTH}V{HEIGHT}H0ZM{EDGE} {EDGE}V{HEIGHT - EDGE}H{WIDTH - EDGE}V{EDGE}Z", CARD, opacity=0.55, fill_rule="evenodd"
    )
    cut = rect(EDGE, EDGE, WIDTH - 2 * EDGE, HEIGHT - 2 * EDGE, "none", stroke=BRICK, stroke_width=1.5, stroke_dasharray="6 4")
    paper = rect(0, 0, WIDTH, HEIGHT, CARD)
    return paper + clipped(paper, content) + strip + cut + rect(0.5, 0.5, WIDTH - 1, HEIGHT - 1, "none", stroke=LINE)


def title(x, y):
    return text(x, y, "Sommer am Meer", 24, NIGHT, "Quicksand", font_weight="bold")


def well():
    return sheet(photo("beach_walk", 0, 0, WIDTH, 160) + title(60, 192))


def badly():
    return sheet(photo("beach_walk", 19, 8, WIDTH - 27, 152) + title(4, 213))


PICTURES = {"Html/TRIMMINGEDGE/well": (WIDTH, HEIGHT, well), "Html/TRIMMINGEDGE/badly": (WIDTH, HEIGHT, badly)}
