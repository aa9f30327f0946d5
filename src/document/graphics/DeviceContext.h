#pragma once

#include "platform/graphics/Bitmap32.h"

enum class TDeviceType { dtScreen, dtPrinter, dtTransparent };

/// What a page is painted for; handed through every painting call.
struct TDeviceContext {
  /// Only the screen shows warnings, placeholders and the like.
  TDeviceType DeviceType = TDeviceType::dtScreen;
  /// Caches are cleared with it, and reads beyond their edge give it.
  TColor32 Background;
  /// Pixels per millimetre of the target, and those at which caches are built.
  float ActualDpm = 0, CacheDpm = 0;
  TStretchFilter Quality = TStretchFilter::Lanczos;
  bool DropCacheAfterRender = false;
  bool ForceResolution = false;
};
