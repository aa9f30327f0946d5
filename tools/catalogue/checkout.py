"""How the sample shop takes orders: sub-orders, deliveries, payments, the customer account, and its branches."""

from connections import SHOP, scramble
from tree import add, root

MODULES = ("burning", "shop", "home", "voucher", "customercard")
PAYMENTS = {  # limits in cents
    "INVOICE": dict(maxbasketvalue=15000),
    "KLARNA": dict(minbasketvalue=1000),
    "PAYPAL": dict(minbasketvalue=1),
}
# The sample shop stands in for both providers. There is no live key, so that no slip can reach a real one.
PROVIDERS = {
    "KLARNA": dict(mode="testdrive", testdrivemerchantid="470", testdrivesharedsecret="beispielgeheimnis",
                   testdriveurl=f"{SHOP}/klarna", testdrivehost="127.0.0.1",
                   testdriveconfirmationuri=f"{SHOP}/klarna/bestaetigung", testdrivepushuri=f"{SHOP}/klarna/meldung",
                   testdrivevalidationuri=f"{SHOP}/klarna/pruefung"),
    "PAYPAL": dict(mode="sandbox", sandboxclientid="velmora", sandboxsharedsecret="beispielkennwort",
                   sandboxprofileid="XP-BEISPIEL", sandboxurl=f"{SHOP}/paypal",
                   callbackuri=f"{SHOP}/paypal/bezahlt", canceluri=f"{SHOP}/paypal/abgebrochen"),
}
FORGOTTEN_PASSWORD = f"{SHOP}/passwort-vergessen"


def checkout(portal):
    add(portal, "ordersplitting", enabled=1, type="PRODUCTGROUP")
    modules = add(portal, "modules")
    for id in MODULES:
        add(modules, "module", id=id, enabled=1)
    deliveries = add(portal, "deliveries")
    add(deliveries, "delivery", id="HOME", delivery=1, handling=0)
    add(deliveries, "delivery", id="SHOP", delivery=0, handling=1)
    payments = add(portal, "payments")
    for id, limits in PAYMENTS.items():
        payment = add(payments, "payment", id=id, **limits, showonemptybasket=1)
        for key, value in PROVIDERS.get(id, {}).items():
            add(payment, "item", key=key, value=scramble(value))
    account = add(portal, "customeraccount", enabled=1)
    add(account, "item", key="passwordforgeturl", value=FORGOTTEN_PASSWORD)
    add(account, "item", key="minpasswordlength", value=6)


