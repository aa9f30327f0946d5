/*
 * Builds the row of command buttons and keeps it within the width it is given. Each button is
 * stored with a rank, and every resize measures the row anew, taking captions away rank by rank
 * until it fits.
 */
#include "editors/creative/frame/EditorToolBar.h"

#include "editors/creative/context/EditorButtons.h"
#include "platform/controls/Picture.h"

#include <QBoxLayout>

namespace {
// No rank given to Add may exceed HighestRank, or that button would keep its caption however
// narrow the bar gets.
constexpr int ToolBarHeight = 56, HighestRank = 5;
}

TEditorToolBar::TEditorToolBar(QWidget* parent, TEditorCommands& commands)
    : TPanel(parent), imgLogo(new TPicture(this)) {
  setObjectName("pnlHeader");
  setProperty("skin", "TOOLBAR");
  setFixedHeight(ToolBarHeight);
  imgLogo->setObjectName("imgLogo");
  auto* row = new QHBoxLayout(this);
  row->setContentsMargins(6, 3, 6, 5);
  row->setSpacing(0);
  // With the size policy below, this keeps the row's own width from holding the window open, so
  // that the bar can get narrower than its captions.
  row->setSizeConstraint(QLayout::SetNoConstraint);
  setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
  row->addWidget(imgLogo, 0, Qt::AlignVCenter);

  btnSave = Add("btnSave", commands.acFileSave, 5);
  Add("btnUndo", commands.acUndo, 2);
  Add("btnRedo", commands.acRedo, 2);
  AddRule(commands.acShapeAddCropBitmap);
  Add("btnImageBox", commands.acShapeAddCropBitmap, 5);
  Add("btnTextBox", commands.acShapeAddText, 5);
  Add("btnQRCode", commands.acQRCode, 5);
  AddRule(commands.acEdit);
  Add("btnEdit", commands.acEdit, 4);
  Add("btnArrange", commands.acArrange, 4);
  Add("btnAdjust", commands.acAdjust, 4);
  Add("btnGrid", commands.acGrid, 2);
  AddRule(commands.acFrame);
  Add("btnFrame", commands.acFrame, 3);
  Add("btnShadow", commands.acShadow, 3);
  Add("btnImageEffects", commands.acImageEffects, 3);
  Add("btnColorCorrection", commands.acColorCorrection, 3);
  Add("btnOptimize", commands.acOptimize, 3);
  row->addStretch();
  Add("btnDocumentPreview", commands.acDocumentPreview, 5);
  Add("btnHelp", commands.acHelp, 1);
  Add("btnContact", commands.acContact, 1);
}

QToolButton* TEditorToolBar::Add(const QString& name, QAction& command, int rank) {
  QToolButton* button = NewCommandButton(this, name, command, Qt::ToolButtonTextUnderIcon);
  button->setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Expanding);
  layout()->addWidget(button);
  FButtons.push_back({button, rank});
  return button;
}

void TEditorToolBar::AddRule(QAction& first) {
  auto* rule = new TPanel(this);
  rule->setProperty("skin", "RULE");
  rule->setFixedWidth(9);
  layout()->addWidget(rule);
  // Set once by hand, since the signal reports only later changes.
  rule->setVisible(first.isVisible());
  connect(&first, &QAction::visibleChanged, rule, [rule, &first] { rule->setVisible(first.isVisible()); });
}

void TEditorToolBar::resizeEvent(QResizeEvent*) { FitCaptions(); }

// Rank 0 leaves all captions, rank 2 takes them from buttons of ranks 1 and 2, rank 5 from all.
// The logo goes before any caption does, and is decided afresh at each resize.
void TEditorToolBar::FitCaptions() {
  imgLogo->setVisible(window()->isMaximized() && !imgLogo->Image().isNull());
  for (int rank = 0; rank <= HighestRank; ++rank) {
    for (const TButton& each : FButtons)
      each.Button->setToolButtonStyle(each.Rank > rank ? Qt::ToolButtonTextUnderIcon
                                                       : Qt::ToolButtonIconOnly);
    layout()->invalidate();
    if (layout()->sizeHint().width() > width()) imgLogo->hide();
    // Measured again, because hiding the logo may have made enough room.
    if (layout()->sizeHint().width() <= width()) break;
  }
}
