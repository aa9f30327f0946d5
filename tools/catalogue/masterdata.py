"""The master data: what there is, how it is built, and under which number it is ordered."""

from areas import COVERS, DOUBLE_PAGES, Page
from articles import Extra, Link, Print
from colours import window_colour
from furniture import add_cup_views, add_furniture, add_hint_pages
from layouts import cover_parts
from offers import add_alternatives, add_boxes
from resources import start_template
from tree import add, root, tenths

# Columns from which a layout picks (more would give a book stamps), and the most photos for a page of that kind.
LAYOUTS = {
    "PHOTOBOOKCOVER": ([3, 4], 6), "PHOTOBOOKPAGE": ([3, 4, 4], 16),
    "CALENDERCOVERSHEET": ([2, 3, 4], 9), "CALENDERMONTHSHEET": ([2, 3, 4], 6),
    "CANVAS": ([3, 4, 5, 6], 20), "COLLAGE": ([3, 4, 5, 6], 20),
}
# The book assistant takes the first that succeeds.
LAYOUT_TYPES = ("formfitandrasterfill", "wideandnotrasterfill", "notrasterfill", "notrectangular", "widefullandnotrasterfill",
                "fullwithgaps", "fullwithoutgaps", "rotatedpage", "rotatedimages")
# Of an upright page in a book. Photos that fill it do; those across lie in the middle, now small, now from edge to edge.
UPRIGHT_LAYOUT_TYPES = ("fullwithgaps", "notrasterfill", "widefullandnotrasterfill", "wideandnotrasterfill", "notrectangular",
                        "formfitandrasterfill", "fullwithoutgaps", "rotatedpage", "rotatedimages")
# A calendar's design gives the area. Its layouts fill that, so that the sheets look alike and none tilts over the days.
CALENDAR_LAYOUT_TYPES = ("formfitandrasterfill", "fullwithgaps", "fullwithoutgaps")


def picture(name):
    return f"Articles\\{name}.png"


def masterdata(products):
    document = root("masterdata")
    parent = add(document, "products")
    for product in products:
        node = add(parent, "product", id=product.code, enabled=1, group=product.workshop, vat="standard",
                   module=product.editor)
        if product.surfaces:
            add_print_choices(node, product)
        if product.groups:
            add_groups(node, product)
        add_hint_pages(node, product)
        articles = add(node, "articles")
        for article in product.articles:
            if isinstance(article, Link):
                add(articles, "article", id=article.id, action="LINK", link=article.address)
            elif isinstance(article, Extra):
                add(articles, "article", id=article.id, action="EDITOR", foreign=article.foreign)
            elif isinstance(article, Print):
                add_print(articles, product, article)
            else:
                add_article(articles, product, article)
    return document


def add_print_choices(node, product):
    ratios = add(node, "aspectratios")
    for id, name in product.aspect_ratios.items():
        add(ratios, "aspectratio", id=id, de=name)
    surfaces = add(node, "surfaces")
    for id, (foreign, name) in product.surfaces.items():
        add(surfaces, "surface", id=id, foreign=f"-{foreign}", de=name)


def add_groups(node, product):
    group = add(add(node, "groups"), "group", id=product.code)
    for question, (name, answers) in product.groups.items():
        items = add(group, "items", id=question, de=name)
        for answer, text in answers.items():
            add(items, "item", id=answer, de=text, image=picture(f"{product.code}_{question}_{answer}"))
    mappings = add(group, "mappings")
    for article in product.articles:
        add(mappings, "mapping", article=article.id, **{name.lower(): item for name, item in article.group.items()})


def add_print(parent, product, article):
    node = add(parent, "article", id=article.id, foreign=article.foreign, mindpi=article.min_dpi)
    section = article.section
    add(add(node, "sections"), "section", type=section.kind, dpi=300, width=tenths(section.width),
        height=tenths(section.height), quantity=1, width_max=tenths(section.width_max),
        width_min=tenths(section.width_min))
    surfaces = add(node, "surfaces")
    for id in product.surfaces:
        add(surfaces, "surface", id=id)


def add_article(parent, product, article):
    # The occasions of the start screen lead to cards, and their designs are what the customer came for.
    start_tab = "creativetemplates" if product.code == "CRD" else None
    node = add(parent, "article", id=article.id, action=article.action, starttab=start_tab,
               foreign=None if article.choices else article.foreign, mindpi=article.min_dpi, describable=1,
               editorframe=1, image=picture(article.picture or article.id) if product.editor == "BOOK" else None)
    sections = add(node, "sections")
    for section in article.sections:
        add_section(sections, section, article if product.editor == "BOOK" else None)
    if article.is_cup:
        add_cup_views(node)
    else:
        add_preview(node, article.sections[-1])
    add_furniture(node, product, article)
    if "PAGES" in article.choices:
        add(node, "messages", spineadjustment=1, spineadjustmentconvert=1)
    if article.note:
        add(node, "hint", de=article.note)
    if article.group:
        add(node, "group", id=product.code, dialog=1)
    if article.choices:
        add_choices(node, product, article)
    if product.extras:
        add_boxes(node, product.extras)
    if article.alternatives:
        add_alternatives(node, article.alternatives)
    if article.has_layout:
        add_layouts(node, article.sections)
    if article.has_design_service:
        add(node, "designservice", enabled=1)


