#pragma once

#include <QFlags>

/// The bits are stored in documents.
enum TFontStyle { fsBold = 1, fsItalic = 2, fsUnderline = 4, fsStrikeOut = 8 };
Q_DECLARE_FLAGS(TFontStyles, TFontStyle)
Q_DECLARE_OPERATORS_FOR_FLAGS(TFontStyles)

/// The order of the values is stored in documents.
enum TAlignment { taLeftJustify, taRightJustify, taCenter };
