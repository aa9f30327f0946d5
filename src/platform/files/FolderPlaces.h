#pragma once

#include <QString>

/// Where folders really lie, whatever their spelling and behind whatever links.

/// False unless both exist.
bool IsSameFolder(const QString& one, const QString& other);
bool IsSameVolume(const QString& one, const QString& other);
/// True also for the parent itself. The folder need not exist yet.
bool IsInsideFolder(const QString& folder, const QString& parent);
