/*
 * Lets slider, buttons and list set the view's zoom, with the slider's value being the percent
 * handed to the view. ZoomBy measures the size at which the page fits, sets the slider's range
 * around it and applies the result; the buttons and the slider skip the measuring and go straight
 * to ApplyTrackBar. Resizes of the view are gathered and answered once through the event queue,
 * and page turns measure again only if the page size differs.
 */
#include "editors/creative/interaction/Zoom.h"

#include "editors/creative/context/EditorButtons.h"
#include "editors/creative/context/EditorGuards.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/application/Messages.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/text/Numbers.h"
#include "platform/text/Text.h"
#include "shell/modules/FormResizeLock.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QSlider>
#include <QTimer>

namespace {

constexpr double SmallestZoom = 0.75, LargestZoom = 3;
constexpr int ZoomStep = 5;  // percent of the view's width
constexpr std::pair<const char*, double> ZoomChoices[] = {
    {"300%", LargestZoom}, {"200%", 2}, {"150%", 1.5}, {"Ganze Seite", 1}, {"75%", SmallestZoom}};

int Whole(double value) { return static_cast<int>(Round(value)); }

/// How far a component stands out beyond the page, on the side where it does so most.
float Overhang(TXmlNode component, const char* place, const char* length, float pageLength) {
  // On a page 210 long, a component that starts at -3 and is 230 long stands out by 3 at one end
  // and 17 at the other, which gives 17. One that lies within the page gives 0.
  const float start = CreativeEditorTools::MillimetresOf(component, place);
  return std::max({0.0F, -start, start + CreativeEditorTools::MillimetresOf(component, length) - pageLength});
}

}  // namespace

TZoom::TZoom(TEditorContext& context)
    : TEditorController(context),
      pnlZoom(new QWidget(&context.Window)),
      trbDocument(new QSlider(Qt::Horizontal, pnlZoom)),
      cbxZoom(new TChoiceBox(pnlZoom)) {
  pnlZoom->setObjectName("pnlZoom");
  trbDocument->setObjectName("trbDocument");
  trbDocument->setAccessibleName(_("Zoom"));
  trbDocument->setFixedWidth(120);
  // The value changes only when the handle is released, so a drag costs one zoom and not one for
  // each pixel.
  trbDocument->setTracking(false);
  trbDocument->setSingleStep(ZoomStep);
  trbDocument->setFocusPolicy(Qt::TabFocus);
  cbxZoom->setObjectName("cbxZoom");
  cbxZoom->setAccessibleName(_("Zoom"));
  cbxZoom->setProperty("skin", "COMBOBOXADV");
  cbxZoom->setFixedSize(116, 24);
  cbxZoom->setFocusPolicy(Qt::TabFocus);
  for (const auto& [caption, factor] : ZoomChoices) cbxZoom->AddLine(_(caption), caption);
  QToolButton* minus = NewIconButton(pnlZoom, "btnDocumentZoomMinus", "zoom-out", "Verkleinern");
  QToolButton* plus = NewIconButton(pnlZoom, "btnDocumentZoomPlus", "zoom-in", "Vergrößern");
  auto* row = new QHBoxLayout(pnlZoom);
  row->setContentsMargins({});
  row->setSpacing(4);
  for (QWidget* control : std::initializer_list<QWidget*>{minus, trbDocument, plus, cbxZoom})
    row->addWidget(control);
  for (QToolButton* button : {minus, plus}) button->setIconSize({18, 18});

  connect(minus, &QToolButton::clicked, this, [this] { SetTrackBarPosition(-1); });
  connect(plus, &QToolButton::clicked, this, [this] { SetTrackBarPosition(1); });
  connect(trbDocument, &QSlider::valueChanged, this, [this] { ApplyTrackBar(); });
  // The index is used directly on ZoomChoices, so the list must be filled in the table's order.
  // The signal comes only from the user's choice, so the index set in ApplyTrackBar does not lead
  // back here.
  connect(cbxZoom, &QComboBox::activated, this, [this](int index) { ZoomBy(ZoomChoices[index].second); });
  Context.View.installEventFilter(this);
  Context.Offers.SetDefaultZoom = [this] { SetDefaultZoom(); };
  Context.Offers.ApplyZoom = [this] { ApplyTrackBar(); };
  TEditorNotices& notices = Context.Notices;
  for (auto* notice :
       {&notices.Loaded, &notices.PageCountChanged, &notices.ArticleChanged, &notices.DocumentReplaced})
    Hear(*notice, [this] { SetDefaultZoom(); });
  Hear(notices.PageTurned, [this](int oldIndex, int) { PageTurned(oldIndex); });
}

bool TZoom::eventFilter(QObject*, QEvent* event) {
  // After the view has seen it, and only once for many steps of a window that is being pulled.
  if (event->type() == QEvent::Resize && !FResizing) {
    // The filled optional holds the lock and also marks that a call is already posted.
    FResizing.emplace(Document);
    PostTo(*this, [this] { FormResize(); });
  }
  return false;
}

