// How the context reads and writes its project.

#include "editors/creative/context/EditorContext.h"
#include "editors/creative/context/EditorGuards.h"
#include "editors/creative/context/ShapeRoles.h"
#include "foundation/core/DiskFull.h"
#include "operations/pages/PagePreviews.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/ShapeQueries.h"
#include "operations/shapes/SpineTitle.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/forms/Guards.h"
#include "platform/text/Numbers.h"
#include "products/lookups/ArticleLookups.h"
#include "projects/files/CrosssellingParam.h"
#include "projects/files/ProjectBackupManager.h"
#include "projects/files/ProjectPaths.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

#include <QScopedValueRollback>

namespace {

/// The customer's work is safe by then; pictures and copies of it can be made again.
void AfterSaving(const std::function<void()>& work) {
  try {
    work();
  } catch (const std::exception& error) {
    LogExceptAction("TfrmCreativeEditor", "SaveDocument", error, eaRemoved, {}, llWarn);
  }
}

/// As the window of the gift boxes has it.
QString AsLabel(const QString& title) {
  return title.trimmed().left(ICrosssellingParam::MostTitleCharacters).trimmed();
}

}  // namespace

void TEditorContext::ProjectLoad(const QString& projectFile) {
  using Variables::Project, Variables::Select;
  const TBusyFlag updating(Updating);
  xmlProject->Load(ReadFile(projectFile));
  const QString documentFile = ProjectPaths::DatFileOf(projectFile);
  if (!FileExists(documentFile)) Raise(EFileNotExists("The project has no pages", TSource(documentFile)));
  Project.SetName(ProjectPaths::IdOf(projectFile));
  Project.SetPatch(FolderOf(projectFile));
  Project.FileName = projectFile;
  Project.Saved = TextToBoolean(xmlProject->Root().AttributeOr("saved")).value_or(false);
  Select.Product = Product();
  Select.Article = Article();
  Select.Template = PortalTools::GetArticleTemplate(Select.Product, Select.Article);
  Notices.ProjectRead.Call();
  Designs().ProjectLoad();

  Document.LoadFromFile(documentFile);
  if (Document.GetPageCount() == 0) Raise(EReadException("The project has no pages", TSource(documentFile)));
  Document.SetCurrentPageIndex(0);
  PrepareDocument();
  // A title that had to be put right is a change like any other, or the print would not show it so.
  const TPageSnapshot stored(Page());
  CreativeEditorTools::FitSpineTitle(Page());
  Document.SetModified(false);
  if (TPageSnapshot(Page()) != stored) Page().SetModified(true);
  FSpineLabel = SpineLabel();
  FOldPageIndex = 0;
  FOldPageRef = Page().SessionRef();
  FIsOpen = true;
}

QString TEditorContext::SpineLabel() const {
  return AsLabel(CreativeEditorTools::WrittenSpineTitle(*Document.GetLoadedPages(0)));
}

/// The text of a gift box's label is asked for once. It follows the spine as long as both say the same.
void TEditorContext::LabelBoxes() {
  const QString label = SpineLabel();
  if (label.isEmpty() || label == FSpineLabel) return;
  for (TXmlNode box : xmlProject->Root().Child("crosssellings"))
    if (AsLabel(box.AttributeOr("title")) == FSpineLabel) box.SetAttribute("title", label);
  FSpineLabel = label;
}

/// A document brings settings of its own, which the editor overrules.
void TEditorContext::PrepareDocument() {
  Document.SetQuality(TStretchFilter::Lanczos);
  Document.SetStoreThumbnails(false);
  Document.SetFontEmbedding(true);
  Document.SetUndoEnabled(false);
  Document.UndoClear();
  Document.UndoPastSave = true;  // also past the copy for the assistant, which he may leave again
  Document.SetHelperMethod(hmNone);
  Document.SetShowPageShadow(TextToInt32(xmlProject->Root().AttributeOr("editorframe")) == 1);
  Document.SetShowMargins(false);
  SetVisibilityOfDragDropHintOfDocument();
  UseCounts.Recount(Document);
  UndoObj.ForgetSteps();
}

void TEditorContext::LoadDocument(QIODevice& stream, int pageIndex) {
  const TDetachedEvents detached(*this);
  Document.LoadFromStream(stream);
  if (Document.GetPageCount() == 0)
    Raise(EReadException("The project has no pages", TSource(ProjectFolder())));
  Document.SetCurrentPageIndex(std::clamp(pageIndex, 0, Document.GetPageCount() - 1));
  PrepareDocument();
  FOldPageRef = 0;
  Notices.UseCountsChanged.Call();
  Notices.DocumentReplaced.Call();
}

void TEditorContext::SaveProjectFile(const QString& caller) {
  CreativeEditorTools::SaveProjectFile(*xmlProject, Variables::Project.FileName, caller);
}

