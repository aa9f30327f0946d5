#include "editors/assistant/AssistantModule.h"

#include "editors/assistant/AssistantPresenter.h"
#include "operations/newproject/NewProject.h"
#include "shell/modules/ApplicationModule.h"
#include "shell/modules/IPhotoChoice.h"
#include "shell/modules/MvpRegistry.h"
#include "shell/skin/DesignTools.h"
#include "shell/state/MainApp.h"
#include "shell/state/Variables.h"

namespace {
class TAssistantModule : public TApplicationModule, public IPhotoChoice {
  LOGGED_CLASS(TAssistantModule)
 public:
  explicit TAssistantModule(std::shared_ptr<const TAssistantModel> model)
      : TApplicationModule(BookAssistantAction, nullptr, cvmPartialView), FModel(std::move(model)) {}
  bool HasChosenPhotos() const override {
    return !FModel->GetImagePool()->GetAddedImages().GetAll().isEmpty();
  }

 private:
  std::shared_ptr<const TAssistantModel> FModel;
};

class TAssistantModuleBuilder : public IMvpBuilder {
 public:
  QString GetActionName() const override { return BookAssistantAction; }

  std::shared_ptr<IApplicationModule> Build() override {
    const auto model = std::make_shared<TAssistantModel>();
    auto module = std::make_shared<TAssistantModule>(model);
    module->SetPresenter(std::make_shared<TAssistantPresenter>(
        GetActionName(), module.get(), std::make_shared<TBookAssistantView>(*LegacyFactory()), model));
    return module;
  }
};
}  // namespace

void RegisterAssistantModule(TMvpRegistry& registry) {
  registry.Add(std::make_shared<TAssistantModuleBuilder>());
}

TBookAssistantResult TBookAssistant::Run(TNonPrintProject& project) {
  // Its folders first, under a name that no other project has: whoever gives up deletes them.
  if (!NewProject::Create([] { return true; })) return barAborted;
  project.SetProjectId(Variables::Project.GetName());
  const auto param = ArticleSelectionParam(project, {}, {}, std::nullopt, batNone);
  MainApp.GetController()->ExecuteOnTop(BookAssistantAction, param);
  return param->AssistantResult;
}
