/*
 * Divides the editor's width between the left panel, the page and the right panel, and stacks
 * further panels below the page. The settings hold the widths that the customer wants, while
 * Arrange works out what the window can grant and applies it. Dragging a splitter changes the
 * wanted width and double-clicking folds a panel; both end in Arrange, as do a resize and the
 * showing or hiding of a panel below the page.
 */
#include "editors/creative/frame/EditorBody.h"

#include "editors/creative/context/EditorButtons.h"
#include "editors/creative/frame/EditorSplitter.h"

#include <QBoxLayout>
#include <QEvent>

#include <algorithm>
#include <ranges>

namespace {

constexpr int LeastLeft = 170, LeastRight = 250, UsualLeft = 270, UsualRight = 310;
/// With both splitters.
constexpr int LeastMiddle = 601;

QVBoxLayout* NewColumn(QWidget* parent) {
  auto* column = new QVBoxLayout(parent);
  column->setContentsMargins({});
  column->setSpacing(0);
  return column;
}

// A hidden panel takes no room, whatever width it last had.
int WidthOf(const QWidget& panel) { return panel.isHidden() ? 0 : panel.width(); }

}  // namespace

TEditorBody::TEditorBody(TEditorContext& context, QWidget& documentArea)
    : TEditorController(context),
      pnlBody(new QWidget(&context.Window)),
      pnlLeft(new TPanel(pnlBody)),
      FRightHolder(new QWidget(pnlBody)),
      pnlAssistant(new QWidget(pnlLeft)),
      splLeft(new TEditorSplitter(pnlBody, "splLeft", Qt::Vertical)),
      splRight(new TEditorSplitter(pnlBody, "splRight", Qt::Vertical)),
      FMiddle(NewColumn(nullptr)) {
  pnlLeft->setObjectName("pnlLeft");
  pnlLeft->setProperty("skin", "SIDEPANEL");
  pnlAssistant->setObjectName("pnlAssistant");
  QAction& assistant = Context.Commands.acAssistant;
  QToolButton* button =
      NewCommandButton(pnlAssistant, "btnAssistant", assistant, Qt::ToolButtonTextBesideIcon);
  button->setProperty("skin", "PANELBUTTON");
  button->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
  NewColumn(pnlAssistant)->addWidget(button);
  pnlAssistant->layout()->setContentsMargins(6, 0, 6, 6);
  // The whole holder follows the action, not just the button, so that its margins leave no gap.
  pnlAssistant->setVisible(assistant.isVisible());
  connect(&assistant, &QAction::visibleChanged, this,
          [&] { pnlAssistant->setVisible(assistant.isVisible()); });
  NewColumn(pnlLeft)->addWidget(pnlAssistant);
  NewColumn(FRightHolder)->addWidget(&Context.Sheets);

  auto* row = new QHBoxLayout(pnlBody);
  row->setContentsMargins({});
  row->setSpacing(0);
  row->addWidget(pnlLeft);
  row->addWidget(splLeft);
  row->addLayout(FMiddle, 1);
  row->addWidget(splRight);
  row->addWidget(FRightHolder);
  FMiddle->addWidget(&documentArea, 1);
  // The panels give way to a narrower window, and not the other way round.
  pnlBody->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Ignored);
  row->setSizeConstraint(QLayout::SetNoConstraint);

  TEditorSettings& settings = Context.Settings;
  // A stored 0 means the usual 270; a stored 100 is raised to the least width of 170.
  settings.LeftPanel = settings.LeftPanel > 0 ? std::max(settings.LeftPanel, LeastLeft) : UsualLeft;
  settings.RightPanel = settings.RightPanel > 0 ? std::max(settings.RightPanel, LeastRight) : UsualRight;
  // The lambdas capture by reference and outlive the constructor. That holds because settings
  // refers to an object of the context; a plain local variable would dangle.
  connect(splLeft, &TEditorSplitter::Dragged, this,
          [&](int x) { Drag(settings.LeftPanel, x, LeastLeft, *FRightHolder); });
  connect(splRight, &TEditorSplitter::Dragged, this, [&](int x) {
    Drag(settings.RightPanel, pnlBody->width() - x - TEditorSplitter::Thickness, LeastRight, *pnlLeft);
  });
  connect(splLeft, &TEditorSplitter::DoubleClicked, this, [this] { Fold(*pnlLeft); });
  connect(splRight, &TEditorSplitter::DoubleClicked, this, [this] { Fold(*FRightHolder); });
  pnlBody->installEventFilter(this);
  Hear(Context.Notices.Opened, [this] { Arrange(); });
}

