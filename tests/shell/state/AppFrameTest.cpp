/*
 * Checks how the program's shared state comes up, fails, recovers and goes away. Tests either call
 * single start steps with their own service slots or give the whole list to a TAppConfiguration,
 * which runs it in Init. Both work on a fresh copy of the sample portal, so a test may damage or
 * remove files there. The container in MainApp, the contexts and the documents in Variables are
 * shared by the whole process, which is why the fixture and some tests reset them.
 */
#include "catalogue/model/DefProduct.h"
#include "catalogue/model/SpecProduct.h"
#include "catalogue/readers/ReferenceDataReaders.h"
#include "foundation/core/PlatformTools.h"
#include "foundation/net/PelkoManager.h"
#include "foundation/tools/StringServices.h"
#include "platform/files/Folders.h"
#include "platform/text/Numbers.h"
#include "shell/state/AppDataContainer.h"
#include "shell/state/FoundationSteps.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"
#include "support/ProgramFolderFixture.h"

namespace {

/// The program folder of the invented shop, before the program has read anything of it.
class AppFrame : public TProgramFolderFixture {
 protected:
  AppFrame() {
    CopyFolder("portal", ResourcesFolder());
    // MainApp outlives a single test, so both the record and its container start fresh here.
    MainApp = TApplicationRecord();
    MainApp.SetContainer(std::make_shared<TAppDataContainer>());
  }
  ~AppFrame() override {
    TDefaultPelkoManager::SetInstance(nullptr);
    MainApp.SetContainer(nullptr);
  }

