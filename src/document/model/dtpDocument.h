#pragma once

#include "document/model/IDocumentView.h"
#include "document/model/dtpDocumentEvents.h"
#include "document/model/dtpPage.h"
#include "document/model/dtpUndo.h"
#include "document/shapes/ShapeHost.h"
#include "document/text/dtpFontManager.h"

enum TdtpViewerModeType { vmBrowse, vmEdit, vmTextSelect, vmZoom, vmSlideshow };
enum TdtpViewerStateType { vsNone, vsDrag, vsSelect, vsBeforeInsert, vsInsert, vsEdit };
enum TdtpHandlePainterType { hpStippleHandle, hpW2K3Handle, hpCustomHandle };
enum TdtpDocPerformanceType { dpMemoryOverSpeed, dpSpeedOverMemory };

/// What the mouse is about. The view fills it in; shapes ask for it while they are dragged.
struct TdtpInteraction {
  TdtpViewerStateType State = vsNone;
  THitTestInfo HitInfo = THitTestInfo::htNone;
  TFloatPoint DragPosDoc, DragDeltaDoc;  ///< where it began and how far it went, by the page's surroundings
  TdtpShape* DraggedShape = nullptr;
  TdtpShape* EditedShape = nullptr;
};

/// The document is in the middle of something that no other work may disturb.
class EDocumentWorking : public std::logic_error {
 public:
  EDocumentWorking() : std::logic_error("Threading error (working already)") {}
};

/// What a customer designs: pages, the container that they are stored in, the selection, undo and clipboard.
/// It needs no window; a view shows it and gives it mouse and keys.
///
/// Opening reads only the first page, the others when they are asked for. Whoever opens documents has
/// registered the classes of shapes before.
class TdtpDocument : public ShapeHost, public TdtpDocumentEvents {
 public:
  TdtpDocument();
  ~TdtpDocument() override;
  TdtpDocument(const TdtpDocument&) = delete;
  TdtpDocument& operator=(const TdtpDocument&) = delete;

  void New();    ///< one empty page
  void Clear();  ///< no page at all, and a new document's settings
  void ClearDoc();

  // Loading and saving. -------------------------------------------------------------------------------------
  void LoadFromFile(const QString& file);
  void LoadFromStream(QIODevice& source);
  /// From what the container already holds.
  void LoadFromArchive();
  /// Reads a page once more, and raises once more what is wrong with it.
  void LoadPageFromXml(int index);
  /// A kill at any moment leaves the old file or the new one, whole. After an error everything that was not
  /// saved still counts as changed.
  void SaveToFile(const QString& file);
  void SaveToStream(QIODevice& target);  ///< a copy: the document itself is no more saved than before
  void SaveChanges();                    ///< into the container, and with ArchiveDirect into its file
  void LoadFromXml(TXmlNode node);       ///< the settings alone
  void SaveToXml(TXmlNode node);
  bool ArchiveDirect = false;
  bool UndoPastSave = false;  ///< steps can be undone although the document was saved meanwhile
  TnqStorage& Archive() { return FPlaces->Archive; }
  QString FileName() const { return FPlaces->DocumentFile; }

  bool Modified() const { return FModified; }
  void SetModified(bool value) override;
  void ForceUpgradeFromPreviousVersion() override { FUpgradeFromPreviousVersion = true; }

  // Pages, counted from 0. ----------------------------------------------------------------------------------
  int GetPageCount() const { return static_cast<int>(FPages.size()); }
  void SetPageCount(int value);
  TdtpPage* GetPages(int index) const;  ///< null outside the range; perhaps not read yet
  TdtpPage* GetLoadedPages(int index) const;
  TdtpPage* GetCurrentPage() const { return GetPages(FCurrentPageIndex); }
  int PageIndexOf(const TdtpPage* page) const;
  int CurrentPageIndex() const { return FCurrentPageIndex; }
  /// Reads the page where needed. One that cannot be read raises each time, and the old one stays current.
  void SetCurrentPageIndex(int value);
  void SetCurrentPage(const TdtpPage* page) { SetCurrentPageIndex(PageIndexOf(page)); }
  int PageAdd(std::unique_ptr<TdtpPage> page = nullptr);
  void PageInsert(int index, std::unique_ptr<TdtpPage> page = nullptr);
  void PageDelete(int index);
  std::unique_ptr<TdtpPage> PageExtract(int index);
  void PageMove(int oldIndex, int newIndex);
  void PageCopy(int oldIndex, int newIndex);

