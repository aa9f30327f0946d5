#pragma once

#include "editors/creative/context/EditorController.h"

class TdtpCropBitmap;

/// What the mouse means on the page beyond what the view does by itself: steps of the undo log, proportions,
/// the double click, two photos that swap places, and the product's hints.
class TDocumentMouse : public TEditorController {
 public:
  explicit TDocumentMouse(TEditorContext& context);
  ~TDocumentMouse() override;

  /// Where the right button was pressed for the menu that opens now, in millimetres; nothing for one that a
  /// key has opened.
  std::optional<TFloatPoint> TakeMenuPlace() { return std::exchange(FMenuPlace, std::nullopt); }

  /// Shapes began to follow the mouse, and were let go.
  std::function<void()> OnDragging, OnReleased;

 private:
  void LeftPress(QPoint pos);
  void RightPress(QPoint pos);
  TdtpShape* DoubleClickedShape(QPoint pos) const;
  bool DoubleClick(QPoint pos);
  void ShowProductHint(QPoint pos);
  void ShowCropWindow(TdtpCropBitmap& box, bool explainsEnhancement);
  void RepairCrop(TdtpCropBitmap& box) const;
  void ExchangePhotos(TdtpCropBitmap& source, TdtpCropBitmap& target);

  std::optional<TFloatPoint> FMenuPlace;
};
