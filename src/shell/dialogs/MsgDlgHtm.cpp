/*
 * Shows an HTML message on an upper panel, with the buttons and an optional check box on a lower
 * one. Initialize sets the kind and the text, and BeforeShow stacks the panels and fixes the
 * window's size from their heights. A caller who wants the check box has to make it visible before
 * the window is shown, because its row is only reserved then.
 */
#include "shell/dialogs/MsgDlgHtm.h"

#include "platform/controls/HtmlLabel.h"
#include "platform/controls/Panel.h"
#include "shell/dialogs/MessageArea.h"
#include "shell/dialogs/SafeOpen.h"
#include "shell/skin/DesignTools.h"
#include "shell/state/Translation.h"

#include <QCheckBox>

#include <algorithm>

namespace {
constexpr int HtmlWidth = 520;
constexpr int HtmlTextLeft = 100, HtmlTextTop = 20, HtmlTextMargin = 20;
constexpr int SmallestText = 90;
constexpr int CheckHeight = 34;
}  // namespace

TfrmMsgDlgHtm::TfrmMsgDlgHtm(QWidget* owner)
    : TMessageForm(owner),
      pnlClient(new TPanel(this)),
      pnlBottom(new TPanel(this)),
      lblMessage(new THtmlLabel),
      scbMessage(new TMessageArea(*pnlClient, *lblMessage)),
      chbDisable(new QCheckBox(_("Diese Meldung nicht mehr anzeigen."), pnlBottom)),
      Buttons(*this, *pnlClient, *pnlBottom) {
  setObjectName("frmMsgDlgHtm");
  pnlClient->setObjectName("pnlClient");
  pnlBottom->setObjectName("pnlBottom");
  lblMessage->setObjectName("lblMessage");
  chbDisable->setObjectName("chbDisable");
  chbDisable->hide();
  // Links in the text go to OpenLink; the box stays open.
  connect(lblMessage, &THtmlLabel::LinkActivated, this, [](const QString& link) { OpenLink(link); });
}

void TfrmMsgDlgHtm::Initialize(const QString& messageType, const QString& html) {
  Buttons.SetKind(messageType);
  lblMessage->SetHtml(html);
}

void TfrmMsgDlgHtm::BeforeShow() {
  LoadDesign(*this);
  const int text_width = HtmlWidth - HtmlTextLeft - HtmlTextMargin;
  scbMessage->Place({HtmlTextLeft, HtmlTextTop}, text_width);
  // isHidden asks whether the box itself was hidden. isVisible would be false here in either case,
  // as the window is not on the screen yet.
  const int check = chbDisable->isHidden() ? 0 : CheckHeight;
  // The minimum of 90 also leaves room for the sign, which ends at 82 on a panel at least 20 + 90
  // + 16 = 126 high.
  const int client_height = HtmlTextTop + std::max(SmallestText, scbMessage->height()) + 16;
  // Without the check box this is 40 + 18 = 58, with it 92, so the smallest window is 184 or 218
  // high.
  const int bottom_height = check + TMessageButtons::Height + 2 * TMessageButtons::Margin;
  pnlClient->setGeometry(0, 0, HtmlWidth, client_height);
  pnlBottom->setGeometry(0, client_height, HtmlWidth, bottom_height);
  chbDisable->setGeometry(HtmlTextLeft, 0, text_width, CheckHeight - 6);
  // The position is relative to pnlBottom, on which the buttons lie.
  Buttons.Place(check + TMessageButtons::Margin, HtmlWidth);
  setFixedSize(HtmlWidth, client_height + bottom_height);
}
