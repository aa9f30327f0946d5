"""The colours of the start screen, those of the skin. The portal's data wants them as $00BBGGRR."""

PAPER, CARD, LINE, SHADE = "#faf8f4", "#ffffff", "#dcd7cd", "#f3f0e9"
INK, QUIET, GREEN, DARK, MIST, ROSE = "#2c3335", "#646c6f", "#1f7a74", "#17625d", "#e9f2f0", "#b3402f"


def window_colour(colour):
    return f"$00{colour[5:7]}{colour[3:5]}{colour[1:3]}".upper()
