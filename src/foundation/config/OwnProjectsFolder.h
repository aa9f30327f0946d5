#pragma once

#include <QString>

/// "Projects" beside the program, where projects lie as long as the user has chosen no other folder. Only its
/// name is stored: with its path, a copy of the program's folder would go on working in the original's
/// projects, and with nothing, each start would count as the first, which makes the folder without a word.
QString OwnProjectsFolder();

/// Whether that folder is meant, in whatever spelling.
bool IsOwnProjectsFolder(const QString& folder);
