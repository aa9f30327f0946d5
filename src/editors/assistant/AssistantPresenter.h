#pragma once

#include "editors/assistant/ArticleSelectionParam.h"
#include "editors/assistant/AssistantModel.h"
#include "editors/assistant/BookAssistantView.h"
#include "shell/modules/ModulePresenter.h"

/// Leads the customer through the assistant's steps and has the book made. Showing it returns when the
/// assistant has ended; a new book is open in the editor then, or nothing is left of it.
class TAssistantPresenter : public TBaseModalPresenter<TBookAssistantView, TAssistantModel>,
                            public IAssistantPresenter {
  LOGGED_CLASS(TAssistantPresenter)
 public:
  using TBaseModalPresenter::TBaseModalPresenter;

  void InitializationNeeded() override;
  void GoBack() override;
  void GoForward() override;
  bool ShouldCloseAssistant() override { return AgreesToClose(&GetView()->Window()); }

 protected:
  void DoShowView(QWidget* hostComponent, const TActionParam& paramData) override;
  void NavigateAfterShow() override;

 private:
  void InitializePresenter(const TActionParam& paramData);
  TBookAssistantResult RunSteps(QWidget* owner);
  TBookAssistantType SelectAssistantType(QWidget* owner);
  bool AgreesToClose(QWidget* owner) const;
  void SetMainPanelVisible(bool visible) const;
  void ShowStep(TBookAssistantStep step);
  void Navigate(const QString& method, int userError, const std::function<void()>& go);
  void DoOnGoForwardFromImageSelection();
  void DoOnGoForwardFromAutomatedImageDistribution();
  bool CreateBook();
  void NotifyCancel();
  /// Runs the work; what it raises, unless meant for the user already, becomes that error.
  void WithUserError(const QString& method, int userError, const std::function<void()>& work) const;

  std::shared_ptr<TArticleSelectionParam> FParam;
  TBookAssistantStep FStep = basSelectAssistant;
  bool FTypeSelectionEnabled = true, FNavigating = false;
};
