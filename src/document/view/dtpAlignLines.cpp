#include "document/view/dtpAlignLines.h"

#include <cmath>

namespace {

bool IsAlignable(const TdtpShape& shape) {
  const QString name = shape.GetName();
  return name == "IMAGE" || name == "CLIPART" || name == "MEMO";
}

void MoveTo(TdtpShape& shape, float left, float top) {
  shape.SetDocPosition(left, top);
  shape.FAnchorPosition = {left, top};
  shape.FAnchored = true;
}

}  // namespace

float AlignReach(const TdtpDocument& document) { return 2 / document.ScreenDpm(); }

void SetAlignLine(TdtpDocument& document, TdtpShape& shape, bool isMoving) {
  TdtpPage* page = document.GetCurrentPage();
  if (!page || shape.DocAngle() != 0) return;
  const float reach = AlignReach(document);
  enum { Top, Bottom, Left, Right };
  std::optional<float> lines[4];
  // An edge of the shape against one of another; a later match moves it once more and replaces the line.
  const auto compare = [&](int line, float own, float other) {
    const float distance = other - own;
    if (isMoving ? std::abs(distance) > reach : std::abs(distance) >= reach / 4) return;
    lines[line] = other;
    if (!isMoving) return;
    const bool isUpright = line >= Left;
    MoveTo(shape, shape.DocLeft() + (isUpright ? distance : 0), shape.DocTop() + (isUpright ? 0 : distance));
  };
  for (int i = 0; i < page->GetShapeCount(); ++i) {
    const TdtpShape& other = *page->GetShapes(i);
    if (&other == &shape || other.Selected()) continue;  // they move along
    if (!other.Visible() || other.DocAngle() != 0 || !IsAlignable(other)) continue;
    compare(Top, shape.DocTop(), other.DocTop());
    compare(Top, shape.DocTop(), other.DocBottom());
    compare(Bottom, shape.DocBottom(), other.DocBottom());
    compare(Bottom, shape.DocBottom(), other.DocTop());
    compare(Left, shape.DocLeft(), other.DocLeft());
    compare(Left, shape.DocLeft(), other.DocRight());
    compare(Right, shape.DocRight(), other.DocRight());
    compare(Right, shape.DocRight(), other.DocLeft());
  }
  if (!IsAlignable(shape)) return;
  const float width = page->DocWidth(), height = page->DocHeight();
  for (int line = Top; line <= Right; ++line) {
    const float place = lines[line].value_or(0);
    const TFloatPoint begin = line < Left ? TFloatPoint{0, place} : TFloatPoint{place, 0},
                      end = line < Left ? TFloatPoint{width, place} : TFloatPoint{place, height};
    page->LineArray[static_cast<size_t>(line)] = {begin, end, lines[line].has_value()};
  }
}
