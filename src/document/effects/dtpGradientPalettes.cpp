/*
 * Holds the built-in gradients and the arithmetic that turns colour stops or wavelengths into
 * palette entries. A preset number picks an entry of the table, GradientPresetStops turns that
 * into a sorted stop list, and BuildPaletteFromStops blends neighbouring stops into 256 colours.
 * The rainbow has no stops; its colours come from WavelengthToRGB instead. The table and the list
 * of names are built at their first use and not changed afterwards.
 */
#include "document/effects/dtpGradientPalettes.h"

#include "platform/text/Numbers.h"

#include <algorithm>
#include <cmath>

namespace {

/// One step of the palette, in the single precision in which documents have always been painted.
constexpr float Step = 1 / 255.0F;

// Channels run from 0 to 255 and positions from 0 to 1; GradientPresetStops adds full opacity.
struct TPresetStop {
  int Red, Green, Blue;
  double Position;
};

struct TPreset {
  const char* Name;
  std::vector<TPresetStop> Stops;
};

// The place in this table is the preset number. "Rainbow" has to stay at index 15, as
// RainbowPreset names it by number. Documents store the name, so a renamed preset is no longer
// found in them, while a reordered one is.
const std::vector<TPreset>& Presets() {
  static const std::vector<TPreset> presets{
      {"EarlySunset",
       {{0, 0, 130, 0}, {122, 0, 133, 0.34}, {170, 0, 110, 0.6}, {255, 0, 0, 0.87}, {255, 126, 0, 1}}},
      {"LateSunset",
       {{0, 0, 0, 0},
        {26, 0, 64, 0.2},
        {42, 0, 64, 0.45},
        {118, 0, 64, 0.74},
        {190, 55, 34, 0.82},
        {255, 191, 0, 1}}},
      {"Nightfall",
       {{0, 0, 0, 0}, {16, 22, 166, 0.5}, {16, 22, 166, 0.7}, {110, 6, 212, 0.86}, {139, 60, 147, 1}}},
      {"Daybreak", {{94, 158, 255, 0}, {152, 200, 249, 0.5}, {255, 235, 250, 1}}},
      {"Horizon",
       {{218, 234, 244, 0},
        {118, 144, 185, 0.13},
        {131, 166, 194, 0.18},
        {255, 255, 255, 0.52},
        {129, 49, 46, 0.58},
        {187, 79, 76, 0.71},
        {233, 216, 210, 0.94},
        {88, 42, 32, 1}}},
      {"Desert",
       {{252, 159, 201, 0},
        {248, 176, 73, 0.13},
        {248, 176, 73, 0.19},
        {254, 230, 241, 0.63},
        {198, 10, 75, 0.69},
        {183, 68, 130, 0.81},
        {248, 176, 73, 1}}},
      {"Ocean", {{3, 212, 168, 0}, {31, 214, 220, 0.25}, {0, 92, 191, 1}}},
      {"CalmWater",
       {{204, 204, 255, 0},
        {154, 204, 255, 0.17},
        {153, 102, 255, 0.36},
        {203, 154, 255, 0.59},
        {164, 204, 255, 0.81},
        {204, 204, 255, 1}}},
      {"Fire", {{255, 242, 0, 0}, {243, 3, 1, 0.72}, {79, 8, 8, 1}}},
      {"Fog", {{132, 136, 196, 0}, {212, 222, 255, 0.53}, {212, 222, 255, 0.83}, {150, 171, 148, 1}}},
      {"Moss", {{221, 235, 207, 0}, {162, 188, 118, 0.5}, {21, 107, 19, 1}}},
      {"Peacock",
       {{51, 153, 255, 0},
        {0, 204, 204, 0.16},
        {150, 154, 254, 0.46},
        {51, 105, 151, 0.59},
        {50, 61, 193, 0.7},
        {17, 112, 254, 0.81},
        {0, 102, 153, 1}}},
      {"Wheat",
       {{251, 234, 199, 0},
        {254, 231, 241, 0.16},
        {250, 199, 125, 0.37},
        {251, 171, 127, 0.61},
        {251, 213, 163, 0.81},
        {254, 230, 239, 1}}},
      {"Parchment", {{255, 239, 209, 0}, {243, 236, 212, 0.55}, {230, 222, 196, 0.75}, {209, 195, 159, 1}}},
      {"Mahogany", {{214, 178, 156, 0}, {190, 124, 76, 0.5}, {146, 75, 33, 0.75}, {104, 49, 19, 1}}},
      {"Rainbow", {}},
      {"RainbowII",
       {{255, 51, 153, 0}, {255, 102, 51, 0.23}, {255, 248, 2, 0.48}, {4, 163, 150, 0.8}, {51, 102, 255, 1}}},
      {"Gold",
       {{230, 220, 172, 0},
        {230, 214, 136, 0.12},
        {200, 173, 78, 0.3},
        {229, 214, 136, 0.45},
        {200, 174, 80, 0.77},
        {229, 219, 170, 1}}},
      {"Gold2",
       {{250, 227, 172, 0},
        {190, 147, 43, 0.13},
        {250, 227, 173, 0.63},
        {189, 146, 45, 0.67},
        {132, 95, 24, 0.69},
        {151, 122, 55, 0.79},
        {250, 227, 183, 1}}},
      {"Brass",
       {{132, 87, 0, 0},
        {253, 166, 0, 0.14},
        {132, 87, 0, 0.28},
        {253, 166, 0, 0.42},
        {132, 87, 0, 0.58},
        {253, 166, 0, 0.72},
        {132, 87, 0, 0.87},
        {253, 166, 0, 1}}},
      {"Chrome",
       {{254, 254, 254, 0},
        {38, 38, 38, 0.16},
        {253, 253, 253, 0.18},
        {101, 101, 101, 0.42},
        {207, 207, 207, 0.54},
        {203, 203, 203, 0.66},
        {37, 37, 37, 0.76},
        {253, 253, 253, 0.79},
        {129, 129, 129, 1}}},
      {"ChromeII",
       {{203, 203, 203, 0},
        {95, 95, 95, 0.13},
        {95, 95, 95, 0.21},
        {255, 255, 255, 0.61},
        {239, 239, 239, 0.63},
        {43, 43, 43, 0.69},
        {234, 234, 234, 1}}},
      {"Silver",
       {{255, 255, 255, 0},
        {126, 133, 151, 0.32},
        {228, 228, 228, 0.47},
        {126, 133, 150, 0.85},
        {228, 228, 228, 1}}},
      {"Sapphire",
       {{0, 1, 131, 0},
        {0, 70, 254, 0.14},
        {0, 1, 131, 0.28},
        {0, 70, 254, 0.42},
        {0, 1, 131, 0.56},
        {0, 70, 254, 0.7},
        {0, 1, 131, 0.84},
        {0, 70, 254, 1}}},
  };
  return presets;
}

}  // namespace

