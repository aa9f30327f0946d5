"""The folder of photos for trying the program: a summer journey and a family feast, as a camera would have stored them."""

import story
from exif import with_exif
from output import jpeg
from photos import PHOTOS
from svg import document

SCENES = PHOTOS | story.PHOTOS
HOME, LAKE, MOUNTAIN, TOWN = (47.9959, 7.8522), (45.8410, 6.2140), (45.9040, 6.4230), (45.8992, 6.1294)
FIELDS, COAST, GARDEN = (43.8375, 5.9840), (43.4510, 4.4280), (48.5216, 9.0576)
# How a photo was held and kept. One that lies on its side says so in its orientation.
ACROSS, UPRIGHT, ON_ITS_SIDE, TOO_SMALL, EDITED = range(5)

DAYS = {
    "2025:07:19": [("08:10", HOME, "Abfahrt", "departure", ACROSS), ("13:35", LAKE, "Unterwegs", "holiday_bus", ACROSS),
                   ("17:20", LAKE, "Bergsee", "alps", ACROSS), ("22:45", LAKE, "Erste Nacht", "camping", ACROSS)],
    "2025:07:20": [("06:30", MOUNTAIN, "Ballons", "air_show", ACROSS), ("10:15", MOUNTAIN, "Bergwiese", "meadow", UPRIGHT),
                   ("12:40", MOUNTAIN, "Gipfel", "summit", ON_ITS_SIDE), ("12:48", MOUNTAIN, "Wir vier", "all_four", ACROSS)],
    "2025:07:21": [("10:05", TOWN, "Altstadt", "old_town", ACROSS), ("11:30", TOWN, "Eis", "ice_cream_girl", UPRIGHT),
                   ("16:10", TOWN, "Regen", "rain_boots", ON_ITS_SIDE)],
    "2025:07:23": [("15:25", FIELDS, "Zitronen", "lemon_tree", UPRIGHT), ("20:20", FIELDS, "Lavendel", "lavender", EDITED)],
    "2025:07:24": [("10:00", COAST, "Leuchtturm", "dunes", ACROSS), ("11:10", COAST, "Sonnenschirm", "parasol", ACROSS),
                   ("11:45", COAST, "Ben", "boy_at_sea", UPRIGHT), ("15:30", COAST, "Sandburg", "sandcastle", ACROSS),
                   ("16:05", COAST, "Muscheln", "finds", ACROSS)],
    "2025:07:25": [("10:20", COAST, "Segeln", "sailing", ACROSS), ("14:00", COAST, "Freunde", "friends", ACROSS),
                   ("16:40", COAST, "Drachen", "kite", ON_ITS_SIDE), ("20:15", COAST, "Am Strand", "beach_walk", ACROSS),
                   ("21:05", COAST, "Letzter Abend", "last_evening", ACROSS)],
    "2025:09:06": [("13:30", GARDEN, "Festtafel", "garden_table", ACROSS), ("13:42", GARDEN, "Geschenke", "presents", ACROSS),
                   ("14:10", GARDEN, "Oma", "jubilarian", UPRIGHT), ("14:14", GARDEN, "Oma und Opa", "grandparents", ACROSS),
                   ("14:50", GARDEN, "Lina", "laughing_girl", UPRIGHT), ("15:05", GARDEN, "Nachbarn", "father", ACROSS),
                   ("15:20", GARDEN, "Der Kleinste", "baby", ACROSS), ("16:00", GARDEN, "Alle zusammen", "everybody", ACROSS),
                   ("16:45", GARDEN, "Bruno", "best_friend", UPRIGHT), ("17:30", GARDEN, "Schaukel", "swing", ON_ITS_SIDE),
                   ("20:30", GARDEN, "Torte", "birthday", ACROSS), ("20:40", GARDEN, "Zum Wohl", "toast", UPRIGHT),
                   ("21:50", GARDEN, "Lampions", "lanterns", ACROSS)],
    "2025:09:07": [("09:15", GARDEN, "Katze", "window_cat", TOO_SMALL)],
}


def _file(taken, place, scene, kept):
    def make():
        width, height = (100, 150) if kept in (UPRIGHT, ON_ITS_SIDE) else (150, 100)
        turn = ("-rotate", "-90") if kept == ON_ITS_SIDE else ()
        picture = jpeg(document(width, height, SCENES[scene](width, height)), 3.2 if kept == TOO_SMALL else 24, *turn, quality=82)
        software, changed = ("GIMP 2.10", "2025:08:03 19:12:00") if kept == EDITED else ("Firmware 1.0", taken)
        return with_exif(picture, taken, place, 6 if kept == ON_ITS_SIDE else 1, software, changed)

    return make


def _folder(kept):
    """The small photo lies apart, or everybody's first book would open with a warning."""
    return "examples/Zu klein zum Drucken" if kept == TOO_SMALL else "examples"


FILES = {
    f"{_folder(kept)}/{number:02} {name}.jpg": _file(f"{day} {time}:00", place, scene, kept)
    for number, (day, (time, place, name, scene, kept)) in enumerate(
        ((day, photo) for day, photos in DAYS.items() for photo in photos), 1)}
