#pragma once

#include "document/graphics/DeviceContext.h"
#include "document/graphics/dtpHandles.h"
#include "document/graphics/dtpTransform.h"
#include "document/shapes/FontStyle.h"
#include "document/shapes/ShapeAnchors.h"
#include "document/shapes/dtpCommand.h"
#include "document/storage/dtpResource.h"

#include <QPointer>
#include <QRegion>

#include <functional>
#include <memory>
#include <vector>

class QMenu;
class ShapeHost;

/// Limits in millimetres; 0 is none.
struct TFloatSizeConstraint {
  float MinHeight = 0, MinWidth = 0, MaxHeight = 0, MaxWidth = 0;
};

/// Whose millimetres a rectangle counts in.
enum class TShapeSpace { Own, Parent };

/// What the mouse looks like while it places a new shape.
enum class TdtpInsertCursor { Cross, Line, Arrow, Rectangle, Ellipse, Text, Image };

/// A mouse event over a shape, in screen pixels.
struct TShapeMouse {
  bool Left = false, Right = false, Shift = false, Ctrl = false;
  QPoint Pos;
};

/// Everything that can stand on a page, and the page itself: a rectangle in its parent's millimetres with an
/// angle (positive turns counter-clockwise), permissions, a name and tags, and the children that it owns, in
/// painting order. Shapes ask their document (ShapeHost) for what lies outside them; without one they work
/// too.
class TdtpShape : public IHandledShape {
 public:
  TdtpShape();
  ~TdtpShape() override;
  TdtpShape(const TdtpShape&) = delete;
  TdtpShape& operator=(const TdtpShape&) = delete;

  /// The name under which documents store it; every class that is registered has its own.
  virtual QString ClassName() const { return "TdtpShape"; }

  // Children. ---------------------------------------------------------------------------------------------
  int GetShapeCount() const { return static_cast<int>(FShapes.size()); }
  TdtpShape* GetShapes(int index) const;  ///< null outside the range
  int GetIndex() const;                   ///< in the parent; -1 without one
  int ShapeIndexOf(const TdtpShape* shape) const;
  int ShapeAdd(std::unique_ptr<TdtpShape> shape);
  void ShapeInsert(int index, std::unique_ptr<TdtpShape> shape);
  void ShapeDelete(int index);
  int ShapeRemove(TdtpShape* shape);
  std::unique_ptr<TdtpShape> ShapeExtract(TdtpShape* shape);
  void ShapeExchange(int i, int j);
  void ShapeClear();
  /// Deletes the children but for those that the shape made itself.
  virtual void Clear();
  /// Adds a new shape and hands it back, for further settings.
  template <class T>
  T& ShapeAddNew(std::unique_ptr<T> shape) {
    T& added = *shape;
    ShapeAdd(std::move(shape));
    return added;
  }
  /// A first child that stands there while the shape has no content of its own.
  void CreatePlaceholder(std::unique_ptr<TdtpShape> placeholder);
  void SetIsPlaceHolderVisible(bool value);
  virtual bool IsPlaceHolder() const { return false; }

  TdtpShape* Parent() const { return FParent; }
  ShapeHost* Document() const { return FDocument; }
  virtual void SetDocument(ShapeHost* value);
  TnqStorage* Archive() const;  ///< the document's container; null without one
  virtual void AddArchiveResourceNames(QStringList& names) const;

  // Notices. ----------------------------------------------------------------------------------------------
  void BeginUpdate() { ++FUpdateCount; }
  void EndUpdate();
  virtual void Changed();
  void Invalidate();        ///< shows the shape again, and its parents' caches are stale
  void InvalidateSimple();  ///< shows it again
  void MustRegenerate();    ///< its own cache and those of its parents are stale
  void Refresh();
  virtual void Regenerate();  ///< after a change that the children take part in
  std::function<void(TdtpShape&)> OnChange, OnDblClick, OnResize;

