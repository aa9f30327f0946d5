/*
 * Answers questions about the current basket and empties it. Clear loads the projects, deletes
 * their print files and then drops references and voucher, in this order.
 */
#include "shell/mainwindow/OpenBasket.h"

#include "basket/model/Basket.h"
#include "basket/model/ProjectRemover.h"
#include "foundation/app/MainApp.h"
#include "platform/forms/Guards.h"

namespace {
// Fetched anew on each call, so no reference to the basket is kept between calls.
TBasket& Basket() { return MainApp.GetContainer()->GetBasket(); }
}  // namespace

bool OpenBasket::HasProjects() { return Basket().GetProjectReferencesCount() > 0; }

bool OpenBasket::HasProject(const QString& fileName) { return Basket().IsProjectAdded(fileName); }

void OpenBasket::Clear() {
  const TWaitCursor cursor;
  // One damaged project must neither keep the user in the program nor the others' files on the disk.
  const auto attempt = [](const std::function<void()>& step) {
    try {
      step();
    } catch (const std::exception& error) {
      TDefaultLogger::GetInstance()->Error("frmMain.FormCloseQuery", "Files of prints could not be deleted",
                                           &error);
    }
  };
  IAppDataContainer& data = *MainApp.GetContainer();
  // Loading comes first because the remover is given the basket and works from it. Each step has
  // its own attempt, so deletion is tried even when loading has failed.
  attempt([&] { Basket().LoadProjects(data.GetSettings(), data.GetMasterdata()); });
  attempt([&] { TProjectRemover(data.GetSettings()).DeletePrintProjectsFromDirectory(Basket()); });
  // Stands after the deletion, which still needs the references, and outside the attempts, so the
  // basket is emptied even if both steps failed.
  Basket().ClearProjectReferences();
  Basket().ClearVoucher();
}
