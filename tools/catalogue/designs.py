"""The designs, once for all formats: finished compositions that only want photos and a name.

A design's large words are cliparts. The editor carries texts from one design into the next, so that the words of a
wedding would stand on the Christmas card that the customer tries after it; own texts are those that suit any design."""

from areas import COVERS
from colours import DARK, QUIET
from layouts import one, scattered, three, tossed_pair
from parts import Background, Clipart, Photo, Text, Title

CATEGORIES = {"FAM": "Liebe und Familie", "FES": "Feste", "GRU": "Dank und Grüße", "REI": "Reisen"}
INNER_PAGES = ("PHOTOBOOKPAGE", "PRINTBOOKPAGE", "PRINTBOOKSHEET")
CREAM, PLUM = "#fff5e2", "#7b4a60"


def _picture_and_words(page, share=0.62):
    """Side by side on a wide card, else above each other."""
    if page.seen.width > 1.2 * page.seen.height:
        picture, words = page.safe.columns(1, 1, gap=page.gap * 2)
        return picture, words.around(0.5, 0.5, words.width, words.width * 0.66)
    return page.safe.rows(share, 1 - share, gap=page.gap)


def _greeting(area, lettering, colour=QUIET):
    """The lettering, and a line for the names."""
    large, names = area.rows(7, 3)
    return [Clipart(lettering, large.around(0.5, 0.56, min(large.width * 0.94, 88), large.height * 0.8)), Text(names, 4.9, colour, italic=True)]


def _under_garland(page, clipart, ratio, depth):
    """A garland from edge to edge, and what it leaves for the photo, which keeps below `depth` of it, and the words."""
    garland = Clipart(clipart, page.whole.fit(ratio, y=0))
    picture, words = _picture_and_words(page, 0.7)
    taken = max(0, page.whole.width / ratio * depth - picture.top) / picture.height
    return garland, picture.part(0, taken, 1, 1 - taken), words


# Cards ---------------------------------------------------------------------------------------------------------

def wedding(page):
    picture, words = _picture_and_words(page, 0.68)
    wreath = picture.fit(1)
    return [Background("buetten"), Photo(wreath.inset(wreath.width * 0.15), mask="maske-kreis"), Clipart("kranz", wreath),
            *_greeting(words, "wir-heiraten")]


def birth(page):
    picture, words = _picture_and_words(page, 0.68)
    arch, size = picture.fit(0.8), picture.short_side
    return [Background("woelkchen"), Photo(arch, mask="maske-bogen"),
            Clipart("mond", arch.around(0.12, 0.16, size * 0.3)),
            Clipart("regenbogen", arch.around(0.88, 0.91, size * 0.36)), *_greeting(words, "hallo-welt")]


def birthday(page):
    garland, picture, words = _under_garland(page, "wimpel", 5, 0.9)
    framed = picture.inset(3).fit(1.2)
    return [Background("verlauf-morgen"), garland, Photo(framed, 3, frame=2),
            Clipart("luftballons", framed.around(0.9, 0.72, framed.height * 0.62), -6), *_greeting(words, "alles-gute")]


def invitation(page):
    picture, words = _picture_and_words(page, 0.68)
    framed, size = picture.inset(4).fit(1), picture.short_side
    return [Background("leinen-salbei"), Photo(framed, -2, frame=2),
            Clipart("klebeband-rose", framed.around(0.5, 0, size * 0.36), 3),
            Clipart("zitrone", framed.around(0.1, 0.88, size * 0.34)), *_greeting(words, "einladung", DARK)]


def thanks(page):
    picture, words = _picture_and_words(page, 0.68)
    framed = picture.inset(3).fit(max(0.9, picture.width / picture.height))
    return [Background("aquarell-rose"), Photo(framed, mask="maske-abgerundet"),
            Clipart("blumenranke", framed.around(0.5, 0.97, framed.short_side * 1.02)),
            *_greeting(words.part(0, 0.12, 1, 0.88), "danke", PLUM)]


