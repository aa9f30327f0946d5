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
  int Place = 0;  ///< among the photos as they were imported

  /// Photos of one time, as messengers give them to a whole album, keep the order of the import.
  bool IsBefore(const TImageData& other) const {
    return RecordingDate < other.RecordingDate ||
           (RecordingDate == other.RecordingDate && Place < other.Place);
  }
  bool HasLocationInformation() const { return Location.Longitude != 0 || Location.Latitude != 0; }
  bool HasSameFilename(const TImageData& other) const { return Filename == other.Filename; }
};

using TImageDataList = std::vector<TImageData>;
