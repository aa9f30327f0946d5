#include "editors/assistant/AssistantPresenter.h"

#include "editors/assistant/AutoImageDistributionPresenter.h"
#include "editors/assistant/BookCreator.h"
#include "editors/assistant/FrmCloseAssistant.h"
#include "editors/assistant/fraSelectProjectImages.h"
#include "editors/assistant/frmSelectAssistantType.h"
#include "foundation/config/Settings.h"
#include "operations/newproject/NewProject.h"
#include "platform/files/Paths.h"
#include "platform/forms/Guards.h"
#include "platform/text/Format.h"
#include "projects/files/EditorParams.h"
#include "shell/skin/DesignTools.h"
#include "shell/skin/Skin.h"
#include "shell/state/Translation.h"
#include "shell/state/UserErrorCodes.h"

namespace {
constexpr int CreationError = 37, BackError = 42, ForwardError = 43, WindowError = 51, ShowingError = 52;

QString OnlyPngMessage() {
  return _(
      "Der Fotobuch-Assistent berücksichtigt für den automatischen Buchvorschlag nur Bilder im Dateiformat "
      "JPG.<br><br>Ihre Bildauswahl beinhaltet nur Bilder im Dateiformat PNG.<br><b>Der Buchvorschlag würde "
      "daher leer sein.</b><br><br>Ergänzen Sie in Ihrer Bildersammlung Bilder im Dateiformat JPG.");
}

QString SomePngMessage(const QList<TProjectImagePool::TImage>& images) {
  constexpr int MostNames = 3;
  QString items;
  for (const auto& image : images.mid(0, MostNames))
    items += "<li>" + FileNameOf(image->GetOriginalFilename()).toHtmlEscaped() + "</li>";
  if (images.size() > MostNames) items += "<li>...</li>";
  return Format(
      _("Der Fotobuch-Assistent berücksichtigt für den automatischen Buchvorschlag nur Bilder im Dateiformat "
        "JPG. <br><br>Ihre Bildauswahl beinhaltet auch Bilder im Dateiformat PNG:<br><br><ul>%s</ul><br>Ihr "
        "Buchvorschlag wird ohne diese Bilder erstellt.<br>Sie bleiben jedoch in Ihrer Bildauswahl "
        "erhalten.<br>Im fertigen Buchvorschlag können Sie die PNG-Bilder manuell ergänzen."),
      {items});
}
}  // namespace

void TAssistantPresenter::WithUserError(const QString& method, int userError,
                                        const std::function<void()>& work) const {
  try {
    work();
  } catch (const EUserException& error) {
    LogExceptAction(method, error, eaReRaised);
    throw;
  } catch (const std::exception& error) {
    if (userError == ForwardError && dynamic_cast<const std::bad_alloc*>(&error)) throw;
    LogExceptAction(method, error, eaWrapped, {}, llError);
    Raise(EUserException(UserError(userError)), TRaisedIn(QualifiedName(method, this)));
  }
}

void TAssistantPresenter::DoShowView(QWidget* hostComponent, const TActionParam& paramData) {
  WithUserError("DoShowView", ShowingError, [&] {
    InitializePresenter(paramData);
    EnterState(psShowing);
    std::exception_ptr failure;
    try {
      FParam->AssistantResult = RunSteps(hostComponent ? hostComponent->window() : nullptr);
    } catch (const std::exception&) {
      failure = std::current_exception();
    }
    ExitState(psShowing);
    NavigateAfterShow();
    if (failure) std::rethrow_exception(failure);
  });
}

void TAssistantPresenter::InitializePresenter(const TActionParam& paramData) {
  FParam = std::dynamic_pointer_cast<TArticleSelectionParam>(paramData);
  if (!FParam)
    Raise(EInvalidParamException("Presenter can not be started without article information",
                                 TParamName("paramData")));
  FParam->AssistantResult = barAborted;
  FTypeSelectionEnabled = FParam->AssistantType == batNone;
  FStep = FTypeSelectionEnabled ? basSelectAssistant : basSelectImages;
  GetModel()->InitializeParams(*FParam);
}

