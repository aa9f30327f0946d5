#pragma once

#include "document/graphics/dtpGraphics.h"
#include "document/graphics/dtpTransform.h"

/// Draws a bitmap through any transform, each pixel of the target averaged from several places of the
/// source. The finished picture of a turned shape comes onto its page this way.
class TdtpMapSampler {
 public:
  /// Bitmap pixels to target pixels.
  explicit TdtpMapSampler(const TdtpGenericTransform& transform);

  /// N × N places for each pixel, from 1 to 6; others raise an exception.
  void SetOverSampling(int value);

  /// Merges the part of the map onto the target, weighted by the map's master alpha; beyond the map's edge
  /// stands its outer colour. Nothing is drawn through a transform that has no way back.
  void SampleRect(TBitmap32& target, const TBitmap32& map, const TFloatRect& part) const;

 private:
  std::unique_ptr<TdtpGenericTransform> FTransform, FInverse;
  int FOverSampling = 2;
};