  // Shapes of the current page. -----------------------------------------------------------------------------
  float PageWidth() const { return GetCurrentPage() ? GetCurrentPage()->DocWidth() : 0; }
  float PageHeight() const { return GetCurrentPage() ? GetCurrentPage()->DocHeight() : 0; }
  void SetPageWidth(float value) const;
  void SetPageHeight(float value) const;
  int GetShapeCount() const;
  TdtpShape* GetShapes(int index) const;
  int ShapeAdd(std::unique_ptr<TdtpShape> shape);
  void ShapeInsert(int index, std::unique_ptr<TdtpShape> shape);
  void ShapeDelete(int index);
  void ShapeExchange(int i, int j);
  std::unique_ptr<TdtpShape> ShapeExtract(TdtpShape* shape);
  void ShapeRemove(TdtpShape& shape) override;
  bool AutoDeleteShape = true;  ///< shapes may take themselves off the page

  // Selection: top-level shapes of the current page, back to front. -----------------------------------------
  std::vector<TdtpShape*> SelectedShapes() const;
  int GetSelectionCount() const { return static_cast<int>(SelectedShapes().size()); }
  bool HasSelection() const { return GetSelectionCount() > 0; }
  /// The first one below 0, null past the end.
  TdtpShape* GetSelection(int index) const;
  void ClearSelection();
  void AddToSelection(TdtpShape* shape);  ///< or takes it out again
  void AcceptSelectBorder();              ///< selects what the rubber band touches
  /// A way that the mouse went, in pixels of the view; its size may be negative.
  QRect GetScreenRect(TFloatPoint point, TFloatPoint delta) const;
  bool CheckAllowMove() const;
  void DeleteSelectedShapes();
  TdtpShape* GetFocusedShape() const;
  void SetFocusedShape(TdtpShape* value);

  void AlignLeft();
  void AlignRight();
  void AlignTop();
  void AlignBottom();
  void AlignCenter();
  void AlignMiddle();
  void AlignHorizontalPageCenter();
  void AlignVerticalPageCenter();  ///< all together
  void MoveBack();
  void MoveFront();
  void MoveToBackground();
  void MoveToForeground();
  void Group();
  void Ungroup();

  // Clipboard. ----------------------------------------------------------------------------------------------
  QString SelectionToText() const;
  int SelectionFromText(const QString& text);  ///< how many shapes were added
  void Copy();
  void Cut();
  /// The corner of what is pasted goes to a place, or away from where it was copied; millimetres.
  void Paste(bool isAbsolute, float offsetX, float offsetY);
  bool HasClipboardData() const;
  bool UseClipboard() const { return FUseClipboard; }
  void SetUseClipboard(bool value);
  const TdtpPage* ClipboardPage() const { return FClipboardPage; }
  bool CanBitmapPaste = true, CanTextPaste = true;

  // Undo. ---------------------------------------------------------------------------------------------------
  void Undo();
  void Redo();
  void UndoClear() { FUndo.Clear(); }
  int UndoCount() const { return static_cast<int>(FUndo.Undos().size()); }
  int RedoCount() const { return static_cast<int>(FUndo.Redos().size()); }
  const TdtpCommand* GetUndos(int index) const;  ///< oldest first; null outside the range
  void SetUndoEnabled(bool value) { FUndo.SetUndoEnabled(value); }
  bool PerformCommand(const TdtpCommand& command);  ///< false when nobody knows the shape
  bool GetUndoEnabled() const override { return FUndo.GetUndoEnabled(); }
  bool GetRedoEnabled() const override { return FUndo.GetRedoEnabled(); }
  void UndoAdd(TdtpCommand command) override { FUndo.UndoAdd(std::move(command)); }
  void RedoAdd(TdtpCommand command) override { FUndo.RedoAdd(std::move(command)); }
  void BeginUndo() override;
  void EndUndo() override;
  void DisableUndo() override { FUndo.Disable(); }
  void EnableUndo() override { FUndo.Enable(); }
  void NextUndoNoRepeatedPropertyChange() override { FUndo.NextUndoNoRepeatedPropertyChange(); }