void TZoom::FormResize() {
  constexpr int retry = 50;  // milliseconds
  // Released even if the zoom has to wait, so the lock is not held through the retries.
  FResizing.reset();
  // What is being dragged would be left where it is, and out of sight.
  if (Context.Busy || !CanFormResize() || Document.IsDragging())
    QTimer::singleShot(retry, this, [this] { FormResize(); });
  else
    SetDefaultZoom();
}

float TZoom::Document100() const {
  constexpr int border = 40;  // pixels
  TdtpPage& page = Context.Page();
  const QString type = TPageTypeHelper::ToString(Context.PageType());
  float across = 0, down = 0;
  for (const TXmlNode component : Context.xmlProject->Root().Find("components")) {
    // A component without an owner counts for every type of page.
    if (!SameText(component.AttributeOr("owner", type), type)) continue;
    across = std::max(across, Overhang(component, "x", "width", page.DocWidth()));
    down = std::max(down, Overhang(component, "y", "height", page.DocHeight()));
  }
  // At least 40 pixels each way, so a tiny view cannot lead to a zero or negative scale.
  const QSizeF room =
      (Context.View.contentsRect().size() - QSize(border, border)).expandedTo({border, border});
  // The overhang counts on both sides, which keeps the page centred. A page of 200 x 100 mm with
  // 10 mm across, in a room of 880 x 600, gets min(880 / 220, 600 / 100) = 4 pixels per mm.
  const double scale =
      std::min(room.width() / (page.DocWidth() + 2 * across), room.height() / (page.DocHeight() + 2 * down));
  // The share of the room's width that the page takes, less a tenth: 4 * 200 / 880 * 90 gives
  // about 82. The minimum of 2 keeps the slider's lower end at 1 or more.
  return std::max(2.0F, static_cast<float>(scale * page.DocWidth() / room.width() * 100 * 0.9));
}

void TZoom::ZoomBy(double factor) {
  if (!Context.IsOpen() || !Document.GetCurrentPage() || Document.IsWorking()) return;
  Zoom100 = Document100();
  FPageSize = {Document.PageWidth(), Document.PageHeight()};
  {
    // Range and value may both change the slider, or neither may. Silencing it and calling
    // ApplyTrackBar afterwards applies the zoom exactly once either way. With Zoom100 at 80 the
    // range is 60 to 240, and a factor of 1.5 sets 120.
    const QSignalBlocker quiet(trbDocument);
    trbDocument->setRange(static_cast<int>(Trunc(SmallestZoom * Zoom100)),
                          static_cast<int>(Trunc(LargestZoom * Zoom100)));
    trbDocument->setValue(Whole(factor * Zoom100));
  }
  ApplyTrackBar();
}

// The slider limits the value to its range; at either end nothing changes and no zoom follows.
void TZoom::SetTrackBarPosition(int direction) {
  trbDocument->setValue(trbDocument->value() + direction * ZoomStep);
}

void TZoom::ApplyTrackBar() {
  if (!Context.IsOpen() || !Document.GetCurrentPage()) return;
  const int position = trbDocument->value();
  cbxZoom->SetValue(QString::number(Whole(position * 100.0 / Zoom100)) + '%');
  // Only the fitting size is marked as a line of the list; at other sizes no line is current.
  if (position != Whole(Zoom100) || !cbxZoom->Choose("Ganze Seite")) cbxZoom->setCurrentIndex(-1);
  CreativeEditorTools::UnselectAll(Document);

  // What stood in the middle stays there.
  TdtpDocumentView& view = Context.View;
  const QPoint middle = view.viewport()->rect().center();
  // Must be read before the zoom changes. If the point then lands at x = 520 while the middle is
  // at 400, the view scrolls by 120.
  const TFloatPoint shown = Context.PagePoint(middle);
  const TScreenOnlyChange unnoticed(Context, Context.Page());
  view.SetZoomPercent(static_cast<float>(position));
  const QPoint way = Context.Page().ShapeToScreen(shown).toPoint() - middle;
  view.ScrollBy(way.x(), way.y());
  CreativeEditorTools::UpdatePhotoBoxes(Context.Page());
}

void TZoom::PageTurned(int oldIndex) {
  if (FPageSize == QSizeF(Document.PageWidth(), Document.PageHeight())) return;
  TdtpPage* old = Document.GetLoadedPages(oldIndex);
  const TPageType type = old ? CreativeEditorTools::PageTypeOf(*old) : ptUnknown;
  const bool wasCard = type == ptCardFrontSheet || type == ptCardInsideSheet || type == ptCardBackSheet;
  // Leaving a card's sheet, or a page shown whole, shows the new page whole. Otherwise the ratio
  // is carried over: 120 at a Zoom100 of 80 gives 1.5, worked out before ZoomBy replaces Zoom100.
  ZoomBy(wasCard || trbDocument->value() == Whole(Zoom100) ? 1 : trbDocument->value() / double{Zoom100});
}
