"""The page editor's own window."""

EDITOR = {
    "frmCreativeEditor": ("Kreativ-Editor", {
        "imgLogo": dict(image="KeyAccount\\LOGO.png"),
        "lblHint": dict(de="* inkl. MwSt., zzgl. Versand\nZur Preisliste"),
    }),
}
