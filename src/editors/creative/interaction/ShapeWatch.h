#pragma once

#include "editors/creative/context/EditorController.h"

/// Follows what happens to single shapes: keeps QR codes readable, tells once when a photo has become too
/// coarse for its box, and lets the layout suggestions know.
class TShapeWatch : public TEditorController {
 public:
  explicit TShapeWatch(TEditorContext& context);

 private:
  void SelectionChanged();
  void ShapeChanged(TdtpShape& shape);
  void CheckQuality();

  /// 1 while the selected picture was good enough, 0 when not, -1 while none is watched.
  int QualityBeforeChange = -1;
  TdtpShape* FChangedPicture = nullptr;
};
