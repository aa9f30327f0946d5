#include "basket/model/ProjectRemover.h"

#include "foundation/core/Broker.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"
#include "projects/files/PassingFailure.h"
#include "projects/files/ProjectXmlHelper.h"
#include "projects/model/PrintProject.h"

void TProjectRemover::DeletePrintProjectsFromDirectory(TBasket& basket) {
  for (const QString& id : basket.GetProjectReferenceKeys())
    DeletePrintProjectFromDirectory(basket.GetProjectReference(id));
}

void TProjectRemover::DeletePrintProjectFromDirectory(const TBasketProjectReference& reference) {
  const QString& id = reference.GetId();
  const QString file = FProjects.FileOf(id);
  if (!FileExists(file)) return;
  if (!reference.GetItem())
    Raise(EInternalError(Format("Item of project-reference with id=%s is not assigned", {id})));
  if (!dynamic_cast<const TBasePrintProject*>(reference.GetItem())) return;
  // Without its folder the file would be an empty shell: it goes last.
  if (!RemoveChildFolder(FSettings.GetProjectsPath(), id) || !RemoveFile(file))
    Raise(EFileSystemException(Format("Project \"%s\" could not be deleted", {id}), TSource(file)));
}

void TProjectRemover::ClearBasket(TBasket& basket) {
  const auto attempt = [this](const auto& step) {
    try {
      step();
    } catch (const std::exception& error) {
      LogExceptAction("ClearBasket", error, eaRemoved, {}, llWarn);
    }
  };
  for (const QString& id : basket.GetProjectReferenceKeys()) {
    attempt([&] { DeletePrintProjectFromDirectory(basket.GetProjectReference(id)); });
    // They would come back with the project when it is put in again.
    attempt([&] {
      if (const QString file = FProjects.FileOf(id); HasContent(file))
        TProjectXmlHelper().DeleteAllCrosssellingsFromProjectFile(file);
    });
  }
  auto update = basket.BeginEvent();
  basket.ClearProjectReferences();
  basket.ClearVoucher();
  basket.GetCustomer().HasChosenDeliveryAddress = false;
  update.EndEvent();
}

void TProjectRemover::DeleteProjectsFromBasketWhereFileNotExists(TBasket& basket) {
  RemoveFromBasket(
      basket, "DeleteProjectsFromBasketWhereFileNotExists",
      "Project-file of project with id \"%s\" does not exist. Project has been removed from basket",
      [this](const QString& id) { return FProjects.IsGone(id); });
}

void TProjectRemover::DeleteProjectsFromBasketWherePrjFileCannotBeLoaded(TBasket& basket,
                                                                         IProjectRepairer* repairer) {
  RemoveFromBasket(
      basket, "DeleteProjectsFromBasketWherePrjFileCannotBeLoaded",
      "Prj-file of project-ref with id \"%s\" could not be loaded. Project was removed from basket",
      [&](const QString& id) {
        const QString file = FProjects.FileOf(id);
        if (!HasContent(file)) return FProjects.IsGone(id);
        return IsDamaged(file) && !(repairer && repairer->Repair(file) && !IsDamaged(file));
      });
}

template <class F>
void TProjectRemover::RemoveFromBasket(TBasket& basket, const QString& method, const char* message,
                                       F isLost) const {
  const QStringList ids = basket.GetProjectReferenceKeys();
  for (const QString& id : ids) {
    if (!isLost(id)) continue;
    basket.DeleteProjectReference(id);
    GetLogger()->Warn(QualifiedName(method, this), Format(message, {id}));
  }
}

bool TProjectRemover::IsDamaged(const QString& file) const {
  try {
    TDefaultBroker().Load<TBaseProject>(file);
    return false;
  } catch (const std::exception& error) {
    LogExceptAction("IsDamaged", error, eaRemoved,
                    Format("Exception just signals that file \"%s\" can not be loaded", {file}), llInfo);
    return !IsPassingFailure(error);
  }
}
