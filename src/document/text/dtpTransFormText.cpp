/*
 * Builds the outlines of the whole text once, lets a derived class bend them, and takes size,
 * carets and painting from that one result. PrepareTextExtent fills FPoly, FGlyphs and FPolySize
 * and so has to run before the text is measured or carets are placed.
 */
#include "document/text/dtpTransFormText.h"

#include "document/drawn/dtpOutlines.h"
#include "document/shapes/ShapeHost.h"
#include "document/storage/dtpDefaults.h"
#include "platform/text/Text.h"

void TdtpTransFormText::SetTransformMethod(TTransformMethod value) {
  if (FTransformMethod == value) return;
  // Recorded before the assignment, because undoing needs the old value.
  AddCmdToUndo(TdtpCommandType::cmdSetProp, "TransformMethod", static_cast<int>(FTransformMethod));
  FTransformMethod = value;
  // Only bending point by point needs extra points along straight edges; characters turned as a
  // whole keep their shape.
  FBreakupPolygon = value == tmPoints;
  DoModification();
}

void TdtpTransFormText::SetRenderProperties(TdtpFontRenderer& renderer) const {
  TdtpPolygonText::SetRenderProperties(renderer);
  if (FBreakupPolygon) renderer.BreakupLength = 1;
}

bool TdtpTransFormText::PrepareTextExtent() {
  if (!TdtpPolygonText::PrepareTextExtent()) return false;
  TdtpFontRenderer renderer = Renderer();
  renderer.GlyphPlacement = &FGlyphs;
  FPoly.clear();
  renderer.TextToPolygon(Text(), FPoly, 0, renderer.GetAscent(), 1);
  const QSizeF least = renderer.TextExtent(u"Www");
  FPolySize = renderer.TextExtent(Text());
  FPolySize.setWidth(std::max(FPolySize.width(), least.width()));
  PerformTransformationEffect(FPolySize.width(), FPolySize.height());
  if (FScaleToTransform) {
    // The bent outlines are moved so that their box begins at 0, 0. A side that does not exceed
    // the extent of "Www" leaves the size of the straight text in force.
    const QRectF box = BoxOf(FPoly);
    for (TContour& contour : FPoly)
      for (QPointF& point : contour) point -= box.topLeft();
    if (box.width() > least.width()) FPolySize.setWidth(box.width());
    if (box.height() > least.height()) FPolySize.setHeight(box.height());
  }
  return true;
}

// The text is one bent piece, so any range asked for has the size of the whole.
QSizeF TdtpTransFormText::GetTextExtent(int, int) { return FPolySize; }

std::vector<double> TdtpTransFormText::CalculateCaretPositionsOfSpan(const TdtpTextSpan& span) {
  std::vector<double> positions;
  // A line of n characters has n + 1 caret places: the left edge of each and the right edge of the
  // last. For CharPos 1 and CharCount 3 these are the left edges of glyphs 0 to 2 and the right
  // edge of glyph 2.
  for (int i = 0; i < span.CharCount; ++i)
    positions.push_back(FGlyphs[static_cast<size_t>(span.CharPos - 1 + i)].Left);
  positions.push_back(
      span.CharCount > 0 ? FGlyphs[static_cast<size_t>(span.CharPos + span.CharCount - 2)].Right : 0);
  return positions;
}

void TdtpTransFormText::PaintDib(TBitmap32& target, const TDeviceContext&) {
  FillPolygon(target, Transformed(FPoly, Transform()), TFillRule::NonZero, ToColor32(FontColor()));
}

void TdtpTransFormText::SetPropertyByName(const QString& name, const QString& value) {
  TdtpPolygonText::SetPropertyByName(name, value);
  if (SameText(name, u"TransformMethod")) SetTransformMethod(static_cast<TTransformMethod>(value.toInt()));
}

void TdtpTransFormText::LoadFromXml(TXmlNode node) {
  TdtpPolygonText::LoadFromXml(node);
  const TdtpNoRecording quiet(FDocument);
  // Any number other than tmGlyphs loads as tmPoints. The setter would add an undo step, which
  // `quiet` above prevents while loading.
  SetTransformMethod(ReadInteger(node, "TransformMethod") == tmGlyphs ? tmGlyphs : tmPoints);
}

void TdtpTransFormText::SaveToXml(TXmlNode node) {
  TdtpPolygonText::SaveToXml(node);
  WriteInteger(node, "TransformMethod", FTransformMethod);
}
