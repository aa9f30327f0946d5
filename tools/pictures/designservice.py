"""The photos with which the sample shop shows its calendar designs, and what stands in for a missing preview."""

from colours import *
from output import as_jpeg
from photos import photo
from svg import *

# By the design's name: on the cover, and on the month sheet.
SAMPLES = {"KLAR": ("sailing", "alps"), "PAPIER": ("grandparents", "forest"), "NACHT": ("camping", "winter"),
           "JAHRESZEITEN": ("swing", "tulips")}


def default_preview():
    """A calendar sheet with nothing on it."""
    days = "".join(rect(47 + column * 16, 124 + row * 14, 10, 8, LINE, radius=2) for row in range(4) for column in range(7))
    return rect(35, 8, 130, 184, CARD, stroke=LINE, stroke_width=1.5) + rect(47, 26, 106, 80, MIST) + days


PICTURES = {"KeyAccount/DEFAULTPREVIEW": (200, 200, default_preview)}
FILES = {
    f"portal/KeyAccount/CAL/{design}_{sheet}.jpg": as_jpeg(150, 100, lambda scene=scene: photo(scene, 0, 0, 150, 100, gloss=False), 5)
    for design, scenes in SAMPLES.items()
    for sheet, scene in zip(("COVER", "MONTH"), scenes)
}
