"""The pictures and colours of the book assistant's windows."""

from colours import *


def picture(name):
    return dict(image=f"KeyAccount\\{name}.png")


ACTIVE = dict(color=window_colour(MIST))
WINDOWS = {
    "frmSelectAssistantType": ("Fotobuch-Assistent", {
        "pnlSelectDistributionKind": ACTIVE,
        "imgStep1": picture("STEP1ACTIVE"),
        "imgAutomatedAssistant": picture("ASSISTANT_AUTOMATED"),
        "imgNoAssistant": picture("ASSISTANT_MANUAL"),
    }),
    "FrmBookAssistant": ("Vollautomatischer Fotobuch-Assistent", {
        "pnlActiveColor": ACTIVE,
        "pnlSelectDistributionKind": dict(color=window_colour(CARD)),
        "imgStep1": picture("STEP1INACTIVE"),
        "imgFinished1": picture("STEPFINISHED"),
    }),
    "FrmCloseAssistant": ("Fotobuch-Assistent", {}),
    "fraSelectProjectImages": ("Bilder auswählen", {}),
    "fraAutoImageDistribution": ("Layouteigenschaften einstellen", {
        "imgSelectedColorBright": picture("COLOR_MARK_BRIGHT"),
        "imgSelectedColorDark": picture("COLOR_MARK_DARK"),
    }),
}
