#pragma once

#include "platform/graphics/Color.h"

#include <QStringList>

#include <array>
#include <vector>

using TdtpGradientPalette = std::array<TColor32, 256>;

/// A colour at a place between 0 and 1.
struct TdtpColorStop {
  TColor32 Color;
  double Position = 0;
  bool operator==(const TdtpColorStop&) const = default;
};

/// Kept in the order of their places by AddStop; those of a document stay as they are stored.
class TdtpColorStopList : public std::vector<TdtpColorStop> {
 public:
  using std::vector<TdtpColorStop>::vector;
  void AddStop(TColor32 color, double position);
};

TColor32 InterpolateColor32(TColor32 a, TColor32 b, double t);
/// Leaves the palette alone when there are fewer than two stops.
void BuildPaletteFromStops(const TdtpColorStopList& stops, TdtpGradientPalette& palette);

/// The colour of light, in nanometres.
TColor32 WavelengthToRGB(double wavelength);

/// Names of the gradients that come with the program, as documents store them.
const QStringList& GradientPresetNames();
/// None for the rainbow, which is a spectrum, and for what is no preset.
TdtpColorStopList GradientPresetStops(int preset);
constexpr int RainbowPreset = 15;
