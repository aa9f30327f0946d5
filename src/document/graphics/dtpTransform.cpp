/*
 * Calculates with flat transforms held as six numbers, where x becomes A·x + C·y + E and y becomes
 * B·x + D·y + F. Translate, Scale and Rotate each append one matrix, so the order of calls
 * matters.
 */
#include "document/graphics/dtpTransform.h"

#include <cmath>
#include <numbers>

void TdtpGenericTransform::XFormPoints(std::span<QPointF> points) const {
  for (QPointF& point : points) point = XFormP(point);
}

QPointF MatrixMulVector(const TdtpMatrix& matrix, QPointF point) {
  const auto& [a, b, c, d, e, f] = matrix;
  return {point.x() * a + point.y() * c + e, point.x() * b + point.y() * d + f};
}

// The result applies first and then second: a shift by 10 followed by a scale of 2 gives an E of
// 20.
TdtpMatrix MatrixMultiply(const TdtpMatrix& second, const TdtpMatrix& first) {
  const auto& [a, b, c, d, e, f] = first;
  return {second.A * a + second.C * b,
          second.B * a + second.D * b,
          second.A * c + second.C * d,
          second.B * c + second.D * d,
          second.A * e + second.C * f + second.E,
          second.B * e + second.D * f + second.F};
}

bool InvertMatrix(TdtpMatrix& matrix) {
  const auto [a, b, c, d, e, f] = matrix;
  // A zero determinant means the plane has collapsed into a line or point; the matrix then stays
  // as it was.
  const double area = a * d - b * c;
  if (area == 0 || !std::isfinite(area)) return false;
  matrix = {d / area, -b / area, -c / area, a / area, (c * f - d * e) / area, (b * e - a * f) / area};
  return true;
}

void TdtpTransform::Translate(double tx, double ty) { Append({.E = tx, .F = ty}); }

void TdtpTransform::Scale(double sx, double sy) { Append({.A = sx, .D = sy}); }

void TdtpTransform::Rotate(double cx, double cy, double degrees) {
  const double angle = degrees * std::numbers::pi / 180;
  const double sine = std::sin(angle), cosine = std::cos(angle);
  // The centre moves to the origin, because the matrix turns around that point, and back
  // afterwards.
  Translate(-cx, -cy);
  Append({.A = cosine, .B = sine, .C = -sine, .D = cosine});
  Translate(cx, cy);
}

std::unique_ptr<TdtpGenericTransform> TdtpTransform::Clone() const {
  return std::make_unique<TdtpTransform>(*this);
}
