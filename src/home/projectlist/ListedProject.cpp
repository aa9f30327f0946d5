/*
 * Carries out what the customer can do with one saved project of the list: open it, preview it or
 * put it into the basket. The result tells the caller how to go on: mrYes leads to the editor,
 * mrOk means the project is in the basket, and mrNone leaves things as they are. Each action has
 * the file repaired before reading its contents. LoadDocument fills dtp, on which the photowall
 * check and the questions before an order rely, so it has to run before them.
 */
#include "home/projectlist/ListedProject.h"

#include "basket/model/Basket.h"
#include "catalogue/model/MasterdataTools.h"
#include "document/model/dtpDocument.h"
#include "document/tools/DtpTools.h"
#include "editors/creative/preview/PreviewedProject.h"
#include "editors/creative/questions/AdditivesDialog.h"
#include "editors/creative/questions/CrosssellingCheck.h"
#include "editors/creative/questions/OrderAnyway.h"
#include "operations/photowall/Photowall.h"
#include "operations/photowall/SpecialEditors.h"
#include "operations/upgrade/ProjectForUse.h"
#include "platform/application/Messages.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"
#include "products/lookups/CatalogueDocuments.h"
#include "projects/files/DtpProjectRepairer.h"
#include "projects/files/ProjectAvailabilityChecker.h"
#include "projects/files/ProjectPaths.h"
#include "shell/dialogs/PleaseWait.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

#include <QLabel>

namespace {
void TellNotOffered() {
  MainApp.GetUIServices()->ShowInfoMessage(
      _("Das von Ihnen gestaltete Produkt wird im Sortiment dieser Software nicht angeboten."));
}

// A year or month that is missing, unreadable or -1 counts as not set, whereas 0 counts as set.
// All four values are needed.
bool AreCalendarSettingsSet(TXmlNode calendar) {
  const auto isSet = [&](const char* name) {
    return TextToInt32(calendar.AttributeOr(name)).value_or(-1) != -1;
  };
  return isSet("startyear") && isSet("startmonth") && !calendar.AttributeOr("holidaycountry").isEmpty() &&
         !calendar.AttributeOr("holidayregion").isEmpty();
}

bool IsSoldInPacks(TXmlNode project) {
  for (const TXmlNode additive : project.Child("additives"))
    if (additive.AttributeIs("id", "QUANTITY")) return true;
  return false;
}
}  // namespace

TListedProject::TListedProject(QWidget& list, const TSavedProject& project, std::function<void()> reloadList)
    : FList(list), FProject(project), FReloadList(std::move(reloadList)) {
  // Makes this project the current one for the whole program, as Variables is shared. Creating
  // another object of this class moves that on to its project.
  Variables::Project.FileName = project.File;
  Variables::Project.SetName(project.Id());
  Variables::Project.SetPatch(FolderOf(project.File));
}

TListedProject::~TListedProject() = default;

TModalResult TListedProject::Open() {
  TDefaultLogger::GetInstance()->Info("frmProjects.btnForwardClick", "FileName:" + FProject.File);
  // An empty result of Repair means that nothing stands in the way, and so becomes mrYes.
  return MayOpen() ? Repair().value_or(mrYes) : mrNone;
}

TModalResult TListedProject::Preview() {
  if (!FileExists(FProject.File)) return mrNone;
  // Only a value ends the action here; without one the project can be loaded.
  if (const auto result = Repair()) return *result;
  LoadDocument();
  ShowProjectPreview(*this, FProject.File, 1, false);
  return mrNone;
}

TModalResult TListedProject::PutIntoBasket() {
  if (!CheckOffered() || !CheckAvailable()) return mrNone;
  if (const auto result = Repair()) return *result;
  if (!ConvertProjectForUse(FProject.File, &FList)) return mrNone;
  const auto project = TXmlDocument::FromFile(FProject.File);
  // Taken from the file after repair and conversion, as both may have touched it. LacksDesign
  // reads these globals, so they must be set before it is called.
  Variables::Select.Product = project->Root().AttributeOr("product");
  Variables::Select.Article = project->Root().AttributeOr("article");

  // A failed check is only noted here, because a missing design, tested further down, takes
  // precedence over it.
  bool goesAhead = FProject.Product != "PWA" || CheckPhotowall();
  TBasket& basket = MainApp.GetContainer()->GetBasket();
  int quantity = basket.GetQuantityOf(FProject.File);
  if (IsSoldInPacks(project->Root()))
    goesAhead &= TfrmCreativeEditorAdditives::ChangeAdditives(*project, FProject.File, quantity, &FList);
  // Stands before the test of goesAhead: a project without its design goes to the editor, where it
  // can be completed, even if an earlier step said no.
  if (LacksDesign(project->Root())) return mrYes;
  if (!goesAhead) return mrNone;
  // A quantity of 0 becomes 1, while one of 3 taken from the basket stays 3.
  quantity = std::max(quantity, 1);

  // Also needed for a photowall, whose document was loaded by CheckPhotowall before the step with
  // the additives.
  LoadDocument();
  if (!AskAboutGaps() || !CrosssellingCheck(project, FProject.File, *dtp)) return mrNone;
  const int answer = ShowProjectPreview(*this, FProject.File, 1, true, quantity);
  // Answering No in the preview asks for the editor instead of the basket, which is granted only
  // if that editor is available.
  if (answer == mrNo && CheckEditorAvailable(FProject.Product, TEditorTask::SavedProject)) return mrYes;
  if (answer != mrOk) return mrNone;
  TDefaultLogger::GetInstance()->Info("frmProjects.btnBasketClick",
                                      "Projekt:" + FProject.File + "|Product:" + Variables::Select.Product +
                                          "|Article:" + Variables::Select.Article);
  // The basket is touched only here, after every question has been answered, so that leaving
  // earlier needs no undoing.
  basket.AddProjectFile(FProject.File, quantity);
  return mrOk;
}

