// What the controller of designs does while the editor opens.

#include "catalogue/model/MasterdataTools.h"
#include "editors/creative/calendar/CalendarSettingsPresenter.h"
#include "editors/creative/calendar/DesignController.h"
#include "editors/creative/calendar/StoredCalendar.h"
#include "editors/creative/calendar/fraCalendarSettings.h"
#include "editors/creative/calendar/fraDesign.h"
#include "foundation/config/ConnectionsXmlHelper.h"
#include "foundation/config/Settings.h"
#include "operations/shapes/EditorHelpers.h"
#include "platform/controls/Panel.h"
#include "platform/files/Paths.h"
#include "platform/thumbnails/ThumbnailList.h"
#include "projects/files/EditorParams.h"
#include "projects/files/ProjectXmlHelper.h"
#include "shell/modules/ModuleExceptions.h"
#include "shell/skin/DesignTools.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/UserErrorCodes.h"

#include <QBoxLayout>
#include <QPushButton>

namespace {
/// False also for a file that cannot be read: the opening tells the customer of that.
bool UsesDesignService(const QString& projectFile) {
  try {
    TProjectXmlHelper project;
    return TMasterdataTools(MainApp.GetContainer()->GetMasterdata())
        .GetDesignArticle(project.GetProductId(projectFile), project.GetArticleId(projectFile))
        ->GetDesignService()
        ->GetEnabled();
  } catch (const std::exception& error) {
    LogExceptAction("TDesignController", "IsDesignServiceActive", error, eaRemoved, projectFile);
    return false;
  }
}

QWidget* SheetWith(QWidget* frame, int top) {
  auto* sheet = new TPanel(nullptr);
  auto* whole = new QVBoxLayout(sheet);
  whole->setContentsMargins(0, top, 0, 0);
  whole->addWidget(frame);
  GetFrameDesign(*frame);
  return sheet;
}

void LogDesignStep(const QString& method, const QString& message, TLogLevel level = llInfo) {
  TDefaultLogger::GetInstance()->Log(level, QualifiedName<TDesignController>(method), message);
}
}  // namespace

void TDesignController::SetParams(const TActionParam& param, const QString& projectFile) {
  if (!UsesDesignService(projectFile)) return;
  InitializeDesignServiceManager(projectFile);
  if (const auto* passed = dynamic_cast<ICalendarDesignAndFilenameParam*>(param.get()))
    return TakePassedDesign(passed->GetDesignId());
  if (const QString name = TProjectXmlHelper().GetDesignName(projectFile);
      !name.isEmpty() && !Data().FindDesignByName(name))
    MainApp.GetUIServices()->ShowInfoMessage(
        _("Das Design dieses Kalenders wird nicht mehr angeboten. Bitte wählen Sie ein anderes Design."));
}

void TDesignController::InitializeDesignServiceManager(const QString& projectFile) {
  TProjectXmlHelper project;
  const TProductGroup group = project.GetProductId(projectFile);
  const QString article = project.GetArticleId(projectFile);
  LogDesignStep(
      "InitializeDesignServiceManager",
      Format(
          "Initializing Design-Service-Manager. Project-Filename: \"%s\" | Product: \"%s\" | Article: \"%s\"",
          {projectFile, TProductGroupHelper::ToString(group), article}));
  FDesignServiceManager = NewManager(projectFile, group, article);
  FArticle = article;
  SetDesignServiceForeign(projectFile);
  InitializeDesignTab();
  if (group == prgCalendar) InitializeCalendarSettingsTab();
}

std::unique_ptr<TDesignServiceManager> TDesignController::NewManager(const QString& projectFile,
                                                                     TProductGroup group,
                                                                     const QString& article) {
  return std::make_unique<TDesignServiceManager>(FCalls, TConnectionsXmlHelper().GetApiConfig("DESIGN"),
                                                 MainApp.GetContainer()->GetSettings().GetProxySettings(),
                                                 ProgramFolder(), ChangeExtension(projectFile, ""),
                                                 CreativeEditorTools::GetLowResDpi(group, article));
}

void TDesignController::SetDesignServiceForeign(const QString& projectFile) {
  const bool areLoaded = FCalls.Run(TDesignCalls::Catalogue, [&] {
    TProjectXmlHelper project;
    FDesignServiceManager->SetForeign(TMasterdataTools(MainApp.GetContainer()->GetMasterdata())
                                          .GetArticleForeign(project.GetProductId(projectFile),
                                                             project.GetArticleId(projectFile),
                                                             project.GetAdditives(projectFile)));
  });
  if (!areLoaded) Raise(EAbortShow("Designs could not be loaded"));
}

void TDesignController::TakePassedDesign(int designId) {
  try {
    FPassedDesign = Data().GetDesignById(designId);
  } catch (const EDesignNotFoundException& error) {
    LogExceptAction("TDesignController", "SetParams", error, eaWrapped);
    FCalls.GetDesignServiceMessages().ShowServiceUnavailableMessageLoadingDesign();
    Raise(EAbortShow(Format("No design found for id %d", {designId})));
  }
}

