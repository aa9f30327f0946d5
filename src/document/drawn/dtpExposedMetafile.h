#pragma once

#include "document/drawn/dtpEffectShape.h"

#include <optional>

/// A drawing in the form of Windows, perhaps with a pen and a brush that replace its own. Only Windows can
/// play it: here nothing is painted, and a document that holds one is stored as it came. Whoever prints it is
/// told.
class TdtpExposedMetafile : public TdtpEffectShape {
 public:
  /// The numbers are those of Windows.
  struct TPen {
    TColor Color;
    int Mode = 4, Style = 0, Width = 1;
  };
  struct TBrush {
    TColor Color{0xFFFFFF};
    int Style = 0;
    TBitmap32 Bitmap;  ///< a pattern
  };

  QString ClassName() const override { return "TdtpExposedMetafile"; }

  TdtpResource& Image() { return FImage; }
  std::optional<TPen> Pen;
  std::optional<TBrush> Brush;

  void SetDocument(ShapeHost* value) override;
  void AddArchiveResourceNames(QStringList& names) const override;
  void LoadFromXml(TXmlNode node) override;
  void SaveToXml(TXmlNode node) override;

 protected:
  void PaintDib(TBitmap32& target, const TDeviceContext& context) override;

 private:
  TdtpResource FImage;
};
