#pragma once

#include "home/savedprojects/SavedProjects.h"

class QWidget;

/// Export and import with their questions and messages. Both return when all is over; the owner takes no
/// input meanwhile.
namespace ArchiveActions {
void Export(QWidget& owner, const TSavedProject& project);
/// False when no archive was chosen.
bool Import(QWidget& owner, const QString& projectsFolder);
}  // namespace ArchiveActions
