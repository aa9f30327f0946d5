"""What an article has on its pages whatever the customer does, and the views of a cup."""

from colours import INK, window_colour
from tree import add, tenths

CUP_PANEL, CUP_BODY = (300, 160), (90, 10, 120, 140)  # pixels: the whole picture, and the cup without its handle in it
CUP_PRINT_TOP, CUP_PRINT = 12, (280, 120)


def _component(parent, section, kind, name, reference, width, height, index="ALL", **more):
    return add(parent, "component", owner=section.kind, index=index, type=kind, name=name, reference=reference,
               width=tenths(width), height=tenths(height), **more)


def _inside_of_cover(parent, article, section):
    for name, reference, index in (("FIRST", "LEFT", "FIRSTPAGE"), ("LAST", "RIGHT", "LASTPAGE")):
        _component(parent, section, "BITMAP", f"PRINTBOOKPAGE{name}", reference, section.width, section.height, index,
                   image="KeyAccount\\DPB\\INSIDE.png")


def _binding(parent, article, section):
    _component(parent, section, "BITMAP", "HINTBINDING", "TOP", section.width, 14,
               image=f"KeyAccount\\CAL\\{article.id}_BINDING.png")


def _folded_edge(parent, article, section):
    edge = section.margins
    _component(parent, section, "BITMAP", "HINTCANVASBORDER", "BOTTOMLEFT", edge, edge, x=0, y=0,
               image="KeyAccount\\LIN\\BORDER.png")
    size = round(max(section.width, section.height) / 18)
    line = size * 0.5
    hint = _component(parent, section, "HINT", "HINTCANVASEDGE", "NONE", section.width - 2 * edge, line, x=tenths(edge),
                      y=tenths(section.height - (edge + line) / 2))
    add(hint, "text", font="Open Sans", size=size, color=window_colour(INK), alignment=1, wrap=0,
        de="Dieser Rand wird um den Rahmen gespannt")


def _address_lines(parent, article, section):
    if len(article.sections) == 2:
        _component(parent, section, "BITMAP", "ADDRESSLINES", "RIGHT", section.width / 2, section.height, printable=1,
                   image="KeyAccount\\CRD\\ADDRESSLINES.png")


def _shape_of_gift(parent, article, section):
    if not article.is_cup:
        _component(parent, section, "IMAGE", "VISUAL", "TOPLEFT", section.width, section.height,
                   image=f"KeyAccount\\GIF\\{article.id}_VISUAL.png", previewimage=f"KeyAccount\\GIF\\{article.id}_PREVIEW.png")


FURNITURE = {("DPB", "PRINTBOOKPAGE"): _inside_of_cover, ("CAL", "CALENDERCOVERSHEET"): _binding,
             ("CAL", "CALENDERMONTHSHEET"): _binding, ("LIN", "CANVAS"): _folded_edge, ("GIF", "COLLAGE"): _shape_of_gift,
             ("CRD", "CARDBACKSHEET"): _address_lines}
# The pages that a double click on a hint opens, by the hint's name without "HINT".
HINT_PAGES = {"LIN": {"CANVASBORDER": "CanvasEdge", "CANVASEDGE": "CanvasEdge"}}


def add_furniture(node, product, article):
    components = add(node, "components")
    for section in article.sections:
        if furnish := FURNITURE.get((product.code, section.kind)):
            furnish(components, article, section)
    if len(components) == 0:
        node.remove(components)


def add_hint_pages(node, product):
    if product.code in HINT_PAGES:
        hints = add(node, "hints")
        for id, page in HINT_PAGES[product.code].items():
            add(hints, "hint", id=id, file=f"Html\\{page}\\{page}")


def add_cup_views(node):
    """The page slides behind a window in the cup's picture."""
    preview = add(node, "preview", type="PREVIEW", width=CUP_PRINT[0], height=CUP_PRINT[1])
    views = add(preview, "components", type="CUP", default="RIGHT")
    for id in ("LEFT", "MIDDLE", "RIGHT"):
        view = add(views, "component", id=id, **dict(zip(("left", "top", "width", "height"), CUP_BODY)))
        add(view, "panel", width=CUP_PANEL[0], height=CUP_PANEL[1])
        add(view, "background", left=0, top=0, width=CUP_PANEL[0], height=CUP_PANEL[1],
            file=f"Resources\\KeyAccount\\GIF\\CUP_{id}.png")
        add(view, "mask", left=0, top=CUP_PRINT_TOP, file=f"Resources\\KeyAccount\\GIF\\CUP_{id}_MASK.png")
