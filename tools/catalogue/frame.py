"""The start screen's controls and their places in a window of 1022 x 580.

When it grows, header and carousel take the whole width, and the tiles stay a column in the middle with more rows."""

from colours import *
from tree import add

EDGES = ("left", "top", "right", "bottom")
WIDTH = 1022


def control(parent, type, owner, name, left, top, width, height, anchors="", **attributes):
    entry = add(parent, "component", type=type, owner=owner, name=name, left=left, top=top, width=width, height=height, **attributes)
    if anchors:
        add(entry, "anchors", **{edge: 1 for edge in EDGES if edge in anchors.split()})
    return entry


def font(parent, size, colour=INK, bold=None):
    add(parent, "font", name="", size=size, color=window_colour(colour), bold=bold)


def menu(parent, top, height, spacing, items, size, colour, bold=None):
    """Ends beside the basket."""
    entry = add(parent, "component", type="MENU", owner="HEADER", alignment="right", margin=84, top=top, height=height, spacing=spacing)
    font(entry, size, colour, bold)
    add(entry, "anchors", top=1, right=1)
    entries = add(entry, "items")
    for action, caption in items:
        add(entries, "item", name=f"MENU{action.upper()}", action=f"actGet{action}", de=caption)


def arrow(parent, owner, name, action, left, picture, anchors):
    entry = control(parent, "IMAGEBUTTON", owner, name, left, 0, 32, 96, anchors, action=action)
    add(entry, "imagenormal", file=f"Resources\\KeyAccount\\{picture}.png")
    add(entry, "imagehover", file=f"Resources\\KeyAccount\\{picture}_HOVER.png")


def carousel(parent, type, owner):
    entry = add(parent, "component", type=type, owner=owner, name=type, left=32, top=0, width=WIDTH - 66, height=96)
    add(entry, "appearance", imageheight=88, imagewidth=120, imageoffset=6)
    add(entry, "selector", type="RECTANGLE", color=window_colour(GREEN), width=3, left=0, top=0)


def frame(portal):
    portal.set("window", "1")  # maximised
    parts = add(portal, "components")

    def panel(owner, name, left, top, width, height, colour, anchors="", visible=1, **attributes):
        return control(parts, "PANEL", owner, name, left, top, width, height, anchors, visible=visible,
                       color=window_colour(colour), **attributes)

    panel("frmMain", "MAIN", 0, 0, WIDTH, 580, PAPER, align="CLIENT")

    panel("MAIN", "HEADER", 0, 0, WIDTH, 56, CARD, align="TOP")
    control(parts, "IMAGE", "HEADER", "LOGO", 12, 8, 200, 40, visible=1, action="actGetStartsite", file="Resources\\KeyAccount\\LOGO.png")
    menu(parts, 7, 14, 16, [("Contact", "Kontakt"), ("DeliveryTimes", "Lieferzeiten"), ("Terms", "AGB"), ("PrivacyStatement", "Datenschutz")], 8, QUIET)
    menu(parts, 26, 20, 24, [("MyProjects", "Meine Projekte"), ("Prices", "Preise"), ("Info", "Service"), ("Settings", "Einstellungen"), ("Help", "Hilfe")], 10, DARK, 1)
    control(parts, "IMAGE", "HEADER", "BASKET", WIDTH - 60, 4, 48, 48, "top right", visible=1, action="actGetBasket", file="Resources\\KeyAccount\\BUTTON00002.png")
    panel("HEADER", "HEADERLINE", 0, 55, WIDTH, 1, LINE, "left top right")

    panel("MAIN", "BODY", 0, 56, WIDTH, 524, PAPER, align="CLIENT")
    arrow(parts, "BODY", "BTNPRODUCTSLEFT", "actGetProductsSelectorLeft", 0, "LEFT", "left top")
    carousel(parts, "PRODUCTSSELECTOR", "BODY")
    arrow(parts, "BODY", "BTNPRODUCTSRIGHT", "actGetProductsSelectorRight", WIDTH - 32, "RIGHT", "top right")

    panel("BODY", "CATEGORIES", 0, 96, WIDTH, 36, PAPER, "top")
    font(control(parts, "LABEL", "CATEGORIES", "CATEGORIESPRODUCT", 12, 6, 280, 24), 13, INK, 1)
    panel("CATEGORIES", "CATEGORIESCOMBOPANEL", 300, 4, 420, 28, PAPER)
    font(control(parts, "COMBOBOX", "CATEGORIESCOMBOPANEL", "CATEGORIESCOMBO", 0, 1, 380, 26, visible=1), 10)
    control(parts, "IMAGE", "CATEGORIESCOMBOPANEL", "CATEGORIESCOMBOIMAGE", 388, 4, 20, 20, visible=1, file="Resources\\KeyAccount\\CATEGORIES.png")
    panel("CATEGORIES", "CATEGORIESTITLEPANEL", 0, 0, WIDTH, 36, PAPER, "left top right", visible=0)
    font(control(parts, "LABEL", "CATEGORIESTITLEPANEL", "CATEGORIESTITLE", 12, 6, 900, 24), 13, INK, 1)

    control(parts, "ARTICLESSELECTOR", "BODY", "ARTICLESSELECTOR", 0, 132, WIDTH, 392, "top bottom", color=window_colour(PAPER))
    control(parts, "DEFAULTSITE", "BODY", "DEFAULTSITE", 0, 96, WIDTH, 428, "left top right bottom")

    panel("BODY", "CAUSESSELECTORPANEL", 0, 0, 1000, 96, PAPER, "left top right", visible=0)
    arrow(parts, "CAUSESSELECTORPANEL", "CAUSESSELECTORLEFT", "actGetCausesSelectorLeft", 0, "LEFT", "left top")
    carousel(parts, "CAUSESSELECTOR", "CAUSESSELECTORPANEL")
    arrow(parts, "CAUSESSELECTORPANEL", "CAUSESSELECTORRIGHT", "actGetCausesSelectorRight", 968, "RIGHT", "top right")
