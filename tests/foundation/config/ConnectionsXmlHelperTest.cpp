/*
 * Writes a Connections.xml for each case and checks what TConnectionsXmlHelper reads from it.
 * Write scrambles the marked parts of the text with TCryptingTools, and the helper has to return
 * them in plain text. The tests tell apart an empty value, an absent attribute, an absent node and
 * an absent file, since these lead to different answers or exceptions.
 */
#include "foundation/config/ConnectionsXmlHelper.h"
#include "foundation/config/CryptingTools.h"
#include "support/ProgramFolderFixture.h"

class ConnectionsXmlHelper : public TProgramFolderFixture {
 protected:
  /// What stands between "{" and "}" is stored scrambled.
  static void Write(QString content) {
    // Each pass turns one pair of braces into scrambled text, until no "{" is left. For "{1}" at
    // position 5, end is 7, one character is taken and three are replaced. Every "{" needs a "}"
    // after it.
    for (qsizetype start; (start = content.indexOf('{')) >= 0;) {
      const qsizetype end = content.indexOf('}', start);
      const QString plain = content.mid(start + 1, end - start - 1);
      content.replace(start, end - start + 1, TCryptingTools().GetEncrypt(plain));
    }
    WriteResource("Connections.xml", content.toUtf8());
  }
  // Serves a whole test while Write changes the file under it, so its answers must follow the file
  // as it now stands.
  const TConnectionsXmlHelper Helper;
};

TEST_F(ConnectionsXmlHelper, GivesAddressesInPlainText) {
  Write(R"(<connections><Uploads><upload url="{https://up.invalid}"/></Uploads>
    <newsletters><newsletter url="{https://news.invalid}" mode="REST"/></newsletters>
    <terms url="{https://terms.invalid}"/><privacystatement url="{https://privacy.invalid}"/><deliverytimes/>
    <traces><trace url="{https://trace.invalid}" value="{order=1}"/></traces></connections>)");
  EXPECT_EQ(Helper.GetUploadUrl(), "https://up.invalid");
  EXPECT_EQ(Helper.GetNewsletterConfig().URL, "https://news.invalid");
  EXPECT_EQ(Helper.GetNewsletterConfig().Mode, nlmREST);
  EXPECT_EQ(Helper.GetTermsUrl(), "https://terms.invalid");
  EXPECT_EQ(Helper.GetPrivacyStatementUrl(), "https://privacy.invalid");
  EXPECT_EQ(Helper.GetDeliveryTimesUrl(), "") << "without an address";
  EXPECT_TRUE(Helper.HasValidTrackUrl());
  EXPECT_EQ(Helper.GetTrackUrlWithParameters().QueryParameters, "order=1");

  // An empty address still counts as valid for tracking; just a missing attribute does not. The
  // mode is compared with its case, so "rest" falls back to nlmURL.
  Write(R"(<c><traces><trace url=""/></traces><newsletters><newsletter mode="rest"/></newsletters></c>)");
  EXPECT_TRUE(Helper.HasValidTrackUrl());
  EXPECT_EQ(Helper.GetTrackUrlWithParameters().TrackingUrl, "");
  EXPECT_EQ(Helper.GetNewsletterConfig().Mode, nlmURL);
}

TEST_F(ConnectionsXmlHelper, RaisesWhatItDoesNotFind) {
  Write("<connections><traces><trace/></traces></connections>");
  EXPECT_FALSE(Helper.HasValidTrackUrl());
  EXPECT_THROW(Helper.GetTrackUrlWithParameters(), EXmlAttributeNotFound);
  EXPECT_THROW(Helper.GetUploadUrl(), EXmlNodeNotAssigned);
  EXPECT_THROW(Helper.GetTermsUrl(), EXmlNodeNotAssigned);
  // An absent node raises EReadException here, unlike for the other addresses, while a node
  // without an address gave "".
  EXPECT_THROW(Helper.GetDeliveryTimesUrl(), EReadException);
  QFile::remove(ResourcesFolder() + "Connections.xml");
  EXPECT_THROW(Helper.GetDeliveryTimesUrl(), EFileNotExists);
  // GetApiConfig turns the missing file into an EReadException, where GetDeliveryTimesUrl lets
  // EFileNotExists through.
  EXPECT_THROW(Helper.GetApiConfig("PELKO"), EReadException);
}

TEST_F(ConnectionsXmlHelper, ReadsTheEntryOfAService) {
  Write(R"(<c><apiconfigs><apiconfig id="EMPTY"/>
    <apiconfig id="Pelko"><item key="url" value="{https://events.invalid}"/><item key="enabled" value="{false}"/></apiconfig>
    <apiconfig id="PELKO"/>
    <apiconfig id="NOKEY"><item value="{1}"/></apiconfig><apiconfig id="NOVALUE"><item key="url"/></apiconfig>
    <apiconfig id="TWICE"><item key="url" value=""/><item key="url" value=""/></apiconfig>
    <apiconfig id="PLAIN"><item key="url" value="https"/></apiconfig></apiconfigs></c>)");
  // "Pelko" stands before the empty "PELKO" and wins, so ids are found regardless of case. The
  // keys inside an entry do keep their case.
  const auto config = Helper.GetApiConfig("PELKO");
  EXPECT_EQ(config->ItemCount(), 2) << "the first one counts, whatever its case";
  EXPECT_EQ(config->GetItem("url"), "https://events.invalid");
  EXPECT_THROW(config->GetItem("URL"), EKeyNotFoundException);
  // An entry without items is a valid, empty configuration.
  EXPECT_EQ(Helper.GetApiConfig("EMPTY")->ItemCount(), 0);

  // Every fault arrives as EReadException. A doubled key or a value that was not scrambled is
  // wrapped, and the message names the type of the first exception.
  const std::pair<const char*, const char*> faults[] = {
      {"NOKEY", "Attribute \"key\" is missing in config-item-node"},
      {"NOVALUE", "Attribute \"value\" is missing in config-item-node"},
      {"TWICE",
       "Exception of type EKeyDuplicatedException occured while trying to read api-config for \"TWICE\""},
      {"PLAIN", "Exception of type ECryptingException occured while trying to read api-config for \"PLAIN\""},
      {"OTHER", "Node \"apiconfig\" with attribute id \"OTHER\" missing"}};
  for (const auto& [id, message] : faults) {
    try {
      Helper.GetApiConfig(id);
      ADD_FAILURE() << id;
    } catch (const EReadException& error) {
      // Compared from the start, because more text may follow.
      EXPECT_TRUE(error.Message().startsWith(message)) << error.what();
    }
  }
}
