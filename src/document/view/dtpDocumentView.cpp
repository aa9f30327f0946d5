#include "document/view/dtpDocumentView.h"

#include "document/drawn/dtpGroupShape.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/text/dtpTextBaseShape.h"
#include "document/view/dtpCursors.h"
#include "document/view/dtpMouse.h"
#include "document/view/dtpPagePicture.h"
#include "foundation/core/LoggedObject.h"
#include "platform/images/ImageInfo.h"
#include "platform/text/Numbers.h"
#include "shell/state/Translation.h"

#include <QContextMenuEvent>
#include <QMessageBox>
#include <QScrollBar>

#include <algorithm>

namespace {

constexpr int AnimationInterval = 50;  // milliseconds
constexpr double ZoomStep = 1.1;
/// Around a page that lies on a ground, on both sides together, in pixels.
constexpr int PageBorder = 20;
/// Small letters and thin twigs are meant also by who points so many pixels beside them.
constexpr int EasilyMissed = 4;

int ToPixels(double length) { return static_cast<int>(Round(length)); }

/// The customer's background or a design's.
bool IsGround(const TdtpShape& shape) { return shape.GetName().contains("BACKGROUND", Qt::CaseInsensitive); }

QRect Around(QPoint pos, int reach) { return {pos - QPoint(reach, reach), pos + QPoint(reach, reach)}; }

bool IsText(const TdtpShape& shape) { return dynamic_cast<const TdtpTextBaseShape*>(&shape); }

/// Also one in a group.
bool IsPhoto(const TdtpShape& shape) {
  bool isPhoto = dynamic_cast<const TdtpCropBitmap*>(&shape);
  for (int i = 0; i < shape.GetShapeCount() && !isPhoto; ++i) isPhoto = IsPhoto(*shape.GetShapes(i));
  return isPhoto;
}

/// Letters, and the parts of a group, belong together also where nothing shows between them.
bool IsHeldByItsBox(const TdtpShape& shape) {
  return IsText(shape) || dynamic_cast<const TdtpGroupShape*>(&shape);
}

/// Whether a shape that shows nothing there may be meant all the same. What is turned, pale or throws a
/// shadow is asked for its pixels, but what is marked and small is always held by its middle.
bool HasBoxAt(TdtpShape& shape, QPoint pos) {
  return shape.GetHitTestInfoAt(pos) != THitTestInfo::htNone ||
         shape.GetHandleHitTestInfoAt(pos) == THitTestInfo::htShape;
}

/// In pixels. Between the strokes of a large letter one still points at it.
int ReachOf(const TdtpShape& shape) {
  const auto* text = dynamic_cast<const TdtpTextBaseShape*>(&shape);
  return std::max(EasilyMissed, text ? ToPixels(text->GetLineHeight() * text->ScreenDpm() / 4) : 0);
}

}  // namespace

TdtpDocumentView::TdtpDocumentView(QWidget* parent)
    : QAbstractScrollArea(parent),
      FDocument(std::make_unique<TdtpDocument>()),
      FPicture(std::make_unique<TdtpPagePicture>(*FDocument)),
      FMouse(std::make_unique<TdtpMouse>(*this)) {
  setFocusPolicy(Qt::StrongFocus);
  setAttribute(Qt::WA_InputMethodEnabled);
  viewport()->setMouseTracking(true);
  viewport()->setAttribute(Qt::WA_OpaquePaintEvent);
  AddEditItem(_("Cut"), QKeySequence::Cut, 24);
  AddEditItem(_("Copy"), QKeySequence::Copy, 3);
  AddEditItem(_("Paste"), QKeySequence::Paste, 22);
  ShowCropHandle(false);
  FDocument->SetView(this);
  startTimer(AnimationInterval, Qt::CoarseTimer);
}

TdtpDocumentView::~TdtpDocumentView() { FDocument->SetView(nullptr); }

