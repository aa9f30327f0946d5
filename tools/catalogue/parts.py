"""What a template puts on a page, and the template's file."""

import math
import struct
from dataclasses import dataclass
from pathlib import Path

from areas import COVERS, Area
from colours import INK, window_colour
from tree import add, root, tenths

CLIPARTS = Path(__file__).parents[2] / "portal/Cliparts"
SERIF, SANS = "Caladea", "Open Sans"
POINT = 25.4 / 72
LEFT, CENTRED = 0, 1
FREE = dict(opacity=255, resize=1, delete=1, move=1, rotate=1, select=1, edit=1)


@dataclass
class Background:
    """The name of one of the shop's backgrounds, or a colour."""
    name: str

    def add_to(self, components, place):
        file = window_colour(self.name) if self.name.startswith("#") else f"{self.name}.jpg"
        add(components, "component", type="BACKGROUND", name="BACKGROUND", filename=file)


@dataclass
class Photo:
    area: Area
    turned: float = 0  # degrees against the clock, around its middle
    mask: str = None
    frame: float = 0  # of white, with a shadow

    def add_to(self, components, place):
        node = add(components, "component", type="IMAGE", **place(self.area, self.turned, is_photo=True), **FREE)
        if self.mask:
            add(add(node, "effects"), "mask", filename=f"{self.mask}.png")
        elif self.frame:
            effects = add(node, "effects")
            add(effects, "frame", width=max(1, round(self.frame)), color="clWhite")
            add(effects, "shadow", color=window_colour("#9a948a"))


@dataclass
class Clipart:
    """As large as fits the area."""
    name: str
    area: Area
    turned: float = 0

    def add_to(self, components, place):
        width, height = struct.unpack(">II", (CLIPARTS / f"{self.name}.png").read_bytes()[16:24])
        add(components, "component", type="BITMAP", name="CLIPART", filename=f"{self.name}.png",
            **place(self.area.fit(width / height), self.turned), **FREE)


@dataclass
class Text:
    """Waits for the customer's words and is not printed without them, unless it has `words` of its own.

    Its lines stand in the middle of the area's height; without a number of lines it fills the area from the top."""
    area: Area
    size: float  # in millimetres
    colour: str = INK
    font: str = SERIF
    alignment: int = CENTRED
    lines: int = 1
    italic: bool = False
    words: str = None
    name: str = "MEMO"

    def add_to(self, components, place):
        points = max(8, round(self.size / POINT))
        area = self.area.around(0.5, 0.5, self.area.width, self.lines * points * POINT * 1.4) if self.lines else self.area
        node = add(components, "component", type="MEMO", name=self.name, **place(area, 0), **FREE, fontsizing=1,
                   tag=1 if self.words else None)
        self._add_letters(node, points, self.alignment, self.words)

    def _add_letters(self, node, points, alignment, words=None):
        add(node, "text", font=self.font, size=points, color=window_colour(self.colour), italic=int(self.italic),
            alignment=alignment, de=words)


@dataclass
class Title(Text):
    """On the front of a book, and a second one on its spine, which the program makes as small as it has to be.

    The spine's has no words of its own: they would be printed beside a title that the customer gives the front."""
    name: str = "COVERTITLEMASTER"

    def add_to(self, components, place):
        super().add_to(components, place)
        node = add(components, "component", type="TEXT", name="COVERTITLESLAVE", reference="MIDDLE", anchor="RIGHT",
                   left=-30, angle=900, opacity=255, select=1, edit=1, fontsizing=1)
        self._add_letters(node, 14, CENTRED)


def _corner(area, turned):
    """A shape turns around its upper left corner."""
    cos, sin = math.cos(math.radians(turned)), math.sin(math.radians(turned))
    x, y = area.width / 2, area.height / 2
    return area.left + x - x * cos - y * sin, area.top + y + x * sin - y * cos


def _placer(section, page, is_design):
    """The attributes that put a shape at an area of the page."""
    is_cover = section.kind in COVERS

    def place(area, turned, is_photo=False):
        (left, top), width, reference = _corner(area, turned), area.width, "LEFTHALF"
        is_right = page.right and section.kind != "CARDINSIDESHEET" and area.left >= page.right.whole.left
        if is_cover and is_design:
            # Designs are stretched with the cover; for all but photos the program counts the spine in once more.
            shrink = 1 if is_photo else 2 * section.width / page.whole.width
            left, width = left * shrink, width * shrink
        elif is_right:
            left, reference = left - page.right.whole.left, "RIGHTHALF"
        return dict(reference=reference, left=tenths(left), top=tenths(top), width=tenths(width),
                    height=tenths(area.height), angle=round(turned * 10) % 3600)

    return place


def photo_count(parts):
    return sum(isinstance(part, Photo) for part in parts)


def template(kind, section, page, parts, folder, design_name=None):
    """`kind` "PACKAGE" is the design of a folded card: its background goes round to the back."""
    document = root("template")
    attributes = dict(type=kind, width=tenths(section.width), height=tenths(section.height),
                      spine=tenths(section.spine), images=photo_count(parts), path=folder, templatename=design_name)
    document.attrib = {key: str(value) for key, value in attributes.items() if value is not None}
    sides = {None: parts}
    if kind == "PACKAGE":
        sides = {"FIRST": parts, "LAST": [part for part in parts if isinstance(part, Background)]}
    place = _placer(section, page, is_design=bool(design_name))
    for index, side in sides.items():
        components = add(document, "components", index=index, path=folder if index else None)
        for part in side:
            part.add_to(components, place)
    return document
