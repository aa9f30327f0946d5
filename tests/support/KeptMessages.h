#pragma once

#include "shell/state/MainApp.h"
#include "shell/state/NullUiServices.h"

/// The program's services for the user while it lives: messages and what is opened are kept instead of shown,
/// and every question is answered with yes.
class TKeptMessages {
 public:
  TKeptMessages() { MainApp.SetUIServices(FServices); }
  ~TKeptMessages() { MainApp.SetUIServices(nullptr); }

  /// What was told, asked or opened since the last call.
  QStringList Take() { return std::exchange(FServices->Kept, {}); }

 private:
  struct TServices : TNullUiServices {
    using TNullUiServices::ShowWarningMessage;
    void ShowWarningMessage(const QString& message) override { Kept << message; }
    void ShowInfoMessage(const QString& message) override { Kept << message; }
    void ShellExecute(const QString& command, TShellVerb) override { Kept << command; }
    TConfirmationType GetUserConfirmation(const QString& question) override {
      Kept << question;
      return ctYes;
    }
    QStringList Kept;
  };
  const std::shared_ptr<TServices> FServices = std::make_shared<TServices>();
};
