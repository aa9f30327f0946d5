"""What the start screen shows: headlines with their categories, and a tile for each of their cells.

Pictures: headlines and occasions 120 x 88 in Resources\\Startscreen, articles 224 x 88 (<article>_SMALL.png) and
ideas, which fill a whole tile, 240 x 172 in Resources\\Articles. Each has a twin of double size, name@2x.png."""

from dataclasses import dataclass, field

from articles import Link
from colours import *
from frame import font
from shop import PREMIUM_POSTERS, PRODUCTS
from tree import add

TILE_WIDTH, TILE_HEIGHT = 240, 172
BUTTON = dict(left=140, top=140, width=92, height=26)
SOLD = {article.id: (product, article) for product in PRODUCTS for article in product.articles}


def has_fixed_price(product, article):
    """Whether the price on the tile is what the article costs, and not only where its prices begin. Cards name the
    price of each pack."""
    if isinstance(article, Link):
        return False
    if not article.choices or "QUANTITY" in article.choices:
        return True
    return len({price for _, price in article.variants(product)}) == 1


@dataclass
class Article:
    """A tile that starts one article. `group` adds boxes for its choices."""
    id: str
    group: str = None
    priced: bool = True  # in the price list, which need not name what stands there already
    heading: str = None  # there, for one whose name another article has, too

    def add_to(self, cells):
        product, sold = self.id[:3], SOLD[self.id][1]
        cell = add(cells, "cell", id=product + self.id[-3:], type="LINK", product=product, article=self.id,
                   link=f"SELECTARTICLE;{product};{self.id}", group=self.group,
                   fixedprice=1 if has_fixed_price(*SOLD[self.id]) else None, pricelist=None if self.priced else 0, de=self.heading)
        if isinstance(sold, Link):
            add(add(add(cell, "layout"), "button"), "caption", suffixvert=0, suffixhorz=0, de="Ansehen")


@dataclass
class Idea:
    """A picture that makes people want to begin, with an article that suits it. It names that article's size."""
    id: str
    article: str

    def add_to(self, cells):
        add(cells, "cell", id=self.id, type="INSPIRATION", product=self.article[:3], article=self.article,
            image=f"IDEE_{self.id}.png", pricelist=0)


@dataclass
class Chooser:
    """A tile on which the answers to some questions lead to the article."""
    id: str
    described: str
    questions: dict  # id: {option: text}
    articles: dict  # options in the order of the questions: article

    def add_to(self, cells):
        product = self.described[:3]
        cell = add(cells, "cell", id=self.id, type="MAPPING", product=product, article=self.described,
                   link=f"SELECTARTICLE;{product};{self.described}")
        selections = add(cell, "selections")
        for question, options in self.questions.items():
            selection = add(selections, "selection", id=question)
            for option, text in options.items():
                add(selection, "option", id=option, de=text)
        mappings = add(cell, "mappings", product=product, article=self.described)
        for options, article in self.articles.items():
            add(mappings, "mapping", article=article, **{question.lower(): option for question, option in zip(self.questions, options)})


@dataclass
class Category:
    id: str
    name: str
    cells: list
    type: str = "DEFAULT"  # None: its name is a heading in the price list
    priced: bool = True


@dataclass
class Headline:
    id: str
    name: str
    categories: list  # None is a line between them
    causes: dict = field(default_factory=dict)  # picture: article


def articles(product, *numbers, **options):
    return [Article(f"{product}{number:06}", **options) for number in numbers]


ANY_POSTER = Chooser(
    "POSTER", "PRP000003",
    {"SIZE": {"45": "30 x 45 cm", "60": "40 x 60 cm", "75": "50 x 75 cm"}, "FORM": {"QUER": "quer", "HOCH": "hoch"}},
    {tuple(poster.group.values()): poster.id for poster in PREMIUM_POSTERS.articles})

HEADLINES = [
    Headline("BELIEB", "Beliebt", [Category("FAVORI", "Was unsere Kunden am liebsten gestalten", [
        *articles("ALB", 21), *articles("LIN", 2), *articles("CRD", 1), *articles("CAL", 1),
        *articles("PRP", 4), *articles("ALB", 20), *articles("GIF", 3), *articles("DPB", 2),
        *articles("LIN", 3), *articles("CRD", 2), *articles("ALB", 19), *articles("GIF", 2),
        *articles("PRP", 5), *articles("CAL", 2), *articles("GIF", 4), *articles("CRD", 3)], priced=False)]),
    Headline("BUCHER", "Fotobücher", [Category("FORMAT", "Alle Formate", [
        *articles("ALB", 20, 21, 19), *articles("DPB", 2, heading="Softcover"),
        Idea("REISEN", "ALB000020"), Idea("HOCHZT", "ALB000021"), Idea("BABYJA", "ALB000021"), Idea("FAMILI", "ALB000020")])]),
    Headline("KALEND", "Kalender", [Category("FORMAT", "Alle Formate", articles("CAL", 1, 2, 3))]),
    Headline("KARTEN", "Karten", [
        Category("ANLASS", "Für jeden Anlass", articles("CRD", 1, 2, 3, group="CARD"), "ALL"),
        Category("FORMAT", "Alle Formate", articles("CRD", 1, 2, 3, group="CARD"))],
             {"HOCHZEIT": "CRD000002", "GEBURT": "CRD000001", "GEBURTSTAG": "CRD000001", "EINLADUNG": "CRD000002",
              "DANKE": "CRD000003", "WEIHNACHTEN": "CRD000001"}),
    Headline("POSTER", "Poster", [Category("FORMAT", "Alle Formate", articles("PRP", *range(1, 7)))]),
    Headline("WANDBI", "Wandbilder", [
        Category("ALLEWA", "Alle Wandbilder", [*articles("LIN", 1, 2, 3, 4, 5, 6), ANY_POSTER, *articles("PRP", 6)], priced=False), None,
        # The price list names the second and the third as what is offered in place of the first.
        Category("LEINEN", "Leinwände", [*articles("LIN", 1), *articles("LIN", 2, 3, priced=False), *articles("LIN", 4, 5, 6)], None)]),
    Headline("GESCHE", "Geschenke", [Category("GESCHE", "Was Freude macht", [
        *articles("GIF", 3, 2, 4, 5, 1), *articles("CAL", 3, priced=False), *articles("ALB", 19, priced=False),
        *articles("PRP", 2, priced=False)])]),
]


