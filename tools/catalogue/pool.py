"""The pictures of the two frames in which photos are picked."""


def sign(name):
    return dict(image=f"Icons\\{name}.png")


ZOOM_AND_SORT = {"btnPlus": sign("zoom-in"), "btnMinus": sign("zoom-out"), "btnSort": sign("sort")}
FRAMES = {
    "fraFileSelection": ("Bildquelle", {**ZOOM_AND_SORT, "btnThumbnails": sign("view-tiles"), "btnReport": sign("view-details")}),
    "fraProjectImages": ("Bildauswahl", {**ZOOM_AND_SORT, "btnDelete": sign("delete"), "imgPool": dict(image="KeyAccount\\POOL_EMPTY.png")}),
}
