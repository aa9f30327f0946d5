/*
 * Builds a message window with a web page above a row that holds a check box and two buttons. The
 * form loads no page and does not act on the check box: callers reach both through the public
 * members.
 */
#include "shell/services/ViewerFrameMessage.h"

#include "platform/controls/ControlClass.h"
#include "platform/controls/Panel.h"
#include "platform/web/BrowserPane.h"
#include "shell/skin/Skin.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QCheckBox>
#include <QPushButton>

// Members are initialised in the order of their declaration, so pnlBottom has to stay declared
// before the three controls that take it as parent.
TfrmViewerFrameMessage::TfrmViewerFrameMessage(QWidget* owner)
    : TForm(owner),
      WebBrowser(new TBrowserPane(this)),
      pnlBottom(new TPanel(this)),
      chbDisable(new QCheckBox(_("Anleitung beim nächsten Start nicht mehr anzeigen"), pnlBottom)),
      btnYes(new QPushButton(_("OK"), pnlBottom)),
      btnClose(new QPushButton(_("Schließen"), pnlBottom)) {
  setObjectName("frmViewerFrameMessage");
  setWindowTitle(ProgramTitle());
  resize(799, 509);
  WebBrowser->setObjectName("WebBrowser");
  WebBrowser->SetSilent(true);
  WebBrowser->SetScrollBarsVisible(false);
  pnlBottom->setObjectName("pnlBottom");
  chbDisable->setObjectName("chbDisable");
  btnYes->setObjectName("btnYes");
  // Only the closing button shows at first. A caller that wants a choice has to show this one.
  btnYes->hide();
  SetSkinSection(*btnYes, "BUTTONPREF");
  btnClose->setObjectName("btnClose");

  auto* buttons = new QHBoxLayout(pnlBottom);
  buttons->setSpacing(8);
  buttons->setContentsMargins(16, 10, 16, 10);
  buttons->addWidget(chbDisable);
  buttons->addStretch();
  buttons->addWidget(btnYes);
  buttons->addWidget(btnClose);
  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins({});
  rows->setSpacing(0);
  // The page has the only stretch factor, so it takes the height gained when the window grows.
  rows->addWidget(WebBrowser, 1);
  rows->addWidget(pnlBottom);
  SetButtonResult(*btnYes, mrYes);
  SetButtonResult(*btnClose, mrOk);
}