void TdtpDocumentView::timerEvent(QTimerEvent*) { FDocument->Animate(); }

// Scrolling. ------------------------------------------------------------------------------------------------

QPoint TdtpDocumentView::ScrollPosition() const {
  return {horizontalScrollBar()->value(), verticalScrollBar()->value()};
}

void TdtpDocumentView::SetScrollBounds(QPoint position, QSize size) {
  FScrollSize = size;
  UpdateScrollbars();
  horizontalScrollBar()->setValue(position.x());
  verticalScrollBar()->setValue(position.y());
  UpdateScrollPosition();
}

void TdtpDocumentView::ScrollBy(int dx, int dy) {
  horizontalScrollBar()->setValue(horizontalScrollBar()->value() + dx);
  verticalScrollBar()->setValue(verticalScrollBar()->value() + dy);
}

void TdtpDocumentView::ScrollTo(const QRect& place) {
  constexpr int border = 10;  // pixels; a shape's frame and handles stand there
  const auto way = [](int start, int length, int room) {
    const int end = start + length;
    if (start >= 0 && end <= room) return 0;
    const auto [least, most] = std::minmax({start - border, end + border - room});
    return std::clamp(0, least, most);
  };
  const QSize shown = ShownSize();
  ScrollBy(way(place.x(), place.width(), shown.width()), way(place.y(), place.height(), shown.height()));
}

/// Qt shows and hides its bars only later, but the page is fitted into what they leave now.
QSize TdtpDocumentView::ShownSize() const {
  const QSize whole = contentsRect().size();
  const int right = FExternalDown ? 0 : verticalScrollBar()->sizeHint().width(),
            below = FExternalAcross ? 0 : horizontalScrollBar()->sizeHint().height();
  // Either bar takes room from the other's direction.
  bool isAcross = FScrollSize.width() > whole.width();
  const bool isDown = FScrollSize.height() > whole.height() - (isAcross ? below : 0);
  isAcross = FScrollSize.width() > whole.width() - (isDown ? right : 0);
  return whole - QSize(isDown ? right : 0, isAcross ? below : 0);
}

void TdtpDocumentView::UpdateScrollbars() {
  const QSize shown = ShownSize(), whole = contentsRect().size();
  const auto policy = [](bool isNeeded) { return isNeeded ? Qt::ScrollBarAlwaysOn : Qt::ScrollBarAlwaysOff; };
  setHorizontalScrollBarPolicy(policy(shown.height() < whole.height()));
  setVerticalScrollBarPolicy(policy(shown.width() < whole.width()));
  horizontalScrollBar()->setRange(0, std::max(FScrollSize.width() - shown.width(), 0));
  horizontalScrollBar()->setPageStep(shown.width());
  verticalScrollBar()->setRange(0, std::max(FScrollSize.height() - shown.height(), 0));
  verticalScrollBar()->setPageStep(shown.height());
  for (const auto& [own, external] :
       {std::pair(horizontalScrollBar(), FExternalAcross), std::pair(verticalScrollBar(), FExternalDown)}) {
    if (!external) continue;
    external->setRange(0, own->maximum());
    external->setPageStep(own->pageStep());
  }
}

/// The view's own bar stays, unseen, and the two follow each other.
void TdtpDocumentView::SetExternalScrollBar(Qt::Orientation orientation, QScrollBar* bar) {
  const bool isAcross = orientation == Qt::Horizontal;
  QScrollBar* own = isAcross ? horizontalScrollBar() : verticalScrollBar();
  if (const QPointer former = std::exchange(isAcross ? FExternalAcross : FExternalDown, bar)) {
    own->disconnect(former);
    former->disconnect(own);
  }
  UpdateScrollbars();
  if (!bar) return;
  bar->setValue(own->value());
  connect(own, &QScrollBar::valueChanged, bar, &QScrollBar::setValue);
  connect(bar, &QScrollBar::valueChanged, own, &QScrollBar::setValue);
}

