#include "home/designselection/DesignSelection.h"

#include "catalogue/model/MasterdataTools.h"
#include "document/tools/DtpTools.h"
#include "foundation/config/ConnectionsXmlHelper.h"
#include "foundation/net/PelkoManager.h"
#include "home/designselection/fraDesignSelectionFrame.h"
#include "home/startscreen/ProductNavigation.h"
#include "home/startscreen/StartPage.h"
#include "home/startscreen/StartScreen.h"
#include "layout/designservice/DesignService.h"
#include "layout/designservice/DesignServiceMessages.h"
#include "operations/newproject/NewProject.h"
#include "operations/newproject/ProductStart.h"
#include "platform/application/Messages.h"
#include "platform/files/Paths.h"
#include "platform/forms/ControlLayout.h"
#include "platform/net/Address.h"
#include "platform/text/Numbers.h"
#include "platform/web/BrowserPane.h"
#include "products/lookups/CatalogueDocuments.h"
#include "projects/files/EditorParams.h"
#include "projects/files/ProjectXmlHelper.h"
#include "shell/services/OnlineCheck.h"
#include "shell/services/UsageEvents.h"
#include "shell/skin/DesignTools.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

#include <QAction>
#include <QApplication>
#include <QLabel>

namespace {

EXCEPTION_CLASS(ENoDesignFound, ESourceException);

constexpr char FrameCleared[] = "Cleared reference to design-selection frame";

QString TrueOrFalse(bool value) { return value ? "True" : "False"; }

std::shared_ptr<const IApiConfig> DesignServiceEntry() {
  return TConnectionsXmlHelper().GetApiConfig("DESIGN");
}

TDesignServiceMessages DesignServiceMessages() {
  return {MainApp.GetUIServices(), CatalogueDocuments::Settings()};
}

int GetDefaultDesignIdForProduct(const QString& foreign) {
  const auto designs = TDesignService(DesignServiceEntry(), CatalogueDocuments::Settings().GetProxySettings())
                           .GetDesignsForProduct(foreign);
  if (designs->GetCount() == 0)
    Raise(ENoDesignFound(Format("No design found for foreign=\"%s\"", {foreign}), TSource(foreign)),
          TRaisedIn("TDesignSelection.GetDefaultDesignIdForProduct"));
  return designs->GetItem(0)->GetId();
}

void MakeOpenProject(const QString& file) {
  Variables::Project.FileName = file;
  Variables::Project.SetName(ChangeExtension(FileNameOf(file), ""));
  Variables::Project.SetPatch(FolderOf(file));
}

void ShowStartsite() { MainApp.GetController()->GetMainModule()->ShowStartsite(); }

}  // namespace

TDesignSelection::TDesignSelection(TStartScreen& screen, TProductNavigation& products, TStartPage& startPage)
    : FScreen(screen), FProducts(products), FStartPage(startPage) {
  FScreen.FinalizeDesignSelection = [this] { FinalizeDesignSelection(); };
}

void TDesignSelection::ShowDesignSelection(const QString& projectFile) {
  using Variables::Select;
  MakeOpenProject(projectFile);
  DtpTools::GetRebuildProject(FolderOf(projectFile), Variables::Project.GetName());
  const auto additives = TProjectXmlHelper().GetAdditives(projectFile);
  const auto project = TXmlDocument::FromFile(projectFile);
  Select.Product = project->Root().AttributeOr("product");
  Select.Article = project->Root().AttributeOr("article");
  TProductStart::SetGlobalAdditivesVariable(additives);
  ShowDesignSelection(
      TMasterdataTools(MainApp.GetContainer()->GetMasterdata())
          .GetArticleForeign(TProductGroupHelper::Parse(Select.Product), Select.Article, additives),
      false);
}