  TSettings& Settings() { return MainApp.GetContainer()->GetSettings(); }
  // The counting step stands last, so Runs grows only when all steps before it have succeeded. It
  // captures the fixture, which must therefore outlive a configuration made from this list.
  std::vector<TStartStep> Steps() {
    return {{"broker", FoundationSteps::SettingsBroker}, {"settings", FoundationSteps::Settings},
            {"data", FoundationSteps::ReferenceData},    {"services", FoundationSteps::Services},
            {"catalogue", FoundationSteps::Catalogue},   {"count", [this](TServiceSlots&) { ++Runs; }}};
  }
  int Runs = 0;
};

TEST_F(AppFrame, KeepsTheSettingsAndSavesEachChange) {
  TServiceSlots services;
  FoundationSteps::SettingsBroker(services);
  // The broker is registered but its file is gone, so the first access fails. The failure must not
  // be remembered: once the file is back, the same call succeeds.
  RemoveFile(ResourcesFolder() + "Settings.xml");
  EXPECT_THROW(Settings(), EFileNotExists) << "and the next call tries again";
  WriteResource("Settings.xml", ReadFile("portal/Settings.xml"));
  TSettings& settings = Settings();
  EXPECT_EQ(&settings, &Settings());
  settings.SetPoolPath("/bilder/");
  // A change lands in UserSettings.xml, while Settings.xml is what the first access needed.
  EXPECT_TRUE(ReadResource("UserSettings.xml").contains("/bilder/"));
  EXPECT_EQ(Log.Count("TAppDataContainer.SettingsChanged: Called SettingsChanged"), 1);

  // Settings taken over as a whole must be saved too, and must go into the existing object, as the
  // unchanged address below shows.
  TSettings changed;
  changed.SetProjectsPath("/projekte/");
  MainApp.GetContainer()->SetSettings(changed);
  EXPECT_TRUE(ReadResource("UserSettings.xml").contains("/projekte/"));
  EXPECT_EQ(&settings, &Settings()) << "listeners stay attached";
}

TEST_F(AppFrame, HandsOutCountriesAndWhatTheStartHasRead) {
  IAppDataContainer& data = *MainApp.GetContainer();
  // Before the start, missing master data are a null pointer, whereas basket and countries throw.
  EXPECT_EQ(data.GetMasterdata(), nullptr);
  EXPECT_THROW(data.GetBasket(), EInitializationMissing);
  EXPECT_THROW(data.GetCountries(), EInitializationMissing);
  TContext<IReferenceDataReaderFactory>::SetInstance(std::make_shared<TReferenceDataXMLFactory>("de"));
  // The countries are made on demand through the factory in the context. The failed call above
  // does not block this one, and a second call returns the same object.
  const auto countries = data.GetCountries();
  EXPECT_TRUE(countries->HasCountry("DE"));
  EXPECT_EQ(data.GetCountries(), countries);
  TContext<IReferenceDataReaderFactory>::SetInstance(nullptr);
}

TEST_F(AppFrame, ConfiguresItselfOnceAndClearsItsServices) {
  WriteResource("Masterdata.xml", ReadFile("tests/catalogue/readers/Masterdata.xml"));
  WriteResource("Specifications.xml", ReadFile("tests/catalogue/readers/Specifications.xml"));
  {
    // The inner block ends the life of the configuration, so that the checks after it see what its
    // destruction leaves behind.
    TAppConfiguration configuration(Steps());
    configuration.ReadUpdatableFiles();
    configuration.Init();
    EXPECT_EQ(Runs, 1);
    EXPECT_EQ(MainApp.GetContainer()->GetMasterdata()->Get(StrToProductGroup("ALB"))->GetModule(), "BOOK");
    EXPECT_GT(MainApp.GetContainer()->GetSpecification()->Count(), 0);
    EXPECT_EQ(Settings().GetProjectsPath(), ProgramFolder() + "Projects/");
    EXPECT_TRUE(FolderExists(Settings().GetProjectsPath()));
    EXPECT_TRUE(TContext<ITranslations>::GetInitialized());

    configuration.DelayedInit();
    EXPECT_EQ(Log.Count("Initialization of Pelko-Manager failed"), 0);
    // A GUID without braces has 32 digits and 4 hyphens, which makes 36 characters.
    EXPECT_EQ(ReadResource("guid.txt").size(), 36);

    // A readable file without products and a missing file are different failures: the first gives
    // EReadException, the second EInitializationFailed.
    WriteResource("Masterdata.xml", "<masterdata><products/></masterdata>");
    EXPECT_THROW(configuration.ReadUpdatableFiles(), EReadException);
    RemoveFile(ResourcesFolder() + "Masterdata.xml");
    EXPECT_THROW(configuration.ReadUpdatableFiles(), EInitializationFailed);
    // A missing Connections.xml does not stop the program: DelayedInit returns normally and leaves
    // one line in the log.
    RemoveFile(ResourcesFolder() + "Connections.xml");
    configuration.DelayedInit();
    EXPECT_EQ(Log.Count("Initialization of Pelko-Manager failed"), 1);
  }
  // The translations went with the configuration, but the platform tools stay registered.
  EXPECT_THROW(TContext<ITranslations>::GetInstance(), EInitializationMissing);
  EXPECT_TRUE(TContext<IPlatformTools>::GetInitialized());
}

TEST_F(AppFrame, LeavesAMissingProjectsFolderToTheUser) {
  TServiceSlots services;
  FoundationSteps::SettingsBroker(services);
  // The folder is set before the Settings step runs. That step must keep the path as it is, and
  // not put the default Projects folder in its place.
  Settings().SetProjectsPath("/media/stick/Projekte/");
  FoundationSteps::Settings(services);
  EXPECT_EQ(Settings().GetProjectsPath(), "/media/stick/Projekte/");
}

TEST_F(AppFrame, ShowsNumbersAsThePortalSays) {
  WriteResource("Settings.xml", ReadFile(ResourcesFolder() + "Settings.xml")
                                    .replace("decimalseparator=\",\"", "decimalseparator=\".\""));
  TServiceSlots services;
  FoundationSteps::SettingsBroker(services);
  FoundationSteps::Settings(services);
  // 1536 / 1024 = 1.5, shown with two decimals and the point that the changed Settings.xml asks
  // for.
  EXPECT_EQ(TStringTools().FormatFileSize(1536), "1.50 KB");
  // The separator holds beyond this test, so the comma is put back for those that follow.
  SetUserDecimalSeparator(u',');
}

TEST_F(AppFrame, BeginsAnewAfterAFailedStep) {
  bool fails = true;
  auto steps = Steps();
  // The flag is captured by reference, so clearing it below lets the same step succeed in the
  // second Init.
  steps.push_back({"last", [&](TServiceSlots&) {
                     if (fails) Raise(EReadException("No", TSource("Last.xml")));
                   }});
  TAppConfiguration configuration(steps);
  try {
    configuration.Init();
    ADD_FAILURE() << "a failure was lost";
  } catch (const EInitializationFailed& error) {
    // The file name in the message comes from the source of the exception that the step raised,
    // which is kept as the inner one.
    EXPECT_EQ(error.Message(), "Initialization failed in Last.xml");
    EXPECT_TRUE(error.InnerException());
  }
  fails = false;
  configuration.Init();
  // The first Init passed the counting step before it failed, and the second began again from the
  // first step: 1 + 1 = 2.
  EXPECT_EQ(Runs, 2);
}

TEST_F(AppFrame, SharesWholeDocuments) {
  RemoveFile(ResourcesFolder() + "Photowall.xml");
  Variables::SetSettings();
  EXPECT_TRUE(Variables::xmlMasterdata && Variables::xmlSpecifications && Variables::xmlDefaults &&
              Variables::xmlResources && Variables::xmlPortal);
  // A missing file leaves a null pointer, but the torn file below leaves a document whose root is
  // empty, together with a line in the log. Code that uses these documents has to expect both.
  EXPECT_FALSE(Variables::xmlPhotowall);
  const auto portal = Variables::xmlPortal;
  WriteResource("Resources.xml", "<torn");
  Variables::SetSettings();
  EXPECT_FALSE(Variables::xmlResources->Root());
  EXPECT_EQ(Log.Count("Resources.xml cannot be read"), 1);
  // Each SetSettings puts new documents in place, even for a file that has not changed.
  EXPECT_NE(Variables::xmlPortal, portal);
  Variables::FreeGlobalXmls();
  EXPECT_FALSE(Variables::xmlPortal);
}

TEST_F(AppFrame, KnowsTheOpenProjectAndTheChoice) {
  Variables::Project.SetName("ALB_1");
  // Setting the same name again writes nothing to the log, hence the count of 1 below.
  Variables::Project.SetName("ALB_1");
  Variables::Project.SetPatch("/p/");
  EXPECT_EQ(Log.Count("Variables.TProject.SetName: OldName:|NewName:ALB_1"), 1);
  Variables::ClearProject();
  EXPECT_EQ(Log.Count("Variables.TProject.Set"), 4);

  Variables::Select.Product = "ALB";
  Variables::Select.Template = "T1";
  Variables::Select.Additives.Values = "MAT;";
  Variables::DefaultSelect();
  EXPECT_EQ(Variables::Select.Product, "");
  // DefaultSelect clears the product but keeps template and additives: "T1" and "MAT;" join to
  // "T1MAT;".
  EXPECT_EQ(Variables::Select.Template + Variables::Select.Additives.Values, "T1MAT;");
  EXPECT_EQ(Variables::SetDelimiter("a/b/c"), "a\\b\\c");
}

}  // namespace
