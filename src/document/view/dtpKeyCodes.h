#pragma once

#include <QKeyEvent>

/// Shapes know keys by the codes of Windows; 0 for keys that mean nothing to them.
int KeyCodeOf(const QKeyEvent& event);

/// What the key types. With Ctrl a letter types its control character, and with Alt it is a shortcut.
QString CharactersOf(const QKeyEvent& event);
