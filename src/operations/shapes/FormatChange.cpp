#include "operations/shapes/FormatChange.h"

#include "document/photos/dtpCropBitmap.h"
#include "operations/shapes/ShapeQueries.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

constexpr float Rounding = 0.05F;

/// Where something may lie, by one of its points.
struct TRange {
  float Low, High;
};

/// What would reach over a margin stays in the strip before it. Its place there tells how far it would have
/// reached, so the next format has it where it belongs, and not where this one had room.
constexpr float Outside = 300, Strip = 0.2F;

float Pressed(float place, TRange range) {
  const float low = range.Low + Strip, high = range.High - Strip;
  if (place < low) return low - std::min(low - place, Outside) * Strip / Outside;
  if (place > high) return high + std::min(place - high, Outside) * Strip / Outside;
  return place;
}

float Released(float place, TRange range) {
  const float low = range.Low + Strip, high = range.High - Strip;
  if (place < low) return low - (low - place) * Outside / Strip;
  if (place > high) return high + (place - high) * Outside / Strip;
  return place;
}

float ScaledWithin(float place, float factor, TRange former, TRange now, bool isUnmoved) {
  constexpr float unlimited = std::numeric_limits<float>::infinity();
  // What lay over a margin may do so again.
  if (place < former.Low - Rounding) former.Low = now.Low = -unlimited;
  if (place > former.High + Rounding) former.High = now.High = unlimited;
  return Pressed((isUnmoved ? place : Released(place, former)) * factor, now);
}

/// How far below the upper edge the point lies by which a text is placed.
float FirstLines(const TdtpShape& text) {
  constexpr float usual = 10;
  const float middle = text.RealRect().Height() / 2;
  // Lines above the page were pushed there by a former version, which placed all texts by their middle.
  return text.DocAngle() == 0 && text.DocTop() >= -usual ? std::min(usual, middle) : middle;
}

TRange PlacesOfMiddle(const TdtpShape& text, const TFloatRect& room) {
  const float middle = (room.Left + room.Right) / 2,
              free = std::max(2 * Strip, room.Width() - text.RealRect().Width());
  return {middle - free / 2, middle + free / 2};
}

/// Of a text that is higher than the page the beginning matters.
TRange PlacesOfFirstLines(const TdtpShape& text, const TFloatRect& room) {
  const float first = room.Top + FirstLines(text);
  return {first, first + std::max(2 * Strip, room.Height() - text.RealRect().Height())};
}

bool LiesIn(const TFloatRect& room, const TFloatRect& seen) {
  return seen.Left > room.Left - Rounding && seen.Top > room.Top - Rounding &&
         seen.Right < room.Right + Rounding && seen.Bottom < room.Bottom + Rounding;
}

/// What fills the room, or was aligned to a margin by hand, no margin has moved: its place tells nothing, and
/// it keeps to its neighbours.
bool IsUnmoved(float from, float to, TRange margins) {
  constexpr float inexactness = 0.002F;  // of stored pages
  const float before = from - margins.Low, behind = margins.High - to;
  const bool isAligned = std::min(std::abs(before), std::abs(behind)) < inexactness,
             fillsRoom = std::abs(before + behind) < 2 * Strip;
  return isAligned || fillsRoom;
}

void MoveWhole(TdtpShape& shape, const TFloatRect& room, float (&placed)(float, TRange)) {
  const auto along = [&placed](float from, float to, TRange margins) {
    const float half = (to - from) / 2, middle = from + half;
    const TRange range{margins.Low + half, margins.High - half};
    return IsUnmoved(from, to, margins) || range.High < range.Low
               ? std::max(range.Low, std::min(middle, range.High))
               : placed(middle, range);
  };
  const TFloatRect seen = shape.RealRect();
  shape.SetDocCenter(along(seen.Left, seen.Right, {room.Left, room.Right}),
                     along(seen.Top, seen.Bottom, {room.Top, room.Bottom}));
}

