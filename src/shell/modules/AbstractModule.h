#pragma once

#include "foundation/core/LoggedObject.h"
#include "shell/state/IApplicationController.h"

/// Base of the modules that are written by hand; most others are a TApplicationModule with a presenter.
class TAbstractApplicationModule : public TLoggedInterfacedObject, public virtual IApplicationModule {
  LOGGED_CLASS(TAbstractApplicationModule)
 public:
  explicit TAbstractApplicationModule(const QString& name) : FName(name) {}
  QString GetName() const override { return FName; }
  TContainerViewMode GetViewMode() const override { return cvmFullView; }

 private:
  QString FName;
};

using TAbstractBuilder = IMvpBuilder;
