"""What the sample shop sells: change it here, then run tools/catalogue/write.

Money is in cents and holds 19 % VAT, lengths are in millimetres. An article's number is for ever, since saved projects
name it: what is new gets a new one, also in the middle of a table."""

from articles import Article, Choice, Extra, Link, Print, Product, Section, Texts
from connections import SHOP

SHIPPING_PARCEL, SHIPPING_LETTER, SHIPPING_LARGE = 495, 295, 695
TRIMMED = 3  # cut off on each side, so that photos reach the edge


def sheet(kind, width, height, quantity=1):
    return Section(kind, width + 2 * TRIMMED, height + 2 * TRIMMED, quantity, margins=TRIMMED)


# Photo books ---------------------------------------------------------------------------------------------------

BOOK_CHOICES = {
    "PAGES": Choice("Umfang", {str(pages): f"{pages} Seiten" for pages in range(24, 101, 2)}),
    "SURFACE": Choice("Papier", {"MAT": "matt", "GLO": "glänzend"}, in_options=True),
    # No article offers it any more, but the books of earlier versions have it.
    "COVER": Choice("Einband", {"GLO": "glänzend"}),
}


def box(number, name, foreign, price, description):
    return Extra(f"BOX{number:06}", name, foreign, price, Texts(name, name, description))


BOXES = Product("BOX", "Geschenkbox", "DRUCK", "BOOK", SHIPPING_PARCEL, articles=[
    box(0, "Ohne Box", "BX-00", 0, "Nur das Fotobuch"),
    box(1, "Naturkarton", "BX-KA", 695, "Schön stabil"),
    box(2, "Leinen in Petrol", "BX-LE", 1295, "Mit Magnet"),
    box(3, "Nussbaum", "BX-NU", 1995, "Geöltes Holz"),
])


def spine(pages):
    """Two boards, and each sheet of photo paper lies folded to a double page."""
    return 5 + pages // 2 * 0.4


def book(id, name, foreign, width, height, price, price_of_sheet, texts):
    wrapped = 18
    return Article(
        id, name, foreign, texts,
        sections=[
            Section("PHOTOBOOKCOVER", width + wrapped, height + 2 * wrapped, margins=wrapped, spine=spine(24)),
            Section("PHOTOBOOKPAGE", width + TRIMMED, height + 2 * TRIMMED, 24, margins=TRIMMED),
        ],
        choices=["PAGES", "SURFACE"],
        price=lambda pages, paper: price + (int(pages) - 24) // 2 * price_of_sheet + (400 if paper == "GLO" else 0),
        group={"FORMAT": foreign[-2:]},
        action="BOOKASSISTANT",
    )


BOOKS = Product(
    "ALB", "Fotobuch", "DRUCK", "BOOK", SHIPPING_PARCEL, choices=BOOK_CHOICES, spine=spine, extras=BOXES,
    groups={"FORMAT": ("Format", {"A4": "A4 hoch", "QU": "quadratisch", "A5": "A5 quer"})},
    articles=[
        book("ALB000020", "A4 hoch", "FB-A4", 210, 297, 3495, 100, Texts(
            "Fotobuch A4 hoch", "Für die großen Geschichten", "21 x 29,7 cm, 24 bis 100 Seiten, fester Einband",
            "Echtes Fotopapier, matt oder glänzend belichtet",
            "Liegt aufgeschlagen ganz flach: Kein Gesicht verschwindet im Falz",
            "Platz für Ihren Titel am Buchrücken")),
        book("ALB000021", "quadratisch", "FB-QU", 210, 210, 2795, 80, Texts(
            "Fotobuch quadratisch", "Hier passt jedes Foto", "21 x 21 cm, 24 bis 100 Seiten, fester Einband",
            "Gleich viel Raum für Hoch- und Querformate",
            "Echtes Fotopapier, matt oder glänzend belichtet",
            "Liegt aufgeschlagen ganz flach")),
        book("ALB000019", "A5 quer", "FB-A5", 210, 148, 1795, 60, Texts(
            "Fotobuch A5 quer", "Der Urlaub zum Mitnehmen", "21 x 14,8 cm, 24 bis 100 Seiten, fester Einband",
            "Klein genug für die Handtasche, groß genug für ein Panorama",
            "Echtes Fotopapier, matt oder glänzend belichtet",
            "Das Mitbringsel für Großeltern und Mitreisende")),
    ])

