#pragma once

#include <QString>

/// The file of the portal's page "Html/{name}" in the customer's language. It need not exist.
QString HtmlPageFile(const QString& name);

/// Shows a page of the portal's "Tipps & Tricks" over the editor. A missing one is only logged.
void ShowHelpPage(const QString& file);
