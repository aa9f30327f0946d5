#pragma once

#include "document/graphics/HandledShape.h"
#include "platform/graphics/Canvas.h"

#include <vector>

enum class THitTestInfo {
  htNone,
  htShape,
  htLT,
  htLeft,
  htLB,
  htBottom,
  htRB,
  htRight,
  htRT,
  htTop,
  htRotate,
  htPoint,
  htCrop,
  htCustom1,
  htCustom2,
  htCustom3,
  htCustom4
};

struct TdtpHandle {
  THitTestInfo HitTest = THitTestInfo::htNone;
  /// Shape millimetres: where it lies, and where it is being dragged.
  TFloatPoint Pos, Drag;
  int Tag = 0;
};

/// A line between two handles.
struct TdtpDragLine {
  int H1 = 0, H2 = 0;
  THitTestInfo HitTest = THitTestInfo::htNone;
  bool DrawWhenSelect = true, DrawWhenDrag = true;
};

/// The frame and handles of one selected shape, and the outline while it is dragged. The view paints them
/// over the page in its paint event.
class TdtpHandlePainter {
 public:
  explicit TdtpHandlePainter(const IHandledShape& shape) : FShape(shape) {}
  virtual ~TdtpHandlePainter() = default;

  /// Lays the handles out around the shape's present size.
  virtual void CreateBlockHandles();

  std::vector<TdtpHandle>& Handles() { return FHandles; }
  const std::vector<TdtpHandle>& Handles() const { return FHandles; }
  std::vector<TdtpDragLine>& DragLines() { return FDragLines; }
  const std::vector<TdtpDragLine>& DragLines() const { return FDragLines; }

  /// Where a handle lies on the screen, for painting and for the mouse.
  QRect GetHandleRect(int index) const;

  virtual void PaintSelectionBorder(TCanvas& canvas) const;
  virtual void PaintDragBorder(TCanvas& canvas) const;

 protected:
  virtual int GetHandleSize(int index) const;
  virtual void PaintBorderLines(TCanvas& canvas) const;
  virtual void PaintHandle(TCanvas& canvas, int index) const;

  const IHandledShape& FShape;

 private:
  std::vector<TdtpHandle> FHandles;
  std::vector<TdtpDragLine> FDragLines;
};
