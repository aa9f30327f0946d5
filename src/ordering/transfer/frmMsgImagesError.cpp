#include "ordering/transfer/frmMsgImagesError.h"

#include "platform/controls/ControlClass.h"
#include "platform/controls/Picture.h"
#include "platform/forms/MainWindow.h"
#include "shell/dialogs/MessageSign.h"
#include "shell/dialogs/Printing.h"
#include "shell/skin/DesignTools.h"
#include "shell/skin/Skin.h"
#include "shell/state/Translation.h"

#include <QGridLayout>
#include <QPlainTextEdit>
#include <QPushButton>

TfrmMsgImagesError::TfrmMsgImagesError(const QStringList& lines)
    : TForm(MainWindow()),
      memMessage(new QPlainTextEdit(lines.join('\n'), this)),
      btnPrint(new QPushButton(_("Drucken"), this)),
      btnOK(new QPushButton(_("Zurück zum Warenkorb"), this)) {
  constexpr int signSize = 48;
  setObjectName("frmMsgImagesError");
  setWindowTitle(ProgramTitle());
  resize(800, 460);
  auto* sign = new TPicture(this);
  sign->setObjectName("imgWarning");
  sign->setFixedSize(signSize, signSize);
  sign->SetImage(DrawMessageSign(TMessageSign::Warning, signSize, 2));
  memMessage->setObjectName("memMessage");
  memMessage->setReadOnly(true);
  btnPrint->setObjectName("btnPrint");
  btnPrint->setAutoDefault(false);
  btnOK->setObjectName("btnOK");
  btnOK->setDefault(true);
  btnOK->setFocus();
  SetSkinSection(*btnOK, "BUTTONPREF");

  auto* grid = new QGridLayout(this);
  grid->setContentsMargins(16, 16, 16, 16);
  grid->setSpacing(14);
  grid->addWidget(sign, 0, 0, Qt::AlignTop);
  grid->addWidget(memMessage, 0, 1, 1, 2);
  grid->addWidget(btnPrint, 1, 1, Qt::AlignLeft);
  grid->addWidget(btnOK, 1, 2, Qt::AlignRight);

  SetButtonResult(*btnOK, mrOk);
  connect(btnPrint, &QPushButton::clicked, this, [this] { PrintMessage(*memMessage); });
}

void TfrmMsgImagesError::BeforeShow() { LoadDesign(*this); }
