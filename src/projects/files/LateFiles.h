#pragma once

#include <QStringList>

/// Whether a photo is missing, empty or half there. It is looked for in the project's own folder first: the
/// list may name the place of another computer, or a photo that never came into the project.
bool IsLatePhoto(const QString& ownFolder, const QString& listed);

/// Names of the empty files in a folder of pictures. Turned photos and backgrounds stand in no list.
QStringList EmptyFilesIn(const QString& folder);

/// Whether the pages of a project are missing or empty, or one of its pictures is not whole. In a
/// synchronised folder or on a drive they may still come, so the folder to which they would must stay.
bool HasLateFiles(const QString& projectFile);
