#include "foundation/config/ConnectionsXmlHelper.h"
#include "foundation/config/CryptingTools.h"
#include "foundation/config/LoggerSetupReader.h"
#include "foundation/config/PredefinedXmlHelper.h"
#include "foundation/config/SettingsBroker.h"
#include "foundation/config/XmlFileChecks.h"
#include "platform/files/Folders.h"
#include "support/ProgramFolderFixture.h"

#include <QUrl>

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
  const TConnectionsXmlHelper helper;
  QStringList addresses = {helper.GetUploadUrl(), helper.GetNewsletterConfig().URL, helper.GetTermsUrl(),
                           helper.GetPrivacyStatementUrl(), helper.GetDeliveryTimesUrl()};
  for (const char* id : {"PELKO", "KAVCUSTOMER", "KAVORDER", "DESIGN"})
    addresses << helper.GetApiConfig(id)->GetItem("url");
  for (const QString& address : addresses) {
    const QString host = QUrl(address).host();
    EXPECT_TRUE(host == "127.0.0.1" || host.endsWith(".invalid")) << address.toStdString();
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
