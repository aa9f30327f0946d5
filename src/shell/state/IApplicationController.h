#pragma once

#include "foundation/core/Types.h"

#include <QString>

#include <memory>

class QApplication;
class QWidget;

/// What modules, the controller that shows them, and their callers have in common. A module is a named unit
/// of user interface: built once, shown, stacked and closed by its action name.

/// Where a module shows: over the whole main window, or in its body beside the start screen's frame.
enum TContainerViewMode { cvmFullView, cvmPartialView };

/// Base of everything that is handed to a module; results travel back in it.
class IActionParam : public IBaseInterface {};
using TActionParam = std::shared_ptr<IActionParam>;

class IModalResultParam : public virtual IActionParam {
 public:
  virtual int GetModalResult() const = 0;
  virtual void SetModalResult(int value) = 0;
};

/// Implemented by windows and views that take a module's parameter.
class IAcceptParams {
 public:
  virtual ~IAcceptParams() = default;
  virtual void SetParams(const TActionParam& param) = 0;
};

class IApplicationModule : public IBaseInterface {
 public:
  virtual QString GetName() const = 0;
  virtual TContainerViewMode GetViewMode() const = 0;
  virtual void Close() = 0;
  virtual void Show(QWidget* hostComponent, const TActionParam& paramData) = 0;
};

/// Told when its module becomes the top one again.
class IActivateNotification {
 public:
  virtual ~IActivateNotification() = default;
  virtual void NotifyActivate() = 0;
};

/// Told when its module is closed by going back, and when the program ends over it.
class ICloseNotification {
 public:
  virtual ~ICloseNotification() = default;
  virtual void NotifyClose() = 0;
};

class IMainModule : public virtual IApplicationModule {
 public:
  virtual QWidget* GetHostComponent(TContainerViewMode viewMode) const = 0;
  virtual bool GetMainPanelVisible() const = 0;
  virtual void SetMainPanelVisible(bool value) = 0;
  /// While false the main window keeps its state and lays nothing out. Clear it with a TFormResizeLock.
  virtual bool GetCanFormResize() const = 0;
  virtual void SetCanFormResize(bool value) = 0;
  virtual void ShowStartsite() = 0;
  virtual void ShowDesignSelection(const QString& projectFile) = 0;
};

class IMvpBuilder : public IBaseInterface {
 public:
  virtual std::shared_ptr<IApplicationModule> Build() = 0;
  virtual QString GetActionName() const = 0;
};

/// `from` is the module that navigates away; it must be on top. None means whichever is on top.
class IApplicationNavigation : public IBaseInterface {
 public:
  virtual void ExecuteOnTop(const QString& actionName, const TActionParam& paramData = {}) = 0;
  virtual void SwitchTo(IApplicationModule* from, const QString& actionName,
                        const TActionParam& paramData = {}) = 0;
  virtual void Back(IApplicationModule* from = nullptr) = 0;
  virtual void GoToStartsite(IApplicationModule* from = nullptr) = 0;
  virtual void GoToDesignSelection(IApplicationModule* from, const QString& projectFile) = 0;
};

class IApplicationController : public IApplicationNavigation {
 public:
  virtual void AddModule(IMvpBuilder& builder) = 0;
  virtual IApplicationModule* GetActiveModule() const = 0;
  virtual IMainModule* GetMainModule() const = 0;
  /// False for an editor that this program does not come with.
  virtual bool HasModule(const QString& actionName) const = 0;
  virtual bool IsActionActive(const QString& actionName) const = 0;
  /// Runs the program's message loop, when there is an application object.
  virtual void Run(QApplication* application) = 0;
};
