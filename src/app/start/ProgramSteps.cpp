#include "app/start/ProgramSteps.h"

#include "catalogue/ui/MessageWindows.h"
#include "foundation/app/FoundationSteps.h"
#include "foundation/app/MainApp.h"
#include "projects/readers/ProjectBroker.h"
#include "projects/readers/ProjectConverters.h"
#include "projects/readers/ProjectsConfiguration.h"
#include "shell/framework/UiServices.h"

namespace {

void StoreProjectServices(TServiceSlots& services) {
  services.Store<IProjectsReaderRegistry>(std::make_shared<TBaseProjectReaderFactory>());
  services.Store<IProjectConverterRegistry>(
      std::make_shared<TProjectConverterFactory>(MainApp.GetContainer()->GetSettings()));
  TBrokerContext::GetRegistry().RegisterBroker(TEntityClass::Of<TBaseProject>(),
                                               std::make_shared<TProjectBroker>());
}

}  // namespace

std::vector<TStartStep> ProgramSteps() {
  return {
      {"Settings broker", FoundationSteps::SettingsBroker},
      {"Logging", FoundationSteps::Logging},
      {"Settings", FoundationSteps::Settings},
      {"Reference data", FoundationSteps::ReferenceData},
      {"Services", FoundationSteps::Services},
      {"Project services", StoreProjectServices},
      {"Catalogue", FoundationSteps::Catalogue},
      {"Projects", [](TServiceSlots&) { TProjectsConfiguration().Init(); }},
      {"Page-type layer positions", FoundationSteps::PageTypeLayerPositions},
      {"User interface services",
       [](TServiceSlots& services) {
         MainApp.SetUIServices(std::make_shared<TUIServices>());
         services.Store<IMessageWindows>(std::make_shared<TMessageWindows>());
       }},
  };
}
