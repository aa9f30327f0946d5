/*
 * Shows the photo with its frame and turns mouse pulls into new frames. The frame is kept in photo
 * pixels; PhotoRect and Scale convert it for painting and for finding the edge under the mouse,
 * and mouse distances are converted back before PulledCropFrame applies them. Only pulls by the
 * mouse emit FrameChanged, so the owner can call SetFrame without an echo.
 */
#include "document/crop/CropView.h"

#include "document/crop/CropFrame.h"
#include "platform/graphics/Draw.h"

#include <QMouseEvent>
#include <QPainter>

#include <algorithm>
#include <cmath>

namespace {

constexpr double Margin = 8;  // so that the handles show whole at the edges
// The reach is larger than the drawn handle, which makes it easier to hit.
constexpr double HandleRadius = 6, HandleReach = 11;
const QColor FrameGreen("#1f7a74"), Whitened(255, 255, 255, 127);

Qt::CursorShape CursorFor(Qt::Edges edges) {
  // Pairs of edges are compared before single ones, as a corner would also pass the tests further
  // down.
  if (edges == AllEdges) return Qt::SizeAllCursor;
  if (edges == (Qt::LeftEdge | Qt::TopEdge) || edges == (Qt::RightEdge | Qt::BottomEdge))
    return Qt::SizeFDiagCursor;
  if (edges == (Qt::RightEdge | Qt::TopEdge) || edges == (Qt::LeftEdge | Qt::BottomEdge))
    return Qt::SizeBDiagCursor;
  if (edges & (Qt::LeftEdge | Qt::RightEdge)) return Qt::SizeHorCursor;
  return edges ? Qt::SizeVerCursor : Qt::ArrowCursor;
}

}  // namespace

TCropView::TCropView(QWidget* parent) : QWidget(parent) {
  // Without tracking, Qt reports moves only while a button is held, and the cursor could not show
  // what a press would do.
  setMouseTracking(true);
  setMinimumSize(320, 240);
}

void TCropView::SetPhotoSize(QSizeF size) {
  FPhotoSize = size;
  update();
}

// In a control of 416 by 316 the room is 400 by 300. A photo of 800 by 600 fills it from (8, 8),
// which makes Scale 0.5.
QRectF TCropView::PhotoRect() const {
  const QRectF room = QRectF(rect()).adjusted(Margin, Margin, -Margin, -Margin);
  QRectF photo(QPointF(), FPhotoSize.scaled(room.size(), Qt::KeepAspectRatio));
  photo.moveCenter(room.center());
  return photo.toRect();  // whole pixels, so that the picture need not be stretched
}

QSize TCropView::PictureSize() const { return (PhotoRect().size() * devicePixelRatioF()).toSize(); }

void TCropView::SetPicture(const TBitmap32& picture) {
  // Blending onto white shows a translucent photo as it looks on white paper.
  TBitmap32 paper(picture.Width(), picture.Height(), {0xFFFFFFFF});
  DrawBitmap(paper, {0, 0}, picture, TDrawMode::Blend);
  FPicture = paper.AsImage().convertToFormat(QImage::Format_RGB32);
  update();
}

void TCropView::SetFrame(const QRectF& frame) {
  const QRectF before = FrameOnControl();
  FFrame = frame;
  const double reach = HandleRadius + 2;
  // Repaints the old and the new place together, widened by the handles and their pen; otherwise
  // traces of the old frame would remain.
  update((before | FrameOnControl()).adjusted(-reach, -reach, reach, reach).toAlignedRect());
  if (FSign) FSign->move((FrameOnControl().center() - FSign->rect().center()).toPoint());
}

void TCropView::SetMask(TdtpMaskEffect* mask) {
  FMask = mask;
  // The cached image is recognised by its size alone, so another mask of the same size would go
  // unnoticed if this were not cleared.
  FMaskImage = {};
  update();
}

void TCropView::SetSign(QWidget* sign) {
  FSign = sign;
  FSign->setParent(this);
}

QRectF TCropView::FrameOnControl() const {
  const QRectF photo = PhotoRect();
  const double scale = Scale();
  return {photo.topLeft() + FFrame.topLeft() * scale, FFrame.size() * scale};
}