// Needs a list that is already sorted, since upper_bound searches by halves. A stop at a place
// that is taken goes behind the ones there: adding 0.5 to 0, 0.5, 1 puts it third, which makes a
// sharp edge from the earlier colour to the new one.
void TdtpColorStopList::AddStop(TColor32 color, double position) {
  insert(std::ranges::upper_bound(*this, position, {}, &TdtpColorStop::Position), {color, position});
}

// Blends the four channels separately, opacity included: from 100 to 200 with t = 0.25 gives 125.
// There is no clamping of t, so callers have to keep it between 0 and 1.
TColor32 InterpolateColor32(TColor32 a, TColor32 b, double t) {
  const auto mix = [t](int from, int to) { return static_cast<int>(Round((1 - t) * from + t * to)); };
  return TColor32::FromArgb(mix(a.Alpha(), b.Alpha()), mix(a.Red(), b.Red()), mix(a.Green(), b.Green()),
                            mix(a.Blue(), b.Blue()));
}

void BuildPaletteFromStops(const TdtpColorStopList& stops, TdtpGradientPalette& palette) {
  if (stops.size() < 2) return;
  // `upper` is the stop that ends the current section. Places only grow, so it moves forward only,
  // and one pass serves the whole palette.
  size_t upper = 1;
  for (size_t i = 0; i < palette.size(); ++i) {
    // Step is slightly more than 1/255 in single precision, so the last place lands just above 1.
    // The bound on `upper` in the loop below keeps it from running past the last stop there.
    const double place = static_cast<double>(i) * Step;
    while (place > stops[upper].Position && upper + 1 < stops.size()) ++upper;
    // With stops at 0, 0.5 and 1, entry 51 lies at about 0.2 in the first section, and its share
    // is 0.2 / 0.5 = 0.4.
    const TdtpColorStop &from = stops[upper - 1], &to = stops[upper];
    const double length = to.Position - from.Position;
    // Two stops at one place, or stops that a document stores out of order, give a length of 0 or
    // less; dividing by 1 instead keeps the share finite.
    const double share = (place - from.Position) / (length > 0 ? length : 1);
    // Places before the first stop or beyond the last give shares outside 0 to 1; the clamp paints
    // them in the colour of that end.
    palette[i] = InterpolateColor32(from.Color, to.Color, std::clamp(share, 0.0, 1.0));
  }
}