def box(parent, element, prompt, **attributes):
    entry = add(parent, element, **attributes)
    font(entry, 9)
    if prompt:
        add(entry, "text", de=prompt)


def layout(parent, headline):
    """A tile: picture, title and a line about it; below them what can be chosen, the price and the button."""
    has_group = any(getattr(cell, "group", None) for category in headline.categories if category for cell in category.cells)
    more = 66 if has_group else 0
    entry = add(parent, "layout", width=TILE_WIDTH, height=TILE_HEIGHT + more, left=8, top=8, spacinghorizontal=8, spacingvertical=8,
                color=window_colour(PAPER), tiletype="SMALL")
    add(entry, "background", left=0, top=0, width=TILE_WIDTH, height=TILE_HEIGHT + more,
        file=f"Resources\\KeyAccount\\TILE{TILE_HEIGHT + more}.png")
    add(entry, "preview", left=8, top=8, width=224, height=88)
    add(entry, "title", left=10, top=99, width=228, height=20)
    add(entry, "description", left=10, top=119, width=222, height=18)
    font(add(entry, "price", id="PRICE", left=10, top=142 + more, width=128, height=22), 10, GREEN, 1)
    for index, pack in enumerate((10, 25, 50) if has_group else (10,)):
        if has_group:
            places = dict(left=10 + 76 * index, top=141, width=74, height=14), dict(left=10 + 76 * index, top=155, width=74, height=18)
        else:
            places = dict(left=10, top=142, width=50, height=22), dict(left=60, top=142, width=78, height=22)
        font(add(entry, "price", id=f"{pack}LABEL", **places[0]), 8, QUIET)
        font(add(entry, "price", id=f"{pack}PRICE", **places[1]), 10, GREEN, 1)

    button = add(entry, "button", **{**BUTTON, "top": BUTTON["top"] + more})
    font(button, 9, CARD, 1)
    add(button, "imagenormal", file="Resources\\KeyAccount\\BUTTON.png")
    add(button, "imagehover", file="Resources\\KeyAccount\\BUTTON_HOVER.png")
    add(button, "caption", suffixvert=0, suffixhorz=0, de="Gestalten")

    if has_group:
        group = add(add(add(entry, "groups"), "group", id="CARD"), "components")
        box(group, "component", "", type="COMBOBOX", name="QUANTITY", left=10, top=178, width=86, height=24)
        box(group, "component", "", type="COMBOBOX", name="SURFACE", left=100, top=178, width=132, height=24)
    if any(isinstance(cell, Chooser) for category in headline.categories if category for cell in category.cells):
        places = add(entry, "selections")
        box(places, "selection", "Größe", id="SIZE", left=10, top=99, width=126, height=20)
        box(places, "selection", "Format", id="FORM", left=140, top=99, width=92, height=20)

    hint = add(entry, "hint", height=20, color=window_colour(PAPER), alignment="center")
    font(hint, 8, QUIET)
    add(hint, "text", de="* inkl. MwSt., zzgl. Versand. Alle Preise ansehen")


def startscreen(portal):
    parts = add(portal, "startscreen", startheadline=HEADLINES[0].id, de="Alle Produkte")
    for headline in HEADLINES:
        entry = add(parts, "headline", id=headline.id, enabled=1, file=f"Resources\\Startscreen\\{headline.id}.png", de=headline.name)
        layout(entry, headline)
        categories = add(entry, "categories")
        for category in headline.categories:
            if not category:
                add(categories, "category", id="LINE")
                continue
            node = add(categories, "category", id=category.id, type=category.type, de=category.name,
                       pricelist=None if category.priced else 0)
            cells = add(node, "cells")
            for cell in category.cells:
                cell.add_to(cells)
        if headline.causes:
            causes = add(entry, "causes")
            for picture, article in headline.causes.items():
                add(causes, "cause", file=f"Resources\\Startscreen\\{picture}.png", enabled=1, product=article[:3], article=article, category=picture)
