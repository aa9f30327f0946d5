#include "home/window/CloseRequest.h"

#include "foundation/config/Settings.h"
#include "foundation/net/PelkoManager.h"
#include "home/window/OpenBasket.h"
#include "platform/application/Messages.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/forms/Form.h"
#include "platform/forms/Guards.h"
#include "platform/text/Format.h"
#include "products/lookups/CatalogueDocuments.h"
#include "shell/dialogs/PleaseWaitProgress.h"
#include "shell/modules/EditorForm.h"
#include "shell/modules/IPhotoChoice.h"
#include "shell/modules/IStopRequest.h"
#include "shell/services/UsageEvents.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

#include <QApplication>

#include <optional>

using CatalogueDocuments::Settings;

namespace {
constexpr char Place[] = "frmMain.FormCloseQuery";

IApplicationController& Controller() { return *MainApp.GetController(); }
IUIServices& Ask() { return *MainApp.GetUIServices(); }
ILogger& Log() { return *TDefaultLogger::GetInstance(); }

void LogAssigned(const QString& what) { Log().Info(Place, Format("%s is assigned", {what})); }

constexpr struct {
  const char *Module, *Name;
} Editors[] = {{"CREATIVEEDITOR", "CreativeEditor-form"},
               {"PHOTOWALLEDITOR", "CreativeEditorPhotowall-form"},
               {"LASEREDITOR", "CreativeEditorLaser-form"},
               {"POSTEREDITOR", "Posters-form"}};

constexpr char SaveQuestion[] = "Möchten Sie die Änderungen speichern?";

/// Prints are only made for an order. An empty project that is in no basket is of no use to anybody.
void DeleteEmptyPrints(const IPrintsEditorForm& editor) {
  const QString file = editor.GetProjectFileName(), name = ChangeExtension(file, {});
  if (editor.HasPrints() || !OpenBasket::HasProjects() || OpenBasket::HasProject(file)) return;
  const QString folder = Settings().GetProjectsPath();
  if (!IsPlainName(name) || !FileExists(folder + file)) return;
  const TWaitCursor cursor;
  RemoveChildFolder(folder, name);
  if (!RemoveFile(folder + file))
    Log().Warn("frmMain.GetFormPrior", "File cannot be deleted: " + folder + file);
}

/// False when the user stays. Closing the question is no answer to it, and no reason to lose work.
bool SaveOrRefuse(IPageEditorForm& editor, TConfirmationType answer) {
  return answer != ctAbort && (answer == ctYes ? editor.SaveProject() : editor.RefuseChanges());
}

/// True while the open module is at work on an order. It goes back by itself.
bool StopOrder() {
  auto* work = dynamic_cast<IStopRequest*>(Controller().GetActiveModule());
  return work && work->RequestStop();
}

bool WantsToEnd() { return Ask().GetUserConfirmation(_("Wollen Sie wirklich beenden?")) == ctYes; }

void AddEndOfUse() { TDefaultPelkoManager::GetInstance()->AddEvent(pecEvent, "session.end"); }

/// False when the user would rather stay.
bool PrepareToLeave(IPageEditorForm& editor) {
  if (editor.IsModified() && !SaveOrRefuse(editor, Ask().GetUserConfirmation(_(SaveQuestion)))) return false;
  editor.StopPageUpdates();
  return true;
}

/// Whether the session may end over the open module; nothing when the user has to say it.
std::optional<bool> MayLosePhotos() {
  const auto* choice = dynamic_cast<const IPhotoChoice*>(Controller().GetActiveModule());
  if (!choice) return true;
  // Photos are on their way in, or into the book: nobody can be asked about them yet.
  if (dynamic_cast<const TWaitForm*>(QApplication::activeModalWidget())) return false;
  if (choice->HasChosenPhotos()) return std::nullopt;
  return true;
}
}  // namespace

