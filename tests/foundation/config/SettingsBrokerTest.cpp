#include "foundation/config/SettingsBroker.h"
#include "foundation/core/Exceptions.h"
#include "support/ProgramFolderFixture.h"

#include <QFileInfo>

namespace {

const QByteArray Global = R"(<settings>
  <urls weburl="https://www.shop.invalid" dburl="https://db.shop.invalid" resourcesurl="https://res.shop.invalid"/>
  <portal id="470" release="1.0" releasedate="01.03.2024" company="Bildhaus" title="Fotowelt" decimalseparator=","/>
  <vat standard="1900" reduced="700"/>
  <currency id="EUR" symbol="€"/>
  <bonussystem partnerid="PB" cardid="" de="Punkte sammeln"/>
  <customer phoneseparator="/" geoblocking="1"/>
  <pickpoints allowhiddenpickpointsearch="true"/>
  <calendardefaults countrycode="DE" regioncode="BY"/>
  <imageprogram path="/opt/pictures/magick"/>
</settings>)";

const QByteArray User = R"(<settings>
  <proxy use="2" server="proxy.invalid " port="8080" user="anna" password=""/>
  <pool path="/photos" source="harddrive"/>
  <path projects="/home/anna/Projects"/>
  <language/>
</settings>)";

}  // namespace

class SettingsBroker : public TProgramFolderFixture {
 protected:
  SettingsBroker() {
    WriteResource("Settings.xml", Global);
    WriteResource("UserSettings.xml", User);
  }
  std::unique_ptr<TSettings> Load() {
    auto entity = Broker.GetObject(TEntityClass::Of<TSettings>(), "");
    return std::unique_ptr<TSettings>(&dynamic_cast<TSettings&>(*entity.release()));
  }
  TSettingsBroker Broker{ResourcesFolder() + "Settings.xml", ResourcesFolder() + "UserSettings.xml"};
};

TEST_F(SettingsBroker, JoinsBothFiles) {
  const auto settings = Load();
  EXPECT_EQ(settings->GetPortalId(), "470");
  EXPECT_EQ(settings->GetVatReduced(), 700);
  EXPECT_EQ(settings->GetCurrencySymbol(), "€");
  EXPECT_EQ(settings->GetBonusDescription(), "Punkte sammeln");
  EXPECT_EQ(settings->GetPhoneSeparator(), '/');
  EXPECT_FALSE(settings->GetShowCustomerAreaCodeField());
  EXPECT_TRUE(settings->GetGeoblocking() && settings->GetAllowHiddenPickpointSearch());
  EXPECT_EQ(settings->GetCalendarRegionCode(), "BY");
  EXPECT_EQ(settings->GetImageProgram(), "/opt/pictures/magick");
  EXPECT_EQ(settings->GetPrgDirectory(), ProgramFolder());

  EXPECT_EQ(settings->GetLanguageId(), "de");
  EXPECT_EQ(settings->GetProjectsPath(), "/home/anna/Projects/");
  EXPECT_TRUE(settings->GetPoolImageAutoRotate());
  EXPECT_EQ(settings->GetPoolImageSource(), pisHardDrive);
  EXPECT_EQ(settings->GetProxySettings().GetProxy(), TProxyInfoRec({"proxy.invalid", 8080, "anna", ""}));
  EXPECT_FALSE(settings->GetChanged());
}

TEST_F(SettingsBroker, KeepsTheUsersPart) {
  auto settings = Load();
  settings->SetPoolPath("/Fotos & mehr/");
  settings->SetProjectsPath("");
  settings->SetAwayProjectsPath("/media/Stick & Co/");
  settings->GetProxySettings().SetPassword("geheim");
  settings->GetProxySettings().SetMode(pmNone);
  Broker.SaveObject(*settings, "");
  EXPECT_FALSE(settings->GetChanged());
  EXPECT_FALSE(ReadResource("UserSettings.xml").contains("geheim"));
  for (const char* file : {"UserSettings.xml", "Backup/UserSettings.xml"})
    EXPECT_EQ(QFileInfo(ResourcesFolder() + file).permissions() & 0x0077, 0) << "for nobody else to read";

  const auto again = Load();
  EXPECT_EQ(again->GetPoolPath(), "/Fotos & mehr/");
  EXPECT_EQ(again->GetProjectsPath(), "");
  EXPECT_EQ(again->GetAwayProjectsPath(), "/media/Stick & Co/");
  EXPECT_EQ(again->GetProxySettings().GetServer(), "");
  EXPECT_EQ(again->GetProxySettings().GetManualProxy(),
            TProxyInfoRec({"proxy.invalid", 8080, "anna", "geheim"}));
}

