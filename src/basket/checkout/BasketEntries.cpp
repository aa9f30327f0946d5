#include "basket/checkout/BasketEntries.h"

#include "basket/context/BasketProjects.h"
#include "basket/pricing/BasketContents.h"
#include "catalogue/model/MasterdataTools.h"
#include "operations/photowall/SpecialEditors.h"
#include "operations/shapes/ShapeQueries.h"
#include "operations/upgrade/ProjectForUse.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/forms/ModalResult.h"
#include "platform/text/Format.h"
#include "projects/files/CrosssellingParam.h"
#include "projects/files/DtpProjectRepairer.h"
#include "projects/files/EditorParams.h"
#include "projects/files/ProjectAvailabilityChecker.h"
#include "projects/files/ProjectPaths.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

TBasketEntries::TBasketEntries(IApplicationServices& services, IPresenterNavigation& navigation,
                               TChangeBasket changeBasket)
    : FData(services.GetData()),
      FServices(services),
      FNavigation(navigation),
      FChangeBasket(std::move(changeBasket)) {}

bool TBasketEntries::HasNewEntries() const {
  return std::ranges::any_of(FBasket.GetProjectReferenceKeys(),
                             [this](const QString& id) { return FBasket.GetProjectReference(id).IsNew; });
}

QStringList TBasketEntries::ValidateBasket() {
  QStringList added, lost;
  for (const QString& id : FBasket.GetProjectReferenceKeys())
    if (std::exchange(FBasket.GetProjectReference(id).IsNew, false)) added << id;
  DropLostEntries();
  for (const QString& id : added)
    if (!FindEntry(id)) lost << NotOrderableText(id);
  return lost;
}

QString TBasketEntries::NotOrderableText(const QString& id) {
  const QString description = FProjectXmlHelper.GetDescription(FileOf(id));
  return Format(
      _("Das Projekt \"%s\" kann nicht bestellt werden,\rweil seine Datei beschädigt ist.\rBitte wenden Sie "
        "sich an unseren Kundendienst."),
      {description.isEmpty() ? id : description});
}

void TBasketEntries::DropLostEntries() {
  FChangeBasket([this] {
    TProjectRepairer repairer(FData->GetMasterdata());
    FProjectRemover.DeleteProjectsFromBasketWhereFileNotExists(FBasket);
    FProjectRemover.DeleteProjectsFromBasketWherePrjFileCannotBeLoaded(FBasket, &repairer);
    for (const QString& id : FBasket.GetProjectReferenceKeys()) {
      TBasketProjectReference& entry = FBasket.GetProjectReference(id);
      entry.SetQuantity(std::max(entry.GetQuantity(), 1));
    }
  });
}

void TBasketEntries::ReloadProjectReferences() {
  const QStringList ids = FBasket.GetProjectReferenceKeys();
  for (const QString& id : ids) {
    const QString file = FileOf(id);
    try {
      if (HasContent(file))
        TProjectAvailabilityChecker(FServices.GetUIServices()).CheckAndHandleAvailability(file);
    } catch (const EReadException& error) {
      // It is listed as out of reach.
      FBasket.GetProjectReference(id).Unload();
      LogExceptAction("ReloadProjectReferences", error, eaRemoved);
    }
    // A file that was restored is older than the one that was read.
    TBasketProjectReference& entry = FBasket.GetProjectReference(id);
    if (FileTime(file) != entry.GetLastModified()) entry.Unload();
  }
  LoadReadableProjects(FBasket, *FData);

  for (const TBasketProjectReference* entry : EntriesInReach(FBasket)) {
    if (entry->GetItem()->GetArticleCount() > 0) continue;
    FProjectRemover.DeletePrintProjectFromDirectory(*entry);
    RemoveEntry(QString(entry->GetId()));
  }
}

bool TBasketEntries::AreRepairsKnown() {
  const QStringList ids = FBasket.GetProjectReferenceKeys();  // what cannot be repaired leaves the basket
  return std::ranges::all_of(ids, [this](const QString& id) {
    return !ProjectOf(id) || !HasContent(FileOf(id)) ||
           FProjectXmlHelper.GetRepairState(FileOf(id)) == prsOk || CanContinueAfterRepairProject(id);
  });
}

void TBasketEntries::ChangeQuantity(const TShoppingBasketDisplayItem& item, int newQuantity) {
  const QString& id = item.ProjectId;
  if (item.ItemType == bitItem) {
    TBasketProjectReference* entry = FindEntry(id);
    if (entry && entry->GetQuantity() != newQuantity) FChangeBasket([&] { entry->SetQuantity(newQuantity); });
  } else if (item.ItemType == bitCrossselling) {
    const TBaseProject* project = ProjectOf(id);
    if (!project || CrosssellingOf(*project, item.ItemId).GetQuantity() == newQuantity ||
        !CanContinueAfterRepairProject(id))
      return;
    ChangeProjectFile(id, [&](const QString& file) {
      FProjectXmlHelper.UpdateCrosssellingQuantity(file, item.ItemId.toInt(), newQuantity);
    });
  } else {
    Raise(EInvalidParamException(
        Format("display-item for id=%s has invalid type (%d)", {item.Id, qint64{item.ItemType}}),
        TParamName("ItemId")));
  }
}

