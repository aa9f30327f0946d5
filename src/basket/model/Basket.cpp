/*
 * Copies the basket whole, adds and removes projects and sub-orders, and reads the project files
 * behind the entries. Entries sit in a dictionary under the project's id, so methods that take a
 * file name first turn it into that id. The basket owns its entries and sub-orders as copies made
 * with itself as parent; what a caller passes in stays the caller's. An entry can exist before its
 * project is read, and GetBulky counts only entries that are loaded and have no obstacle.
 */
#include "basket/model/Basket.h"

#include "basket/model/ProjectFinder.h"
#include "platform/files/Folders.h"
#include "platform/text/Format.h"
#include "projects/files/PassingFailure.h"
#include "projects/files/ProjectPaths.h"

namespace {
constexpr int DefaultQuantity = 1;

}  // namespace

void TBasketProjectReference::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TBasketProjectReference&>(source);
  auto update = BeginEvent();
  TProjectReference::Assign(other);
  SetLastModified(other.GetLastModified());
  SetQuantity(other.FQuantity);
  // SetObstacle and IsNew write plain fields and raise no change of their own.
  SetObstacle(other.FObstacle, other.FObstacleBox);
  IsNew = other.IsNew;
  update.EndEvent();
}

// Both calls stand in the body because the members are destroyed only after it has run.
TBasket::~TBasket() {
  RemoveChangeEventHandlers();
  NotifyDelete();
}

void TBasket::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TBasket&>(source);
  // Without this, ClearProjectReferences would empty the very list that the loop below copies
  // from.
  if (&other == this) return;
  auto update = BeginEvent();
  SetCustomer(other.FCustomer);
  SetPickpoint(other.FPickpoint);
  SetDelivery(other.FDelivery);
  SetTransfer(other.FTransfer);
  SetTransferId(other.FTransferId);
  SetVoucher(other.FVoucher);
  SetBonusSystem(other.FBonusSystem);
  SetTotalGross(other.FTotalGross);
  SetTotalNet(other.FTotalNet);
  SetTotalVat(other.FTotalVat);
  SetVatRate(other.FVatRate);
  SetVoucherValue(other.FVoucherValue);
  SetPayment(other.FPayment);
  SetPaymentId(other.FPaymentId);
  SetOrderNotes(other.FOrderNotes);
  // The old entries must go first, as AddProjectReference raises for an id that is already there.
  ClearProjectReferences();
  for (const QString& id : other.GetProjectReferenceKeys())
    AddProjectReference(other.GetProjectReference(id));
  ClearSplitGroups();
  for (const auto& group : other.FSplitGroups) AddSplitGroup(*group);
  update.EndEvent();
}

void TBasket::SetTransfer(TTransferOption value) {
  if (FTransfer == value) return;
  FTransfer = value;
  Change();
}

// Files of the same name in different folders have the same id and count as one project.
bool TBasket::IsProjectAdded(const QString& fileName) const {
  return FProjectReferences.Contains(ProjectPaths::IdOf(fileName));
}

int TBasket::GetQuantityOf(const QString& fileName) const {
  return IsProjectAdded(fileName) ? GetProjectReference(ProjectPaths::IdOf(fileName)).GetQuantity() : 0;
}

// The quantity replaces the old one and is not added to it: 3 copies in the basket and a call with
// 2 leave 2. A quantity of 0 or less becomes 1.
void TBasket::AddProjectFile(const QString& fileName, int quantity) {
  if (quantity < 1) {
    GetLogger()->Warn("AddProjectFile", Format("Quantity %d is invalid. It is set to default-quantity %d.",
                                               {qint64{quantity}, qint64{DefaultQuantity}}));
    quantity = DefaultQuantity;
  }
  const QString key = ProjectPaths::IdOf(fileName);
  if (FProjectReferences.Contains(key)) {
    GetProjectReference(key).IsNew = true;
    return GetProjectReference(key).SetQuantity(quantity);
  }
  TBasketProjectReference reference;
  reference.IsNew = true;
  reference.SetId(key);
  reference.SetQuantity(quantity);
  AddProjectReference(reference);
}

void TBasket::AddProjectReference(const TBasketProjectReference& reference) {
  const QString& id = reference.GetId();
  // Checked before anything is touched, so a duplicate leaves the basket as it was.
  if (FProjectReferences.Contains(id))
    Raise(EKeyDuplicatedException("project-reference with key already exists", TKeyName(id)));
  auto update = BeginEvent();
  auto copy = std::make_unique<TBasketProjectReference>(this);
  copy->Assign(reference);
  FProjectReferences.Add(id, std::move(copy));
  Change();
  update.EndEvent();
}

void TBasket::DeleteProjectReference(const QString& id) {
  // Called only for its exception: an unknown id ends here, before a change is reported.
  GetProjectReference(id);
  FProjectReferences.Remove(id);
  Change();
}

void TBasket::ClearProjectReferences() {
  if (FProjectReferences.Count() == 0) return;
  FProjectReferences.Clear();
  Change();
}

TBasketProjectReference& TBasket::GetProjectReference(const QString& id) const {
  return *FProjectReferences.Get(id);
}

void TBasket::LoadProjects(const TSettings& settings,
                           const std::shared_ptr<const TDefProductList>& defProducts) {
  std::exception_ptr damage;
  for (const QString& id : FProjectReferences.Keys()) {
    try {
      GetProjectReference(id).Load(settings, defProducts);
    } catch (const std::exception& error) {
      // If the project's file has no content to offer, any error counts as passing, whatever its
      // type.
      const bool isPassing = !HasContent(TProjectFinder(settings).FileOf(id)) || IsPassingFailure(error);
      LogExceptAction("LoadProjects", error, isPassing ? eaRemoved : eaReRaised,
                      Format("Project \"%s\" of the basket cannot be read now", {id}), llWarn);
      // Only the first damage is kept and raised after the loop; later ones are just logged. With
      // a damaged, a locked and a good project, the good one is still loaded.
      if (!isPassing && !damage) damage = std::current_exception();
    }
  }
  if (damage) std::rethrow_exception(damage);
}

bool TBasket::GetBulky() const {
  for (const QString& id : FProjectReferences.Keys()) {
    const TBasketProjectReference& entry = GetProjectReference(id);
    // IsInReach must come first, since GetItem gives null for a project that is not read.
    if (entry.IsInReach() && std::ranges::any_of(entry.GetItem()->GetArticles(),
                                                 [](const auto& article) { return article->GetBulky(); }))
      return true;
  }
  return false;
}

void TBasket::AddSplitGroup(const TBasketSplitGroup& group) {
  auto update = BeginEvent();
  auto copy = std::make_unique<TBasketSplitGroup>(this);
  copy->Assign(group);
  FSplitGroups.push_back(std::move(copy));
  Change();
  update.EndEvent();
}

void TBasket::ClearSplitGroups() {
  if (FSplitGroups.empty()) return;
  FSplitGroups.clear();
  Change();
}

void TBasket::RemoveBonusSystem() {
  FBonusSystem = {};
  Change();
}

// Both fields are written directly, so that one change covers them together.
void TBasket::ClearVoucher() {
  FVoucher = {};
  FVoucherValue = {};
  Change();
}
