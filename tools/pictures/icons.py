"""One family of line drawings for the buttons of all windows, and the marks that the editor lays on photos.

A drawing is 24 units square with 3 of margin, and made of thin dark lines. One part, the one that says what
happens, may be green; a pale fill marks the thing that it happens to. Other modules add theirs with `icons`."""

from colours import *
from svg import *

SIZE = 24


def stroke(commands, colour=SLATE, fill="none", **style):
    return path(
        commands, fill, stroke=colour, stroke_width=1.5, stroke_linecap="round", stroke_linejoin="round", **style
    )


def accent(commands, fill="none"):
    return stroke(commands, TEAL, fill)


def box(x, y, width, height, colour=SLATE, fill="none", radius=1.8, **style):
    return rect(x, y, width, height, fill, radius=radius, stroke=colour, stroke_width=1.5, **style)


def ring(x, y, radius, colour=SLATE, fill="none"):
    return circle(x, y, radius, fill, stroke=colour, stroke_width=1.5)


def dot(x, y, radius=1.1, colour=TEAL):
    return circle(x, y, radius, colour)


def badge(commands):
    """A small sign in the lower right corner, drawn about the origin."""
    sign = path(commands, stroke=CARD, stroke_width=1.5, stroke_linecap="round")
    return group(circle(0, 0, 5.6, CARD), circle(0, 0, 4.5, TEAL), sign, x=18, y=18)


def icons(drawings):
    """The entries for the writer's table, from drawings by the names under which the program asks for them."""
    return {f"Icons/{name}": (SIZE, SIZE, lambda drawing=drawing: drawing) for name, drawing in drawings.items()}


PLUS, MINUS = "M-2.2 0H2.2M0-2.2V2.2", "M-2.2 0H2.2"
PHOTO = box(2.75, 4.25, 18, 14.5) + stroke("M3 16L8.5 10.5L14 16M12.2 14.2L15 11.5L18 14.3") + dot(15.8, 8.2, 1.3)
LENS = ring(10.5, 10.5, 6.75) + stroke("M15.5 15.5L20.5 20.5")
BOOK = stroke("M12 6.5C9.5 4.6 6 4.2 2.75 4.75V18C6 17.5 9.5 17.9 12 19.8C14.5 17.9 18 17.5 21.25 18V4.75C18 4.2 14.5 4.6 12 6.5ZV19.8")
BACK = stroke("M4.5 9.25H14.5A5.25 5.25 0 0 1 14.5 19.75H9") + stroke("M9 4.5L4.25 9.25L9 14")
TURN = box(4.25, 10.75, 11, 9.5, fill=MIST) + accent("M10 5.25H14A5.5 5.5 0 0 1 19.5 10.75V13M16.9 10.6L19.5 13.2L22.1 10.6")
WAND = stroke("M4 20L14.5 9.5M12.3 8.7L15.3 11.7")


def mirrored(drawing):
    return group(drawing, x=SIZE, mirrored=True)


def star(x, y, size):
    return path(f"M{x} {y - size}Q{x} {y} {x + size} {y}Q{x} {y} {x} {y + size}Q{x} {y} {x - size} {y}Q{x} {y} {x} {y - size}Z",
                TEAL, stroke=TEAL, stroke_width=0.6, stroke_linejoin="round")


