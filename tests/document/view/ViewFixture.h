#pragma once

#include "document/model/DocumentFixture.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/view/dtpDocumentView.h"
#include "platform/files/SafeFile.h"
#include "platform/images/Jpeg.h"
#include "support/Pictures.h"
#include "support/Shots.h"

#include <QTest>

/// A window of 700 by 500 pixels with a page of 120 by 90 mm, five pixels to the millimetre.
class ViewTest : public DocumentTest {
 protected:
  ViewTest() {
    View.setFrameShape(QFrame::NoFrame);
    View.resize(700, 500);
    View.AutoWidth = false;
    Document.SetDefaultPageWidth(120);
    Document.SetDefaultPageHeight(90);
    Document.SetScreenDpm(5);
    Document.AdjustSizeToPage();
    View.show();
    QCoreApplication::processEvents();
  }

  TdtpRectangleShape& AddField(const TFloatRect& place, const QString& name = "IMAGE") {
    auto& field = Add<TdtpRectangleShape>(Document, place, name);
    field.SetFillColor(TColor::FromRgb(90, 140, 190));
    return field;
  }

  /// A box with a photo of the customer.
  TdtpCropBitmap& AddPhoto(const TFloatRect& place, const QString& name = "IMAGE") {
    const QString file = File(name + ".jpg");
    WriteFileSafely(file, EncodeJpeg(PhotoLike(600, 400)));
    auto& photo = Add<TdtpCropBitmap>(Document, place, name);
    photo.Image().LoadFromFile(file);
    photo.SetTag(1);
    return photo;
  }

  // The mouse, by places on the page in millimetres. --------------------------------------------------------
  QPoint Pixel(QPointF place) const {
    return Document.GetCurrentPage()->ShapeToScreen(dtpPoint(place)).toPoint();
  }
  void Press(QPointF place, Qt::KeyboardModifiers keys = {}) {
    Send(QEvent::MouseButtonPress, Pixel(place), Qt::LeftButton, Qt::LeftButton, keys);
  }
  void MoveTo(QPointF place, Qt::KeyboardModifiers keys = {}, Qt::MouseButtons buttons = Qt::LeftButton) {
    Send(QEvent::MouseMove, Pixel(place), Qt::NoButton, buttons, keys);
  }
  void Hover(QPointF place) { MoveTo(place, {}, Qt::NoButton); }
  void Release(QPointF place, Qt::KeyboardModifiers keys = {}) {
    Send(QEvent::MouseButtonRelease, Pixel(place), Qt::LeftButton, Qt::NoButton, keys);
  }
  void Click(QPointF place, Qt::KeyboardModifiers keys = {}) {
    Press(place, keys);
    Release(place, keys);
  }
  void DoubleClick(QPointF place, Qt::KeyboardModifiers keys = {}) {
    Click(place, keys);
    Send(QEvent::MouseButtonDblClick, Pixel(place), Qt::LeftButton, Qt::LeftButton, keys);
    Release(place, keys);
  }
  /// In several steps, as a hand does it.
  void Drag(QPointF from, QPointF to, Qt::KeyboardModifiers keys = {}) {
    Press(from, keys);
    for (const double part : {0.25, 0.5, 0.75, 1.0}) MoveTo(from + (to - from) * part, keys);
    Release(to, keys);
  }
  void Send(QEvent::Type type, QPoint pos, Qt::MouseButton button, Qt::MouseButtons buttons,
            Qt::KeyboardModifiers keys) {
    QMouseEvent event(type, pos, View.viewport()->mapToGlobal(pos), button, buttons, keys);
    QCoreApplication::sendEvent(View.viewport(), &event);
  }

  QString SelectedNames() const {
    QStringList names;
    for (const TdtpShape* shape : Document.SelectedShapes()) names << shape->GetName();
    return names.join(' ');
  }

  TdtpDocumentView View;
  TdtpDocument& Document = View.Document();
};

inline void ExpectRect(const TFloatRect& expected, const TdtpShape& shape, const std::string& what = {},
                       double tolerance = 0.01) {
  const TFloatRect actual = shape.DocRect();
  EXPECT_NEAR(expected.Left, actual.Left, tolerance) << what;
  EXPECT_NEAR(expected.Top, actual.Top, tolerance) << what;
  EXPECT_NEAR(expected.Right, actual.Right, tolerance) << what;
  EXPECT_NEAR(expected.Bottom, actual.Bottom, tolerance) << what;
}
