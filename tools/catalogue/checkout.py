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


# Name, street, postal code, city. The numbers count from 1; telephone numbers are of the blocks kept for fiction.
BRANCHES = [
    ("Berlin", "Linsengasse 4", "10117", "Berlin"),
    ("Hamburg", "Am Dunkelkammerfleet 12", "20457", "Hamburg"),
    ("Köln", "Blendenstraße 28", "50667", "Köln"),
    ("Frankfurt", "Zum Silberkorn 7", "60311", "Frankfurt am Main"),
    ("München", "Albumplatz 1", "80331", "München"),
    ("Dresden", "Sucherweg 9", "01067", "Dresden"),
    ("Cottbus", "Am Passepartout 2", "03046", "Cottbus"),
    ("Leipzig", "Buchbindergasse 17", "04109", "Leipzig"),
    ("Halle", "Stativring 5", "06108", "Halle (Saale)"),
    ("Jena", "Prismenstraße 31", "07743", "Jena"),
    ("Chemnitz", "Rollfilmweg 6", "09111", "Chemnitz"),
    ("Prenzlauer Berg", "Lichtbildallee 80", "10435", "Berlin"),
    ("Potsdam", "Am Panorama 3", "14467", "Potsdam"),
    ("Rostock", "Horizontkai 14", "18055", "Rostock"),
    ("Altona", "Schnappschusstwiete 8", "22767", "Hamburg"),
    ("Lübeck", "Kleine Rahmengrube 21", "23552", "Lübeck"),
    ("Kiel", "Weitwinkelufer 44", "24103", "Kiel"),
    ("Oldenburg", "Sepiaweg 11", "26122", "Oldenburg"),
    ("Bremen", "Bei der Leinwand 19", "28195", "Bremen"),
    ("Hannover", "Brennweitenstraße 50", "30159", "Hannover"),
    ("Bielefeld", "Am Negativ 1", "33602", "Bielefeld"),
    ("Kassel", "Galeriebogen 23", "34117", "Kassel"),
    ("Braunschweig", "Auslöserhof 4", "38100", "Braunschweig"),
    ("Magdeburg", "Kalenderzeile 12", "39104", "Magdeburg"),
    ("Düsseldorf", "Porträtallee 35", "40212", "Düsseldorf"),
    ("Dortmund", "Blitzlichtwall 16", "44135", "Dortmund"),
    ("Essen", "Am Fixierbad 27", "45127", "Essen"),
    ("Münster", "Goldene Stunde 10", "48143", "Münster"),
    ("Aachen", "Diagraben 36", "52062", "Aachen"),
    ("Bonn", "Motivstraße 13", "53111", "Bonn"),
    ("Mainz", "Druckbogengasse 42", "55116", "Mainz"),
    ("Saarbrücken", "Am Gegenlicht 18", "66111", "Saarbrücken"),
    ("Mannheim", "Bildquadrat 7", "68161", "Mannheim"),
    ("Stuttgart", "Objektivsteige 24", "70173", "Stuttgart"),
    ("Karlsruhe", "Farbfächerstraße 15", "76133", "Karlsruhe"),
    ("Freiburg", "Sonnenblende 20", "79098", "Freiburg im Breisgau"),
    ("Schwabing", "Ateliergasse 33", "80802", "München"),
    ("Nürnberg", "Lesebändchen 6", "90402", "Nürnberg"),
    ("Erfurt", "Postkartenufer 29", "99084", "Erfurt"),
    ("Werksverkauf", "An der Manufaktur 1", "86150", "Augsburg"),
]
UNDER_MAINTENANCE, HIDDEN = "Cottbus", "Werksverkauf"
PHONES = {"Hamburg": "040 66969", "Köln": "0221 4710", "Frankfurt am Main": "069 90009", "München": "089 99998"}
SERVICE_PHONE = "030 23125"
PLAIN_LETTERS = str.maketrans({"ä": "ae", "ö": "oe", "ü": "ue", " ": "-"})


def pickpoints():
    document = root("pickpoints")
    document.set("created", "2026-12-01T08:00:00Z")
    for id, (name, street, zip, city) in enumerate(BRANCHES, start=1):
        branch = add(document, "pickpoint", id=id, enabled=1, foreign=100 + id,
                     maintenance=1 if name == UNDER_MAINTENANCE else None, hidden=1 if name == HIDDEN else None)
        for element, text in dict(
            name=f"Velmora {name}", street=street, zip=zip, city=city, country="DE",
            email=f"{name.lower().translate(PLAIN_LETTERS)}@velmora.invalid",
            phone=f"{PHONES.get(city, SERVICE_PHONE)} {100 + id}",
        ).items():
            add(branch, element).text = text
    return document