DRAWINGS = {
    # The tool bar
    "save": stroke("M5.5 3.75H16.5L20.25 7.5V18.5Q20.25 20.25 18.5 20.25H5.5Q3.75 20.25 3.75 18.5V5.5Q3.75 3.75 5.5 3.75ZM7.75 4V8.25H14.25V4")
    + accent("M7.25 20.25V13.25H16.75V20.25Z", MIST),
    "undo": BACK,
    "redo": mirrored(BACK),
    "edit": stroke("M4 20L5 15.5L16 4.5Q17.2 3.3 18.4 4.5L19.5 5.6Q20.7 6.8 19.5 8L8.5 19ZM14.3 6.2L17.8 9.7") + accent("M13.5 20.25H20.25"),
    "arrange": stroke("M3.5 12.2L12 16.6L20.5 12.2M3.5 16.2L12 20.6L20.5 16.2") + accent("M12 3.6L20.5 8L12 12.4L3.5 8Z", MIST),
    "align": box(7.75, 5.75, 12.5, 4.5, radius=1) + box(7.75, 13.75, 8, 4.5, radius=1) + accent("M3.75 3.5V20.5"),
    "photo-box": PHOTO + badge(PLUS),
    "text-box": box(2.75, 4.25, 18, 14.5) + stroke("M7.25 9.2V8H14.25V9.2M10.75 8V15M9.3 15H12") + badge(PLUS),
    "qr-code": "".join(box(x, y, 6.5, 6.5, radius=1.2) + dot(x + 3.25, y + 3.25, 1, SLATE) for x, y in ((3.75, 3.75), (13.75, 3.75), (3.75, 13.75)))
    + accent("M13.75 16.5V13.75H17V17H20.25V20.25H17.5M13.75 20.25H14M20.25 13.75V14"),
    "frame": box(3.25, 3.75, 17.5, 16.5, TEAL, MIST) + box(7.25, 7.75, 9.5, 8.5, fill=CARD, radius=0.6),
    "shadow": rect(7.5, 7.5, 13.5, 13.5, LAGOON, radius=2.2) + box(3.75, 3.75, 13.5, 13.5, fill=CARD),
    "effects": ring(12, 8.5, 5.25, TEAL, MIST) + ring(8.25, 15, 5.25) + ring(15.75, 15, 5.25),
    "correction": stroke("M3.5 6.25H20.5M3.5 12H20.5M3.5 17.75H20.5") + "".join(ring(x, y, 2, TEAL, CARD) for x, y in ((15, 6.25), (8, 12), (13, 17.75))),
    "optimize": WAND + star(18, 6, 3.4) + star(9, 5, 2) + star(19, 15, 2),
    "grid": accent("M9.25 4V20M14.75 4V20M4 9.25H20M4 14.75H20") + box(3.75, 3.75, 16.5, 16.5),
    "preview": stroke("M2.5 12C5 7.6 8.2 5.75 12 5.75S19 7.6 21.5 12C19 16.4 15.8 18.25 12 18.25S5 16.4 2.5 12Z") + ring(12, 12, 3, TEAL, MIST),
    "help": ring(12, 12, 8.75) + accent("M9.4 9.6C9.6 6.4 14.7 6.5 14.7 9.6C14.7 11.6 12 11.6 12 13.7") + dot(12, 16.6, 1),
    "contact": stroke("M5.5 4.75H18.5Q20.75 4.75 20.75 7V14.5Q20.75 16.75 18.5 16.75H11.5L7.25 20.4V16.75H5.5Q3.25 16.75 3.25 14.5V7Q3.25 4.75 5.5 4.75Z")
    + dot(8, 10.8) + dot(12, 10.8) + dot(16, 10.8),
    # Tool boxes and menus
    "zoom-in": LENS + accent("M7.75 10.5H13.25M10.5 7.75V13.25"),
    "zoom-out": LENS + accent("M7.75 10.5H13.25"),
    "crop": stroke("M6.75 2.75V15.5Q6.75 17.25 8.5 17.25H21.25") + accent("M2.75 6.75H15.5Q17.25 6.75 17.25 8.5V21.25"),
    "rotate-right": group(TURN, x=-1),
    "rotate-left": mirrored(group(TURN, x=-1)),
    "as-background": accent("M2.75 8V4.25H6.5M17.5 4.25H21.25V8M21.25 16V19.75H17.5M6.5 19.75H2.75V16")
    + box(6.75, 7.75, 10.5, 8.5, radius=1) + stroke("M7.2 15.2L11 11.5L15.5 16"),
    "delete": stroke("M4.25 6.75H19.75M9.25 6.5V4.25H14.75V6.5M6 7L6.8 18.6Q6.9 20.25 8.6 20.25H15.4Q17.1 20.25 17.2 18.6L18 7M10.2 10.5V16.5M13.8 10.5V16.5"),
    "cut": ring(6.5, 17.25, 2.75) + ring(17.5, 17.25, 2.75) + stroke("M8.2 15L17 3.75M15.8 15L7 3.75"),
    "copy": stroke("M5.5 15.25Q3.75 15.25 3.75 13.5V5.5Q3.75 3.75 5.5 3.75H13.5Q15.25 3.75 15.25 5.5") + box(8.75, 8.75, 11.5, 11.5),
    "paste": box(5.25, 5.25, 13.5, 15.5) + box(8.75, 3.25, 6.5, 4, fill=CARD, radius=1.2) + stroke("M9 12H15M9 16H13"),
    "spelling": stroke("M3.5 15L8 4L12.5 15M5.2 11.25H10.8") + accent("M11 17.5L14 20.5L20.5 12.5"),
    "grip": "".join(dot(x, y, 1.2, "#a3a8a8") for x in (9.5, 14.5) for y in (7, 12, 17)),
    # Lists and pages
    "add": accent("M12 5V19M5 12H19"),
    "plus": stroke("M12 6V18M6 12H18"),
    "minus": stroke("M6 12H18"),
    "left": stroke("M14.5 5.5L8 12L14.5 18.5"),
    "right": stroke("M9.5 5.5L16 12L9.5 18.5"),
    "sort": stroke("M3.75 6.25H12.5M3.75 12H10M3.75 17.75H7.5") + accent("M17.25 5V19M14 15.8L17.25 19L20.5 15.8"),
    "page-add": BOOK + badge(PLUS),
    "page-delete": BOOK + badge(MINUS),
    "warning": stroke("M12 4L21 19.75H3Z", "#c9781c", "#fdf0dc") + stroke("M12 10V14", "#c9781c") + dot(12, 16.9, 1, "#c9781c"),
    "info": ring(12, 12, 8.75, TEAL, MIST) + accent("M12 11.25V16.25") + dot(12, 8, 1),
    # The footer
    "assistant": stroke("M12 9.5C9.5 7.6 6 7.2 2.75 7.75V19C6 18.5 9.5 18.9 12 20.8C14.5 18.9 18 18.5 21.25 19V13M12 9.5V20.8") + star(18, 6.5, 3.8) + star(12.5, 3.8, 1.7),
    "product": stroke("M4 8.25H19M15.5 4.75L19 8.25L15.5 11.75") + accent("M20 15.75H5M8.5 12.25L5 15.75L8.5 19.25"),
    "basket": stroke("M2.75 9.75H21.25M4.75 10L6.4 18.3Q6.7 19.75 8.2 19.75H15.8Q17.3 19.75 17.6 18.3L19.25 10M8 9.5L10.8 4.25M16 9.5L13.2 4.25M10 13V16.5M14 13V16.5", CARD),
}


def crop_handle(ground, lines):
    """Lies in the middle of a selected photo, which is moved in its box by it."""
    arrows = "M16 8V24M8 16H24M13.3 10.5L16 7.8L18.7 10.5M13.3 21.5L16 24.2L18.7 21.5M10.5 13.3L7.8 16L10.5 18.7M21.5 13.3L24.2 16L21.5 18.7"
    return lambda: circle(16, 16, 15.5, NIGHT, opacity=0.25) + circle(16, 16, 14, ground) + stroke(arrows, lines)


def poor_quality():
    sign = path("M16 4L29 27H3Z", HONEY, stroke=CARD, stroke_width=5, stroke_linejoin="round")
    sign += path("M16 4L29 27H3Z", HONEY, stroke=HONEY, stroke_width=2, stroke_linejoin="round")
    return sign + path("M16 12V19", stroke=INK, stroke_width=2.6, stroke_linecap="round") + circle(16, 23.4, 1.6, INK)


PICTURES = icons(DRAWINGS) | {
    "Icons/CropHandle": (32, 32, crop_handle(CARD, DEEP)),
    "Icons/CropHandleHover": (32, 32, crop_handle(TEAL, CARD)),
    "Icons/IMAGEQUALITY": (32, 32, poor_quality),
}
