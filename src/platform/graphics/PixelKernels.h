#pragma once

#include "platform/graphics/Color.h"

#include <vector>

/// What each pixel of a stretched row (or each stretched row) is made of: an even number of neighbours from
/// the first one on, in shares of 1/16384. In a row the first one is even too.
struct TStretchShares {
  int Each = 0;
  std::vector<int> First;
  std::vector<qint16> Shares;  // Each for every pixel
};

/// The inner loops of the raster core, in two forms that give the same pixels: plain ones for every
/// processor, and ones that handle several pixels at once. Callers use FastKernels; a test compares both.
///
/// While a picture is stretched, channels are numbers of 1/64 step in 16 bits, colours multiplied by their
/// alpha. Source rows stand in pairs of neighbours, channel by channel: blue 0, blue 1, green 0, green 1, ...
struct TPixelKernels {
  /// Colours mix by alpha; the ground keeps its own alpha.
  void (*Blend)(const quint32* source, quint32* ground, int count, int masterAlpha);
  /// Blends with a ground that has alpha: both alphas unite.
  void (*Merge)(const quint32* source, quint32* ground, int count, int masterAlpha);
  /// One colour merges with the ground as far as each pixel is covered.
  void (*Cover)(TColor32 color, const uchar* coverage, quint32* ground, int count);

  /// A row as whole pairs, the last pixel 0 when the count is odd. OpaqueToPairs is for rows without alpha
  /// and tells whether this was one.
  bool (*OpaqueToPairs)(const quint32* source, qint16* pairs, int count);
  void (*AnyToPairs)(const quint32* source, qint16* pairs, int count);
  void (*StretchRow)(const qint16* pairs, const TStretchShares& columns, qint16* result);
  /// Adds up an even number of rows. All of them have room for an even number of pixels.
  void (*WeighRows)(const qint16* const* rows, const qint16* shares, int rowCount, qint16* result,
                    int pixels);
  /// Back to colours; what is wholly transparent becomes 0.
  void (*FinishOpaque)(const qint16* source, quint32* target, int pixels);
  void (*FinishAny)(const qint16* source, quint32* target, int pixels);
  /// Adds the four channels of each pixel to its four sums.
  void (*AddToSums)(const quint32* source, quint32* sums, int pixels);
};

extern const TPixelKernels PlainKernels;
extern const TPixelKernels FastKernels;
