#pragma once

#include "home/savedprojects/SavedProjects.h"

#include <optional>

class QWidget;

/// Export and import with their questions and messages. Both return when all is over; the owner takes no
/// input meanwhile.
namespace ArchiveActions {
void Export(QWidget& owner, const TSavedProject& project);
/// Gives the files of the projects that have come; nothing when no archive was chosen.
std::optional<QStringList> Import(QWidget& owner, const QString& projectsFolder);
}  // namespace ArchiveActions
