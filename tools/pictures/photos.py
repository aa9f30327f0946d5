"""The customers' photos: every one is a function of its size, so that it can be cut upright, square or wide.

The shorter side of a photo measures 100 units."""

import landscapes
import moments
import portraits
from svg import *

PHOTOS = landscapes.PHOTOS | moments.PHOTOS | portraits.PHOTOS


def photo(name, x, y, width, height, gloss=True):
    """The photo of that name, filling the given place."""
    unit = min(width, height) / 100
    picture = group(PHOTOS[name](width / unit, height / unit), x=x, y=y, scale=unit)
    light = (
        rect(x, y, width, height, linear((0, "#fffaf0", 0.22), (0.45, "#fffaf0", 0), (1, "#20363a", 0.13), angle=50))
        if gloss
        else ""
    )
    return clipped(rect(x, y, width, height, "#000"), picture, light)
