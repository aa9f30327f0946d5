/*
 * Fills the visible part of a shape with a picture. PaintEffect works out the size and origin of
 * one tile in target pixels, Covered builds a layer as large as the image from it, and
 * ReplacePixels takes the rows of that layer. Without tiling the single tile has the size of the
 * shape, and goes through the same steps.
 */
#include "document/effects/dtpTextureEffects.h"

#include "document/drawn/dtpEffectShape.h"
#include "document/storage/dtpDefaults.h"
#include "platform/graphics/Draw.h"
#include "platform/graphics/Stretch.h"
#include "platform/text/Numbers.h"

#include <algorithm>

namespace {

constexpr float UsualDpm = 5.9055118F;  // 150 dpi

/// Repeats the texture in the size and from the place of one tile.
TBitmap32 Covered(QSize size, const TBitmap32& texture, const QRect& tile, TStretchFilter filter) {
  TBitmap32 layer(size.width(), size.height());
  // The remainder keeps the sign of the origin. The loops step back by one tile from a positive
  // one, so that the left and top edges are covered too: with tiles of 100, an origin of 250 gives
  // 50 and starts at -50, while -30 stays. Tiles must be at least one pixel wide and high.
  const int firstX = tile.x() % tile.width(), firstY = tile.y() % tile.height();
  // Of a tile larger than the picture only what is seen is made.
  const bool isSmall = qint64{1} * tile.width() * tile.height() <= qint64{1} * size.width() * size.height();
  // A small tile is stretched once and then copied to each place. The areas are compared in 64
  // bits, as a tile may have a million pixels each way.
  const TBitmap32 once = isSmall ? Stretched(texture, tile.size(), filter) : TBitmap32();
  for (int y = firstY > 0 ? firstY - tile.height() : firstY; y < size.height(); y += tile.height())
    for (int x = firstX > 0 ? firstX - tile.width() : firstX; x < size.width(); x += tile.width())
      if (isSmall)
        DrawBitmap(layer, {x, y}, once, TDrawMode::Opaque);
      else
        StretchBitmap(layer, QRect({x, y}, tile.size()), texture, texture.Bounds(), filter);
  return layer;
}

}  // namespace

TdtpTextureEffect::TdtpTextureEffect() {
  // The callback keeps the address of this effect and must not be carried over to another one.
  FTexture.OnAfterLoadFromFile = [this] { Changed(); };
}

template <class T>
void TdtpTextureEffect::Change(T& field, T value) {
  if (field == value) return;
  field = value;
  Changed();
}

void TdtpTextureEffect::SetOffsetX(float value) { Change(FOffsetX, value); }
void TdtpTextureEffect::SetOffsetY(float value) { Change(FOffsetY, value); }
void TdtpTextureEffect::SetRenderDpm(float value) { Change(FRenderDpm, value); }
void TdtpTextureEffect::SetTiled(bool value) { Change(FTiled, value); }

void TdtpTextureEffect::PlacesChanged() { FTexture.SetPlaces(Places()); }

void TdtpTextureEffect::AddArchiveResourceNames(QStringList& names) const {
  FTexture.AddArchiveResourceNames(names);
}

void TdtpTextureEffect::PaintEffect(TBitmap32& image, const TDeviceContext& context) {
  const TdtpBitmapResource::TBitmapRef texture = FTexture.GetBitmap();
  // The size and origin of the tiles come from the parent, so without it, or without a texture,
  // the image is left as it is.
  if (!texture || texture->IsEmpty() || image.IsEmpty() || !Parent()) return;
  const double dpm = context.ActualDpm;
  // The lower limit of 1 keeps Covered from dividing by zero and its loops from standing still;
  // the upper one keeps the result within an int.
  const auto pixels = [](double length) { return static_cast<int>(Round(std::clamp(length, 1.0, 1e6))); };
  // A picture of 600 pixels at 5.9055 per millimetre measures 101.6 mm; on a target of 11.811 the
  // scale is 2 and it takes 1200 pixels. A RenderDpm of zero or less counts as UsualDpm.
  const double scale = dpm / (FRenderDpm > 0 ? FRenderDpm : UsualDpm);
  const QSize size = FTiled ? QSize(pixels(texture->Width() * scale), pixels(texture->Height() * scale))
                            : QSize(pixels(Parent()->DocWidth() * dpm), pixels(Parent()->DocHeight() * dpm));
  // The first tile begins at the corner of the shape, inside the margins of its picture.
  QPoint origin = Parent()->CanvasRect().topLeft();
  if (FTiled) origin += RoundPoint({FOffsetX * dpm, FOffsetY * dpm});
  const TBitmap32 layer = Covered({image.Width(), image.Height()}, *texture, {origin, size}, context.Quality);
  // The layer was made as wide and high as the image, so each row can be copied whole.
  ReplacePixels(image, [&](int y, quint32* row) { std::copy_n(layer.Line(y), layer.Width(), row); });
}

void TdtpTextureEffect::LoadFromXml(TXmlNode node) {
  TdtpReplacementEffect::LoadFromXml(node);
  FOffsetX = ReadLength(node, "OffsetX");
  FOffsetY = ReadLength(node, "OffsetY");
  FRenderDpm = ReadFloat(node, "RenderDpm");
  FTiled = ReadBool(node, "Tiled");
  FTexture.LoadFromXml(node.Find("Texture"));
}

void TdtpTextureEffect::SaveToXml(TXmlNode node) {
  TdtpReplacementEffect::SaveToXml(node);
  WriteFloat(node, "OffsetX", FOffsetX);
  WriteFloat(node, "OffsetY", FOffsetY);
  WriteFloat(node, "RenderDpm", FRenderDpm);
  WriteBool(node, "Tiled", FTiled);
  FTexture.SaveToXml(node.Append("Texture"));
}
