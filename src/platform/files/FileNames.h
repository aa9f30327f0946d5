#pragma once

#include <QString>

#include <optional>

/// The first sign of a name typed by the user that some system or disk refuses in the names of its files:
/// what is saved here may be carried there.
std::optional<QChar> ForbiddenSignIn(const QString& name);
