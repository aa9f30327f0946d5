#include "OrderFixture.h"
#include "foundation/core/Context.h"
#include "foundation/tools/IOsTools.h"
#include "ordering/generation/Invoice.h"
#include "ordering/generation/OrderErrors.h"
#include "ordering/generation/OrderFile.h"

#include <QRegularExpression>

namespace {

class OrderFile : public TOrderFixture {
 protected:
  OrderFile() {
    AddBook({{"BOX000001", 1}, {"BOX000002", 2}});
    Price();
  }

  /// Without what differs from one computer or day to the next.
  static QString Written(const TDispatchInfo& dispatch = {"7", "42", false, true}) {
    const QString file = ProgramFolder() + "order.INF";
    OrderGeneration::TOrderFile(Basket(), Settings(), dispatch).Generate({file}, 0);
    QString text = QString::fromUtf8(TXmlDocument::FromFile(file)->ToBytes(TXmlLayout::Compact));
    return text.remove(QRegularExpression(R"(^<\?xml.*?\?>\s*|\s+$)"))
        .replace(QRegularExpression(R"(>\s+<)"), "><")
        .replace(" />", "/>")
        .replace(TContext<IOsTools>::GetInstance()->GetWinVersion(), "OS")
        .replace(TContext<IOsTools>::GetInstance()->GetWinServicepack(), "PACK")
        .replace("<client>" + Settings().GetRelease(), "<client>RELEASE")
        .replace(QRegularExpression(R"(>\d{14}<)"), ">TIME<")
        .replace(QRegularExpression(R"(date="\d\d\.\d\d\.\d{4}")"), "DATE");
  }
};

}  // namespace

TEST_F(OrderFile, TellsAllOfAnOrderThatGoesHome) {
  TCustomer& customer = Basket().GetCustomer();
  customer.SetDeliveryAddress(customer.GetBillingAddress());
  customer.GetDeliveryAddress().SetTitle("Firma");
  customer.GetDeliveryAddress().SetCompany("Licht & Co");
  customer.SetDeliveryAddressActive(true);
  customer.SetPhone("089 1");
  Basket().SetBonusSystem({bsiPointbackAT, "123"});
  Basket().SetPayment(poPayPal);
  TVoucherInfo voucher;
  voucher.Active = true;
  voucher.Code = "SOMMER";
  voucher.Typ = "VAE";
  voucher.Foreignid = "GS-5";
  voucher.Description = "Gutschein";
  Basket().SetVoucher(voucher);
  Basket().SetVoucherValue({"VoucherCodeValid", "", -500, 1900});

  EXPECT_EQ(
      Written(),
      R"(<basket interface="KAV" version="1.1"><info><portal>7</portal><dealer>42</dealer>)"
      R"(<pickpoint>0</pickpoint><dispatch>HOME</dispatch><transfer>ON</transfer><payment>PP</payment>)"
      R"(<currency>EUR</currency><language>de</language><os>OS</os><servicepack>PACK</servicepack>)"
      R"(<client>RELEASE</client><transmitted>TIME</transmitted></info>)"
      R"(<inforesources><inforesource id="Masterdata.xml" de="Artikel" DATE/>)"
      R"(<inforesource id="Specifications.xml" de="Preise" DATE/>)"
      R"(<inforesource id="Pickpoints.xml" de="Abholfilialen" DATE/>)"
      R"(<inforesource id="Resources.xml" de="Gestaltungsvorlagen" DATE/></inforesources>)"
      R"(<customer><title>Frau</title><company/><firstname>Anna</firstname><lastname>Müller</lastname>)"
      R"(<street>Hauptstraße</street><streetnumber>1</streetnumber><zip>80331</zip><city>München</city>)"
      R"(<country>DE</country><email>anna@example.org</email><phone>089 1</phone><mobile/>)"
      R"(<deliveryAddress><title>Firma</title><company>Licht &amp; Co</company><firstname>Anna</firstname>)"
      R"(<lastname>Müller</lastname><street>Hauptstraße</street><streetnumber>1</streetnumber>)"
      R"(<zip>80331</zip><city>München</city><country>DE</country></deliveryAddress></customer>)"
      R"(<bonussystem partnerid="PB" cardid="123"/><sections><section file="ALB_1"/></sections>)"
      R"(<invoicing total="6775">)"
      R"(<item product="ALB" article="ALB000020" foreign="FB-A4-24-MAT" )"
      R"(description="Fotobuch - A4 hoch | Umfang 24 Seiten | Papier matt" )"
      R"(value="3495" vat="1900" quantity="1" file="ALB_1"/>)"
      R"(<item article="BOX000001" product="BOX" foreign="BX-KA" description="Geschenkbox - Naturkarton" )"
      R"(value="695" vat="1900" quantity="1" file="ALB_1"/>)"
      R"(<item article="BOX000002" product="BOX" foreign="BX-LE" )"
      R"(description="Geschenkbox - Leinen in Petrol" value="1295" vat="1900" quantity="2" file="ALB_1"/>)"
      R"(<item article="999998" foreign="999998" description="Versandkosten" )"
      R"(value="495" vat="1900" quantity="1"/>)"
      R"(<item article="999999" foreign="GS-5" description="Gutschein" type="VAE" code="SOMMER" )"
      R"(value="-500" vat="1900" quantity="1"/></invoicing></basket>)");
}

