#pragma once

#include "document/drawn/dtpEffect.h"
#include "document/effects/dtpGradientPalettes.h"

#include <functional>

/// What of a pixel tells how far it is replaced.
enum class TdtpReplaceType { rtReplaceRed, rtReplaceGreen, rtReplaceBlue, rtReplaceAlpha, rtReplaceAny };

/// Gives the shape other colours, and keeps its outline and opacity.
class TdtpReplacementEffect : public TdtpEffect {
 public:
  TdtpReplaceType Replace() const { return FReplace; }
  void SetReplace(TdtpReplaceType value);

  void LoadFromXml(TXmlNode node) override;
  void SaveToXml(TXmlNode node) override;

 protected:
  /// Writes the new colours of a row; several threads ask at once.
  using TColorRow = std::function<void(int y, quint32* colors)>;
  /// Nothing when the picture that the effect reads does not exist.
  void ReplacePixels(TBitmap32& image, const TColorRow& colorRow) const;

 private:
  struct TAlphaAndCover {
    int Alpha = 0, Cover = 0;
  };
  TAlphaAndCover ReplacementAlphaAndCover(TColor32 pixel) const;

  TdtpReplaceType FReplace = TdtpReplaceType::rtReplaceAlpha;
};

enum class TdtpPaletteMethodType { pmTwoColors, pmPreset, pmColorStops, pmCustom };

class TdtpGradientEffect : public TdtpReplacementEffect {
 public:
  QString ClassName() const override { return "TdtpGradientEffect"; }

  static const QStringList& DirectionNames();
  static const QStringList& FillMethodNames();

  TdtpPaletteMethodType PaletteMethod() const { return FPaletteMethod; }
  /// A preset's stops stay as the first ones of a list of one's own, and any palette as the first custom one.
  void SetPaletteMethod(TdtpPaletteMethodType value);
  TColor32 Color1() const { return FColor1; }
  void SetColor1(TColor32 value);
  TColor32 Color2() const { return FColor2; }
  void SetColor2(TColor32 value);
  int Preset() const { return FPreset; }  ///< of GradientPresetNames
  void SetPreset(int value);
  int Direction() const { return FDirection; }  ///< of DirectionNames
  void SetDirection(int value);
  int FillMethod() const { return FFillMethod; }  ///< of FillMethodNames
  void SetFillMethod(int value);
  const TdtpColorStopList& Stops() const { return FStops; }
  void SetStops(const TdtpColorStopList& value);

  /// The colours from one end to the other.
  TdtpGradientPalette BuildPalette() const;

  void PaintEffect(TBitmap32& image, const TDeviceContext& context) override;
  void LoadFromXml(TXmlNode node) override;
  void SaveToXml(TXmlNode node) override;

 private:
  template <class T>
  void Change(T& field, const T& value);
  TdtpGradientPalette PaletteByMethod() const;

  TColor32 FColor1{0xFFFFFFFF}, FColor2{0xFF000000};
  int FDirection = 0, FFillMethod = 0, FPreset = 0;
  TdtpPaletteMethodType FPaletteMethod = TdtpPaletteMethodType::pmTwoColors;
  TdtpColorStopList FStops;
  TdtpGradientPalette FCustomPalette{};
};

/// Opaque parts take one colour, transparent ones the other.
class TdtpAlphaToColorEffect : public TdtpEffect {
 public:
  QString ClassName() const override { return "TdtpAlphaToColorEffect"; }
  void PaintEffect(TBitmap32& image, const TDeviceContext& context) override;

  TColor32 FgColor{0xFF000000}, BgColor{0xFFFFFFFF};
};
