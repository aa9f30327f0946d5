#include "document/graphics/dtpTransform.h"

#include <gtest/gtest.h>

namespace {

void ExpectNear(QPointF expected, QPointF actual) {
  EXPECT_NEAR(expected.x(), actual.x(), 1e-9);
  EXPECT_NEAR(expected.y(), actual.y(), 1e-9);
}

TEST(dtpTransform, StepsApplyInTheirOrderAndTheInverseLeadsBack) {
  const struct {
    const char* name;
    void (*build)(TdtpTransform&);
    QPointF from, to;
  } cases[] = {
      {"no step", [](TdtpTransform&) {}, {3, 4}, {3, 4}},
      {"move, then scale", [](TdtpTransform& t) { t.Translate(10, 0), t.Scale(2, 2); }, {1, 1}, {22, 2}},
      {"scale, then move", [](TdtpTransform& t) { t.Scale(2, 2), t.Translate(10, 0); }, {1, 1}, {12, 2}},
      {"quarter turn, clockwise", [](TdtpTransform& t) { t.Rotate(0, 0, 90); }, {1, 0}, {0, 1}},
      {"half turn about a centre", [](TdtpTransform& t) { t.Rotate(5, 5, 180); }, {6, 5}, {4, 5}},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.name);
    TdtpTransform transform;
    c.build(transform);
    ExpectNear(c.to, transform.XFormP(c.from));
    ASSERT_TRUE(transform.Invert());
    ExpectNear(c.from, transform.XFormP(c.to));
  }
}

TEST(dtpTransform, AShapeWithoutWidthHasNoWayBack) {
  TdtpTransform flat;
  flat.Scale(0, 1);
  EXPECT_FALSE(flat.Invert());
  ExpectNear({0, 7}, flat.XFormP({3, 7}));
}

}  // namespace