void TdtpDocumentView::scrollContentsBy(int dx, int dy) {
  FPicture->Scroll({dx, dy});
  UpdateScrollPosition();
}

void TdtpDocumentView::UpdateScrollPosition() {
  const QSize spare = CentersPage ? (ShownSize() - FScrollSize).expandedTo({0, 0}) / 2 : QSize(0, 0);
  const QPoint inset(spare.width(), spare.height());
  if (std::exchange(FInset, inset) != inset) FPicture->Forget(viewport()->rect());
  const QPointF position = QPointF(ScrollPosition() - FInset) / FDocument->ScreenDpm();
  FDocument->WindowPos = dtpPoint(position);
  UpdateRulers();
  viewport()->update();
  if (OnUpdateScrollPosition) OnUpdateScrollPosition();
}

void TdtpDocumentView::resizeEvent(QResizeEvent*) {
  const int before = std::exchange(FPrevWidth, width());
  if (before != width() && (before == 0 || FDocument->ZoomPercent == 100))
    SetZoomPercent(FDocument->ZoomPercent);
  UpdateScrollbars();
  if (CentersPage) UpdateScrollPosition();
}

// Zoom. -----------------------------------------------------------------------------------------------------

void TdtpDocumentView::ZoomByFactor(double factor) {
  const QPointF middle = viewport()->rect().toRectF().center();
  const auto scaled = [&](QPoint old) {
    return old.isNull() ? old : ((middle + old) * factor - middle).toPoint();
  };
  const QPoint position = scaled(ScrollPosition());
  FDocument->SetScreenDpm(static_cast<float>(FDocument->ScreenDpm() * factor));
  SetScrollBounds(position,
                  {ToPixels(FScrollSize.width() * factor), ToPixels(FScrollSize.height() * factor)});
  Repaint(TLayer::Page);
}

void TdtpDocumentView::ZoomIn() {
  FDocument->ZoomPercent *= static_cast<float>(ZoomStep);
  ZoomByFactor(ZoomStep);
}

void TdtpDocumentView::ZoomOut() {
  FDocument->ZoomPercent /= static_cast<float>(ZoomStep);
  ZoomByFactor(1 / ZoomStep);
}

/// True when the page now needs a scroll bar, which leaves less room for it.
bool TdtpDocumentView::FitWidth(int room) {
  const TdtpPage& page = *FDocument->GetCurrentPage();
  const bool hasGround = FDocument->Settings().ViewStyle == vsPrintLayout;
  const float length = hasGround ? page.CurbedRect().Width() : page.DocWidth();
  FDocument->SetScreenDpm(static_cast<float>(room - (hasGround ? PageBorder + 2 : 2)) / length);
  FDocument->AdjustSizeToPage();
  return ShownSize().width() < room;
}

void TdtpDocumentView::ZoomToWidth() {
  if (!HasRoom() || !FDocument->GetCurrentPage()) return;
  if (FitWidth(contentsRect().width())) FitWidth(ShownSize().width());
}

void TdtpDocumentView::ZoomWidth() {
  FDocument->ZoomPercent = 100;
  ZoomToWidth();
}

void TdtpDocumentView::ZoomPage() {
  const TdtpPage* page = FDocument->GetCurrentPage();
  if (!page) return;
  const int border = FDocument->Settings().ViewStyle == vsPrintLayout ? 2 * PageBorder : 1;
  const QSizeF room = contentsRect().size() - QSize(border, border);
  FDocument->SetScreenDpm(
      static_cast<float>(std::min(room.width() / page->DocWidth(), room.height() / page->DocHeight())));
  FDocument->AdjustSizeToPage();
  if (page->DocWidth() > 0 && room.width() > 0)
    FDocument->ZoomPercent =
        static_cast<float>(page->DocWidth() * FDocument->ScreenDpm() / room.width() * 100);
}

