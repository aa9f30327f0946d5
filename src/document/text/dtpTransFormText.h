#pragma once

#include "document/text/dtpPolygonText.h"

/// Bend every point of the outlines, or turn and move whole characters. Stored as numbers.
enum TTransformMethod { tmPoints, tmGlyphs };

/// A line of text that is bent as a whole before it is drawn. How, the derived classes say.
class TdtpTransFormText : public TdtpPolygonText {
 public:
  TTransformMethod TransformMethod() const { return FTransformMethod; }
  void SetTransformMethod(TTransformMethod value);

  float GetLineHeight() const override { return Spans().empty() ? 0 : Spans().front().Height; }
  void SetPropertyByName(const QString& name, const QString& value) override;
  void LoadFromXml(TXmlNode node) override;
  void SaveToXml(TXmlNode node) override;

 protected:
  bool PrepareTextExtent() override;
  QSizeF GetTextExtent(int position, int count) override;
  std::vector<double> CalculateCaretPositionsOfSpan(const TdtpTextSpan& span) override;
  void PaintDib(TBitmap32& target, const TDeviceContext& context) override;
  bool KeepsCache() const override { return true; }
  void SetRenderProperties(TdtpFontRenderer& renderer) const override;

  /// Bends FPoly, which lies straight in a box of this size, millimetres.
  virtual void PerformTransformationEffect(double width, double height) = 0;

  TTransformMethod FTransformMethod = tmPoints;
  bool FBreakupPolygon = false;    ///< long edges are cut, so that they can bend
  bool FScaleToTransform = false;  ///< the box follows the bent text
  TPolygon FPoly;
  std::vector<TdtpGlyphPlacement> FGlyphs;

 private:
  QSizeF FPolySize;
};
