#include "operations/shapes/FormatChange.h"

#include "document/photos/dtpCropBitmap.h"
#include "operations/shapes/ShapeQueries.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

constexpr float Rounding = 0.05F, Flush = 0.5F, Unlimited = std::numeric_limits<float>::infinity();

/// Where the middle of a shape, or another point of it, may lie.
struct TRange {
  float Low, High;

  bool IsUsable() const { return Low < High + Rounding; }
  bool Holds(float value) const { return value > Low - Rounding && value < High + Rounding; }
  bool HasNearEnd(float value) const { return std::min(value - Low, High - value) <= (High - Low) / 10; }
  TRange operator*(float factor) const { return {Low * factor, High * factor}; }
};

/// With the same share of the range before it.
float Carried(float value, TRange from, TRange to) {
  const float length = from.High - from.Low;
  return length < Rounding ? (to.Low + to.High) / 2
                           : to.Low + (value - from.Low) * (to.High - to.Low) / length;
}

/// Scales what lay in its range, and keeps it there. What would leave it is gathered in the last millimetres
/// of the range, in the order in which it lay, so that the way back finds each place again.
float ScaledWithin(float value, float factor, TRange former, TRange now, float lastMillimetres) {
  const float scaled = value * factor;
  if (!former.Holds(value)) return scaled;
  former = former * factor;
  const float gathered = lastMillimetres * std::sqrt(factor);  // as much, seen from either page
  const TRange free{std::max(former.Low, now.Low) + gathered, std::min(former.High, now.High) - gathered};
  const float inside = std::clamp(scaled, former.Low, std::max(former.Low, former.High));
  if (free.Low >= free.High) return Carried(inside, former, now);
  if (scaled < free.Low) return Carried(inside, {former.Low, free.Low}, {now.Low, free.Low});
  if (scaled > free.High) return Carried(inside, {free.High, former.High}, {free.High, now.High});
  return scaled;
}

TRange MiddlesAcross(const TFloatRect& room, const TFloatRect& seen) {
  return {room.Left + seen.Width() / 2, room.Right - seen.Width() / 2};
}

TRange MiddlesInHeight(const TFloatRect& room, const TFloatRect& seen) {
  return {room.Top + seen.Height() / 2, room.Bottom - seen.Height() / 2};
}

/// How far below the upper edge the point lies by which a text is placed.
float FirstLines(const TdtpShape& text) {
  constexpr float usual = 10;
  const float middle = text.RealRect().Height() / 2;
  return text.DocAngle() == 0 ? std::min(usual, middle) : middle;
}

TRange PlacesOfFirstLines(const TFloatRect& room, const TFloatRect& seen, float firstLines) {
  return {room.Top + firstLines, room.Bottom - seen.Height() + firstLines};
}

}  // namespace

TFormatChange TFormatChange::Reversed() const {
  return {1 / Across, 1 / Down, Rooms ? std::optional(TRooms{Rooms->Now, Rooms->Former}) : std::nullopt};
}

void TFormatChange::ScaleText(TdtpShape& text) const {
  const TFloatRect before = text.RealRect();
  const float firstLines = FirstLines(text);
  const bool liesOnSide = CreativeEditorTools::LiesOnSide(text.DocAngle());
  text.DocResize(text.DocWidth() * (liesOnSide ? Down : Across),
                 text.DocHeight() * (liesOnSide ? Across : Down));
  const TFloatRect now = text.RealRect();
  const float newFirstLines = FirstLines(text);

  float middle = (before.Left + before.Right) / 2, lines = before.Top + firstLines;
  if (Rooms) {
    const TRange across = MiddlesAcross(Rooms->Former, before), newAcross = MiddlesAcross(Rooms->Now, now);
    middle = across.IsUsable() && newAcross.IsUsable()
                 ? ScaledWithin(middle, Across, across, newAcross, Flush)
                 : middle * Across;
    TRange height = PlacesOfFirstLines(Rooms->Former, before, firstLines),
           newHeight = PlacesOfFirstLines(Rooms->Now, now, newFirstLines);
    // Of a text that is higher than one of the pages the beginning matters.
    if (!height.IsUsable() || !newHeight.IsUsable()) height.High = newHeight.High = Unlimited;
    lines = ScaledWithin(lines, Down, height, newHeight, Flush);
  } else {
    middle *= Across;
    lines *= Down;
  }
  text.SetLeft(middle - now.Width() / 2);
  text.SetTop(lines - newFirstLines);
}

void TFormatChange::ScaleClipart(TdtpShape& clipart) const {
  const TFloatRect before = clipart.RealRect();
  const float x = (before.Left + before.Right) / 2, y = (before.Top + before.Bottom) / 2;
  const bool wasInside = Rooms && before.Width() > 0 && before.Height() > 0 &&
                         MiddlesAcross(Rooms->Former, before).Holds(x) &&
                         MiddlesInHeight(Rooms->Former, before).Holds(y);
  float factor = std::sqrt(Across * Down);
  if (wasInside) {
    const auto widest = [&](const TFloatRect& room) {
      return std::min(room.Width(), room.Height() * before.Width() / before.Height());
    };
    factor =
        ScaledWithin(before.Width(), factor, {0, widest(Rooms->Former)}, {0, widest(Rooms->Now)}, Flush) /
        before.Width();
  }
  PlaceKeepingCut(clipart, clipart.DocLeft(), clipart.DocTop(), clipart.DocWidth() * factor,
                  clipart.DocHeight() * factor);
  float newX = x * Across, newY = y * Down;
  if (wasInside) {
    const TFloatRect now = clipart.RealRect();
    const TRange across = MiddlesAcross(Rooms->Former, before),
                 height = MiddlesInHeight(Rooms->Former, before);
    // Logos stand in corners, and wreaths, which are larger, around something. The share of the area is the
    // same on pages of all formats.
    const bool isSmall =
        50 * before.Width() * before.Height() < Rooms->Former.Width() * Rooms->Former.Height();
    const bool isInCorner = isSmall && across.HasNearEnd(x) && height.HasNearEnd(y);
    const auto placed = [&](float middle, float scale, TRange former, TRange range) {
      constexpr float awayFromCut = 3;
      return isInCorner ? Carried(middle, former, range)
                        : ScaledWithin(middle, scale, former, range, awayFromCut);
    };
    newX = placed(x, Across, across, MiddlesAcross(Rooms->Now, now));
    newY = placed(y, Down, height, MiddlesInHeight(Rooms->Now, now));
  }
  clipart.SetDocCenter(newX, newY);
}