def christmas(page):
    garland, picture, words = _under_garland(page, "tannengirlande", 4.41, 0.55)
    ball = picture.inset(2).fit(1)
    return [Background("verlauf-nacht"), garland, Photo(ball, mask="maske-kreis"),
            Clipart("stern", ball.around(0.92, 0.84, ball.width * 0.3), -12), *_greeting(words, "frohe-weihnachten", CREAM)]


def holiday(page):
    picture, words = _picture_and_words(page, 0.68)
    stamp = picture.inset(2).fit(1.05)
    return [Background("aquarell-meer"), Photo(stamp, 3, mask="maske-briefmarke"),
            Clipart("seestern", stamp.around(0.88, 0.9, stamp.width * 0.3), 15), *_greeting(words, "gruesse", DARK)]


# Covers --------------------------------------------------------------------------------------------------------

def travel_cover(page):
    front, size = page.right, page.right.safe.short_side
    picture, words = front.safe.rows(78, 22)
    framed = picture.inset(size * 0.04).fit(1.1 if not picture.is_wide else 1.4)
    return [Background("aquarell-meer"), Photo(framed, 2.5, frame=page.unit * 1.5),
            Title(words, page.unit * 7.5, DARK, italic=True, words="Unsere schönste Zeit"),
            Clipart("klebeband-rose", framed.around(0.5, 0, size * 0.26), -3),
            Clipart("seestern", framed.around(0.92, 0.93, size * 0.2), 14),
            Clipart("segelboot", page.left.safe.around(0.5, 0.5, size * 0.26))]


def wreath_cover(page):
    picture, words = page.right.safe.rows(80, 20)
    wreath = picture.around(0.5, 0.54, min(picture.short_side, 160))  # a larger clipart would be too coarse
    return [Background("buetten"), Photo(wreath.inset(wreath.width * 0.15), mask="maske-kreis"), Clipart("kranz", wreath),
            Title(words, page.unit * 7.5, DARK, italic=True, words="Momente für immer"),
            Clipart("eukalyptus", page.left.safe.around(0.5, 0.5, page.unit * 26))]


def family_cover(page):
    picture, words = page.right.safe.rows(76, 24)
    title, line = words.part(0, 0.15, 1, 0.85).rows(2, 1)
    return [Background("leinen-petrol"), *three(page, picture), Title(title, page.unit * 7.5, CREAM, words="Unsere Geschichte"),
            Clipart("zierlinie", line.part(0.3, 0, 0.4, 1)),
            Clipart("herz", page.left.safe.around(0.5, 0.5, page.unit * 12))]


# Inner pages, each for a cover above. A single page gets what else stands on the left ------------------------------

def _picture_and_line(page, colour):
    """A place for photos, and below it a line for the customer's words."""
    half = page.left or page
    picture, words = half.safe.rows(84, 16)
    return half, picture, Text(words.part(0, 0.3, 1, 0.7), half.unit * 4.6, colour, italic=True)


def travel_pages(page):
    half, picture, line = _picture_and_line(page, DARK)
    size = half.safe.short_side
    framed = picture.inset(size * 0.05).fit(1.4 if picture.is_wide else 1.1)
    parts = [Background("aquarell-meer"), Photo(framed, 2.5, frame=half.unit * 1.3), line,
             Clipart("klebeband-rose", framed.around(0.5, 0, size * 0.26), -3)]
    if page.right:
        parts += [*tossed_pair(page.right), Clipart("seestern", page.right.safe.around(0.92, 0.94, size * 0.17), 14)]
    return parts


def wreath_pages(page):
    _, picture, line = _picture_and_line(page, DARK)
    wreath = picture.around(0.5, 0.5, min(picture.short_side, 160))
    parts = [Background("buetten"), Photo(wreath.inset(wreath.width * 0.15), mask="maske-kreis"), Clipart("kranz", wreath), line]
    if page.right:
        area = page.right.safe
        parts += [Photo(area, mask="maske-abgerundet"), Clipart("blumenranke", area.around(0.5, 0.96, area.short_side * 0.7))]
    return parts