TBookAssistantResult TAssistantPresenter::RunSteps(QWidget* owner) {
  for (TBookAssistantType type = FParam->AssistantType;;) {
    if (FStep == basSelectAssistant) {
      type = SelectAssistantType(owner);
      FStep = basSelectImages;
      // Whoever has come back here from choosing photos keeps them, unless he means to end.
      if (!GetModel()->GetImagePool()->GetAllImages().isEmpty()) {
        if (type == batNone && !AgreesToClose(owner)) type = batAutomatedAssistant;
        if (type == batManualCreation) {
          TFileErrors errors;
          GetModel()->GetImagePool()->RemoveMarkedImages(errors);
          GetModel()->CreateProject();
          return barCreativeEditor;
        }
      }
    }
    if (type == batNone) return barAborted;
    if (type == batManualCreation) return barGotoPool;
    SetMainPanelVisible(false);
    WithUserError("ExecuteView", WindowError, [&] {
      if (type != batAutomatedAssistant)
        Raise(ENotImplementedException(Format("SelectedType %d for method %s not implemented",
                                              {type, QString("InitializationNeeded")})));
      GetView()->ExecuteView(owner, FParam);
    });
    const TStepAction action = GetView()->GetViewResult();
    if (action == sacFinished && CreateBook()) return barCreativeEditor;
    if (action == sacCancel || (action == sacBack && !GetModel()->GetIsProjectNew())) return barAborted;
    if (action == sacBack) FStep = basSelectAssistant;
  }
}

TBookAssistantType TAssistantPresenter::SelectAssistantType(QWidget* owner) {
  SetMainPanelVisible(true);
  return TTypeSelectionPresenter(owner, std::make_shared<TTypeSelectionView>(*LegacyFactory()), GetModel(),
                                 mvmDesigned)
      .Execute(owner);
}

void TAssistantPresenter::SetMainPanelVisible(bool visible) const {
  if (IMainModule* main = Services().GetMainModule()) main->SetMainPanelVisible(visible);
}

void TAssistantPresenter::NavigateAfterShow() {
  const bool hasBook = std::exchange(FParam, nullptr)->AssistantResult == barCreativeEditor;
  if (hasBook && GetModel()->GetIsProjectNew())
    return NewProject::OpenEditor("CREATIVEEDITOR", FileNameParam(GetModel()->GetPrjFilename()),
                                  &GetApplicationModule());
  if (!hasBook) NotifyCancel();
  Navigation().Back();
}

/// A new project goes with all its files, an old one loses the photos that were added.
void TAssistantPresenter::NotifyCancel() {
  try {
    if (TFileErrors errors; !GetModel()->GetIsProjectNew())
      GetModel()->GetImagePool()->RestoreImagesToInitialState(errors);
    GetModel()->DeleteProjectFiles();
  } catch (const std::exception& error) {
    LogExceptAction("NotifyCancel", error, eaRemoved, "New added images could not be deleted", llWarn);
  }
}

void TAssistantPresenter::InitializationNeeded() {
  TBaseModalPresenter::InitializationNeeded();
  GetView()->Window().LoadImages(ResourcesFolder() + "KeyAccount/");
  ShowStep(FStep);
}

void TAssistantPresenter::ShowStep(TBookAssistantStep step) {
  FStep = step;
  TFrmBookAssistant& window = GetView()->Window();
  window.ShowStepView(step, GetModel()->GetSettings());
  if (step == basDispatchImages)
    return (new TAutoImageDistributionPresenter(window, GetModel()))->InitializationNeeded();
  const auto& pool = GetModel()->GetImagePool();
  window.SelectImagesPage().SetPool(std::make_shared<TPoolEditAdapter>(pool, Services().GetUIServices()),
                                    pool);
}

