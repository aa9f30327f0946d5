"""The symbols of the editor's layout suggestions and favourites."""

from colours import *
from icons import accent, icons, stroke

PICTURES = icons({
    "favorite": accent("M12 3.6L14.6 9L20.5 9.8L16.2 13.9L17.3 19.8L12 17L6.7 19.8L7.8 13.9L3.5 9.8L9.4 9Z", MIST),
    "reload": stroke("M19.4 14.2A7.75 7.75 0 0 1 5 15.4M4.6 20V15H9.6") + accent("M4.6 9.8A7.75 7.75 0 0 1 19 8.6M19.4 4V9H14.4"),
})
