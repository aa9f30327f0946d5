#include "app/start/ProgramSteps.h"

#include "basket/context/BasketProjects.h"
#include "basket/model/BasketBroker.h"
#include "basket/offers/frmUpselling.h"
#include "document/tools/PageDocument.h"
#include "editors/assistant/AssistantModule.h"
#include "editors/creative/poolwindow/frmCreativeEditorPool.h"
#include "foundation/core/Context.h"
#include "operations/upgrade/ProjectConverterV3Cal.h"
#include "ordering/payment/CancelPurchase.h"
#include "ordering/transfer/OrderSettlement.h"
#include "platform/files/Paths.h"
#include "products/windows/MessageWindows.h"
#include "projects/files/DatFileReaderFactory.h"
#include "projects/readers/ProjectBroker.h"
#include "projects/readers/ProjectConverters.h"
#include "projects/readers/ProjectsConfiguration.h"
#include "shell/dialogs/UiServices.h"
#include "shell/state/FoundationSteps.h"
#include "shell/state/MainApp.h"

namespace {

void PageDocuments(TServiceSlots& services) {
  RegisterDocumentClasses();
  services.Store<IPageDocumentFactory>(std::make_shared<TPageDocumentFactory>());
}

void StoreProjectServices(TServiceSlots& services) {
  services.Store<IProjectsReaderRegistry>(std::make_shared<TBaseProjectReaderFactory>());
  services.Store<IProjectConverterRegistry>(
      std::make_shared<TProjectConverterFactory>(MainApp.GetContainer()->GetSettings()));
  services.Store<IDatFileReaderFactory>(std::make_shared<TDatFileReaderFactory>());
  services.Store<IBasketProjects>(std::make_shared<TBasketProjects>());
  IBrokerRegistry& brokers = TBrokerContext::GetRegistry();
  brokers.RegisterBroker(TEntityClass::Of<TBaseProject>(), std::make_shared<TProjectBroker>());
  brokers.RegisterBroker(TEntityClass::Of<TBasket>(),
                         std::make_shared<TBasketBroker>(ResourcesFolder() + "Basket.xml",
                                                         MainApp.GetContainer()->GetSettings()));
}

}  // namespace

std::vector<TStartStep> ProgramSteps() {
  return {
      {"Settings broker", FoundationSteps::SettingsBroker},
      {"Logging", FoundationSteps::Logging},
      {"Settings", FoundationSteps::Settings},
      {"Reference data", FoundationSteps::ReferenceData},
      {"Services", FoundationSteps::Services},
      {"Page documents", PageDocuments},
      {"Project services", StoreProjectServices},
      {"Catalogue", FoundationSteps::Catalogue},
      {"Projects",
       [](TServiceSlots&) {
         TProjectsConfiguration().Init();
         RegisterCalendarConverter(*TContext<IProjectConverterRegistry>::GetInstance());
       }},
      {"Page-type layer positions", FoundationSteps::PageTypeLayerPositions},
      {"User interface services",
       [](TServiceSlots& services) {
         MainApp.SetUIServices(std::make_shared<TUIServices>());
         services.Store<IBookAssistant>(std::make_shared<TBookAssistant>());
         services.Store<IPoolWindow>(std::make_shared<TPoolWindow>());
         services.Store<IMessageWindows>(std::make_shared<TMessageWindows>());
         services.Store<IUpselling>(std::make_shared<TUpselling>());
         services.Store<IOrderSettlement>(std::make_shared<TOrderSettlement>(WasPaid));
       }},
  };
}
