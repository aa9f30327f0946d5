"""Backgrounds of pages: tiles, which repeat every ten centimetres, and scenes, of which a page shows any middle part."""

from math import hypot
from random import Random
from xml.etree import ElementTree

from colours import *
from motifs import *
from nature import birds, fir, peak, ridge, sky, sun, tree
from output import TOP, as_jpeg
from svg import *

TILE = 200
SCENE, SCENE_PIXELS = 300, 3300  # enough for the largest canvas, either way up


def _ground(colour):
    return rect(-1, -1, TILE + 2, TILE + 2, colour)


def _strewn(colour, distance, draw, seed=1):
    """`draw(x, y, chance, number)` at places that keep their distance, also across the edges of the tile."""
    chance, places = Random(seed), []
    for _ in range(3000):
        x, y = chance.uniform(0, TILE), chance.uniform(0, TILE)
        if all(hypot(min(abs(x - a), TILE - abs(x - a)), min(abs(y - b), TILE - abs(y - b))) > distance for a, b in places):
            places.append((x, y))
    return _ground(colour) + _wrapped("".join(draw(x, y, chance, number) for number, (x, y) in enumerate(places)))


def _wrapped(drawing):
    return "".join(group(drawing, x=x, y=y) for y in (-TILE, 0, TILE) for x in (-TILE, 0, TILE))


def _linen(colour, strength=1.0):
    def draw():
        chance, threads = Random(3), ""
        for index in range(1500):
            x, y, length = chance.uniform(0, TILE), chance.uniform(0, TILE), chance.uniform(14, 70)
            size = (length, 0.45) if index % 2 else (0.45, length)
            tone = chance.choice((lighter(colour, 0.55 * strength), darker(colour, 0.13 / strength)))
            threads += rect(x, y, *size, tone, opacity=chance.uniform(0.15, 0.45))
        return _ground(colour) + _wrapped(threads)

    return draw


def _paper(colour, fibre):
    def draw():
        chance, fibres = Random(5), ""
        for index in range(1300):
            x, y = chance.uniform(0, TILE), chance.uniform(0, TILE)
            bend = " ".join(f"{chance.uniform(-2.6, 2.6):.1f}" for _ in range(4))
            fibres += stroke(f"M{x:.1f} {y:.1f}q{bend}", fibre if index % 2 else lighter(colour, 0.25), 0.35,
                             opacity=chance.uniform(0.1, 0.5))
        return _ground(colour) + _wrapped(fibres)

    return draw


def _rows(colour, step_x, step_y, draw):
    """Every other row is shifted by half a step."""
    return _ground(colour) + "".join(
        draw((column + row % 2 / 2) * step_x, row * step_y, row)
        for row in range(-2, round(TILE / step_y) + 3) for column in range(-1, round(TILE / step_x) + 1))


def _checks():
    bands = "".join(rect(at, -1, 12.5, 202, SKY, opacity=0.4) + rect(-1, at, 202, 12.5, SKY, opacity=0.4)
                    for at in range(0, TILE, 25))
    return _ground(SNOW) + bands


def _arc(x, y, row):
    return circle(x, y, 20, "#fcefe2") + "".join(
        circle(x, y, radius, "none", stroke="#f3d3bb", stroke_width=1.3) for radius in (19, 13.5, 8))


def _chip(x, y, chance, number):
    size = chance.uniform(1.2, 6.5)
    corners = [on_circle(size * chance.uniform(0.55, 1), turn + chance.uniform(-25, 25)) for turn in range(0, 360, 72)]
    return group(polygon(corners, lighter(chance.choice((LAGOON, APRICOT, SAND, ROSE, SKY, SUN)), 0.25)), x=x, y=y)


def _small_flower(x, y, chance, number):
    turn = chance.uniform(0, 360)
    if number % 3 == 2:
        return sprig(x - 4, y, 15, MEADOW, turn, 2)
    return (leaf(x, y, 13, MEADOW, turn) + leaf(x, y, 11, LEAF, turn + 140)
            + blossom(x, y, chance.uniform(11, 15), chance.choice((ROSE, APRICOT, SUN, BLUSH)), CORAL, turned=turn))


def _lemon_with_leaves(x, y, chance, number):
    return group(leaf(10, -2, 20, LEAF, -50), leaf(10, 0, 17, MEADOW, 35), lemon(-2, 0, 28), x=x, y=y,
                 turned=chance.uniform(0, 360))


