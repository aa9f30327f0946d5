"""Colours and fonts that windows and tiles take from the portal's data; all else comes from the skin."""

from colours import *
from tree import add
from windows import windows

TILE_STYLES = {  # points, colour, bold
    "TITLE": (11, INK, 1),
    "HEADER": (12, GREEN, 1),
    "DESCRIPTION": (10, INK, 0),
    "LINEFEED": (9, QUIET, 0),
    "TEXT": (9, QUIET, 0),
    "TEXT2": (9, INK, 0),
    "TEXTHINT": (9, GREEN, 0),
    "TEXTWARNING": (9, ROSE, 1),
}


def design(portal):
    parts = add(portal, "design")
    defaults = add(parts, "defaults")
    colours = add(defaults, "colors")
    for id, colour in {"LINE": LINE, "CHOSEN": GREEN, "CHOSENTEXT": DARK}.items():
        add(colours, "color", id=id, type="value", color=window_colour(colour))
    lists = add(defaults, "components")
    for name in ("TVirtualMultiPathExplorerEasyListview", "TEasyListview"):
        add(lists, "component", name=name, bordercolor="LINE", borderselectcolor="CHOSEN", textselectcolor="CHOSENTEXT")

    items = add(add(parts, "tiles"), "items")
    for id, (size, colour, bold) in TILE_STYLES.items():
        add(items, "item", id=id, font="", size=size, color=colour, bold=bold, italic=0)

    windows(parts)