  // Plain properties. Setters report a change only when the value differs. ----------------------------------
  virtual QString GetName() const { return FName; }
  void SetName(const QString& value);
  int Tag() const { return FTag; }
  void SetTag(int value);
  QString TagVariant() const { return FTagVariant; }
  void SetTagVariant(const QString& value);
  QString Hint() const { return FHint.isEmpty() ? FName : FHint; }
  void SetHint(const QString& value) { FHint = value; }
  bool ShowHint() const;
  void SetShowHint(bool value);
  bool ParentShowHint() const { return FParentShowHint; }
  void SetParentShowHint(bool value) { FParentShowHint = value; }
  bool Visible() const { return FVisible; }
  void SetVisible(bool value);
  /// Visibility as only a painting or loading finds it out: nobody is told.
  void SetIsShown(bool value) { FVisible = value; }
  int MasterAlpha() const { return FMasterAlpha; }
  void SetMasterAlpha(int value);
  bool Mirrored() const { return FMirrored; }
  void SetMirrored(bool value);
  bool Flipped() const { return FFlipped; }
  void SetFlipped(bool value);
  bool Selected() const { return FSelected; }
  virtual void SetSelected(bool value);
  bool Modified() const { return FModified; }
  virtual void SetModified(bool value);
  bool AllowEdit() const { return FAllowEdit; }
  void SetAllowEdit(bool value) { FAllowEdit = value; }
  bool AllowDelete() const { return FAllowDelete; }
  void SetAllowDelete(bool value) { FAllowDelete = value; }
  bool AllowMove() const { return FAllowMove; }
  void SetAllowMove(bool value) { FAllowMove = value; }
  bool AllowResize() const override { return FAllowResize; }
  void SetAllowResize(bool value) { FAllowResize = value; }
  bool AllowRotate() const override { return FAllowRotate; }
  void SetAllowRotate(bool value) { FAllowRotate = value; }
  bool AllowSelect() const { return FAllowSelect; }
  void SetAllowSelect(bool value);
  TShapeAnchors Anchors() const { return FAnchors; }
  void SetAnchors(TShapeAnchors value);
  bool Grouped() const { return FGrouped; }
  void SetGrouped(bool value);
  bool PreserveAspect() const { return FPreserveAspect; }
  virtual void SetPreserveAspect(bool value);
  float AspectRatio() const { return FAspectRatio; }
  void FixAspectRatio();
  TFloatSizeConstraint& Constraints() { return FConstraints; }
  /// Shapes that set no smallest height of their own stay large enough to be caught again.
  static constexpr float SmallestSize = 10;
  float MinDocHeight() const { return FMinDocHeight; }
  void SetMinDocHeight(float value) { FMinDocHeight = value; }
  bool AutoCreated() const { return FAutoCreated; }
  void SetAutoCreated(bool value) { FAutoCreated = value; }
  bool MustCache() const { return FMustCache; }
  void SetMustCache(bool value) { FMustCache = value; }
  int SessionRef() const { return FSessionRef; }
  TdtpInsertCursor InsertCursor() const { return FInsertCursor; }
  void SetInsertCursor(TdtpInsertCursor value) { FInsertCursor = value; }
  virtual TdtpResourceStorage GetStorage() const { return rsEmbedded; }
  virtual void SetStorage(TdtpResourceStorage /*value*/) {}
  /// Photo boxes rebuild their picture at the next painting.
  bool Update() const { return FUpdate; }
  void SetUpdate(bool value) { FUpdate = value; }

