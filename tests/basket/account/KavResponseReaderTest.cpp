#include "basket/account/CustomerAccountReaderFactory.h"
#include "basket/account/ICustomerAccount.h"

#include <gtest/gtest.h>

namespace {

QString Success(const QString& data, const QString& status = "200") {
  return "<response><error/><success><requestedResource>r</requestedResource><code>ReleaseFailed</code>"
         "<httpStatusCode>" +
         status + "</httpStatusCode>" + data + "</success></response>";
}

TEST(KavResponseReader, ReadsTheEnvelopeAndFillsInWhatMayBeMissing) {
  const TKavResponseReader reader = TCustomerAccountReaderFactory::CreateResponseReader();
  const TKavResponse created = reader.Parse("unknown", Success("<data>\n</data>", "201"));
  EXPECT_FALSE(created.IsHttpOk());
  EXPECT_FALSE(created.Data);
  EXPECT_EQ(created.GetKavError(), kaeReleaseFailedError);
  EXPECT_EQ(TKavApiErrorHelper::Parse("releasefailed"), kaeUnknown);
  const TKavResponse refused =
      reader.Parse("unknown",
                   "<response><error><requestedResource>r</requestedResource><code>InternalError</code>"
                   "<httpStatusCode>200</httpStatusCode></error></response>");
  EXPECT_FALSE(refused.IsHttpOk()) << "an error is none, whatever status it names";

  const TKavResponse info = reader.Parse(
      "info",
      Success("<data><customer><salutation>DIVERSE</salutation><email>a@b.de</email>"
              "<lastName>Roth</lastName><addresses><other/></addresses><loyaltyPrograms><loyaltyProgram "
              "id='PB' cardId='1'/></loyaltyPrograms></customer></data>"));
  ASSERT_TRUE(info.DataAs<TKavCustomer>());
  EXPECT_FALSE(info.DataAs<TKavCustomerLogin>());
  const TCustomerAccountCallResult result(*info.DataAs<TKavCustomer>());
  EXPECT_EQ(result.GetCustomer()->GetBillingAddress().GetTitle(), "");
  EXPECT_EQ(result.GetCustomer()->GetBillingAddress().GetLastname(), "Roth");
  EXPECT_EQ(result.GetCustomerCardId(), "");
}

TEST(KavResponseReader, TakesLettersAsTheyWereReceivedWhateverTheTextDeclares) {
  const TKavResponse info = TCustomerAccountReaderFactory::CreateResponseReader().Parse(
      "info",
      "<?xml version=\"1.0\" encoding=\"ISO-8859-1\"?>\r\n" +
          Success("<data><customer><email>a@b.de</email><lastName>Müller</lastName></customer></data>"));
  ASSERT_TRUE(info.DataAs<TKavCustomer>());
  EXPECT_EQ(info.DataAs<TKavCustomer>()->Lastname, "Müller");
}

TEST(KavResponseReader, TellsWhatIsWrongWithAnAnswer) {
  const TKavResponseReader reader = TCustomerAccountReaderFactory::CreateResponseReader();
  for (const char* content : {"", "{}", "<Response/>"})
    EXPECT_THROW(reader.Parse("info", content), EUnexpectedResponseContent) << content;
  for (const QString& content : {QString("<response/>"), QString("<response><error/></response>"),
                                 Success("", "abc"), Success("<data>text</data>")})
    EXPECT_THROW(reader.Parse("info", content), EInvalidContent) << content.toStdString();
  EXPECT_THROW(reader.Parse("Login", Success("<data><customer/></data>")), EInvalidConfiguration);
}

}  // namespace
