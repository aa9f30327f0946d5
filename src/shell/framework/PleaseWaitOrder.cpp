/*
 * Lays out a wait window for the generation of an order, with a label and a bar for the whole and
 * another pair for the single project. It holds no logic for progress: the constructor builds the
 * controls and BeforeShow loads the design.
 */
#include "shell/framework/PleaseWaitOrder.h"

#include "foundation/app/Translation.h"
#include "shell/framework/DesignTools.h"

#include <QBoxLayout>
#include <QLabel>
#include <QProgressBar>

// A QPointer turns null by itself when the window is deleted, so it has to be tested before use.
QPointer<TfrmPleaseWaitOrder> frmPleaseWaitOrder;

TfrmPleaseWaitOrder::TfrmPleaseWaitOrder(QWidget* owner)
    : TWaitForm(owner),
      lbCaption(new QLabel(_("Auftrag wird generiert!"), this)),
      lblTotal(new QLabel(this)),
      lblProject(new QLabel(this)),
      pgbTotal(new QProgressBar(this)),
      pgbProject(new QProgressBar(this)) {
  setObjectName("frmPleaseWaitOrder");
  setWindowTitle(_(" Bitte warten..."));
  setWindowFlag(Qt::WindowStaysOnTopHint);
  // Only the width is fixed; the height follows from the rows of the layout.
  setFixedWidth(440);
  lbCaption->setObjectName("lbCaption");
  lblTotal->setObjectName("lblTotal");
  lblProject->setObjectName("lblProject");
  pgbTotal->setObjectName("pgbTotal");
  pgbProject->setObjectName("pgbProject");
  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins(28, 24, 28, 28);
  rows->setSpacing(8);
  rows->addWidget(lbCaption);
  rows->addSpacing(8);
  // The casts give the list one common type; with QLabel and QProgressBar pointers mixed, the
  // compiler could not deduce it. The order is that of the rows from top to bottom.
  for (auto* widget : {static_cast<QWidget*>(lblTotal), static_cast<QWidget*>(pgbTotal),
                       static_cast<QWidget*>(lblProject), static_cast<QWidget*>(pgbProject)})
    rows->addWidget(widget);
}

void TfrmPleaseWaitOrder::BeforeShow() { LoadDesign(*this); }