def _night(x, y, chance, number):
    if number % 5 == 0:
        return sparkle(x, y, chance.uniform(5, 9), SUN)
    return circle(x, y, chance.uniform(0.35, 0.9), CREAM, opacity=chance.uniform(0.3, 0.8))


TILES = {
    "leinen": _linen("#f3ecdf"),
    "leinen-salbei": _linen("#dce8df"),
    "leinen-rose": _linen("#f5e0d7"),
    "leinen-petrol": _linen("#1d5c5a", 0.3),
    "buetten": _paper("#fcf8ef", "#dccfb6"),
    "packpapier": _paper("#dcbf98", "#a9855b"),
    "schiefer": _paper("#394548", "#20292c"),
    "punkte": lambda: _rows("#d9ebe7", 25, 12.5, lambda x, y, row: circle(x, y, 2.1, SNOW)),
    "streifen": lambda: _ground("#fffaf0") + "".join(
        rect(x, -1, 10, 202, "#fbe9c0") + rect(x + 16.9, -1, 1.2, 202, "#f5d3b8") for x in range(0, TILE, 25)),
    "karo": _checks,
    "wellen": lambda: _rows("#eaf5f2", 25, 12.5, lambda x, y, row: stroke(f"M{x} {y}q12.5 11 25 0", SKY, 1.3)),
    "boegen": lambda: _rows("#fcefe2", 40, 10, _arc),
    "zweige": lambda: _strewn("#f7f6ec", 36, lambda x, y, chance, number: group(
        sprig(-16, 0, 32, ("#b9cfb4", "#a9c9bf", "#cfdab4")[number % 3]), x=x, y=y, turned=chance.uniform(0, 360))),
    "streublumen": lambda: _strewn("#fffaf1", 27, _small_flower),
    "zitronen": lambda: _strewn("#eef5ef", 48, _lemon_with_leaves, 4),
    "herzchen": lambda: _strewn("#fdf0ea", 21, lambda x, y, chance, number: heart(
        x, y, chance.uniform(5.5, 9), (ROSE, "#f2c7bb", APRICOT)[number % 3], chance.uniform(-30, 30))),
    "konfetti": lambda: _strewn("#fffcf5", 19, lambda x, y, chance, number: confetti(
        x, y, 5.5, (LAGOON, SUN, APRICOT, ROSE, SKY)[number % 5], chance)),
    "terrazzo": lambda: _strewn("#faf6ee", 13, _chip),
    "woelkchen": lambda: _strewn("#dfeeee", 33, lambda x, y, chance, number: (
        puff(x, y, chance.uniform(22, 30), "#f5faf8") if number % 2 else sparkle(x, y, 6, "#fdf6dc")), 2),
    "sternenhimmel": lambda: _strewn("#15474b", 14, _night),
    "flocken": lambda: _strewn("#cfe4e4", 22, lambda x, y, chance, number: (
        snowflake(x, y, chance.uniform(12, 20), SNOW, chance.uniform(0, 60)) if number % 2 else circle(x, y, 1.2, SNOW))),
}


def _land(*layers):
    return "".join(ridge(SCENE, SCENE, top, rise, colour, seed) for seed, (top, rise, colour) in enumerate(layers, 2))


def _beach():
    return (sky(SCENE, SCENE, "#bfdfdf", (0.5, "#f8f5e6")) + sun(232, 122, 7, glow=8)
            + puff(64, 120, 34, "#fdfdf7") + puff(150, 66, 26, "#f1f8f4") + birds(96, 132, 4, "#9db8b6")
            + rect(-1, 158, 302, 60, linear("#cde6e0", "#9fd0ca"))
            + _land((176, 2, "#b9dfd8"), (184, 4, "#fbfaf2"), (187, 4, linear("#f6ead2", "#ecd9ba"))))


def _mountains():
    peaks = "".join(peak(x, 190, width, rise, "#b4cdcc", seed=x)
                    for x, width, rise in ((20, 120, 50), (170, 110, 40), (92, 130, 62), (254, 140, 58)))
    firs = "".join(fir(x, 202, size, "#9dbfb0") for x, size in ((10, 24), (24, 30), (38, 20), (262, 22), (278, 31), (292, 23)))
    return (sky(SCENE, SCENE, "#cfe5e4", (0.6, "#fbf7ea")) + peaks + _land((184, 4, "#d2e1d3"), (196, 4, "#c3d8c3"))
            + firs + _land((232, 9, "#b5cfb8")))


