"""Words and pictures of the basket's windows."""

from colours import *


def picture(name):
    return dict(image=f"KeyAccount\\BASKET_{name}.png")


def label(words, colour=INK):
    return dict(de=words, color=window_colour(colour))


WINDOWS = {
    "frmShoppingBasket": (None, {
        "imgShopAddress": picture("MAP"),
        "imgShopBurning": picture("DISC"),
        "lblShopBurning": label("Sie brauchen eine leere CD oder DVD. Ihre Bestellung holen Sie in derselben Filiale ab.", QUIET)
        | dict(urlcolor=window_colour(DARK)),
        "imgInvoice": picture("INVOICE"),
        "imgKlarna": picture("KLARNA"),
        "imgPaypal": picture("PAYPAL"),
    }),
    "fraShoppingBasketCustomer": (None, {"chbNewsletter": label(""), "lblNewsletter": label("Newsletter abonnieren")}),
    "fraShoppingBasketBonusCardInput": (None, {
        "lblHeaderText": label("Punkte sammeln", DARK),
        "lblHomeInfo": label("Geben Sie die Nummer Ihrer Karte ein.", QUIET),
        "lblShopInfo": label("Zeigen Sie Ihre Karte an der Kasse vor.", QUIET),
    }),
    "frmShoppingBasketItem": (None, {"imgPreview": picture("PHOTOS")}),
    "frmShoppingBasketCrossselling": (None, {"imgArrow": picture("ARROW")}),
    "frmShoppingBasketVoucher": (None, {"imgVoucher": picture("VOUCHER")}),
    "frmShoppingBasketPickpoint": (None, {"pnlColor": dict(color=window_colour(GREEN))}),
}
