#include "shell/framework/MsgDlgHtm.h"

#include "foundation/app/Translation.h"
#include "platform/ui/ControlClass.h"
#include "platform/ui/HtmlLabel.h"
#include "platform/ui/Panel.h"
#include "shell/framework/DesignTools.h"
#include "shell/framework/SafeOpen.h"
#include "shell/framework/Skin.h"

#include <QCheckBox>
#include <QKeyEvent>
#include <QScrollArea>
#include <QStyle>

#include <algorithm>

namespace {
constexpr int Width = 520;
constexpr int TextLeft = 100, TextTop = 20, TextMargin = 12;
constexpr int SmallestText = 90, LargestText = 380;
constexpr int CheckHeight = 34;
constexpr int PanelPadding = 8;  // the skin's, around a text that scrolls
}  // namespace

TfrmMsgDlgHtm::TfrmMsgDlgHtm(QWidget* owner)
    : TForm(owner),
      pnlClient(new TPanel(this)),
      pnlBottom(new TPanel(this)),
      scbMessage(new QScrollArea(pnlClient)),
      lblMessage(new THtmlLabel),
      chbDisable(new QCheckBox(_("Diese Meldung nicht mehr anzeigen."), pnlBottom)),
      Buttons(*this, *pnlClient, *pnlBottom) {
  setObjectName("frmMsgDlgHtm");
  setWindowTitle(ProgramTitle());
  setWindowFlag(Qt::WindowStaysOnTopHint);
  pnlClient->setObjectName("pnlClient");
  pnlBottom->setObjectName("pnlBottom");
  scbMessage->setObjectName("scbMessage");
  scbMessage->setFrameShape(QFrame::NoFrame);
  scbMessage->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
  lblMessage->setObjectName("lblMessage");
  scbMessage->setWidget(lblMessage);
  // A scroll area gives its content a ground of its own.
  lblMessage->setAutoFillBackground(false);
  scbMessage->viewport()->setAutoFillBackground(false);
  chbDisable->setObjectName("chbDisable");
  chbDisable->hide();
  SetKeyPreview(true);
  connect(lblMessage, &THtmlLabel::LinkActivated, this, [](const QString& link) { OpenLink(link); });
}

void TfrmMsgDlgHtm::Initialize(const QString& messageType, const QString& html) {
  Buttons.SetKind(messageType);
  lblMessage->SetHtml(html);
}

void TfrmMsgDlgHtm::BeforeShow() {
  LoadDesign(*this);
  const int text_width = Width - TextLeft - TextMargin;
  const int scroll_bar = style()->pixelMetric(QStyle::PM_ScrollBarExtent);
  const int label_width = text_width - scroll_bar - 2 * PanelPadding;
  const int text_height = lblMessage->heightForWidth(label_width);
  lblMessage->resize(label_width, text_height);
  scbMessage->setGeometry(TextLeft, TextTop, text_width, std::clamp(text_height, SmallestText, LargestText));
  SetSkinSection(*scbMessage, text_height > LargestText ? "PANEL" : "BARPANEL");

  const int check = chbDisable->isHidden() ? 0 : CheckHeight;
  const int client_height = scbMessage->geometry().bottom() + 1 + 16;
  const int bottom_height = check + TMessageButtons::Height + 2 * TMessageButtons::Margin;
  pnlClient->setGeometry(0, 0, Width, client_height);
  pnlBottom->setGeometry(0, client_height, Width, bottom_height);
  chbDisable->setGeometry(TextLeft, 0, text_width, CheckHeight - 6);
  Buttons.Place(check + TMessageButtons::Margin, Width);
  setFixedSize(Width, client_height + bottom_height);
}

bool TfrmMsgDlgHtm::PreviewKey(QKeyEvent& event) {
  if (event.key() != Qt::Key_Escape) return false;
  SetModalResult(mrAbort);
  return true;
}
