/*
 * Holds a project by its id and reads the model only when Load is called. Loading tries a repair
 * if the file cannot be read, completes photo walls from the page document and resolves the
 * module. Changes in the loaded project are passed on as changes of the reference.
 */
#include "projects/readers/ProjectReference.h"

#include "foundation/core/Broker.h"
#include "foundation/core/Context.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "projects/model/NonPrintProject.h"
#include "projects/readers/IDatFileReaderFactory.h"

void TProjectReference::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TProjectReference&>(source);
  if (&other == this) return;
  auto update = BeginEvent();
  SetId(other.FId);
  // The copy gives each reference its own project, so later edits in one do not reach the other.
  SetItem(other.FItem ? other.FItem->Copy() : nullptr);
  FLoaded = other.FLoaded;
  update.EndEvent();
}

void TProjectReference::AssignItem(const TBaseProject& item) { SetItem(item.Copy()); }

// The id stays, so a later Load can read the project again.
void TProjectReference::Unload() {
  SetItem(nullptr);
  FLoaded = false;
}

void TProjectReference::SetItem(std::unique_ptr<TBaseProject> item) {
  FItem = std::move(item);
  // The subscription is replaced together with the item, and a null item leaves an empty one. The
  // callback holds this object's address.
  FItemChange = FItem ? FItem->OnChange().Add([this](TEntity&) { Change(); }) : TSubscription();
}

void TProjectReference::Load(const TSettings& settings,
                             const std::shared_ptr<const TDefProductList>& defProducts) {
  if (FLoaded) return;
  const QString folder = WithTrailingSlash(settings.GetProjectsPath());
  const QString file = folder + FId + ".prj";
  auto project = ReadProject(file, defProducts);
  if (auto* wall = dynamic_cast<TPhotowallProject*>(project.get()))
    wall->AddElements(TContext<IDatFileReaderFactory>::GetInstance()
                          ->CreatePhotowallDatFileReader(folder + FId + '/' + FId + ".dat")
                          ->Read());
  // One that the shop no longer sells is told to the customer when the basket is priced.
  if (defProducts && defProducts->Contains(project->GetProduct())) project->ResolveModule(defProducts.get());
  // Set only after every step has succeeded: if one raises, item and flag stay as they were and
  // the next Load tries again.
  SetItem(std::move(project));
  FLoaded = true;
}

void TProjectReference::Reload(const TSettings& settings,
                               const std::shared_ptr<const TDefProductList>& defProducts) {
  // Without this reset Load would return at once. If loading raises, the reference stays empty and
  // Change is not called.
  FLoaded = false;
  SetItem(nullptr);
  Load(settings, defProducts);
  Change();
}

std::unique_ptr<TBaseProject> TProjectReference::ReadProject(
    const QString& file, const std::shared_ptr<const TDefProductList>& defProducts) {
  // What the customer changes meanwhile must count as newer than what was read.
  FLastModified = FileTime(file);
  try {
    return TDefaultBroker().Load<TBaseProject>(file);
  } catch (const std::exception& error) {
    // Without a product list no repair is tried. In that case, or when Repair returns false, the
    // first error goes on to the caller.
    if (!defProducts || !FProjectRepairerFactory->CreateProjectRepairer(defProducts)->Repair(file)) {
      LogExceptAction("LoadProject", error, eaReRaised);
      throw;
    }
    LogExceptAction("LoadProject", error, eaRemoved, {}, llInfo);
  }
  // The program's own repair is no change of the customer's.
  FLastModified = FileTime(file);
  // This second attempt stands outside the try block, so its failure reaches the caller and starts
  // no further repair.
  return TDefaultBroker().Load<TBaseProject>(file);
}
