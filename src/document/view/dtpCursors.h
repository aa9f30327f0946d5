#pragma once

#include "document/shapes/dtpShape.h"

#include <QCursor>

/// The pictures of the mouse over a page. Ours are black with a white rim, so that they show on every photo.
namespace dtpCursors {

const QCursor& Rotation();
const QCursor& SizeCopy();  ///< a shape is dragged with Ctrl
const QCursor& MoveAll();   ///< a photo is moved in its box
const QCursor& ForGuide(bool isHorizontal);
/// A cross, with a sign of what waits for its place.
const QCursor& ForInserting(TdtpInsertCursor kind);
inline constexpr Qt::CursorShape MultiDrag = Qt::DragMoveCursor, Move = Qt::SizeAllCursor;

/// For the corners and sides of a shape; `own` for everything else. Handles turn with their shape.
QCursor ForHandle(const TdtpShape& shape, THitTestInfo hit, const QCursor& own);

}  // namespace dtpCursors

/// The handle by which a photo is moved in its box.
const QImage& CropHandlePicture(bool isUnderMouse);
