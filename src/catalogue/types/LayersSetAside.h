#pragma once

/// While the folder of a calendar holds one of this name, the pictures of its design may be others than its
/// stored pages mean. The editor then fetches them anew on opening, and no order takes the calendar before.
inline constexpr char LayersSetAsideFolder[] = "LayersSetAside";