void TBasketEntries::Execute(const TShoppingBasketDisplayItem& item, TBasketItemActions action) {
  const QString& id = item.ProjectId;
  const bool isCrossselling =
      item.ItemType == bitCrossselling || (item.ItemType == bitOutOfReach && !item.ItemId.isEmpty());
  const TBaseProject* project = ProjectOf(id);
  if (!project || !HasContent(FileOf(id))) {
    // Its files are left alone; a line that does not say so yet will after the reload.
    return action == biaDelete && !isCrossselling ? RemoveEntry(id) : ReloadEntry(id);
  }
  const TProduct product{project->GetProduct(), project->GetArticleId()};
  Variables::Select.Product = TProductGroupHelper::ToString(product.Group);
  Variables::Select.Article = product.Article;

  switch (action) {
    case biaEdit:
      return isCrossselling ? EditCrossselling(id, item.ItemId.toInt()) : Edit(id, product);
    case biaPreview:
      return Preview(id);
    case biaCrossselling:
      return EditCrossselling(id, ICrosssellingParam::NewItem);
    case biaDelete:
      if (!isCrossselling) return Delete(id);
      return ChangeProjectFile(id, [&](const QString& file) {
        FProjectXmlHelper.DeleteCrosssellingFromProjectFile(file, item.ItemId.toInt());
      });
    default:
      Raise(EUnexpectedCaselabel(Format("Case-Label for Value %d does not exists", {qint64{action}})));
  }
}

void TBasketEntries::Edit(const QString& id, const TProduct& product) {
  const QString productId = TProductGroupHelper::ToString(product.Group), file = FileOf(id);
  if (!CheckEditorAvailable(productId, TEditorTask::SavedProject) || !CanContinueAfterRepairProject(id) ||
      !ConvertProjectForUse(file))
    return;

  const bool needsDesign =
      TMasterdataTools(FData->GetMasterdata()).GetArticleAction(product.Group, product.Article) ==
      aaDesignSelection;
  if (needsDesign && FProjectXmlHelper.GetDesignName(file).isEmpty()) {
    RemoveEntry(id);
    FNavigation.GoToDesignSelection(file);
  } else {
    OpenEditor(productId, file);
  }
}

void TBasketEntries::OpenEditor(const QString& productId, const QString& file) {
  if (!CheckEditorAvailable(productId, TEditorTask::SavedProject)) return;
  const QString editor = GetEditorAction(productId);
  MendPagesForUse(file);
  FNavigation.ExecuteOnTop(
      editor, editor == "POSTEREDITOR" ? TActionParam(PostersParams(file)) : FileNameParam(file));
}

void TBasketEntries::Preview(const QString& id) {
  if (CanContinueAfterRepairProject(id))
    FNavigation.ExecuteOnTop("CREATIVEEDITORPREVIEW", PreviewProjectParam(FileOf(id), 1, false));
}

void TBasketEntries::Delete(const QString& id) {
  if (!IsPrintProject(*ProjectOf(id))) FProjectXmlHelper.DeleteAllCrosssellingsFromProjectFile(FileOf(id));
  FProjectRemover.DeletePrintProjectFromDirectory(FBasket.GetProjectReference(id));
  RemoveEntry(id);
  GetLogger()->Info(QualifiedName("Delete", this),
                    Format("User removed project with id \"%s\" from basket", {id}));
}

void TBasketEntries::EditCrossselling(const QString& id, int crosssellingId) {
  if (!CanContinueAfterRepairProject(id)) return;
  const QString file = FileOf(id), document = ProjectPaths::DatFileOf(file);
  QString title;
  if (crosssellingId == ICrosssellingParam::NewItem) {
    if (FileExists(document)) title = TDocumentTools().GetSpineTitle(document);
    // A spine that was never filled in would put its prompt on the label.
    if (title == CreativeEditorTools::PlaceholderText) title.clear();
  } else if (const TBaseProject* project = ProjectOf(id)) {
    title = CrosssellingOf(*project, QString::number(crosssellingId)).GetTitle();
  }
  const auto param = CrosssellingParam(nullptr, file, title, crosssellingId);
  FNavigation.ExecuteOnTop("CROSSSELLING", param);
  if (param->GetModalResult() == mrOk) ReloadEntry(id);
}

void TBasketEntries::ChangeProjectFile(const QString& id, const std::function<void(const QString&)>& change) {
  change(FileOf(id));
  ReloadEntry(id);
}

bool TBasketEntries::CanContinueAfterRepairProject(const QString& id) {
  if (IsPrintProject(*ProjectOf(id))) return true;  // it has no pages
  const QString file = FileOf(id);
  switch (RepairProjectBeforeUse(file, std::bind_front(&IPresenterNavigation::ExecuteOnTop, &FNavigation))) {
    case praContinue:
      return true;
    case praNothing:
      ReloadEntry(id);
      break;
    case praReloadProjects:
      RemoveEntry(id);
      GetLogger()->Info(QualifiedName("CanContinueAfterRepairProject", this),
                        Format("Project with id \"%s\" is damaged and has been removed from basket", {id}));
      break;
    case praOpenProject:
      ReloadEntry(id);
      OpenEditor(TProductGroupHelper::ToString(FProjectXmlHelper.GetProductId(file)), file);
      break;
  }
  return false;
}

void TBasketEntries::ReloadEntry(const QString& id) {
  FChangeBasket([&] {
    if (TBasketProjectReference* entry = FindEntry(id)) entry->Unload();
  });
}

void TBasketEntries::RemoveEntry(const QString& id) {
  FChangeBasket([&] {
    if (FindEntry(id)) FBasket.DeleteProjectReference(id);
  });
}

TBasketProjectReference* TBasketEntries::FindEntry(const QString& id) const {
  return FBasket.GetProjectReferenceKeys().contains(id) ? &FBasket.GetProjectReference(id) : nullptr;
}

const TBaseProject* TBasketEntries::ProjectOf(const QString& id) const {
  const TBasketProjectReference* entry = FindEntry(id);
  return entry ? entry->GetItem() : nullptr;
}
