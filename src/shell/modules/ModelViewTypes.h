#pragma once

#include "shell/state/IAppDataContainer.h"
#include "shell/state/IApplicationController.h"
#include "shell/state/IUIServices.h"

#include <memory>
#include <set>

class TSettings;

/// The parts of a module that is more than a plain window: a model with the data, a view that owns the
/// window, a presenter with the logic. The module is what the application controller knows of them.

/// Where a modal window stands: over the main window, or as it was designed.
enum TModalViewMode { mvmMainForm, mvmDesigned };

enum TPresenterState { psCreating, psInitialized, psShowing, psFinalized, psError };
using TPresenterStates = std::set<TPresenterState>;

class IDataInit : public virtual IBaseInterface {
 public:
  virtual void Initialize(const std::shared_ptr<IAppDataContainer>& appData) = 0;
};

class IModel : public virtual IDataInit {
 public:
  virtual bool GetInitialized() const = 0;
};

class ISettingsModel : public virtual IModel {
 public:
  virtual TSettings& GetSettings() const = 0;
};

class IPresenter : public virtual IBaseInterface {
 public:
  virtual IApplicationModule& GetApplicationModule() const = 0;
  virtual const TPresenterStates& GetStates() const = 0;
  virtual void Finalize() = 0;
  virtual void Close() = 0;
  virtual void Show(QWidget* hostComponent, const TActionParam& paramData) = 0;
};

/// What a view calls on its presenter; modules add their own notifications.
class IViewPresenter : public virtual IBaseInterface {
 public:
  /// The window exists and may be filled.
  virtual void InitializationNeeded() = 0;
};

/// Implemented by views, and by windows that call back into a presenter. None takes it away again.
class IReferencingPresenter {
 public:
  virtual ~IReferencingPresenter() = default;
  virtual void SetPresenter(IViewPresenter* presenter) = 0;
};

/// A view whose window stands inside another one.
class IFormView : public virtual IReferencingPresenter {
 public:
  virtual void CreateFormParented(QWidget* parent, const TActionParam& paramData) = 0;
  virtual void Close() = 0;
  virtual void Finalize() = 0;
};

class IModalView : public virtual IReferencingPresenter {
 public:
  /// Returns when the window has closed.
  virtual void ExecuteView(QWidget* parent, const TActionParam& paramData) = 0;
  virtual void Close() = 0;
  virtual void Finalize() = 0;
};

/// A modal dialog of a module that stays open below it.
class IDetailView : public virtual IReferencingPresenter {
 public:
  /// True when the window was left with OK.
  virtual bool ExecuteView(QWidget* parent, TModalViewMode viewMode) = 0;
  virtual void Finalize() = 0;
};

/// The navigation as a presenter sees it: it always leaves its own module.
class IPresenterNavigation {
 public:
  virtual ~IPresenterNavigation() = default;
  virtual void ExecuteOnTop(const QString& actionName, const TActionParam& paramData = {}) = 0;
  virtual void SwitchTo(const QString& actionName, const TActionParam& paramData = {}) = 0;
  virtual void Back() = 0;
  virtual void GoToStartsite() = 0;
  virtual void GoToDesignSelection(const QString& projectFile) = 0;
};

class IApplicationServices {
 public:
  virtual ~IApplicationServices() = default;
  virtual std::shared_ptr<IAppDataContainer> GetData() const = 0;
  virtual std::shared_ptr<IUIServices> GetUIServices() const = 0;
  virtual IMainModule* GetMainModule() const = 0;
};

class IDetailPresenter : public virtual IBaseInterface {
 public:
  virtual void Finalize() = 0;
};

template <class TResult>
class IModalDetailPresenter : public virtual IDetailPresenter {
 public:
  virtual TResult Execute(QWidget* hostComponent) = 0;
};
