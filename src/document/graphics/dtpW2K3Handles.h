#pragma once

#include "document/graphics/dtpHandles.h"

/// Round white handles at corners and edges, and a green one on a stalk above for turning the shape.
class TdtpW2K3HandlePainter final : public TdtpHandlePainter {
 public:
  using TdtpHandlePainter::TdtpHandlePainter;
  void CreateBlockHandles() override;
  void PaintSelectionBorder(TCanvas& canvas) const override;

 protected:
  void PaintHandle(TCanvas& canvas, int index) const override;
};
