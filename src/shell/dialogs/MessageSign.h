#pragma once

#include <QImage>

enum class TMessageSign { Information, Confirmation, Warning };

/// The picture beside a message, sharp on every screen.
QImage DrawMessageSign(TMessageSign sign, int size, double pixelRatio);
