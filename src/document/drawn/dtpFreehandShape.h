#pragma once

#include "document/drawn/dtpPolygonShape.h"

/// Strokes that the user draws with the mouse, while the shape is edited in place. A new drawing that is
/// given up, or left empty, removes itself from the page; an older one gets its former strokes back.
class TdtpFreehandShape : public TdtpPolygonShape {
 public:
  TdtpFreehandShape();
  QString ClassName() const override { return "TdtpFreehandShape"; }

  /// Further strokes may follow the first.
  bool AutoRestart() const { return FAutoRestart; }
  void SetAutoRestart(bool value) { FAutoRestart = value; }
  bool Recording() const { return FRecording; }

  void AddPoint(QPointF point);
  void NewLine() override;

  void SetDocument(ShapeHost* value) override;
  void Edit() override;
  void DoEditClose(bool accept) override;
  void KeyDown(int key, Qt::KeyboardModifiers shift) override;
  void MouseDown(const TShapeMouse& mouse) override;
  void MouseMove(const TShapeMouse& mouse) override;
  void MouseUp(const TShapeMouse& mouse) override;
  void PaintSelectionBorder(TCanvas& canvas) override;
  void LoadFromXml(TXmlNode node) override;
  void SaveToXml(TXmlNode node) override;

 private:
  void RecalculateBounds();
  void EndStep();

  bool FAutoRestart = true, FRecording = false;
  bool FIsStepOpen = false;  ///< what is drawn until the end of the editing is undone together
  QPointF FLastPos;          ///< own millimetres
  TPolygon FStrokesBefore;
  TFloatRect FRectBefore;
};
