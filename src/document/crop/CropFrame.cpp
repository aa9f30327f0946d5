/*
 * Calculates crop frames in photo pixels, without any drawing. A pull is turned into one factor
 * for both sides, which keeps the proportions, then limited by the least size and by the photo,
 * and the result is finally pushed back inside the photo.
 */
#include "document/crop/CropFrame.h"

#include <algorithm>
#include <cmath>

namespace {

QRectF Inside(QRectF frame, QSizeF photo) {
  // The lower bound is applied last, so a frame wider than the photo starts at 0.
  frame.moveLeft(std::max(std::min(frame.left(), photo.width() - frame.width()), 0.0));
  frame.moveTop(std::max(std::min(frame.top(), photo.height() - frame.height()), 0.0));
  return frame;
}

}  // namespace

QRectF PulledCropFrame(const QRectF& old, Qt::Edges edges, QPointF way, QSizeF photo, QSizeF least) {
  if (edges == AllEdges) return Inside(old.translated(way), photo);
  const auto growth = [&](double size, double way, Qt::Edge before, Qt::Edge behind) {
    // Pulling the right edge of a frame 200 wide by 50 gives 1.25, and so does pulling the left
    // edge by -50. A direction without a pulled edge gives 1.
    return 1 + (edges & behind ? way : edges & before ? -way : 0) / size;
  };
  const double across = growth(old.width(), way.x(), Qt::LeftEdge, Qt::RightEdge);
  const double down = growth(old.height(), way.y(), Qt::TopEdge, Qt::BottomEdge);
  // Growth in either direction wins; otherwise the stronger shrinking counts.
  const double wanted = across > 1 || down > 1 ? std::max(across, down) : std::min(across, down);
  const double smallest = std::max(least.width() / old.width(), least.height() / old.height());
  const double largest = std::min(photo.width() / old.width(), photo.height() / old.height());
  // A photo that is too small may still be shown as a whole.
  QRectF frame(old.topLeft(), old.size() * std::min(std::max(wanted, smallest), largest));
  // The frame grew from its top left corner, so the side opposite the pulled one is put back in
  // its place.
  if (edges & Qt::LeftEdge) frame.moveRight(old.right());
  if (edges & Qt::TopEdge) frame.moveBottom(old.bottom());
  return Inside(frame, photo);
}

bool IsCropFramePoor(QSizeF size, QSizeF least) {
  constexpr double reserve = 1.05;
  return least.width() * reserve >= std::ceil(size.width()) ||
         least.height() * reserve >= std::ceil(size.height());
}