bool TCloseRequest::FormCloseQuery() {
  // A click on the window's cross arrives as no click, and is not dropped with those of a wait.
  if (IsForgettingInput()) return false;
  Log().Info(Place, "Begin");
  SendModuleEvent("global.titlebar.executeAction", "action", "close");
  if (LeaveEditor() || LeaveBasket()) return false;
  if (!WantsToEnd()) return false;
  if (OpenBasket::HasProjects()) {
    const TConfirmationType answer = Ask().GetUserConfirmation(
        _("Es befinden sich noch Produkte im Warenkorb.\rWollen Sie den aktuellen Warenkorb speichern?"));
    if (answer == ctAbort) return false;
    if (answer == ctNo) OpenBasket::Clear();
  }
  AddEndOfUse();
  return true;
}

IPageEditorForm* TCloseRequest::UnsavedEditor() const {
  for (const auto& [module, name] : Editors) {
    if (!Controller().IsActionActive(module)) continue;
    for (auto* form : FWindow.findChildren<TForm*>(Qt::FindDirectChildrenOnly))
      if (auto* editor = dynamic_cast<IPageEditorForm*>(form); editor && editor->HasUnsavedWork())
        return editor;
  }
  return nullptr;
}

bool TCloseRequest::MaySessionEnd(const std::function<bool()>& mayAsk) {
  const auto withoutQuestion = [this]() -> std::optional<bool> {
    // Most desktops would cut the order off, and leave no time to cancel its payment.
    if (Controller().IsActionActive("ONLINETRANSFER")) return false;
    const IPageEditorForm* editor = UnsavedEditor();
    if (!editor) return MayLosePhotos();
    // Above a dialog or another question this one would be out of place, and below it nobody could save.
    // While a wait window appears, pages are about to change.
    if (editor->IsBusy() || frmPleaseWait || QApplication::activeModalWidget()) return false;
    return std::nullopt;
  };
  if (const auto answer = withoutQuestion()) return *answer;
  // Some desktops come a second time after his answer, which holds until he goes on working.
  if (!mayAsk()) return true;
  if (const auto answer = withoutQuestion()) return *answer;
  if (!UnsavedEditor()) return WantsToEnd();
  FIsRefused = false;
  const TConfirmationType answer = Ask().GetUserConfirmation(_(SaveQuestion));
  IPageEditorForm* editor = UnsavedEditor();
  const bool mayEnd = editor ? SaveOrRefuse(*editor, answer) : answer != ctAbort;
  FIsRefused = mayEnd && answer == ctNo;
  return mayEnd;
}

bool TCloseRequest::EndWithSession() {
  // While a wait window appears, pages are about to change.
  if (StopOrder() || frmPleaseWait || (UnsavedEditor() && !FIsRefused)) return false;
  AddEndOfUse();
  return true;
}

bool TCloseRequest::KeepWork() const {
  // While a wait window appears, pages are about to change. Below a dialog they rest.
  if (frmPleaseWait || frmPleaseWaitProgress) return false;
  if (IPageEditorForm* editor = FIsRefused ? nullptr : UnsavedEditor()) editor->KeepWork();
  return true;
}

bool TCloseRequest::LeaveEditor() {
  for (const auto& [module, name] : Editors) {
    if (!Controller().IsActionActive(module)) continue;
    LogAssigned(name);
    for (auto* form : FWindow.findChildren<TForm*>(Qt::FindDirectChildrenOnly)) {
      auto* editor = dynamic_cast<IEditorForm*>(form);
      if (!editor || editor->IsBusy()) continue;
      auto* pages = dynamic_cast<IPageEditorForm*>(editor);
      if (pages && !PrepareToLeave(*pages)) return true;
      if (const auto* prints = dynamic_cast<IPrintsEditorForm*>(editor)) {
        DeleteEmptyPrints(*prints);
        Variables::ClearProject();
      }
      Controller().Back(Controller().GetActiveModule());
      return true;
    }
    return true;
  }
  return false;
}

bool TCloseRequest::LeaveBasket() {
  for (const char* module : {"SHOPPINGBASKET", "ONLINETRANSFER", "CDBURNING", "EXTERNALPAYMENT"}) {
    if (!Controller().IsActionActive(module)) continue;
    LogAssigned("Shoppingbasket-, payment- or transfer-form");
    if (!StopOrder()) Controller().Back(Controller().GetActiveModule());
    return true;
  }
  return false;
}
