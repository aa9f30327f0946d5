#pragma once

#include <QImage>
#include <QString>

/// The picture of a file for showing, whatever the case of its name. Screens with small pixels get its finer
/// twin, "name@2x.png", when there is one: so ask for its deviceIndependentSize. Null when it is missing or
/// damaged: a window does without it.
QImage LoadPicture(const QString& file);
