"""The windows that the page editor opens: their titles, and the words and pictures that the shop gives them."""

DIALOGS = {
    "frmCreativeEditorPreviewAdv": ("Projektvorschau", {
        "imgLogo": dict(image="KeyAccount\\LOGO.png"),
        "lblHint": dict(de="So wird Ihr Produkt gedruckt. Bitte prüfen Sie noch einmal alle Seiten.\n"
                           "* Preis inkl. MwSt., zzgl. Versandkosten"),
    }),
    "frmCreativeEditorOptions": ("Produkt ändern", {"lblHint": dict(de="* inkl. MwSt., zzgl. Versand")}),
    **{f"frmCreativeEditorOptions{kind}": ("Option", {"imgSelected": dict(image="Icons\\chosen.png")}) for kind in ("Tile", "Color")},
    "frmCreativeEditorBarcode": ("QR-Code", {"imgBarcode": dict(image="KeyAccount\\QRCODE.png")}),
    "frmCreativeEditorSpell": ("Rechtschreibung", {}),
    "frmSpellCorrection": ("Rechtschreibprüfung", {}),
    "frmSpellNewWord": ("Neues Wort hinzufügen", {}),
    "frmCreativeEditorPool": ("Bildauswahl", {"imgPool": dict(image="KeyAccount\\POOL_EMPTY.png")}),
    "frmCreativeEditorDescription": ("Projekttitel", {}),
    "frmCreativeEditorPages": ("Seitenzahl", {}),
    "frmCreativeEditorPagesDelete": ("Seiten entfernen", {}),
    "frmCreativeEditorQualityMessage": ("Bildqualität", {}),
    "frmCreativeEditorBackground": ("Hintergrund", {}),
    "frmCreativeEditorMask": ("Masken", {}),
    "frmCreativeEditorFrames": ("Rahmen", {}),
    "frmCreativeEditorShadow": ("Schatten", {}),
    "frmCreativeEditorEffects": ("Effekte", {}),
    "frmColors": ("Farben", {}),
    "frmDragDropTooManyImagesMessageDialog": ("Viele Fotos auf einmal", {}),
}
