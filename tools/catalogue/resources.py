"""What the editor's lists offer: portal/Resources.xml, and the files of templates and designs that it names."""

from dataclasses import dataclass, replace

import designs
import layouts
import ornaments
from areas import Page
from parts import photo_count, template
from tree import add, root


@dataclass
class Entry:
    """A template or a design of one article."""
    id: str
    category: str
    kind: str  # of the pages that it is offered for
    photos: int
    document: object


def template_id(article, kind, number=1):
    return f"{article.id}_{layouts.KINDS[kind][0]}{number:02}"


def start_template(article, kind):
    """As a section names it. The inner pages of a hardcover start empty, and invite photos."""
    return None if kind == "PHOTOBOOKPAGE" else f"Templates\\{article.id[:3]}\\{template_id(article, kind)}.xml"


def _sections(article):
    """Also for the single pages at both ends of a softcover."""
    sections = list(article.sections)
    return sections + [replace(section, kind="PRINTBOOKSHEET") for section in sections if section.kind == "PRINTBOOKPAGE"]


def _templates(article):
    for section in _sections(article):
        page = Page.of(section)
        describe = layouts.cups if article.is_cup else layouts.KINDS[section.kind][1]
        for number, (category, parts) in enumerate(describe(page), 1):
            document = template(section.kind, section, page, parts, f"Resources\\Templates\\{article.id[:3]}\\")
            yield Entry(template_id(article, section.kind, number), category, section.kind, photo_count(parts), document)


def _designs(article):
    number = 0
    for section in _sections(article):
        page = Page.of(section)
        is_folded = section.kind == "CARDFRONTSHEET" and len(article.sections) == 3
        for category, name, parts in designs.of(article, section.kind, page):
            number += 1
            document = template("PACKAGE" if is_folded else section.kind, section, page, parts,
                                f"Resources\\Designs\\{article.id[:3]}\\", name)
            yield Entry(f"{article.id}_D{number:02}", category, section.kind, photo_count(parts), document)


def _categories(parent):
    """The first one lists all the others."""
    categories = add(parent, "categories", index=0)
    add(categories, "category", id="LST", type="list", de="Alle")
    return categories


def _add_category(categories, id, name):
    return add(add(categories, "category", id=id, type="item", de=name), "items")


def _add_layouts(document, files, folder, article, entries, names):
    if not entries:
        return
    node = add(document, folder.lower(), article=article.id, path=f"Resources/{folder}/{article.id[:3]}/")
    categories = _categories(node)
    for id, name in names.items():
        if chosen := [entry for entry in entries if entry.category == id]:
            items = _add_category(categories, id, name)
            for entry in chosen:
                add(items, "item", id=entry.id, type=entry.kind)
    if folder == "Templates":
        add(categories, "category", id="LOC", type="local", de="Eigene Vorlagen")
    listed = add(node, "files")
    for entry in entries:
        add(listed, "file", id=entry.id, filename=f"{entry.id}.xml", installed=1, images=entry.photos)
        files[f"{folder}/{article.id[:3]}/{entry.id}.xml"] = entry.document


def _add_shelves(parent, shelves):
    """Returns each picture that stands on them, with its shelf."""
    categories, found = _categories(parent), []
    for shelf in shelves:
        if shelf.shelves:
            found += _add_shelves(add(categories, "category", id=shelf.id, type="sub", de=shelf.name), shelf.shelves)
            continue
        found += [(name, shelf) for name in shelf.pictures.split()]
        if shelf.name:
            items = _add_category(categories, shelf.id, shelf.name)
            for name in shelf.pictures.split():
                add(items, "item", id=name)
    return found


def _add_pictures(document, folder, ending, shelves):
    node = add(document, folder.lower(), path=f"Resources/{folder}/")
    pictures = _add_shelves(node, shelves)
    files = add(node, "files")
    for name, shelf in pictures:
        add(files, "file", id=name, filename=name + ending, installed=1, type=shelf.kind,
            opacity=255 if folder == "Backgrounds" else None)


def _gradient(colours):
    document = root("gradient")
    parent = add(document, "colors")
    for colour in colours:
        add(parent, "color", value=colour)
    return document


def resources(products):
    """All files, by their names below portal/."""
    document = root("resources")
    files = {"Resources.xml": document}
    _add_pictures(document, "Backgrounds", ".jpg", ornaments.BACKGROUNDS)
    _add_pictures(document, "Cliparts", ".png", ornaments.CLIPARTS)
    _add_pictures(document, "Masks", ".png", ornaments.MASKS)
    files |= {f"Backgrounds/{name}.xml": _gradient(colours) for name, colours in ornaments.GRADIENTS.items()}
    for article in (article for product in products for article in product.articles_of_page_editor()):
        _add_layouts(document, files, "Templates", article, list(_templates(article)), layouts.CATEGORIES)
        _add_layouts(document, files, "Designs", article, list(_designs(article)), designs.CATEGORIES)
    return files
