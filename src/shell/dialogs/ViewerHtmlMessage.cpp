/*
 * Builds a small window that shows an HTML note above a check box and up to three buttons. The
 * constructor places everything for the initial size and sets anchors, so that the controls follow
 * when a caller resizes the window. Just before showing, the skin is loaded and the default button
 * is chosen from the buttons that the caller has left hidden. Clicks on links in the note go
 * through OpenLink and its checks.
 */
#include "shell/dialogs/ViewerHtmlMessage.h"

#include "platform/controls/ControlClass.h"
#include "platform/controls/HtmlView.h"
#include "platform/controls/Panel.h"
#include "platform/forms/ControlLayout.h"
#include "shell/dialogs/SafeOpen.h"
#include "shell/skin/DesignTools.h"
#include "shell/skin/Skin.h"
#include "shell/state/Translation.h"

#include <QCheckBox>
#include <QPushButton>

namespace {
constexpr int ViewerWidth = 529, ViewerHeight = 212;
constexpr int ButtonTop = 163, ButtonHeight = 38;
}  // namespace

TfrmViewerHtmlMessage::TfrmViewerHtmlMessage(QWidget* owner)
    : TForm(owner),
      scbHtmlViewer(new TPanel(this)),
      HTMLViewer(new THtmlView(scbHtmlViewer)),
      chbDisable(new QCheckBox(_("Diese Meldung nicht mehr anzeigen"), this)),
      btnOk(new QPushButton(_("OK"), this)),
      btnNo(new QPushButton(_("Nein"), this)),
      btnClose(new QPushButton(_("Schließen"), this)) {
  setObjectName("frmViewerHtmlMessage");
  setWindowTitle(ProgramTitle());
  resize(ViewerWidth, ViewerHeight);
  scbHtmlViewer->setObjectName("scbHtmlViewer");
  // The panel is 529 - 32 = 497 wide, which leaves 16 on both sides. It is 163 - 24 = 139 high and
  // so ends at 153, ten above the buttons.
  scbHtmlViewer->setGeometry(16, 14, ViewerWidth - 32, ButtonTop - 24);
  HTMLViewer->setObjectName("HTMLViewer");
  ControlLayout::SetAlignment(*HTMLViewer, TAlign::Client);
  chbDisable->setObjectName("chbDisable");
  chbDisable->setGeometry(16, ButtonTop, 290, ButtonHeight);
  btnOk->setObjectName("btnOk");
  btnNo->setObjectName("btnNo");
  btnClose->setObjectName("btnClose");
  btnOk->setGeometry(ViewerWidth - 266, ButtonTop, 120, ButtonHeight);
  btnNo->setGeometry(ViewerWidth - 396, ButtonTop, 120, ButtonHeight);
  // Close ends at 529 - 136 + 120 = 513, again 16 from the edge. The other two stand to its left
  // with gaps of ten.
  btnClose->setGeometry(ViewerWidth - 136, ButtonTop, 120, ButtonHeight);
  // Only Close shows at first. A caller that asks a question has to show the others before the
  // window opens, as BeforeShow looks at them.
  btnOk->hide();
  btnNo->hide();
  SetSkinSection(*btnOk, "BUTTONPREF");

  // Callers change the window's size to that of their note.
  ControlLayout::SetAnchors(*scbHtmlViewer, TAnchors(akLeft) | akTop | akRight | akBottom);
  // Without akTop the box keeps its size and moves along with the lower edge, as the buttons do;
  // only the panel above grows.
  ControlLayout::SetAnchors(*chbDisable, TAnchors(akLeft) | akBottom);
  for (auto* button : {btnOk, btnNo, btnClose})
    ControlLayout::SetAnchors(*button, TAnchors(akRight) | akBottom);
  SetButtonResult(*btnOk, mrYes);
  SetButtonResult(*btnNo, mrIgnore);
  SetButtonResult(*btnClose, mrNo);
  connect(HTMLViewer, &THtmlView::LinkActivated, this, [](const QString& link) {
    // A link has the form "MAIL;target", with the first word in upper or lower case. The second
    // part goes to OpenLink, later parts are dropped, and links of another form do nothing.
    const QStringList parts = link.split(';');
    if (parts.size() > 1 && parts.at(0).compare("MAIL", Qt::CaseInsensitive) == 0) OpenLink(parts.at(1));
  });
}

// The choice below asks isHidden, not isVisible: as long as the window itself is not shown,
// isVisible is false for every button, and Close would become the default even beside a question.
void TfrmViewerHtmlMessage::BeforeShow() {
  LoadDesign(*this);
  // Enter ends a note, but answers no question.
  btnClose->setDefault(btnOk->isHidden() && btnNo->isHidden());
}
