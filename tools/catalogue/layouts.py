"""The templates, once for all formats: each function takes a `Page` and gives the parts of its templates, by category.

New projects start with the first template of their kind of page, and files are numbered in this order: add at the end."""

from colours import CARD, QUIET
from parts import LEFT, SANS, Background, Photo, Text, Title

CLASSIC, BORDERLESS, WITH_TEXT, PLAYFUL = "KLA", "RAN", "TXT", "VER"
CATEGORIES = {CLASSIC: "Klassisch", BORDERLESS: "Randlos", WITH_TEXT: "Mit Text", PLAYFUL: "Verspielt"}


def photos(*areas):
    return [Photo(area) for area in areas]


# One page, or one half of a double page ---------------------------------------------------------------------------

def one(page):
    return photos(page.safe)


def two(page):
    return photos(*page.safe.along(1, 1, gap=page.gap))


def three(page, area=None):
    """A large one and two small ones."""
    area = area or page.safe
    large, rest = area.along(5, 3, gap=page.gap)
    return photos(large, *(rest.rows if area.is_wide else rest.columns)(1, 1, gap=page.gap))


def four(page):
    return photos(*page.safe.grid(2, 2, page.gap))


def windmill(page):
    """Four whose edges do not meet."""
    upper, lower = page.safe.rows(1, 1, gap=page.gap)
    return photos(*upper.columns(3, 2, gap=page.gap), *lower.columns(2, 3, gap=page.gap))


def six(page, area=None):
    area = area or page.safe
    return photos(*area.grid(*((3, 2) if area.is_wide else (2, 3)), page.gap))


def small(page, ratio=1.5):
    """One with much white around it."""
    return photos(page.safe.part(0.1, 0.1, 0.8, 0.8).fit(ratio))


def captioned(page, fill=lambda page, area: photos(area), size=3.2):
    area, words = page.safe.rows(88, 12)
    return [*fill(page, area), Text(words.part(0, 0.3, 1, 0.7), page.unit * size, italic=True)]


def story(page):
    """A heading and room to tell."""
    heading, words = page.safe.part(0.08, 0.24, 0.84, 0.62).rows(1, 4)
    return [Text(heading, page.unit * 6, alignment=LEFT),
            Text(words, max(3.6, page.unit * 2.1), QUIET, SANS, LEFT, lines=0)]


def scattered(page, *places):
    """Like prints on a table; a place is the middle, the width in parts of the shorter side, the ratio and the turn."""
    side = page.safe.short_side
    return [Photo(page.safe.around(x, y, side * width, side * width / ratio), turned, frame=page.unit * 1.3)
            for x, y, width, ratio, turned in places]


def tossed_pair(page):
    if page.safe.width > 1.2 * page.safe.height:
        return scattered(page, (0.28, 0.36, 0.7, 1.4, 4), (0.72, 0.68, 0.7, 1.4, -4))
    width = 0.8 if page.safe.height > 1.2 * page.safe.width else 0.64
    return scattered(page, (0.05 + width / 2, 0.27, width, 1.4, 4), (0.95 - width / 2, 0.73, width, 1.4, -4))


def masked(page, mask, area=None):
    return [Photo((area or page.safe).fit(1), mask=mask)]


# The kinds of pages -----------------------------------------------------------------------------------------------

def double_pages(page):
    left, right = page.left, page.right
    band = page.whole.part(0, 0, 1, 0.6)
    strip = [cell for half in (left, right) for cell in half.safe.part(0, 0.64, 1, 0.36).columns(1, 1, gap=page.gap)]
    return [
        (CLASSIC, one(left) + one(right)),
        (CLASSIC, small(left) + one(right)),
        (CLASSIC, one(left) + two(right)),
        (CLASSIC, three(left) + one(right)),
        (CLASSIC, two(left) + two(right)),
        (CLASSIC, two(left) + three(right)),
        (CLASSIC, three(left) + three(right)),
        (CLASSIC, windmill(left) + three(right)),
        (CLASSIC, one(left) + six(right)),
        (CLASSIC, four(left) + four(right)),
        (BORDERLESS, photos(page.whole)),
        (BORDERLESS, photos(left.whole, right.whole)),
        (BORDERLESS, photos(left.whole) + two(right)),
        (BORDERLESS, windmill(left) + photos(right.whole)),
        (BORDERLESS, photos(band, *strip)),
        (WITH_TEXT, story(left) + photos(right.whole)),
        (WITH_TEXT, captioned(left) + captioned(right)),
        (WITH_TEXT, three(left) + story(right)),
        (WITH_TEXT, photos(left.whole) + captioned(right, three)),
        (WITH_TEXT, captioned(left, three) + windmill(right)),
        (PLAYFUL, tossed_pair(left) + tossed_pair(right)),
        (PLAYFUL, masked(left, "maske-kreis", left.safe.part(0.08, 0.08, 0.84, 0.84)) + tossed_pair(right)),
    ]


