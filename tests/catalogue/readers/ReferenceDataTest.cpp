#include "catalogue/readers/ReferenceDataReaders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"

namespace {

/// Keeps what is warned of.
class TWarnings : public ILogger {
 public:
  TLogLevel GetLogLevel() const override { return llWarn; }
  void Log(TLogLevel level, const QString&, const QString& message) override {
    if (level == llWarn) Texts.append(message);
  }
  void Fatal(const QString&, const QString&, const std::exception*) override {}
  void Error(const QString&, const QString&, const std::exception*) override {}
  QStringList Texts;
};

class ReferenceData : public testing::Test {
 protected:
  ReferenceData() {
    SetProgramFolder(FFolder.path());
    QDir(FFolder.path()).mkdir("Resources");
    TDefaultLogger::SetInstance(FWarnings);
  }
  ~ReferenceData() override {
    TDefaultLogger::SetInstance(nullptr);
    SetProgramFolder(FOldFolder);
  }
  void Write(const QString& name, const QByteArray& content) {
    WriteFileSafely(ResourcesFolder() + name, content);
  }

  const QString FOldFolder = ProgramFolder();
  const QTemporaryDir FFolder;
  const std::shared_ptr<TWarnings> FWarnings = std::make_shared<TWarnings>();
  const TReferenceDataXMLFactory FFactory{"de"};
};

}  // namespace

TEST_F(ReferenceData, CountriesAreReadInTheirOrder) {
  Write("countries.xml", R"(<countries>
    <country id="DE" de="Deutschland" code="+49" zip="5" enabled="1"/>
    <country id="XX" de="Nirgendwo" code="0" zip="1"/>
    <country id="AT" de="Österreich" code="+43" zip="300" enabled="1" alloweddelivery="HOME" invoiceallowed="0"/>
    <country id="CH" de="Schweiz" code="+41" zip="4" enabled="1" alloweddelivery="shop"/></countries>)");
  const auto countries = LoadCountries(FFactory);
  EXPECT_EQ(countries->GetCountriesKeysOrdered(), QList<QString>({"DE", "AT", "CH"}));
  EXPECT_EQ(countries->GetCountryNames(), QStringList({"Deutschland", "Österreich", "Schweiz"}));
  EXPECT_EQ(countries->GetCountry("AT").AllowedDeliveries, TDeliveryOptions{doHome});
  EXPECT_EQ(countries->GetCountry("AT").ZipLength, 44);
  EXPECT_FALSE(countries->GetCountry("AT").InvoiceAllowed);
  EXPECT_EQ(countries->GetCountry("CH").AllowedDeliveries, TDeliveryOptions({doHome, doShop}));
  EXPECT_EQ(FWarnings->Texts,
            QStringList("Unexpected attribute-value \"shop\" when reading allowed deliveries."));
  EXPECT_THROW(countries->GetCountry("XX"), EKeyNotFoundException);
}

TEST_F(ReferenceData, CountriesFailAsAWhole) {
  const QString file = ResourcesFolder() + "Countries.xml";
  EXPECT_THROW(LoadCountries(FFactory), EFileNotExists);
  const struct {
    const char* Content;
    QString Message;
  } cases[] = {
      {"<countries/>", "No countries found"},
      {"<countries><land/></countries>", "Node country expected but land found"},
      {"<countries><country id='DE' code='1' zip='5'/></countries>",
       "Error \"Attribute does not exists\" while reading Countries.xml"},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.Content);
    Write("Countries.xml", each.Content);
    try {
      LoadCountries(FFactory);
      FAIL();
    } catch (const EReadException& error) {
      EXPECT_EQ(error.Message(), each.Message);
      EXPECT_EQ(error.Source(), file);
    }
  }
  Write("Countries.xml", R"(<c><country id="DE" de="a" code="1" zip="5" enabled="1"/>
                               <country id="DE" de="b" code="1" zip="5" enabled="1"/></c>)");
  EXPECT_THROW(LoadCountries(FFactory), EKeyDuplicatedException);
}

TEST_F(ReferenceData, PickPointsFailOneByOne) {
  EXPECT_EQ(LoadPickPoints(FFactory)->GetCount(), 0);
  Write("Pickpoints.xml", R"(<pickpoints created="2024-03-05T10:00:00Z">
    <pickpoint id="7" enabled="1" hidden="1"><name>Laden</name><city>Köln</city><country>DE</country></pickpoint>
    <pickpoint enabled="1"><country>DE</country></pickpoint>
    <pickpoint id="8" enabled="1"><country/></pickpoint>
    <pickpoint id="9" enabled="false"><country>DE</country></pickpoint>
    <other/>
    <pickpoint id="3" enabled="1"><country>AT</country></pickpoint></pickpoints>)");
  const auto points = LoadPickPoints(FFactory);
  EXPECT_EQ(points->GetPickpointsKeys(), QList<int>({7, 3}));
  EXPECT_EQ(points->GetPickPoint(7).Name + points->GetPickPoint(7).City, "LadenKöln");
  EXPECT_TRUE(points->GetPickPoint(7).Hidden);
  EXPECT_EQ(FormatDateTime("dd.mm.yyyy hh:nn", points->GetCreateDate()), "05.03.2024 10:00");
  ASSERT_EQ(FWarnings->Texts.size(), 3);
  EXPECT_TRUE(FWarnings->Texts[0].startsWith(
      "Error of type EXmlAttributeNotFound occured while reading a pickpoint. False will be returned"));
  EXPECT_EQ(FWarnings->Texts[1],
            "Attribute/Node \"country\" is missing or has invalid value \"\" for pickpoint with id 8");
}