float ShareOf(float free, float before) {
  return free > Rounding ? std::clamp(before / free, 0.0F, 1.0F) : 0.5F;
}

bool IsNearEnd(float share) { return std::abs(share - 0.5F) > 0.4F; }

}  // namespace

TFormatChange TFormatChange::SeenFrom(TFloatPoint former, TFloatPoint now) const {
  return {Across, Down, OffsetRect(FormerRoom, -former.X, -former.Y), OffsetRect(Room, -now.X, -now.Y),
          false};
}

void TFormatChange::ScaleText(TdtpShape& text) const {
  const TFloatRect before = text.RealRect();
  const float middle = (before.Left + before.Right) / 2, lines = before.Top + FirstLines(text);
  const TRange middles = PlacesOfMiddle(text, FormerRoom), heights = PlacesOfFirstLines(text, FormerRoom);
  // A date in a corner stays there, but a caption goes with its photo.
  const bool isUnmovedAcross =
                 !HasCorners && IsUnmoved(before.Left, before.Right, {FormerRoom.Left, FormerRoom.Right}),
             isUnmovedDown =
                 !HasCorners && IsUnmoved(before.Top, before.Bottom, {FormerRoom.Top, FormerRoom.Bottom});
  const bool liesOnSide = CreativeEditorTools::LiesOnSide(text.DocAngle());
  text.DocResize(text.DocWidth() * (liesOnSide ? Down : Across),
                 text.DocHeight() * (liesOnSide ? Across : Down));
  text.SetLeft(ScaledWithin(middle, Across, middles, PlacesOfMiddle(text, Room), isUnmovedAcross) -
               text.RealRect().Width() / 2);
  text.SetTop(ScaledWithin(lines, Down, heights, PlacesOfFirstLines(text, Room), isUnmovedDown) -
              FirstLines(text));
}

void TFormatChange::ScaleClipart(TdtpShape& clipart) const {
  const bool wasInside = ReleaseWhole(clipart);
  const TFloatRect before = clipart.RealRect();
  float factor = std::sqrt(Across * Down);
  if (wasInside) factor = std::min({factor, Room.Width() / before.Width(), Room.Height() / before.Height()});
  PlaceKeepingCut(clipart, clipart.DocLeft(), clipart.DocTop(), clipart.DocWidth() * factor,
                  clipart.DocHeight() * factor);
  clipart.SetDocCenter((before.Left + before.Right) / 2 * Across, (before.Top + before.Bottom) / 2 * Down);
  if (!wasInside) return;
  const TFloatRect now = clipart.RealRect();
  const float shareAcross = ShareOf(FormerRoom.Width() - before.Width(), before.Left - FormerRoom.Left),
              shareDown = ShareOf(FormerRoom.Height() - before.Height(), before.Top - FormerRoom.Top);
  // What stands in a corner, as logos do, stays there on larger pages, too. All else surrounds or marks
  // something, and stays as near to it as the margins allow.
  if (HasCorners && LiesIn(FormerRoom, before) && IsNearEnd(shareAcross) && IsNearEnd(shareDown)) {
    clipart.SetLeft(Room.Left + shareAcross * (Room.Width() - now.Width()));
    clipart.SetTop(Room.Top + shareDown * (Room.Height() - now.Height()));
  } else {
    PressWhole(clipart);
  }
}

bool TFormatChange::WasInside(const TdtpShape& shape) const { return LiesIn(FormerRoom, shape.RealRect()); }

bool TFormatChange::ReleaseWhole(TdtpShape& shape) const {
  const bool wasInside = WasInside(shape);
  if (wasInside) MoveWhole(shape, FormerRoom, Released);
  return wasInside;
}

bool TFormatChange::PressWhole(TdtpShape& shape) const {
  const TFloatRect seen = shape.RealRect();
  MoveWhole(shape, Room, Pressed);
  return seen.Width() < Room.Width() + Rounding && seen.Height() < Room.Height() + Rounding;
}
