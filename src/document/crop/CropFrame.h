#pragma once

#include <QRectF>

/// The frame that customers draw around the part of a photo which their photo box is to show. It keeps the
/// proportions of the box; all sizes are pixels of the photo.

inline constexpr Qt::Edges AllEdges = Qt::LeftEdge | Qt::TopEdge | Qt::RightEdge | Qt::BottomEdge;

/// What becomes of a frame when the mouse pulls some of its edges, or all of them to move it. It stays in the
/// photo, and no side gets shorter than `least`.
QRectF PulledCropFrame(const QRectF& old, Qt::Edges edges, QPointF way, QSizeF photo, QSizeF least);

/// Whether a frame of that size has too few pixels for a good print.
bool IsCropFramePoor(QSizeF size, QSizeF least);
