#include "app/start/Session.h"

#include "app/start/ProgramSteps.h"
#include "basket/model/BasketHolder.h"
#include "shell/modules/ApplicationController.h"
#include "shell/state/MainApp.h"
#include "shell/state/Variables.h"

namespace {

/// Null when the start never came so far.
void End(const std::shared_ptr<TBaseThread>& thread) {
  if (!thread) return;
  thread->Terminate();
  thread->WaitFor();
}

}  // namespace

TSession::TSession() : FConfiguration(std::make_shared<TAppConfiguration>(ProgramSteps())) {
  MainApp = TApplicationRecord();
  MainApp.SetContainer(std::make_shared<TAppDataContainer>(std::make_unique<TBasketHolder>()));
  MainApp.SetController(std::make_shared<TApplicationController>());
  TContext<IXmlDelayedLoader>::SetInstance(FConfiguration);
}

void TSession::Begin() {
  FConfiguration->Init();
  FConfiguration->DelayedInit();

  const TSettings& settings = MainApp.GetContainer()->GetSettings();
  TDefaultLogger::GetInstance()->Info(
      "PROGRAMSTART", Format("Version:%s|Created:%s|Portal-Id:%s|Directory:%s",
                             {settings.GetRelease(), settings.GetReleaseDate(), settings.GetPortalId(),
                              settings.GetPrgDirectory()}));
  FResourceThread = std::make_shared<TdtpResourceThread>();
  FResourceThread->Start();
  FEventThread = std::make_shared<TPelkoThread>(TDefaultPelkoManager::GetInstance());
  FEventThread->Start();
  TDefaultPelkoManager::GetInstance()->AddEvent(pecEvent, "session.start");
}

TSession::~TSession() {
  // It sends through the proxy of the settings.
  End(FEventThread);
  TDefaultPelkoManager::SetInstance(nullptr);
  MainApp.Finalize();
  // It looks after the documents of the windows that have just gone.
  End(FResourceThread);
  Variables::FreeGlobalXmls();
  TContext<IXmlDelayedLoader>::SetInstance(nullptr);
}
