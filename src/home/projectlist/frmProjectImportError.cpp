#include "home/projectlist/frmProjectImportError.h"

#include "shell/dialogs/MessageSign.h"
#include "shell/skin/Skin.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QLabel>

TfrmProjectImportError::TfrmProjectImportError(QWidget* owner)
    : TEditorDialog(owner, "frmProjectImportError", ProgramTitle()) {
  auto* sign = NewControl<QLabel>("imgWarning");
  sign->setPixmap(QPixmap::fromImage(DrawMessageSign(TMessageSign::Warning, 48, devicePixelRatioF())));
  auto* row = new QHBoxLayout;
  row->setSpacing(20);
  row->addWidget(sign, 0, Qt::AlignTop);
  row->addWidget(NewLabel("lblMessage",
                          _("Der Import Ihres Projekts ist leider nicht möglich.\r\nDas von Ihnen gestaltete "
                            "Produkt wird im Sortiment dieser Software nicht angeboten.\r\nBei Rückfragen "
                            "wenden Sie sich bitte an unseren Kundendienst.")),
                 1);
  Body->addLayout(row);
  AddMainButton("btnOK", _("Weiter"), mrOk);
  setFixedWidth(540);
}
