#pragma once

#include "document/text/dtpFontRenderer.h"
#include "document/text/dtpTextBaseShape.h"

/// The text that customers place on pages. It is drawn as filled outlines of the document's own fonts, so it
/// looks the same at every zoom, in print and on other machines.
class TdtpPolygonText : public TdtpTextBaseShape {
 public:
  QString ClassName() const override { return "TdtpPolygonText"; }

  float GetLineHeight() const override;
  float GetInkHeight() const override;
  void SetDocument(ShapeHost* value) override;

 protected:
  void DoModification() override;
  bool PrepareTextExtent() override { return FFont != nullptr; }
  QSizeF GetTextExtent(int position, int count) override;
  std::vector<double> CalculateCaretPositionsOfSpan(const TdtpTextSpan& span) override;
  void PaintDib(TBitmap32& target, const TDeviceContext& context) override;
  /// The selection looks different at every painting.
  bool KeepsCache() const override { return CaretIndex() < 0; }

  virtual void SetRenderProperties(TdtpFontRenderer& renderer) const;
  /// Only while there is a font.
  TdtpFontRenderer Renderer() const;
  const std::shared_ptr<TdtpFont>& Font() const { return FFont; }

 private:
  void GetFont();
  void PaintSelectionOf(const TdtpTextSpan& span, TBitmap32& target, const TdtpFontRenderer& renderer) const;

  std::shared_ptr<TdtpFont> FFont;
};
