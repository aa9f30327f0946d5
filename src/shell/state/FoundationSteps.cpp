/*
 * Supplies steps that TAppConfiguration runs at the start. They build on one another: the broker
 * makes the settings loadable, and the settings then give language, currency and separators to the
 * services. What a step stores in the TServiceSlots leaves TContext when the slots are destroyed;
 * what it sets elsewhere, such as the logger or the settings' broker, is not taken back by them.
 */
#include "shell/state/FoundationSteps.h"

#include "catalogue/readers/ProductConfiguration.h"
#include "catalogue/readers/ProductReaderFactory.h"
#include "catalogue/readers/ReferenceDataReaders.h"
#include "catalogue/types/PageTypeLayerTypes.h"
#include "foundation/archives/ZipForgeCompression.h"
#include "foundation/config/LoggerSetupReader.h"
#include "foundation/config/OwnProjectsFolder.h"
#include "foundation/config/SettingsBroker.h"
#include "foundation/core/EarlyLogger.h"
#include "foundation/net/ApplicationDataReader.h"
#include "foundation/net/NetTransfer.h"
#include "foundation/tools/FileServices.h"
#include "foundation/tools/FolderServices.h"
#include "foundation/tools/OsTools.h"
#include "foundation/tools/StringServices.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/text/Numbers.h"
#include "shell/state/MainApp.h"
#include "shell/state/PaintWhileWaiting.h"
#include "shell/state/Translations.h"

namespace FoundationSteps {

// Has to run before the first GetSettings of the container, which loads through this registration.
void SettingsBroker(TServiceSlots&) {
  TBrokerContext::GetRegistry().RegisterBroker(
      TEntityClass::Of<TSettings>(),
      std::make_shared<TSettingsBroker>(ResourcesFolder() + "Settings.xml",
                                        ResourcesFolder() + "UserSettings.xml"));
}

void Logging(TServiceSlots& services) {
  services.Store<ILoggerFactory>(std::make_shared<TFileLoggerFactory>());
  TLoggerSetup setup = TLoggerSetupReader(ProgramFolder()).Read();
  // The configured directory counts from the program's folder: "Logs" becomes ProgramFolder()
  // followed by "Logs".
  setup.LogDirectory = ProgramFolder() + setup.LogDirectory;
  const auto logger = TContext<ILoggerFactory>::GetInstance()->CreateLogger(setup);
  // Must come before SetInstance below, because the early logger is still the default one here and
  // is fetched from there. When another kind of logger is in place, as in a repeated start, the
  // cast gives null and nothing is passed on.
  if (const auto early = std::dynamic_pointer_cast<TEarlyLogger>(TDefaultLogger::GetInstance()))
    early->PassOnTo(*logger);
  TDefaultLogger::SetInstance(logger);
}

void Settings(TServiceSlots&) {
  TSettings& settings = MainApp.GetContainer()->GetSettings();
  // Stands before the early return, so that it also takes effect for users who already have a
  // projects folder.
  SetUserDecimalSeparator(settings.GetDecimalSeparator());
  if (!settings.GetProjectsPath().isEmpty()) return;
  const QString projects = OwnProjectsFolder();
  if (!CreateFolder(projects))
    Raise(EDirectoryException("The folder of the projects could not be created", TSource(projects)));
  // Set only once the folder exists. A change of the settings is saved at once, so a path stored
  // earlier would outlast a failed creation, and the next start would return above without trying
  // again.
  settings.SetProjectsPath(projects);
}

void ReferenceData(TServiceSlots& services) {
  // Needs the Settings step's work, as the language for the reference data comes from there.
  const TSettings& settings = MainApp.GetContainer()->GetSettings();
  services.Store<IReferenceDataReaderFactory>(
      std::make_shared<TReferenceDataXMLFactory>(settings.GetLanguageId()));
}

void Services(TServiceSlots& services) {
  const TSettings& settings = MainApp.GetContainer()->GetSettings();
  const QString language = settings.GetLanguageId(), currency = settings.GetCurrencyId();
  services.Store<ITranslations>(std::make_shared<TTranslations>(settings));
  // Threads that end late may still ask for these.
  TContext<IPlatformTools>::SetInstance(std::make_shared<TVclTools>());
  // Takes the platform tools out of TContext, so it has to follow the line that sets them. Those
  // are set directly and not through the slots, which therefore never clear them.
  services.Store<IOsTools>(std::make_shared<TOsTools>(TContext<IPlatformTools>::GetInstance()));
  services.Store<INetTransferFactory>(std::make_shared<TNetTransferFactory>(settings, PaintWhileWaiting));
  services.Store<IFileCompressionFactory>(std::make_shared<TZipForgeCompressionFactory>());
  // Language and currency are read once, at the top of this step, and both reader factories get
  // the same pair.
  services.Store<IProductReaderFactory>(std::make_shared<TProductReaderFactory>(language, currency));
  services.Store<IProductsReaderRegistry>(std::make_shared<TBaseProductReaderFactory>(language, currency));
  services.Store<IStringToolsFactory>(std::make_shared<TStringToolsFactory>(settings.GetPhoneSeparator()));
  services.Store<IFileToolsFactory>(std::make_shared<TFileToolsFactory>());
  services.Store<IFolderToolsFactory>(std::make_shared<TFolderToolsFactory>());
  services.Store<TPageTypeLayerTypesFactory>(std::make_shared<TPageTypeLayerTypesFactory>());
  // Without a template argument the service is stored under its own class, the type by which
  // TAppConfiguration::DelayedInit asks for it.
  services.Store(std::make_shared<TApplicationDataReader>());
}

// The configuring object lives only for this statement, and the slots go unused, so nothing done
// here is undone through them.
void Catalogue(TServiceSlots&) { TProductConfiguration().Init(); }

void PageTypeLayerPositions(TServiceSlots&) { TPageTypeLayerPositionsConfiguration().Init(); }

}  // namespace FoundationSteps
