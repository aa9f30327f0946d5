#pragma once

#include <QString>

/// "Projects" beside the program, where projects lie as long as the user has chosen no other folder. Its path
/// is never stored, or a copy of the program's folder would go on working in the original's projects.
QString OwnProjectsFolder();

/// Whether that folder is meant, in whatever spelling.
bool IsOwnProjectsFolder(const QString& folder);
