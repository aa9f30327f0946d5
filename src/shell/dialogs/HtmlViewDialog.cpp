/*
 * Shows HTML from a file or a string in a modal window with buttons to print, save and close. The
 * two static functions build the form on the stack, fill it and return once it is closed.
 * FFilename links the steps for files: LoadFile sets it, links are opened with its folder, and
 * Save copies that file. ShowHtmlText sets no file name, and the save button stays hidden there.
 */
#include "shell/dialogs/HtmlViewDialog.h"

#include "foundation/core/LoggedObject.h"
#include "platform/application/Messages.h"
#include "platform/controls/ControlClass.h"
#include "platform/controls/HtmlView.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/forms/MainWindow.h"
#include "platform/print/PrintJob.h"
#include "platform/text/Format.h"
#include "shell/dialogs/Printing.h"
#include "shell/dialogs/SafeOpen.h"
#include "shell/skin/DesignTools.h"
#include "shell/skin/Skin.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/UserErrorCodes.h"

#include <QBoxLayout>
#include <QFileDialog>
#include <QKeyEvent>
#include <QPushButton>

TfrmViewerHtml::TfrmViewerHtml(QWidget* owner)
    : TForm(owner),
      HTMLViewer(new THtmlView(this)),
      btnPrint(new QPushButton(_("Drucken"), this)),
      btnSave(new QPushButton(_("Speichern"), this)),
      btnClose(new QPushButton(_("Schließen"), this)) {
  setObjectName("frmViewerHtml");
  setWindowTitle(ProgramTitle());
  resize(724, 528);
  HTMLViewer->setObjectName("HTMLViewer");
  SetSkinSection(*HTMLViewer, "PANEL");
  btnPrint->setObjectName("btnPrint");
  btnSave->setObjectName("btnSave");
  // Only ShowHtmlFile can bring it back, since saving needs a file.
  btnSave->hide();
  btnClose->setObjectName("btnClose");
  SetSkinSection(*btnClose, "BUTTONPREF");

  auto* buttons = new QHBoxLayout;
  buttons->setSpacing(8);
  buttons->addWidget(btnPrint);
  buttons->addWidget(btnSave);
  buttons->addStretch();
  buttons->addWidget(btnClose);
  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins(16, 16, 16, 16);
  rows->setSpacing(12);
  rows->addWidget(HTMLViewer);
  rows->addLayout(buttons);

  SetButtonResult(*btnClose, mrOk);
  btnClose->setDefault(true);
  // Needed for PreviewKey to see Escape while the page or a button has the focus.
  SetKeyPreview(true);
  connect(btnPrint, &QPushButton::clicked, this, &TfrmViewerHtml::Print);
  connect(btnSave, &QPushButton::clicked, this, &TfrmViewerHtml::Save);
  connect(HTMLViewer, &THtmlView::LinkActivated, this,
          [this](const QString& link) { OpenLink(link, FolderOf(FFilename)); });
}

void TfrmViewerHtml::LoadFile(const QString& file) {
  // Stored before loading, as Save and the links need the resolved path.
  FFilename = ResolvePath(file);
  try {
    HTMLViewer->LoadFile(FFilename);
  } catch (const std::exception& error) {
    const QString place = QualifiedName<TfrmViewerHtml>("ShowHtmlFile");
    const QString name = ExceptionClassName(error), message = ExceptionMessage(error);
    TDefaultLogger::GetInstance()->Debug(
        place, Format("Error of class %s with message \"%s\" wrapped with user-exception", {name, message}));
    // Callers get one kind of exception, with the original class and message in its text; the
    // debug entry above keeps the same facts in the log.
    Raise(EUserException(UserError(9), Format(_("Fehler der Klasse %s mit Meldung \"%s\""), {name, message})),
          TRaisedIn(place));
  }
}

void TfrmViewerHtml::ShowHtmlFile(const QString& caption, const QString& contentFilename, bool showSaveButton,
                                  int width, int height) {
  const TCallScope scope;
  TfrmViewerHtml form(MainWindow());
  form.resize(width, height);
  form.setWindowTitle(caption);
  form.btnSave->setVisible(showSaveButton);
  // Loading comes before ShowModal, so a failure raises without the window having appeared.
  form.LoadFile(contentFilename);
  form.ShowModal();
}

void TfrmViewerHtml::ShowHtmlText(const QString& caption, const QString& htmlText, int width, int height,
                                  bool isOnlyInformation) {
  const TCallScope scope;
  TfrmViewerHtml form(MainWindow());
  form.resize(width, height);
  form.setWindowTitle(caption);
  // A mere notice is confirmed with OK rather than closed, and offers no printing.
  if (isOnlyInformation) {
    form.btnClose->setText(_("OK"));
    form.btnPrint->hide();
  }
  form.HTMLViewer->LoadText(htmlText);
  form.ShowModal();
}

void TfrmViewerHtml::BeforeShow() {
  LoadDesign(*this);
  HTMLViewer->setFocus();
}

void TfrmViewerHtml::Print() {
  PrintOrTell([this] { PrintDocument(this, windowTitle(), *HTMLViewer->document()); });
  // Gives the focus back to the page, since a click can move it to the button.
  HTMLViewer->setFocus();
}

void TfrmViewerHtml::Save() {
  // The dialog adds the extension itself, so that it can ask before a file is replaced.
  QFileDialog dialog(this, _("Speichern"), {}, "HTML (*.htm)");
  dialog.setAcceptMode(QFileDialog::AcceptSave);
  dialog.setDefaultSuffix("htm");
  if (dialog.exec() != QDialog::Accepted) return;
  // Copies the loaded file, not the displayed document. A name typed as "page" arrives as
  // "page.htm"; a failed copy only warns, and the viewer stays open.
  if (!CopyFileTo(FFilename, dialog.selectedFiles().value(0)))
    MainApp.GetUIServices()->ShowWarningMessage(
        _("Die Datei konnte nicht gespeichert werden. Bitte wählen Sie einen anderen Ordner."));
}

// Escape ends with mrAbort, the close button with mrOk; true marks the key as used up.
bool TfrmViewerHtml::PreviewKey(QKeyEvent& event) {
  if (event.key() != Qt::Key_Escape) return false;
  SetModalResult(mrAbort);
  return true;
}