// Mixes the channels by straight ramps between bands, dims both ends, then applies a power of 0.8.
// At 465 nm blue is 1 and green is 25 / 50 = 0.5, which gives 255 for blue and 255 * 0.5^0.8 = 146
// for green. Anything outside 380 to 780 is opaque black.
TColor32 WavelengthToRGB(double wavelength) {
  // Bands are chosen by the whole number and ramps use the exact value. So 644.5 still belongs to
  // the band that ends at 644, rather than falling between it and the one that starts at 645.
  const double w = wavelength, whole = std::trunc(w);
  double red = 0, green = 0, blue = 0, intensity = 0;
  if (whole >= 380 && whole < 440)
    red = (440 - w) / 60, blue = 1;
  else if (whole >= 440 && whole < 490)
    green = (w - 440) / 50, blue = 1;
  else if (whole >= 490 && whole < 510)
    green = 1, blue = (510 - w) / 20;
  else if (whole >= 510 && whole < 580)
    red = (w - 510) / 70, green = 1;
  else if (whole >= 580 && whole <= 644)
    red = 1, green = (645 - w) / 65;
  else if (whole >= 645 && whole <= 780)
    red = 1;
  // The eye sees little at both ends.
  if (whole >= 380 && whole < 420)
    intensity = 0.3 + 0.7 * (w - 380) / 40;
  else if (whole >= 420 && whole <= 700)
    intensity = 1;
  else if (whole > 700 && whole <= 780)
    intensity = 0.3 + 0.7 * (780 - w) / 80;
  // The intensity scales the share before the power is taken: 400 nm has an intensity of 0.3 + 0.7
  // * 20 / 40 = 0.65.
  const auto channel = [&](double share) {
    return share > 0 ? static_cast<int>(Round(255 * std::pow(share * intensity, 0.8))) : 0;
  };
  return TColor32::FromArgb(255, channel(red), channel(green), channel(blue));
}

// Keeps the order of Presets(), so an index into the names is also the preset number.
const QStringList& GradientPresetNames() {
  static const QStringList names = [] {
    QStringList all;
    for (const TPreset& preset : Presets()) all += preset.Name;
    return all;
  }();
  return names;
}

// AddStop sorts while it copies, so the list is in order even if a table entry isn't.
TdtpColorStopList GradientPresetStops(int preset) {
  TdtpColorStopList stops;
  if (preset >= 0 && preset < GradientPresetNames().size())
    for (const auto& [red, green, blue, position] : Presets()[static_cast<size_t>(preset)].Stops)
      stops.AddStop(TColor32::FromArgb(255, red, green, blue), position);
  return stops;
}
