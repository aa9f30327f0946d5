#include "app/start/ProgramModules.h"

#include "basket/feedback/FeedbackModules.h"
#include "basket/offers/OfferModules.h"
#include "basket/ui/BasketModules.h"
#include "catalogue/ui/CatalogueModules.h"
#include "editors/creative/frame/frmCreativeEditor.h"
#include "editors/creative/preview/ProjectPreview.h"
#include "layout/assistant/AssistantModule.h"
#include "ordering/disc/CDBurningModule.h"
#include "ordering/payment/ExternalPaymentModule.h"
#include "ordering/transfer/OnlineTransferModule.h"
#include "projects/ui/ProjectModules.h"
#include "shell/info/frmInfo.h"
#include "shell/mainwindow/MainWindowModules.h"
#include "shell/services/FrameworkModules.h"
#include "shell/settings/frmSettings.h"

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
