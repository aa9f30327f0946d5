#pragma once

#include "foundation/core/LoggedObject.h"

/// A range of numbers; both ends belong to it.
struct TMinMaxConstraint {
  int Min = 0, Max = 0;
  bool Contains(int value) const { return Min <= value && value <= Max; }
  bool operator==(const TMinMaxConstraint&) const = default;
};

class TImagesPerPageCalculator : public TLoggedInterfacedObject {
  LOGGED_CLASS(TImagesPerPageCalculator)
 public:
  /// How many photos a page may hold on average in a book of so many double pages. Raises
  /// EInvalidParamException.
  TMinMaxConstraint GetConstraints(int imageCount, TMinMaxConstraint pageCountConstraint) const;
};
