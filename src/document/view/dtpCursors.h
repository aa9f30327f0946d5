#pragma once

#include "document/shapes/dtpShape.h"

#include <QCursor>

namespace dtpCursors {

const QCursor& Rotation();
inline constexpr Qt::CursorShape SizeCopy = Qt::DragCopyCursor, MultiDrag = Qt::DragMoveCursor,
                                 HorizontalGuide = Qt::SplitVCursor, VerticalGuide = Qt::SplitHCursor,
                                 Move = Qt::SizeAllCursor;

/// For the corners and sides of a shape; `own` for everything else. Handles turn with their shape.
QCursor ForHandle(const TdtpShape& shape, THitTestInfo hit, const QCursor& own);

}  // namespace dtpCursors

/// The handle by which a photo is moved in its box.
const TBitmap32& CropHandlePicture(bool isUnderMouse);
