#pragma once

#include "document/text/dtpFontRenderer.h"
#include "document/text/dtpTextBaseShape.h"

/// Text that the program itself places: descriptions, captions of empty photo boxes. It uses the system's
/// fonts, not those of the document, and is drawn as large as the box that was measured for it allows.
class TdtpTextShape : public TdtpTextBaseShape {
 public:
  TdtpTextShape() { SetMustCache(true); }
  QString ClassName() const override { return "TdtpTextShape"; }

 protected:
  QSizeF GetTextExtent(int position, int count) override;
  std::vector<double> CalculateCaretPositionsOfSpan(const TdtpTextSpan& span) override;
  void PaintDib(TBitmap32& target, const TDeviceContext& context) override;

 private:
  struct TFit {
    double FontPixels, Offset;  ///< the offset in millimetres, by the alignment
  };
  std::shared_ptr<TdtpFont> Font() const;
  TFit FitTextIntoSpan(TdtpFont& font, const TdtpTextSpan& span, double dpm) const;
};
