#include "operations/newproject/NewProject.h"

#include "foundation/core/Context.h"
#include "foundation/core/DiskFull.h"
#include "foundation/net/PelkoManager.h"
#include "foundation/tools/StringTools.h"
#include "operations/newproject/ProductRoutes.h"
#include "operations/pages/ProjectCreation.h"
#include "operations/pool/PoolImages.h"
#include "operations/shapes/EditorHelpers.h"
#include "platform/application/Messages.h"
#include "products/lookups/ArticleLookups.h"
#include "projects/files/EditorParams.h"
#include "shell/dialogs/PleaseWaitProgress.h"
#include "shell/services/ContentLibrary.h"
#include "shell/services/OnlineCheck.h"
#include "shell/services/PlatformCheck.h"
#include "shell/services/Tessary.h"
#include "shell/services/UsageEvents.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

#include <QApplication>
#include <QLabel>
#include <QPushButton>
#include <QScopeGuard>

namespace NewProject {

namespace {

constexpr char PageEditor[] = "CREATIVEEDITOR";

bool WriteProject(const std::vector<TNewProjectImage>& images) {
  const Variables::Additives_rec& additives = Variables::Select.Additives;
  CreativeEditorTools::ProjectCreate(images, {}, false, additives.Attributes, additives.Values);
  return true;
}

void ShowLoading() {
  if (!frmPleaseWaitProgress)
    frmPleaseWaitProgress = new TfrmPleaseWaitProgress(QApplication::activeWindow());
  TfrmPleaseWaitProgress& form = *frmPleaseWaitProgress;
  form.lblPleaseWait->setText(_("Projekt wird geladen..."));
  for (QWidget* unused : std::initializer_list<QWidget*>{form.lblPosition, form.lblHint, form.btnAbort})
    unused->hide();
  form.ShowForm();
  ProcessMessagesWithoutInput();
}

/// The parts of the library's answer; none where it cannot be asked.
QStringList ChooseDesign() {
  using Variables::Select;
  if (!CheckOnline(false)) {
    MainApp.GetUIServices()->ShowInfoMessage(_(
        "Der Computer ist nicht mit dem Internet verbunden.\rDie Auswahl der Kartendesigns wird deshalb "
        "übersprungen.\rMit einer bestehenden Internetverbindung können Sie aus \rvielen schönen Designs zu "
        "jedem Anlass das passende \rfür Ihre Karte wählen."));
    return {};
  }
  if (!CheckPlatform(false) || !Tessary().GetRunTessary()) return {};
  SendPelkoEvent("startscreen.tessary.start", [](TPelkoData& data) {
    data.AddElement("Product", Select.Product);
    data.AddElement("Article", Select.Article);
    data.AddElement("Resource", QString("Designs"));
  });
  const QString cause = std::exchange(Select.Cause, {});
  const QString answer = RunContentLibrary(
      {"Designs", cause.isEmpty() ? "LST" : cause,
       PortalTools::GetArticleTemplate(Select.Product, Select.Article),
       PortalTools::GetArticleFirstPageKind(Select.Product, Select.Article), _("Weiter"), "111110"});
  TDefaultPelkoManager::GetInstance()->AddEvent(pecEvent, "startscreen.tessary.end");
  return StringTools::Split(answer, ';', true);
}

enum class TCreation { Done, GivenUp, Impossible };

TCreation TryToCreate(const std::function<bool()>& write) {
  if (!CreativeEditorTools::ProjectPathCreate()) return TCreation::Impossible;
  auto cleanUp = qScopeGuard([] { CreativeEditorTools::ProjectPathDelete(); });
  try {
    if (!write()) return TCreation::GivenUp;
  } catch (const std::exception& error) {
    if (!IsDiskFull(error)) throw;
    LogExceptAction("NewProject", "Create", error, eaRemoved, {}, llWarn);
    return TCreation::Impossible;
  }
  cleanUp.dismiss();
  return TCreation::Done;
}

}  // namespace

bool Create() {
  return Create([] { return WriteProject({}); });
}

bool Create(const std::function<bool()>& write) {
  const TCreation creation = TryToCreate(write);
  if (creation == TCreation::Impossible)
    MainApp.GetUIServices()->ShowWarningMessage(
        _("Das Projekt konnte nicht angelegt werden.\r"
          "Bitte prüfen Sie das Projektverzeichnis und den freien Speicherplatz."));
  return creation == TCreation::Done;
}

void OpenEditor(const QString& actionName, const TActionParam& param, IApplicationModule* from) {
  IApplicationController& controller = *MainApp.GetController();
  // An editor that does not open cannot close it.
  const auto closeWaitWindow = qScopeGuard([&] {
    if (!frmPleaseWaitProgress || controller.IsActionActive(actionName)) return;
    ReleaseWindow(*frmPleaseWaitProgress);
    frmPleaseWaitProgress = nullptr;
  });
  ShowLoading();
  if (from)
    controller.SwitchTo(from, actionName, param);
  else
    controller.ExecuteOnTop(actionName, param);
}

void OpenCreativeEditor() {
  if (Create()) OpenEditor(PageEditor, FileNameParam(Variables::Project.FileName));
}

void OpenCreativeEditorPool() {
  const bool isCreated = Create([] {
    TPoolImages pool;
    if (!TContext<IPoolWindow>::GetInstance()->ChoosePhotos(pool)) return false;
    std::vector<TNewProjectImage> images;
    for (const auto& image : pool.GetItems())
      images.push_back({image->GetOriginalFilename(), image->GetImagesFilename(),
                        image->GetThumbnailsFilename(), image->GetWidth(), image->GetHeight()});
    return WriteProject(images);
  });
  if (isCreated) OpenEditor(PageEditor, FileNameParam(Variables::Project.FileName));
}

void OpenCreativeEditorWithDesign() {
  constexpr int DesignPart = 5;
  QStringList answer;
  const bool isCreated = Create([&] {
    WriteProject({});
    answer = ChooseDesign();
    return answer.isEmpty() || answer.first().startsWith('1');
  });
  if (!isCreated) return;
  const QString name = answer.value(DesignPart);
  const QString design =
      name.isEmpty()
          ? name
          : CreativeEditorTools::ResourceFile("Resources/Designs/" + Variables::Select.Product + '/' + name);
  OpenEditor(PageEditor, StartDesignAndFilenameParam(Variables::Project.FileName, design));
}

}  // namespace NewProject
