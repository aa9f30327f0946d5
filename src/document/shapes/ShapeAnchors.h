#pragma once

#include "document/graphics/dtpGraphics.h"

#include <QFlags>

/// How a child follows the size of a grouped parent.
enum TShapeAnchorKind {
  saDefault = 1 << 0,  ///< keeps its place in proportion, its size too where the parent may be resized
  saPosXProp = 1 << 1,
  saPosYProp = 1 << 2,
  saSizeXProp = 1 << 3,
  saSizeYProp = 1 << 4,
  saLeftLock = 1 << 5,
  saTopLock = 1 << 6,
  saRightLock = 1 << 7,
  saBottomLock = 1 << 8
};
Q_DECLARE_FLAGS(TShapeAnchors, TShapeAnchorKind)
Q_DECLARE_OPERATORS_FOR_FLAGS(TShapeAnchors)

/// Sizes are kept as they are, not as the distance of two edges: rounding would make "unchanged" untrue.
struct TShapePlace {
  float Left, Top, Width, Height;
};

/// Where a child goes when its parent changes from one size to another.
TShapePlace AnchoredPlace(const TShapePlace& child, TShapeAnchors anchors, TFloatPoint oldSize,
                          TFloatPoint newSize, bool parentAllowsResize);
