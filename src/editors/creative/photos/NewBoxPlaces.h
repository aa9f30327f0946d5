#pragma once

#include "document/graphics/dtpGraphics.h"
#include "operations/pages/DragDropHints.h"
#include "shell/state/Variables.h"

#include <QSize>

/// Where new photo boxes go, and how large they are. Millimetres of the page.

/// From one photo to the next, when several are placed at once.
constexpr float CascadeStep = 15;

/// For a photo of so many pixels that was dropped at a place: half as large as its side of the page.
/// A poster has rows of its own, wherever the mouse was.
TSingleRect GetDefaultCropBitmapSize(TdtpPage& page, QSize photo, float left, float top);

/// For the next empty box: each a little further on than the last, which is remembered in `last`.
TSingleRect NextEmptyBoxPlace(TdtpPage& page, int pageCount, Variables::Rec_LastShapePos& last);

/// From the corner on downwards to the right, the first place at which no shape begins: a photo that is
/// placed without the mouse must not hide the one before it.
TFloatPoint FreeCornerFrom(TdtpPage& page, TFloatPoint corner);