void TdtpDocumentView::SetZoomPercent(float value) {
  if (!AutoWidth) return;
  FDocument->ZoomPercent = value;
  ZoomToWidth();
  if (value != 100 && HasRoom()) ZoomByFactor(value / 100);
}

void TdtpDocumentView::AdjustSizeToPage() {
  const TFloatRect page = FDocument->GetCurrentPage()->ParentRect(false);
  const int border = FDocument->Settings().ViewStyle == vsPrintLayout ? PageBorder : 0;
  SetScrollBounds({0, 0}, {ToPixels(page.Width() * FDocument->ScreenDpm()) + border,
                           ToPixels(page.Height() * FDocument->ScreenDpm()) + border});
  Repaint(TLayer::Page);
}

// Rulers. ---------------------------------------------------------------------------------------------------

void TdtpDocumentView::SetRulerTop(TdtpRsRuler* value) {
  FRulerTop = value;
  ConnectRuler(value);
}

void TdtpDocumentView::SetRulerLeft(TdtpRsRuler* value) {
  FRulerLeft = value;
  ConnectRuler(value);
}

void TdtpDocumentView::SetRulerCorner(TdtpRsRulerCorner* value) {
  FRulerCorner = value;
  UpdateRulers();
}

void TdtpDocumentView::SetRulerUnits(TRulerUnit value) {
  FRulerUnits = value;
  UpdateRulers();
}

/// Guides are pulled out of it onto the page.
void TdtpDocumentView::ConnectRuler(TdtpRsRuler* ruler) {
  UpdateRulers();
  if (!ruler) return;
  ruler->OnRulerEvent = [this, ruler](TRulerMouse kind, const QMouseEvent& event) {
    TdtpPage* page = FDocument->GetCurrentPage();
    if (!page) return;
    const QPoint pos = viewport()->mapFromGlobal(event.globalPosition().toPoint());
    if (kind == TRulerMouse::Down) ruler->setCursor(dtpCursors::ForGuide(ruler->IsHorizontal()));
    if (kind == TRulerMouse::Up) ruler->unsetCursor();
    page->RulerOnEvent(ruler->IsHorizontal(), kind, pos);
    if (kind != TRulerMouse::Move) return;
    ShowHairLines(pos);
    if (OnMouseMove)
      OnMouseMove(QMouseEvent(QEvent::MouseMove, pos, event.globalPosition(), event.button(), event.buttons(),
                              event.modifiers()));
  };
}

void TdtpDocumentView::UpdateRulers() {
  const TdtpPage* page = FDocument->GetCurrentPage();
  if (!page) return;
  // Rulers begin at the view's outer edge.
  const QPointF origin = page->ScreenToShape(QPoint(-frameWidth(), -frameWidth())) * FDocument->ScreenDpm();
  for (const auto& [ruler, offset] : {std::pair(FRulerTop, origin.x()), std::pair(FRulerLeft, origin.y())}) {
    if (!ruler) continue;
    ruler->SetUnits(FRulerUnits);
    ruler->SetOffset(offset);
    ruler->SetScreenDpm(FDocument->ScreenDpm());
  }
  if (FRulerCorner) FRulerCorner->SetUnits(FRulerUnits);
}

void TdtpDocumentView::ShowHairLines(QPoint pos) {
  if (FRulerTop) FRulerTop->SetHairLinePos(pos.x() + frameWidth());
  if (FRulerLeft) FRulerLeft->SetHairLinePos(pos.y() + frameWidth());
}

// Shapes. ---------------------------------------------------------------------------------------------------

void TdtpDocumentView::InsertShapeByClick(std::unique_ptr<TdtpShape> shape) {
  setFocus();
  FMouse->DoInsertShape(std::move(shape), imBySingleClick);
}

void TdtpDocumentView::InsertShapeByDrag(std::unique_ptr<TdtpShape> shape) {
  setFocus();
  FMouse->DoInsertShape(std::move(shape), imByRectangle);
}