  // Place and size, in the parent's millimetres.
  // -------------------------------------------------------------
  float DocLeft() const { return FDocLeft; }
  float DocTop() const { return FDocTop; }
  float DocWidth() const override { return FDocWidth; }
  float DocHeight() const override { return FDocHeight; }
  float DocRight() const { return FDocLeft + FDocWidth; }
  float DocBottom() const { return FDocTop + FDocHeight; }
  float DocAngle() const { return FDocAngle; }
  TFloatRect DocRect() const { return {FDocLeft, FDocTop, DocRight(), DocBottom()}; }
  void SetDocLeft(float value);
  void SetDocTop(float value);
  virtual void SetDocWidth(float value);
  virtual void SetDocHeight(float value);
  void SetDocRight(float value) { SetDocWidth(value - FDocLeft); }
  void SetDocBottom(float value) { SetDocHeight(value - FDocTop); }
  void SetDocRect(const TFloatRect& r) { SetDocBounds(r.Left, r.Top, r.Width(), r.Height()); }
  /// The right and bottom edges count as inside.
  void SetDocBoundsAsTRect(float left, float top, float right, float bottom) {
    SetDocBounds(left, top, right - left + 1, bottom - top + 1);
  }
  void SetDocBounds(float left, float top, float width, float height);
  virtual void SetDocBoundsAndAngle(float left, float top, float width, float height, float angle);
  /// While the mouse drags: no notices, and all children keep their place in proportion.
  void SetDocBoundsAndAngleDrag(float left, float top, float width, float height, float angle);
  // The three parts of the above: they store, and tell nobody.
  void SetDocPosition(float left, float top) { FDocLeft = left, FDocTop = top; }
  virtual void SetDocSize(float width, float height);
  virtual void SetDocAngle(float value);
  void DocMove(float left, float top) { SetDocBounds(left, top, FDocWidth, FDocHeight); }
  void DocResize(float width, float height) { SetDocBounds(FDocLeft, FDocTop, width, height); }
  void DocRotate(float angle);  ///< about its middle
  void DocRotateDrag(float angle);
  void Grow(float dx, float dy);
  void SetDocCenter(float x, float y);
  /// Takes the size of its children and holds them together.
  void FindFittingBounds();

  /// The edges of the turned shape; setting one moves it.
  float Left() const { return ParentRect(false).Left; }
  float Top() const { return ParentRect(false).Top; }
  float Right() const { return ParentRect(false).Right; }
  float Bottom() const { return ParentRect(false).Bottom; }
  void SetLeft(float value) { DocMove(FDocLeft + value - Left(), FDocTop); }
  void SetTop(float value) { DocMove(FDocLeft, FDocTop + value - Top()); }
  void SetRight(float value) { DocMove(FDocLeft + value - Right(), FDocTop); }
  void SetBottom(float value) { DocMove(FDocLeft, FDocTop + value - Bottom()); }
  TFloatRect ParentRect(bool includeCurbs) const;
  TFloatRect RealRect() const { return ParentRect(false); }
  TFloatRect GetUnionRect() const;  ///< around the children
  TFloatRect CurbedRect() const;    ///< own millimetres
  float CurbedWidth() const { return CurbedRect().Width(); }
  float CurbedHeight() const { return CurbedRect().Height(); }

  /// Margins outside the rectangle into which the shape draws, such as for a shadow.
  void SetCurbSize(float thickness) { SetCurbSizes(thickness, thickness, thickness, thickness); }
  void SetCurbSizes(float left, float top, float right, float bottom);
  const TFloatRect& StoredCurbs() const { return FStoredCurbs; }
  const TFloatRect& EffectiveCurbs() const { return FCurbs; }
  /// Widens the curbs by what this shape needs.
  virtual void ValidateCurbSizes(TFloatRect& curbs) const;
  void CheckCurbs();

  // Coordinates. --------------------------------------------------------------------------------------------
  QPointF ShapeToParent(QPointF point) const;
  QPointF ParentToShape(QPointF point) const;
  QPointF ShapeToDoc(QPointF point) const;
  QPointF DocToShape(QPointF point) const;
  QPointF DocToShapeMove(QPointF move) const;
  QPointF ShapeToScreen(TFloatPoint point) const override;
  QPointF ScreenToShape(QPointF point) const;
  QPointF ScreenToShapeMove(QPointF move) const { return DocToShapeMove(move / ScreenDpm()); }
  float ScreenDpm() const;
  virtual TFloatPoint AdjustToGrid(TFloatPoint point) const;

