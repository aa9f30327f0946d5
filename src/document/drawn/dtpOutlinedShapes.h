/*
 * Rectangle, ellipse and rounded rectangle, which differ in the contour that GeneratePoints
 * returns, while painting and the screen region come from the base class. Once StorePoints is on,
 * the base works with its stored copy and no longer asks GeneratePoints.
 */
#pragma once

#include "document/drawn/dtpPolygonShape.h"

// Polygons that generate their outline from their size.

class TdtpRectangleShape : public TdtpPolygonShape {
 public:
  TdtpRectangleShape() { FInsertCursor = TdtpInsertCursor::Rectangle; }
  QString ClassName() const override { return "TdtpRectangleShape"; }

 protected:
  TPolygon GeneratePoints() const override;
};

class TdtpEllipseShape : public TdtpPolygonShape {
 public:
  TdtpEllipseShape() { FInsertCursor = TdtpInsertCursor::Ellipse; }
  QString ClassName() const override { return "TdtpEllipseShape"; }

 protected:
  TPolygon GeneratePoints() const override;
};

class TdtpRoundRectShape : public TdtpPolygonShape {
 public:
  TdtpRoundRectShape();
  QString ClassName() const override { return "TdtpRoundRectShape"; }

  /// In millimetres, or in percent of the shape's size; never more than half of it.
  float CornerWidth() const { return FCornerWidth; }
  void SetCornerWidth(float value);
  float CornerHeight() const { return FCornerHeight; }
  void SetCornerHeight(float value);
  bool CornerPropertiesArePercentage() const { return FCornerPropertiesArePercentage; }
  void SetCornerPropertiesArePercentage(bool value);

  void SetPropertyByName(const QString& name, const QString& value) override;
  void LoadFromXml(TXmlNode node) override;
  void SaveToXml(TXmlNode node) override;

 protected:
  TPolygon GeneratePoints() const override;

 private:
  // Kept as they were set, even if too large for the shape. GeneratePoints limits them at use, so
  // a shape that grows again gets its full corners back.
  float FCornerWidth, FCornerHeight;
  // Switching it converts neither corner: a 10 turns from 10 millimetres into 10 percent.
  bool FCornerPropertiesArePercentage = false;
};
