#pragma once

#include "document/model/dtpDocument.h"
#include "document/view/dtpRsRuler.h"
#include "document/view/dtpShapeHint.h"

#include <QAbstractScrollArea>
#include <QMenu>
#include <QPointer>

class QMimeData;
class TdtpMouse;
class TdtpPagePicture;

enum TMultiSelectMethodType { msmShift, msmCtrl, msmSimple };

/// What a view tells its host, at once. Places are pixels of the view.
struct TdtpDocumentViewEvents {
  using TMouseEvent = std::function<void(const QMouseEvent&)>;
  using TNotifyShapeEvent = std::function<void(TdtpShape*)>;

  /// After the press has changed the selection. None comes for a press that places a shape, moves a guide or
  /// goes to the text that is being edited.
  TMouseEvent OnMouseDown;
  TMouseEvent OnMouseUp;  ///< after all else; none after a guide
  TMouseEvent OnMouseMove, OnClick;
  /// True: the host has dealt with it, and nothing is edited in place.
  std::function<bool(const QMouseEvent&)> OnDblClick;
  std::function<void()> OnBeforeCtrlV;  ///< pastes instead of the document
  /// A photo was dropped on another box, and both are to swap.
  std::function<void(TdtpShape& source, TdtpShape& target)> OnShapeExchange;
  TNotifyShapeEvent OnShapeInsertStart;
  TNotifyShapeEvent OnShapeInsertClosed;  ///< null: it was not placed
  std::function<void()> OnUpdateScrollPosition;
};

/// The window that shows the current page of its document and lets a person work on it with mouse and keys.
///
/// The page is painted once and kept. Handles, caret, guides and rubber band are painted over it at every
/// paint event, so they cost next to nothing while they move.
class TdtpDocumentView : public QAbstractScrollArea, public TdtpDocumentViewEvents, private IDocumentView {
  Q_OBJECT
 public:
  explicit TdtpDocumentView(QWidget* parent = nullptr);
  ~TdtpDocumentView() override;

  TdtpDocument& Document() { return *FDocument; }
  const TdtpDocument& Document() const { return *FDocument; }

  // Scrolling, in pixels. -----------------------------------------------------------------------------------
  QPoint ScrollPosition() const;
  QSize ScrollSize() const { return FScrollSize; }
  void SetScrollBounds(QPoint position, QSize size);
  void ScrollBy(int dx, int dy);  ///< no further than to the ends
  /// Only as far as it takes to show a place, in pixels of the view; one that is larger than the view may
  /// fill it. For what a command has added where no mouse has chosen the place.
  void ScrollTo(const QRect& place);

  // Zoom. At 100 percent the page is as wide as the view. ---------------------------------------------------
  void ZoomIn();
  void ZoomOut();
  void ZoomByFactor(double factor);  ///< the middle of the view stays where it is
  void ZoomWidth() override;
  void ZoomPage();
  void SetZoomPercent(float value);  ///< only with AutoWidth
  bool AutoWidth = true;             ///< the page follows the width of the view
  bool CentersPage = false;  ///< one that is smaller than the view lies in its middle, not in its corner

  // Around the page. The host places the rulers. ------------------------------------------------------------
  void SetRulerTop(TdtpRsRuler* value);
  void SetRulerLeft(TdtpRsRuler* value);
  void SetRulerCorner(TdtpRsRulerCorner* value);
  TRulerUnit RulerUnits() const { return FRulerUnits; }
  void SetRulerUnits(TRulerUnit value);
  /// A bar of the host that scrolls the page in place of the view's own; null brings that back.
  void SetExternalScrollBar(Qt::Orientation orientation, QScrollBar* bar);
  /// For where the focused shape has none. A text that is being edited has a menu of its own.
  void SetPopupMenu(QMenu* value) { FPopupMenu = value; }
  /// The handle by which a photo is moved in its box, at rest and below the mouse. For an empty picture the
  /// view draws one itself.
  void SetCropHandlePictures(QImage normal, QImage hover);
  TdtpHintPauses HintPauses;

  // Editing. ------------------------------------------------------------------------------------------------
  TMultiSelectMethodType MultiSelectMethod = msmSimple;
  bool AllowKeyInput = true;
  bool AlignLine = false;  ///< shapes catch at the edges of others, and a line shows it
  /// A new shape waits for the click that places it, or for the rectangle that it is to fill.
  void InsertShapeByClick(std::unique_ptr<TdtpShape> shape);
  void InsertShapeByDrag(std::unique_ptr<TdtpShape> shape);
  /// A picture file was dropped: into the picture that lies there, or as a new one.
  void AcceptFileDrop(const QString& file, QPoint pos);
  /// What shapes carry that are dragged out of the window; without it they stay inside.
  std::function<QMimeData*()> DragSource;

