#include "document/graphics/dtpTransform.h"

#include <cmath>
#include <numbers>

void TdtpGenericTransform::XFormPoints(std::span<QPointF> points) const {
  for (QPointF& point : points) point = XFormP(point);
}

void TdtpTransform::Append(const TdtpMatrix& step) {
  const auto [a, b, c, d, e, f] = FMatrix;
  FMatrix = {step.A * a + step.C * b, step.B * a + step.D * b,          step.A * c + step.C * d,
             step.B * c + step.D * d, step.A * e + step.C * f + step.E, step.B * e + step.D * f + step.F};
}

void TdtpTransform::Translate(double tx, double ty) { Append({.E = tx, .F = ty}); }

void TdtpTransform::Scale(double sx, double sy) { Append({.A = sx, .D = sy}); }

void TdtpTransform::Rotate(double cx, double cy, double degrees) {
  const double angle = degrees * std::numbers::pi / 180;
  const double sine = std::sin(angle), cosine = std::cos(angle);
  Translate(-cx, -cy);
  Append({.A = cosine, .B = sine, .C = -sine, .D = cosine});
  Translate(cx, cy);
}

std::unique_ptr<TdtpGenericTransform> TdtpTransform::Clone() const {
  return std::make_unique<TdtpTransform>(*this);
}

QPointF TdtpTransform::XFormP(QPointF point) const {
  const auto& [a, b, c, d, e, f] = FMatrix;
  return {point.x() * a + point.y() * c + e, point.x() * b + point.y() * d + f};
}

bool TdtpTransform::Invert() {
  const auto [a, b, c, d, e, f] = FMatrix;
  const double area = a * d - b * c;
  if (area == 0 || !std::isfinite(area)) return false;
  FMatrix = {d / area, -b / area, -c / area, a / area, (c * f - d * e) / area, (b * e - a * f) / area};
  return true;
}