  // Settings. Setters change nothing when the value is the same. --------------------------------------------
  const TdtpDocumentSettings& Settings() const { return FSettings; }
  void SetDefaultMarginLeft(float value) { SetDefaultLook(&TdtpPageLook::MarginLeft, value); }
  void SetDefaultMarginTop(float value) { SetDefaultLook(&TdtpPageLook::MarginTop, value); }
  void SetDefaultMarginRight(float value) { SetDefaultLook(&TdtpPageLook::MarginRight, value); }
  void SetDefaultMarginBottom(float value) { SetDefaultLook(&TdtpPageLook::MarginBottom, value); }
  void SetDefaultGridSize(float value) { SetDefaultLook(&TdtpPageLook::GridSize, value); }
  void SetDefaultGridColor(TColor value) { SetDefaultLook(&TdtpPageLook::GridColor, value); }
  void SetDefaultPageColor(TColor value);
  void SetDefaultBackgroundTiled(bool value);
  TdtpBitmapResource& DefaultBackgroundImage() { return FDefaultBackgroundImage; }
  void SetDefaultPageWidth(float value);  ///< default pages take it too
  void SetDefaultPageHeight(float value);
  void SetShowMargins(bool value) { SetStored(FSettings.ShowMargins, value); }
  void SetShowPageShadow(bool value) { SetStored(FSettings.ShowPageShadow, value); }
  void SetPageShadowColor(TColor value);
  void SetThumbnailWidth(int value);
  void SetThumbnailHeight(int value);
  void SetStoreThumbnails(bool value) { FSettings.StoreThumbnails = value; }
  void SetFontEmbedding(bool value) { FSettings.FontEmbedding = value; }
  void SetHandleColor(TColor value) { FSettings.HandleColor = value; }
  void SetHandleEdgeColor(TColor value) { FSettings.HandleEdgeColor = value; }
  void SetHotzoneScrolling(TdtpHZScrollingType value) { FSettings.HotzoneScrolling = value; }
  void SetSnapToGrid(bool value) { FSettings.SnapToGrid = value; }
  void SetSnapToGuides(bool value) { FSettings.SnapToGuides = value; }
  void SetStepAngle(float value) { FSettings.StepAngle = value; }
  void SetUseDocumentBoard(bool value) { SetShown(FSettings.UseDocumentBoard, value); }
  void SetGuidesToFront(bool value) { SetShown(FSettings.GuidesToFront, value); }
  void SetGuidesVisible(bool value) { SetShown(FSettings.GuidesVisible, value); }
  void SetQuality(TStretchFilter value) { SetShown(FSettings.Quality, value); }
  TColor GuideColor() const { return FGuideColor; }
  void SetGuideColor(TColor value);
  TdtpHelperMethodType HelperMethod() const { return FHelperMethod; }
  void SetHelperMethod(TdtpHelperMethodType value) { SetShown(FHelperMethod, value); }
  TColor Color() const { return FColor; }  ///< of the ground around the page
  void SetColor(TColor value) { SetShown(FColor, value); }
  bool PaintEditBorder() const override { return FPaintEditBorder; }
  void SetPaintEditBorder(bool value) { SetShown(FPaintEditBorder, value); }
  /// The mark on photos of too low a resolution; a PNG file.
  void SetPictQuality(const QString& file);
  float HitSensitivity() const { return FHitSensitivity; }
  void SetHitSensitivity(float value);
  void SetShowHint(bool value) { FShowHint = value; }
  void SetEffectSort(bool value) { FEffectSort = value; }
  TdtpHandlePainterType HandlePainter = hpStippleHandle;
  TdtpDocPerformanceType Performance = dpMemoryOverSpeed;
  bool OptimizedPrinting = false;  ///< leaves out parts of a page that show nothing but its colour

  // The view. -----------------------------------------------------------------------------------------------
  void SetView(IDocumentView* view);  ///< null when it goes
  IDocumentView* View() const { return FView; }
  bool HasView() const override { return FView != nullptr; }
  void Repaint();
  /// Millimetres of the current page's surroundings to pixels of the view, and back.
  QPointF DocToScreen(QPointF point) const override;
  QPointF ScreenToDoc(QPointF point) const override;
  float ScreenDpm() const override { return FSettings.ScreenDpm; }
  void SetScreenDpm(float value);
  float GetScreenDPI() const { return ScreenDpm() * 25.4F; }
  void SetScreenDPI(float value) { SetScreenDpm(value / 25.4F); }
  /// The place that stands in the view's left top corner.
  TFloatPoint WindowPos;
  float ZoomPercent = 100;  ///< of the width of the view
  void SetViewStyle(TdtpViewStyleType value);
  void AdjustSizeToPage();  ///< puts the page where it belongs on its ground
  void GuidesMoved();
  TdtpViewerModeType Mode() const { return FMode; }
  void SetMode(TdtpViewerModeType value);  ///< a read-only document cannot be edited
  void SetReadOnly(bool value);
  TdtpInteraction Interaction;
  /// The next part of what happens by itself: one thumbnail, and the shapes' own animation. The view calls it
  /// every 50 ms.
  void Animate();
  bool AutoPageUpdate = false;    ///< outdated thumbnails are painted when all is quiet
  int PageUpdateInterval = 2000;  ///< for that many milliseconds

