#pragma once

#include <QImage>
#include <QString>

/// The picture of a file for showing, whatever the case of its name. Raises EFileError and EImageError.
QImage LoadPicture(const QString& file);
