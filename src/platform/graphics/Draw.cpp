/*
 * Puts pixels onto a bitmap, copied, blended or merged. The rectangle functions first clip to the
 * bitmaps' bounds, then work row by row, handing blended and merged rows to BlendLine and
 * MergeLine, which pass them to FastKernels. A bitmap's rows may be shared between threads, a
 * filled rectangle's are done in this one.
 */
#include "platform/graphics/Draw.h"

#include "platform/graphics/ParallelRows.h"
#include "platform/graphics/PixelKernels.h"

#include <algorithm>

void BlendLine(const quint32* source, quint32* ground, int count, int masterAlpha) {
  FastKernels.Blend(source, ground, count, masterAlpha);
}

void MergeLine(const quint32* source, quint32* ground, int count, int masterAlpha) {
  FastKernels.Merge(source, ground, count, masterAlpha);
}

// The ground comes by value, so the kernel writes its one pixel into this copy and the caller's
// stays as it was.
TColor32 MergeColor(TColor32 color, TColor32 ground, int masterAlpha) {
  PlainKernels.Merge(&color.Value, &ground.Value, 1, masterAlpha);
  return ground;
}

void DrawBitmap(TBitmap32& target, QPoint place, const TBitmap32& source, TDrawMode mode) {
  DrawBitmap(target, place, source, source.Bounds(), mode);
}

void DrawBitmap(TBitmap32& target, QPoint place, const TBitmap32& source, const QRect& part, TDrawMode mode) {
  // Added to a source position this gives the target position: place (10, 5) and a part from (2,
  // 0) give (8, 5), so target column 10 reads source column 2.
  const QPoint shift = place - part.topLeft();
  // Clipped to the source before the move and to the target after it, so both row pointers below
  // stay inside their bitmaps.
  const QRect visible = (part & source.Bounds()).translated(shift) & target.Bounds();
  if (visible.isEmpty()) return;
  const int width = visible.width();
  ParallelRows(visible.height(), width, [&](int first, int end) {
    for (int y = visible.top() + first; y < visible.top() + end; ++y) {
      const quint32* from = source.Line(y - shift.y()) + visible.left() - shift.x();
      quint32* to = target.Line(y) + visible.left();
      switch (mode) {
        case TDrawMode::Opaque:
          std::copy_n(from, width, to);
          break;
        case TDrawMode::Blend:
          BlendLine(from, to, width, source.MasterAlpha());
          break;
        case TDrawMode::Merge:
          MergeLine(from, to, width, source.MasterAlpha());
          break;
      }
    }
  });
}

void FillRectangle(TBitmap32& target, const QRect& rectangle, TColor32 color, TDrawMode mode) {
  const QRect visible = rectangle & target.Bounds();
  if (visible.isEmpty()) return;
  const std::vector<quint32> line(static_cast<size_t>(visible.width()), color.Value);
  // QRect's bottom() is the last row inside, hence <=.
  for (int y = visible.top(); y <= visible.bottom(); ++y) {
    quint32* to = target.Line(y) + visible.left();
    switch (mode) {
      case TDrawMode::Opaque:
        std::ranges::copy(line, to);
        break;
      case TDrawMode::Blend:
        BlendLine(line.data(), to, visible.width());
        break;
      case TDrawMode::Merge:
        MergeLine(line.data(), to, visible.width());
        break;
    }
  }
}
