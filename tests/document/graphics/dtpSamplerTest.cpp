#include "document/graphics/dtpSampler.h"

#include <gtest/gtest.h>

namespace {

TBitmap32 Map() {
  TBitmap32 map(20, 10, {0xFFFF0000});
  for (int y = 0; y < 10; ++y)
    for (int x = 10; x < 20; ++x) map.SetPixel(x, y, {0xFF0000FF});
  map.SetOuterColor({0x00FFFFFF});
  return map;
}

TBitmap32 Sampled(const TBitmap32& map, const TdtpGenericTransform& transform, int overSampling = 2) {
  TBitmap32 target(40, 40, {0xFF000000});
  TdtpMapSampler sampler(transform);
  sampler.SetOverSampling(overSampling);
  sampler.SampleRect(target, map, {0, 0, float(map.Width()), float(map.Height())});
  return target;
}

/// The same way as a straight one, but nobody may know.
class TBentTransform final : public TdtpGenericTransform {
 public:
  explicit TBentTransform(const TdtpTransform& transform) : FTransform(transform) {}
  std::unique_ptr<TdtpGenericTransform> Clone() const override {
    return std::make_unique<TBentTransform>(*this);
  }
  QPointF XFormP(QPointF point) const override { return FTransform.XFormP(point); }
  bool Invert() override { return FTransform.Invert(); }

 private:
  TdtpTransform FTransform;
};

TEST(dtpMapSampler, AMovedPictureStaysAsItIs) {
  TdtpTransform move;
  move.Translate(7, 5);
  for (const int overSampling : {1, 3}) {
    const TBitmap32 target = Sampled(Map(), move, overSampling);
    const bool exact = overSampling == 1;  // more places blur a sharp edge by part of a pixel
    EXPECT_EQ(target.Pixel(12, 9).Value, 0xFFFF0000u);
    EXPECT_EQ(target.Pixel(20, 9).Value, 0xFF0000FFu);
    EXPECT_EQ(target.Pixel(7, 5).Value == 0xFFFF0000, exact);
    EXPECT_EQ(target.Pixel(6, 5).Value, 0xFF000000u);
    EXPECT_EQ(target.Pixel(30, 20).Value, 0xFF000000u);
  }
}

TEST(dtpMapSampler, ATurnedPictureHasCleanEdges) {
  TdtpTransform turn;
  turn.Rotate(10, 5, 30);
  turn.Translate(10, 15);
  const TBitmap32 straight = Sampled(Map(), turn), bent = Sampled(Map(), TBentTransform(turn));
  EXPECT_EQ(straight.Pixel(15, 17).Value, 0xFFFF0000u);
  EXPECT_EQ(straight.Pixel(25, 23).Value, 0xFF0000FFu);
  int covered = 0;
  for (size_t i = 0; i < straight.Pixels().size(); ++i) {
    const TColor32 pixel{straight.Pixels()[i]};
    covered += pixel.Red() + pixel.Blue();
    EXPECT_LE(pixel.Green(), 1) << "white from outside must not shine through";
    EXPECT_NEAR(pixel.Red(), TColor32{bent.Pixels()[i]}.Red(), 2);
  }
  EXPECT_NEAR(covered / 255.0, 200, 4);
}

TEST(dtpMapSampler, HeedsMasterAlphaAndWhatCannotBeDrawn) {
  TBitmap32 map = Map();
  map.SetMasterAlpha(128);
  EXPECT_EQ(Sampled(map, TdtpTransform()).Pixel(5, 5).Value, 0xFF800000u);

  const TBitmap32 untouched(40, 40, {0xFF000000});
  TdtpTransform away, flat, huge;
  away.Translate(-25, 0);
  flat.Scale(0, 1);
  for (const TdtpTransform& transform : {away, flat})
    EXPECT_TRUE(std::ranges::equal(Sampled(map, transform).Pixels(), untouched.Pixels()));
  huge.Translate(-5, -5);
  huge.Scale(1e12, 1e12);
  EXPECT_EQ(Sampled(Map(), huge).Pixel(39, 39).Red(), 255);

  TdtpMapSampler sampler{TdtpTransform()};
  EXPECT_THROW(sampler.SetOverSampling(0), std::invalid_argument);
  EXPECT_THROW(sampler.SetOverSampling(7), std::invalid_argument);
}

}  // namespace
