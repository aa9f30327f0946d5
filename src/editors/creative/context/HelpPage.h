#pragma once

#include <QString>

/// Shows a page of the portal's "Tipps & Tricks" over the editor. A missing one is only logged.
void ShowHelpPage(const QString& file);
