/*
 * Gives a test the global state that catalogue lookups read, and takes it away again. The
 * constructor fills the settings, hands the container to the main application, registers the
 * readers and then initialises the product configuration. A test then sets the documents as XML
 * and the typed objects through the container. The two are independent, so a test that compares
 * them has to fill both.
 */
#pragma once

#include "catalogue/model/DefProduct.h"
#include "catalogue/model/SpecProduct.h"
#include "catalogue/readers/ProductConfiguration.h"
#include "catalogue/readers/ProductReaderFactory.h"
#include "foundation/core/Context.h"
#include "shell/state/AppDataContainer.h"
#include "shell/state/MainApp.h"
#include "shell/state/Variables.h"
#include "support/ProgramFolderFixture.h"

/// A program that has a catalogue, as documents and as typed objects, and German settings.
class CatalogueFixture : public TProgramFolderFixture {
 protected:
  CatalogueFixture() {
    Settings().SetLanguageId("de");
    Settings().SetCurrencyId("EUR");
    Settings().SetCurrencySymbol("€");
    Settings().SetProjectsPath(Folder.path() + "/");
    MainApp.SetContainer(FContainer);
    TContext<IProductsReaderRegistry>::SetInstance(std::make_shared<TBaseProductReaderFactory>("de", "EUR"));
    TProductConfiguration().Init();
  }
  ~CatalogueFixture() override {
    // These objects are global and outlive the fixture, so they are released for the next test.
    TContext<IProductsReaderRegistry>::SetInstance(nullptr);
    MainApp.SetContainer(nullptr);
    Variables::FreeGlobalXmls();
  }

  // Wraps the products in the root elements and replaces any earlier document.
  static void SetMasterdata(const QByteArray& products) {
    Variables::xmlMasterdata =
        TXmlDocument::FromBytes("<masterdata><products>" + products + "</products></masterdata>");
  }
  static void SetSpecifications(const QByteArray& products) {
    Variables::xmlSpecifications =
        TXmlDocument::FromBytes("<specifications><products>" + products + "</products></specifications>");
  }

  TSettings& Settings() { return FContainer->Settings; }
  TAppDataContainer& Container() { return *FContainer; }
  const TProductReaderFactory Readers{"de", "EUR"};

 private:
  struct TContainer : TAppDataContainer {
    TSettings& GetSettings() override { return Settings; }
    TSettings Settings;
  };
  // Created before the constructor's body runs, which already uses its settings.
  const std::shared_ptr<TContainer> FContainer = std::make_shared<TContainer>();
};
