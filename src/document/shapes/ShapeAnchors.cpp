/*
 * Works out where a child goes when its parent is resized, each axis by itself. AnchoredPlace
 * turns the anchors into a rule per axis and Follow applies it. Proportion goes before locks, and
 * with neither the place and size stay.
 */
#include "document/shapes/ShapeAnchors.h"

#include <utility>

namespace {

struct TAxisRule {
  bool Prop, Size, LowLock, HighLock;
};

/// Place and size along one axis.
std::pair<float, float> Follow(float place, float size, float oldSize, float newSize, TAxisRule rule) {
  // No ratio exists for an old size of zero.
  if (oldSize == 0)
    return {rule.LowLock || rule.Prop ? 0 : place, rule.Size || rule.HighLock ? newSize : size};
  const float ratio = newSize / oldSize, scaled = rule.Size ? size * ratio : size;
  // What lies between the child's far edge and the parent's. If the parent grows from 100 to 200,
  // a child at 10 with size 30 has a gap of 60: both locks stretch it to 130, the high lock alone
  // moves it to 110.
  const float gap = oldSize - place - size;
  // The middle is scaled, not the edge: that child, its size kept, lands at 25 × 2 − 15 = 35.
  if (rule.Prop) return {(place + size / 2) * ratio - scaled / 2, scaled};
  if (rule.LowLock && rule.HighLock) return {place, newSize - gap - place};
  if (rule.LowLock) return {place, scaled};
  if (rule.HighLock) return {newSize - gap - scaled, scaled};
  return {place, size};
}

}  // namespace

TShapePlace AnchoredPlace(const TShapePlace& child, TShapeAnchors anchors, TFloatPoint oldSize,
                          TFloatPoint newSize, bool parentAllowsResize) {
  const auto rule = [&](TShapeAnchorKind prop, TShapeAnchorKind size, TShapeAnchorKind low,
                        TShapeAnchorKind high) {
    if (anchors & saDefault) return TAxisRule{true, parentAllowsResize, false, false};
    return TAxisRule{bool(anchors & prop), bool(anchors & size), bool(anchors & low), bool(anchors & high)};
  };
  const auto [left, width] = Follow(child.Left, child.Width, oldSize.X, newSize.X,
                                    rule(saPosXProp, saSizeXProp, saLeftLock, saRightLock));
  const auto [top, height] = Follow(child.Top, child.Height, oldSize.Y, newSize.Y,
                                    rule(saPosYProp, saSizeYProp, saTopLock, saBottomLock));
  return {left, top, width, height};
}
