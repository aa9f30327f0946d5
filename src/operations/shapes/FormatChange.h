#pragma once

#include "document/graphics/dtpGraphics.h"

class TdtpShape;

/// A page, or a group on one, gets another size: where the texts and cliparts on it come to lie, and how
/// groups and QR codes keep between its margins, so that they stay whole and beside what they belong to.
struct TFormatChange {
  static constexpr TFloatRect Anywhere = {-1e6F, -1e6F, 1e6F, 1e6F};

  float Across = 1, Down = 1;
  TFloatRect FormerRoom = Anywhere, Room = Anywhere;  ///< between the margins of the page
  bool HasCorners = true;  ///< in which logos and dates stay; what is grouped keeps to its group instead

  TFormatChange Reversed() const { return {1 / Across, 1 / Down, Room, FormerRoom, HasCorners}; }
  /// For the parts of a group that is not turned, by its corner then and now.
  TFormatChange SeenFrom(TFloatPoint former, TFloatPoint now) const;
  /// Letters keep their size, so the first lines stay where they were, and a turned text its middle. The
  /// reversed change takes a text back.
  void ScaleText(TdtpShape& text) const;
  /// Not distorted, and around the same things as before, or in the same corner.
  void ScaleClipart(TdtpShape& clipart) const;
  /// Whether it lay between the margins.
  bool WasInside(const TdtpShape& shape) const;
  /// All but texts, before they are scaled: goes back to where it would lie if no margin had moved it.
  /// False where it reaches over one, and so may go on to do so.
  bool ReleaseWhole(TdtpShape& shape) const;
  /// The same, afterwards: moves between the margins. False where it has no room there and only begins there.
  bool PressWhole(TdtpShape& shape) const;
};
