#pragma once

#include "platform/text/DateTime.h"

#include <QString>

#include <vector>

/// Degrees.
struct TGpsPoint {
  double Longitude = 0, Latitude = 0;
};

/// When and where a photo was taken; 0 for what is not known.
struct TImageData {
  QString Filename;  ///< of the project's copy
  TDateTime RecordingDate = 0;
  TGpsPoint Location = {};

  bool HasLocationInformation() const { return Location.Longitude != 0 || Location.Latitude != 0; }
  bool HasSameFilename(const TImageData& other) const { return Filename == other.Filename; }
};

using TImageDataList = std::vector<TImageData>;