  // Painting. -----------------------------------------------------------------------------------------------
  /// The whole target shows `rect`.
  void RenderShape(TBitmap32& target, const TFloatRect& rect, const TDeviceContext& context,
                   TShapeSpace space);
  /// The shape alone and upright, stretched to the size, with a margin around it; an empty bitmap for
  /// impossible sizes.
  TBitmap32 ExportToBitmap(int width, int height, TStretchFilter filter, TDeviceType device,
                           int curbSize = 0);
  virtual bool GetHasEffects() const { return FMirrored || FFlipped; }
  bool GetMustCache() const;
  bool HasCache() const { return FCacheDIB != nullptr; }
  bool CacheIsValid() const { return FCacheDIB && FCacheDpm > 0; }
  const TBitmap32* CacheDIB() const { return FCacheDIB.get(); }
  /// Pixels of the cache; (-1, -1) without a valid one.
  QPointF ShapeToCache(QPointF point) const;
  QPointF ScreenToCache(QPointF point) const { return ShapeToCache(ScreenToShape(point)); }
  void CacheFree();
  void CacheDrop();  ///< the children's too

  /// Through the transform of the painting that is under way.
  const TdtpTransform& Transform() const { return FTransform; }
  QPointF ShapeToFloat(QPointF point) const { return FTransform.XFormP(point); }
  QPoint ShapeToPoint(QPointF point) const { return RoundPoint(ShapeToFloat(point)); }
  int ShapeToPixel(double length) const { return RoundPoint({0, FTransform.VerticalScale(length)}).y(); }
  double GetScale() const { return FTransform.Matrix().A; }  ///< pixels per millimetre
  QRect CanvasRect() const;
  /// Whether the screen shows on it what a print leaves out: hints and warnings.
  virtual bool HasScreenElements();
  /// 1 where the picture is good enough to be printed.
  virtual int QualityIsGood() { return 1; }
  virtual const TBitmap32* GetPictImage() { return nullptr; }
  /// Lets other threads decode what painting for this context will take. True when all of that is there.
  virtual bool PreparePictures(const TDeviceContext& context);
  /// Frees decoded pictures; they are read again when someone needs them.
  virtual void DropPictures();
  virtual void PaintCrop(TFloatPoint /*delta*/) {}
  virtual void ResizeCrop(int /*steps*/) {}

  // Handles and mouse. --------------------------------------------------------------------------------------
  virtual void CreateHandles();
  TdtpHandlePainter* Handles() const { return FHandles.get(); }
  TColor HandleColor() const override;
  TColor HandleEdgeColor() const override;
  const QImage* CropHandlePicture() const override;
  virtual void PaintSelectionBorder(TCanvas& canvas);
  void PaintDragBorder(TCanvas& canvas);
  virtual void PaintInsertBorder(TCanvas& canvas, const QRect& rect, TColor color);

  QRect BoundsRect() const;
  /// The pixels around a part, which counts in own millimetres.
  QRect RectOnScreen(const TFloatRect& part) const;
  QRegion BoundsRegion() const;       ///< with the curbs, screen pixels
  bool IsInBounds(QPoint pos) const;  ///< the same for a single pixel
  virtual QRegion ShapeRegion() const;
  bool IntersectWithRect(const QRect& rect) const { return BoundsRegion().intersects(rect); }
  virtual QRect GetInvalidationRect();  ///< with the handles
  THitTestInfo GetHitTestInfoAt(QPoint pos) const;
  virtual THitTestInfo GetHitTestInfoDblClickAt(QPoint pos, TdtpShape*& shape);
  THitTestInfo GetHandleHitTestInfoAt(QPoint pos);