def family_pages(page):
    half, picture, line = _picture_and_line(page, CREAM)
    return [Background("leinen-petrol"), *three(half, picture), line, *(one(page.right) if page.right else [])]


# Pictures for the wall, and gifts --------------------------------------------------------------------------------

def favourites(page):
    picture, words = page.safe.rows(82, 18)
    title, line = words.part(0, 0.12, 1, 0.88).rows(2, 1)
    return [Background("#fbf6ec"), *three(page, picture),
            Text(title, page.unit * 7, DARK, italic=True, words="Lieblingsmomente"),
            Clipart("zierlinie", line.around(0.5, 0.6, min(line.width * 0.3, 150), line.height))]


def pinboard(page):
    if page.safe.width > 1.2 * page.safe.height:
        places = (0.2, 0.36, 0.46, 0.8, 5), (0.8, 0.38, 0.46, 0.8, -5), (0.5, 0.44, 0.52, 0.8, 1)
    elif page.safe.height > 1.2 * page.safe.width:
        places = (0.36, 0.18, 0.64, 1.4, 4), (0.64, 0.42, 0.64, 1.4, -4), (0.38, 0.67, 0.64, 1.4, 2)
    else:
        places = (0.28, 0.34, 0.46, 0.8, 5), (0.72, 0.46, 0.46, 0.8, -5)
    return [Background("aquarell-meer"), *scattered(page, *places),
            Text(page.safe.part(0, 0.87, 1, 0.13), page.unit * 7, DARK, italic=True, words="Zusammen ist es am schönsten"
                 if page.safe.is_wide else "Unsere schönste Zeit")]


def breakfast(page):
    words, picture = page.safe.columns(1, 1, gap=page.gap * 2)
    sun, lettering, name = words.part(0.05, 0.04, 0.9, 0.92).rows(4, 3, 2)
    return [Background("#fff5e2"), Photo(picture.fit(1), mask="maske-bluete"), Clipart("sonne", sun),
            Clipart("guten-morgen", lettering), Text(name, page.unit * 8, DARK, italic=True)]


def wreaths(page):
    """One for each side of a cup."""
    places = [side.fit(1) for side in page.seen.inset(3).columns(1, 1)]
    return [Background("#fffaf3"), *(Photo(place.inset(place.width * 0.15), mask="maske-kreis") for place in places),
            *(Clipart("kranz", place) for place in places)]


def of(article, kind, page):
    """Category, name and parts of each design for that kind of the article's pages."""
    if kind in COVERS:
        chosen = [("REI", "Fernweh", travel_cover), ("FAM", "Blütenkranz", wreath_cover), ("FAM", "Leinenband", family_cover)]
    elif kind in INNER_PAGES:
        chosen = [("REI", "Fernweh", travel_pages), ("FAM", "Blütenkranz", wreath_pages), ("FAM", "Leinenband", family_pages)]
    elif kind == "CARDFRONTSHEET":
        chosen = [("FAM", "Hochzeit", wedding), ("FAM", "Geburt", birth), ("FES", "Geburtstag", birthday),
                  ("FES", "Einladung", invitation), ("GRU", "Danke", thanks), ("FES", "Weihnachten", christmas),
                  ("GRU", "Urlaubsgrüße", holiday)]
    elif article.is_cup:
        chosen = [("GRU", "Guten Morgen", breakfast), ("FAM", "Blütenkränze", wreaths)]
    elif kind in ("CANVAS", "COLLAGE"):
        chosen = [("FAM", "Lieblingsmomente", favourites), ("REI", "Pinnwand", pinboard)]
        chosen += [("GRU", "Guten Morgen", breakfast)] if article.name == "Frühstücksbrett" else []
    else:
        chosen = []
    return [(category, name, compose(page)) for category, name, compose in chosen]
