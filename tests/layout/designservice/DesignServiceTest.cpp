/*
 * Drives a design service client against a local server that records requests and gives prepared
 * answers, so both the outgoing request and the handling of the answer can be checked. The fixture
 * builds the client from the server's own configuration, and tests swap the answer for a path
 * before they call. Failures are compared by the class name of the exception, with an empty name
 * standing for success. The JSON readers are then tried directly on literals, and the connection
 * message on a substitute user interface that returns a chosen answer.
 */
#include "layout/designservice/DesignReaders.h"
#include "layout/designservice/DesignService.h"
#include "layout/designservice/DesignServiceMessages.h"
#include "shell/state/NullUiServices.h"
#include "support/NewProjectFixture.h"
#include "support/SmallDesignService.h"

namespace {

// Turns the outcome of a call into a comparable string: empty if it returns, otherwise the class
// name of the exception. Whatever the call returns is dropped, and an exception not derived from
// std::exception passes through.
template <class TCall>
QString RaisedBy(TCall call) {
  try {
    call();
    return {};
  } catch (const std::exception& error) {
    return ExceptionClassName(error);
  }
}

class DesignClient : public testing::Test {
 protected:
  // The ampersand in the region shows whether parameter values are escaped: it has to arrive as
  // %26, or the server would see a further parameter.
  DesignClient() {
    Month.Add("Year", "2031");
    Month.Add("Month", "2");
    Month.Add("Region", "A&B");
  }
  // The order of these members matters: Client is built from Service and Proxy, so both must be
  // declared before it.
  TSmallDesignService Service;
  TProxySettings Proxy;
  TDesignService Client{Service.Config(), Proxy};
  TRenderParameters Month;
};

TEST_F(DesignClient, AsksAsTheServiceExpects) {
  const struct {
    std::function<void()> Call;
    // Target leaves out the common prefix /design/api, which is added in the comparison. An empty
    // Accept means that this header is not checked.
    const char *Target, *Accept;
  } cases[] = {
      {[&] { Client.GetDesignsForProduct("a/b?c"); }, "/products/a%2Fb%3Fc/designs?features=blank", ""},
      {[&] { Client.GetAllDesigns(); }, "/designs?features=blank", ""},
      {[&] { Client.GetDesignById(7); }, "/designs/7", ""},
      {[&] { Client.GetLayerById(8); }, "/layers/8", ""},
      {[&] { Client.GetCalendarHolidayCountries(); }, "/holidays/countries", "application/json,text/html"},
      {[&] { Client.GetTeaserForDesignById(1, ftJpeg); }, "/designs/1/teaser", "image/jpeg,text/html"},
      {[&] { Client.GetRenderedDesignById(1, Month, ftPng); },
       "/designs/1/preview?Year=2031&Month=2&Region=A%26B", "image/png,text/html"},
      {[&] { Client.GetRenderedLayerById(11, Month, ftPng, false); },
       "/layers/11/render?Year=2031&Month=2&Region=A%26B", "image/png,text/html"},
      {[&] { Client.GetRenderedLayerById(11, Month, ftPng, true); },
       "/layers/11/render?Year=2031&Month=2&Region=A%26B&Resolution=Low", "image/png,text/html"}};
  for (const auto& [call, target, accept] : cases) {
    SCOPED_TRACE(target);
    // The outcome is ignored on purpose: only the request counts here, and it has been recorded
    // even if the answer makes the client raise.
    RaisedBy(call);
    const TServedCall served = Service.Server.Calls().back();
    EXPECT_EQ(served.Method + ' ' + served.Target, "GET /design/api" + QByteArray(target));
    EXPECT_EQ(served.Headers["x-api-key"], "key");
    EXPECT_EQ(served.Headers["authorization"], "Basic " + QByteArray("anna:geheim").toBase64());
    if (*accept) {
      EXPECT_EQ(served.Headers["accept"], accept);
    }
  }
}

TEST_F(DesignClient, TakesOnlyAPictureWithItsChecksum) {
  using enum TServerFault;
  // The checksum belongs to the body "picture", so sending it with the body "other" gives a
  // mismatch.
  const QByteArray sum = TSmallDesignService::WithChecksum("picture").Headers[0].second;
  const struct {
    const char* Name;
    TServedAnswer Answer;
    const char* Raised;
    // One request is the rule, also for error statuses. Only a wrong checksum makes the client ask
    // again, and it gives up after five requests in all.
    size_t Calls = 1;
  } cases[] = {{"checksum in capitals", {200, "picture", {{"x-checksum", sum.toUpper()}}}, ""},
               {"wrong checksum", {200, "other", {{"x-checksum", sum}}}, "EInvalidChecksum", 5},
               {"no checksum", {200, "picture"}, "EDesignServiceError"},
               {"201", {201, "picture", {{"x-checksum", sum}}}, "EDesignServiceError"},
               {"204", {204}, "EDesignServiceError"},
               {"404", {404}, "EDesignServiceError"},
               {"406", {406}, "ENotAcceptable"},
               {"429", {429}, "ETooManyRequests"},
               {"500", {500}, "EServerError"},
               {"503", {503}, "EServiceUnavailable"},
               {"cut", {200, "picture", {{"x-checksum", sum}}, Cut}, "ENetworkConnectionFailed"},
               {"no HTTP", {.Fault = Gibberish}, "ENetworkConnectionFailed"},
               {"silence", {.Fault = Silent}, "ENetworkConnectionFailed"}};
  for (const auto& [name, answer, raised, calls] : cases) {
    SCOPED_TRACE(name);
    // The silent server can only end in a timeout, so that case waits 200 instead of 30000.
    Client.GetConnection().SetTimeout(answer.Fault == Silent ? 200 : 30000);
    Service.Serve("/layers/11/render", answer);
    // The count below must start at zero for each case, as the server is shared by the whole
    // table.
    Service.Server.ForgetCalls();
    // The inner comparison is reached only if the call returns. In the failing cases the exception
    // skips it and the class name alone decides.
    EXPECT_EQ(RaisedBy([&] { EXPECT_EQ(Client.GetRenderedLayerById(11, Month, ftPng, true), "picture"); }),
              raised);
    // After a fault in the connection itself the number of requests is left open.
    if (answer.Fault == None) {
      EXPECT_EQ(Service.Server.Calls().size(), calls);
    }
  }
}

TEST_F(DesignClient, OneFaultFailsTheWholeList) {
  const QByteArray settings = R"("textSettings":{"size":12})",
                   layer = R"("zOrder":"CALENDAR","centerX":1,"centerY":1,"width":1,"height":1)";
  // Each entry follows a valid design and breaks one thing: no object, broken JSON, no text
  // settings, no layers, a fractional id, an id as text, a name as number, and last a layer
  // without an angle. A layer without parameters would be accepted, as the reader test below
  // shows.
  for (const QByteArray& design : QList<QByteArray>{
           "7", "{", R"({"id":1,"layers":[]})", R"({"id":1,)" + settings + "}",
           R"({"id":1.5,"layers":[],)" + settings + "}", R"({"id":"1","layers":[],)" + settings + "}",
           R"({"id":1,"name":5,"layers":[],)" + settings + "}",
           R"({"id":1,"layers":[{"id":2,)" + layer + "}]," + settings + "}"}) {
    Service.Serve("/designs", {200, R"([{"id":1,"layers":[],)" + settings + "}," + design + "]"});
    EXPECT_EQ(RaisedBy([&] { Client.GetAllDesigns(); }), "EDesignServiceError") << design.constData();
  }
}

TEST(DesignReaders, ReadADesignWithWhatMayBeMissing) {
  const auto design = TDesignJsonReader().Read(R"({"id":4,"name":null,"displayName":"Klar",
    "textSettings":{"alignment":"center","size":18,"font":"Arial","hexColor":"#1a2"},
    "layers":[{"id":5,"zOrder":"cover","centerX":1.5,"centerY":2,"width":3,"height":4,"angle":-5},
              {"id":6,"zOrder":"calendar","centerX":0,"centerY":0,"width":0,"height":0,"angle":0,
               "parameters":[{"name":"a","value":"b"},3,{"name":"c"},{"name":"a","value":"again"}]}]})");
  // The name is null and reads as an empty string, so the joined text starts with the display
  // name.
  EXPECT_EQ(design->GetName() + design->GetDisplayName() + design->GetFontName(), "KlarArial");
  EXPECT_EQ(design->GetDesignTextAlignment(), dtaCenter);
  // Each digit of a short colour is doubled: #1a2 becomes 11, AA, 22.
  EXPECT_EQ(design->GetFontColor(), TColor::FromRgb(0x11, 0xAA, 0x22));
  const TDesignLayer& first = *design->GetLayer(0);
  // The zOrder "cover" is not refused but read as an unknown type.
  EXPECT_EQ(first.GetLayerType(), ltUnknown);
  EXPECT_EQ(
      (QList{first.GetCenterX(), first.GetCenterY(), first.GetWidth(), first.GetHeight(), first.GetAngle()}),
      (QList<float>{1.5, 2, 3, 4, -5}));
  // Of four entries one remains: the number 3 and the entry without a value are skipped, and the
  // second "a" does not replace the first.
  EXPECT_EQ(design->GetLayer(1)->GetParameterNames(), QStringList{"a"});
  EXPECT_EQ(design->GetLayer(1)->GetParameter("a"), "b");
  // A colour with five digits, a word or a digit beyond f gives the default colour and does not
  // raise, unlike the faults in the list test.
  for (const QString color : {"#12345", "red", "#12g"})
    EXPECT_EQ(TDesignJsonReader()
                  .Read(R"({"id":1,"layers":[],"textSettings":{"size":1,"hexColor":")" + color + "\"}}")
                  ->GetFontColor(),
              TColor());
}

