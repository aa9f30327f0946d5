#include "document/view/dtpDocumentView.h"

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

int ToPixels(double length) { return static_cast<int>(Round(length)); }

/// The customer's background or a design's.
bool IsGround(const TdtpShape& shape) { return shape.GetName().contains("BACKGROUND", Qt::CaseInsensitive); }

QRect Around(QPoint pos, int reach) { return {pos - QPoint(reach, reach), pos + QPoint(reach, reach)}; }

/// In pixels. Between the strokes of a large letter one still points at it.
int ReachOfLetters(const TdtpTextBaseShape& text) {
  return std::max(4, ToPixels(text.GetLineHeight() * text.ScreenDpm() / 4));
}

bool IsHit(const TdtpShape& shape, QPoint pos) {
  return shape.Visible() && shape.AllowSelect() && shape.GetHitTestInfoAt(pos) != THitTestInfo::htNone;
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
  if (!shape || !TdtpMouse::IsBody(*shape, hit)) return hit;
  TdtpShape* front = std::exchange(shape, &SeenThrough(*shape, pos));
  return shape == front ? hit : THitTestInfo::htShape;
}

/// What a press on a shape means that shows nothing there.
TdtpShape& TdtpDocumentView::SeenThrough(TdtpShape& front, QPoint pos) const {
  if (dynamic_cast<const TdtpTextBaseShape*>(&front)) return SeenBesideWords(front, pos);
  TdtpShape* photo = PhotoSeenThrough(front, pos);
  return photo ? *photo : front;
}

/// Boxes of texts are much wider than their words, and cover each other and the hearts and photos beside the
/// words. There the nearest letters count, or the picture, unless words of these boxes stand on it. Where
/// nothing shows, a marked text is held by its box.
TdtpShape& TdtpDocumentView::SeenBesideWords(TdtpShape& front, QPoint pos) const {
  std::vector<TdtpTextBaseShape*> texts;  // the marked ones first
  TdtpShape* picture = nullptr;
  for (int i = FDocument->GetShapeCount() - 1; i >= 0 && !picture; --i) {
    TdtpShape& each = *FDocument->GetShapes(i);
    if (IsGround(each) && each.IsInBounds(pos)) break;  // what lies below it is not seen
    if (&each != &front && !IsHit(each, pos)) continue;
    if (auto* text = dynamic_cast<TdtpTextBaseShape*>(&each))
      texts.insert(text->Selected() ? texts.begin() : texts.end(), text);
    else if (FPicture->IsPaintedIn(each, Around(pos, 1)))
      picture = &each;
  }
  if (picture) std::erase_if(texts, [&](auto* text) { return !FPicture->StandsOn(*text, *picture); });
  for (int reach = 1; reach <= 16; reach *= 2)
    for (TdtpTextBaseShape* text : texts)
      if (FPicture->IsPaintedIn(*text, Around(pos, std::min(reach, ReachOfLetters(*text))))) return *text;
  if (!texts.empty()) return *texts.front();
  return picture ? *picture : front;
}

/// The text whose letters a press there means, if it is another than the one that is being edited. The bare
/// box of another ends no editing.
TdtpShape* TdtpDocumentView::OtherTextAt(QPoint pos) const {
  TdtpShape& edited = *FDocument->Interaction.EditedShape;
  auto* text = dynamic_cast<TdtpTextBaseShape*>(&SeenBesideWords(edited, pos));
  const bool isOther =
      text && text != &edited && FPicture->IsPaintedIn(*text, Around(pos, ReachOfLetters(*text)));
  return isOther ? text : nullptr;
}

/// The photo in a wreath, where the wreath itself shows nothing. What has a cache is asked for its pixels
/// anyway, and a marked clipart is held by whatever part of it.
TdtpShape* TdtpDocumentView::PhotoSeenThrough(TdtpShape& front, QPoint pos) const {
  constexpr int reach = 6;  // pixels; a thin twig must be easy to hit
  if (front.GetName() != "CLIPART" || front.Selected() || front.GetMustCache()) return nullptr;
  for (int i = FDocument->GetCurrentPage()->ShapeIndexOf(&front) - 1; i >= 0; --i) {
    TdtpShape& below = *FDocument->GetShapes(i);
    if (!IsHit(below, pos)) continue;
    const bool isPhoto = dynamic_cast<const TdtpCropBitmap*>(&below) && !IsGround(below);
    return isPhoto && !FPicture->IsPaintedIn(front, Around(pos, reach)) ? &below : nullptr;
  }
  return nullptr;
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
  if (handle != THitTestInfo::htNone && handle != THitTestInfo::htShape) return handle;
  // The body of a small marked shape is held also where it shows nothing, but not through what lies in front.
  const TdtpShape* held = shape;
  return firstHit([&](const TdtpShape& each) {
    return &each == held || IsHit(each, pos) ? THitTestInfo::htShape : THitTestInfo::htNone;
  });
}

/// The hints and days of the catalogue cannot be selected, but answer a double click.
THitTestInfo TdtpDocumentView::GetHitTestInfoDblClickAt(QPoint pos, TdtpShape*& shape) const {
  shape = nullptr;
  for (int i = FDocument->GetShapeCount() - 1; i >= 0; --i) {
    TdtpShape& each = *FDocument->GetShapes(i);
    const QString name = each.GetName();
    if (!each.Visible() || !(each.AllowSelect() || name.startsWith("HINT") || name.startsWith("CALENDER")))
      continue;
    const THitTestInfo hit = each.GetHitTestInfoDblClickAt(pos, shape);
    if (hit == THitTestInfo::htNone) continue;
    TdtpShape& seen = each.AllowSelect() ? SeenThrough(each, pos) : each;
    return &seen == &each ? hit : seen.GetHitTestInfoDblClickAt(pos, shape);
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
