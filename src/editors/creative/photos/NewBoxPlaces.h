#pragma once

#include "document/graphics/dtpGraphics.h"
#include "operations/pages/DragDropHints.h"
#include "shell/state/Variables.h"

#include <QRectF>
#include <QSize>

/// Where new photo boxes go, and how large they are, in millimetres of the page. All lie on its `printed`
/// part, perhaps only one half.

/// From one photo to the next, when several are placed at once.
constexpr float CascadeStep = 15;

/// For a photo of so many pixels that was dropped at a place: half as large as its side of the page, and not
/// over its edge, where there is also room for the photos that follow it. A poster has rows of its own,
/// wherever the mouse was.
TSingleRect GetDefaultCropBitmapSize(TdtpPage& page, const QRectF& printed, QSize photo, float left,
                                     float top, int following = 0);

/// For the next empty box: each a little further on than the last, which is remembered in `last`.
TSingleRect NextEmptyBoxPlace(TdtpPage& page, const QRectF& printed, Variables::Rec_LastShapePos& last);

/// From the corner on downwards to the right, the first place at which no shape begins: what is placed
/// without the mouse must not hide the one before it. Where the row leaves the page it enters again at the
/// opposite edge.
TFloatPoint FreeCornerFrom(const TdtpPage& page, TFloatPoint corner);
