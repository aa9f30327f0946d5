/*
 * Paints part of a bitmap through a transform by walking over the target's pixels and asking the
 * inverse which places of the map each one shows. The forward transform serves only to find the
 * target pixels worth visiting. Bands of rows may run side by side, so each band has its own
 * buffers and writes only its own rows.
 */
#include "document/graphics/dtpSampler.h"

#include "platform/graphics/Draw.h"
#include "platform/graphics/ParallelRows.h"
#include "platform/graphics/Sample.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace {

/// The pixels of the target that a part of the map can reach.
QRect ReachedPart(const TdtpGenericTransform& transform, const TFloatRect& part, const QRect& target) {
  QPointF corners[] = {QPointF(part.Left, part.Top), QPointF(part.Right, part.Top),
                       QPointF(part.Right, part.Bottom), QPointF(part.Left, part.Bottom)};
  transform.XFormPoints(corners);
  const auto [left, right] = std::minmax({corners[0].x(), corners[1].x(), corners[2].x(), corners[3].x()});
  const auto [top, bottom] = std::minmax({corners[0].y(), corners[1].y(), corners[2].y(), corners[3].y()});
  const auto pixel = [](double place, int length) {
    // Limiting comes before the conversion, because a double beyond the range of int has no
    // defined result. One pixel of room on either side keeps a part that lies wholly outside from
    // touching the target.
    return static_cast<int>(std::clamp(place, -1.0, length + 1.0));
  };
  const QPoint first(pixel(std::floor(left), target.width()), pixel(std::floor(top), target.height()));
  const QPoint last(pixel(std::ceil(right), target.width()), pixel(std::ceil(bottom), target.height()));
  return QRect(first, last) & target;
}

}  // namespace

TdtpMapSampler::TdtpMapSampler(const TdtpGenericTransform& transform)
    : FTransform(transform.Clone()), FInverse(transform.Clone()) {
  // A null inverse is the sign for SampleRect to draw nothing.
  if (!FInverse->Invert()) FInverse = nullptr;
}

void TdtpMapSampler::SetOverSampling(int value) {
  if (value < 1 || value > 6) throw std::invalid_argument("Illegal oversampling value");
  FOverSampling = value;
}

void TdtpMapSampler::SampleRect(TBitmap32& target, const TBitmap32& map, const TFloatRect& part) const {
  if (!FInverse) return;
  const QRect reached = ReachedPart(*FTransform, part, target.Bounds());
  if (reached.isEmpty()) return;
  std::vector<QPointF> places;  // within a target pixel, from its middle
  // Places lie evenly around the middle: 2 gives -0.25 and 0.25 in each direction, 1 gives just
  // the middle.
  for (int i = 0; i < FOverSampling; ++i)
    for (int j = 0; j < FOverSampling; ++j)
      places.emplace_back((i + 0.5) / FOverSampling - 0.5, (j + 0.5) / FOverSampling - 0.5);

  ParallelRows(reached.height(), reached.width() * std::ssize(places), [&](int first, int end) {
    std::vector<quint32> sampled(static_cast<size_t>(reached.width()));
    std::vector<QPointF> offsets(places.size());
    // The map's places for a run of target pixels that begins here.
    const auto sample = [&](QPointF middle, QPointF step, std::span<quint32> result) {
      // Offsets are kept relative to the start, so one set serves the whole run as it moves on by
      // the step.
      const QPointF start = FInverse->XFormP(middle);
      std::ranges::transform(places, offsets.begin(),
                             [&](QPointF place) { return FInverse->XFormP(middle + place) - start; });
      SampleLine(map, start, step, offsets, result);
    };
    for (int row = first; row < end; ++row) {
      const QPointF middle(reached.left() + 0.5, reached.top() + row + 0.5);
      // Under a linear inverse a step to the right is the same everywhere, so a row is a single
      // run. Otherwise step and offsets differ from pixel to pixel, and each pixel becomes a run
      // of its own.
      if (FInverse->IsLinear())
        sample(middle, FInverse->XFormP(middle + QPointF(1, 0)) - FInverse->XFormP(middle), sampled);
      else
        for (int x = 0; x < reached.width(); ++x)
          sample(middle + QPointF(x, 0), {}, std::span(sampled).subspan(static_cast<size_t>(x), 1));
      MergeLine(sampled.data(), target.Line(reached.top() + row) + reached.left(), reached.width(),
                map.MasterAlpha());
    }
  });
}
