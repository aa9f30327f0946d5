/*
 * Lets code without windows call the user interface services at any time, without a check for
 * missing ones. The methods return at once and leave their arguments unread, so a warning sent
 * here is lost. Callers have to treat ctAbort as an answer of its own: code that only compares
 * with ctNo would go on as if the user had agreed.
 */
#pragma once

#include "shell/state/IUIServices.h"

/// Stands in until the start-up has installed the real services: shows nothing, answers every question with
/// ctAbort and runs no job.
class TNullUiServices : public IUIServices {
 public:
  void ShowWarningMessage(const QString&) override {}
  void ShowWarningMessage(const QString&, const QString&) override {}
  void ShowInfoMessage(const QString&) override {}
  TConfirmationType GetUserConfirmation(const QString&) override { return ctAbort; }
  TConfirmationType GetUserConfirmationAdv(const QString&) override { return ctAbort; }
  void ShowWarningMessageHtm(const QString&) override {}
  void ShowInfoMessageHtm(const QString&) override {}
  TConfirmationType GetUserConfirmationHtm(const QString&, const QStringList&) override { return ctAbort; }
  TConfirmationType GetUserConfirmationAdvHtm(const QString&) override { return ctAbort; }
  void ShellExecute(const QString&, TShellVerb) override {}
  void ShowHtmlFile(const QString&, const QString&, bool, int, int) override {}
  void ShowHtmlText(const QString&, const QString&, int, int, bool) override {}
  TConfirmationType ExecuteModalProgress(const QString&, const QString&, bool,
                                         const TProgressCallBack&) override {
    // The callback is not called, so nothing that the job would have produced exists afterwards;
    // the ctAbort is the caller's only sign of that.
    return ctAbort;
  }
};
