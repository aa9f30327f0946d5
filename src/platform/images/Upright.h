#pragma once

/// The clockwise quarter turns that set a photo with this EXIF orientation upright. Mirrored photos are left
/// alone.
constexpr int QuarterTurnsUpright(int orientation) {
  return orientation == 6 ? 1 : orientation == 3 ? 2 : orientation == 8 ? 3 : 0;
}
