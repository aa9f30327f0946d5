#pragma once

#include "document/drawn/dtpEffectShape.h"
#include "platform/graphics/Polygon.h"

/// Filled and stroked outlines. The points, in the shape's own millimetres, are either stored and grow with
/// the shape, or derived classes generate them from its size.
class TdtpPolygonShape : public TdtpEffectShape {
 public:
  TdtpPolygonShape();
  QString ClassName() const override { return "TdtpPolygonShape"; }

  int FillAlpha() const { return FFillAlpha; }
  void SetFillAlpha(int value);
  TColor FillColor() const { return FFillColor; }
  void SetFillColor(TColor value);
  TColor OutlineColor() const { return FOutlineColor; }
  void SetOutlineColor(TColor value);
  /// In millimetres; 0 is a line of one pixel.
  float OutlineWidth() const { return FOutlineWidth; }
  void SetOutlineWidth(float value);
  bool UseFill() const { return FUseFill; }
  void SetUseFill(bool value);
  bool UseOutline() const { return FUseOutline; }
  void SetUseOutline(bool value);
  /// A black and white pattern along the outline.
  bool UseStipple() const { return FUseStipple; }
  void SetUseStipple(bool value);
  float StippleSize() const { return FStippleSize; }
  void SetStippleSize(float value);
  bool IsClosed() const { return FIsClosed; }
  void SetIsClosed(bool value);
  bool StorePoints() const { return FStorePoints; }
  void SetStorePoints(bool value);

  /// All contours as they are painted.
  TPolygon Points() const { return FStorePoints ? FPts : GeneratePoints(); }
  int GetLineCount() const { return static_cast<int>(Points().size()); }
  bool IsEmpty() const;
  TFloatRect BoundingBox() const;  ///< all zero without points

  void ClearPolygon() { FPts = {{}}; }
  virtual void NewLine() { FPts.emplace_back(); }
  void Add(QPointF point);
  void Offset(double dx, double dy);
  void ScaleBy(double sx, double sy);
  void FitToRectangle(const TFloatRect& rect);

  void SetDocSize(float width, float height) override;
  QRegion ShapeRegion() const override;
  void ValidateCurbSizes(TFloatRect& curbs) const override;
  void Clear() override;
  void SetPropertyByName(const QString& name, const QString& value) override;
  void LoadFromXml(TXmlNode node) override;
  void SaveToXml(TXmlNode node) override;

 protected:
  /// The outline for the present size and resolution.
  virtual TPolygon GeneratePoints() const { return FPts; }
  void PaintDib(TBitmap32& target, const TDeviceContext& context) override;
  /// Records the old value under the name, when it has one, and shows the shape again.
  template <class T>
  void Change(T& field, T value, const char* undoName = nullptr) {
    if (field == value) return;
    if constexpr (std::is_same_v<T, TColor>)
      AddCmdToUndo(TdtpCommandType::cmdSetProp, undoName, static_cast<int>(field.Value));
    else if (undoName)
      AddCmdToUndo(TdtpCommandType::cmdSetProp, undoName, field);
    Invalidate();
    field = value;
    Refresh();
    Changed();
  }

  TPolygon FPts{{}};
  /// The points are fitted to a new size already.
  bool FAdjusting = false;
  int FFillAlpha = 255;
  TColor FFillColor{0xFF0000}, FOutlineColor;
  float FOutlineWidth = 0.5F, FStippleSize = 2;
  bool FUseFill = true, FUseOutline = true, FUseStipple = false, FIsClosed = true, FStorePoints = false;
};
