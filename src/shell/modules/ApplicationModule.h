#pragma once

#include "foundation/core/LoggedObject.h"
#include "shell/modules/ModelViewTypes.h"

/// The module that links a presenter with the application controller. It owns the presenter.
class TApplicationModule : public TLoggedInterfacedObject,
                           public virtual IApplicationModule,
                           public ICloseNotification,
                           public IActivateNotification,
                           public IApplicationServices,
                           public IPresenterNavigation {
  LOGGED_CLASS(TApplicationModule)
 public:
  TApplicationModule(const QString& name, std::shared_ptr<IPresenter> presenter, TContainerViewMode viewMode);
  ~TApplicationModule() override;

  /// The one before is finalised.
  void SetPresenter(std::shared_ptr<IPresenter> presenter);

  QString GetName() const override { return FName; }
  TContainerViewMode GetViewMode() const override { return FViewmode; }
  void Close() override;
  void Show(QWidget* hostComponent, const TActionParam& paramData) override;

  void NotifyActivate() override;
  void NotifyClose() override;

  std::shared_ptr<IAppDataContainer> GetData() const override;
  std::shared_ptr<IUIServices> GetUIServices() const override;
  IMainModule* GetMainModule() const override;

  void ExecuteOnTop(const QString& actionName, const TActionParam& paramData = {}) override;
  void SwitchTo(const QString& actionName, const TActionParam& paramData = {}) override;
  void Back() override;
  void GoToStartsite() override;
  void GoToDesignSelection(const QString& projectFile) override;

 private:
  std::shared_ptr<IPresenter> Presenter(const QString& method) const;
  void ShutdownMvp();

  QString FName;
  std::shared_ptr<IPresenter> FPresenter;
  TContainerViewMode FViewmode;
};