SOFTCOVERS = Product(
    "DPB", "Softcover-Fotobuch", "DRUCK", "BOOK", SHIPPING_PARCEL, choices={"PAGES": BOOK_CHOICES["PAGES"]}, extras=BOXES,
    spine=lambda pages: 3 + pages // 2 * 0.2, articles=[
        Article(
            "DPB000002", "quadratisch", "SC-QU", Texts(
                "Softcover quadratisch", "Leicht wie ein Magazin", "21 x 21 cm, 24 bis 100 Seiten, biegsamer Einband",
                "Digitaldruck auf seidenmattem Papier",
                "Jede Seite ist schon eingeteilt: Sie ziehen nur noch die Fotos hinein",
                "Die Innenseiten des Umschlags bleiben weiß"),
            sections=[Section("PRINTBOOKCOVER", 210 + TRIMMED, 210 + 2 * TRIMMED, margins=TRIMMED, spine=5.4),
                      Section("PRINTBOOKPAGE", 210 + TRIMMED, 210 + 2 * TRIMMED, 24, margins=TRIMMED)],
            choices=["PAGES"], price=lambda pages: 1495 + (int(pages) - 24) // 2 * 50, has_layout=False)])


# Calendars -----------------------------------------------------------------------------------------------------

def calendar(id, name, foreign, width, height, price, texts):
    return Article(
        id, name, foreign, texts, choices=["SURFACE"], price=lambda surface: price,
        action="DESIGNSELECTION", has_design_service=True,
        sections=[sheet("CALENDERCOVERSHEET", width, height), sheet("CALENDERMONTHSHEET", width, height, 12)])


CALENDAR_CHOICES = {"SURFACE": Choice("Papier", {"GLO": "glänzend"})}
CALENDARS = Product("CAL", "Fotokalender", "DRUCK", "BOOK", SHIPPING_PARCEL, choices=CALENDAR_CHOICES, articles=[
    calendar("CAL000001", "Wandkalender A4 hoch", "KA-A4", 210, 297, 1795, Texts(
        "Wandkalender A4", "Zwölf gute Gründe, aufzublicken", "21 x 29,7 cm, Titelblatt und zwölf Monate",
        "Beginnt in dem Monat, den Sie wählen",
        "Mit den Feiertagen Ihres Bundeslandes",
        "Spiralbindung mit Aufhänger")),
    calendar("CAL000002", "Wandkalender A3 quer", "KA-A3", 420, 297, 2695, Texts(
        "Wandkalender A3", "Jeden Monat ein neues Wandbild", "42 x 29,7 cm, Titelblatt und zwölf Monate",
        "Schweres Papier, das nicht durchscheint",
        "Mit den Feiertagen Ihres Bundeslandes",
        "Spiralbindung mit Aufhänger")),
    calendar("CAL000003", "Tischkalender", "KA-TI", 210, 105, 1295, Texts(
        "Tischkalender", "Die Lieben stets im Blick", "21 x 10,5 cm, Titelblatt und zwölf Monate",
        "Steht auf dem Schreibtisch und braucht kaum Platz",
        "Beginnt in dem Monat, den Sie wählen")),
])


# Cards ---------------------------------------------------------------------------------------------------------

CARD_CHOICES = {
    "QUANTITY": Choice("Menge", {"10": "10 Stück", "25": "25 Stück", "50": "50 Stück"}),
    "SURFACE": Choice("Material", {"MAT": "Feinkarton matt", "PER": "Perlmuttkarton"}, lines={
        "MAT": ["Feinkarton matt", "Samtige Oberfläche, 300 g schwer", "Lässt sich mit jedem Stift beschreiben"],
        "PER": ["Perlmuttkarton", "Zarter Schimmer für festliche Anlässe", "Am besten mit Fineliner beschreiben"],
    }),
}


def card(id, name, foreign, sections, prices, texts):
    """Mother-of-pearl costs a fifth more, rounded to ten cents."""
    return Article(
        id, name, foreign, texts, sections=sections, choices=["QUANTITY", "SURFACE"], has_layout=False,
        price=lambda quantity, surface: prices[quantity] if surface == "MAT" else round(prices[quantity] * 0.12) * 10)


def folded(width, height):
    return [sheet("CARDFRONTSHEET", width, height), sheet("CARDINSIDESHEET", 2 * width, height),
            sheet("CARDBACKSHEET", width, height)]


CARDS = Product("CRD", "Grußkarte", "DRUCK", "BOOK", SHIPPING_LETTER, choices=CARD_CHOICES, articles=[
    card("CRD000001", "Klappkarte A6", "GK-A6", folded(105, 148), {"10": 1490, "25": 2990, "50": 4990}, Texts(
        "Klappkarte A6", "Einladen, danken, gratulieren", "10,5 x 14,8 cm, mit passenden Umschlägen",
        "Vier Seiten für Ihre Fotos und Worte",
        "Hochzeit, Taufe, Geburtstag: eine Karte, die man aufhebt")),
    card("CRD000002", "Klappkarte quadratisch", "GK-QU", folded(140, 140),
         {"10": 1690, "25": 3490, "50": 5790}, Texts(
        "Klappkarte quadratisch", "Die festliche unter den Karten", "14 x 14 cm, mit passenden Umschlägen",
        "Fällt schon im Briefkasten auf",
        "Vier Seiten für Ihre Fotos und Worte")),
    card("CRD000003", "Postkarte", "GK-PK",
         [sheet("CARDFRONTSHEET", 148, 105), sheet("CARDBACKSHEET", 148, 105)],
         {"10": 890, "25": 1690, "50": 2790}, Texts(
             "Postkarte", "Schöner als jeder Kartenständer", "14,8 x 10,5 cm",
             "Ihr Foto vorne, Platz für Gruß und Anschrift hinten",
             "Ohne Umschlag zu verschicken")),
])


# Prints and posters: no tile offers them, but old projects are priced and ordered by them ----------------------

SURFACES = {"MAT": ("M", "matt"), "GLO": ("G", "glänzend")}
ASPECT_RATIOS = {
    "FULL": "Ganzes Foto", "2TO3": "Quer 3:2", "3TO2": "Hoch 2:3", "3TO4": "Quer 4:3", "4TO3": "Hoch 3:4",
    "9TO16": "Quer 16:9", "16TO9": "Hoch 9:16", "1TO1": "Quadrat",
}
CHEAPER = 'Je mehr, desto günstiger: <a href="PRICESCALE">Staffelpreise</a>'


def photo_print(id, name, foreign, height, width, prices, header, *lines):
    """The width follows the photo, from a square to a panorama of 16:9."""
    return Print(
        id, name, foreign,
        Texts(f"Fotoabzug {name}", header, "Echtes Fotopapier, matt oder glänzend", *lines, on_tile=CHEAPER),
        Section("IMAGE", width, height, width_min=height, width_max=round(height * 16 / 9)),
        prices=dict(zip([1, 50, 100, 300], prices)))


PRINTS = Product(
    "PHO", "Fotoabzüge", "FOTO", "PRINT", SHIPPING_LETTER, surfaces=SURFACES, aspect_ratios=ASPECT_RATIOS, articles=[
        photo_print("PHO000001", "9 x 13 cm", "FA-09", 90, 130, [15, 12, 9, 7], "Klein, günstig, unverwüstlich",
                    "Passt in jede Brieftasche und jedes alte Album"),
        photo_print("PHO000002", "10 x 15 cm", "FA-10", 100, 150, [19, 15, 12, 9], "Der Klassiker fürs Album",
                    "Auf Wunsch ganz ohne Beschnitt: Die Breite folgt Ihrem Foto"),
        photo_print("PHO000003", "13 x 18 cm", "FA-13", 130, 180, [39, 35, 29, 25], "Genau richtig für den Rahmen",
                    "Groß genug, um auf der Kommode zu wirken"),
        photo_print("PHO000004", "20 x 30 cm", "FA-20", 200, 300, [249, 229, 199, 179], "Wenn ein Foto mehr verdient",
                    "Zeigt Einzelheiten, die auf dem Bildschirm untergehen"),
    ])


def poster(id, name, foreign, height, width, price, header, line):
    texts = Texts(f"Poster {name}", header, "Fotopapier, matt oder glänzend", line,
                  "Kommt gerollt in einer festen Hülse")
    return Print(id, name, foreign, texts, Section("IMAGE", width, height), price=price,
                 min_dpi=100)


POSTERS = Product(
    "POS", "Poster", "FOTO", "PRINT", SHIPPING_PARCEL, surfaces=SURFACES, aspect_ratios=ASPECT_RATIOS, articles=[
        poster("POS000001", "30 x 45 cm", "PO-30", 300, 450, 1195, "Ein Platz findet sich immer",
               "Passt in fertige Rahmen"),
        poster("POS000002", "40 x 60 cm", "PO-40", 400, 600, 1795, "Das Lieblingsbild in Groß",
               "Wirkt über Sofa und Schreibtisch"),
        poster("POS000003", "50 x 75 cm", "PO-50", 500, 750, 2495, "Aussicht auch ohne Fenster",
               "Für Landschaften, in denen man spazieren möchte"),
    ])


# Pictures for the wall -----------------------------------------------------------------------------------------

CANVAS_SHAPES = {"QUER": "Querformat", "HOCH": "Hochformat"}
BULKY_FROM = 900  # as long a parcel costs more to send
CANVAS_SIZES = {  # with the numbers of both shapes
    "30": (300, 200, 2495, {"QUER": 1, "HOCH": 4}, "Ein kleines Stück Lieblingsort",
           "Findet auch im Regal seinen Platz"),
    "60": (600, 400, 4495, {"QUER": 2, "HOCH": 5}, "Macht aus einer Wand Ihre Wand",
           "Die richtige Größe für Flur und Schlafzimmer"),
    "90": (900, 600, 7995, {"QUER": 3, "HOCH": 6}, "Der Mittelpunkt des Zimmers",
           "Große Bilder brauchen Abstand: ideal über dem Sofa"),
}


def centimetres(width, height):
    return f"{width // 10} x {height // 10} cm"


def canvas(size, shape):
    width, height, price, numbers, header, line = CANVAS_SIZES[size]
    if shape == "HOCH":
        width, height = height, width
    name, folded_over = centimetres(width, height), 40
    return Article(
        f"LIN{numbers[shape]:06}", name, f"LW-{size}{shape[0]}", Texts(
            f"Leinwand {name}", header, "Auf einen Holzrahmen gespannt, fertig zum Aufhängen", f"{name}: {line}",
            "Das Motiv läuft über die Kanten: Ein Rahmen ist nicht nötig"),
        sections=[Section("CANVAS", width + 2 * folded_over, height + 2 * folded_over, margins=folded_over)],
        price=price, min_dpi=80, is_bulky=max(width, height) >= BULKY_FROM, group={"SIZE": size, "SHAPE": shape},
        alternatives=("LIN000001", "LIN000002", "LIN000003") if numbers[shape] == 1 else ())


CANVASES = Product(
    "LIN", "Leinwand", "WAND", "BOOK", SHIPPING_LARGE,
    groups={"SIZE": ("Größe", {id: centimetres(*size[:2]) for id, size in CANVAS_SIZES.items()}),
            "SHAPE": ("Ausrichtung", CANVAS_SHAPES)},
    articles=[canvas(size, shape) for shape in CANVAS_SHAPES for size in CANVAS_SIZES])

POSTER_SIZES = {
    "45": (450, 300, 1195, {"QUER": 1, "HOCH": 2}, "Ein Platz findet sich immer", "Passt in fertige Rahmen"),
    "60": (600, 400, 1795, {"QUER": 3, "HOCH": 4}, "Ihr Lieblingsbild als Poster", "Wirkt über Sofa und Schreibtisch"),
    "75": (750, 500, 2495, {"QUER": 5, "HOCH": 6}, "Aussicht auch ohne Fenster",
           "Für Landschaften, in denen man spazieren möchte"),
}


def premium_poster(size, shape):
    width, height, price, numbers, header, line = POSTER_SIZES[size]
    if shape == "HOCH":
        width, height = height, width
    name = centimetres(width, height)
    return Article(
        f"PRP{numbers[shape]:06}", name, f"PP-{size}{shape[0]}", Texts(
            f"Poster {name}", header, "Fotopapier, matt oder glänzend", line,
            "Mit einem Foto oder als Collage, auf Wunsch mit Text", "Kommt gerollt in einer festen Hülse"),
        sections=[sheet("COLLAGE", width, height)], choices=["SURFACE"], price=lambda surface: price, min_dpi=100,
        group={"SIZE": size, "SHAPE": shape})


PREMIUM_POSTERS = Product(
    "PRP", "Poster", "FOTO", "BOOK", SHIPPING_PARCEL, choices={"SURFACE": BOOK_CHOICES["SURFACE"]},
    groups={"SIZE": ("Größe", {id: centimetres(*size[:2]) for id, size in POSTER_SIZES.items()}),
            "SHAPE": ("Ausrichtung", CANVAS_SHAPES)},
    articles=[premium_poster(size, shape) for size in POSTER_SIZES for shape in CANVAS_SHAPES])

# Walls, like engravings, are only here for old projects.
WALL_SIZES = [  # short and long side, price of the square and of the others, numbers of square, landscape and portrait
    (200, 300, 995, 1195, (1, 2, 3)), (300, 450, 1495, 1795, (4, 5, 6)), (400, 600, 1995, 2495, (7, 8, 9))]


def wall_pictures():
    for short, long, square_price, price, numbers in WALL_SIZES:
        for number, (width, height) in zip(numbers, ((short, short), (long, short), (short, long))):
            name = centimetres(width, height)
            yield Article(
                f"PWA{number:06}", name, f"FW-{width // 10}X{height // 10}", Texts(
                    f"Fotowand {name}", "Aus vielen Bildern wird eine Wand",
                    "Jedes Bild auf einer leichten Hartschaumplatte",
                    "Sie verteilen die Bilder am Bildschirm, wir liefern die Klebepunkte mit",
                    "Lässt sich jederzeit umhängen und erweitern", on_tile="Einzelbilder für Ihre Fotowand"),
                sections=[Section("IMAGE", width, height)],
                price=square_price if width == height else price, hint="je Bild ", has_layout=False)


WALLS = Product("PWA", "Fotowand", "WAND", "PHOTOWALL", SHIPPING_PARCEL, articles=list(wall_pictures()))


# Engravings, and what is sold elsewhere ------------------------------------------------------------------------

def engraving(id, name, foreign, width, height, price, *lines):
    return Article(id, name, foreign, Texts(name, *lines), sections=[Section("COLLAGE", width, height)], price=price,
                   has_layout=False)


ENGRAVINGS = Product("LAS", "Gravur", "GRAVUR", "LASER", SHIPPING_PARCEL, articles=[
    engraving("LAS000001", "Frühstücksbrett", "GR-FB", 230, 150, 2295, "Guten Morgen, mit Namen",
              "Geölte Buche, 23 x 15 cm",
              "Ihr Text wird eingebrannt und bleibt, auch nach Jahren am Frühstückstisch"),
    engraving("LAS000002", "Untersetzer", "GR-US", 100, 100, 1995, "Vier Steine, ein gemeinsamer Abend",
              "Schiefer, 10 x 10 cm, vier Stück",
              "Helle Schrift auf dunklem Stein", "Mit Filz auf der Unterseite"),
    engraving("LAS000003", "Schlüsselanhänger", "GR-SA", 50, 30, 1295, "Findet immer wieder heim",
              "Nussbaum, 5 x 3 cm, mit Lederband",
              "Platz für einen Namen, ein Datum oder eine Telefonnummer"),
])


def gift(id, name, foreign, width, height, price, texts, **more):
    return Article(id, name, foreign, texts, sections=[sheet("COLLAGE", width, height)], price=price, has_layout=False,
                   **more)


GIFT_CHOICES = {
    "INSIDE": Choice("Innenfarbe", {"WEI": "weiß", "PET": "petrol", "GEL": "gelb", "ROT": "rot"}, in_options=True,
                     kind="COLOR", colours={"WEI": "#fbfaf5", "PET": "#1f7a74", "GEL": "#eeb45c", "ROT": "#b9543f"}),
    "WRAPPING": Choice("Verpackung", {"KAR": "Karton", "PAP": "Geschenkpapier", "DOS": "Blechdose"}, in_options=True,
                       kind="TEXT", colours={"KAR": "#d9b384", "PAP": "#e3a399", "DOS": "#c9c4b8"}),
}
WRAPPINGS = {"KAR": 0, "PAP": 200, "DOS": 450}


def cup_price(inside, wrapping):
    return 1295 + (0 if inside == "WEI" else 150) + WRAPPINGS[wrapping]


GIFTS = Product("GIF", "Geschenke", "GESCHENK", "BOOK", SHIPPING_PARCEL, choices=GIFT_CHOICES, articles=[
    Link("GIF000001", "Bilderrahmen", f"{SHOP}/bilderrahmen", 1495, Texts(
        "Bilderrahmen", "Ein Zuhause für Ihre Bilder", "Eiche, Nussbaum oder weiß, für alle unsere Formate",
        "Sie finden die Rahmen in unserem Laden im Internet")),
    gift("GIF000002", "Fotopuzzle", "GE-PZ", 300, 200, 1995, Texts(
        "Fotopuzzle", "Stück für Stück ein Lächeln", "30 x 20 cm, 96 Teile aus fester Pappe",
        "Kommt in einer Schachtel, die nichts verrät", "Große Teile, auch für kleine Hände"), action="POOL"),
    gift("GIF000003", "Fototasse", "GE-TA", 204, 84, cup_price, Texts(
        "Fototasse", "So fängt der Tag gut an", "Weiße Keramik, 330 ml, rundum bedruckt",
        "Darf in Spülmaschine und Mikrowelle", "Sie sehen die Tasse beim Gestalten von drei Seiten"), is_cup=True,
         choices=["INSIDE", "WRAPPING"], picture="GIF000003_{INSIDE}",
         note="Ihr Motiv läuft <b>rund um die Tasse</b>. Nur am Henkel bleibt ein Streifen weiß."),
    gift("GIF000004", "Frühstücksbrett", "GE-FB", 230, 150, 1695, Texts(
        "Frühstücksbrett", "Guten Morgen, mit Foto", "23 x 15 cm, schnittfest beschichtet",
        "Ihr Motiv liegt geschützt unter der Oberfläche", "Darf in die Spülmaschine")),
    gift("GIF000005", "Untersetzer", "GE-US", 100, 100, 1495, Texts(
        "Untersetzer", "Vier Stück für einen langen Abend", "10 x 10 cm, vier Stück mit Ihrem Motiv",
        "Glänzend und abwischbar", "Mit Kork auf der Unterseite")),
])

PRODUCTS = [BOOKS, CALENDARS, CARDS, PRINTS, POSTERS, CANVASES, WALLS, ENGRAVINGS, GIFTS, SOFTCOVERS, PREMIUM_POSTERS,
            BOXES]