THitTestInfo TdtpDocumentView::GetHitTestInfoAt(QPoint pos, TdtpShape*& shape) const {
  // The whole box of a text that is being edited belongs to its caret and its menu.
  if (TdtpShape* edited = FDocument->Interaction.EditedShape; edited && edited->IsInBounds(pos)) {
    shape = edited;
    return THitTestInfo::htShape;
  }
  const THitTestInfo hit = GetFrontHitAt(pos, shape);
  const bool isOnEdge = hit != THitTestInfo::htNone && hit != THitTestInfo::htShape;
  const bool isDrawnHandle = isOnEdge && shape->HeldHandle();
  if (isDrawnHandle || FDocument->Settings().ReadOnly) return hit;
  TdtpShape* seen = SeenAt(pos, isOnEdge ? shape : nullptr, hit);
  if (!seen || seen == shape) return hit;
  shape = seen;
  return THitTestInfo::htShape;
}

/// What a person means who points there: the foremost shape that shows something, but for the background and
/// what it hides. Letters that are hit are always meant. Over all else, one in front that shows nothing there
/// counts if it stands on it, as a caption on its photo, and was missed by little, is marked, or is a text or
/// a group. Where nothing shows, what was missed by little or is marked counts; null is for neither, and then
/// the foremost box is meant. `side` is the marked shape of which a side lies there, and `hit` tells which:
/// over itself and over any photo that side counts, but for the upper and the lower edge of a text.
TdtpShape* TdtpDocumentView::SeenAt(QPoint pos, TdtpShape* side, THitTestInfo hit) const {
  const auto shows = [&](TdtpShape& each, int reach) {
    return FPicture->IsPaintedIn(each, Around(pos, std::min(reach, ReachOf(each))));
  };
  TdtpShape* seen = nullptr;
  std::vector<TdtpShape*> before;
  for (int i = FDocument->GetShapeCount() - 1; i >= 0 && !seen; --i) {
    TdtpShape& each = *FDocument->GetShapes(i);
    if (!each.Visible()) continue;
    if (IsGround(each) && each.IsInBounds(pos)) break;
    if (!each.AllowSelect()) continue;
    if (shows(each, &each == side ? 1 : 0))  // its frame is drawn just beside it
      seen = &each;
    else if (&each == side || HasBoxAt(each, pos) || (IsText(each) && shows(each, EasilyMissed)))
      before.push_back(&each);
  }
  if (seen && IsText(*seen)) return seen;  // who hits letters means them
  std::ranges::stable_partition(before, &TdtpShape::Selected);
  const auto counts = [&](TdtpShape& each) { return !seen || FPicture->StandsOn(each, *seen); };

  // Letters and thin twigs that were missed. Large letters are held from further away, but not at a side. The
  // side of a picture comes before what lies behind it.
  const int sideIndex = side && !IsText(*side) ? side->GetIndex() : -1;
  for (int reach = 1; reach <= (side ? EasilyMissed : 16); reach *= 2)
    for (TdtpShape* each : before)
      if (each->GetIndex() > sideIndex && shows(*each, reach) && counts(*each)) return each;
  // In many layouts photos touch, and the sides of one lie on the other. A text can be wider than its photo.
  const bool isPulled =
      side && (!IsText(*side) || hit == THitTestInfo::htLeft || hit == THitTestInfo::htRight);
  if (side && seen && (side == seen || (isPulled && IsPhoto(*seen)))) return side;
  // Empty boxes, the marked ones first.
  for (TdtpShape* each : before) {
    const bool isHeld = each->Selected() || (seen && IsHeldByItsBox(*each));
    if (isHeld && counts(*each)) return each;
  }
  return seen;
}

