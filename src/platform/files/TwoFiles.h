#pragma once

#include <QString>

/// True when both exist as they are spelled, and are different files. Paths are compared without regard to
/// case, except where that would take one file for the other.
bool AreTwoFiles(const QString& one, const QString& other);
