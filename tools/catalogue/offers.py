"""What is offered with an article, and in its place."""

from tree import add


def add_boxes(node, boxes):
    offers = add(node, "crossselling", de=boxes.name, image=f"Articles\\{boxes.code}_TEASER.jpg")
    add(offers, "title", de="Gut aufgehoben")
    items = add(offers, "items")
    for box in boxes.articles:
        add(items, "item", product=boxes.code, article=box.id)
    description = add(add(offers, "descriptions"), "description", id="DE")
    add(description, "line", type="TEXT", value="Eine Box schützt Ihr Fotobuch vor Licht und Staub.")


def add_alternatives(node, ids):
    offers = add(node, "upselling", de="Darf es etwas größer sein?")
    for id in ids:
        add(offers, "item", id=id)
