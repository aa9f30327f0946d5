/*
 * Brings the program up in stages. Init runs the steps given to the constructor in their order and
 * hands each the same FSlots, which keeps their services registered as long as this object lives.
 * DelayedInit builds the manager for usage events and only logs a failure. ReadUpdatableFiles
 * calls Init itself, then reads master data and specifications and puts both into the data
 * container.
 */
#include "shell/state/AppConfiguration.h"

#include "catalogue/readers/ProductReaderFactory.h"
#include "foundation/config/ConnectionsXmlHelper.h"
#include "foundation/config/Settings.h"
#include "foundation/net/ApplicationDataReader.h"
#include "foundation/net/PelkoManager.h"
#include "foundation/tools/IOsTools.h"
#include "platform/files/Paths.h"
#include "shell/state/MainApp.h"

#include <future>

void TAppConfiguration::Init() {
  if (FInitialized) return;
  const TRaisedIn place(QualifiedName("Init", this));
  try {
    for (const TStartStep& step : FSteps) {
      LogCall("Init", step.Name);
      step.Run(FSlots);
    }
  } catch (const ESourceException& error) {
    // Caught ahead of std::exception, which would otherwise take it too and lose the source named
    // in the message.
    LogExceptAction("Init", error, eaWrapped);
    Raise(EInitializationFailed(Format("Initialization failed in %s", {error.Source()})), place);
  } catch (const std::exception& error) {
    LogExceptAction("Init", error, eaWrapped);
    Raise(EInitializationFailed("Initialization failed"), place);
  }
  // Reached only when no step has raised. After a failure the flag stays false, and the next call
  // repeats the steps from the first, including those that had succeeded.
  FInitialized = true;
}

void TAppConfiguration::DelayedInit() {
  try {
    const auto apiConfig = TConnectionsXmlHelper().GetApiConfig("PELKO");
    const TSettings& settings = MainApp.GetContainer()->GetSettings();
    // Both services are stored by FoundationSteps::Services, so this method belongs after a
    // successful Init.
    const auto& osTools = TContext<IOsTools>::GetInstance();
    const auto& reader = TContext<TApplicationDataReader>::GetInstance();
    TPelkoBaseParams params;
    params.ClientId = reader->GetClientId(ResourcesFolder() + "guid.txt");
    params.ClientVersion = settings.GetRelease();
    params.Os = osTools->GetWinVersion() + ' ' + osTools->GetWinServicepack();
    params.OsLanguage = osTools->GetWinLanguageCodeISO639();
    params.PortalId = settings.GetPortalId();
    params.SessionId = reader->GetSessionId();
    TDefaultPelkoManager::SetInstance(
        std::make_shared<TPelkoManager>(params, apiConfig, settings.GetProxySettings()));
  } catch (const std::exception& error) {
    LogExceptAction("DelayedInit", error, eaRemoved,
                    "Initialization of Pelko-Manager failed. TDefaultPelkoManager will return "
                    "TNullPelkoManager on calling Instance",
                    llError);
  }
}

void TAppConfiguration::ReadUpdatableFiles() {
  Init();
  // Every start waits for both files, and neither needs the other: they are read side by side.
  auto specifications = std::async([] {
    const auto& readers = TContext<IProductReaderFactory>::GetInstance();
    return readers->CreateSpecificationReader(ResourcesFolder() + "Specifications.xml")->Read();
  });
  // Gives both files the same treatment of errors: an EReadException passes unchanged, so that
  // callers can still tell a bad file from other failures, and the rest becomes an
  // EInitializationFailed that names the reader.
  const auto read = [this](const QString& method, const QString& reader, const auto& work) {
    try {
      work(*MainApp.GetContainer());
    } catch (const EReadException& error) {
      LogExceptAction(method, error, eaReRaised);
      throw;
    } catch (const std::exception& error) {
      LogExceptAction(method, error, eaWrapped);
      Raise(EInitializationFailed(Format("%s could not be created", {reader})),
            TRaisedIn(QualifiedName(method, this)));
    }
  };
  // If this raises, the method is left through the future's destructor, which waits for a reading
  // already under way on another thread.
  read("ReadMasterdata", "Masterdata-reader", [](IAppDataContainer& data) {
    const auto& readers = TContext<IProductReaderFactory>::GetInstance();
    data.SetMasterdata(readers->CreateMasterdataReader(ResourcesFolder() + "Masterdata.xml")->Read());
  });
  // get() waits for the specifications and raises here what their reader raised, so that error
  // goes through the same translation. It also leaves the container to the calling thread alone.
  read("ReadSpecifications", "Specifications-reader",
       [&specifications](IAppDataContainer& data) { data.SetSpecification(specifications.get()); });
}
