#pragma once

#include "editors/creative/preview/ProjectPreview.h"
#include "shell/modules/MvpRegistry.h"
#include "support/DataWithBasket.h"
#include "support/NewProjectFixture.h"
#include "support/StandInMainForm.h"

/// Real projects, the preview that they pass on their way, and a basket in memory.
/// For tests of rooms that stand on editors/creative/preview and basket/model.
class TWayToBasketFixture : public TNewProjectFixture {
 protected:
  TWayToBasketFixture() {
    Parts.Settings().SetPrgDirectory(ProgramFolder());
    Container->SetMasterdata(MainApp.GetContainer()->GetMasterdata());
    Container->SetSpecification(MainApp.GetContainer()->GetSpecification());
    MainApp.SetContainer(Container);
    TMvpRegistry registry;
    registry.Add(std::make_shared<TMainFormAdapterBuilder>(FormClass<TStandInMainForm>()));
    RegisterPreviewModule(registry);
    AddModules(registry);
  }
  void AddModules(const TMvpRegistry& registry) {
    for (int index = 0; index < registry.GetCount(); ++index)
      Parts.Controller->AddModule(*registry.GetItems(index));
  }

  const std::shared_ptr<TDataWithBasket> Container = std::make_shared<TDataWithBasket>(Parts.Settings());
};
