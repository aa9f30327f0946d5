/*
 * Governs a document's life from creation to clearing, its settings, its link to the view and the
 * upkeep of thumbnails while nothing else happens. Most setters compare, store, mark what has
 * become outdated and repaint; without a view the repainting falls away and the rest still works.
 * SetModified also notes the time of the change, and UpdateNextThumbnail, driven by Animate, waits
 * until that time lies far enough back.
 */
#include "document/model/dtpDocument.h"

#include "document/graphics/dtpW2K3Handles.h"
#include "document/storage/dtpRasterFormats.h"
#include "foundation/core/LoggedObject.h"

#include <QScopedValueRollback>

#include <algorithm>
#include <chrono>
#include <cmath>

namespace {

constexpr float PageBorder = 10;  // pixels around a page that lies on a ground

// The steady clock does not jump when the system time is set, and only differences between two
// readings are used.
qint64 MillisecondsNow() {
  const auto now = std::chrono::steady_clock::now().time_since_epoch();
  return std::chrono::duration_cast<std::chrono::milliseconds>(now).count();
}

}  // namespace

TdtpDocument::TdtpDocument() {
  FDefaultBackgroundImage.SetPlaces(FPlaces);
  FDefaultBackgroundImage.OnObjectChanged = [this] {
    // Reading a document sets this image too, which must not count as a change by the user.
    if (IsLoading()) return;
    UpdateDefaultPageThumbnails();
    DocumentChanged();
    Repaint();
  };
  SetHitSensitivity(1);
  const TdtpNoRecording quiet(this);
  PageAdd();
  // This comes last, so that the page just added does not leave a fresh document marked as
  // changed.
  SetModified(false);
}

// Members go in reverse order, the pages before this image. A late notice from the image would
// otherwise walk through pages that no longer exist.
TdtpDocument::~TdtpDocument() { FDefaultBackgroundImage.OnObjectChanged = nullptr; }

void TdtpDocument::New() {
  CheckNotWorking();
  // Clear ends by marking the document as changed, so the flag can be reset only after it.
  Clear();
  const TdtpNoRecording quiet(this);
  PageAdd();
  if (FView) FView->ZoomWidth();
  SetModified(false);
  DoPageChanged(nullptr);
}

void TdtpDocument::Clear() {
  ClearDoc();
  // All settings fall back to their defaults in one go, and the chosen ones are copied back one by
  // one. A new setting is therefore reset unless it is added below.
  const TdtpDocumentSettings old = std::exchange(FSettings, {});
  // What the host has chosen for its window and its fonts stays.
  FSettings.ReadOnly = old.ReadOnly;
  FSettings.SnapToGrid = old.SnapToGrid;
  FSettings.SnapToGuides = old.SnapToGuides;
  FSettings.DefaultLook.BackgroundTiled = old.DefaultLook.BackgroundTiled;
  FSettings.FontEmbedding = old.FontEmbedding;
  FSettings.GuidesToFront = old.GuidesToFront;
  FSettings.GuidesVisible = old.GuidesVisible;
  FSettings.ShowPageShadow = old.ShowPageShadow;
  FSettings.PageShadowColor = old.PageShadowColor;
  FSettings.UseDocumentBoard = old.UseDocumentBoard;
  SetModified(true);
  Repaint();
}

void TdtpDocument::ClearPages() {
  // Editing and mouse work end while the shapes they point to still exist; what was being edited
  // is dropped.
  DoEditClose(false);
  if (FView) FView->CancelInteraction();
  // The bracket holds back the notices about shapes, selection and focus until all pages have been
  // emptied.
  AsOneUpdate([this] {
    for (const auto& page : FPages) {
      page->ShapeClear();
      DoShapeDestroy(*page);
    }
  });
  // The index goes first, so that GetCurrentPage gives null from here on. The clipboard page is a
  // bare pointer into the list and must not outlive it.
  FCurrentPageIndex = -1;
  FPages.clear();
  FClipboardPage = nullptr;
  UndoClear();
}

void TdtpDocument::ClearDoc() {
  ClearPages();
  FPlaces->Archive.Clear();
  FPlaces->DocumentFile.clear();
  FFontManager.ClearFontList();
  FDefaultBackgroundImage.Clear();
  FSettings.ModifiedWithVersion = TdtpDocumentSettings::Version;
  FCannotBeSaved = FUpgradeFromPreviousVersion = false;
}

void TdtpDocument::SetModified(bool value) {
  // The time is renewed even when the flag stays the same, so each further change puts off the
  // thumbnails again.
  FModifiedTick = MillisecondsNow();
  if (FModified == value) return;
  FModified = value;
  // Only clearing the flag is passed down to the pages; setting it here marks none of them.
  if (value)
    FSettings.ModifiedWithVersion = TdtpDocumentSettings::Version;
  else
    for (const auto& page : FPages) page->SetModified(false);
}

