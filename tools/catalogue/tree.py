"""Elements with their attributes in the order in which they are given; prices and order numbers depend on it."""

from xml.etree import ElementTree


def add(parent, name, /, **attributes):
    """Leaves out what is None."""
    given = {key: str(value) for key, value in attributes.items() if value is not None}
    return ElementTree.SubElement(parent, name, given)


def tenths(millimetres):
    return None if millimetres is None else round(millimetres * 10)


def root(name):
    return ElementTree.Element(name)


def save(element, file):
    ElementTree.indent(element)
    text = ElementTree.tostring(element, encoding="unicode").replace(" />", "/>")
    note = "<!-- Written by tools/catalogue/write: change its sources there. -->"
    file.parent.mkdir(parents=True, exist_ok=True)
    file.write_text(f'<?xml version="1.0" encoding="UTF-8"?>\n{note}\n{text}\n', encoding="utf-8")
