#pragma once

#include "document/drawn/dtpEffectShape.h"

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

  TdtpExposedMetafile();
  QString ClassName() const override { return "TdtpExposedMetafile"; }

  /// Loading a drawing into it gives a shape without a size that of the drawing at 150 dpi.
  TdtpResource& Image() { return FImage; }
  const TPen& Pen() const { return FPen; }
  void SetPen(const TPen& value);
  const TBrush& Brush() const { return FBrush; }
  void SetBrush(const TBrush& value);
  // Pen and brush count, and are stored, only while these are on.
  bool OverridePen() const { return FOverridePen; }
  void SetOverridePen(bool value);
  bool OverrideBrush() const { return FOverrideBrush; }
  void SetOverrideBrush(bool value);

  void SetDocument(ShapeHost* value) override;
  void AddArchiveResourceNames(QStringList& names) const override;
  void LoadFromXml(TXmlNode node) override;
  void SaveToXml(TXmlNode node) override;

 protected:
  void PaintDib(TBitmap32& target, const TDeviceContext& context) override;

 private:
  void ResourceAfterLoadFromFile();
  void PropsChanged();

  TdtpResource FImage;
  TPen FPen;
  TBrush FBrush;
  bool FOverridePen = false, FOverrideBrush = false;
};
