/*
 * Stores a crop as four integers, each named by the prefix and its side, such as CropRectLeft.
 */
#include "document/photos/dtpStoredCrop.h"

#include "document/storage/dtpDefaults.h"

#include <algorithm>

TCropRect ReadCropRect(TXmlNode shape, const QString& name) {
  const auto edge = [&](const char* side) {
    // Edges within a million of zero differ by at most 2,000,000, which an int holds.
    return std::clamp(ReadInteger(shape, name + side), -1'000'000, 1'000'000);
  };
  return {edge("Left"), edge("Top"), edge("Right"), edge("Bottom")};
}

void WriteCropRect(TXmlNode shape, const TCropRect& crop, const QString& name) {
  WriteInteger(shape, name + "Left", crop.Left);
  WriteInteger(shape, name + "Top", crop.Top);
  WriteInteger(shape, name + "Right", crop.Right);
  WriteInteger(shape, name + "Bottom", crop.Bottom);
}
