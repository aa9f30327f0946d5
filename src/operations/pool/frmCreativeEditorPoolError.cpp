/*
 * Builds a modal window with a warning sign, a read-only text and a closing button. Execute keeps
 * the form on the stack, fills in the text and blocks until the window is closed. The constructor
 * hooks eventFilter to the text, which diverts the mouse from it and leaves the focus with the
 * panel.
 */
#include "operations/pool/frmCreativeEditorPoolError.h"

#include "platform/controls/ControlClass.h"
#include "platform/controls/Panel.h"
#include "platform/controls/Picture.h"
#include "platform/text/Text.h"
#include "shell/dialogs/MessageSign.h"
#include "shell/skin/DesignTools.h"
#include "shell/state/Translation.h"

#include <QGridLayout>
#include <QPlainTextEdit>
#include <QPushButton>

TfrmCreativeEditorPoolError::TfrmCreativeEditorPoolError(QWidget* owner)
    : TForm(owner),
      pnl(new TPanel(this)),
      memMessage(new QPlainTextEdit(this)),
      btnOK(new QPushButton(_("Schließen"), pnl)) {
  constexpr int SignSize = 48;
  setObjectName("frmCreativeEditorPoolError");
  setWindowTitle(_("Information"));
  setMinimumSize(400, 240);
  resize(620, 320);
  auto* sign = new TPicture(this);
  sign->setFixedSize(SignSize, SignSize);
  sign->SetImage(DrawMessageSign(TMessageSign::Warning, SignSize, 2));
  pnl->setObjectName("pnl");
  // With this policy the panel can hold the focus but is no stop for the Tab key. It takes the
  // focus at once, so that the text does not start with it.
  pnl->setFocusPolicy(Qt::ClickFocus);
  pnl->setFocus();
  memMessage->setObjectName("memMessage");
  memMessage->setReadOnly(true);
  // The viewport is watched because a scrolling text edit receives its mouse events there, not on
  // its frame.
  memMessage->viewport()->installEventFilter(this);
  btnOK->setObjectName("btnOK");
  btnOK->setDefault(true);
  SetSkinSection(*btnOK, "BUTTONPREF");
  SetButtonResult(*btnOK, mrOk);

  auto* buttons = new QHBoxLayout(pnl);
  buttons->setContentsMargins({});
  buttons->addWidget(btnOK, 0, Qt::AlignRight);
  auto* grid = new QGridLayout(this);
  grid->setContentsMargins(16, 16, 16, 16);
  grid->setSpacing(14);
  grid->addWidget(sign, 0, 0, Qt::AlignTop);
  grid->addWidget(memMessage, 0, 1);
  grid->addWidget(pnl, 1, 0, 1, 2);
}

void TfrmCreativeEditorPoolError::Execute(const QString& text) {
  TfrmCreativeEditorPoolError form;
  form.memMessage->setPlainText(ToDisplayLines(text));
  form.ShowModal();
}

void TfrmCreativeEditorPoolError::BeforeShow() { LoadDesign(*this); }

/// The text is for reading: it shows neither caret nor selection.
bool TfrmCreativeEditorPoolError::eventFilter(QObject* watched, QEvent* event) {
  const QEvent::Type type = event->type();
  const bool isPress = type == QEvent::MouseButtonPress || type == QEvent::MouseButtonDblClick;
  // Everything else, such as painting and the wheel, goes on as usual, so long texts can still be
  // scrolled.
  if (!isPress && type != QEvent::MouseMove) return TForm::eventFilter(watched, event);
  if (isPress) pnl->setFocus();
  // True stops the event here, so the text never begins or extends a selection.
  return true;
}