/// The text whose letters a press there means, if it is another than the one that is being edited. The bare
/// box of another ends no editing.
TdtpShape* TdtpDocumentView::OtherTextAt(QPoint pos) const {
  TdtpShape* seen = SeenAt(pos);
  const bool isOther = seen && IsText(*seen) && !seen->IsEditing() &&
                       FPicture->IsPaintedIn(*seen, Around(pos, ReachOf(*seen)));
  return isOther ? seen : nullptr;
}

THitTestInfo TdtpDocumentView::GetFrontHitAt(QPoint pos, TdtpShape*& shape) const {
  shape = nullptr;
  if (FDocument->Settings().ReadOnly) return THitTestInfo::htNone;
  const auto firstHit = [&](auto test) {
    for (int i = FDocument->GetShapeCount() - 1; i >= 0; --i) {
      shape = FDocument->GetShapes(i);
      if (const THitTestInfo hit = test(*shape); hit != THitTestInfo::htNone) return hit;
    }
    shape = nullptr;
    return THitTestInfo::htNone;
  };
  const THitTestInfo handle = firstHit([pos](TdtpShape& each) { return each.GetHandleHitTestInfoAt(pos); });
  if (handle != THitTestInfo::htNone) return handle;
  return firstHit([pos](const TdtpShape& each) {
    return each.Visible() && each.AllowSelect() ? each.GetHitTestInfoAt(pos) : THitTestInfo::htNone;
  });
}

/// The hints and days of the catalogue cannot be selected, but answer a double click.
THitTestInfo TdtpDocumentView::GetHitTestInfoDblClickAt(QPoint pos, TdtpShape*& shape) const {
  TdtpShape* seen = SeenAt(pos);
  for (int i = FDocument->GetShapeCount() - 1; i >= 0; --i) {
    TdtpShape& each = *FDocument->GetShapes(i);
    const QString name = each.GetName();
    const bool answers =
        each.AllowSelect() ? !seen || seen == &each : name.startsWith("HINT") || name.startsWith("CALENDER");
    if (!each.Visible() || !answers) continue;
    const THitTestInfo hit = each.GetHitTestInfoDblClickAt(pos, shape);
    if (hit != THitTestInfo::htNone) return hit;
    if (seen != &each || dynamic_cast<TdtpGroupShape*>(seen)) continue;
    shape = seen;  // it was missed by little
    return THitTestInfo::htShape;
  }
  shape = nullptr;
  return THitTestInfo::htNone;
}

void TdtpDocumentView::AcceptFileDrop(const QString& file, QPoint pos) {
  const TdtpPage* page = FDocument->GetCurrentPage();
  if (!page || FDocument->Settings().ReadOnly) return;
  try {
    ReadImageInfo(file);  // a picture must not give way to something else
  } catch (const std::exception& error) {
    LogExceptAction("TdtpDocumentView", "AcceptFileDrop", error, eaRemoved, file, llWarn);
    return;
  }
  TdtpShape* below = nullptr;
  if (GetHitTestInfoAt(pos, below) == THitTestInfo::htShape) {
    if (auto* picture = dynamic_cast<TdtpBitmapShape*>(below)) picture->Image().LoadFromFile(file);
    return;
  }
  auto picture = std::make_unique<TdtpSnapBitmap>();
  picture->Image().LoadFromFile(file);
  const TFloatPoint place = dtpPoint(page->ScreenToShape(pos));
  picture->DocMove(place.X, place.Y);
  FDocument->ShapeAdd(std::move(picture));
}

// What the document asks for. -------------------------------------------------------------------------------

void TdtpDocumentView::CancelInteraction() { FMouse->Cancel(); }

void TdtpDocumentView::ShowCursor(std::optional<Qt::CursorShape> cursor) {
  if (cursor)
    viewport()->setCursor(*cursor);
  else
    viewport()->unsetCursor();
}

void TdtpDocumentView::ShowMessage(const QString& text) { QMessageBox::information(this, {}, _(text)); }