  // Editing in place. ---------------------------------------------------------------------------------------
  void DoEditStart(TdtpShape* shape);
  void DoEditClose(bool accept) override;
  void DoMarkedReplaced() override;

  // Brackets. -----------------------------------------------------------------------------------------------
  /// Changes of shapes, selection and focus are reported at the end, once each.
  void BeginUpdate() { ++FUpdateNestCount; }
  void EndUpdate();
  template <class TWork>
  void AsOneUpdate(TWork work) {
    BeginUpdate();
    try {
      work();
    } catch (...) {
      EndUpdate();
      throw;
    }
    EndUpdate();
  }
  /// While working, operations on the whole document raise EDocumentWorking.
  void BeginWorking(Qt::CursorShape cursor);
  void EndWorking();
  bool IsWorking() const { return FWorkingCount > 0; }
  void CheckNotWorking() const;
  void BeginPrinting() { ++FPrintNestCount; }
  void EndPrinting();
  bool IsPrinting() const { return FPrintNestCount > 0; }
  bool IsLoading() const override { return FLoadingCount > 0; }
  bool IsPaintLocked() const { return FPaintLockCount > 0; }  ///< by a TdtpPaintLock

  // Notices to the host. ------------------------------------------------------------------------------------
  void DoPageChanged(TdtpPage* page);
  void DoShapeListChanged();
  void DoFocusShape(TdtpShape* shape);
  void DoProgress(TdtpProgressType type, int count, int total, double part);
  void DoPrintProgress(double partOfPage);  ///< of the page that was last reported
  void DocumentChanged();

  // What shapes ask and tell. -------------------------------------------------------------------------------
  int GetNewSessionRef() override { return ++FRefCounter; }
  std::shared_ptr<TdtpResourcePlaces> Places() const override { return FPlaces; }
  void LocateFilename(QString& name) const override;
  TdtpFontManager* FontManager() override { return &FFontManager; }
  void DoShapeLoadAdditionalInfo(TdtpShape& shape, TXmlNode node) override;
  void DoShapeSaveAdditionalInfo(TdtpShape& shape, TXmlNode node) override;
  void DoLoadError(TdtpShape& parent, const QString& reason) override;
  void DoDebugOut(const TdtpShape& sender, TWarnStyle style, const QString& message) override;
  void InvalidateShape(TdtpShape& shape) override;
  void InvalidateShapePart(TdtpShape& shape, const TFloatRect& part) override;
  void InvalidateOverlay(TdtpShape& shape) override;
  void DoShapeChanged(TdtpShape& shape) override;
  void DoSelectionChanged() override;
  void DoShapeDestroy(TdtpShape& shape) override;
  THitTestInfo HitInfo() const override { return Interaction.HitInfo; }
  TFloatPoint DragPosDoc() const override { return Interaction.DragPosDoc; }
  bool IsDragging() const override { return Interaction.State == vsDrag; }
  float StepAngle() const override { return FSettings.StepAngle; }
  std::vector<QPoint> SmartHitPoints() const override { return FSmartHitPoints; }
  bool ShowHint() const override { return FShowHint; }
  std::unique_ptr<TdtpHandlePainter> CreateHandlePainter(const TdtpShape& shape) override;
  TColor HandleColor() const override { return FSettings.HandleColor; }
  TColor HandleEdgeColor() const override { return FSettings.HandleEdgeColor; }
  const QImage* CropHandlePicture() const override { return FCropHandlePicture; }
  void SetCropHandlePicture(const QImage* picture) { FCropHandlePicture = picture; }
  const TdtpShape* EditedShape() const override { return Interaction.EditedShape; }
  void SetFocus() override;
  void SetCursor(Qt::CursorShape cursor) override;
  void OnEditEmoticonsInClipboard(const QByteArray& text) override;
  bool EffectSort() const override { return FEffectSort; }
  bool ShowsQualityWarnings() const override { return FMode == vmEdit; }
  const TBitmap32* QualityPicture() const override;
  bool DrawQualityIndicator(TdtpShape& shape, TBitmap32& image, QRect& place, int quality) override;
  void DoPictureMissing(TdtpShape& shape, const QString& file) override;
  void DoPictureBack(TdtpShape& shape) override;
  TdtpShape* CurrentPageShape() override { return GetCurrentPage(); }

