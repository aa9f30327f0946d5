#pragma once

#include "document/drawn/dtpPolygonShape.h"

#include <array>

class TdtpLineShape;

enum class TdtpArrowStyle {
  asNoArrow,
  asArrow,
  asOpenArrow,
  asStealthArrow,
  asDiamondArrow,
  asOvalArrow,
  asRectangleArrow
};

/// The head at one end of a line. Lengths are millimetres.
class TdtpArrow {
 public:
  explicit TdtpArrow(TdtpLineShape& line) : FParent(line) {}

  TdtpArrowStyle Style() const { return FStyle; }
  void SetStyle(TdtpArrowStyle value);
  float Width() const { return FWidth; }  ///< across the line
  void SetWidth(float value);
  float Length() const { return FLength; }
  void SetLength(float value);

  /// Adds the outline of this end, from one side of the line round the head to the other.
  void DrawArrow(QPointF tip, QPointF other, double scale, TContour& outline) const;

  void LoadFromXml(TXmlNode node);
  void SaveToXml(TXmlNode node) const;

 private:
  template <class T>
  void Change(T& field, T value);

  TdtpLineShape& FParent;
  TdtpArrowStyle FStyle = TdtpArrowStyle::asNoArrow;
  float FWidth = 5, FLength = 7;
};

/// A straight line with a head at each end. Its ends are dragged by themselves and turned in place: the shape
/// is always the upright rectangle around them.
class TdtpLineShape : public TdtpPolygonShape {
 public:
  TdtpLineShape();
  QString ClassName() const override { return "TdtpLineShape"; }

  float LineWidth() const { return FLineWidth; }
  void SetLineWidth(float value);
  TdtpArrow& Arrows(int index) { return FArrows.at(static_cast<size_t>(index)); }
  int GetPointCount() const { return static_cast<int>(FPoints.size()); }
  /// In the parent's millimetres; (0, 0) for a missing one.
  TFloatPoint GetPoints(int index) const;
  void SetPoints(int index, TFloatPoint value);  ///< 0 and 1; others are ignored
  void PointAdd(TFloatPoint point);              ///< for a line that was read without its ends

  void SetDocAngle(float value) override;
  void AcceptDragBorder() override;
  void AcceptInsertBorder(const TFloatRect& rect) override;
  void CreateHandles() override;
  void PaintInsertBorder(TCanvas& canvas, const QRect& rect, TColor color) override;
  void LoadFromXml(TXmlNode node) override;
  void SaveToXml(TXmlNode node) override;

 protected:
  TPolygon GeneratePoints() const override;

 private:
  /// The ends in own millimetres; a mirrored line is seen the other way round in its rectangle.
  TContour Ends(bool asSeen) const;
  /// Takes new ends, and the rectangle around them.
  void SetEnds(TContour ends, bool asSeen);
  void Mirror(TContour& points, const QRectF& box) const;

  std::array<TdtpArrow, 2> FArrows{TdtpArrow(*this), TdtpArrow(*this)};
  /// Fractions of the shape's width and height.
  TContour FPoints{{0, 0}, {1, 1}};
  float FLineWidth = 1;
};
