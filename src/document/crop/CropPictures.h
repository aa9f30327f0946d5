#pragma once

#include <QIcon>
#include <QImage>
#include <QPainterPath>

#include <vector>

/// The pictures of the crop window, drawn in the colours of the program's messages and sharp on every screen.
/// A portal may replace them by its own of the same layout.

struct TSpotPicture {
  struct TSpot {
    const char* Name;
    QPainterPath Area;
  };
  QImage Image;
  std::vector<TSpot> Spots;
};

/// Arrows to the four sides around a target.
TSpotPicture DrawPositioning();
/// Left and right change places, or top and bottom.
TSpotPicture DrawMirroring();
QImage DrawLamp(const QColor& color);

enum class TCropIcon { Cut, Effects, Less, More };
QIcon DrawCropIcon(TCropIcon icon);
