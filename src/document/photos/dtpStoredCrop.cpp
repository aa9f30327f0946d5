#include "document/photos/dtpStoredCrop.h"

#include "document/storage/dtpDefaults.h"

#include <algorithm>

TCropRect ReadCropRect(TXmlNode shape) {
  const auto edge = [shape](const char* name) {
    return std::clamp(ReadInteger(shape, name), -1'000'000, 1'000'000);
  };
  return {edge("CropRectLeft"), edge("CropRectTop"), edge("CropRectRight"), edge("CropRectBottom")};
}

void WriteCropRect(TXmlNode shape, const TCropRect& crop) {
  WriteInteger(shape, "CropRectLeft", crop.Left);
  WriteInteger(shape, "CropRectTop", crop.Top);
  WriteInteger(shape, "CropRectRight", crop.Right);
  WriteInteger(shape, "CropRectBottom", crop.Bottom);
}
