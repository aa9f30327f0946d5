#pragma once

/// Asks the program whether the session may end, as a desktop does at a logout. It says whether questions are
/// allowed.
bool MaySessionEnd(bool mayAsk);
