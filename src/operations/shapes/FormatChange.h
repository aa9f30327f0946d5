#pragma once

#include "document/graphics/dtpGraphics.h"

#include <optional>

class TdtpShape;

/// A page, or a group on one, gets another size: where the texts and cliparts on it come to lie, so that they
/// stay whole and beside what they belong to. The reversed change takes them back.
struct TFormatChange {
  /// Between the margins of the page.
  struct TRooms {
    TFloatRect Former, Now;
  };

  float Across = 1, Down = 1;
  std::optional<TRooms> Rooms = {};  ///< none in a group

  TFormatChange Reversed() const;
  /// Letters keep their size, so the first lines stay where they were, and a turned text its middle.
  void ScaleText(TdtpShape& text) const;
  /// Not distorted, and around the same things as before, or in the same corner.
  void ScaleClipart(TdtpShape& clipart) const;
};
