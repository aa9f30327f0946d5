#include "document/photos/dtpMissingNote.h"

#include "platform/graphics/Draw.h"

#include <QFontMetrics>
#include <QPainter>

#include <algorithm>

namespace {

constexpr TColor32 Ground{0xFFF3EFE6}, Ink{0xFF8A3324};
constexpr float LetterHeight = 4.2F;  // millimetres, 12 points
/// In pixels. In a view of the whole page 12 points are too small to read; only in small shapes so are these.
constexpr int LegibleLetters = 13, SmallestLetters = 5, LargestLetters = 60;

}  // namespace

void PaintMissingNote(TBitmap32& image, const QRect& shape, const QString& note, float dpm, bool fillsShape) {
  if (shape.isEmpty()) return;
  if (fillsShape) {
    FillRectangle(image, shape, Ink);
    FillRectangle(image, shape.adjusted(1, 1, -1, -1), Ground);
  }
  constexpr int flags = Qt::AlignCenter | Qt::TextWordWrap;
  const QRect room(0, 0, shape.width() * 4 / 5, shape.height() * 9 / 10);
  QFont font;
  QRect text;
  for (int size = std::clamp(static_cast<int>(dpm * LetterHeight), LegibleLetters, LargestLetters);; --size) {
    font.setPixelSize(size);
    text = QFontMetrics(font).boundingRect(room, flags, note);
    if (room.contains(text) || size == SmallestLetters) break;
  }
  // On ground of its own, which is opaque: what lies below may be transparent.
  const int margin = font.pixelSize() / 3;
  TBitmap32 label(text.width() + 2 * margin, text.height() + 2 * margin, Ground);
  QImage pixels = label.AsImage();
  QPainter painter(&pixels);
  painter.setFont(font);
  painter.setPen(QColor::fromRgb(Ink.Value));
  painter.drawText(label.Bounds(), flags, note);
  painter.end();
  const QSize rest = shape.size() - label.Bounds().size();
  DrawBitmap(image, shape.topLeft() + QPoint(rest.width() / 2, rest.height() / 2), label, TDrawMode::Opaque);
}
