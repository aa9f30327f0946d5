#pragma once

#include "foundation/core/Exceptions.h"

/// The error of that number in the program's catalogue, with its text in the user's language. Customers quote
/// these numbers to the customer service, so they never change.
TUserError UserError(int code);
