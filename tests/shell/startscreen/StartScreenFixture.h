/*
 * Builds the start screen of the sample portal inside a temporary program folder and takes it down
 * again. The constructor first points the program at that folder, then reads settings, master data
 * and specifications, and only then fills the screen from the portal. Since these are shared by
 * the whole program, the destructor resets the reader registry, the XML documents and the folder.
 */
#pragma once

#include "catalogue/readers/ProductConfiguration.h"
#include "catalogue/readers/ProductReaderFactory.h"
#include "catalogue/readers/ReferenceDataReaders.h"
#include "catalogue/ui/ProductSelector.h"
#include "foundation/app/Variables.h"
#include "foundation/core/Context.h"
#include "platform/files/Paths.h"
#include "platform/ui/Panel.h"
#include "shell/startscreen/ArticlePanel.h"
#include "shell/startscreen/PortalLayout.h"
#include "shell/startscreen/ProductStart.h"
#include "support/ProgramParts.h"
#include "support/RecordingLogger.h"

#include <QTemporaryDir>

/// The sample shop's start screen in a window of its own.
class TStartScreenFixture : public testing::Test {
 protected:
  TStartScreenFixture() : OldFolder(ProgramFolder()) {
    // The portal is linked and not copied, so the tests must be run from the directory that
    // contains it, and a write below Resources would reach the original.
    QFile::link(QDir::current().filePath("portal"), Folder.path() + "/Resources");
    SetProgramFolder(Folder.path());
    Parts.Settings().SetCurrencyId("EUR");
    Parts.Settings().SetCurrencySymbol("€");
    Variables::SetSettings();
    TContext<IProductsReaderRegistry>::SetInstance(std::make_shared<TBaseProductReaderFactory>("de", "EUR"));
    TProductConfiguration().Init();
    const TProductReaderFactory readers("de", "EUR");
    MainApp.GetContainer()->SetMasterdata(readers.CreateMasterdataReader("portal/Masterdata.xml")->Read());
    MainApp.GetContainer()->SetSpecification(
        readers.CreateSpecificationReader("portal/Specifications.xml")->Read());

    Window.setObjectName("frmMain");
    Window.resize(1022, 580);
    // Registers four empty actions, from actGetProductsSelectorLeft to actGetCausesSelectorRight,
    // before the portal is set on the screen.
    for (const char* side : {"Left", "Right"})
      for (const char* row : {"actGetProductsSelector", "actGetCausesSelector"})
        Screen.AddAction(QString(row) + side, [] {});
    SetPortal(Screen);
    Screen.Find<QWidget>("DEFAULTSITE")->hide();
  }
  ~TStartScreenFixture() override {
    TContext<IProductsReaderRegistry>::SetInstance(nullptr);
    Variables::FreeGlobalXmls();
    SetProgramFolder(OldFolder);
  }

  const QString OldFolder;
  QTemporaryDir Folder;
  TProgramParts Parts;
  TRecordingLog Log;
  TPanel Window;
  // Members are built in the order of declaration: the screen needs the window, and the article
  // panel below needs both the screen and ProductStart.
  TStartScreen Screen{Window};
  TProductStart ProductStart;
  TArticlePanel Articles{Screen, ProductStart};
};