def _hills():
    trees = "".join(tree(x, foot, size, "#b3cb98", x, "#bba88c") for x, foot, size in ((34, 186, 20), (50, 188, 14), (262, 190, 22)))
    return (sky(SCENE, SCENE, "#dcece6", (0.55, "#fdf3d8")) + sun(78, 138, 9, glow=8) + puff(226, 118, 32, "#fffdf6")
            + _land((166, 7, "#e4e9c9"), (180, 6, "#d5e0b4")) + trees + _land((198, 7, "#c6d7a5"), (240, 10, "#b9ce9b")))


def _winter_wood():
    chance = Random(4)
    firs = "".join(fir(x + chance.uniform(-4, 4), foot, chance.uniform(0.7, 1) * size, colour, SNOW)
                   for foot, size, colour in ((182, 26, "#c2dad8"), (192, 38, "#9fc3bf"))
                   for x in range(0, 310, 15) if abs(x - 150) > size * 2)
    flakes = "".join(circle(chance.uniform(0, 300), chance.uniform(0, 300), chance.uniform(0.3, 1), "#ffffff") for _ in range(320))
    return (sky(SCENE, SCENE, "#b9d6d9", (0.6, "#eef5f2")) + _land((176, 4, "#f4f8f6")) + firs
            + _land((192, 3, linear("#fdfdfb", "#e3efee"))) + flakes)


def _sunset():
    return (sky(SCENE, SCENE, "#d9cbdc", (0.35, "#f7d9cb"), (0.58, "#fcebc8")) + sun(206, 160, 12, glow=7)
            + birds(70, 128, 4, "#c7a2a4")
            + _land((170, 7, "#f3cfb9"), (184, 7, "#e8bbb0"), (204, 8, "#d3a7a9"), (240, 10, "#b995a3")))


def _wash(paper, colours, seed):
    """Pools of thin paint that have run at their edges."""

    def draw():
        chance = Random(seed)
        pools = "".join(
            ellipse(x + chance.uniform(-30, 30), y + chance.uniform(-30, 30), chance.uniform(40, 75), chance.uniform(26, 50),
                    radial((0, colour, 0.1), (0.85, colour, 0.26), (1, colour, 0.36)), turned=chance.uniform(-35, 10))
            for x in range(0, 301, 75) for y in range(0, 301, 60) for colour in [chance.choice(colours)])
        return rect(-1, -1, 302, 302, paper) + blurred(0.5, frayed(0.022, 46, pools))

    return draw


def _lights():
    chance = Random(8)
    return sky(SCENE, SCENE, "#f6e3c2", "#f3d3b4") + blurred(0.6, *(
        circle(chance.uniform(0, 300), chance.uniform(0, 300), chance.uniform(3, 15), chance.choice((CREAM, SNOW, SUN)),
               opacity=chance.uniform(0.15, 0.5)) for _ in range(190)))


SCENES = {"strand": _beach, "berge": _mountains, "huegel": _hills, "winterwald": _winter_wood, "abendrot": _sunset}
SOFT_SCENES = {
    "aquarell-meer": _wash("#f3f8f4", (LAGOON, SKY, SKY, ICE), 1),
    "aquarell-rose": _wash("#fff8f1", (ROSE, BLUSH, BLUSH, APRICOT), 2),
    "aquarell-wiese": _wash("#fbfaee", (MEADOW, SUN, SKY, SAND), 3),
    "lichter": _lights,
}


def _gradient(file):
    """The program paints it from what tools/catalogue has written, but wants a picture beside that."""
    return lambda: sky(100, 100, *(of_window(colour.get("value")) for colour in ElementTree.parse(file).iter("color")))


FILES = {
    f"portal/Backgrounds/{name}.jpg": make for name, make in {
        **{name: as_jpeg(TILE, TILE, draw, 3.04, quality=90) for name, draw in TILES.items()},
        **{name: as_jpeg(SCENE, SCENE, draw, SCENE_PIXELS / SCENE) for name, draw in SCENES.items()},
        **{name: as_jpeg(SCENE, SCENE, draw, 4, "-resize", f"{SCENE_PIXELS}x") for name, draw in SOFT_SCENES.items()},
        **{file.stem: as_jpeg(100, 100, _gradient(file), 2) for file in (TOP / "portal/Backgrounds").glob("*.xml")},
    }.items()}