void TAssistantPresenter::Navigate(const QString& method, int userError, const std::function<void()>& go) {
  if (FNavigating) return;
  const TBusyFlag navigating(FNavigating);
  GetLogger()->Info(QualifiedName(method, this), Format("Called with step %d", {FStep}));
  WithUserError(method, userError, go);
}

void TAssistantPresenter::GoBack() {
  Navigate("GoBack", BackError, [this] {
    if (FStep == basDispatchImages)
      ShowStep(basSelectImages);
    else
      GetView()->Window().Leave(sacBack);
  });
}

void TAssistantPresenter::GoForward() {
  Navigate("GoForward", ForwardError, [this] {
    if (FStep == basDispatchImages)
      DoOnGoForwardFromAutomatedImageDistribution();
    else
      DoOnGoForwardFromImageSelection();
  });
}

void TAssistantPresenter::DoOnGoForwardFromImageSelection() {
  const TProjectImagePool& pool = *GetModel()->GetImagePool();
  const QList<TProjectImagePool::TImage> pngImages = pool.GetPngImages();
  if (pool.GetJpgImages().isEmpty() && !pngImages.isEmpty())
    return Services().GetUIServices()->ShowInfoMessageHtm(OnlyPngMessage());
  ShowStep(basDispatchImages);
  if (!pngImages.isEmpty()) Services().GetUIServices()->ShowInfoMessageHtm(SomePngMessage(pngImages));
}

void TAssistantPresenter::DoOnGoForwardFromAutomatedImageDistribution() {
  const TAssistantModel& model = *GetModel();
  TFrmBookAssistant& window = GetView()->Window();
  // Here the button for no is the one that agrees.
  if (!model.GetIsProjectNew() &&
      TFrmCloseAssistant::Show(&window, ProgramTitle(),
                               _("Lehnen Sie sich zurück - wir machen das für Sie.<br><br>Sie erhalten jetzt "
                                 "einen neuen Buchvorschlag.<br><b>Dabei werden auch vorhandene Seiten neu "
                                 "gestaltet. Ihre Texte darauf gehen verloren. Dieser Vorgang kann nicht "
                                 "rückgängig gemacht werden.</b>"),
                               _("Abbrechen"), _("Ok, alle Seiten neu gestalten")) != ctNo)
    return;
  if (model.GetAutomatedBookAssistantOptions().PageSelection == apsUndesigned)
    model.GetImagePool()->UnmarkImagesToBeDeleted(model.GetBookAssistantProject().GetDistributedImageIds());
  window.Leave(sacFinished);
}

bool TAssistantPresenter::AgreesToClose(QWidget* owner) const {
  try {
    const QString whereTo = FTypeSelectionEnabled ? _("Sie gelangen zurück zur Produktauswahl.")
                                                  : _("Sie gelangen zurück zum Editor.");
    return TFrmCloseAssistant::Show(owner, ProgramTitle(),
                                    Format(_("<b>Fotobuch-Assistent beenden?</b><br><br>%s"), {whereTo}),
                                    _("Assistent beenden"), _("Fortfahren")) == ctYes;
  } catch (const std::exception& error) {
    LogExceptAction("ShouldCloseAssistant", error, eaRemoved,
                    "Error while getting confirmation from user to close assistant. Assistant will be closed "
                    "without confirmation",
                    llWarn);
    return true;
  }
}

bool TAssistantPresenter::CreateBook() {
  try {
    return Services().GetUIServices()->ExecuteModalProgress(
               _("Bitte warten ..."), _("Fotobuch wird erstellt ..."), false,
               [this](IUIModalProgress& progress) {
                 TBookCreator(*GetModel(), *FParam).DoCreateBook(progress);
                 progress.Close(progress.GetAborted() ? ctAbort : ctYes);
               }) == ctYes;
  } catch (const std::exception& error) {
    LogExceptAction("CreateBook", error, eaWrapped, {}, llError);
    FParam->DocumentStream.reset();
    Raise(EUserException(UserError(CreationError)), TRaisedIn(QualifiedName("CreateBook", this)));
  }
}
