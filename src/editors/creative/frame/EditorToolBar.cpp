#include "editors/creative/frame/EditorToolBar.h"

#include "editors/creative/context/EditorButtons.h"
#include "platform/controls/Picture.h"

#include <QBoxLayout>

namespace {
constexpr int ToolBarHeight = 56, HighestRank = 4;
}

TEditorToolBar::TEditorToolBar(QWidget* parent, TEditorCommands& commands)
    : TPanel(parent), imgLogo(new TPicture(this)) {
  setObjectName("pnlHeader");
  setProperty("skin", "TOOLBAR");
  setFixedHeight(ToolBarHeight);
  imgLogo->setObjectName("imgLogo");
  auto* row = new QHBoxLayout(this);
  row->setContentsMargins(6, 3, 6, 4);
  row->setSpacing(0);
  row->setSizeConstraint(QLayout::SetNoConstraint);
  setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
  row->addWidget(imgLogo, 0, Qt::AlignVCenter);

  btnSave = Add("btnSave", commands.acFileSave, 4);
  Add("btnUndo", commands.acUndo, 2);
  Add("btnRedo", commands.acRedo, 2);
  AddRule();
  Add("btnImageBox", commands.acShapeAddCropBitmap, 4);
  Add("btnTextBox", commands.acShapeAddText, 4);
  Add("btnQRCode", commands.acQRCode, 4);
  AddRule();
  Add("btnEdit", commands.acEdit, 3);
  Add("btnArrange", commands.acArrange, 3);
  Add("btnAdjust", commands.acAdjust, 3);
  Add("btnGrid", commands.acGrid, 3);
  AddRule();
  Add("btnFrame", commands.acFrame, 3);
  Add("btnShadow", commands.acShadow, 3);
  Add("btnImageEffects", commands.acImageEffects, 3);
  Add("btnColorCorrection", commands.acColorCorrection, 3);
  Add("btnOptimize", commands.acOptimize, 3);
  row->addStretch();
  Add("btnDocumentPreview", commands.acDocumentPreview, 4);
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

void TEditorToolBar::AddRule() {
  auto* rule = new TPanel(this);
  rule->setProperty("skin", "RULE");
  rule->setFixedWidth(9);
  layout()->addWidget(rule);
}

void TEditorToolBar::resizeEvent(QResizeEvent*) { FitCaptions(); }

void TEditorToolBar::FitCaptions() {
  imgLogo->setVisible(window()->isMaximized() && !imgLogo->Image().isNull());
  for (int rank = 0; rank <= HighestRank; ++rank) {
    for (const TButton& each : FButtons)
      each.Button->setToolButtonStyle(each.Rank > rank ? Qt::ToolButtonTextUnderIcon
                                                       : Qt::ToolButtonIconOnly);
    layout()->invalidate();
    if (layout()->sizeHint().width() > width()) imgLogo->hide();
    if (layout()->sizeHint().width() <= width()) break;
  }
}
