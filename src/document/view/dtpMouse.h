#pragma once

#include "document/view/dtpDocumentView.h"
#include "document/view/dtpHotzone.h"
#include "document/view/dtpShapeHint.h"

#include <QBasicTimer>

enum TdtpInsertModeType { imBySingleClick, imByRectangle };

/// The mouse over a document: selects, drags shapes and handles, draws the rubber band, places new shapes,
/// moves guides, and gives a text that is being edited what belongs to it.
///
/// What is going on stands in the document's Interaction. Shapes change while they are dragged; letting go
/// ends a drag, and does not change them once more.
class TdtpMouse : public QObject {
 public:
  explicit TdtpMouse(TdtpDocumentView& view);
  ~TdtpMouse() override;

  void Press(const QMouseEvent& event);
  void Move(const QMouseEvent& event);
  void Release(const QMouseEvent& event);
  void DoubleClick(const QMouseEvent& event);
  void Wheel(const QWheelEvent& event);
  void Leave();
  void EndWithoutRelease(Qt::MouseButtons held);

  void DoInsertShape(std::unique_ptr<TdtpShape> shape, TdtpInsertModeType mode);
  bool IsInserting() const { return FInsertShape != nullptr; }
  /// Whatever has begun ends without effect.
  void Cancel();

  void PaintOutline(TCanvas& canvas) const;

 protected:
  void timerEvent(QTimerEvent* event) override;

 private:
  /// What is held while the mouse moves. Scrolling moves the page below a mouse that rests.
  struct TState {
    QPoint Pos;
    bool Left = false, Right = false, Shift = false, Ctrl = false, Alt = false;
  };
  /// A dragged shape before the drag; its number finds it again, if it is still there.
  struct TOldPlace {
    int SessionRef;
    TFloatRect Rect;
    float Angle;
  };
  static TState StateOf(const QMouseEvent& event);
  static TShapeMouse ShapeMouse(const TState& mouse);

  TdtpDocument& Document() const { return FView.Document(); }
  TdtpInteraction& Now() const { return FView.Document().Interaction; }
  TFloatPoint DocPoint(QPoint pos) const { return dtpPoint(Document().ScreenToDoc(pos)); }
  TFloatPoint PagePoint(QPoint pos) const;
  TFloatPoint AdjustToGrid(TFloatPoint point, const TState& mouse) const;
  TFloatPoint GridPointOfPress(TFloatPoint point, const TState& mouse) const;
  bool IsMovingGuide() const;
  void RepaintOutline();

  bool PressOnPage(const TState& mouse);
  void SelectByPress(TdtpShape& shape, const TState& mouse);
  void SelectAlone(TdtpShape& shape);
  void SelectToEdit(TdtpShape& text);
  void Follow(const TState& mouse);
  void Hover(const TState& mouse);
  QCursor CursorFor(THitTestInfo hit, const TdtpShape* shape) const;
  void ReleaseOnPage(const TState& mouse);
  void DoSelectClose(bool accept);

  void Drag(const TState& mouse, QPointF way, TFloatPoint point);
  void DoDragStart();
  void LeaveOutWhatIsFixed();
  void DoDragClose(bool accept);
  void PutBack();
  QPointF WayOfHandle(TdtpShape& shape, QPointF way, TFloatPoint point) const;
  void DragOut();
  TdtpShape* BoxToExchangeWith(const TdtpShape* photo, const TState& mouse) const;
  void DragPhoto(const TState& mouse, QPointF way);
  void DragShapes(const TState& mouse, QPointF way, TFloatPoint point);
  bool IsDraggedOutOfSight(const TState& mouse) const;
  void Drop(const TState& mouse);
  bool ExchangePhotos(TdtpShape* photo, const TState& mouse, THitTestInfo hit);
  void CatchAtOthers(TdtpShape& shape, THitTestInfo hit);
  void CatchTogether(TdtpShape& leader, THitTestInfo hit);
  void HideAlignLines();

  void DoInsertClose(bool accept);
  void AcceptInsertBorder();
  QRect InsertRect() const;

  void ScrollAtEdge(const TState& mouse);

  TdtpDocumentView& FView;
  TdtpShapeHint FHint;
  TdtpHotzone FHotzone;
  QBasicTimer FHotzoneTimer;
  TState FLast;
  std::vector<TOldPlace> FOldPlaces;
  QPointF FGrip;  ///< from the mouse to the middle of the handle that it holds
  bool FIsClick = false;
  int FWheelRest = 0;
  QRect FOutline;  ///< as it was last painted
  std::unique_ptr<TdtpShape> FInsertShape;
  TdtpInsertModeType FInsertMode = imBySingleClick;
};
