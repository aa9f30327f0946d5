"""Rectangles on a page, and the page of an article with the places that a layout needs. Lengths are in millimetres."""

from dataclasses import dataclass

COVERS = ("PHOTOBOOKCOVER", "PRINTBOOKCOVER")
DOUBLE_PAGES = (*COVERS, "PHOTOBOOKPAGE", "PRINTBOOKPAGE")


@dataclass(frozen=True)
class Area:
    left: float
    top: float
    width: float
    height: float

    @property
    def is_wide(self):
        return self.width > self.height

    @property
    def short_side(self):
        return min(self.width, self.height)

    def part(self, left, top, width, height):
        """In fractions of this area."""
        return Area(self.left + left * self.width, self.top + top * self.height, width * self.width,
                    height * self.height)

    def around(self, x, y, width, height=None):
        """That many millimetres, a square unless two are given, around a point in fractions of this area."""
        height = height or width
        return Area(self.left + x * self.width - width / 2, self.top + y * self.height - height / 2, width, height)

    def inset(self, distance):
        return Area(self.left + distance, self.top + distance, self.width - 2 * distance, self.height - 2 * distance)

    def fit(self, ratio, x=0.5, y=0.5):
        """The largest part that is `ratio` times as wide as high; `x` and `y` say where the rest goes."""
        width = min(self.width, self.height * ratio)
        height = width / ratio
        return Area(self.left + (self.width - width) * x, self.top + (self.height - height) * y, width, height)

    def columns(self, *shares, gap=0):
        return [Area(start, self.top, size, self.height) for start, size in _divide(self.left, self.width, shares, gap)]

    def rows(self, *shares, gap=0):
        return [Area(self.left, start, self.width, size) for start, size in _divide(self.top, self.height, shares, gap)]

    def along(self, *shares, gap=0):
        """Divides the longer side."""
        return (self.columns if self.is_wide else self.rows)(*shares, gap=gap)

    def grid(self, columns, rows, gap=0):
        return [cell for row in self.rows(*[1] * rows, gap=gap) for cell in row.columns(*[1] * columns, gap=gap)]


def _divide(start, length, shares, gap):
    for share in shares:
        size = (length - gap * (len(shares) - 1)) * share / sum(shares)
        yield start, size
        start += size + gap


class Page:
    """`whole` is what is printed, `seen` what stays after cutting or folding, and `safe` keeps clear of that edge.

    A page with a fold has the same three for each half: `left` and `right`."""

    def __init__(self, whole, seen, short_side=None):
        self.whole, self.seen = whole, seen
        self.unit = (short_side or seen.short_side) / 100
        self.gap = max(2, round(self.unit * 1.9))
        self.safe = seen.inset(max(6, round(self.unit * 7)))
        self.left = self.right = None

    @staticmethod
    def of(section):
        cut, spine = section.margins, section.spine or 0
        whole = Area(0, 0, section.width * (2 if section.kind in DOUBLE_PAGES else 1) + spine, section.height)
        if section.kind not in (*DOUBLE_PAGES, "CARDINSIDESHEET"):
            return Page(whole, whole.inset(cut))
        half, height = (whole.width - spine) / 2, whole.height - 2 * cut
        page = Page(whole, whole.inset(cut), min(half - cut, height))
        page.left = Page(Area(0, 0, half, whole.height), Area(cut, cut, half - cut, height))
        page.right = Page(Area(half + spine, 0, half, whole.height), Area(half + spine, cut, half - cut, height))
        return page
