/*
 * Carries out the calls of IUIServices with real windows. Code that needs a message or an answer
 * works against the interface, and the confirmations bring the user's choice back as a
 * TConfirmationType, with ctAbort for everything that is neither yes nor no.
 */
#pragma once

#include "foundation/core/LoggedObject.h"
#include "shell/state/IUIServices.h"

/// The dialogs of the running program.
class TUIServices : public TLoggedInterfacedObject, public IUIServices {
  LOGGED_CLASS(TUIServices)
 public:
  void ShowWarningMessage(const QString& message) override;
  // The caption is handed to the dialog together with the message.
  void ShowWarningMessage(const QString& message, const QString& caption) override;
  void ShowInfoMessage(const QString& message) override;
  // Writes question and answer to the log, which the other confirmations do not do.
  TConfirmationType GetUserConfirmation(const QString& message) override;
  TConfirmationType GetUserConfirmationAdv(const QString& message) override;
  void ShowWarningMessageHtm(const QString& html) override;
  void ShowInfoMessageHtm(const QString& html) override;
  // The captions replace the texts of the Yes and No buttons, in this order; the list may be empty
  // or hold just one.
  TConfirmationType GetUserConfirmationHtm(const QString& html, const QStringList& captions = {}) override;
  TConfirmationType GetUserConfirmationAdvHtm(const QString& html) override;
  void ShellExecute(const QString& command, TShellVerb verb) override;
  void ShowHtmlFile(const QString& caption, const QString& contentFilename, bool showSaveButton, int width,
                    int height) override;
  void ShowHtmlText(const QString& caption, const QString& htmlText, int width, int height,
                    bool isOnlyInformation) override;
  TConfirmationType ExecuteModalProgress(const QString& caption, const QString& description, bool canAbort,
                                         const TProgressCallBack& callBack) override;
};