TEST_F(SettingsBroker, ACopyOfTheProgramHasProjectsOfItsOwn) {
  const QByteArray own = (ProgramFolder() + "Projects").toUtf8();
  WriteResource("UserSettings.xml", QByteArray(User).replace("/home/anna/Projects", own));
  const auto settings = Load();
  EXPECT_EQ(settings->GetProjectsPath(), "") << "stored by an earlier version";
  settings->SetProjectsPath(ProgramFolder() + "Projects/");
  Broker.SaveObject(*settings, "");
  EXPECT_FALSE(ReadResource("UserSettings.xml").contains(own));
}

TEST_F(SettingsBroker, StartsWithoutAUsableFileOfTheUser) {
  Load();
  for (const QByteArray& damaged :
       {QByteArray("<settings><proxy us"), QByteArray(), QByteArray("<settings/>")}) {
    WriteResource("UserSettings.xml", damaged);
    EXPECT_EQ(Load()->GetPoolPath(), "/photos") << "from the copy";
    EXPECT_EQ(ReadResource("UserSettings.xml"), User);
    EXPECT_EQ(ReadResource("UserSettings.xml.damaged"), damaged);
  }
  QFile::remove(ResourcesFolder() + "UserSettings.xml");
  EXPECT_EQ(Load()->GetPoolPath(), "/photos");

  QFile::remove(ResourcesFolder() + "UserSettings.xml");
  QFile::remove(ResourcesFolder() + "Backup/UserSettings.xml");
  const auto defaults = Load();
  EXPECT_EQ(defaults->GetLanguageId(), "de");
  EXPECT_EQ(defaults->GetProxySettings().GetMode(), pmNone);
  EXPECT_EQ(defaults->GetPortalId(), "470");
  EXPECT_EQ(Log.Count("The program goes on with the default settings"), 1);
}

TEST_F(SettingsBroker, TakesAnUnknownProxyModeForNone) {
  WriteResource("UserSettings.xml", QByteArray(User).replace("use=\"2\"", "use=\"7\""));
  EXPECT_EQ(Load()->GetProxySettings().GetMode(), pmNone);
  EXPECT_EQ(Log.Count("Wrong proxy-mode \"7\" in node proxy"), 1);
}

TEST_F(SettingsBroker, SaysWhatIsWrongWithThePortalsFile) {
  const struct {
    const char *From, *To, *Message, *Source;
  } cases[] = {
      {"<vat standard=\"1900\" reduced=\"700\"/>", "", "Node is not assigned", "vat"},
      {"reduced=\"700\"", "", "Error \"Attribute does not exists\" while loading file", "Settings.xml"},
      {"company=\"Bildhaus\"", "company=\"\"", "Error \"Attribute is empty\" while loading file",
       "Settings.xml"},
      {" de=\"Punkte sammeln\"", "",
       "PartnerId and description must be filled or none of these attributes for node bonussystem",
       "Settings.xml"},
      {"</settings>", "", "parsing XML in File Settings.xml", "Settings.xml"},
  };
  for (const auto& [from, to, message, source] : cases) {
    WriteResource("Settings.xml", QByteArray(Global).replace(from, to));
    try {
      Load();
      ADD_FAILURE() << message;
    } catch (const EReadException& error) {
      EXPECT_TRUE(error.Message().contains(message)) << error.what();
      EXPECT_TRUE(error.Source().endsWith(source)) << error.Source().toStdString();
    }
  }
  QFile::remove(ResourcesFolder() + "Settings.xml");
  EXPECT_THROW(Load(), EFileNotExists);
}