bool TListedProject::MayOpen() const {
  // Stops at the first check that fails, so a product that is not offered is reported before the
  // file is looked at.
  return CheckOffered() && CheckEditorAvailable(FProject.Product, TEditorTask::SavedProject) &&
         CheckAvailable();
}

bool TListedProject::CheckOffered() const {
  if (CatalogueDocuments::DefArticle(FProject.Product, FProject.Article)) return true;
  TellNotOffered();
  return false;
}

bool TListedProject::CheckAvailable() const {
  // A missing file gives false at once and never reaches the checker.
  return FileExists(FProject.File) &&
         TProjectAvailabilityChecker(MainApp.GetUIServices()).CheckAndHandleAvailability(FProject.File);
}

// An empty result means carry on; a value is the final result, which the calling action has to
// return unchanged.
std::optional<TModalResult> TListedProject::Repair() {
  const auto executeOnTop = [](const QString& module, const TActionParam& param) {
    MainApp.GetController()->ExecuteOnTop(module, param);
  };
  switch (RepairProjectBeforeUse(FProject.File, executeOnTop)) {
    case praContinue:
      return std::nullopt;
    case praOpenProject:
      // Preview and PutIntoBasket get here without having asked MayOpen, so the checks for the
      // editor are made now.
      return MayOpen() ? mrYes : mrNone;
    case praReloadProjects:
      // The basket comes before the list, so that it no longer refers to the damaged project when
      // the list is read again. The action then ends with mrNone.
      TakeDamagedOneOutOfBasket();
      FReloadList();
      break;
    case praNothing:
      break;
  }
  return mrNone;
}

void TListedProject::TakeDamagedOneOutOfBasket() const {
  TBasket& basket = MainApp.GetContainer()->GetBasket();
  if (!basket.IsProjectAdded(FProject.File)) return;
  basket.DeleteProjectReference(FProject.Id());
  TDefaultLogger::GetInstance()->Info(
      "frmProjects.CanContinueAfterRepairProject",
      Format("Project with id \"%s\" is damaged and has been removed from basket", {FProject.Id()}));
  // If the basket is on screen at this moment, it would go on showing the removed project, so its
  // module is notified as if it had just been activated. The cast leaves out a module without that
  // interface.
  if (IApplicationController& controller = *MainApp.GetController();
      controller.IsActionActive("SHOPPINGBASKET"))
    if (auto* shown = dynamic_cast<IActivateNotification*>(std::to_address(controller.GetActiveModule())))
      shown->NotifyActivate();
}

void TListedProject::LoadDocument() {
  const TPleaseWait wait(&FList, true);
  frmPleaseWait->lblCaption->setText(_("Vorschaubilder werden generiert..."));
  frmPleaseWait->PaintAtOnce();
  // The index counts from 0 and the last one is given, so index 0 of lastIndex 4 shows as 1 of 5.
  dtp = DtpTools::OpenRebuildProject(FolderOf(FProject.File), FProject.Id(), [](int index, int lastIndex) {
    ShowWaitProgress(index + 1, lastIndex + 1);
    ProcessMessagesWithoutInput();
  });
}

bool TListedProject::CheckPhotowall() {
  // Loads the document itself, since PutIntoBasket does so only after this check.
  LoadDocument();
  if (!IsPhotowallOffered(*dtp)) {
    TellNotOffered();
    return false;
  }
  if (CheckPhotowallValid(FProject.File)) return true;
  MainApp.GetUIServices()->ShowInfoMessage(
      _("Ihr Projekt enthält mindestens eine leere Bildbox,\rin der Sie kein Foto platziert "
        "haben.\r\rErgänzen Sie "
        "die leere Bildbox entweder mit\reinem Foto oder einer Hintergrundfarbe."));
  return false;
}

bool TListedProject::LacksDesign(TXmlNode project) const {
  const TProductGroup group = TProductGroupHelper::Parse(Variables::Select.Product);
  const TMasterdataTools catalogue(MainApp.GetContainer()->GetMasterdata());
  // Only articles for which a design has to be chosen can lack one; for others an empty design
  // name is in order. Calendars among them also need their start and holiday settings.
  if (catalogue.GetArticleAction(group, Variables::Select.Article) != aaDesignSelection) return false;
  return project.Child("design").AttributeOr("name").isEmpty() ||
         (group == prgCalendar && !AreCalendarSettingsSet(project.Child("calendar")));
}

bool TListedProject::AskAboutGaps() {
  const TPreviewedProject pages(FProject.File, this);
  QStringList captions;
  // One caption for each page, in page order, so that the position in the list is the page's
  // index.
  for (int index = 0; index < pages.PageCount(); ++index) captions << pages.StripCaption(index);
  return GetOrderAnywayDialog(&FList, *dtp, captions);
}
