"""The backgrounds, cliparts and masks that tools/pictures draws, in the order of the editor's lists."""

from dataclasses import dataclass

from colours import window_colour


@dataclass
class Shelf:
    """A category, with pictures or with further shelves. One without a name only serves designs."""
    id: str
    name: str
    pictures: str = ""
    kind: str = None
    shelves: list = ()


GRADIENTS = {
    name: [window_colour(colour) for colour in colours] for name, colours in {
        "verlauf-morgen": ("#d7ebe8", "#fbf6ea", "#fbe6d4"),
        "verlauf-rose": ("#fffaf3", "#f8e0d6"),
        "verlauf-nacht": ("#123f44", "#1f6662"),
    }.items()}

BACKGROUNDS = [
    Shelf("PAP", "Papier und Stoff", "leinen leinen-salbei leinen-rose leinen-petrol buetten packpapier schiefer", "TILE"),
    Shelf("MUS", "Muster", "punkte streifen karo wellen boegen zweige streublumen zitronen herzchen konfetti terrazzo "
          "woelkchen sternenhimmel flocken", "TILE"),
    Shelf("LAN", "Landschaften", "strand berge huegel winterwald abendrot", "CROP"),
    Shelf("AQU", "Aquarell und Licht", "aquarell-meer aquarell-rose aquarell-wiese lichter", "STRETCH"),
    Shelf("VER", None, " ".join(GRADIENTS), "GRADIENT"),
]

CLIPARTS = [
    Shelf("FES", "Feste", shelves=[
        Shelf("LIE", "Liebe und Hochzeit", "herz herzen ringe glaeser liebesbrief"),
        Shelf("BAB", "Baby", "mond regenbogen baer entchen mobile"),
        Shelf("GEB", "Geburtstag", "luftballons torte geschenk wimpel partyhut konfettiregen"),
        Shelf("WEI", "Weihnachten", "tannenbaum kugeln stern schneeflocke tannengirlande schneemann")]),
    Shelf("URL", "Urlaub", shelves=[
        Shelf("MEE", "Am Meer", "segelboot leuchtturm anker muschel seestern rettungsring eis"),
        Shelf("UNT", "Unterwegs", "bus zelt heissluftballon gipfel koffer kamera kompass")]),
    Shelf("NAT", "Natur", shelves=[
        Shelf("BLU", "Blumen und Blätter", "eukalyptus kranz blumenranke blumenecke bluete tulpen herbstblatt zitrone"),
        Shelf("TIE", "Tiere", "hund katze schmetterling"),
        Shelf("WET", "Wetter", "sonne wolke regenschirm")]),
    Shelf("WOR", "Schriftzüge", "wir-heiraten hallo-welt alles-gute einladung danke frohe-weihnachten "
          "gruesse guten-morgen"),
    Shelf("BAS", "Zum Basteln", "klebeband-gruen klebeband-rose etikett zierlinie lichtschein"),
]

MASKS = [
    Shelf("FOR", "Formen", "maske-kreis maske-abgerundet maske-bogen maske-herz maske-stern maske-sechseck maske-bluete "
          "maske-kiesel maske-blatt", "MASK"),
    Shelf("RAE", "Ränder", "maske-weich maske-vignette maske-briefmarke maske-wellenrand maske-gerissen maske-pinsel "
          "maske-fenster", "MASK"),
]
