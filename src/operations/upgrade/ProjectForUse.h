#pragma once

class QString;
class QWidget;

/// Before a saved project is opened or put into the basket: brings it to the current version of the files.
/// When that gives false, the customer has been told why, and nothing is to be done with the project.
bool ConvertProjectForUse(const QString& projectFile, QWidget* owner = nullptr);

/// Before an editor opens it: its pages find their photos and masks again, wherever program and projects have
/// been moved to. Shows a wait window, or uses the one that is open.
void MendPagesForUse(const QString& projectFile, QWidget* owner = nullptr);
