#pragma once

#include "document/effects/dtpMask.h"
#include "document/shapes/FontStyle.h"
#include "document/storage/dtpBitmapResource.h"
#include "platform/graphics/Polygon.h"

/// Softens the edge of what is visible, inwards.
class TdtpFeatherMask : public TdtpMask {
 public:
  TdtpFeatherMask() { SetOperation(TdtpMaskOperation::moReplace); }
  QString ClassName() const override { return "TdtpFeatherMask"; }

  float Feather() const { return FFeather; }  ///< a part of the shape's longer side
  void SetFeather(float value) { Change(FFeather, value); }

  void ValidateCurbSizes(TFloatRect& curbs) const override;
  void LoadFromXml(TXmlNode node) override;
  void SaveToXml(TXmlNode node) override;

 protected:
  bool DoPaintMask(TByteMap& map, const TByteMap& alpha, const QRect& view) override;

 private:
  float FFeather = 0.01F;
};

enum class TdtpRotationType { frRotate0, frRotate90, frRotate180, frRotate270, frRotateFree };

/// Lies on a part of the shape; left, top, width and height are fractions of the shape's.
class TdtpPositionMask : public TdtpMask {
 public:
  TFloatRect Bounds() const { return {FLeft, FTop, FLeft + FWidth, FTop + FHeight}; }
  void SetLeft(float value) { Change(FLeft, value); }
  void SetTop(float value) { Change(FTop, value); }
  void SetWidth(float value) { Change(FWidth, value); }
  void SetHeight(float value) { Change(FHeight, value); }
  void SetBounds(float left, float top, float width, float height);
  TdtpRotationType Rotation() const { return FRotation; }
  void SetRotation(TdtpRotationType value) { Change(FRotation, value); }

  void LoadFromXml(TXmlNode node) override;
  void SaveToXml(TXmlNode node) override;

 protected:
  /// In pixels.
  QRectF PlaceIn(const QRect& view) const;

 private:
  float FHeight = 1, FLeft = 0, FTop = 0, FWidth = 1;
  TdtpRotationType FRotation = TdtpRotationType::frRotate0;
};

/// The brightness of a picture: the shape shows where it is white. Without its picture the mask hides
/// nothing, so that no photo is lost with a missing file.
class TdtpBitmapMask : public TdtpPositionMask {
 public:
  TdtpBitmapMask();
  QString ClassName() const override { return "TdtpBitmapMask"; }

  TdtpBitmapResource& Image() { return FImage; }
  bool OutsideIsTransparent() const { return FOutsideIsTransparent; }
  void SetOutsideIsTransparent(bool value) { Change(FOutsideIsTransparent, value); }

  void AddArchiveResourceNames(QStringList& names) const override;
  QString MissingPicture() override;
  void PlacesChanged() override;
  void LoadFromXml(TXmlNode node) override;
  void SaveToXml(TXmlNode node) override;

 protected:
  bool DoPaintMask(TByteMap& map, const TByteMap& alpha, const QRect& view) override;

 private:
  /// The last map, and what it was painted from.
  struct TPainted {
    std::weak_ptr<const TBitmap32> Image;
    QRectF Place;
    TdtpRotationType Rotation = TdtpRotationType::frRotate0;
    bool OutsideIsTransparent = false;
    TByteMap Map = {};
    bool IsLike(const TPainted& other) const {
      return Image.lock() == other.Image.lock() && Place == other.Place && Rotation == other.Rotation &&
             OutsideIsTransparent == other.OutsideIsTransparent;
    }
  };
  void PaintPicture(TBitmap32 picture, const QRectF& place, TByteMap& map) const;

  TdtpBitmapResource FImage;
  bool FOutsideIsTransparent = false;
  TPainted FPainted;
};

enum class TdtpPolygonMaskStyle { psUser, psGlyps, psStretchedGlyphs, psShape };
enum class TdtpPolygonMaskShape { msEllipse, msRoundRect, msStar };

/// Shows what lies inside an outline. The outline is one of the shapes, or drawn by program; the latter is
/// not stored, and the outlines of glyphs are only kept for their documents.
class TdtpPolygonMask : public TdtpPositionMask {
 public:
  QString ClassName() const override { return "TdtpPolygonMask"; }

  TdtpPolygonMaskStyle Style() const { return FStyle; }
  void SetStyle(TdtpPolygonMaskStyle value) { Change(FStyle, value); }
  TdtpPolygonMaskShape Shape() const { return FShape; }
  void SetShape(TdtpPolygonMaskShape value) { Change(FShape, value); }
  QString GlyphFontName() const { return FGlyphFontName; }
  void SetGlyphFontName(const QString& value) { Change(FGlyphFontName, value); }
  TFontStyles GlyphFontStyles() const { return FGlyphFontStyles; }
  void SetGlyphFontStyles(TFontStyles value) { Change(FGlyphFontStyles, value); }
  QString GlyphText() const { return FGlyphText; }
  void SetGlyphText(const QString& value) { Change(FGlyphText, value); }

  // The outline of the style psUser, in fractions of the mask's width and height.
  void ClearPolygon() { FPts.clear(); }
  void NewLine() { FPts.emplace_back(); }
  void Add(double x, double y);

  void LoadFromXml(TXmlNode node) override;
  void SaveToXml(TXmlNode node) override;

 protected:
  bool DoPaintMask(TByteMap& map, const TByteMap& alpha, const QRect& view) override;

 private:
  TPolygon Outline() const;

  TPolygon FPts;
  QString FGlyphFontName, FGlyphText;
  TFontStyles FGlyphFontStyles;
  TdtpPolygonMaskShape FShape = TdtpPolygonMaskShape::msEllipse;
  TdtpPolygonMaskStyle FStyle = TdtpPolygonMaskStyle::psShape;
};

/// Stretches a polygon over the square from (0, 0) to (1, 1).
void UnifyPolygon(TPolygon& polygon);
