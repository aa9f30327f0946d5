/*
 * Keeps the placeholder, which is child shapes 0 and 1, in step with the picture. After loading,
 * an empty picture makes both visible; any other hides them and gives the shape its proportions.
 * Each painting decides separately, through ShowPlaceholder, whether they are shown.
 */
#include "document/photos/dtpSnapBitmap.h"

#include "document/text/dtpMemoShapes.h"
#include "document/text/dtpPlaceHolder.h"

#include <cmath>

TdtpSnapBitmap::TdtpSnapBitmap() { AddPlaceHolderField(*this, 120, 80); }
TdtpSnapBitmap::TdtpSnapBitmap(int lowResDpi) : TdtpBitmapShape(lowResDpi) {
  AddPlaceHolderField(*this, 120, 80);
}

TdtpMemoShape* TdtpSnapBitmap::GetMemo() const { return dynamic_cast<TdtpMemoShape*>(GetShapes(1)); }

bool TdtpSnapBitmap::GetPlaceholderVisible() const { return GetFrame() && GetFrame()->Visible(); }

void TdtpSnapBitmap::SetPlaceholderVisible(bool value) {
  for (TdtpShape* part : {GetShapes(0), GetShapes(1)})
    if (part) part->SetVisible(value);
}

void TdtpSnapBitmap::ShowPlaceholder(bool value) {
  for (TdtpShape* part : {GetShapes(0), GetShapes(1)})
    if (part) part->SetIsShown(value);
}

void TdtpSnapBitmap::PaintDib(TBitmap32& target, const TDeviceContext& context) {
  TdtpBitmapShape::PaintDib(target, context);
  ShowPlaceholder(!IsShownAsMissing() && !CanPaintPicture());  // it is painted next
}

THitTestInfo TdtpSnapBitmap::GetHitTestInfoDblClickAt(QPoint pos, TdtpShape*& shape) {
  // A hit anywhere is answered with this shape, so a double click on the hint does not end up at
  // the child.
  const THitTestInfo hit = GetHitTestInfoAt(pos);
  shape = hit == THitTestInfo::htNone ? nullptr : this;
  return hit;
}

void TdtpSnapBitmap::ResourceAfterLoadFromFile() {
  const QSize picture = FImage.GetPictureSize();
  SetPlaceholderVisible(picture.isEmpty());
  if (!picture.isEmpty()) TakeProportionsOf(picture);
}

void TdtpSnapBitmap::TakeProportionsOf(QSize picture) {
  const float pixels = static_cast<float>(picture.width()) * static_cast<float>(picture.height());
  const float area = FDocWidth * FDocHeight;
  // Either zero would lead to a division by zero below.
  if (pixels == 0 || area == 0) return;
  // Pixels per unit of length at equal area. A field of 100 × 100 and a picture of 4000 × 1000
  // give 20, so the shape becomes 200 × 50.
  const float dpm = std::sqrt(pixels / area);
  const float width = static_cast<float>(picture.width()) / dpm,
              height = static_cast<float>(picture.height()) / dpm;
  SetDocBounds(FDocLeft + (FDocWidth - width) / 2, FDocTop + (FDocHeight - height) / 2, width, height);
  FixAspectRatio();
  Regenerate();
}
