#include "document/drawn/RegisterDrawnShapes.h"
#include "document/drawn/dtpEffectClasses.h"
#include "document/drawn/dtpGroupShape.h"
#include "document/storage/dtpDefaults.h"
#include "support/TestShapeHost.h"

#include <gtest/gtest.h>

namespace {

QStringList painted;

/// Notes when it paints; the name decides its turn.
template <int Number>
class TNoting : public TdtpEffect {
 public:
  QString ClassName() const override { return Names[Number]; }
  void PaintEffect(TBitmap32& image, const TDeviceContext&) override {
    const TBitmap32* source = GetSourceDIB(image);
    painted += QString("%1 reads %2").arg(EffectName()).arg(source ? source->Pixel(0, 0).Red() : -1);
    image.SetPixel(0, 0, {0xFF000000U | static_cast<quint32>(image.Pixel(0, 0).Red() + 1) << 16});
  }
  static constexpr const char* Names[] = {"TdtpShadowEffect", "TdtpSepiaEffect", "TdtpStarsEffect"};
};
using TShadow = TNoting<0>;
using TSepia = TNoting<1>;
using TStars = TNoting<2>;

class EffectShape : public testing::Test {
 protected:
  void SetUp() override {
    RegisterDrawnShapes();
    RegisterEffectClass<TShadow>(TShadow::Names[0]);
    RegisterEffectClass<TSepia>(TSepia::Names[1]);
    painted.clear();
    Shape.SetDocBounds(0, 0, 20, 20);
  }
  TTestShapeHost Host;
  TdtpEffectShape& Shape = Host.Add<TdtpEffectShape>();
};

TEST_F(EffectShape, ColoursArePaintedBeforeShadowsAndTheListStaysAsItIs) {
  Shape.EffectAddClass<TStars>().SetSource(1);
  Shape.EffectAddClass<TShadow>().SetSource(TdtpEffect::SourceOriginal);
  Shape.EffectAddClass<TSepia>();
  Shape.EffectAddClass<TSepia>(false);
  PaintPage(Host.Page, 20, 20, 1);
  EXPECT_EQ(QStringList({"Sepia reads 255", "Shadow reads 255", "Stars reads 1"}), painted)
      << "the shadow reads the picture before the sepia, the stars that after the shadow";
  EXPECT_EQ("Stars", Shape.GetEffects(0)->EffectName());
}

TEST_F(EffectShape, UndoBringsBackADeletedEffectAtItsPlace) {
  Shape.EffectAddClass<TSepia>();
  Shape.EffectAddClass<TShadow>().SetTag(42);
  Shape.EffectAddClass<TSepia>();
  Host.UndoOn = true;
  Shape.GetEffects(1)->SetEnabled(true);
  EXPECT_TRUE(Host.Undos.empty()) << "nothing has changed";
  Shape.GetEffects(1)->SetEnabled(false);
  Shape.EffectDelete(1);
  ASSERT_EQ(2, Shape.GetEffectCount());
  ASSERT_TRUE(Host.Undo());
  ASSERT_EQ(3, Shape.GetEffectCount());
  EXPECT_EQ("Shadow", Shape.GetEffects(1)->EffectName());
  EXPECT_EQ(42, Shape.GetEffects(1)->Tag());
  EXPECT_FALSE(Shape.GetEffects(1)->Enabled());
  ASSERT_TRUE(Host.Undo());
  EXPECT_TRUE(Shape.GetEffects(1)->Enabled());
}

TEST_F(EffectShape, LoadingRecordsNothingAndKeepsUnknownEffects) {
  const auto document = TXmlDocument::FromBytes(
      "<shape><Effect "
      "Index='1'><ClassName>TdtpSnowEffect</ClassName><Enabled>true</Enabled><Flakes>7</Flakes></Effect>"
      "<Effect Index='2'><ClassName>TdtpSepiaEffect</ClassName></Effect></shape>");
  Host.UndoOn = true;
  Shape.LoadFromXml(document->Root());
  EXPECT_TRUE(Host.Undos.empty());
  ASSERT_EQ(2, Shape.GetEffectCount());
  EXPECT_TRUE(Shape.EffectByClass<TSepia>());
  EXPECT_FALSE(Shape.GetEffects(1)->Enabled()) << "as a missing element says";
  const auto saved = CreateXmlForDtp("shape");
  Shape.SaveToXml(saved->Root());
  EXPECT_EQ("7", saved->Root().Find("Effect").Find("Flakes").Text());
  EXPECT_EQ("TdtpSnowEffect", saved->Root().Find("Effect").Find("ClassName").Text());
}

TEST_F(EffectShape, GroupingKeepsOrderAndPlace) {
  Host.Page.ShapeClear();
  for (int i = 0; i < 5; ++i) {
    auto& shape = Host.Add<TdtpEffectShape>();
    shape.SetTag(i);
    shape.SetDocBounds(20.0F * i, 10, 15, 15);
    shape.SetSelected(i % 2 == 0);
  }
  auto& group = Host.Add<TdtpGroupShape>();
  group.Group();
  ASSERT_EQ(3, group.GetShapeCount());
  for (int i = 0; i < 3; ++i) {
    EXPECT_EQ(2 * i, group.GetShapes(i)->Tag());
    EXPECT_FLOAT_EQ(40.0F * i, group.GetShapes(i)->ShapeToDoc({0, 0}).x());
  }
  group.DocRotate(180);
  group.Ungroup();
  EXPECT_EQ(0, group.GetShapeCount());
  ASSERT_EQ(6, Host.Page.GetShapeCount());
  const TdtpShape* first = Host.Page.GetShapes(3);
  EXPECT_EQ(0, first->Tag());
  EXPECT_NEAR(80, first->Left(), 1e-3) << "turned with the group, it now lies at the other end";
  EXPECT_FLOAT_EQ(180, first->DocAngle());
  EXPECT_TRUE(first->Selected());
}

}  // namespace
