#pragma once

#include "foundation/core/LoggedObject.h"
#include "shell/state/IApplicationController.h"

#include <QHash>

#include <functional>
#include <vector>

/// Owns all modules for the whole run and keeps the stack of those that are open above the main module. Every
/// window opens through it. Navigation may happen inside navigation: windows that are closed on the way live
/// on until the outermost call has returned.
class TApplicationController : public TLoggedInterfacedObject, public IApplicationController {
  LOGGED_CLASS(TApplicationController)
 public:
  void AddModule(IMvpBuilder& builder) override;
  IApplicationModule* GetActiveModule() const override;
  IMainModule* GetMainModule() const override { return FMainModule; }
  bool HasModule(const QString& actionName) const override { return FActions.contains(actionName); }
  bool IsActionActive(const QString& actionName) const override;
  void Run(QApplication* application) override;

  void ExecuteOnTop(const QString& actionName, const TActionParam& paramData = {}) override;
  void SwitchTo(IApplicationModule* from, const QString& actionName,
                const TActionParam& paramData = {}) override;
  void Back(IApplicationModule* from = nullptr) override;
  void GoToStartsite(IApplicationModule* from = nullptr) override;
  void GoToDesignSelection(IApplicationModule* from, const QString& projectFile) override;

 private:
  [[noreturn]] void Fail(const QString& method, const QString& message) const;
  IApplicationModule& Module(const QString& method, const QString& actionName) const;
  IApplicationModule* Top() const { return FActiveModules.empty() ? nullptr : FActiveModules.back(); }

  void Open(IApplicationModule& module, const TActionParam& paramData);
  void ShowModule(IApplicationModule& module, const TActionParam& paramData);
  void CloseErroneous(IApplicationModule& module, const std::exception& error);
  void GoBack(IApplicationModule* from, bool updatesPanel);
  void CloseAll(const QString& method, const QString& message, IApplicationModule* from,
                const std::function<void(IMainModule&)>& show);
  void UpdateVisibilityOfMainFormPanel();
  void ShowPanelAfterError();

  QHash<QString, std::shared_ptr<IApplicationModule>> FActions;
  std::vector<IApplicationModule*> FActiveModules;
  IMainModule* FMainModule = nullptr;
};