/// White over what the mask takes away.
const QImage& TCropView::MaskImage(QSize size) {
  // Resizing the frame builds the image anew, moving it does not. FMask must be set, which
  // paintEvent checks.
  if (FMaskImage.size() == size) return FMaskImage;
  TByteMap map(size.width(), size.height(), 255);
  FMask->PaintMasks(map, {QPoint(0, 0), size});
  FMaskImage = QImage(size, QImage::Format_ARGB32);
  for (int y = 0; y < size.height(); ++y) {
    auto* row = reinterpret_cast<quint32*>(FMaskImage.scanLine(y));
    // A map value of 255 stays clear, 0 becomes white with alpha 127 like the surroundings of the
    // frame, and 128 gives 127 - 63 = 64.
    for (int x = 0; x < size.width(); ++x)
      row[x] = 0x00FFFFFF | static_cast<quint32>(127 - map.Line(y)[x] * 127 / 255) << 24;
  }
  return FMaskImage;
}

void TCropView::paintEvent(QPaintEvent*) {
  QPainter painter(this);
  const QRectF photo = PhotoRect(), frame = FrameOnControl();
  painter.drawImage(photo, FPicture);
  // Taking the frame out of the photo leaves up to four strips, so the inside keeps its colours.
  for (const QRect& strip : QRegion(photo.toRect()) - frame.toRect()) painter.fillRect(strip, Whitened);

  painter.setRenderHint(QPainter::Antialiasing);
  if (const QSize size = frame.size().toSize(); FMask && !size.isEmpty())
    painter.drawImage(frame, MaskImage(size));

  // A dark line under a narrower white one keeps the frame visible on bright and dark photos
  // alike.
  painter.setPen(QPen(QColor(0, 0, 0, 90), 4));
  painter.drawRect(frame);
  painter.setPen(QPen(Qt::white, 2));
  painter.drawRect(frame);
  painter.setPen(QPen(FrameGreen, 2));
  painter.setBrush(Qt::white);
  for (const double x : {frame.left(), frame.center().x(), frame.right()})
    for (const double y : {frame.top(), frame.center().y(), frame.bottom()})
      if (QPointF(x, y) != frame.center()) painter.drawEllipse(QPointF(x, y), HandleRadius, HandleRadius);
}

void TCropView::resizeEvent(QResizeEvent*) {
  // The frame itself stays, but its place on the control changes with the scale, so the sign has
  // to be moved again.
  SetFrame(FFrame);
  emit PictureSizeChanged();
}

Qt::Edges TCropView::EdgesAt(QPointF place) const {
  const QRectF frame = FrameOnControl();
  if (!frame.adjusted(-HandleReach, -HandleReach, HandleReach, HandleReach).contains(place)) return {};
  Qt::Edges edges;
  // Of a small frame the nearer side is meant.
  const bool isLeft = place.x() < frame.center().x(), isTop = place.y() < frame.center().y();
  // With a frame from 100 to 300, a press at 292 is 8 away from the right side and takes it. If
  // the height is near no side, only the width is pulled; near no side at all, the whole frame
  // moves.
  if (std::abs(place.x() - (isLeft ? frame.left() : frame.right())) <= HandleReach)
    edges |= isLeft ? Qt::LeftEdge : Qt::RightEdge;
  if (std::abs(place.y() - (isTop ? frame.top() : frame.bottom())) <= HandleReach)
    edges |= isTop ? Qt::TopEdge : Qt::BottomEdge;
  return edges ? edges : AllEdges;
}

void TCropView::mousePressEvent(QMouseEvent* event) {
  if (event->button() != Qt::LeftButton) return;
  FPulled = EdgesAt(event->position());
  FPulledFrom = event->position();
  FFrameBefore = FFrame;
}

void TCropView::mouseMoveEvent(QMouseEvent* event) {
  if (!FPulled) return setCursor(CursorFor(EdgesAt(event->position())));
  // Each step starts from the frame at the press and the whole way since then, so limits reached
  // on the way leave no lasting offset. At a scale of 0.1, 10 pixels of the mouse are 100 of the
  // photo.
  SetFrame(PulledCropFrame(FFrameBefore, FPulled, (event->position() - FPulledFrom) / Scale(), FPhotoSize,
                           FLeast));
  emit FrameChanged();
}

// No edges means that nothing is being pulled, and moves only set the cursor again.
void TCropView::mouseReleaseEvent(QMouseEvent*) { FPulled = {}; }
