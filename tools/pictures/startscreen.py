"""The start screen's two carousels, and the ideas among the photo books."""

from functools import cache
from xml.etree import ElementTree

from books import closed_book, open_book
from calendars import wall_calendar
from cards import card, letter
from colours import *
from gifts import mugs
from output import TOP
from photos import photo
from prints import print_
from rooms import canvas, poster
from stages import *
from svg import *
from things import balloon, twig

WIDTH, HEIGHT, BAND = 120, 88, 23  # of one picture, and of its words


def _entry(words, *scene):
    def draw():
        deep = HEIGHT - BAND
        return clipped(
            rect(0, 0, WIDTH, HEIGHT, "#000", radius=5),
            *scene,
            rect(0, deep, WIDTH, BAND, CARD),
            text(WIDTH / 2, deep + 15.6, words, 11.5, INK, "Open Sans", text_anchor="middle", font_weight="600"),
        ) + rect(0.5, 0.5, WIDTH - 1, HEIGHT - 1, "none", radius=5, stroke=LINE, stroke_width=1)

    return draw


def _table(colour, seed):
    return cloth(WIDTH, HEIGHT, colour, seed) + window_light(WIDTH, HEIGHT, 0.5, 0.2)


def _headlines():
    heart = path(
        "M60 53C36 37 33 21 44 15C52 11 58 16 60 23C62 16 68 11 76 15C87 21 84 37 60 53Z",
        radial(lighter(CORAL, 0.3), CORAL, BRICK, x=0.35, y=0.25, radius=0.8),
    )
    yield "BELIEB", _entry(
        "Beliebt",
        _table("#f3ddce", 1),
        print_(33, 33, 12.5, 9, "sailing", -11),
        print_(88, 32, 12.5, 9, "best_friend", 9),
        blurred(2.4, group(heart, x=1.5, y=3), opacity=0.35),
        heart,
    )
    yield "BUCHER", _entry(
        "Fotobücher",
        _table("#d9e7e1", 2),
        closed_book(9, 7, 40, 50, "beach_walk", "Sommer", -5),
        open_book(60, 13, 32, 42, "laughing_girl", ("dunes", "birthday"), 4),
    )
    yield "KALEND", _entry(
        "Kalender",
        wall(WIDTH, HEIGHT, "#f2e2d0"),
        window_light(WIDTH, HEIGHT, 0.5, 0.3),
        wall_calendar(18, 8, 38, 54, "tulips", "Mai", 3, 31),
        wall_calendar(64, 8, 38, 54, "winter", "Dezember", 0, 31),
    )
    yield "KARTEN", _entry(
        "Karten",
        _table("#f2dccd", 3),
        letter(55, 19, 54, 38, "#a9cbc4", BRICK, 9),
        card(15, 5, 42, 54, "wedding", "Ja!", -5),
    )
    yield "POSTER", _entry(
        "Poster",
        wall(WIDTH, HEIGHT, "#f1e0cd"),
        window_light(WIDTH, HEIGHT, 0.5, 0.3),
        poster(8, 11, 31, 46, "lavender"),
        poster(44.5, 11, 31, 46, "air_show"),
        poster(81, 11, 31, 46, "dunes"),
    )
    yield "WANDBI", _entry(
        "Wandbilder",
        wall(WIDTH, HEIGHT, "#d6e5e0"),
        window_light(WIDTH, HEIGHT, 0.5, 0.2),
        canvas(30, 6, 58, 38, "alps", 2.6),
        sofa(10, 82, 100, CORAL, (CREAM, TEAL)),
    )
    yield "GESCHE", _entry("Geschenke", _table("#dbe8e2", 5), group(mugs(), x=-23, y=-2, scale=0.78))


def _occasions():
    yield "HOCHZEIT", _entry("Hochzeit", photo("wedding", 0, 0, WIDTH, HEIGHT - BAND))
    yield "GEBURT", _entry("Geburt", photo("baby", 0, 0, WIDTH, HEIGHT - BAND))
    yield "GEBURTSTAG", _entry("Geburtstag", photo("birthday", 0, 0, WIDTH, HEIGHT - BAND))
    yield "EINLADUNG", _entry(
        "Einladung",
        rect(0, 0, WIDTH, HEIGHT, linear("#9fd0cd", "#f3ead2")),
        *(
            balloon(x, y, size, colour, (60, 78))
            for x, y, size, colour in ((22, 22, 20, SUN), (98, 24, 20, LAGOON), (40, 14, 17, TEAL), (80, 15, 17, ROSE))
        ),
        letter(33, 29, 54, 34, CREAM, CORAL, -3),
    )
    yield "DANKE", _entry(
        "Danke",
        _table("#f2ddcf", 7),
        twig(14, 52, 42, MOSS, turned=-35),
        twig(106, 52, 42, FIR, turned=215),
        card(36, 4, 48, 56, "tulips", "Danke!", 3, BRICK, 0.72),
    )
    yield "WEIHNACHTEN", _entry("Weihnachten", photo("winter", 0, 0, WIDTH, HEIGHT - BAND))


@cache
def _read(name):
    return ElementTree.parse(TOP / "portal" / name).getroot()


def _article_of(idea):
    """Format and size of what its tile opens, as tools/catalogue has written them."""
    id = _read("Portal.xml").find(f".//cell[@id='{idea}']").get("article")
    article = _read("Specifications.xml").find(f".//article[@id='{id}']")
    size = article.find(".//line[@type='DESCRIPTION']").get("value").split(" cm")[0]
    return f"{article.get('de')}, {size} cm"


def _idea(id, title, *scene):
    """A whole tile; the order button stands at its lower right. A price would go out of date here."""

    def draw():
        return clipped(
            rect(1, 1, 238, 169, "#000", radius=7),
            rect(0, 0, 240, 172, CARD),
            *scene,
            rect(0, 101, 240, 71, CARD),
            text(11, 118, title, 14.5, INK, "Open Sans", font_weight="bold"),
            text(11, 134.5, _article_of(id), 11.6, QUIET, "Open Sans"),
        ) + rect(0.5, 0.5, 239, 170, "none", radius=7, stroke=LINE, stroke_width=1)

    return id, draw


def _ideas():
    yield _idea(
        "REISEN",
        "Fotobuch für die Reise",
        photo("holiday_bus", 0, 0, 240, 101),
        print_(34, 26, 13, 9, "old_town", -9),
        print_(206, 28, 13, 9, "lavender", 8),
    )
    yield _idea("HOCHZT", "Fotobuch zur Hochzeit", photo("wedding", 0, 0, 240, 101))
    yield _idea(
        "BABYJA",
        "Fotobuch fürs erste Jahr",
        photo("baby", 0, 0, 240, 101),
        balloon(32, 38, 34, ROSE, (44, 104)),
        balloon(208, 34, 30, SUN, (200, 104)),
        balloon(66, 26, 24, LAGOON, (60, 104)),
    )
    yield _idea(
        "FAMILI",
        "Fotobuch für die Familie",
        photo("grandparents", 0, 0, 240, 101),
        print_(30, 34, 10, 13, "swing", -8),
        print_(210, 34, 10, 13, "laughing_girl", 7),
    )


PICTURES = {
    **{f"Startscreen/{name}": (WIDTH, HEIGHT, draw) for make in (_headlines, _occasions) for name, draw in make()},
    **{f"Articles/IDEE_{name}": (240, 172, draw) for name, draw in _ideas()
       if _read("Portal.xml").find(f".//cell[@id='{name}']") is not None},
}
