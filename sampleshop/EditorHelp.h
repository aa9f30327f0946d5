#pragma once

#include <QStringList>

/// The body of the help page about the page editor: its window in a drawing, and its tools with their icons.
QString EditorHelp();
/// The icons of the portal that it shows, as "/hilfe/{name}.png".
QStringList EditorHelpIcons();
