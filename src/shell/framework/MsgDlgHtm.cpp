/*
 * Shows an HTML message with buttons and an optional check box. Initialize sets the kind of
 * buttons and the text, and BeforeShow then computes the layout from what is really there. The
 * upper panel takes the message, the lower one the box and the buttons. Links in the text are
 * opened through OpenLink.
 */
#include "shell/framework/MsgDlgHtm.h"

#include "foundation/app/Translation.h"
#include "platform/ui/HtmlLabel.h"
#include "platform/ui/Panel.h"
#include "shell/framework/DesignTools.h"
#include "shell/framework/MessageArea.h"
#include "shell/framework/SafeOpen.h"

#include <QCheckBox>

#include <algorithm>

namespace {
constexpr int Width = 520;
constexpr int TextLeft = 100, TextTop = 20, TextMargin = 20;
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
  // The box starts hidden; a caller that wants it must show it before the window opens, because
  // the layout reserves its row only then.
  chbDisable->hide();
  connect(lblMessage, &THtmlLabel::LinkActivated, this, [](const QString& link) { OpenLink(link); });
}

void TfrmMsgDlgHtm::Initialize(const QString& messageType, const QString& html) {
  Buttons.SetKind(messageType);
  lblMessage->SetHtml(html);
}

void TfrmMsgDlgHtm::BeforeShow() {
  LoadDesign(*this);
  const int text_width = Width - TextLeft - TextMargin;
  // Place has to come before the heights are computed, since the height of the message area is
  // read right below. The text gets 520 - 100 - 20 = 400 of the width.
  scbMessage->Place({TextLeft, TextTop}, text_width);
  const int check = chbDisable->isHidden() ? 0 : CheckHeight;
  // Short texts count as 90 high, so the upper panel is at least 20 + 90 + 16 = 126.
  const int client_height = TextTop + std::max(SmallestText, scbMessage->height()) + 16;
  const int bottom_height = check + TMessageButtons::Height + 2 * TMessageButtons::Margin;
  pnlClient->setGeometry(0, 0, Width, client_height);
  pnlBottom->setGeometry(0, client_height, Width, bottom_height);
  chbDisable->setGeometry(TextLeft, 0, text_width, CheckHeight - 6);
  // The buttons move down by the row of the check box, 34 if it shows and 0 if not.
  Buttons.Place(check + TMessageButtons::Margin, Width);
  // The size is fixed here and computed only in this method, so text changed while the window is
  // open does not make it grow.
  setFixedSize(Width, client_height + bottom_height);
}
