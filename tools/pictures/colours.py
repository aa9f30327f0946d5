"""One family of colours for all pictures. It grows out of the skin's paper white and deep teal."""

PAPER, CARD, LINE, INK, QUIET = "#faf8f4", "#ffffff", "#dcd7cd", "#2c3335", "#6a7275"
TEAL, DEEP, NIGHT, MIST = "#1f7a74", "#17625d", "#123f44", "#e9f2f0"

SEA, LAGOON, SKY, ICE = "#3f9a97", "#79c0ba", "#b5dcda", "#e3f1ee"
SUN, HONEY, APRICOT, CORAL, BRICK = "#f9d88a", "#eeb45c", "#f3b38a", "#e58469", "#b9543f"
BLUSH, ROSE, PLUM, LILAC = "#f6ddd2", "#e3a399", "#7b4a60", "#a98bb0"
LEAF, MOSS, FIR, MEADOW = "#7fa36b", "#5b8458", "#2f5f55", "#a9c184"
SAND, LINEN, OAK, WALNUT, BARK = "#ecd9ba", "#f1e8da", "#d3aa7c", "#75513b", "#523a2e"
SNOW, CREAM, SLATE = "#fbfaf5", "#fff5e2", "#46545a"

FAIR, PEACH, TAN, BROWN, DARK = "#f7d3b9", "#efbf9d", "#d99f78", "#a86f4d", "#7a4c35"
