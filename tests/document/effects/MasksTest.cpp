/*
 * Tests masks from the byte arithmetic up to whole shapes. MaskCombine and UnifyPolygon are
 * checked on bare values first. Then a table of masks is put on a white square, and Opacity
 * exports that square and reads its alpha at three places. The last test carries mask and texture
 * pictures from one document into another and through an undo.
 */
#include "WhiteSquare.h"
#include "document/drawn/dtpEffectShape.h"
#include "document/effects/RegisterEffects.h"
#include "document/effects/dtpMaskEffects.h"
#include "document/effects/dtpMasks.h"
#include "document/effects/dtpTextureEffects.h"
#include "platform/graphics/Draw.h"
#include "support/TestShapeHost.h"

#include <gtest/gtest.h>

namespace {

using enum TdtpMaskOperation;

TEST(MaskCombine, FollowsItsOperation) {
  // Products are divided by 255 and rounded: 128 * 128 / 255 gives 64. Exclusion is A + B minus
  // that product: 256 - 64 = 192. Subtraction takes B from A, and replacing returns B.
  const struct {
    const char* Name;
    TdtpMaskOperation Operation;
    int A, B, Result;
  } cases[] = {
      {"multiply", moMultiply, 128, 128, 64},
      {"multiply by all", moMultiply, 255, 77, 77},
      {"add", moAdd, 100, 100, 200},
      {"add up to the limit", moAdd, 200, 100, 255},
      {"subtract", moSubstract, 100, 30, 70},
      {"subtract down to the limit", moSubstract, 30, 100, 0},
      {"replace", moReplace, 30, 100, 100},
      {"max", moMax, 30, 100, 100},
      {"min", moMin, 30, 100, 30},
      {"difference", moDifference, 30, 100, 70},
      {"exclusion", moExclusion, 128, 128, 192},
      {"exclusion with nothing", moExclusion, 0, 50, 50},
      {"exclusion with all", moExclusion, 255, 50, 255},
  };
  for (const auto& c : cases) {
    TByteMap result(1, 1, static_cast<uchar>(c.A));
    // The result is also the first input, so combining has to work in place.
    MaskCombine(result, TByteMap(1, 1, static_cast<uchar>(c.B)), result, c.Operation);
    EXPECT_EQ(c.Result, result.Bytes[0]) << c.Name;
  }
  TByteMap result;
  // Both maps hold six bytes; it is the differing width and height that must be refused.
  EXPECT_THROW(MaskCombine(TByteMap(2, 3), TByteMap(3, 2), result, moAdd), std::runtime_error);
}

TEST(UnifyPolygon, FillsTheUnitSquare) {
  // The extent is taken over the lines together: x runs from 2 to 6 and y from 10 to 30, so (4,
  // 20) lands at (0.5, 0.5) and the lone point of the second line at (1, 1).
  TPolygon polygon{{{2, 10}, {4, 20}}, {{6, 30}}};
  UnifyPolygon(polygon);
  EXPECT_EQ((TPolygon{{{0, 0}, {0.5, 0.5}}, {{1, 1}}}), polygon);
  // One point has no extent to divide by and goes to the origin.
  TPolygon point{{{3, 4}}};
  UnifyPolygon(point);
  EXPECT_EQ((TPolygon{{{0, 0}}}), point);
}

/// The opacity of a square under a mask: in its corner, at the middle of its top edge, and in its middle.
QString Opacity(TdtpMaskEffect& effect) {
  const TBitmap32 picture =
      effect.Parent()->ExportToBitmap(100, 100, TStretchFilter::Linear, TDeviceType::dtPrinter);
  // The places lie a pixel or two inside the edge, where an ellipse over the whole square leaves
  // the corner at 0 and the middle of the top edge at 255.
  return QString("%1 %2 %3")
      .arg(picture.Pixel(1, 1).Alpha())
      .arg(picture.Pixel(50, 2).Alpha())
      .arg(picture.Pixel(50, 50).Alpha());
}

/// White on its left side, and transparent there, which makes no difference.
TBitmap32 LeftSide() {
  TBitmap32 picture(10, 10, {0xFF000000});
  // Three of ten columns are white, so on the exported square the corner falls into the white part
  // and both places at x = 50 into the black.
  FillRectangle(picture, {0, 0, 3, 10}, {0x00FFFFFF});
  return picture;
}

TEST(MaskEffect, ShowsWhatTheMasksShow) {
  using TPrepare = void (*)(TdtpMaskEffect&);
  // Opacity lists the alpha in the corner, at the top and in the middle. For two masks the full
  // ellipse gives 0 255 255; subtracting a smaller one that covers the middle but not the top
  // leaves 0 255 0. Turning the picture by frRotate270 brings its white left side to the top,
  // hence 255 255 0. A bitmap mask without a picture hides nothing.
  const struct {
    const char* Name;
    TPrepare Prepare;
    QString Opacity;
  } cases[] = {
      {"no mask", [](auto&) {}, "255 255 255"},
      {"ellipse", [](auto& e) { e.template MaskAddClass<TdtpPolygonMask>(); }, "0 255 255"},
      {"ellipse, the other way",
       [](auto& e) { e.template MaskAddClass<TdtpPolygonMask>().SetFlipAlphaChannel(true); }, "255 0 0"},
      {"switched off", [](auto& e) { e.template MaskAddClass<TdtpPolygonMask>().SetEnabled(false); },
       "255 255 255"},
      {"a part",
       [](auto& e) { e.template MaskAddClass<TdtpPolygonMask>().SetBounds(0.25F, 0.25F, 0.5F, 0.5F); },
       "0 0 255"},
      {"drawn by program",
       [](auto& e) {
         auto& mask = e.template MaskAddClass<TdtpPolygonMask>();
         mask.SetStyle(TdtpPolygonMaskStyle::psUser);
         for (const QPointF p : {QPointF(0, 0), QPointF(1, 0), QPointF(1, 0.25), QPointF(0, 0.25)})
           mask.Add(p.x(), p.y());
       },
       "255 255 0"},
      {"picture", [](auto& e) { e.template MaskAddClass<TdtpBitmapMask>().Image().SetBitmap(LeftSide()); },
       "255 0 0"},
      {"picture turned by a quarter",
       [](auto& e) {
         auto& mask = e.template MaskAddClass<TdtpBitmapMask>();
         mask.Image().SetBitmap(LeftSide());
         mask.SetRotation(TdtpRotationType::frRotate270);
       },
       "255 255 0"},
      {"picture on a part, white around",
       [](auto& e) {
         auto& mask = e.template MaskAddClass<TdtpBitmapMask>();
         mask.Image().SetBitmap(TBitmap32(4, 4, {0xFF000000}));
         mask.SetBounds(0.25F, 0.25F, 0.5F, 0.5F);
         mask.SetOutsideIsTransparent(true);
       },
       "255 255 0"},
      {"the picture is missing", [](auto& e) { e.template MaskAddClass<TdtpBitmapMask>(); }, "255 255 255"},
      {"two masks",
       [](auto& e) {
         e.template MaskAddClass<TdtpPolygonMask>();
         auto& second = e.template MaskAddClass<TdtpPolygonMask>();
         second.SetBounds(0.25F, 0.25F, 0.5F, 0.5F);
         second.SetOperation(moSubstract);
       },
       "0 255 0"},
  };
  for (const auto& c : cases) {
    // A new square for each case, so masks do not pile up.
    TWhiteSquare square;
    square.SetDocBounds(0, 0, 50, 50);
    auto& effect = square.EffectAddClass<TdtpMaskEffect>();
    c.Prepare(effect);
    EXPECT_EQ(c.Opacity, Opacity(effect)) << c.Name;
  }
}

TEST(MaskEffect, PicturesFollowTheirShapeIntoADocument) {
  RegisterEffects();
  TTestShapeHost host;
  auto& first = host.Add<TWhiteSquare>();
  first.SetDocBounds(0, 0, 50, 50);
  // The mask effect is added before the texture and so has index 0; the deletion of effect 1 below
  // depends on this order.
  auto& image = first.EffectAddClass<TdtpMaskEffect>().MaskAddClass<TdtpBitmapMask>().Image();
  image.SetStorage(rsArchive);
  image.LoadFromBitmap(TBitmap32(4, 4, {0xFF000000}), ".png");
  auto& texture = first.EffectAddClass<TdtpTextureEffect>(false).Texture();
  texture.SetStorage(rsArchive);
  texture.LoadFromBitmap(TBitmap32(4, 4, {0xFF00FF00}), ".png");
  const QByteArray stored = first.AsBinaryString();
  // Both pictures use archive storage, so the shape has to name two streams, one through its mask
  // and one through its texture.
  QStringList streams;
  first.AddArchiveResourceNames(streams);
  EXPECT_EQ(2, streams.size());

  auto copy = std::make_unique<TWhiteSquare>();
  TTestShapeHost other;
  // The copy joins the page of the second host before it reads the stored data, so its pictures
  // are loaded as part of that document.
  auto& joined = other.Page.ShapeAddNew(std::move(copy));
  joined.SetAsBinaryString(stored);
  // The black picture hides the square completely. Had it been lost on the way, the mask would
  // have no effect and this would read 255 255 255.
  EXPECT_EQ("0 0 0", Opacity(*joined.EffectByClass<TdtpMaskEffect>()));
  const auto copied = joined.EffectByClass<TdtpTextureEffect>()->Texture().GetBitmap();
  ASSERT_TRUE(copied);
  EXPECT_EQ(0xFF00FF00, copied->Pixel(0, 0).Value);

  // Undo starts after loading, which leaves the deletion as the step to take back.
  other.UndoOn = true;
  joined.EffectDelete(1);
  EXPECT_EQ(nullptr, joined.EffectByClass<TdtpTextureEffect>());
  ASSERT_TRUE(other.Undo());
  const auto restored = joined.EffectByClass<TdtpTextureEffect>()->Texture().GetBitmap();
  ASSERT_TRUE(restored) << "undo brings the picture, too";
  EXPECT_EQ(0xFF00FF00, restored->Pixel(0, 0).Value);
}

}  // namespace
