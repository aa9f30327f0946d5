#pragma once

#include <QString>

/// The first address in the XML files of a folder, plain or scrambled, that leads to another computer; ""
/// without one. Names in ".invalid" lead nowhere.
QString OutsideAddressIn(const QString& folder);

/// Ends the process when "portal" names a real shop: the orders of tests and benchmarks would be printed
/// there.
void RequireSamplePortal();
