/*
 * Opens a project in two stages. FormShow loads it behind a wait window, tells the other
 * controllers and chooses the tabs; it then starts a timer whose first undisturbed tick does what
 * may need dialogs over the finished window. SetParams must have run before, since it supplies the
 * file name and the optional start design. A start design that fails does not stop the opening:
 * its exception is kept from the first stage and told in the second.
 */
#include "editors/creative/frame/Opening.h"

#include "editors/creative/content/ContentMessages.h"
#include "editors/creative/context/EditorGuards.h"
#include "editors/creative/questions/ProjectGaps.h"
#include "operations/books/BookPages.h"
#include "operations/templates/PageContent.h"
#include "operations/templates/Templates.h"
#include "platform/application/Messages.h"
#include "platform/files/Paths.h"
#include "platform/forms/Guards.h"
#include "platform/text/Numbers.h"
#include "products/lookups/ArticleLookups.h"
#include "projects/files/EditorParams.h"
#include "shell/dialogs/PleaseWaitProgress.h"
#include "shell/modules/FormResizeLock.h"
#include "shell/modules/ModuleExceptions.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

#include <QApplication>
#include <QLabel>
#include <QScopeGuard>

namespace {

constexpr int FirstStepDelay = 1000;  // milliseconds

void LogOpening(const QString& message) {
  TDefaultLogger::GetInstance()->Info("TfrmCreativeEditor.FormShow", message);
}

// Needs the wait window, so it may be called only while the progress in Load exists.
void ShowWaitHint(const QString& hint) {
  frmPleaseWaitProgress->lblHint->setText(_(hint));
  frmPleaseWaitProgress->lblHint->show();
}

}  // namespace

TOpening::TOpening(TEditorContext& context) : TEditorController(context) {
  tmrDescription.setObjectName("tmrDescription");
  tmrDescription.setInterval(FirstStepDelay);
  // The timer repeats, so a tick that comes at a bad moment is simply followed by another a second
  // later.
  tmrDescription.callOnTimeout(this, [this] { tmrDescriptionTimer(); });
  Hear(Context.Notices.ArticleChanged, [this] { ChooseTemplatesTab(); });
  Hear(Context.Notices.Closing, [this] { tmrDescription.stop(); });
}

void TOpening::SetParams(const TActionParam& param) {
  const auto* file = dynamic_cast<IFileNameParam*>(param.get());
  // A parameter without a file name is refused, while one without a start design is fine.
  if (!file)
    Raise(EInvalidParamException("Filename-param is missing", TParamName("param")),
          TRaisedIn("TfrmCreativeEditor.SetParams"));
  FileName = file->GetFilename();
  if (const auto* design = dynamic_cast<IStartDesignParam*>(param.get()))
    FStartDesign = design->GetStartDesign();
  Context.Designs().SetParams(param, FileName);
}

void TOpening::FormShow() {
  LogOpening("Beginning");
  try {
    Load();
  } catch (const EAbortShow&) {
    throw;
  } catch (const EUserException&) {
    throw;
  } catch (const std::exception& error) {
    LogExceptAction("TfrmCreativeEditor", "FormShow", error, eaWrapped, FileName, llError);
    MainApp.GetUIServices()->ShowWarningMessage(_(
        "Das Projekt konnte nicht geöffnet werden.\rEine seiner Dateien fehlt oder ist beschädigt.\r\rBitte "
        "wenden Sie sich an unseren Kundendienst."));
    Raise(EAbortShow("The project cannot be opened"));
  }
  // Loading and the start design are no steps of the customer's, so he cannot undo past this
  // point.
  Context.UndoObj.UndoClear();
  Context.Notices.Opened.Call();
  Context.UpdateMenu();
  // Reached only after a successful load; a failed one leaves the timer at rest.
  tmrDescription.start();
  LogOpening("Finished");
}

void TOpening::Load() {
  const TBusyFlag busy(Context.Busy);
  const TFormResizeLock resizeLock;
  // Whoever has made the project leaves the window open for the editor.
  const auto closeWaitWindow = qScopeGuard([] {
    if (const QPointer left = std::exchange(frmPleaseWaitProgress, nullptr)) ReleaseWindow(*left);
  });
  TPleaseWaitProgress progress(Context.Window.window(), _("Kreativ-Editor wird geladen..."), 200);
  ShowWaitHint("Projekt wird geladen...");
  progress.SetPosition(0);
  Context.ProjectLoad(FileName);
  LogOpening("Product:" + Context.Product() + "|Article:" + Context.Article());
  const TBusyFlag updating(Context.Updating);
  // Needs the loaded project and document, and comes before the listeners of Loaded so that they
  // see the mended count.
  MendPageCount();
  ShowWaitHint("Bilder-Pool wird geladen...");
  progress.SetPosition(20);
  // The callback refers to the local progress. The guard below is destroyed before the progress
  // and takes the callback away in time, also when a listener throws. What it reports falls
  // between 20 and 180 of 200.
  Context.Offers.ShowOpeningProgress = [&progress](int position) { progress.ShowPosition(position); };
  const auto isOpen = qScopeGuard([this] { Context.Offers.ShowOpeningProgress = nullptr; });
  Context.Notices.Loaded.Call();
  progress.SetPosition(180);
  ChooseTabs();
  Context.Designs().FormShow();
  if (FileExists(FStartDesign)) {
    try {
      ApplyStartDesign();
    } catch (const std::exception&) {
      // Kept instead of thrown, so that the project opens all the same; FirstStep tells it later.
      FDesignFailure = std::current_exception();
    }
  }
  Context.Offers.SettingsResources();
}

