#include "app/start/ProgramModules.h"

#include "basket/feedback/FeedbackModules.h"
#include "basket/offers/OfferModules.h"
#include "basket/ui/BasketModules.h"
#include "editors/assistant/AssistantModule.h"
#include "editors/creative/frame/frmCreativeEditor.h"
#include "editors/creative/preview/ProjectPreview.h"
#include "home/contact/frmInfo.h"
#include "home/settings/frmSettings.h"
#include "home/window/MainWindowModules.h"
#include "ordering/disc/CDBurningModule.h"
#include "ordering/payment/ExternalPaymentModule.h"
#include "ordering/transfer/OnlineTransferModule.h"
#include "products/windows/CatalogueModules.h"
#include "projects/ui/ProjectModules.h"
#include "shell/services/FrameworkModules.h"

void RegisterProgramModules(TMvpRegistry& registry) {
  RegisterFrameworkModules(registry);
  RegisterSettingsModule(registry);
  RegisterInfoModule(registry);
  RegisterCatalogueModules(registry);
  RegisterProjectModules(registry);
  RegisterCreativeEditorModule(registry);
  RegisterPreviewModule(registry);
  RegisterAssistantModule(registry);
  RegisterOfferModules(registry);
  RegisterFeedbackModules(registry);
  RegisterBasketModules(registry);
  RegisterExternalPaymentModule(registry);
  RegisterOnlineTransferModule(registry);
  RegisterCDBurningModule(registry);
  RegisterMainWindowModules(registry);
}
