#pragma once

class QString;
class QWidget;

/// Leads a project that was chosen in the list to its editor, or to the choice of the design that it lacks.
void OpenSavedProject(QWidget& window, const QString& file);
