"""The specifications: what everything is called and what it costs."""

from articles import Link, Print
from tree import add, root

VAT = 1900
CURRENCY = "EUR"
ANY_QUANTITY = 100000


def specifications(products):
    document = root("specifications")
    parent = add(document, "products")
    for product in products:
        node = add(parent, "product", id=product.code, de=product.name)
        add_charge(add(node, "delivery", shipper="DHL", de="Versand mit DHL"), product.shipping)
        add_charge(add(node, "handling", de="Abholung in der Filiale"), 0)
        if product.surfaces:
            add_names(node, "surfaces", "surface", {id: name for id, (_, name) in product.surfaces.items()})
            add_names(node, "aspectratios", "aspectratio", product.aspect_ratios)
        if product.choices:
            add_choices(node, product.choices)
        articles = add(node, "articles")
        for article in product.articles:
            add_article(articles, product, article)
    return document


def add_charge(node, value):
    add(add(node, "prices"), "price", currency=CURRENCY, value=value)


def add_names(node, list_name, name, texts):
    parent = add(node, list_name)
    for id, text in texts.items():
        add(parent, name, id=id, de=text)


def add_choices(node, choices):
    additives = add(node, "additives")
    for name, choice in choices.items():
        additive = add(additives, "additive", id=name, de=choice.name)
        for id, text in choice.items.items():
            item = add(additive, "item", id=id, de=text)
            if id in choice.lines:
                description = add(add(item, "descriptions"), "description", id="DE")
                for line in choice.lines[id]:
                    add(description, "line", type="TEXT", value=line)


def add_article(parent, product, article):
    is_bulky = getattr(article, "is_bulky", False)
    node = add(parent, "article", id=article.id, de=article.name, bulky=1 if is_bulky else None)
    if "PAGES" in getattr(article, "choices", ()):
        add(add(node, "additives"), "additive", id="PAGES", de="Seiten")
    add_texts(node, article.texts)
    prices = add(node, "prices", currency=CURRENCY)
    if isinstance(article, Print) and article.prices:
        add_scale(prices, article.prices)
    elif isinstance(article, (Print, Link)) or not article.choices:
        add(prices, "price", type="BASE", vat=VAT, value=article.price, hint=getattr(article, "hint", "") or None)
    else:
        add_variants(prices, list(article.variants(product)))


def add_texts(node, texts):
    descriptions = add(node, "descriptions")
    full = add(descriptions, "description", id="DE")
    add(full, "line", type="TITLE", value=texts.title)
    add(full, "line", type="HEADER", value=texts.header)
    add(full, "line", type="DESCRIPTION", value=texts.description)
    for line in texts.lines:
        add(full, "line", type="TEXT", value=f"• {line}")
    add(add(descriptions, "description", id="DE", tiletype="SMALL"), "line", type="TEXT", value=texts.on_tile)


def add_scale(prices, values):
    """Each price holds from its quantity up to the next one."""
    scale = add(prices, "price", type="SCALE", vat=VAT)
    ends = [start - 1 for start in list(values)[1:]] + [ANY_QUANTITY]
    for (start, value), end in zip(values.items(), ends):
        add(scale, "range", min=start, max=end, value=value)


def add_variants(prices, variants):
    lowest = min(price for _, price in variants)
    items = add(add(prices, "price", type="BASE", vat=VAT, value=lowest), "items", id="ADDITIVES", type="VALUE")
    for chosen, price in variants:
        add(items, "item", **chosen, value=price)