void TdtpDocument::DocumentChanged() {
  SetModified(true);
  if (OnDocumentChanged) OnDocumentChanged();
}

// The view.
// ---------------------------------------------------------------------------------------------------

void TdtpDocument::SetView(IDocumentView* view) {
  FView = view;
  if (!view) return;
  const TdtpNoRecording quiet(this);
  view->ZoomWidth();
  DoPageChanged(GetCurrentPage());
}

void TdtpDocument::Repaint() {
  if (FView) FView->Repaint(TLayer::Page);
}

void TdtpDocument::GuidesMoved() {
  // Guides behind the shapes belong to the page's layer, so moving them means painting the page
  // again.
  if (FView) FView->Repaint(FSettings.GuidesToFront ? TLayer::Overlay : TLayer::Page);
}

// With WindowPos at 10 mm and 4 pixels per millimetre, a place at 30 mm stands at pixel 80;
// ScreenToDoc leads back from 80 to 30.
QPointF TdtpDocument::DocToScreen(QPointF point) const { return (point - WindowPos) * FSettings.ScreenDpm; }
QPointF TdtpDocument::ScreenToDoc(QPointF point) const {
  return point / FSettings.ScreenDpm + QPointF(WindowPos);
}

void TdtpDocument::SetScreenDpm(float value) {
  // Written this way round, the test refuses not only zero and negative values but also NaN.
  if (FSettings.ScreenDpm == value || !(value > 0)) return;
  FSettings.ScreenDpm = value;
  TdtpPage* page = GetCurrentPage();
  // During printing only the number changes; the page's cache stays and the view is not repainted.
  if (IsPrinting() || !page) return;
  page->CacheDrop();
  page->Regenerate();
  Repaint();
}

void TdtpDocument::AdjustSizeToPage() {
  TdtpPage* page = GetCurrentPage();
  if (FIsAdjusting || !page) return;
  // Moving the page may lead back here; the flag ends such a nested call and is reset even after
  // an exception.
  const QScopedValueRollback<bool> adjusting(FIsAdjusting, true);
  // The border is fixed in pixels: at 4 pixels per millimetre it takes 2.5 mm of the surroundings.
  const float border = FSettings.ViewStyle == vsPrintLayout ? PageBorder / FSettings.ScreenDpm : 0;
  page->AdjustLeftTop(border, border);
  if (FView) FView->AdjustSizeToPage();
}

void TdtpDocument::SetViewStyle(TdtpViewStyleType value) {
  if (FSettings.ViewStyle == value) return;
  FSettings.ViewStyle = value;
  AdjustSizeToPage();
  if (FView) FView->UpdateRulers();
  Repaint();
}

void TdtpDocument::SetMode(TdtpViewerModeType value) {
  if (FMode == value) return;
  StopEditing();
  // In a read-only document a request for vmEdit still ends editing and selection, but the mode
  // stays as it was.
  if (value != vmEdit || !FSettings.ReadOnly) FMode = value;
}

void TdtpDocument::SetReadOnly(bool value) {
  if (FSettings.ReadOnly == value) return;
  FSettings.ReadOnly = value;
  // Lifting the protection does not bring back the editing mode; that takes a call of SetMode.
  if (!value) return;
  StopEditing();
  if (FMode == vmEdit) FMode = vmBrowse;
}

void TdtpDocument::StopEditing() {
  // Unlike ClearPages, this accepts what has been edited so far.
  DoEditClose(true);
  ClearSelection();
  if (FView) FView->CancelInteraction();
}

void TdtpDocument::Animate() {
  // A call that arrives while the former one still runs, perhaps out of OnAnimate, does nothing.
  if (FIsAnimating) return;
  const QScopedValueRollback<bool> animating(FIsAnimating, true);
  UpdateNextThumbnail();
  if (OnAnimate) OnAnimate();
  // The page is looked up after OnAnimate, since the handler may have changed the current one.
  if (const TdtpPage* page = GetCurrentPage())
    for (int i = 0; i < page->GetShapeCount(); ++i) page->GetShapes(i)->DoAnimate();
}

void TdtpDocument::UpdateNextThumbnail() {
  if (!AutoPageUpdate || !GetCurrentPage() || IsWorking()) return;
  // While the mouse is busy the waiting time starts anew, so the full interval passes after it has
  // finished.
  if (Interaction.State != vsNone) FModifiedTick = MillisecondsNow();
  if (MillisecondsNow() - FModifiedTick < PageUpdateInterval) return;
  for (const auto& page : FPages) {
    if (!page->IsThumbnailModified() || page->IsDamaged()) continue;
    try {
      if (page->PrepareThumbnail()) page->UpdateThumbnail();
    } catch (const std::exception& error) {
      // Whoever opens the page hears of it; the others get their pictures all the same.
      page->SetIsThumbnailModified(false);
      LogExceptAction("TdtpDocument", "UpdateNextThumbnail", error, eaRemoved, page->GetName(), llWarn);
    }
    // One page for each call keeps the pause short; the next outdated one follows with the next
    // call.
    return;
  }
}

