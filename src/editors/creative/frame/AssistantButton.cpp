/*
 * Offers the book assistant for articles that have one and brings its result back into the open
 * editor. A click saves the project, loads it from its file, hides the window's content and runs
 * the assistant above the editor. If a new document comes back, the project file, the document,
 * the pool images, the previews and the layouts are reloaded within one transaction. Scope guards
 * carry the clean-up, so the order in which they are declared decides what happens when the
 * assistant is left early or something throws.
 */
#include "editors/creative/frame/AssistantButton.h"

#include "catalogue/model/MasterdataTools.h"
#include "editors/assistant/ArticleSelectionParam.h"
#include "editors/creative/context/EditorGuards.h"
#include "foundation/core/Broker.h"
#include "operations/shapes/PictureStore.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/forms/Guards.h"
#include "platform/text/Format.h"
#include "products/lookups/ArticlePrices.h"
#include "projects/files/ProjectRewrite.h"
#include "projects/readers/ProjectRepairer.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/UserErrorCodes.h"
#include "shell/state/Variables.h"

#include <QBuffer>
#include <QScopeGuard>

namespace {
constexpr char EditorClass[] = "TfrmCreativeEditor";
constexpr int ConfigurationError = 33, AssistantError = 38;
}  // namespace

TAssistantButton::TAssistantButton(TEditorContext& context, QWidget& content)
    : TEditorController(context), FContent(content) {
  Context.Commands.acAssistant.Serve([this] { btnAssistantClick(); });
  // Hidden until a notice tells which article is open.
  Context.Commands.acAssistant.setVisible(false);
  for (auto* notice : {&Context.Notices.Loaded, &Context.Notices.ArticleChanged})
    Hear(*notice, [this] { SetVisibilityOfAssistantButton(); });
}

// Needs both the catalogue's action for the article and that the article is sold. A failure while
// looking this up reaches the user as the configuration error.
void TAssistantButton::SetVisibilityOfAssistantButton() {
  try {
    const TArticleAction action =
        TMasterdataTools(MainApp.GetContainer()->GetMasterdata())
            .GetArticleAction(TProductGroupHelper::Parse(Context.Product()), Context.Article());
    // It shows what the book costs.
    Context.Commands.acAssistant.setVisible(action == aaBookAssistant &&
                                            PortalTools::IsSold(Context.Product(), Context.Article()));
  } catch (const std::exception& error) {
    LogExceptAction(EditorClass, "SetVisibilityOfAssistantButton", error, eaWrapped);
    Raise(EUserException(UserError(ConfigurationError)));
  }
}

void TAssistantButton::btnAssistantClick() {
  const TBusyFlag busy(Context.Busy);
  CreativeEditorTools::UnselectAll(Document);
  try {
    // LoadProject reads from disk, so the editor's present state has to be in the file first.
    Context.SaveProjectFile("TfrmCreativeEditor.btnAssistantClick");
    const auto project = LoadProject(Variables::Project.FileName, true);
    FContent.hide();
    // Runs on return and on an exception alike, and thus before the handlers below.
    const auto showAgain = qScopeGuard([this] {
      FContent.show();
      Context.View.setFocus();  // hiding has passed it on to the main window's buttons
    });
    RunAssistant(*project);
  } catch (const EUserException& error) {
    // An error that already has a text for the user passes unchanged; others are replaced by the
    // general assistant error.
    LogExceptAction(EditorClass, "btnAssistantClick", error, eaReRaised);
    throw;
  } catch (const std::exception& error) {
    LogExceptAction(EditorClass, "btnAssistantClick", error, eaWrapped, {}, llError);
    Raise(EUserException(UserError(AssistantError)));
  }
}

