#pragma once

#include "platform/images/ImageInfo.h"

#include <stop_token>

/// The right to hold a decoded photo in memory, as long as it lives. All threads together get about four
/// photos of 24 megapixels; the others wait here, and a larger photo waits until it is alone.
class TPixelClaim {
 public:
  /// Waits no longer once it is stopped. It is worth nothing then: look at the token.
  explicit TPixelClaim(const TImageFileInfo& photo, const std::stop_token& stop = {});
  /// Nothing for a JPEG, which is reduced while it is read.
  static TPixelClaim ForThumbnail(const TImageFileInfo& photo, const std::stop_token& stop = {});
  ~TPixelClaim();
  TPixelClaim(const TPixelClaim&) = delete;
  TPixelClaim& operator=(const TPixelClaim&) = delete;

 private:
  qint64 FPixels;
};