  /// What a person means: a handle that is drawn, else what shows there, else what is marked, else the
  /// foremost box. It looks at painted pixels, so no movement of the mouse may ask it.
  THitTestInfo GetHitTestInfoAt(QPoint pos, TdtpShape*& shape) const;
  /// Finds shapes inside others, too.
  THitTestInfo GetHitTestInfoDblClickAt(QPoint pos, TdtpShape*& shape) const;

  // Kept for the host; the view does not go by them.
  // ---------------------------------------------------------
  bool ScrollWithMouseWheel = true;
  int ErrorCode = 0;
  QPointer<QMenu> EditPopupMenu;

 protected:
  void paintEvent(QPaintEvent* event) override;
  void resizeEvent(QResizeEvent* event) override;
  void scrollContentsBy(int dx, int dy) override;
  void timerEvent(QTimerEvent* event) override;
  bool event(QEvent* event) override;
  bool viewportEvent(QEvent* event) override;
  void contextMenuEvent(QContextMenuEvent* event) override;
  void mousePressEvent(QMouseEvent* event) override;
  void mouseMoveEvent(QMouseEvent* event) override;
  void mouseReleaseEvent(QMouseEvent* event) override;
  void mouseDoubleClickEvent(QMouseEvent* event) override;
  void wheelEvent(QWheelEvent* event) override;
  void keyPressEvent(QKeyEvent* event) override;
  void keyReleaseEvent(QKeyEvent* event) override;
  void inputMethodEvent(QInputMethodEvent* event) override;
  QVariant inputMethodQuery(Qt::InputMethodQuery query) const override;
  bool focusNextPrevChild(bool next) override;

 private:
  friend class TdtpMouse;

  // What the document asks for.
  void Repaint(TLayer layer) override;
  void Repaint(TLayer layer, const QRect& part) override;
  void AdjustSizeToPage() override;
  void UpdateRulers() override;
  void CancelInteraction() override;
  void TakeFocus() override { setFocus(); }
  void EditingChanged() override { updateMicroFocus(Qt::ImEnabled); }
  void ShowCursor(std::optional<Qt::CursorShape> cursor) override;
  void ShowMessage(const QString& text) override;

  bool HasRoom() const { return FPrevWidth > 0; }  ///< none before it is first shown, and then it fits itself
  void ZoomToWidth();
  bool FitWidth(int room);
  QSize ShownSize() const;
  void UpdateScrollbars();
  void UpdateScrollPosition();
  void ConnectRuler(TdtpRsRuler* ruler);
  /// As GetHitTestInfoAt, but by the shapes' places alone: quick enough for every movement of the mouse.
  THitTestInfo GetFrontHitAt(QPoint pos, TdtpShape*& shape) const;
  TdtpShape* SeenAt(QPoint pos, TdtpShape* side = nullptr, THitTestInfo hit = THitTestInfo::htNone) const;
  TdtpShape* OtherTextAt(QPoint pos) const;
  void ShowHairLines(QPoint pos);
  void ShowCropHandle(bool isUnderMouse);
  QMenu* GetPopupMenu();

  bool MayPaintPage() const;
  void PaintOverlay(QPainter& painter);
  void PaintHelpLines(TCanvas& canvas);

  void TypeIntoShape(const QString& characters);
  void AddEditItem(const QString& text, QKeySequence::StandardKey shortcut, char16_t character);

  std::unique_ptr<TdtpDocument> FDocument;
  std::unique_ptr<TdtpPagePicture> FPicture;
  std::unique_ptr<TdtpMouse> FMouse;
  QSize FScrollSize;
  QPoint FInset;  ///< by which a centred page is moved
  int FPrevWidth = 0;
  QPointer<TdtpRsRuler> FRulerTop, FRulerLeft;
  QPointer<TdtpRsRulerCorner> FRulerCorner;
  TRulerUnit FRulerUnits = ruMilli;
  QPointer<QMenu> FPopupMenu;
  QMenu FEditPopup;
  QPointer<QScrollBar> FExternalAcross, FExternalDown;
  QImage FCropHandle, FCropHandleHover;
};
