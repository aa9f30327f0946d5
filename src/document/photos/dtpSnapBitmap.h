#pragma once

#include "document/photos/dtpBitmapShape.h"

class TdtpMemoShape;

/// A picture that takes its place by itself: a white field with a hint stands there until it has a photo, and
/// then the shape takes the photo's proportions.
class TdtpSnapBitmap : public TdtpBitmapShape {
 public:
  TdtpSnapBitmap();
  explicit TdtpSnapBitmap(int lowResDpi);
  QString ClassName() const override { return "TdtpSnapBitmap"; }

  TdtpShape* GetFrame() const { return GetShapes(0); }
  /// The hint; some documents keep a photo's name in it.
  TdtpMemoShape* GetMemo() const;
  bool GetPlaceholderVisible() const;
  void SetPlaceholderVisible(bool value);

  THitTestInfo GetHitTestInfoDblClickAt(QPoint pos, TdtpShape*& shape) override;

 protected:
  void ResourceAfterLoadFromFile() override;
  void PaintDib(TBitmap32& target, const TDeviceContext& context) override;
  /// Tells nobody, for the document has not changed.
  void ShowPlaceholder(bool value);
  /// Keeps area and middle.
  void TakeProportionsOf(QSize picture);
};
