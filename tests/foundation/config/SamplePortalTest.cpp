#include "foundation/config/ConnectionsXmlHelper.h"
#include "foundation/config/CryptingTools.h"
#include "foundation/config/LoggerSetupReader.h"
#include "foundation/config/PredefinedXmlHelper.h"
#include "foundation/config/SettingsBroker.h"
#include "foundation/config/XmlFileChecks.h"
#include "platform/files/Folders.h"
#include "support/ProgramFolderFixture.h"
#include "support/SamplePortal.h"

/// The data files of the invented shop, as they are shipped.
class SamplePortal : public TProgramFolderFixture {
 protected:
  SamplePortal() { CopyFolder("portal", ResourcesFolder()); }
};

TEST_F(SamplePortal, ConfiguresTheProgram) {
  TSettingsBroker broker(ResourcesFolder() + "Settings.xml", ResourcesFolder() + "UserSettings.xml");
  const auto entity = broker.GetObject(TEntityClass::Of<TSettings>(), "");
  const auto& settings = dynamic_cast<const TSettings&>(*entity);
  EXPECT_EQ(settings.GetLanguageId(), "de");
  EXPECT_EQ(settings.GetCurrencyId(), "EUR");
  EXPECT_EQ(settings.GetVatStandard(), 1900);
  EXPECT_EQ(TLoggerSetupReader(ProgramFolder()).Read().ApplicationId, "Velmora");
  EXPECT_EQ(Log.Count("WARN") + Log.Count("ERROR"), 0) << Log.Lines().join('\n').toStdString();
}

TEST_F(SamplePortal, TalksToNobodyReal) {
  EXPECT_EQ(OutsideAddressIn(ResourcesFolder()), "");
  const auto hidden = [](const QString& text) { return TCryptingTools().GetEncrypt(text).toLatin1(); };
  const std::pair<QByteArray, QString> cases[] = {
      {"<c><item key='url' value='" + hidden("https://shop.example/api") + "'/></c>",
       "https://shop.example/api"},
      {"<c><upload url='" + hidden("shop.example/upload") + "'/></c>", "shop.example/upload"},
      {"<c><mail host='" + hidden("mail.shop.example") + "'/></c>", "mail.shop.example"},
      {"<c><urls dburl='http://10.0.0.7/data'/></c>", "http://10.0.0.7/data"},
      {"<c><a file='Portal.xml' url='' host='" + hidden("localhost:8080") + "'/></c>", ""}};
  for (const auto& [content, address] : cases) {
    WriteResource("Another.xml", content);
    EXPECT_EQ(OutsideAddressIn(ResourcesFolder()), address);
  }
}

TEST_F(SamplePortal, OffersColoursAndFonts) {
  const TPredefinedXmlHelper helper;
  EXPECT_FALSE(helper.GetInfoResources("de").empty());
  EXPECT_FALSE(helper.GetFontFiles("Arial").isEmpty());
  EXPECT_TRUE(helper.GetBgColorSchemes().front().IsDefault);
  const auto document = TXmlDocument::FromFile(ResourcesFolder() + "Predefined.xml");
  const TXmlNode colors = document->Root().Child("colors");
  EXPECT_EQ(colors.ChildCount(), 48);
  for (const TXmlNode color : colors) EXPECT_TRUE(TextToColor(color.AttributeOr("value")));
}

TEST_F(SamplePortal, HasOnlySoundFiles) {
  const QStringList files = ListFiles("portal", "*.xml");
  EXPECT_GE(files.size(), 17);
  for (const QString& file : files) EXPECT_EQ(XmlFileChecks::CheckXmlFile(file), QStringList());
  EXPECT_EQ(XmlFileChecks::CheckXmlBasket(), QStringList());
}
