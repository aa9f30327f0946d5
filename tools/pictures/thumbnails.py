"""The small pictures of templates and designs, drawn from the files that tools/catalogue has written.

Templates show where photos go; designs show photos. What is cut off or folded away is left out."""

from base64 import b64encode
from functools import cache
from xml.etree import ElementTree

from colours import *
from output import TOP, converted, jpeg
from photos import photo
from svg import *

PORTAL = TOP / "portal"
LONGER_SIDE = 350
TILE = 1030  # like all lengths here, in tenths of a millimetre
POINT = 254 / 72
FOLDED = ("PHOTOBOOKCOVER", "PHOTOBOOKPAGE", "PRINTBOOKCOVER", "PRINTBOOKPAGE")
SCENES = {
    "Hochzeit": "wedding", "Blütenkranz": "wedding grandparents", "Geburt": "baby", "Geburtstag": "laughing_girl", "Einladung": "friends",
    "Danke": "grandparents", "Weihnachten": "winter_kid", "Urlaubsgrüße": "dunes", "Fernweh": "sailing old_town dunes",
    "Leinenband": "beach_walk laughing_girl best_friend father", "Lieblingsmomente": "beach_walk father dunes",
    "Pinnwand": "air_show dunes friends", "Guten Morgen": "laughing_girl", "Blütenkränze": "baby best_friend",
}


@cache
def _embedded(name, size):
    small = converted((PORTAL / name).read_bytes(), "-resize", f"{size}x{size}>", "png:-")
    return "data:image/png;base64," + b64encode(small).decode()


def _picture(name, x, y, width, height, size=500, fit="none"):
    return tag("image", href=_embedded(name, size), x=x, y=y, width=width, height=height, preserveAspectRatio=fit)


def _background(name, width, height, is_folded_card):
    if name.startswith("$"):
        return rect(0, 0, width, height, of_window(name))
    kind = _read("Resources.xml").find(f"backgrounds/files/file[@filename='{name}']").get("type")
    name, left = f"Backgrounds/{name}", -width if is_folded_card else 0
    if kind == "TILE":
        return "".join(_picture(name, x, y, TILE + 8, TILE + 8, 260) for x in range(left, width, TILE) for y in range(0, height, TILE))
    return _picture(name, left, 0, width - left, height, fit="none" if kind == "GRADIENT" else "xMidYMid slice")


def _empty_box(width, height, pixel):
    size = min(width * 0.5, height * 0.5, 34 * pixel)
    sign = circle(-22, -20, 10, ICE) + polygon([(-50, 32), (-18, -2), (0, 16), (20, -14), (50, 32)], ICE)
    return rect(0, 0, width, height, linear("#a9d2cd", "#8cc0ba", angle=60)) + group(sign, x=width / 2, y=height / 2, scale=size / 100)


def _photo_box(node, width, height, scene, pixel):
    drawn = photo(scene, 0, 0, width, height, False) if scene else _empty_box(width, height, pixel)
    if (mask := node.find("effects/mask")) is not None:
        return masked(_picture("Masks/" + mask.get("filename"), 0, 0, width, height), drawn)
    if (frame := node.find("effects/frame")) is not None:
        edge = 10 * int(frame.get("width"))
        card = (-edge, -edge, width + 2 * edge, height + 2 * edge)
        return blurred(12, group(rect(*card, "#9a948a"), x=16, y=10), opacity=0.7) + rect(*card, CARD) + drawn
    return drawn


def _words(node, width, height):
    letters = node.find("text")
    size, colour = int(letters.get("size")) * POINT, of_window(letters.get("color"))
    is_centred = letters.get("alignment") == "1"
    if height > 3 * size:
        shares = (1, 0.92, 0.97, 0.6)
        return "".join(rect(width * (1 - share) / 2 * is_centred, size * (0.4 + 1.6 * row), width * share, size * 0.4, colour, opacity=0.35)
                       for row, share in enumerate(shares))
    return text(width / 2 * is_centred, size, letters.get("de", "Ihr Text"), size, colour, letters.get("font"),
                text_anchor="middle" if is_centred else None, font_style="italic" if letters.get("italic") == "1" else None)


@cache
def _read(name):
    return ElementTree.parse(PORTAL / name).getroot()


def _section(file):
    """The first one of the template's article; None where that is no longer in the catalogue."""
    return _read("Masterdata.xml").find(f".//article[@id='{file.stem.rsplit('_', 1)[0]}']/sections/section")


def _drawing(name):
    template = _read(name)
    kind, spine, design = template.get("type"), int(template.get("spine", 0)), template.get("templatename")
    half, height = int(template.get("width")), int(template.get("height"))
    width = 2 * half + spine if kind in FOLDED else half
    cut = int(_section(PORTAL / name).get("margin_top"))
    cut = cut if "PAGE" not in kind else 30
    pixel = (max(width, height) - 2 * cut) / LONGER_SIDE
    scenes = iter(SCENES.get(design, "").split())
    parts = rect(0, 0, width, height, CARD)
    for node in template.find("components"):
        if node.get("type") == "BACKGROUND":
            parts += _background(node.get("filename"), width, height, kind == "PACKAGE")
        if node.get("type") in ("BACKGROUND", "TEXT"):
            continue
        left, top, wide, high, angle = (int(node.get(key)) for key in ("left", "top", "width", "height", "angle"))
        left += half + spine if node.get("reference") == "RIGHTHALF" else 0
        if node.get("type") == "IMAGE":
            drawn = _photo_box(node, wide, high, next(scenes, None), pixel)
        else:
            stretch = width / (2 * half) if design and spine else 1
            left, wide = left * stretch, wide * stretch
            is_text = node.get("type") == "MEMO"
            drawn = _words(node, wide, high) if is_text else _picture("Cliparts/" + node.get("filename"), 0, 0, wide, high)
        parts += group(drawn, x=left, y=top, turned=-angle / 10)
    if kind in (*FOLDED, "CARDINSIDESHEET"):
        parts += "".join(rect(x - pixel / 2, 0, pixel, height, INK, opacity=0.16) for x in sorted({(width - spine) / 2, (width + spine) / 2}))
    wide, high = round((width - 2 * cut) / pixel), round((height - 2 * cut) / pixel)
    seen = f"{cut} {cut} {width - 2 * cut} {height - 2 * cut}"
    return document(wide, high, tag("svg", parts, width=wide, height=high, viewBox=seen, preserveAspectRatio="none"))


FILES = {
    f"portal/{file.relative_to(PORTAL).with_suffix('.jpg')}":
        lambda file=file: jpeg(_drawing(str(file.relative_to(PORTAL))), 1, "-sampling-factor", "1x1", quality=88)
    for folder in ("Templates", "Designs") for file in sorted((PORTAL / folder).glob("*/*.xml")) if _section(file) is not None}
