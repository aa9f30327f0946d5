#include "editors/creative/frame/AssistantButton.h"

#include "catalogue/model/MasterdataTools.h"
#include "editors/common/operations/ShapeQueries.h"
#include "editors/creative/context/EditorGuards.h"
#include "foundation/app/MainApp.h"
#include "foundation/app/Translation.h"
#include "foundation/app/UserErrorCodes.h"
#include "foundation/app/Variables.h"
#include "foundation/core/Broker.h"
#include "platform/files/SafeFile.h"
#include "platform/forms/Guards.h"
#include "platform/text/Format.h"
#include "projects/readers/ProjectRepairer.h"

#include <QBuffer>
#include <QScopeGuard>

namespace {
constexpr char EditorClass[] = "TfrmCreativeEditor";
constexpr int ConfigurationError = 33, AssistantError = 38;
}  // namespace

TAssistantButton::TAssistantButton(TEditorContext& context, QWidget& content)
    : TEditorController(context), FContent(content) {
  Context.Commands.acAssistant.Serve([this] { btnAssistantClick(); });
  Context.Commands.acAssistant.setVisible(false);
  for (auto* notice : {&Context.Notices.Loaded, &Context.Notices.ArticleChanged})
    Hear(*notice, [this] { SetVisibilityOfAssistantButton(); });
}

void TAssistantButton::SetVisibilityOfAssistantButton() {
  if (!Context.Offers.RunBookAssistant.IsOffered() || !MainApp.GetController()->HasModule("BOOKASSISTANT"))
    return;
  try {
    const TArticleAction action =
        TMasterdataTools(MainApp.GetContainer()->GetMasterdata())
            .GetArticleAction(TProductGroupHelper::Parse(Context.Product()), Context.Article());
    Context.Commands.acAssistant.setVisible(action == aaBookAssistant);
  } catch (const std::exception& error) {
    LogExceptAction(EditorClass, "SetVisibilityOfAssistantButton", error, eaWrapped);
    Raise(EUserException(UserError(ConfigurationError)));
  }
}

void TAssistantButton::btnAssistantClick() {
  const TBusyFlag busy(Context.Busy);
  CreativeEditorTools::UnselectAll(Document);
  try {
    Context.SaveProjectFile("TfrmCreativeEditor.btnAssistantClick");
    const auto project = LoadProject(Variables::Project.FileName, true);
    FContent.hide();
    const auto showAgain = qScopeGuard([this] { FContent.show(); });
    std::optional<QByteArray> book =
        Context.Offers.RunBookAssistant(*project, Context.Offers.GetDistributedImages());
    if (!book) return;
    QBuffer stream(&*book);
    stream.open(QIODevice::ReadOnly);
    ReloadCreativeEditor(stream);
  } catch (const std::exception& error) {
    LogExceptAction(EditorClass, "btnAssistantClick", error, eaWrapped, {}, llError);
    Raise(EUserException(UserError(AssistantError)));
  }
}

std::unique_ptr<TNonPrintProject> TAssistantButton::LoadProject(const QString& fileName, bool repairOnError) {
  try {
    std::unique_ptr<TBaseProject> project = TDefaultBroker().Load<TBaseProject>(fileName);
    auto& designed = dynamic_cast<TNonPrintProject&>(*project);
    std::ignore = project.release();
    return std::unique_ptr<TNonPrintProject>(&designed);
  } catch (const std::exception& error) {
    const bool isRepaired =
        repairOnError && TProjectRepairer(MainApp.GetContainer()->GetMasterdata()).Repair(fileName);
    LogExceptAction(EditorClass, "LoadProject", error, isRepaired ? eaRemoved : eaReRaised);
    if (!isRepaired) throw;
  }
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
  Context.SaveDocument();
}
