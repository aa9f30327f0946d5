#include "sampleshop/calendars/Lettering.h"

#include <QFontMetricsF>
#include <QPainter>
#include <QPainterPath>

namespace Calendars {
namespace {

/// Outlines are taken at this many pixels, where no rounding shows, and scaled.
constexpr int OutlineSize = 256;

QFont OutlineFont(const TFace& face) {
  QFont font(face.Family, -1, face.Weight, face.IsItalic);
  font.setPixelSize(OutlineSize);
  font.setHintingPreference(QFont::PreferNoHinting);
  if (face.Spacing != 0) font.setLetterSpacing(QFont::AbsoluteSpacing, face.Spacing * OutlineSize);
  return font;
}

}  // namespace

double TType::WidthOf(const QString& text) const {
  // The spacing behind the last letter would push a line off its middle.
  return (QFontMetricsF(OutlineFont(Face)).horizontalAdvance(text) / OutlineSize - Face.Spacing) * Size;
}

TType TType::FittedTo(double width, const QString& text) const {
  return {Face, Size * std::min(1.0, width / WidthOf(text)), Color};
}

QStringList TType::Wrapped(const QString& text, double width) const {
  QStringList lines;
  for (const QString& word : text.split(' ')) {
    if (!lines.isEmpty() && WidthOf(lines.last() + ' ' + word) <= width)
      lines.last() += ' ' + word;
    else
      lines << word;
  }
  return lines;
}

QRectF DrawText(QPainter& painter, const QRectF& area, const QString& text, const TType& type,
                Qt::AlignmentFlag alignment) {
  const QFont font = OutlineFont(type.Face);
  const double scale = type.Size / OutlineSize, width = type.WidthOf(text);
  const double share = alignment == Qt::AlignLeft ? 0 : alignment == Qt::AlignRight ? 1 : 0.5;
  const double left = area.left() + (area.width() - width) * share;
  const double capitals = QFontMetricsF(font).tightBoundingRect("H").height() * scale;
  QPainterPath outline;
  outline.setFillRule(Qt::WindingFill);
  outline.addText(0, 0, font, text);
  painter.fillPath(QTransform(scale, 0, 0, scale, left, area.center().y() + capitals / 2).map(outline),
                   type.Color);
  return {left, area.top(), width, area.height()};
}

}  // namespace Calendars
