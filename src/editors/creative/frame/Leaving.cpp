/*
 * Leads the customer out of the editor. The way back settles unsaved changes first; the way
 * forward saves, puts a chain of questions, and reaches the basket only if each of them lets the
 * order pass. Both ways, and the question for a title, give up at once while the editor is busy.
 */
#include "editors/creative/frame/Leaving.h"

#include "basket/model/Basket.h"
#include "document/model/dtpDocumentBrackets.h"
#include "document/tools/DtpExtractor.h"
#include "editors/creative/context/EditorGuards.h"
#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/questions/AdditivesDialog.h"
#include "editors/creative/questions/CrosssellingCheck.h"
#include "editors/creative/questions/DescriptionDialog.h"
#include "editors/creative/questions/OrderAnyway.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/forms/Guards.h"
#include "products/lookups/ArticleLookups.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

void TLeaving::SetProjectName() {
  if (Variables::Project.Saved || Context.Busy) return;
  // What has just been saved stays open for the next sentence.
  if (Context.IsModified()) CreativeEditorTools::EditClose(Document);
  const TBusyFlag busy(Context.Busy);
  const std::optional<QString> title =
      AskForProjectTitle(&Context.Window, Context.xmlProject->Root().AttributeOr("description"), Document);
  // Without a title the project stays unsaved in this sense, and the next call asks again.
  if (!title) return;
  try {
    Context.SaveProjectPart("TfrmCreativeEditor.SetProjectName", [&title](TXmlNode project) {
      project.SetAttribute("description", *title);
      project.SetAttribute("saved", "1");
    });
    Variables::Project.Saved = true;
  } catch (const std::exception& error) {
    // So that saving can be tried again, and takes the title along.
    Document.SetModified(true);
    Context.UpdateMenu();
    LogExceptAction("TfrmCreativeEditor", "SetProjectName", error, eaRemoved, {}, llError);
    ShowSaveFailure(error);
  }
}

void TLeaving::btnBackwardClick() {
  if (Context.Busy) return;
  // Comes before the question below, so that a text still being edited counts as a change.
  CreativeEditorTools::EditClose(Document);
  if (Context.IsModified()) {
    const TBusyFlag busy(Context.Busy);
    const TConfirmationType answer =
        MainApp.GetUIServices()->GetUserConfirmationAdv(_("Möchten Sie die Änderungen speichern?"));
    // Any answer but abort and yes discards the changes. If saving or discarding fails, the
    // customer stays in the editor.
    if (answer == ctAbort || !(answer == ctYes ? Context.SaveToLeave() : Context.RefuseChanges())) return;
    Document.SetModified(false);
  }
  MainApp.GetController()->Back();
}

void TLeaving::btnForwardClick() {
  if (Context.Busy) return;
  if (Context.Designs().HasNewCalendarSettings() && !Context.SaveAsShown()) return;
  const std::optional<int> quantity = AskForOrder();
  if (!quantity) return;
  MainApp.GetContainer()->GetBasket().AddProjectFile(Variables::Project.FileName, *quantity);
  IApplicationController& controller = *MainApp.GetController();
  // A basket that is already active is returned to rather than switched to a second time.
  if (!controller.IsActionActive("SHOPPINGBASKET"))
    controller.SwitchTo(controller.GetActiveModule(), "SHOPPINGBASKET");
  else
    controller.Back();
}

// Saving comes first, as the later questions are given the project by its file name. The number of
// copies starts from the basket; for an article with a QUANTITY additive an earlier choice wins.
// With 50 in the basket and 100 chosen before, the dialog is handed 100.
std::optional<int> TLeaving::AskForOrder() {
  const TBusyFlag busy(Context.Busy);
  CreativeEditorTools::UnselectAll(Document);
  if (!Context.acFileSaveExecute(TUndoSteps::Kept) || !HasItsDesign()) return std::nullopt;
  int quantity = MainApp.GetContainer()->GetBasket().GetQuantityOf(Variables::Project.FileName);
  if (CreativeEditorTools::AdditiveOf(Context.xmlProject->Root(), "QUANTITY")) {
    if (FChosenCopies > 0) quantity = FChosenCopies;
    const bool isConfirmed = TfrmCreativeEditorAdditives::ChangeAdditives(
        *Context.xmlProject, Variables::Project.FileName, quantity, &Context.Window);
    Context.Offers.ProjectDescription();
    if (!isConfirmed) return std::nullopt;
    // Kept before the remaining questions, so that turning back at one of them does not lose it.
    FChosenCopies = quantity;
  }
  // A project not yet in the basket may come with 0, and is ordered once.
  quantity = std::max(quantity, 1);
  if (GetOrderAnywayDialog(&Context.Window, Document, Context.Offers.PageCaptions()) &&
      CrosssellingCheck(Context.xmlProject, Variables::Project.FileName, Document) && ShowPreview(quantity))
    return quantity;
  return std::nullopt;
}

/// The order fetches the design's layers from the shop, and would fail without one that the shop offers.
bool TLeaving::HasItsDesign() {
  if (!Context.Designs().IsDesignServiceActive() || Context.Designs().GetCurrentDesign()) return true;
  Context.Sheets.SelectTab(tabDesignService);
  MainApp.GetUIServices()->ShowInfoMessage(_("Bitte wählen Sie zuerst ein Design für Ihren Kalender."));
  return false;
}

// The preview works on the editor's own document, hence the detached events and the paint lock
// while it is open. The inner block ends both before the zoom is touched.
bool TLeaving::ShowPreview(int quantity) {
  const int page = Document.CurrentPageIndex();
  int result = mrNone;
  {
    const TDetachedEvents detached(Context);
    const TdtpPaintLock lock(Document);
    result = ShowProjectPreview(*this, Variables::Project.FileName, 1, true, quantity);
  }
  // Needed only for a customer who stays and comes back to another page than he left, say from 2
  // to 5.
  if (result != mrOk && Document.CurrentPageIndex() != page) Context.Offers.SetDefaultZoom();
  return result == mrOk;
}