# Number, name, street, postal code, city, country. A number is for ever, since saved baskets name it. The program offers
# only branches in countries of portal/Countries.xml. Telephone numbers are of the blocks kept for fiction.
BRANCHES = [
    (1, "Berlin", "Linsengasse 4", "10117", "Berlin", "DE"),
    (2, "Hamburg", "Am Dunkelkammerfleet 12", "20457", "Hamburg", "DE"),
    (3, "Köln", "Blendenstraße 28", "50667", "Köln", "DE"),
    (4, "Frankfurt", "Zum Silberkorn 7", "60311", "Frankfurt am Main", "DE"),
    (5, "München", "Albumplatz 1", "80331", "München", "DE"),
    (6, "Dresden", "Sucherweg 9", "01067", "Dresden", "DE"),
    (7, "Cottbus", "Am Passepartout 2", "03046", "Cottbus", "DE"),
    (8, "Leipzig", "Buchbindergasse 17", "04109", "Leipzig", "DE"),
    (9, "Halle", "Stativring 5", "06108", "Halle (Saale)", "DE"),
    (10, "Jena", "Prismenstraße 31", "07743", "Jena", "DE"),
    (11, "Chemnitz", "Rollfilmweg 6", "09111", "Chemnitz", "DE"),
    (12, "Prenzlauer Berg", "Lichtbildallee 80", "10435", "Berlin", "DE"),
    (13, "Potsdam", "Am Panorama 3", "14467", "Potsdam", "DE"),
    (14, "Rostock", "Horizontkai 14", "18055", "Rostock", "DE"),
    (15, "Altona", "Schnappschusstwiete 8", "22767", "Hamburg", "DE"),
    (16, "Lübeck", "Kleine Rahmengrube 21", "23552", "Lübeck", "DE"),
    (17, "Kiel", "Weitwinkelufer 44", "24103", "Kiel", "DE"),
    (18, "Oldenburg", "Sepiaweg 11", "26122", "Oldenburg", "DE"),
    (19, "Bremen", "Bei der Leinwand 19", "28195", "Bremen", "DE"),
    (20, "Hannover", "Brennweitenstraße 50", "30159", "Hannover", "DE"),
    (21, "Bielefeld", "Am Negativ 1", "33602", "Bielefeld", "DE"),
    (22, "Kassel", "Galeriebogen 23", "34117", "Kassel", "DE"),
    (23, "Braunschweig", "Auslöserhof 4", "38100", "Braunschweig", "DE"),
    (24, "Magdeburg", "Kalenderzeile 12", "39104", "Magdeburg", "DE"),
    (25, "Düsseldorf", "Porträtallee 35", "40212", "Düsseldorf", "DE"),
    (26, "Dortmund", "Blitzlichtwall 16", "44135", "Dortmund", "DE"),
    (27, "Essen", "Am Fixierbad 27", "45127", "Essen", "DE"),
    (28, "Münster", "Goldene Stunde 10", "48143", "Münster", "DE"),
    (29, "Aachen", "Diagraben 36", "52062", "Aachen", "DE"),
    (30, "Bonn", "Motivstraße 13", "53111", "Bonn", "DE"),
    (31, "Mainz", "Druckbogengasse 42", "55116", "Mainz", "DE"),
    (32, "Saarbrücken", "Am Gegenlicht 18", "66111", "Saarbrücken", "DE"),
    (33, "Mannheim", "Bildquadrat 7", "68161", "Mannheim", "DE"),
    (34, "Stuttgart", "Objektivsteige 24", "70173", "Stuttgart", "DE"),
    (35, "Karlsruhe", "Farbfächerstraße 15", "76133", "Karlsruhe", "DE"),
    (36, "Freiburg", "Sonnenblende 20", "79098", "Freiburg im Breisgau", "DE"),
    (37, "Schwabing", "Ateliergasse 33", "80802", "München", "DE"),
    (38, "Nürnberg", "Lesebändchen 6", "90402", "Nürnberg", "DE"),
    (39, "Erfurt", "Postkartenufer 29", "99084", "Erfurt", "DE"),
    (40, "Werksverkauf", "An der Manufaktur 1", "86150", "Augsburg", "DE"),
]
UNDER_MAINTENANCE, HIDDEN = "Cottbus", "Werksverkauf"
PHONES = {"Hamburg": "040 66969", "Köln": "0221 4710", "Frankfurt am Main": "069 90009", "München": "089 99998"}
SERVICE_PHONE = "030 23125"
PLAIN_LETTERS = str.maketrans({"ä": "ae", "ö": "oe", "ü": "ue", " ": "-"})


def pickpoints():
    document = root("pickpoints")
    document.set("created", "2026-12-01T08:00:00Z")
    for id, name, street, zip, city, country in BRANCHES:
        branch = add(document, "pickpoint", id=id, enabled=1, foreign=100 + id,
                     maintenance=1 if name == UNDER_MAINTENANCE else None, hidden=1 if name == HIDDEN else None)
        for element, text in dict(
            name=f"Velmora {name}", street=street, zip=zip, city=city, country=country,
            email=f"{name.lower().translate(PLAIN_LETTERS)}@velmora.invalid",
            phone=f"{PHONES.get(city, SERVICE_PHONE)} {100 + id}",
        ).items():
            add(branch, element).text = text
    return document
