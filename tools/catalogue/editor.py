"""The page editor's own window."""

EDITOR = {
    "frmCreativeEditor": ("Kreativ-Editor", {
        "imgLogo": dict(image="KeyAccount\\LOGO.png"),
        "lblHint": dict(de="* inkl. MwSt., zzgl. Versand\nZur Preisliste"),
        # The shop has no content library, which alone could bring a deleted design back.
        **{f"btn{kind}Load": dict(visible=0)
           for kind in ("Backgrounds", "Cliparts", "Masks", "Template", "CreativeTemplate")},
        "btnCreativeTemplateDelete": dict(visible=0),
    }),
    "fraVeririZadude": ("Layout-Assistent", {}),
    "fraLayoutFavorites": ("Favoriten", {}),
}