void TDesignSelection::ShowDesignSelection(const QString& foreign, bool newProject) {
  auto* area = FScreen.Find<QWidget>("ARTICLESSELECTOR");
  if (!area) return;
  // First, so that a portal without the address leaves the start screen as it is.
  const QString url =
      GetPreparedDesignSelectionUrl(DesignServiceEntry()->GetItem("designselectionurl"), foreign);
  FinalizeDesignSelection();
  FSubject = {foreign, Variables::Select, newProject ? QString() : Variables::Project.FileName};
  if (!newProject) {
    MainApp.GetController()->GoToStartsite(MainApp.GetController()->GetActiveModule());
    FProducts.DeselectProductSelector();
  }
  SetDesignSelectionTitle();
  CreateFrame(*area);
  SendEvent("startscreen.designSelection.start");
  GetLogger()->Info(QualifiedName("ShowDesignSelection", this),
                    Format("Showing design-selection frame. Foreign: %s | NewProject: %s | URL: %s",
                           {foreign, TrueOrFalse(newProject), AddressForLog(url)}));
  FFrameView->Navigate(url);
  FFrameView->show();
}

void TDesignSelection::SetDesignSelectionTitle() {
  // Its links start products too, and it would cover the title.
  FStartPage.SetStartpagesVisible(false);
  const std::pair<const char*, bool> controls[] = {{"CATEGORIES", true},
                                                   {"CATEGORIESCOMBOPANEL", false},
                                                   {"CATEGORIESTITLEPANEL", true},
                                                   {"CATEGORIESPRODUCT", false},
                                                   {"CATEGORIESTITLE", true}};
  for (const auto& [name, isShown] : controls)
    if (auto* control = FScreen.Find<QWidget>(name)) {
      FRestorers.push_back([control, wasHidden = control->isHidden()] { control->setHidden(wasHidden); });
      control->setVisible(isShown);
    }
  if (auto* title = FScreen.Find<QLabel>("CATEGORIESTITLE")) {
    FRestorers.push_back([title, text = title->text()] { title->setText(text); });
    title->setText(_("Wählen Sie Ihr gewünschtes Design"));
  }
}

void TDesignSelection::CreateFrame(QWidget& area) {
  FFrameView = new TfraDesignSelectionFrame(area.parentWidget());
  TfraDesignSelectionFrame& frame = *FFrameView;
  GetFrameDesign(frame);
  frame.setGeometry(area.geometry());
  ControlLayout::SetAnchors(frame, ControlLayout::Anchors(area));
  ControlLayout::SetAlignment(frame, ControlLayout::Alignment(area));
  // The keyboard is not to reach the tiles below it.
  area.setEnabled(false);
  FRestorers.push_back([&area] { area.setEnabled(true); });
  GetLogger()->Info(QualifiedName("ShowDesignSelection", this), "Set reference for design-selection frame");

  frame.OnBeforeNavigate = [this](const QUrl& url) { return DesignSelectionBeforeNavigate(url); };
  frame.OnNavigateError = [this](const QUrl& url) { DesignSelectionNavigateError(url); };
  frame.OnDestroy = [] {
    TDefaultLogger::GetInstance()->Info("TDesignSelection.DesignSelectionDestroy", FrameCleared);
  };
  frame.OnHintClick = [this] {
    if (QAction* prices = FScreen.ActionByName("actGetPrices")) prices->trigger();
  };
}

void TDesignSelection::FinalizeDesignSelection() {
  if (!FFrameView) return;
  TDefaultPelkoManager::GetInstance()->AddEvent(pecEvent, "startscreen.designSelection.end",
                                                std::make_shared<TPelkoData>());
  std::exchange(FFrameView, nullptr)->Finalize();
  for (const auto& restore : std::exchange(FRestorers, {})) restore();
  GetLogger()->Info(QualifiedName("FinalizeDesignSelection", this), FrameCleared);
}

bool TDesignSelection::DesignSelectionBeforeNavigate(const QUrl& url) {
  const QString method = QualifiedName("DesignSelectionBeforeNavigate", this);
  const QString logged = AddressForLog(url.toString());
  if (!IsDesignSelected(url)) {
    GetLogger()->Debug(method, Format("Navigating to URL \"%s\" while no design is selected", {logged}));
    return true;
  }
  const TDesignSelectionParams params = ParseDesignSelectionUrl(url);
  if (!params.contains(dpkDesignId)) {
    GetLogger()->Warn(
        method,
        Format("Design is selected but information about design-id is missing. Navigating to URL \"%s\"",
               {logged}));
    return true;
  }
  FDesignSelectionParams = params;
  GetLogger()->Info(method,
                    Format("Design with id \"%s\" has been selected. Navigation is cancelled and message for "
                           "opening editor is sent",
                           {params.at(dpkDesignId)}));
  PostTo(FScreen.Window(), [this] { OpenChosenDesign(); });
  return false;
}

