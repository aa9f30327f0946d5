#include "basket/offers/frmPromotion.h"

#include "basket/customer/FormControls.h"
#include "foundation/core/LoggedObject.h"
#include "platform/controls/Panel.h"
#include "platform/web/BrowserPane.h"
#include "products/lookups/MessagePages.h"
#include "shell/services/OnlineCheck.h"
#include "shell/skin/DesignTools.h"
#include "shell/skin/Skin.h"

#include <QGridLayout>
#include <QProgressBar>

TfrmPromotion::TfrmPromotion()
    : WB(new TBrowserPane),
      pnlPleaseWait(new TPanel),
      btnNext(FormControls::NewButton("btnNext", "Weiter", "BUTTONPREF")) {
  setObjectName("frmPromotion");
  setWindowTitle(ProgramTitle());
  setFixedSize(813, 543);
  WB->setObjectName("WB");
  WB->SetScrollBarsVisible(false);
  pnlPleaseWait->setObjectName("pnlPleaseWait");
  SetSkinSection(*pnlPleaseWait, "BARPANEL");
  auto* pgbPleaseWait = new QProgressBar;
  pgbPleaseWait->setObjectName("pgbPleaseWait");
  pgbPleaseWait->setRange(0, 0);
  pgbPleaseWait->setFixedWidth(240);
  (new QHBoxLayout(pnlPleaseWait))->addWidget(pgbPleaseWait, 0, Qt::AlignCenter);

  auto* grid = new QGridLayout(this);
  grid->setContentsMargins({});
  grid->setSpacing(0);
  grid->setRowStretch(0, 1);
  grid->addWidget(WB, 0, 0);
  grid->addWidget(pnlPleaseWait, 0, 0);
  grid->addWidget(FormControls::NewBottomBar({}, {btnNext}), 1, 0);
  btnNext->setDefault(true);
  btnNext->setFocus();
  SetButtonResult(*btnNext, mrOk);
  connect(WB, &TBrowserPane::NavigationFinished, pnlPleaseWait, &QWidget::hide);
}

void ShowPromotion() {
  try {
    const QString address = PortalTools::GetPromotion();
    if (address.isEmpty() || !CheckOnline(false)) return;
    TfrmPromotion form;
    LoadDesign(form);
    form.WB->Navigate(address);
    form.ShowModal();
  } catch (const std::exception& error) {
    LogExceptAction("frmMain", "FormCreate", error, eaRemoved,
                    "Aus einem sichtbaren Fenster kann kein modales gemacht werden", llError);
  }
}
