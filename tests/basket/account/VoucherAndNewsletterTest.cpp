#include "AccountFixture.h"
#include "basket/account/Newsletter.h"
#include "basket/account/VoucherChecker.h"
#include "basket/model/VoucherParser.h"
#include "foundation/config/CryptingTools.h"
#include "sampleshop/NewsletterService.h"
#include "support/HttpServer.h"

namespace {

class VoucherAndNewsletter : public TAccountFixture {
 protected:
  QString Ask(const QString& address, const QString& code) const {
    return TVoucherChecker(Transfer).GetVoucher(
        {code, "80331", "Al", "Müller", "Hauptstraße 1", "a+b@example.org", "470", address, "de"});
  }

  const std::shared_ptr<THTTPTransfer> Transfer = std::make_shared<THTTPTransfer>(Settings);
};

TEST_F(VoucherAndNewsletter, TheShopKnowsItsCodes) {
  const TTestShop shop;
  const auto info = [&](const QString& code) {
    return TVoucherParser().GetInfo(Ask(shop->Address("/daten"), code));
  };
  for (const auto& [code, reply] : {std::pair("BENUTZT", "USED"),
                                    {"BALD", "NOTACTIVE"},
                                    {"VORBEI", "EXPIRED"},
                                    {"BUCH10&code=x", "NOTFOUND"},
                                    {" willkommen ", "VALID"}})
    EXPECT_EQ(info(code).Reply, reply) << code;
  EXPECT_EQ(info("WILLKOMMEN").CalcValue(2000), 500);
  EXPECT_EQ(info("WILLKOMMEN").BasketMinValue, 2000);
  EXPECT_EQ(info("ALLES15").CalcValue(2000), 300);
  EXPECT_TRUE(info("ALLES15").ShippingCharges);
  EXPECT_EQ(info("FILIALE").Pickpointid, "1");
  EXPECT_TRUE(info("BUCH10").IsArticleAllocated(TProductGroupHelper::Parse("ALB"), "ALB000020"));
  EXPECT_TRUE(info("BUCH10").IsArticleAllocated(TProductGroupHelper::Parse("DPB"), "DPB000002"));
  EXPECT_FALSE(info("BUCH10").IsArticleAllocated(TProductGroupHelper::Parse("CAL"), "CAL000001"));
  ExpectNotLogged({"WILLKOMMEN", "BUCH10"});
}

TEST_F(VoucherAndNewsletter, EveryValueOfTheRequestIsEncoded) {
  THttpServer server;
  EXPECT_THROW(Ask(server.Address(""), " XY 12&#ä "), ENetworkTransferException);
  EXPECT_EQ(server.Calls().at(0).Target,
            "/velmoravoucher.php?command=VOUCHER&portal=470&code=XY%2012%26%23%C3%A4&stamp=80331MLLEAL00HAU"
            "&email=a%2Bb%40example.org&language=DE");
  ExpectNotLogged({"XY"});
}

TEST_F(VoucherAndNewsletter, SubscribesInBothModesAndGivesUpQuietly) {
  TTestShop shop;
  TNewsletter newsletter(Transfer);
  EXPECT_FALSE(newsletter.Subscribe(""));
  EXPECT_TRUE(newsletter.Subscribe("a+b&c@example.org"));
  EXPECT_FALSE(newsletter.Subscribe("no address"));
  WriteResource("Connections.xml", "<connections><newsletters><newsletter mode='REST' url='" +
                                       TCryptingTools().GetEncrypt(shop->Address("/newsletter")).toLatin1() +
                                       "'/></newsletters></connections>");
  EXPECT_TRUE(newsletter.Subscribe("d+e@example.org"));
  EXPECT_EQ(shop->Service<TNewsletterService>().Subscribers(),
            QByteArrayList({"a+b&c@example.org", "d+e@example.org"}));
  shop.Stop();
  EXPECT_FALSE(newsletter.Subscribe("f@example.org"));
  EXPECT_EQ(Log.Count("Could not subscribe to newsletter"), 2);
}

}  // namespace
