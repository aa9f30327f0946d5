#pragma once

#include <QString>

/// The template for a QTemporaryFile that lies in the folder until it is whole and gets its real name. The
/// first call for a folder removes those that a killed program has left there, and no other file.
QString UnfinishedFileIn(const QString& folder);

/// Gives an unfinished file the group of the one that it will replace, so that who shares that one by its
/// group goes on doing so. A group that the folder has chosen stays.
void KeepGroupOf(const QString& replaced, int unfinished);
