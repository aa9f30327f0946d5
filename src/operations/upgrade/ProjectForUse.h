#pragma once

class QString;
class QWidget;

/// Before a saved project is opened or put into the basket: brings it to the current version of the files.
/// When that gives false, the customer has been told why, and nothing is to be done with the project.
bool ConvertProjectForUse(const QString& projectFile, QWidget* owner = nullptr);
