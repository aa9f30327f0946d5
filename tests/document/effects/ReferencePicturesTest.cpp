/*
 * Paints a page for each effect or combination of effects and compares it with a stored picture.
 * Each entry of Pictures has a function that fills a fresh host, mostly with a TPhoto and its
 * effects. The test then regenerates the page, paints it and looks up the expected picture by the
 * entry's name.
 */
#include "document/drawn/dtpOutlinedShapes.h"
#include "document/effects/dtpColorEffects.h"
#include "document/effects/dtpFrameEffects.h"
#include "document/effects/dtpMaskEffects.h"
#include "document/effects/dtpMasks.h"
#include "document/effects/dtpShadowEffects.h"
#include "document/effects/dtpTextureEffects.h"
#include "platform/graphics/Stretch.h"
#include "support/ReferencePicture.h"

namespace {

/// Stands for a photo on a page.
class TPhoto : public TdtpEffectShape {
 protected:
  void PaintDib(TBitmap32& target, const TDeviceContext& context) override {
    // The photo of 300 by 200 is stretched to the canvas whatever its proportions, in the quality
    // that the context asks for.
    const TBitmap32 photo = PhotoLike(300, 200);
    StretchBitmap(target, CanvasRect(), photo, photo.Bounds(), context.Quality);
  }
};

/// White in the middle, with a soft border.
TBitmap32 Spot() {
  TBitmap32 spot(100, 100);
  for (int y = 0; y < 100; ++y)
    for (int x = 0; x < 100; ++x) {
      // The grey falls by 11 per pixel of distance from the centre. Up to about 24 pixels the
      // value exceeds 255 and is cut to white; from about 47 it is below 0 and cut to black,
      // shortly before the edge at 49.5.
      const int grey = std::clamp(static_cast<int>(520 - std::hypot(x - 49.5, y - 49.5) * 11), 0, 255);
      spot.SetPixel(x, y, TColor32::FromArgb(255, grey, grey, grey));
    }
  return spot;
}

struct TPicture {
  const char* Name;
  void (*Prepare)(TTestShapeHost& host);
};
// Lets GoogleTest print the name of a failing entry instead of its raw bytes.
std::ostream& operator<<(std::ostream& out, const TPicture& picture) { return out << picture.Name; }

TdtpEffectShape& Photo(TTestShapeHost& host) {
  auto& photo = host.Add<TPhoto>();
  photo.SetDocBounds(10, 10, 40, 30);
  return photo;
}

// The functions capture nothing, since Prepare is a plain function pointer. The order in which
// effects are added is part of what a picture records: the star puts its mask before the shadow,
// the frame comes after it. Presets and directions are looked up by name, so the entries do not
// depend on their position in the lists.
const TPicture Pictures[] = {
    {"BitmapMask",
     [](auto& host) {
       Photo(host)
           .template EffectAddClass<TdtpMaskEffect>()
           .template MaskAddClass<TdtpBitmapMask>()
           .Image()
           .SetBitmap(Spot());
     }},
    {"Feather",
     [](auto& host) {
       Photo(host)
           .template EffectAddClass<TdtpMaskEffect>()
           .template MaskAddClass<TdtpFeatherMask>()
           .SetFeather(0.1F);
     }},
    {"StarWithShadow",
     [](auto& host) {
       auto& photo = Photo(host);
       auto& mask = photo.template EffectAddClass<TdtpMaskEffect>().template MaskAddClass<TdtpPolygonMask>();
       mask.SetShape(TdtpPolygonMaskShape::msStar);
       photo.template EffectAddClass<TdtpShadowEffect>();
     }},
    {"FrameWithShadow",
     [](auto& host) {
       auto& photo = Photo(host);
       photo.template EffectAddClass<TdtpShadowEffect>();
       auto& frame = photo.template EffectAddClass<TdtpFrameEffect>();
       frame.SetFrameRadius(5);
       frame.SetFrameColor(TColor::FromRgb(120, 70, 20));
       photo.DocRotate(10);
     }},
    {"Gradient",
     [](auto& host) {
       auto& shape = host.template Add<TdtpEllipseShape>();
       shape.SetDocBounds(10, 10, 40, 30);
       shape.SetOutlineWidth(2);
       auto& gradient = shape.template EffectAddClass<TdtpGradientEffect>();
       gradient.SetPaletteMethod(TdtpPaletteMethodType::pmPreset);
       gradient.SetPreset(GradientPresetNames().indexOf("RainbowII"));
       gradient.SetDirection(TdtpGradientEffect::DirectionNames().indexOf("DiagonalUp"));
     }},
    {"Texture",
     [](auto& host) {
       auto& shape = host.template Add<TdtpRoundRectShape>();
       shape.SetDocBounds(10, 10, 40, 30);
       auto& texture = shape.template EffectAddClass<TdtpTextureEffect>();
       texture.Texture().SetBitmap(PhotoLike(60, 40));
     }},
    {"Sepia", [](auto& host) { Photo(host).template EffectAddClass<TdtpSepiaEffect>(); }},
};

class ReferencePictures : public testing::TestWithParam<TPicture> {};
// The name becomes part of the test name, where GoogleTest accepts letters, digits and underscores
// and wants no duplicates.
INSTANTIATE_TEST_SUITE_P(All, ReferencePictures, testing::ValuesIn(Pictures),
                         [](const auto& info) { return std::string(info.param.Name); });

TEST_P(ReferencePictures, LookAsTheyDid) {
  TTestShapeHost host;
  GetParam().Prepare(host);
  host.Page.Regenerate();
  TBitmap32 painted = PaintPage(host.Page, 60, 50, 3);
  // An entry's name is also its file name, so renaming an entry means renaming its picture.
  ExpectLooksAs(painted, QString("tests/document/effects/pictures/%1.png").arg(GetParam().Name));
}

}  // namespace
