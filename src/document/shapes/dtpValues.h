#pragma once

#include "document/shapes/FontStyle.h"

#include <QString>

/// Values of undo steps as text. Numbers are written with the point and read with either separator, so a step
/// means the same whatever the user's settings are.

QString BoolAsString(bool value);
QString FloatAsString(double value);  ///< every digit, so that undoing brings back exactly what was
QString FontStylesAsString(TFontStyles value);

bool BoolFrom(const QString& text);  ///< true for what begins with T or Y
double FloatFrom(const QString& text);
TFontStyles FontStylesFrom(const QString& text);