void TEditorBody::AddPool(QWidget& pool) {
  // Goes above the assistant's button and takes the spare height. The cast relies on NewColumn
  // having made the layout.
  static_cast<QBoxLayout*>(pnlLeft->layout())->insertWidget(0, &pool, 1);
}

void TEditorBody::AddBelowPage(QWidget& panel, const QString& splitterName) {
  auto* holder = new QWidget(pnlBody);
  auto* splitter = new TEditorSplitter(pnlBody, splitterName, Qt::Horizontal);
  NewColumn(holder)->addWidget(&panel);
  FMiddle->addWidget(splitter);
  FMiddle->addWidget(holder);
  // place is the panel's own index, taken before it is added to the list. With two panels, the
  // first folds only while the second is not visible; the second has none after it and may fold at
  // once. The list is looked at on the click, so panels added later count too.
  connect(splitter, &TEditorSplitter::DoubleClicked, this, [this, holder, place = FBelowPage.size()] {
    const auto isShown = [](const TFoldedPanel& below) { return below.Panel->isVisible(); };
    if (std::ranges::none_of(FBelowPage | std::views::drop(place + 1), isShown)) Fold(*holder);
  });
  FBelowPage.push_back({&panel, holder, splitter});
  panel.installEventFilter(this);
}

bool TEditorBody::eventFilter(QObject* watched, QEvent* event) {
  // These events report that the panel itself was shown or hidden. Folding hides the holder
  // instead and does not send them to the panel.
  const bool isToggled = event->type() == QEvent::ShowToParent || event->type() == QEvent::HideToParent;
  if (watched == pnlBody ? event->type() == QEvent::Resize : isToggled) Arrange();
  return false;
}

void TEditorBody::Drag(int& wanted, int width, int least, const QWidget& other) {
  const int most = pnlBody->width() - WidthOf(other) - LeastMiddle;
  // Also keeps std::clamp from a range whose upper end is below its lower one, which is undefined.
  if (most < least) return;
  // The other panel stays as it is shown, though it may want more.
  if (!pnlLeft->isHidden()) Context.Settings.LeftPanel = pnlLeft->width();
  if (!FRightHolder->isHidden()) Context.Settings.RightPanel = FRightHolder->width();
  // wanted refers to one of the two settings that were just overwritten, so it has to be set after
  // them. With a body of 1200 and a right panel of 310 the left one may have up to 1200 - 310 -
  // 601 = 289.
  wanted = std::clamp(width, least, most);
  Arrange();
}

void TEditorBody::Fold(QWidget& holder) {
  if (Context.Busy) return;
  holder.setVisible(holder.isHidden());
  Arrange();
}

void TEditorBody::Arrange() {
  if (Context.IsOpen() && !Context.Sheets.HasTabs()) {
    splRight->hide();
    FRightHolder->hide();
  }
  // Goes by the panel and not by its holder: a folded panel keeps its splitter, and a double click
  // there unfolds it.
  for (const TFoldedPanel& below : FBelowPage) below.Splitter->setVisible(!below.Panel->isHidden());

  const bool hasLeft = !pnlLeft->isHidden(), hasRight = !FRightHolder->isHidden();
  const int moreLeft = hasLeft ? Context.Settings.LeftPanel - LeastLeft : 0,
            moreRight = hasRight ? Context.Settings.RightPanel - LeastRight : 0;
  const int spare = pnlBody->width() - LeastMiddle - (hasLeft ? LeastLeft : 0) - (hasRight ? LeastRight : 0);
  // The least widths are granted first, and the wishes beyond them share what is left in
  // proportion. With 270 and 310 wanted and a body of 1101, 80 is spare for 100 + 60, so the share
  // is 0.5 and the panels get 220 and 280. A negative spare gives the least widths, and the 1.0
  // prevents a division by zero.
  const double share = std::clamp(spare / std::max(1.0, double(moreLeft) + moreRight), 0.0, 1.0);
  pnlLeft->setFixedWidth(LeastLeft + static_cast<int>(share * moreLeft));
  FRightHolder->setFixedWidth(LeastRight + static_cast<int>(share * moreRight));
}
