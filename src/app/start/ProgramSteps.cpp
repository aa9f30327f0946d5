#include "app/start/ProgramSteps.h"

#include "catalogue/ui/MessageWindows.h"
#include "foundation/app/FoundationSteps.h"
#include "foundation/app/MainApp.h"
#include "shell/framework/UiServices.h"

std::vector<TStartStep> ProgramSteps() {
  return {
      {"Settings broker", FoundationSteps::SettingsBroker},
      {"Logging", FoundationSteps::Logging},
      {"Settings", FoundationSteps::Settings},
      {"Reference data", FoundationSteps::ReferenceData},
      {"Services", FoundationSteps::Services},
      {"Catalogue", FoundationSteps::Catalogue},
      {"Page-type layer positions", FoundationSteps::PageTypeLayerPositions},
      {"User interface services",
       [](TServiceSlots& services) {
         MainApp.SetUIServices(std::make_shared<TUIServices>());
         services.Store<IMessageWindows>(std::make_shared<TMessageWindows>());
       }},
  };
}
