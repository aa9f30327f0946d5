#pragma once

/// Whether the shop's services can be reached; asks over the network each time. `reply` tells the user when
/// they cannot.
bool CheckOnline(bool reply);
