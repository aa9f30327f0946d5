#pragma once

#include "sampleshop/calendars/Days.h"

#include <functional>

/// A calendar's design in one format. Lengths are millimetres from the corner of the page with its bleed.
namespace Calendars {

/// The numbers of formats, designs and kinds make up the ids, which never change.
enum TFormat { UprightA4 = 1, WideA3, Desk };

enum TKind {
  Background = 1,
  Photos,
  Calendar,
  Foreground,
  CustomerText,
  CoverBackground,
  CoverPhotos,
  CoverForeground,
  CoverText
};

QRectF PageOf(TFormat format);
/// By the beginning of an article's number, as "KA-A4" or "KA-A4-GLO".
std::optional<TFormat> FormatOf(const QString& foreign);

struct TLayer {
  TKind Kind;
  QRectF Area;  ///< before it is turned
  /// Draws into the upright area. The areas for photos and text have no picture.
  std::function<void(QPainter&, const TMonth&)> Draw = {};
  double Angle = 0;  ///< degrees against the clock, about its middle
  bool IsSameAllYear = false;

  bool IsOnCover() const { return Kind >= CoverBackground; }
};

struct TTextLook {
  const char* Font;
  int Points;
  /// A middle tone: a text keeps its colour when the design is changed, and must stay legible on all of them.
  QColor Color;
  const char* Alignment = "CENTER";
};

struct TDesign {
  QString Name, DisplayName, Description;
  int SampleMonth;  ///< which the shop shows it with
  TTextLook Text;
  QList<TLayer> Layers;  ///< from the bottom up
  int Id = 0;
  TFormat Format = UprightA4;

  int IdOf(const TLayer& layer) const { return Id * 10 + layer.Kind; }
};

/// Where things lie in one format; each design has a table of these.
struct TPlan {
  QRectF Photos, Text, Title, Days;
  QRectF CoverPhotos, CoverText, Years;
  int TextPoints;

  /// The layer that holds the title and the days, with room for what reaches out of a line.
  QRectF CalendarArea() const { return Title.united(Days).adjusted(-1, -0.5, 1, 0.5); }
};

TDesign PlainDesign(TFormat format);
TDesign PaperDesign(TFormat format);
TDesign NightDesign(TFormat format);
TDesign SeasonsDesign(TFormat format);

/// All designs in all formats, with their ids.
const QList<TDesign>& Designs();

}  // namespace Calendars