def single_pages(page):
    return [(CLASSIC, one(page)), (CLASSIC, two(page)), (CLASSIC, three(page)), (BORDERLESS, photos(page.whole)),
            (WITH_TEXT, captioned(page)), (WITH_TEXT, story(page))]


def cover_parts(front):
    """For photos, and below them for the title."""
    return front.safe.rows(80, 20)


def covers(page):
    front, size = page.right.safe, page.unit * 6.5
    picture, words = cover_parts(page.right)
    words = words.part(0.06, 0.2, 0.88, 0.8)
    linen = Background("leinen")
    back = page.left.safe.around(0.5, 0.5, page.unit * 42)
    return [
        (CLASSIC, [linen, Photo(picture), Title(words, size)]),
        (CLASSIC, [linen, Photo(front.part(0.14, 0.1, 0.72, 0.6).fit(1.2)), Title(front.part(0.06, 0.72, 0.88, 0.16), size),
                   Photo(back)]),
        (CLASSIC, [*three(page, picture), Title(words, size)]),
        (CLASSIC, [*photos(*picture.grid(2, 2, page.gap)), Title(words, size), Photo(back)]),
        (BORDERLESS, [Photo(page.whole), Title(front.part(0.06, 0.02, 0.88, 0.18), size * 1.2, CARD)]),
    ]


def calendar_sheets(page):
    """One photo and no background, which would cover the design's. The design says where the photo goes."""
    return [(CLASSIC, photos(page.seen.inset(10).rows(6, page.seen.height - 26)[1].fit(1.5, 0.5, 0)))]


def card_fronts(page):
    picture, words = page.whole.rows(76, 24)
    words = words.around(0.5, 0.45, page.safe.width, words.height)
    return [
        (WITH_TEXT, captioned(page, size=6)),
        (BORDERLESS, photos(page.whole)),
        (WITH_TEXT, [Photo(picture), Text(words, page.unit * 7, italic=True)]),
        (WITH_TEXT, captioned(page, three, 6)),
        (CLASSIC, four(page)),
        (PLAYFUL, captioned(page, lambda page, area: masked(page, "maske-herz", area), 6)),
    ]


def card_insides(page):
    left, right = page.left, page.right
    letter = [Text(right.safe.part(0, 0.2, 1, 0.16), 7, italic=True),
              Text(right.safe.part(0, 0.4, 1, 0.5), 3.8, QUIET, SANS, lines=0)]
    return [(WITH_TEXT, one(left) + letter), (WITH_TEXT, photos(left.whole) + letter), (WITH_TEXT, three(left) + letter),
            (WITH_TEXT, letter), (CLASSIC, two(left) + one(right))]


def card_backs(page):
    """The right half of a postcard is for the address."""
    area = page.safe.part(0, 0, 0.48, 1) if page.seen.is_wide else page.safe
    sender = Text(area.part(0, 0.88, 1, 0.12), 3.2, QUIET, SANS)
    letter = Text(area, 3.8, QUIET, SANS, LEFT, lines=0)
    middle = area.around(0.5, 0.42, area.short_side * 0.6)
    return [(WITH_TEXT, [letter if page.seen.is_wide else sender]), (WITH_TEXT, [Photo(middle), sender]),
            (PLAYFUL, [Photo(middle, mask="maske-kreis"), sender]), (CLASSIC, photos(area))]


def pictures(page):
    """For the wall and for gifts."""
    return [(BORDERLESS, photos(page.whole)), (CLASSIC, one(page)), (CLASSIC, three(page)), (CLASSIC, windmill(page)),
            (CLASSIC, six(page)), (WITH_TEXT, captioned(page, size=5.5))]


def cups(page):
    """Nobody sees all the way round, so a photo takes one side."""
    sides, thirds = page.safe.columns(1, 1, gap=page.gap * 2), page.safe.columns(1, 1, 1, gap=page.gap)
    return [(CLASSIC, photos(*sides)), (BORDERLESS, photos(page.whole)), (CLASSIC, photos(*thirds)),
            (WITH_TEXT, [Text(sides[0], 9, italic=True), Photo(sides[1])]),
            (PLAYFUL, [Photo(area.fit(1), mask="maske-kreis") for area in thirds])]


# By kind of page: the letter in the names of the files, and the templates.
KINDS = {
    "PHOTOBOOKCOVER": ("C", covers), "PHOTOBOOKPAGE": ("P", double_pages),
    "PRINTBOOKCOVER": ("C", covers), "PRINTBOOKPAGE": ("P", double_pages), "PRINTBOOKSHEET": ("S", single_pages),
    "CALENDERCOVERSHEET": ("C", calendar_sheets), "CALENDERMONTHSHEET": ("M", calendar_sheets),
    "CARDFRONTSHEET": ("F", card_fronts), "CARDINSIDESHEET": ("I", card_insides), "CARDBACKSHEET": ("B", card_backs),
    "CANVAS": ("P", pictures), "COLLAGE": ("P", pictures),
}
