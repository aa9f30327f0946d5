#pragma once

#include "operations/photolist/PhotoFacts.h"

/// The numbers stand in "Defaults.xml".
enum TSortBy : int { isoName = 0, isoSize = 1, isoType = 2, isoPictureDate = 12 };

struct TPhotoOrder {
  TSortBy Column = isoName;  ///< one that is not known counts as the name
  bool IsDescending = false;
  bool operator==(const TPhotoOrder&) const = default;
};

/// A photo as it is compared: nothing is read meanwhile.
struct TComparedPhoto {
  QString Caption, Type;
  TPhotoFacts Facts;
};

/// Negative when the first one comes first. The captions decide between photos that are equal in the column.
int ComparePhotos(TPhotoOrder order, const TComparedPhoto& first, const TComparedPhoto& second);