void TAssistantButton::RunAssistant(const TNonPrintProject& project) {
  // The cover's titles stay, also those that have not been saved yet.
  QBuffer book;
  book.open(QIODevice::WriteOnly);
  Document.SaveToStream(book);
  const auto param = ArticleSelectionParam(project, Context.Offers.GetDistributedImages(), {}, book.data(),
                                           batAutomatedAssistant);
  // At the very end go the photos that the stored book does without, be it the new one or the old one again.
  const QStringList* unused = &param->AddedImages;
  // The guard looks at the pointer only when it runs. Until the new book is taken over it points
  // to the added images, so an abort or an exception deletes those. As rewrite is declared later,
  // it is destroyed before the photos go.
  const auto deleteUnused = qScopeGuard([&] {
    const TPictureStore store;
    for (const QString& name : *unused)
      if (IsPlainName(name))
        for (const QString& file : {store.ImageFile(name), store.ThumbnailFile(name)}) RemoveFile(file);
  });
  TProjectRewrite rewrite(Variables::Project.FileName);
  MainApp.GetController()->ExecuteOnTop(BookAssistantAction, param);
  const TBookAssistantResult result = param->AssistantResult;
  if (result != barAborted && result != barGotoPool && result != barCreativeEditor)
    Raise(EUnexpectedCaselabel(Format("Unexpected result %d from photo book assistant", {result})));
  // Leaves rewrite without its commit and the added images marked for deletion.
  if (result != barCreativeEditor || !param->DocumentStream) return;
  // The buffer works on the bytes held by param and does not own them.
  QBuffer stream(&*param->DocumentStream);
  stream.open(QIODevice::ReadOnly);
  ReloadCreativeEditor(stream);
  // Reached only when the reload has not thrown. From here on the photos that the old book had and
  // the new one dropped are the unused ones.
  rewrite.Commit();
  unused = &param->RemovedImages;
}

// Tries at most twice: a successful repair is followed by a second call with repairOnError false,
// whose failure is thrown on.
std::unique_ptr<TNonPrintProject> TAssistantButton::LoadProject(const QString& fileName, bool repairOnError) {
  try {
    std::unique_ptr<TBaseProject> project = TDefaultBroker().Load<TBaseProject>(fileName);
    // A project of another type throws std::bad_cast here, while the unique_ptr still owns it.
    // Releasing it before the cast would leak it.
    auto& designed = dynamic_cast<TNonPrintProject&>(*project);
    std::ignore = project.release();
    return std::unique_ptr<TNonPrintProject>(&designed);
  } catch (const std::exception& error) {
    const bool isRepaired =
        repairOnError && TProjectRepairer(MainApp.GetContainer()->GetMasterdata()).Repair(fileName);
    LogExceptAction(EditorClass, "LoadProject", error, isRepaired ? eaRemoved : eaReRaised);
    if (!isRepaired) throw;
  }
  // The repair has changed the file, so the editor's own copy in xmlProject is read again too.
  ReloadProjectFile();
  return LoadProject(fileName, false);
}

void TAssistantButton::ReloadProjectFile() {
  const QString file = Variables::Project.FileName;
  try {
    Context.xmlProject->Load(ReadFile(file));
  } catch (const std::exception& error) {
    LogExceptAction(EditorClass, "ReloadProjectFile", error, eaWrapped);
    Raise(EFileException(Format("File \"%s\" could not be loaded", {file}), TSource(file)));
  }
}

void TAssistantButton::ReloadCreativeEditor(QIODevice& documentStream) {
  const TBusyFlag busy(Context.Busy);
  // The stream is captured by reference and must stay open until the progress window is done.
  MainApp.GetUIServices()->ExecuteModalProgress(_("Bitte warten ..."), _("Kreativ-Editor wird geladen"),
                                                false, [&](IUIModalProgress& progress) {
                                                  Reload(documentStream, progress);
                                                  progress.Close(ctYes);
                                                });
}

void TAssistantButton::Reload(QIODevice& documentStream, IUIDetailedProgress& progress) {
  // A book that cannot be read or saved must not cost the customer the one that was there.
  const TProjectTransaction transaction(Context);
  progress.SetMax(5);
  progress.SetPosition(0);
  progress.SetHint(_("Projekt neu laden..."));
  ReloadProjectFile();
  Context.Notices.ProjectRead.Call();
  progress.SetPosition(1);
  progress.SetHint(_("Dokument neu laden..."));
  Context.LoadDocument(documentStream, 0);
  progress.SetPosition(2);
  Context.Offers.ReloadPoolImages(progress);
  Context.Offers.ReloadPagePreviews(progress);
  Context.Layouts().ReloadLayouts(progress);
  // Comes last, so that a failure in one of the steps above leaves before anything is saved here.
  Context.SaveDocument();
}
