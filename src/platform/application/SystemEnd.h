#pragma once

#include <functional>

class QObject;

/// With an empty battery, or when somebody else shuts the computer down, the system asks nobody, but it
/// leaves the program some seconds. The work is done then, in the thread of the windows, and the program ends
/// after it. While the work gives false it cannot be done yet, and is tried again for half a minute.
void BeforeTheSystemEnds(QObject& owner, std::function<bool()> work);
