#include "basket/model/ProjectRemover.h"

#include "foundation/core/Broker.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"
#include "projects/model/PrintProject.h"

QString TProjectRemover::FileOf(const QString& id) const {
  return WithTrailingSlash(FProjectsPath) + id + ".prj";
}

void TProjectRemover::DeletePrintProjectsFromDirectory(TBasket& basket) {
  for (const QString& id : basket.GetProjectReferenceKeys())
    DeletePrintProjectFromDirectory(basket.GetProjectReference(id));
}

void TProjectRemover::DeletePrintProjectFromDirectory(const TBasketProjectReference& reference) {
  const QString& id = reference.GetId();
  const QString file = FileOf(id);
  if (!FileExists(file)) return;
  if (!reference.GetItem())
    Raise(EInternalError(Format("Item of project-reference with id=%s is not assigned", {id})));
  if (!dynamic_cast<const TBasePrintProject*>(reference.GetItem())) return;
  // Without its folder the file would be an empty shell: it goes last.
  if (!RemoveChildFolder(FProjectsPath, id) || !RemoveFile(file))
    Raise(EFileSystemException(Format("Project \"%s\" could not be deleted", {id}), TSource(file)));
}

void TProjectRemover::DeleteProjectsFromBasketWhereFileNotExists(TBasket& basket) {
  if (!FolderExists(FProjectsPath)) return;
  RemoveFromBasket(
      basket, "DeleteProjectsFromBasketWhereFileNotExists",
      "Project-file of project with id \"%s\" does not exist. Project has been removed from basket",
      [](const QString& file) { return !FileExists(file); });
}

void TProjectRemover::DeleteProjectsFromBasketWherePrjFileCannotBeLoaded(TBasket& basket,
                                                                         IProjectRepairer* repairer) {
  if (!FolderExists(FProjectsPath)) return;
  RemoveFromBasket(
      basket, "DeleteProjectsFromBasketWherePrjFileCannotBeLoaded",
      "Prj-file of project-ref with id \"%s\" could not be loaded. Project was removed from basket",
      [&](const QString& file) {
        return !CanBeLoaded(file) && !(repairer && repairer->Repair(file) && CanBeLoaded(file));
      });
}

template <class F>
void TProjectRemover::RemoveFromBasket(TBasket& basket, const QString& method, const char* message,
                                       F isGone) const {
  const QStringList ids = basket.GetProjectReferenceKeys();
  for (const QString& id : ids) {
    if (!isGone(FileOf(id))) continue;
    basket.DeleteProjectReference(id);
    GetLogger()->Warn(QualifiedName(method, this), Format(message, {id}));
  }
}

bool TProjectRemover::CanBeLoaded(const QString& file) const {
  try {
    TDefaultBroker().Load<TBaseProject>(file);
    return true;
  } catch (const std::exception& error) {
    LogExceptAction("CanBeLoaded", error, eaRemoved,
                    Format("Exception just signals that file \"%s\" can not be loaded", {file}));
    return false;
  }
}
