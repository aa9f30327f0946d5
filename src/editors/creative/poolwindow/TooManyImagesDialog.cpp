#include "editors/creative/poolwindow/TooManyImagesDialog.h"

#include "platform/controls/HtmlLabel.h"
#include "platform/controls/Picture.h"
#include "platform/text/Format.h"
#include "shell/dialogs/MessageSign.h"
#include "shell/skin/Skin.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QPushButton>

TfrmDragDropTooManyImagesMessageDialog::TfrmDragDropTooManyImagesMessageDialog(QWidget* owner)
    : TEditorDialog(owner, "frmDragDropTooManyImagesMessageDialog", ProgramTitle()),
      htmlLabel(NewControl<THtmlLabel>("htmlLabel")),
      btnOnlyApplyToPool(AddMainButton("btnOnlyApplyToPool", _("Nur zur Bildersammlung hinzufügen"), mrNo)),
      btnApplyImages(AddButton("btnApplyImages", {}, mrYes)) {
  setFixedWidth(560);
  auto* sign = NewControl<TPicture>("imgConfirmation");
  sign->SetImage(DrawMessageSign(TMessageSign::Confirmation, 66, devicePixelRatioF()));
  auto* row = new QHBoxLayout;
  row->setSpacing(20);
  row->addWidget(sign, 0, Qt::AlignTop);
  row->addWidget(htmlLabel, 1);
  Body->addLayout(row);
}

void TfrmDragDropTooManyImagesMessageDialog::InitializeDialog(int imageCount, int pageCount) {
  const bool isOnePage = pageCount == 1;
  btnApplyImages->setText(isOnePage ? _("Alle Bilder platzieren") : _("Auf dieser Seite platzieren"));
  const QString question =
      isOnePage ? _("<b>Wow, %d Bilder auf einmal platzieren?</b><br><br>Oder wollten Sie die Bilder einfach "
                    "nur zur Bildersammlung hinzufügen und später auf dem Produkt verteilen?")
                : _("<b>Wow, %d Bilder auf einer Seite?</b><br><br>Oder wollten Sie die Bilder einfach nur "
                    "zur Bildersammlung hinzufügen und später auf den Seiten verteilen?");
  htmlLabel->SetHtml(Format(question, {imageCount}));
}

TDragDropTooManyImagesResult TfrmDragDropTooManyImagesMessageDialog::Execute(QWidget* owner, int imageCount,
                                                                             int pageCount) {
  TfrmDragDropTooManyImagesMessageDialog dialog(owner);
  dialog.InitializeDialog(imageCount, pageCount);
  const TModalResult result = dialog.ShowModal();
  return result == mrYes ? ddApplyOnEditorAndPool : result == mrNo ? ddOnlyApplyToPool : ddCancel;
}
