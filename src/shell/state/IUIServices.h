#pragma once

#include "foundation/core/Types.h"

#include <QString>
#include <QStringList>

#include <functional>

enum TConfirmationType { ctYes, ctNo, ctAbort };

enum TShellVerb { svEdit, svExplore, svFind, svOpen, svPrint };

/// Where a long job tells how far it is. Its setters let the windows breathe, so a click can run meanwhile.
class IUIProgress : public IBaseInterface {
 public:
  virtual int GetMax() const = 0;
  virtual int GetPosition() const = 0;
  virtual void SetMax(int value) = 0;
  virtual void SetPosition(int value) = 0;
};

class IUIDetailedProgress : public IUIProgress {
 public:
  /// True once the user has asked to stop; the job does so between two steps.
  virtual bool GetAborted() const = 0;
  virtual QString GetHint() const = 0;
  virtual void SetHint(const QString& value) = 0;
};

class IUIModalProgress : public IUIDetailedProgress {
 public:
  /// Ends the window and decides what ExecuteModalProgress gives.
  virtual void Close(TConfirmationType answer) = 0;
};

/// The steps of a long job, each with a progress of its own.
class IUIProgressSteps : public IBaseInterface {
 public:
  virtual int GetCurrentStep() const = 0;
  virtual int GetStepCount() const = 0;
  virtual IUIProgress& GetCurrentProgress() = 0;
  virtual void SetCurrentStep(int value) = 0;
  virtual void SetSteps(const QStringList& stepNames) = 0;
};

/// The job that runs under a modal progress window.
using TProgressCallBack = std::function<void(IUIModalProgress&)>;

/// How code without windows talks to the user. For the user-interface thread.
class IUIServices : public IBaseInterface {
 public:
  virtual void ShowWarningMessage(const QString& message) = 0;
  virtual void ShowWarningMessage(const QString& message, const QString& caption) = 0;
  virtual void ShowInfoMessage(const QString& message) = 0;
  /// Yes and no; ctAbort when the question was closed without an answer.
  virtual TConfirmationType GetUserConfirmation(const QString& message) = 0;
  /// With a third button to give up.
  virtual TConfirmationType GetUserConfirmationAdv(const QString& message) = 0;
  virtual void ShowWarningMessageHtm(const QString& html) = 0;
  virtual void ShowInfoMessageHtm(const QString& html) = 0;
  /// The captions replace "Ja" and "Nein".
  virtual TConfirmationType GetUserConfirmationHtm(const QString& html, const QStringList& captions = {}) = 0;
  virtual TConfirmationType GetUserConfirmationAdvHtm(const QString& html) = 0;
  /// Opens an address or a document; what could run as a program is refused.
  virtual void ShellExecute(const QString& command, TShellVerb verb) = 0;
  virtual void ShowHtmlFile(const QString& caption, const QString& contentFilename, bool showSaveButton,
                            int width, int height) = 0;
  virtual void ShowHtmlText(const QString& caption, const QString& htmlText, int width, int height,
                            bool isOnlyInformation) = 0;
  /// Runs the job while a window shows how far it is. What the job raises closes the window and reaches the
  /// caller.
  virtual TConfirmationType ExecuteModalProgress(const QString& caption, const QString& description,
                                                 bool canAbort, const TProgressCallBack& callBack) = 0;
};
