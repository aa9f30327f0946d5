#pragma once

#include "catalogue/types/LayoutType.h"
#include "foundation/core/Types.h"

#include <QList>

/// How the automatic layout is to work on one kind of page of an article. Lengths are tenths of a millimetre.
struct TDefVeririZadudeConfig {
  QList<TLayoutType> LayoutTypes;  ///< one suggestion for each
  QList<int> AllowedColumnCount;   ///< one of them is picked at random
  int ColumnGap = 0, RowGap = 0;
  TMargins MarginsLayout;    ///< of the area on the page; a side that is not 0 replaces the page's own
  TMargins Margins;          ///< inside that area
  TMargins MarginsRotated;   ///< instead of Margins for a rotated page
  double RotationAngle = 0;  ///< degrees
  int MaxBoxCount = 0;
  int SplitPercent = 0;      ///< per mille of a double page that belong to its left page
  int IntersectPercent = 0;  ///< per mille of a box that must be visible; 0 asks for nothing
};
