#pragma once

#include <exception>

/// Whether what was raised while reading a file lies in the machine or in the program: the disk is away, the
/// file is locked, memory is short, the project is still to be upgraded, a newer program wrote it. Another
/// day the file may be read, so nobody should repair, replace or forget it.
bool IsPassingFailure(const std::exception& error);
