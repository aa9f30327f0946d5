#include "app/start/ProgramModules.h"

#include "basket/feedback/FeedbackModules.h"
#include "basket/offers/OfferModules.h"
#include "catalogue/ui/CatalogueModules.h"
#include "editors/creative/dialogs/ProjectPreview.h"
#include "projects/ui/ProjectModules.h"
#include "shell/mainwindow/MainWindowModules.h"
#include "shell/services/FrameworkModules.h"

void RegisterProgramModules(IMvpRegistry& registry) {
  RegisterFrameworkModules(registry);
  RegisterCatalogueModules(registry);
  RegisterProjectModules(registry);
  RegisterPreviewModule(registry);
  RegisterOfferModules(registry);
  RegisterFeedbackModules(registry);
  RegisterMainWindowModules(registry);
}
