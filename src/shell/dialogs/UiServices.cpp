/*
 * Turns requests for messages, questions, HTML pages and progress into dialogs. The plain messages
 * go through ShowMessage and the HTML ones through ShowMessageHtm; both build a dialog on the
 * stack, show it modally and translate its modal result into a TConfirmationType. Pure notices
 * drop that answer. HTML viewers and progress are handed on to their own classes, and ShellExecute
 * reports a failed opening with one of the messages from here.
 */
#include "shell/dialogs/UiServices.h"

#include "platform/application/Messages.h"
#include "platform/files/Paths.h"
#include "platform/system/Programs.h"
#include "platform/text/Format.h"
#include "shell/dialogs/HtmlViewDialog.h"
#include "shell/dialogs/ModalProgressPresenter.h"
#include "shell/dialogs/MsgDlgHtm.h"
#include "shell/dialogs/SafeOpen.h"
#include "shell/state/Translation.h"

#include <QPushButton>
#include <QUrl>

namespace {
// Whatever is neither mrYes nor mrNo counts as ctAbort, so a new button with another result would
// reach the callers as an abort.
TConfirmationType GetConfirmationType(TModalResult result) {
  return result == mrYes ? ctYes : result == mrNo ? ctNo : ctAbort;
}

TConfirmationType ShowMessage(const QString& kind, const QString& message) {
  // The scope is declared before the dialog and therefore ends after the dialog is destroyed.
  const TCallScope scope;
  TfrmMsgDlg dialog;
  dialog.Initialize(kind, message);
  return GetConfirmationType(dialog.ShowModal());
}

TConfirmationType ShowMessageHtm(const QString& kind, const QString& html, const QStringList& captions = {}) {
  const TCallScope scope;
  TfrmMsgDlgHtm dialog;
  // Captions go by position: the first renames Yes, the second No, and further ones are ignored.
  // With a single caption only Yes changes; with an empty list both keep their text.
  if (!captions.isEmpty()) dialog.Buttons.btnYes->setText(captions.at(0));
  if (captions.size() > 1) dialog.Buttons.btnNo->setText(captions.at(1));
  dialog.Initialize(kind, html);
  return GetConfirmationType(dialog.ShowModal());
}
}  // namespace

void TUIServices::ShowWarningMessage(const QString& message) { ShowMessage("Warning", message); }

void TUIServices::ShowWarningMessage(const QString& message, const QString& caption) {
  // Builds the dialog itself, because ShowMessage has no way to pass a caption on.
  const TCallScope scope;
  TfrmMsgDlg dialog;
  dialog.Initialize("Warning", message, caption);
  dialog.ShowModal();
}

void TUIServices::ShowInfoMessage(const QString& message) { ShowMessage("Information", message); }

TConfirmationType TUIServices::GetUserConfirmation(const QString& message) {
  const QString place = QualifiedName("GetUserConfirmation", this);
  // The question is logged before the dialog opens, so the log holds it even if the program ends
  // while the dialog is waiting. The answer follows as the number of its enumerator.
  GetLogger()->Info(place, Format("Showing user-confirmation-dialog with message \"%s\"", {message}));
  const auto answer = ShowMessage("Confirmation", message);
  GetLogger()->Info(place, Format("Result of user-confirmation-dialog: %d", {qint64(answer)}));
  return answer;
}

TConfirmationType TUIServices::GetUserConfirmationAdv(const QString& message) {
  return ShowMessage("ConfirmationAdvanced", message);
}

void TUIServices::ShowWarningMessageHtm(const QString& html) { ShowMessageHtm("Information", html); }

void TUIServices::ShowInfoMessageHtm(const QString& html) { ShowMessageHtm("Information", html); }

TConfirmationType TUIServices::GetUserConfirmationHtm(const QString& html, const QStringList& captions) {
  return ShowMessageHtm("Confirmation", html, captions);
}

TConfirmationType TUIServices::GetUserConfirmationAdvHtm(const QString& html) {
  return ShowMessageHtm("ConfirmationAdvanced", html);
}

void TUIServices::ShellExecute(const QString& command, TShellVerb) {
  const QUrl address(command);
  const QString target = address.isLocalFile() ? address.toLocalFile() : command;
  // A file that could start a program is refused with a log entry only. When opening fails, the
  // user gets a message, which speaks of a file if the command was a file address or names an
  // existing file, and of a web page otherwise.
  if (FileExists(target) && MayStartProgram(target))
    GetLogger()->Warn(QualifiedName("ShellExecute", this), "Refused to start \"" + command + "\"");
  else if (OpenWithShell(target) != srOpened)
    ShowInfoMessage(address.isLocalFile() || FileExists(target)
                        ? _("Die Datei konnte nicht geöffnet werden.")
                        : _("Die Internetseite konnte nicht geöffnet werden."));
}

void TUIServices::ShowHtmlFile(const QString& caption, const QString& contentFilename, bool showSaveButton,
                               int width, int height) {
  TfrmViewerHtml::ShowHtmlFile(caption, contentFilename, showSaveButton, width, height);
}

void TUIServices::ShowHtmlText(const QString& caption, const QString& htmlText, int width, int height,
                               bool isOnlyInformation) {
  TfrmViewerHtml::ShowHtmlText(caption, htmlText, width, height, isOnlyInformation);
}

TConfirmationType TUIServices::ExecuteModalProgress(const QString& caption, const QString& description,
                                                    bool canAbort, const TProgressCallBack& callBack) {
  // The presenter is a temporary that lives just as long as this call, so callBack must not keep a
  // reference to it.
  return TModalProgressPresenter(caption, description, canAbort).ExecuteModalProgress(callBack);
}