  bool CanResize(float& width, float& height) const;
  void AdjustToConstraints();  ///< takes the nearest size that is allowed
  bool CanMove(float& left, float& top, float width, float height) const;
  void AcceptDocBounds(float left, float top, float width, float height);
  virtual void AcceptInsertBorder(const TFloatRect& rect);
  /// The handle that the mouse last pressed; null when it was none.
  TdtpHandle* HeldHandle();
  /// What the mouse's way, in page millimetres, makes of the shape; `snap` is the Alt key.
  void CalculateBounds(QPointF move, bool snap, THitTestInfo hit);
  virtual void AcceptDragBorder();
  void AcceptDragBorderDrag();

  /// Filled by the document for a drag: place and size at its start, and the mouse now, in page millimetres.
  TFloatPoint FOldPos, FOldSize, FCurPos;
  /// An align line caught the shape here.
  TFloatPoint FAnchorPosition;
  bool FAnchored = false;
  bool MouseInCrop = false;
  /// Shown instead of the view's menus while the shape has the focus, and while it is edited in place.
  QPointer<QMenu> PopupMenu, EditPopupMenu;

  // Editing in place. The keys are the virtual key codes of Windows.
  // -----------------------------------------
  virtual void Edit();
  virtual void DoDblClick();
  virtual void DoEditClose(bool /*accept*/) {}
  bool IsEditing() const;
  virtual void KeyDown(int /*key*/, Qt::KeyboardModifiers /*shift*/) {}
  virtual void KeyPress(QChar /*key*/) {}
  virtual void KeyUp(int /*key*/, Qt::KeyboardModifiers /*shift*/) {}
  virtual void MouseDown(const TShapeMouse& /*mouse*/) {}
  virtual void MouseMove(const TShapeMouse& /*mouse*/) {}
  virtual void MouseUp(const TShapeMouse& /*mouse*/) {}
  virtual void MouseDblClick(const TShapeMouse& /*mouse*/) {}
  virtual void DoAnimate() {}
  virtual void DoAfterPaste() {}
  virtual void DoAfterLoad() {}
  virtual void DoDelete() {}
  virtual TFloatPoint GetPasteOffset() const { return {10, 10}; }

  // Undo. ---------------------------------------------------------------------------------------------------
  void AddCmdToUndo(TdtpCommandType command, const QString& property, const QString& oldValue);
  void AddCmdToUndo(TdtpCommandType command, const QString& property, int oldValue);
  void AddCmdToUndo(TdtpCommandType command, const QString& property, double oldValue);
  void AddCmdToUndo(TdtpCommandType command, const QString& property, bool oldValue);
  void AddCmdToUndo(TdtpCommandType command, const QString& property, TFontStyles oldValue);
  void AddCmdToUndo(TdtpCommandType command, TdtpShape& child);
  virtual bool PerformCommand(const TdtpCommand& command);
  virtual void SetPropertyByName(const QString& name, const QString& value);
  bool UndoEnabled() const;
  void NextUndoNoRepeatedPropertyChange();

  // Storage. ------------------------------------------------------------------------------------------------
  virtual void SaveToXml(TXmlNode node);
  /// Reads the values as they are: no setter runs, nobody is told.
  virtual void LoadFromXml(TXmlNode node);
  /// With the streams of its resources.
  QByteArray AsBinaryString();
  void SetAsBinaryString(const QByteArray& bytes);
  std::unique_ptr<TdtpShape> CreateCopy();
  void Assign(TdtpShape& source);
  void AssignEvents(const TdtpShape& source);

