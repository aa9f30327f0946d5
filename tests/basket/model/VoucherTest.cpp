#include "basket/model/VoucherParser.h"
#include "foundation/config/CryptingTools.h"
#include "foundation/core/Exceptions.h"

namespace {

const QString Valid =
    "<?xml encoding=\"UTF-8\"?><voucher result=\"VALID\" active=\"1\" code=\"XY\" type=\"PCT\" "
    "value=\"1000\" basketminvalue=\"500\" basketminpositions=\"2\" basketposition=\"0\" "
    "resellerid=\"R\" shippingcharges=\"0\" handlingcharges=\"1\" description=\"Für Sie\">"
    "<product id=\"ALB\"><article id=\"ALB000001\"/></product><product id=\"CAL\"/></voucher>";

QString Scrambled(const QString& answer) { return TCryptingTools().GetEncrypt(answer); }

}  // namespace

TEST(Voucher, IsReadFromTheAnswerOfTheService) {
  TVoucherParser parser;
  const TVoucherInfo info = parser.GetInfo(Scrambled(Valid));
  EXPECT_EQ(info.Encrypted, Scrambled(Valid));
  EXPECT_TRUE(info.Active && info.HandlingCharges && !info.ShippingCharges);
  EXPECT_EQ(info.Code + info.Typ + info.Resellerid + info.Description, "XYPCTRFür Sie");
  EXPECT_EQ(info.Value + info.BasketMinValue + info.BasketMinPositions, 1502);
  EXPECT_TRUE(info.IsArticleAllocated(prgPhotobook, "ALB000001"));
  EXPECT_FALSE(info.IsArticleAllocated(prgPhotobook, "ALB000002"));
  EXPECT_TRUE(info.IsArticleAllocated(prgCalendar, "CAL000009"));
  EXPECT_TRUE(TVoucherInfo().IsArticleAllocated(prgCard, "CRD000001"));

  EXPECT_EQ(parser.GetInfo("").Reply, "INVALID");
  const TVoucherInfo used = parser.GetInfo(Scrambled("<voucher result=\"USED\"/>"));
  EXPECT_EQ(used.Reply, "USED");
  EXPECT_TRUE(used.Encrypted.isEmpty() && !used.Active);
  for (const QString& answer : {Scrambled("<voucher"), Scrambled("<voucher/>"), QString("no code"),
                                Scrambled(QString(Valid).replace("value=\"1000\"", "value=\"much\"")),
                                Scrambled(QString(Valid).replace("id=\"ALB\"", "id=\"alb\""))})
    EXPECT_THROW(parser.GetInfo(answer), EReadException) << answer.toStdString();
}

TEST(Voucher, TakesOffAnAmountOrAPart) {
  const struct {
    const char* Typ;
    int Value, Total, Off;
  } cases[] = {{"VAE", 1500, 1000, 1000}, {"VAE", 1500, 2000, 1500}, {"PCT", 1000, 5000, 500},
               {"PCT", 250, 1000, 25},    {"PCT", 250, 1050, 26},    {"PCT", 250, 100, 2},
               {"PCT", 250, 300, 8},      {"", 250, 300, 0}};
  for (const auto& [typ, value, total, off] : cases) {
    TVoucherInfo info;
    info.Typ = typ;
    info.Value = value;
    EXPECT_EQ(info.CalcValue(total), off) << typ << ' ' << total;
  }
}

TEST(Voucher, IsExplainedToTheCustomer) {
  const struct {
    const char *Reply, *Pickpointid, *End;
  } cases[] = {{"EXPIRED", "", "ist bereits abgelaufen!"},
               {"?", "", "konnte nicht aktiviert werden"},
               {"VALID", "", "wurde erfolgreich aktiviert!"},
               {"VALID", "7", "nicht mehr eingelöst werden."}};
  for (const auto& [reply, pickpoint, end] : cases) {
    TVoucherInfo info;
    info.Reply = reply;
    info.Pickpointid = pickpoint;
    const QString message = TVoucherParser().GetMessage(info);
    EXPECT_TRUE(message.startsWith("Der eingegebene Gutscheincode\r") && message.endsWith(end)) << reply;
  }
}
