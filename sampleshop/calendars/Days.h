#pragma once

#include "sampleshop/calendars/Lettering.h"

/// The days of a month on a sheet. Weeks begin on Monday; Sundays and holidays stand out.
namespace Calendars {

struct TMonth {
  int Year, Month;
  QString Region;  ///< whose holidays it shows

  QString Name() const;
  /// Of a calendar that begins with it: one year, or two.
  QString Years() const;
};

/// What has no colour is not drawn. Sizes follow from the room that there is.
struct TDayStyle {
  TFace Numbers, FestiveNumbers, Words;
  QColor Ink, Quiet, Festive;
  QColor Rule = {};                    ///< a line above each week
  QColor Tile = {}, FestiveTile = {};  ///< behind each day
  QColor Disc = {}, OnDisc = {};       ///< behind the number of a holiday
  Qt::AlignmentFlag Alignment = Qt::AlignHCenter;
};

/// Up to six weeks below the weekdays. Holidays are named in their cells, or below the weeks when these are
/// too narrow. A wide, low area gets all days in one row.
void DrawDays(QPainter& painter, const QRectF& area, const TMonth& month, const TDayStyle& style);

}  // namespace Calendars
