#pragma once

class QString;

/// Whether the pages of a project are missing or empty, or a photo that it lists is not whole. In a
/// synchronised folder or on a drive they may still come, so the folder to which they would must stay.
bool HasLateFiles(const QString& projectFile);
