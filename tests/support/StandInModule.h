#pragma once

#include "shell/modules/AbstractModule.h"

#include <functional>

/// Gives the controller a neighbour of the room under test. It does whatever the test says when it is shown,
/// and stays open unless that goes back.
inline void AddStandInModule(IApplicationController& controller, const QString& name,
                             const std::function<void(const TActionParam&)>& show) {
  struct TModule : TAbstractApplicationModule {
    using TAbstractApplicationModule::TAbstractApplicationModule;
    void Show(QWidget*, const TActionParam& param) override { OnShow(param); }
    void Close() override {}
    std::function<void(const TActionParam&)> OnShow;
  };
  struct TBuilder : IMvpBuilder {
    std::shared_ptr<IApplicationModule> Build() override { return Module; }
    QString GetActionName() const override { return Module->GetName(); }
    std::shared_ptr<TModule> Module;
  } builder;
  builder.Module = std::make_shared<TModule>(name);
  builder.Module->OnShow = show;
  controller.AddModule(builder);
}
