#pragma once

#include <QColor>
#include <QFont>
#include <QRectF>

class QPainter;

/// Text as outlines, so that it is the same drawing at every resolution. All lengths are millimetres.
namespace Calendars {

constexpr double Point = 25.4 / 72;

struct TFace {
  const char* Family;
  QFont::Weight Weight = QFont::Normal;
  bool IsItalic = false;
  double Spacing = 0;  ///< between letters, as a share of the size
};

struct TType {
  TFace Face;
  double Size;
  QColor Color;

  double WidthOf(const QString& text) const;
  /// Made smaller where the text would be wider than that.
  TType FittedTo(double width, const QString& text) const;
  /// Breaks between words.
  QStringList Wrapped(const QString& text, double width) const;
};

/// One line, whose capitals stand in the middle of the area's height. Returns the part of the area that it
/// takes.
QRectF DrawText(QPainter& painter, const QRectF& area, const QString& text, const TType& type,
                Qt::AlignmentFlag alignment = Qt::AlignHCenter);

}  // namespace Calendars
