"""The words of the dialog and the editor's tabs for a calendar's design, start and holidays."""

from colours import *

WINDOWS = {
    "frmCalendarSettings": ("Kalendarium", {
        "lblHeadline": dict(de="Feiertage und erster Monat"),
        "lblNote": dict(de="Beides können Sie später unter „Kalendarium“ ändern."),
    }),
    "fraCalendarSettings": ("Kalendarium", {"btnConfirm": dict(de="Übernehmen")}),
    "fraDesign": ("Design", {"lblNote": dict(de="Ein Doppelklick wählt das Design für alle Blätter.", color=window_colour(QUIET))}),
}
