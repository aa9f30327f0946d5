/*
 * Keeps the application data that a module's model works on, and adds direct access to the
 * settings in it. Initialize has to run before GetSettings, because that dereferences a pointer
 * which is null until then.
 */
#pragma once

#include "foundation/core/LoggedObject.h"
#include "shell/modules/ModelViewTypes.h"

class TBaseModel : public TLoggedInterfacedObject, public virtual IModel {
  LOGGED_CLASS(TBaseModel)
 public:
  void Initialize(const std::shared_ptr<IAppDataContainer>& appData) override {
    LogCall("Initialize");
    FInitialized = true;
    FData = appData;
  }
  bool GetInitialized() const override { return FInitialized; }
  const std::shared_ptr<IAppDataContainer>& GetData() const { return FData; }

 private:
  std::shared_ptr<IAppDataContainer> FData;
  bool FInitialized = false;
};

/// The model of modules that need nothing but the settings.
class TSettingsModel : public TBaseModel, public virtual ISettingsModel {
  LOGGED_CLASS(TSettingsModel)
 public:
  void Initialize(const std::shared_ptr<IAppDataContainer>& appData) override {
    TBaseModel::Initialize(appData);
    FSettings = &appData->GetSettings();
  }
  TSettings& GetSettings() const override { return *FSettings; }

 private:
  // Borrowed from the data container, not owned by the model.
  TSettings* FSettings = nullptr;
};