void TEditorContext::SaveProjectPart(const QString& caller,
                                     const std::function<void(TXmlNode project)>& write) {
  CreativeEditorTools::SaveProjectPart(*xmlProject, Variables::Project.FileName, caller, write);
}

void TEditorContext::SaveDocument(TUndoSteps steps) {
  using Variables::Project;
  Document.DoEditClose(true);
  const QScopedValueRollback keepsSteps(Document.UndoPastSave, steps == TUndoSteps::Kept);
  const TWaitCursor cursor;
  try {
    Document.SaveToFile(ProjectPaths::DatFileOf(Project.FileName));
    FIsSavedUnasked = true;  // also when what follows fails
    xmlProject->Root().SetAttribute("saved", "1");
    LabelBoxes();
    SaveProjectFile("TfrmCreativeEditor.SaveDocument");
    FIsSavedUnasked = IsNew() || !UndoObj.HasOwnState();
  } catch (...) {
    Document.SetModified(true);
    UpdateMenu();
    throw;
  }
  AfterSaving([this] {
    const TDetachedEvents detached(*this);
    CreativeEditorTools::MakePreviewImage(Document, Product(), Project.GetPatch(), Project.GetName());
  });
  AfterSaving([this] { Notices.Saved.Call(); });
  AfterSaving([] { BackupProject(Project.GetPatch(), Project.GetName()); });
  CreativeEditorTools::UpdatePhotoBoxes(Page());
  if (steps == TUndoSteps::Kept) {
    UndoObj.ShapesSelect();
    // A new project has no other state of the customer's to go back to.
    if (IsNew() && !UndoObj.HasOwnState()) UndoObj.TakeAsOwn();
  } else {
    UndoObj.UndoClear();
    FIsSavedUnasked = false;
  }
  FRefusalHasFailed = false;
  Document.SetModified(false);
  UpdateMenu();
}

bool TEditorContext::acFileSaveExecute(TUndoSteps steps) {
  try {
    SaveDocument(steps);
    return true;
  } catch (const std::exception& error) {
    LogExceptAction("TfrmCreativeEditor", "acFileSaveExecute", error, eaRemoved, {}, llError);
    ShowSaveFailure(error);
    return false;
  }
}

bool TEditorContext::SaveAsShown() {
  return Designs().HasNewCalendarSettings()
             ? Designs().TakeNewCalendarSettings(IDesignCatalogue::TRefused::Waits)
             : acFileSaveExecute();
}

/// The work first: the shop may take its time, and a logout does not wait for ever.
bool TEditorContext::SaveToLeave() {
  if (!acFileSaveExecute()) return false;
  FIsSavedByCommand = true;  // he may yet stay
  return !Designs().HasNewCalendarSettings() ||
         Designs().TakeNewCalendarSettings(IDesignCatalogue::TRefused::GivesWay);
}

bool TEditorContext::IsNew() const { return !Variables::Project.Saved && !FIsSavedByCommand; }

bool TEditorContext::IsModified() const { return HasUnsavedWork() || (FIsSavedUnasked && !IsNew()); }

bool TEditorContext::RefuseChanges() {
  if (!FIsSavedUnasked) return true;
  CreativeEditorTools::UnselectAll(Document);
  {
    const TBusyFlag busy(Busy), updating(Updating);
    UndoObj.RestoreOwnState();
  }
  Notices.UndoneOrRedone.Call();
  return acFileSaveExecute(TUndoSteps::Kept) || std::exchange(FRefusalHasFailed, true);
}

void TEditorContext::SaveAndStay() {
  const bool isTyping = View.window()->focusWidget() == &View;
  TdtpPolygonText* text = isTyping ? ShapeRoles::AsText(Document.Interaction.EditedShape) : nullptr;
  const int marked = text ? text->SelLength() : 0;
  const int place = marked > 0 ? text->SelStart() : text ? text->CaretIndex() : -1;
  SaveAsShown();
  if (!Document.Modified()) FIsSavedByCommand = true;
  // A calendar may have got new pages.
  if (!text || Editing() || Document.GetSelectionCount() != 1 || Document.GetSelection(0) != text) return;
  Document.DoEditStart(text);
  // A text of blanks alone has become the prompt again, which the next letter replaces.
  if (text->Tag() != PlaceholderTag) text->EditAt(place, marked);
}

void ShowSaveFailure(const std::exception& error) {
  const QString reason =
      IsDiskFull(error)
          ? _("Auf dem Datenträger ist kein Platz mehr. Bitte schaffen Sie Platz und speichern Sie erneut.")
          : _("Bitte prüfen Sie, ob der Datenträger mit Ihren Projekten angeschlossen ist und ob Sie dort "
              "schreiben dürfen, und speichern Sie erneut.");
  MainApp.GetUIServices()->ShowWarningMessage(_("Ihr Projekt konnte nicht gespeichert werden.") + "\r\r" +
                                              reason);
}
