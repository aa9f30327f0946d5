"""The records that the sample shop is described with. Lengths are in millimetres, money is in cents."""

from dataclasses import dataclass, field
from itertools import product


class Texts:
    """What an article says of itself. `on_tile` is the one line for small tiles, the header unless it is given."""

    def __init__(self, title, header, description, *lines, on_tile=None):
        self.title, self.header, self.description, self.lines = title, header, description, lines
        self.on_tile = on_tile or header


@dataclass
class Choice:
    """What a customer may choose, by the name that the program gives it. The first item is the usual one."""
    name: str
    items: dict
    in_options: bool = False  # can still be changed while the article is designed
    lines: dict = field(default_factory=dict)
    kind: str = "IMAGE"  # how the dialog of options shows its items: also "COLOR" or "TEXT"
    colours: dict = None  # of its items, in place of pictures: the catalogue's reader wants one or the other


@dataclass
class Section:
    """A run of pages of one kind. Margins are cut off or folded over."""
    kind: str
    width: int
    height: int
    quantity: int = 1
    margins: int = 0
    spine: float = None
    width_min: int = None
    width_max: int = None


@dataclass
class Article:
    """Designed by the customer. `price` is a number, or a function of the chosen items."""
    id: str
    name: str
    foreign: str  # the number to order; chosen items are added to it
    texts: Texts
    sections: list
    price: object
    choices: list = ()
    group: dict = None  # its answers to the product's questions
    hint: str = ""  # stands before the price
    note: str = None  # stands above the page in the editor
    action: str = "EDITOR"
    is_cup: bool = False
    picture: str = None  # where it is not its id; "{NAME}" stands for the chosen item of that choice
    alternatives: tuple = ()  # ids of articles that are offered in its place, itself among them
    has_design_service: bool = False
    has_layout: bool = True
    is_bulky: bool = False
    min_dpi: int = None  # photos below it get a warning

    def variants(self, of_product):
        """The chosen items of each combination, by choice in lower case, and its price."""
        for items in product(*(of_product.choices[name].items for name in self.choices)):
            yield dict(zip(map(str.lower, self.choices), items)), self.price(*items)


@dataclass
class Print:
    """A photo on paper, with one price or with one for each quantity from which it holds."""
    id: str
    name: str
    foreign: str
    texts: Texts
    section: Section
    price: int = None
    prices: dict = None
    min_dpi: int = None


@dataclass
class Link:
    """Sold on a page of the web."""
    id: str
    name: str
    address: str
    price: int
    texts: Texts


@dataclass
class Extra:
    """Sold with a project, and not designed. One without a price stands for "none"."""
    id: str
    name: str
    foreign: str
    price: int
    texts: Texts
    choices = ()


@dataclass
class Product:
    code: str
    name: str
    workshop: str  # what one workshop makes travels in one parcel
    editor: str
    shipping: int
    articles: list
    choices: dict = field(default_factory=dict)
    groups: dict = field(default_factory=dict)  # questions that lead to an article: their text and their answers
    surfaces: dict = None
    aspect_ratios: dict = None
    extras: object = None  # the product whose articles are offered with each of its own
    spine: object = None  # how thick a book of so many pages is

    def articles_of_page_editor(self):
        return [article for article in self.articles if self.editor == "BOOK" and isinstance(article, Article)]
