/*
 * Builds a waiting window with a bold caption and two bars, each under a label of its own, the
 * total above the single project. It contains no progress logic: callers set labels and bars
 * through the public members. How it treats closing, keys and input comes from TWaitForm.
 */
#include "shell/dialogs/PleaseWaitOrder.h"

#include "shell/dialogs/HintLabel.h"
#include "shell/skin/DesignTools.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QLabel>
#include <QProgressBar>

TfrmPleaseWaitOrder::TfrmPleaseWaitOrder(QWidget* owner)
    : TWaitForm(owner),
      lbCaption(new QLabel(_("Auftrag wird generiert!"), this)),
      lblTotal(new THintLabel(1, this)),
      lblProject(new THintLabel(1, this)),
      pgbTotal(new QProgressBar(this)),
      pgbProject(new QProgressBar(this)) {
  setObjectName("frmPleaseWaitOrder");
  setWindowTitle(_(" Bitte warten..."));
  // Adds to the flags that TWaitForm has set and does not replace them.
  setWindowFlag(Qt::WindowStaysOnTopHint);
  setFixedWidth(440);
  lbCaption->setObjectName("lbCaption");
  QFont bold = lbCaption->font();
  bold.setBold(true);
  lbCaption->setFont(bold);
  lblTotal->setObjectName("lblTotal");
  lblProject->setObjectName("lblProject");
  pgbTotal->setObjectName("pgbTotal");
  pgbProject->setObjectName("pgbProject");
  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins(28, 24, 28, 28);
  rows->setSpacing(8);
  rows->addWidget(lbCaption);
  for (const auto& [label, bar] : {std::pair(lblTotal, pgbTotal), std::pair(lblProject, pgbProject)}) {
    // The extra space sets a pair apart from what is above it, so that a label is read with the
    // bar below.
    rows->addSpacing(10);
    rows->addWidget(label);
    rows->addWidget(bar);
    bar->setValue(0);
  }
}

void TfrmPleaseWaitOrder::BeforeShow() { LoadDesign(*this); }
