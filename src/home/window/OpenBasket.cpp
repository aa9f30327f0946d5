#include "home/window/OpenBasket.h"

#include "basket/model/Basket.h"
#include "basket/model/ProjectRemover.h"
#include "platform/forms/Guards.h"
#include "shell/state/MainApp.h"

namespace {
TBasket& Basket() { return MainApp.GetContainer()->GetBasket(); }
}  // namespace

bool OpenBasket::HasProjects() { return Basket().GetProjectReferencesCount() > 0; }

bool OpenBasket::HasProject(const QString& fileName) { return Basket().IsProjectAdded(fileName); }

void OpenBasket::Clear() {
  const TWaitCursor cursor;
  IAppDataContainer& data = *MainApp.GetContainer();
  try {
    Basket().LoadProjects(data.GetSettings(), data.GetMasterdata());
  } catch (const std::exception& error) {
    // One damaged project must not keep the user in the program.
    TDefaultLogger::GetInstance()->Error("frmMain.FormCloseQuery", "Files of prints could not be deleted",
                                         &error);
  }
  TProjectRemover(data.GetSettings()).ClearBasket(Basket());
}