 protected:
  // What a painting calls, in this order.
  virtual void SetTransformation(const TdtpTransform& transform) { FTransform = transform; }
  virtual void PaintDib(TBitmap32& /*target*/, const TDeviceContext& /*context*/) {}
  /// For shapes that draw with pen and brush. Under what they cover in part, a transparent pixel loses its
  /// colour.
  virtual bool UseCanvasPainting() const { return false; }
  virtual void Paint(TCanvas& /*canvas*/, const TDeviceContext& /*context*/) {}
  virtual void PaintForeground(TBitmap32& /*target*/, const TDeviceContext& /*context*/) {}
  virtual void PaintEffects(TBitmap32& image, const TDeviceContext& context);
  /// After everything else, also the effects.
  virtual void PaintQualitySymbol(TBitmap32& /*image*/, const TDeviceContext& /*context*/) {}
  /// Last of all, and for the screen alone; the target shows `rect`, in own millimetres.
  virtual void RenderScreenElements(TBitmap32& /*target*/, const TFloatRect& /*rect*/) {}
  virtual void RenderShapeDirect(TBitmap32& target, const TFloatRect& rect, const TDeviceContext& context);
  /// Texts under the pen look different at every painting.
  virtual bool KeepsCache() const { return true; }
  /// For handles of a shape's own kinds: how far the mouse's way, in own millimetres, moves and scales it.
  virtual void CalculateCustomHittestBounds(THitTestInfo /*hit*/, QPointF /*way*/, QPointF& /*shift*/,
                                            QPointF& /*scale*/) {}
  /// A memo's corners pull only its width, and its height follows the text.
  virtual bool IsMemo() const { return false; }
  /// Into the undo or the redo list; only then is it worth to make a step.
  bool IsRecording() const;
  void AddCommand(TdtpCommand command);

  ShapeHost* FDocument = nullptr;
  TdtpShape* FParent = nullptr;
  std::vector<std::unique_ptr<TdtpShape>> FShapes;

  QString FName, FHint, FTagVariant;
  int FTag = 0, FMasterAlpha = 255, FSessionRef = 0;
  bool FAllowEdit = true, FAllowDelete = true, FAllowResize = true, FAllowMove = true, FAllowRotate = true,
       FAllowSelect = true;
  bool FVisible = true, FMirrored = false, FFlipped = false, FGrouped = false, FPreserveAspect = false;
  bool FSelected = false, FModified = false, FMustCache = false, FAutoCreated = false, FUpdate = false;
  bool FShowHint = false, FParentShowHint = false;
  TdtpInsertCursor FInsertCursor = TdtpInsertCursor::Cross;
  TShapeAnchors FAnchors = saDefault | saLeftLock | saTopLock;

  float FDocLeft = 0, FDocTop = 0, FDocWidth = 0, FDocHeight = 0, FDocAngle = 0;
  float FAspectRatio = 0, FMinDocHeight = 0;
  TFloatSizeConstraint FConstraints;
  TFloatRect FStoredCurbs, FCurbs;

  TdtpTransform FTransform;
  std::unique_ptr<TdtpHandlePainter> FHandles;
  int FDragHandle = -1;

 private:
  struct TUnreadChild {
    int Index;  ///< how many children stood before it
    std::shared_ptr<TXmlDocument> Content;
  };

  void SetParent(TdtpShape* value);
  void LoadChild(TXmlNode node, int position);
  void StoreAngle(float value);
  void LayOutChildren(float width, float height, bool isDrag);
  TFloatPoint OriginTurnedTo(float angle) const;
  QRect CacheExtents(double dpm) const;
  float CacheDpmFor(const TDeviceContext& context) const;
  bool CacheSuits(const TDeviceContext& context);
  void BuildCache(const TDeviceContext& context);
  void RenderShapeCached(TBitmap32& target, const TFloatRect& rect, const TDeviceContext& context,
                         TShapeSpace space);
  std::vector<QPointF> Corners(const TFloatRect& rect) const;
  QPolygon CornersOnScreen(const TFloatRect& rect) const;
  THitTestInfo GetSmartHitInfoAt(QPoint pos) const;

  double FCos = 1, FSin = 0;
  int FUpdateCount = 0;
  bool FMustCallChanged = false;
  std::unique_ptr<TBitmap32> FCacheDIB;
  float FCacheDpm = 0;
  TDeviceType FCacheDevice = TDeviceType::dtScreen;
  /// What the running drag proposes.
  TFloatPoint FDragPos, FDragSize;
  float FDragAngle = 0;
  /// Children that could not be read; they are written back as they came.
  std::vector<TUnreadChild> FUnreadChildren;
};