// Settings.
// ---------------------------------------------------------------------------------------------------

void TdtpDocument::SetDefaultPageColor(TColor value) {
  if (FSettings.DefaultLook.PageColor == value) return;
  UpdateDefaultPageThumbnails();
  SetStored(FSettings.DefaultLook.PageColor, value);
}

void TdtpDocument::SetDefaultBackgroundTiled(bool value) {
  if (FSettings.DefaultLook.BackgroundTiled == value) return;
  UpdateDefaultPageThumbnails();
  SetStored(FSettings.DefaultLook.BackgroundTiled, value);
}

void TdtpDocument::SetDefaultPageWidth(float value) {
  if (FSettings.DefaultPageWidth == value) return;
  SetStored(FSettings.DefaultPageWidth, value);
  // CanBeRead is asked first, so a page that cannot be read keeps its size and does not stop the
  // others.
  for (const auto& page : FPages)
    if (CanBeRead(*page) && page->GetIsDefaultPage()) page->SetDocWidth(value);
}

void TdtpDocument::SetDefaultPageHeight(float value) {
  if (FSettings.DefaultPageHeight == value) return;
  SetStored(FSettings.DefaultPageHeight, value);
  for (const auto& page : FPages)
    if (CanBeRead(*page) && page->GetIsDefaultPage()) page->SetDocHeight(value);
}

void TdtpDocument::SetPageShadowColor(TColor value) {
  SetStored(FSettings.PageShadowColor, value);
  if (FView) FView->UpdateRulers();
}

void TdtpDocument::SetThumbnailWidth(int value) {
  // The exchange stores the new value and hands back the old one for the comparison.
  if (std::exchange(FSettings.ThumbnailWidth, value) != value) UpdateAllPageThumbnails();
}

void TdtpDocument::SetThumbnailHeight(int value) {
  if (std::exchange(FSettings.ThumbnailHeight, value) != value) UpdateAllPageThumbnails();
}

void TdtpDocument::UpdateAllPageThumbnails() {
  // This marks the pages themselves as changed, whereas the method below touches only the mark of
  // their thumbnails.
  for (const auto& page : FPages) page->SetModified(true);
}

void TdtpDocument::UpdateDefaultPageThumbnails() {
  // Whether an unread page follows the defaults cannot be told yet, so its thumbnail counts as
  // outdated too.
  for (const auto& page : FPages)
    if (!page->IsLoaded() || page->GetIsDefaultPage()) page->SetIsThumbnailModified(true);
}

void TdtpDocument::SetGuideColor(TColor value) {
  FGuideColor = value;
  for (const auto& page : FPages) page->PageGuides().SetGuideColor(value);
  Repaint();
}

void TdtpDocument::SetPictQuality(const QString& file) { FPictQuality = TdtpImageFiler::LoadDib(file); }

const TBitmap32* TdtpDocument::QualityPicture() const {
  return FPictQuality.IsEmpty() ? nullptr : &FPictQuality;
}

/// The mouse itself first, then around it from far to near.
void TdtpDocument::SetHitSensitivity(float value) {
  FHitSensitivity = value;
  // Sensitivity 1 gives a reach of 4 and slanted points at 3 by 3, together 21 places. The factor
  // 0.71, about half the root of 2, puts the slanted ones roughly as far away as the reach.
  const int reach = std::max(static_cast<int>(std::nearbyint(4 * value)), 2);
  const int slanted = static_cast<int>(std::nearbyint(0.71 * reach));
  FSmartHitPoints = {{0, 0}};
  for (int k = reach; k > 0; --k)
    for (const QPoint point : {QPoint(k, 0), QPoint(-k, 0), QPoint(0, k), QPoint(0, -k)})
      FSmartHitPoints.push_back(point);
  for (const int x : {slanted, -slanted})
    for (const int y : {slanted, -slanted}) FSmartHitPoints.emplace_back(x, y);
}

std::unique_ptr<TdtpHandlePainter> TdtpDocument::CreateHandlePainter(const TdtpShape& shape) {
  if (HandlePainter == hpW2K3Handle) return std::make_unique<TdtpW2K3HandlePainter>(shape);
  // Without a handler the custom choice falls through to the standard painter.
  if (HandlePainter == hpCustomHandle && OnCreateHandlePainter) return OnCreateHandlePainter(shape);
  return std::make_unique<TdtpHandlePainter>(shape);
}
