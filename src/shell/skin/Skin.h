#pragma once

#include <QString>

/// Gives the whole program the look of a style sheet, usually "Resources\KeyAccount\Skin.qss", and the
/// typeface that goes with it. Raises EFileError when it cannot be read; the program then keeps its plain
/// look.
void LoadSkin(const QString& file);

/// The program title of the settings; the program's name before they are loaded.
QString ProgramTitle();