def add_section(parent, section, with_templates_of):
    node = add(parent, "section", type=section.kind, dpi=300, width=tenths(section.width),
               height=tenths(section.height), quantity=section.quantity)
    if section.kind == "IMAGE":
        return
    node.set("margin_type", "CUT")
    if section.margins:
        for side in ("top", "bottom", "left", "right"):
            node.set(f"margin_{side}", str(tenths(section.margins)))
    if section.spine:
        node.set("fixedsize", "0")
        node.set("spine", str(tenths(section.spine)))
    if with_templates_of and (file := start_template(with_templates_of, section.kind)):
        node.set("template", file)
    if section.kind == "PRINTBOOKPAGE":
        node.set("sheettemplate", start_template(with_templates_of, "PRINTBOOKSHEET"))


def add_preview(node, section):
    """The pictures in the strip of pages, as large as 150 by 100 pixels allow."""
    width = section.width * (2 if section.kind in DOUBLE_PAGES else 1)
    scale = min(150 / width, 100 / section.height)
    add(node, "preview", type="PAGES", width=round(width * scale), height=round(section.height * scale))


def add_choices(node, product, article):
    additives = add(node, "additives")
    for name in article.choices:
        choice = product.choices[name]
        usual = next(iter(choice.items))
        if name == "PAGES":
            additive = add(additives, "additive", id=name, type="VALUE", default=usual, min=usual,
                           max=list(choice.items)[-1])
            for pages in choice.items:
                spine = product.spine(int(pages))
                add(additive, "item", id=pages, maxfontsize=tenths(max(spine - 3, spine * 0.6)), spine=tenths(spine))
        else:
            additive = add(additives, "additive", id=name, type="OPTION", default=usual, de=choice.name,
                           dialog=int(choice.in_options), kind=choice.kind if choice.in_options else None)
            for item, text in choice.items.items():
                if choice.colours:
                    add(additive, "item", id=item, color=window_colour(choice.colours[item]), de=text)
                else:
                    add(additive, "item", id=item, image=picture(f"{product.code}_{name}_{item}"), de=text)
    mappings = add(node, "mappings")
    for items, _ in article.variants(product):
        add(mappings, "mapping", foreign="-".join([article.foreign, *items.values()]), **items)


def cover_margins(section, more):
    """Around the photo of the cover that a book starts with, and below it: the title stays there."""
    front = Page.of(section).right
    picture, _ = cover_parts(front)
    around = picture.top - front.seen.top
    return tenths(around) + more, tenths(round(front.seen.height - around - picture.height)) + more


def is_upright_page(section):
    return section.kind == "PHOTOBOOKPAGE" and section.height > 1.2 * section.width


def layout_columns(section):
    if is_upright_page(section):
        return [3, 4]
    is_low = section.width > 1.2 * section.height
    if is_low and section.kind == "PHOTOBOOKPAGE":
        return [3]  # a fourth column makes photos of less than 25 mm
    if is_low and section.kind == "PHOTOBOOKCOVER":
        return [2, *LAYOUTS[section.kind][0]]  # side by side, for above each other two would reach into the title
    return LAYOUTS[section.kind][0]


def layout_margins(section, margin, more):
    """At the sides, above and below. An upright page leaves a square, which suits a photo of any shape."""
    if section.kind in COVERS:
        around, below = cover_margins(section, more)
        return around, around, below
    if is_upright_page(section):
        above = tenths(section.height - section.width) // 2
        return 60 + more, above + more, above + 50 + more
    return (margin + more,) * 3


def layout_types(section):
    if section.kind.startswith("CALENDER"):
        return CALENDAR_LAYOUT_TYPES
    return UPRIGHT_LAYOUT_TYPES if is_upright_page(section) else LAYOUT_TYPES


def add_layouts(node, sections):
    config = add(add(node, "veririzadude", enabled=1), "config")
    for section in sections:
        is_calendar = section.kind.startswith("CALENDER")
        margin = 0 if is_calendar else round(min(section.width, section.height) / 20) * 10
        gap = 40 if is_calendar else round(min(section.width, section.height) / 55) * 10
        # Where the edge is folded over, at least half of each photo must stay on the front.
        item = add(config, "item", key=section.kind, columngap=gap, rowgap=gap, rotationangle=6,
                   intersectpercent=500 if section.margins > 10 else None,
                   maxboxcount=LAYOUTS[section.kind][1], splitpercent=500 if section.kind in DOUBLE_PAGES else None)
        counts = add(item, "columns")
        for count in layout_columns(section):
            add(counts, "column", count=count)
        for name, more in (("margins", 0), ("marginsrotated", margin // 2)):
            side, above, below = layout_margins(section, margin, more)
            add(item, name, left=side, top=above, right=side, bottom=below)
        types = add(item, "layouttypes")
        for name in layout_types(section):
            add(types, "item").text = name
