#pragma once

#include "platform/graphics/Bitmap32.h"

#include <QByteArray>
#include <QSize>
#include <QString>

#include <functional>

/// The size that keeps the proportions within the limits, at least 1 pixel; nothing is enlarged.
QSize FitSize(QSize size, QSize limits);

/// The picture of a file reduced to fit the limits, much faster than loading it whole, as good as that with
/// Lanczos. Not turned by EXIF. Safe to call on several threads. Raises EFileError and EImageError.
TBitmap32 LoadThumbnail(const QString& file, QSize limits);
TBitmap32 LoadThumbnail(const QByteArray& bytes, QSize limits);

/// A picture in the size that `fit` makes of the stored one, which may not be larger.
TBitmap32 LoadReduced(const QByteArray& bytes, const std::function<QSize(QSize stored)>& fit,
                      TStretchFilter filter);
