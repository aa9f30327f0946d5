"""Where the program finds the shop's services, and the names and keys that they want."""

from tree import add, root

SHOP = "http://127.0.0.1:8470"  # sampleshop/ answers there
LOGIN = dict(username="velmora", password="beispiel")
SERVICES = {
    "PELKO": dict(url=f"{SHOP}/ereignisse", **LOGIN, enabled="true"),
    "KAVCUSTOMER": dict(url=f"{SHOP}/api", **LOGIN, apikey="beispielschluessel"),
    "KAVORDER": dict(url=f"{SHOP}/api", **LOGIN, apikey="beispielschluessel"),
    "DESIGN": dict(url=f"{SHOP}/design/api", **LOGIN, apikey="beispielschluessel",
                   designselectionurl=SHOP + "/design/auswahl?produkt={PRODUCTFOREIGN}"),
}
PAGES = {"terms": "/agb", "privacystatement": "/datenschutz", "deliverytimes": "/lieferzeiten",
         "onlinecheck": "/online", "map": ""}
# Files that every program fetches at its start, by the names that they have in "Resources". Only files in that folder
# itself can be listed: one in a subfolder cannot be fetched, and keeps those behind it from coming, too. A program knows
# only the list that it has, so new prices reach those programs alone that were given out with one. For example:
#   UPDATES = {name: f"{SHOP}/aktuell/{name}" for name in ("Connections.xml", "Portal.xml", "Specifications.xml")}
UPDATES = {}
DIAGNOSIS = dict(host="post.velmora.invalid", port="587", username="diagnose", password="beispiel",
                 recipients="diagnose@velmora.invalid")


def scramble(text):
    """The numbers are those of the program's own scrambler, src/foundation/config/CryptingTools.cpp."""
    state, scrambled = 47211, bytearray()
    for byte in text.encode():
        scrambled.append(byte ^ (state >> 8))
        state = (19583 - 31469 * (state + scrambled[-1])) & 0xFFFF
    return scrambled.hex().upper()


def connections():
    document = root("connections")
    configs = add(document, "apiconfigs")
    for id, items in SERVICES.items():
        config = add(configs, "apiconfig", id=id)
        for key, value in items.items():
            add(config, "item", key=key, value=scramble(value))
    add(add(document, "uploads"), "upload", url=scramble(f"{SHOP}/upload"))
    add(add(document, "newsletters"), "newsletter", url=scramble(SHOP + "/newsletter?email={EMAIL}"), mode="URL")
    for name, path in PAGES.items():
        add(document, name, url=scramble(SHOP + path))
    add(document, "help", host=scramble(f"{SHOP}/hilfe/"))
    add(document, "diagnosticdata", **{name: scramble(value) for name, value in DIAGNOSIS.items()})
    updates = add(document, "resources")
    for name, address in UPDATES.items():
        add(updates, "resource", url=scramble(address), target=scramble(name))
    return document
