"""Words and pictures of those windows that have none of their own."""

from assistant import WINDOWS as ASSISTANT_WINDOWS
from basket import WINDOWS as BASKET_WINDOWS
from calendarwindows import WINDOWS as CALENDAR_WINDOWS
from colours import *
from editor import EDITOR
from editordialogs import DIALOGS as EDITOR_DIALOGS
from pool import FRAMES as POOL_FRAMES
from tree import add

MAIL, PHONE = "service@velmora.invalid", "030 23125 100"
WINDOWS = {
    "frmInfo": ("Kundenservice", {
        "imgInfoTop": dict(image="KeyAccount\\INFO_TOP.png"),
        "imgInfoBottom": dict(image="KeyAccount\\INFO_BOTTOM.png"),
        "lblCustomerServiceDescription": dict(
            de=f'Montag bis Freitag von 8 bis 20 Uhr, Samstag von 9 bis 16 Uhr<br>Telefon <b>{PHONE}</b><br><a href="mailto:{MAIL}">{MAIL}</a>',
            color=window_colour(INK), urlcolor=window_colour(DARK)),
        "lblSupport": dict(de="Etwas funktioniert nicht? Am schnellsten helfen wir, wenn wir sehen, was auf Ihrem Computer geschieht."),
        "lblSupportFooter": dict(de="Rufen Sie uns bitte an, bevor Sie Daten übermitteln."),
        "btnSupport": dict(enabled=0),
    }),
    "frmCDBurning": ("CD/DVD brennen", {"imgDisc": dict(image="KeyAccount\\DISC.png")}),
    "frmExternalPayment": ("Bezahlung", {"imgStepBar": dict(image="KeyAccount\\STEPBAR_PAYMENT.png")}),
    "frmOnlineTransfer": ("Übertragung", {"imgUpload": dict(image="KeyAccount\\UPLOAD.png")}),
    "fraDesignSelectionFrame": ("Designauswahl", {
        "lblHint": dict(de="Alle Designs kosten dasselbe. Hier geht es zur Preisliste.", color=window_colour(DARK))}),
    "frmOsSupportHint": ("Ihr Betriebssystem", {
        "imgLogo": dict(image="KeyAccount\\NOTICE.png"),
        "lblHint": dict(
            de="<b>Ihr Betriebssystem wird bald nicht mehr unterstützt.</b><br><br>Bitte installieren Sie die Updates, die es Ihnen anbietet. "
               "Dann können Sie Ihre Projekte auch künftig bearbeiten und bestellen. Verloren geht dabei nichts."),
        "btnOk": dict(de="OK"),
    }),
}
WINDOWS |= CALENDAR_WINDOWS
WINDOWS |= ASSISTANT_WINDOWS
WINDOWS |= POOL_FRAMES
WINDOWS |= BASKET_WINDOWS
WINDOWS |= EDITOR | EDITOR_DIALOGS


def variables(portal):
    """How messages tell customers to reach us."""
    values = add(portal, "variables")
    for id, value in {"{CUSTOMERSERVICEMAIL}": MAIL, "{CUSTOMERSERVICEPHONE}": PHONE}.items():
        add(values, "variable", id=id, de=value)


def windows(design):
    forms = add(design, "forms")
    for id, (title, components) in WINDOWS.items():
        parts = add(add(forms, "form", id=id, de=title), "components")
        for name, attributes in components.items():
            add(parts, "component", name=name, **attributes)