 private:
  friend class TdtpPaintLock;
  class TLoading {
   public:
    explicit TLoading(TdtpDocument& document) : FDocument(document) { ++FDocument.FLoadingCount; }
    ~TLoading() { --FDocument.FLoadingCount; }
    TLoading(const TLoading&) = delete;
    TLoading& operator=(const TLoading&) = delete;

   private:
    TdtpDocument& FDocument;
  };
  struct TExtent;

  template <class T>
  void SetShown(T& setting, T value) {
    if (setting == value) return;
    setting = value;
    Repaint();
  }
  template <class T>
  void SetStored(T& setting, T value) {
    if (setting == value) return;
    setting = value;
    DocumentChanged();
    Repaint();
  }
  template <class T>
  void SetDefaultLook(T TdtpPageLook::*setting, T value) {
    SetStored(FSettings.DefaultLook.*setting, value);
  }
  void UpdateDefaultPageThumbnails();
  void UpdateAllPageThumbnails();
  bool IsOnCurrentPage(const TdtpShape& shape) const;
  void Forget(const TdtpShape& shape);

  void SetEditedShape(TdtpShape* value);
  void StopEditing();
  void UpdateNextThumbnail();
  bool CanBeRead(TdtpPage& page);
  int NearestReadable(int index);

  void ClearPages();
  void LeaveCurrentPage();
  std::unique_ptr<TdtpPage> CopyOf(TdtpPage& page);
  void ShowNewPlace(int index, const TdtpPage* former);
  std::unique_ptr<TdtpPage> TakeOutPage(int index);
  void PagesFromChanged(int index);

  void Load(const std::function<void(TnqStorage&)>& open);
  void Save(const std::function<bool(TnqStorage&)>& write);
  void StoreChanges();
  void StorePage(int index);
  void StoreThumbnail(int index);
  void SaveHeader();

  bool MayPaste(const QString& className) const;
  QString ClipboardText() const;
  void SwapWhere(int i, int j);
  void Align(const std::function<void(TdtpShape&, const TExtent&)>& place);

  std::shared_ptr<TdtpResourcePlaces> FPlaces = std::make_shared<TdtpResourcePlaces>();
  TdtpFontManager FFontManager;
  TdtpDocumentSettings FSettings;
  TdtpBitmapResource FDefaultBackgroundImage;
  std::vector<std::unique_ptr<TdtpPage>> FPages;
  int FCurrentPageIndex = -1;
  TdtpUndo FUndo;
  bool FModified = false, FUpgradeFromPreviousVersion = false, FCannotBeSaved = false;
  qint64 FModifiedTick = 0;

  TdtpShape* FFocusedShape = nullptr;
  const TdtpPage* FClipboardPage = nullptr;
  QString FInternalClipboard;
  bool FUseClipboard = true;

  IDocumentView* FView = nullptr;
  TdtpViewerModeType FMode = vmEdit;
  TdtpHelperMethodType FHelperMethod = hmNone;
  TColor FGuideColor{0x0000FF}, FColor = TextToColor("clBtnFace").value();
  bool FPaintEditBorder = true, FShowHint = false, FEffectSort = true, FIsAnimating = false,
       FIsAdjusting = false;
  TBitmap32 FPictQuality;
  const QImage* FCropHandlePicture = nullptr;
  float FHitSensitivity = 1;
  std::vector<QPoint> FSmartHitPoints;

  int FProgressCount = 0, FProgressTotal = 0;
  int FUpdateNestCount = 0, FWorkingCount = 0, FPrintNestCount = 0, FLoadingCount = 0, FPaintLockCount = 0,
      FRefCounter = 0;
  bool FMustCallShapeChanged = false, FMustCallSelectionChanged = false, FMustCallFocusShape = false;
};

/// Registers the page itself; called beside the registrations of the shapes.
void RegisterPageClass();
