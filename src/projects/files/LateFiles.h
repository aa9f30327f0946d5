#pragma once

#include <QDateTime>
#include <QStringList>

/// Whether a file or folder has lain unchanged for a month, so that nothing more of it is on its way. Counted
/// from when it came to this disk: copies and synchronised folders can have older times.
bool HasRested(const QString& place, const QDateTime& now);

/// Whether a photo is missing, empty or half there. One that has stayed half for a month is all there is. It
/// is looked for in the project's own folder first: the list may name the place of another computer, or a
/// photo that never came into the project.
bool IsLatePhoto(const QString& ownFolder, const QString& listed,
                 const QDateTime& now = QDateTime::currentDateTime());

/// Names of the empty files in a folder of pictures. Turned photos and backgrounds stand in no list.
QStringList EmptyFilesIn(const QString& folder);

/// Whether the pages of a project are missing or empty, or one of its pictures is not whole. In a
/// synchronised folder or on a drive they may still come, so the folder to which they would must stay.
bool HasLateFiles(const QString& projectFile, const QDateTime& now = QDateTime::currentDateTime());