TEST(DesignReaders, TheFirstOfTwoCountriesOrRegionsHolds) {
  TCalendarHolidayCountriesJsonReader reader;
  const auto countries = reader.Read(R"([
    {"name":"A","code":"DE","years":[2031,2030],"regions":[{"name":"1","code":"X"},{"name":"2","code":"X"}]},
    {"name":"B","code":"DE","years":[],"regions":[{"name":"3","code":"Y"}]}])");
  // The second DE is dropped whole and not merged, which is why its region Y is unknown. Within
  // the first DE, the region named 1 keeps the code X.
  const auto country = countries->GetItem("DE");
  EXPECT_EQ(country->GetName() + country->GetRegion("X")->GetName(), "A1");
  EXPECT_FALSE(country->HasRegion("Y"));
  // The years come as 2031, 2030 and are handed out with the earlier one first.
  EXPECT_EQ(country->GetStartYear(0), 2030);
  EXPECT_THROW(reader.Read(R"([{"name":"A","code":"DE","years":["2030"],"regions":[]}])"), EReadException);
}

class DesignMessages : public TNewProjectFixture {};

TEST_F(DesignMessages, OnlyTheSecondButtonTriesAgainAndNothingRaises) {
  struct TAnswering : TNullUiServices {
    TConfirmationType GetUserConfirmationHtm(const QString& html, const QStringList& captions) override {
      Asked = html + captions.join('|');
      // While no answer is set, value() throws. The first call below relies on this to show that
      // an exception from the user interface ends as false.
      return Answer.value();
    }
    QString Asked;
    std::optional<TConfirmationType> Answer;
  };
  // The object is shared with the messages, so the test can change the answer between calls and
  // read the last question.
  const auto customer = std::make_shared<TAnswering>();
  TDesignServiceMessages messages(customer, Parts.Settings());
  EXPECT_FALSE(messages.ShowNoInternetConnectionTryAgainMessage());
  for (const TConfirmationType answer : {ctYes, ctNo, ctAbort}) {
    customer->Answer = answer;
    EXPECT_EQ(messages.ShowNoInternetConnectionTryAgainMessage(), answer == ctNo);
  }
  EXPECT_TRUE(customer->Asked.contains("Kundenservice:<br><br>E-Mail: ")) << customer->Asked.toStdString();
  EXPECT_TRUE(customer->Asked.endsWith("Abbrechen|Erneut versuchen"));
}

}  // namespace