void TDesignSelection::OpenChosenDesign() {
  const QString method = QualifiedName("OpenChosenDesign", this);
  const auto params = std::exchange(FDesignSelectionParams, {});
  if (!params)
    return GetLogger()->Info(
        method, "Received message while FDesignSelectionParams is not assigned. Ignoring message");
  GetLogger()->Info(method, "Received message while FDesignSelectionparams is assigned");
  if (const auto designId = TextToInt32(params->at(dpkDesignId))) {
    OpenEditor(*designId);
  } else {
    GiveUp();
    DesignServiceMessages().ShowServiceUnavailableMessageLoadingDesign();
  }
  GetLogger()->Info(method, "Finished");
}

void TDesignSelection::DesignSelectionNavigateError(const QUrl& url) {
  const QString method = QualifiedName("DesignSelectionNavigateError", this);
  GetLogger()->Warn(method,
                    Format("Error occured while navigating to url \"%s\"", {AddressForLog(url.toString())}));
  // Check and question take their time, and the customer may have gone elsewhere by then.
  const QPointer<TfraDesignSelectionFrame> frame = FFrameView;
  const auto isStillShown = [&] { return frame && frame == FFrameView; };
  const bool isOnline = CheckOnline(false);
  if (!isStillShown()) return;
  if (isOnline) {
    GetLogger()->Info(method, "Internet is available");
    SendEvent("startscreen.designSelectionError");
    frame->Navigate("about:blank");
    GiveUp();
    return PostTo(FScreen.Window(), [this] { OpenDefaultDesign(); });
  }
  const bool triesAgain = DesignServiceMessages().ShowNoInternetConnectionTryAgainMessage();
  GetLogger()->Info(method, Format("Internet is not available. Showed try-again-message. TryAgain: %s",
                                   {TrueOrFalse(triesAgain)}));
  if (!isStillShown()) return;
  if (triesAgain)
    frame->Navigate(url.toString(QUrl::FullyEncoded));
  else
    GiveUp();
}

void TDesignSelection::OpenDefaultDesign() {
  const QString method = QualifiedName("OpenDefaultDesign", this);
  const Variables::Select_rec& article = FSubject.Selection;
  const QString warning = Format(
      "Error occured in design-selection while navigating. Product: %s | Article: %s | Additives: %s | %s",
      {article.Product, article.Article, article.Additives.Attributes, article.Additives.Values});
  GetLogger()->Warn(method, warning);
  int designId = 0;
  try {
    designId = GetDefaultDesignIdForProduct(FSubject.Foreign);
  } catch (const std::exception& error) {
    LogExceptAction("OpenDefaultDesign", error, eaRemoved, {}, llWarn);
    return DesignServiceMessages().ShowServiceUnavailableMessageLoadingDesigns();
  }
  GetLogger()->Info(method,
                    Format("Open editor for product \"%s\" with design-id %d", {FSubject.Foreign, designId}));
  GetLogger()->Warn(method, warning);
  OpenEditor(designId);
}

void TDesignSelection::OpenEditor(int designId) {
  // The page answers a moment after the click, and the customer may have opened another window by then.
  const IApplicationController& controller = *MainApp.GetController();
  if (QApplication::activeModalWidget() || controller.GetActiveModule() != controller.GetMainModule()) return;
  const TSubject subject = FSubject;
  FinalizeDesignSelection();
  ShowStartsite();
  Variables::Select = subject.Selection;
  if (!subject.IsNewProject())
    MakeOpenProject(subject.ProjectFile);
  else if (!NewProject::Create())
    return;
  NewProject::OpenEditor("CREATIVEEDITOR",
                         CalendarDesignAndFilenameParam(Variables::Project.FileName, designId));
}

void TDesignSelection::GiveUp() {
  FinalizeDesignSelection();
  if (FScreen.SelectedCategory.isEmpty()) ShowStartsite();
}

void TDesignSelection::SendEvent(const QString& id) const {
  SendPelkoEvent(id, [this](TPelkoData& data) {
    data.AddElement("IE version", BrowserVersion());
    data.AddElement("New project", TrueOrFalse(FSubject.IsNewProject()));
  });
}
