#pragma once

#include <functional>

class QObject;

/// With an empty battery, when somebody else shuts the computer down, or when a question at the logout stays
/// unanswered, the system ends the program unasked, but it leaves it some seconds. The work is done then, in
/// the thread of the windows, and the program ends after it. While the work gives false it cannot be done
/// yet, and is tried again for half a minute; only once when the screen has gone already.
void BeforeTheSystemEnds(QObject& owner, std::function<bool()> work);