TEST_F(OrderFile, AnOrderForAShopNamesItOnlyWhenItIsSentOnline) {
  Basket().SetDelivery(doShop);
  Basket().SetPickpoint(815);
  Basket().GetCustomer().SetDeliveryAddressActive(true);
  Basket().SetBonusSystem({bsiVelunis, "123"});
  QString text = Written({"7", "42", true, false});
  EXPECT_TRUE(text.contains(
      "<portal>7</portal><dealer>815</dealer><pickpoint>815</pickpoint><dispatch>SHOP</dispatch>"));
  EXPECT_TRUE(text.contains(R"(<item article="999997" foreign="999997" description="Versandgebühr")"));
  for (const char* absent : {"deliveryAddress", "bonussystem", "999998", "999999"})
    EXPECT_FALSE(text.contains(absent)) << absent;

  Basket().SetTransfer(toCD);
  Basket().SetBonusSystem({bsiTamborin, "123"});
  text = Written();
  EXPECT_TRUE(text.contains("<portal>7</portal><dispatch>SHOP</dispatch><transfer>CD</transfer>"));
  EXPECT_TRUE(text.contains(R"(<bonussystem partnerid="TM" cardid="123"/>)"));

  Basket().SetTransferId("WA1");
  Basket().SetBonusSystem({bsiTamborin, ""});
  text = Written();
  EXPECT_TRUE(text.contains("<transfer>WA1</transfer>"));
  EXPECT_FALSE(text.contains("bonussystem"));
}

TEST_F(OrderFile, TheTotalIsWhatTheBasketShowsAndTheSumOfTheLines) {
  for (const TDeliveryOption delivery : {doHome, doShop}) {
    Basket().SetDelivery(delivery);
    Price();
    const TInvoice invoice = InvoiceOf(Basket(), 0, Dispatch());
    int sum = 0;
    for (const TInvoiceLine& line : invoice.Lines) sum += line.Value * line.Quantity;
    EXPECT_EQ(invoice.Total, sum);
    EXPECT_EQ(invoice.Total, BasketPricing::AmountToPay(Basket()));
  }
}

TEST_F(OrderFile, AFileOfThePortalThatIsMissingKeepsNobodyFromOrdering) {
  RemoveFile(ResourcesFolder() + "Pickpoints.xml");
  const QString text = Written();
  EXPECT_TRUE(text.contains("Resources.xml") && !text.contains("Pickpoints.xml"));
}

TEST_F(OrderFile, WhatCannotBeToldOrSavedRaises) {
  const OrderGeneration::TOrderFile file(Basket(), Settings(), Dispatch());
  const QString nowhere = ProgramFolder() + "none/order.INF";
  EXPECT_EQ(Failure([&] { file.Generate({nowhere}, 0); }).value(0),
            "Error while trying to save order-file to \"" + nowhere + '"');

  Basket().GetSplitGroup(0).GetItem(1).SetID("x");
  EXPECT_EQ(Failure([&] { Written(); }),
            (QStringList{"Error while trying to generate order-file for split-group-id 0",
                         "Crossselling split-item-id x could not be converted to integer"}));
  Basket().GetProjectReference(Book).GetItem()->TakeArticles();
  EXPECT_THROW(InvoiceOf(Basket(), 0, Dispatch()), EProjectNoArticlesFound);
}
