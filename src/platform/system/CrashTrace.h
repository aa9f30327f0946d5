#pragma once

#include <QString>

/// From now on a crash leaves a note in the file before the program ends: the signal and the calls that led
/// to it. The folder must exist. Asked for once, at the start of the program.
void LeaveCrashTrace(const QString& file);
