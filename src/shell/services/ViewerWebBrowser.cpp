/*
 * Builds a window with a web page and, below it, a panel with a check box and a closing button.
 * Callers load the page and read the check box through the public members.
 */
#include "shell/services/ViewerWebBrowser.h"

#include "platform/controls/Panel.h"
#include "platform/web/BrowserPane.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QCheckBox>
#include <QPushButton>

TfrmWebBrowser::TfrmWebBrowser(QWidget* owner)
    : TForm(owner),
      wb(new TBrowserPane(this)),
      pnlDisable(new TPanel(this)),
      chbDisable(new QCheckBox(_("Video nicht mehr automatisch abspielen"), pnlDisable)),
      btnClose(new QPushButton(_("Schließen"), pnlDisable)) {
  setObjectName("frmWebBrowser");
  setWindowTitle(_("Hilfe"));
  resize(994, 572);
  wb->setObjectName("wb");
  pnlDisable->setObjectName("pnlDisable");
  // Hiding the panel hides the check box and the button with it, and the layout gives their room
  // to the page.
  pnlDisable->hide();
  chbDisable->setObjectName("chbDisable");
  btnClose->setObjectName("btnClose");

  auto* buttons = new QHBoxLayout(pnlDisable);
  buttons->setSpacing(8);
  buttons->setContentsMargins(16, 10, 16, 10);
  buttons->addWidget(chbDisable);
  buttons->addStretch();
  buttons->addWidget(btnClose);
  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins({});
  rows->setSpacing(0);
  rows->addWidget(wb, 1);
  rows->addWidget(pnlDisable);
  // The button ends the form with mrCancel, whether or not the box is ticked.
  SetButtonResult(*btnClose, mrCancel);
}