/// The price follows the project file, the print the document.
void TOpening::MendPageCount() {
  if (!TBookPages(*Context.xmlProject, FileName, Document).MendPageCount()) return;
  LogOpening("The page count of the project file was not that of the document");
  try {
    Context.SaveProjectFile("TfrmCreativeEditor.FormShow");
  } catch (const std::exception& error) {
    LogExceptAction("TfrmCreativeEditor", "FormShow", error, eaRemoved, FileName, llWarn);
    // The correction is not on disk yet, so the document must count as changed. The opening goes
    // on.
    Document.SetModified(true);
  }
}

/// Suggestions or ready-made templates, as the article has them. One takes the other's place, also in front.
void TOpening::ChooseTemplatesTab() {
  TSheetPanel& sheets = Context.Sheets;
  const auto [used, unused] = Context.Layouts().IsVeririZadudeActive() ? std::pair(tabLayouts, tabTemplates)
                                                                       : std::pair(tabTemplates, tabLayouts);
  // Asked before anything is switched. The new tab is put to use and selected before the old one
  // goes, so that the one in front is never taken away. This also runs when the article changes.
  const bool wasInFront = sheets.IsInFront(unused);
  sheets.SetInUse(used, true);
  if (wasInFront) sheets.SelectTab(used);
  sheets.SetInUse(unused, false);
}

void TOpening::ChooseTabs() {
  TSheetPanel& sheets = Context.Sheets;
  const bool hasLayouts = Context.Layouts().IsVeririZadudeActive(),
             hasDesigns = Context.Designs().IsDesignServiceActive();
  ChooseTemplatesTab();
  sheets.SetInUse(tabDesignService, hasDesigns);
  sheets.SetInUse(tabDesigns, !hasDesigns);
  sheets.SetInUse(tabCalendarSettings, Context.Product() == "CAL");
  const QString start = PortalTools::GetArticleStartTab(Context.Product(), Context.Article());
  // Layouts come before the design service, and both before the article's own start tab. That tab
  // is looked at only if neither is active, which is just when tabTemplates and tabDesigns are in
  // use.
  sheets.SelectTab(hasLayouts                     ? tabLayouts
                   : hasDesigns                   ? tabDesignService
                   : start == "templates"         ? tabTemplates
                   : start == "creativetemplates" ? tabDesigns
                                                  : tabBackgrounds);
}

void TOpening::ApplyStartDesign() {
  using namespace CreativeEditorTools;
  {
    const TUndoBracket step(Context.UndoObj, undoGlobal);  // for one that fails half way
    const TDetachedEvents detached(Context);
    const auto design = TXmlDocument::FromFile(FStartDesign);
    // A single design clears the current page only. A package clears the first or last page just
    // where it has a part for it: one with FIRST alone leaves the last page as it is.
    if (design->Root().AttributeOr("type") != "PACKAGE") {
      GetClearPage(Context.Page());
    } else {
      for (const TXmlNode part : design->Root()) {
        if (part.AttributeIs("index", "FIRST")) GetClearPage(*Document.GetLoadedPages(0));
        if (part.AttributeIs("index", "LAST"))
          GetClearPage(*Document.GetLoadedPages(Document.GetPageCount() - 1));
      }
    }
    AddScaleTemplate(*Context.xmlProject, Context.Page(), FStartDesign, {.FitToPage = true});
    Document.SetModified(true);
  }
  // From here the events are attached again, and the rest of the editor is brought up to the new
  // content. A failure above skips all of it.
  Context.SetVisibilityOfDragDropHintOfDocument();
  Context.SetImagePool();
  Context.Offers.AllPagesChanged();
  Context.Offers.StoreTemplateNameOf(FStartDesign);
  Context.Offers.SelectDesign(FStartDesign);
}

void TOpening::tmrDescriptionTimer() {
  // A shape being worked on, an open menu or dialog, or a pressed mouse button puts the first step
  // off to the next tick.
  const bool isAtWork = Document.Interaction.State != vsNone || QApplication::activePopupWidget() ||
                        QApplication::activeModalWidget() || QApplication::mouseButtons() != Qt::NoButton;
  if (Context.Busy || isAtWork) return;
  // Stopped before the first step, which must run only once.
  tmrDescription.stop();
  bool stays = false;
  try {
    const TBusyFlag busy(Context.Busy);
    stays = Context.Designs().FirstStep();
  } catch (...) {
    // An editor whose first step failed is left; the error is still passed on for reporting.
    MainApp.GetController()->Back();
    throw;
  }
  if (stays)
    FirstStep();
  else
    MainApp.GetController()->Back();
}

void TOpening::FirstStep() {
  Context.Offers.ShowLightbox(true);
  const TBusyFlag busy(Context.Busy);
  // Taking the exception out of the field makes sure it is told once. It is rethrown inside
  // TryWithPicture, to be handled there like one raised on the spot.
  if (const std::exception_ptr failure = std::exchange(FDesignFailure, nullptr))
    TryWithPicture("ApplyStartDesign", [&] { std::rethrow_exception(failure); });
  const TXmlNode root = Context.xmlProject->Root();
  // A missing or unreadable attribute counts as 0, so a project without "describable" is neither
  // saved nor checked here.
  const auto number = [root](const char* name) { return TextToInt32(root.AttributeOr(name)).value_or(0); };
  if (number("saved") == 0 && number("describable") == 1 && Context.acFileSaveExecute(TUndoSteps::Kept))
    ShowBadQualityMessage();
}

void TOpening::ShowBadQualityMessage() {
  const TPoorPhotos poor = FindPoorPhotos(Document, Context.Offers.PageCaptions());
  Context.Offers.QualityDialog(poor.Pages, poor.Count);
}