void TDesignController::InitializeDesignTab() {
  fraDesign = new TfraDesign(
      [this](int designId, QSize cell) {
        return FDesignServiceManager->FetchScaledDesignPreview(designId, cell.width(), cell.height());
      },
      Context.Settings.ColsDesignService);
  Context.Sheets.AddSheet(tabDesignService, SheetWith(fraDesign, 0));
  connect(fraDesign->List, &TThumbnailList::ItemActivated, this, [this] {
    if (Context.Busy || Context.Updating) return;
    const TBusyFlag busy(Context.Busy);
    ApplySelectedDesignFromListView();
  });
  Context.Drops.Add(*fraDesign->List, [this](TPageDrop& drop) {
    drop.MarksModified = false;
    ApplySelectedDesignFromListView();
  });
  connect(&Context.Sheets, &TSheetPanel::Opening, this, [this](TEditorTab tab) {
    if (tab == tabDesignService) SelectCurrentDesignServiceDesign();
  });
}

void TDesignController::InitializeCalendarSettingsTab() {
  fraCalendarSettings =
      new TfraCalendarSettings(Data().GetHolidayCountries(), MainApp.GetContainer()->GetSettings());
  Context.Sheets.AddSheet(tabCalendarSettings, SheetWith(fraCalendarSettings, 6));
  connect(fraCalendarSettings, &TfraCalendarSettings::OnConfirmClick, this,
          [this] { CalendarSettingsConfirmClick(); });
  connect(fraCalendarSettings, &TfraCalendarSettings::OnCountryChange, this,
          [this] { fraCalendarSettings->FollowCountry(); });
  connect(fraCalendarSettings, &TfraCalendarSettings::OnChoice, this, [this] { Context.UpdateMenu(); });
}

void TDesignController::ProjectLoad() {
  if (!IsDesignServiceActive()) return;
  const TXmlNode project = Context.xmlProject->Root();
  const auto design = Data().FindDesignByName(StoredCalendar::ReadDesignName(project));
  Data().SetCurrentDesignId(design ? design->GetId() : TDesignServiceUserSettings::NoDesign);
  Data().SetCurrentCalendarSettings(StoredCalendar::ReadSettings(project));
}

void TDesignController::FormShow() {
  if (!IsDesignServiceActive()) return;
  LoadAvailableDesigns();
  Context.Sheets.SetTabEnabled(tabCalendarSettings, GetCurrentDesign() != nullptr);
  if (!GetCurrentDesign() && !FPassedDesign) Context.Sheets.SelectTab(tabDesignService);
  if (!fraCalendarSettings) return;
  try {
    InitializeCalendarSettings();
  } catch (const EInternalError& error) {
    // Else the customer would be told that the project is damaged.
    LogExceptAction("TDesignController", "FormShow", error, eaWrapped, {}, llError);
    Raise(EUserException(UserError(74)));
  }
}

void TDesignController::LoadAvailableDesigns() {
  fraDesign->ClearItems();
  for (int index = 0; index < Data().GetDesignCount(); ++index)
    fraDesign->AddItem(*Data().GetDesignByIndex(index));
  SelectCurrentDesignServiceDesign();
}

void TDesignController::InitializeCalendarSettings() {
  fraCalendarSettings->SetVisibilityOfSubHeaders(false);
  SelectCurrentDesignServiceCalendarSettings();
  Context.Offers.UpdatePageCaption();
}

bool TDesignController::FirstStep() {
  if (!IsDesignServiceActive()) return true;
  const bool asksForSettings = fraCalendarSettings && !Data().GetCurrentCalendarSettings().IsSet();
  if (asksForSettings && !ShowCalendarSettingsDialog()) {
    LogDesignStep("FirstStep", "Calendar-settings have not been selected. Editor will be closed");
    return false;
  }
  const auto design = FPassedDesign ? FPassedDesign : GetCurrentDesign();
  if (design && (FPassedDesign || asksForSettings)) {
    try {
      ApplyDesignServiceDesign(design->GetName());
    } catch (const EApplyDesignFailed&) {
      return false;
    }
  } else if (asksForSettings) {
    SaveCurrentCalendarSettings();
    Context.SaveProjectFile("TDesignController.SaveCurrentCalendarSettings");
  } else if (design && FDesignServiceManager->AreLayersInDoubt()) {
    ChangeLayers(
        [this] { RefreshDesignServiceCalendarDependantLayers(Data().GetCurrentCalendarSettings()); });
    // Sheets that may show other months than will be printed are not shown at all.
    if (FDesignServiceManager->AreLayersInDoubt()) return false;
  }
  FPassedDesign = nullptr;
  FHasStarted = true;
  return true;
}

bool TDesignController::ShowCalendarSettingsDialog() {
  const QString method = "ShowCalendarSettingsDialog";
  TCalendarSettingsPresenter presenter(
      &Context.Window, std::make_shared<TDesignCalendarModel>(MainApp.GetContainer()->GetSettings(),
                                                              Data().GetHolidayCountries()));
  LogDesignStep(method, "Showing calendar-settings-form");
  const std::optional<TCalendarSettings> chosen = presenter.Execute(nullptr);
  if (!chosen) {
    LogDesignStep(
        method,
        "Calendar-settings returned from dialog are not set because an error occured. False will be returned",
        llWarn);
    return false;
  }
  LogDesignStep(method, "User selected calendar-settings from dialog. " + chosen->ForLog());
  Data().SetCurrentCalendarSettings(*chosen);
  InitializeCalendarSettings();
  return true;
}
