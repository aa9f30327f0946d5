#pragma once

#include "document/model/dtpDocument.h"

#include <QRegion>

/// The part of the page that a view shows, kept from one paint event to the next. Only what has changed or
/// has come into sight is painted anew.
class TdtpPagePicture {
 public:
  explicit TdtpPagePicture(TdtpDocument& document) : FDocument(document) {}

  /// Pixels of the view, and how many of the screen lie in each of them.
  void SetSize(QSize size, double ratio);
  void Forget(const QRegion& part) { FStale += part; }
  void Scroll(QPoint way);
  void PaintMissing(const QRegion& part);
  const QImage& Image() const { return FImage; }
  /// Whether a shape of the current page shows anything in that part of the view.
  bool IsPaintedIn(TdtpShape& shape, const QRect& part) const;
  /// Whether two of them show something at the same place.
  bool StandsOn(TdtpShape& shape, TdtpShape& other) const;

 private:
  void MoveImage(QPoint way);
  QRect PixelsOf(const QRect& part) const;
  void Render(TdtpShape& shape, QPointF window, const QRect& pixels, TDeviceType device,
              TBitmap32& piece) const;
  void PaintPart(const QRect& part);
  std::vector<bool> InkOf(TdtpShape& shape, const QRect& part) const;

  TdtpDocument& FDocument;
  QImage FImage;
  QSize FSize;
  double FRatio = 1;
  QRegion FStale;
};
