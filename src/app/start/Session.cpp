#include "app/start/Session.h"

#include "app/start/ProgramSteps.h"
#include "basket/model/BasketHolder.h"
#include "foundation/app/MainApp.h"
#include "foundation/app/Variables.h"
#include "shell/framework/ApplicationController.h"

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
  FEventThread = std::make_shared<TPelkoThread>(TDefaultPelkoManager::GetInstance());
  FEventThread->Start();
  TDefaultPelkoManager::GetInstance()->AddEvent(pecEvent, "session.start");
}

TSession::~TSession() {
  // It sends through the proxy of the settings.
  if (FEventThread) {
    FEventThread->Terminate();
    FEventThread->WaitFor();
  }
  TDefaultPelkoManager::SetInstance(nullptr);
  MainApp.Finalize();
  Variables::FreeGlobalXmls();
  TContext<IXmlDelayedLoader>::SetInstance(nullptr);
}
