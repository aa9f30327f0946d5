#pragma once

#include "document/graphics/dtpGraphics.h"

#include <QImage>

/// What handles and edit borders need of the shape that they surround.
class IHandledShape {
 public:
  virtual ~IHandledShape() = default;

  virtual float DocWidth() const = 0;
  virtual float DocHeight() const = 0;
  virtual bool AllowResize() const = 0;
  virtual bool AllowRotate() const = 0;
  /// Shape millimetres to pixels of the view.
  virtual QPointF ShapeToScreen(TFloatPoint point) const = 0;

  /// The document's colours, black without a document.
  virtual TColor HandleColor() const = 0;
  virtual TColor HandleEdgeColor() const = 0;

  /// Photo boxes are moved under their frame by a handle in their middle.
  virtual bool HasCropHandle() const { return false; }
  /// The crop handle's picture, as the mouse last left it; none when the document has none.
  virtual const QImage* CropHandlePicture() const { return nullptr; }
};
