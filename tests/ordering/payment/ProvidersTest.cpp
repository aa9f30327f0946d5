#include "ordering/payment/KlarnaPresenter.h"
#include "ordering/payment/PayPalPresenter.h"
#include "support/HttpServer.h"
#include "support/PreparedOrder.h"
#include "support/RecordingLogger.h"
#include "support/ServerWithoutTls.h"
#include "support/TestShop.h"

#include <gtest/gtest.h>

namespace {

/// A provider's presenter without a window, against a server that answers what the test says.
class Providers : public testing::Test,
                  protected TBasketProgram,
                  protected IExternalPaymentPresenterCommunication {
 protected:
  Providers() {
    Restart();
    PrepareOrder();
    for (const char* key : {"merchantid", "pushuri", "validationuri", "clientid", "profileid"})
      Entry[QString("live") + key] = key;
  }
  ~Providers() override {
    EXPECT_EQ(Log.Count("SECRET"), 0) << qPrintable(Log.Lines().filter("SECRET").join('\n'));
  }

  std::shared_ptr<const TPayment> GetPayment(TPaymentOption id) const override {
    return std::make_shared<TPayment>(id, TPayment::TLimits(), Entry);
  }
  void LoadHtmlText(const QString&) override {}
  void LoadHtmlFile(const QString&) override { Story << "page"; }
  void NavigateTo(const QString& url) override { Story << (url == "about:blank" ? "blank" : "page"); }
  void ShowWarningDialog(const QString& message) override { Story << message.section('\r', 0, 0); }
  bool MayWait() override { return true; }
  void Post(std::function<void()> work, int delayMs) override { (delayMs ? Later : Posted) << work; }
  void BeginConclusion() override { IsConcluding = true; }
  void SetPurchaseId(const QString& id) override { Story << "id " + id; }
  void SetConfirmationHtmlFile(const QString&) override {}
  void SetAllowedNavigation(TAllowedNavigation navigation) override { Way = navigation; }
  void CloseModule() override {
    Story << (Way == anForward ? "forward" : "back");
    IsClosed = true;
  }

  /// From the start to the end of a payment in which the customer's browser goes to these addresses.
  template <class TPresenter>
  std::string Pay(const QStringList& addresses) {
    Story.clear();
    Posted.clear();
    Later.clear();
    Way = anBack;
    IsClosed = IsConcluding = false;
    Server.ForgetCalls();
    const auto model = NewModel();
    TPresenter presenter(*this, *model);
    try {
      presenter.Start();
      for (const QUrl address : addresses) {
        if (IsClosed) break;
        if (presenter.NotifyBeforeNavigate(address, true))
          Story << "caught";
        else if (PagesFinish)
          presenter.NotifyNavigateComplete(address);
      }
      for (const auto& work : PagesFinish ? Posted : Later)
        if (!IsClosed) work();
    } catch (const EUserException& error) {
      Story << "error " + QString::number(error.Usercode());
    }
    return (QString::number(Server.Calls().size()) + " calls: " + Story.join('|')).toStdString();
  }

  /// The calls get these answers in turn, whatever they ask for; one of them is replaced.
  void Answer(std::vector<TServedAnswer> answers, int replaced = -1, const TServedAnswer& by = {}) {
    if (replaced >= 0) answers.at(replaced) = by;
    for (const char* path : {"/checkout/orders", "/order", "/v1/oauth2/token", "/v1/payments/payment",
                             "/v1/payments/payment/PAY-1/execute"})
      Server.Serve(path,
                   [this, answers](const TServedCall&) { return answers.at(Server.Calls().size() - 1); });
  }
  std::vector<TServedAnswer> KlarnaAnswers() const {
    const TServedAnswer order{200, R"({"id":"K1","gui":{"snippet":"ä SECRET"}})"};
    return {{201, "", {{"LOCATION", Server.Address("/order?SECRET").toUtf8()}}}, order, order, order};
  }
  static std::vector<TServedAnswer> PayPalAnswers() {
    return {
        {200, R"({"access_token":"SECRET"})"},
        {201, R"({"id":"PAY-1","links":[{"rel":"self","href":"x"},
                     {"rel":"approval_url","href":"https://pay.invalid/?token=SECRET"}]})"},
        {200,
         R"({"state":"approved","transactions":[{"related_resources":[{"authorization":{"id":"A1"}}]}]})"}};
  }

  static constexpr char Confirmed[] = "https://shop.invalid/done?order=SECRET",
                        Returned[] = "https://shop.invalid/end?way=in&paymentId=PAY-1&PayerID=P%2B1";
  const TServedAnswer Lost{200, "", {}, TServerFault::HangUp},
      Gibberish{200, "", {}, TServerFault::Gibberish}, Html{200, "<html>SECRET</html>"},
      Cut{200, QByteArray("SECRET").repeated(9), {}, TServerFault::Cut};

  TTestShop Shop;
  const TRecordingLog Log;
  THttpServer Server;
  std::map<QString, QString> Entry{{"mode", "live"},
                                   {"liveurl", Server.Address()},
                                   {"livehost", "klarna.invalid"},
                                   {"livesharedsecret", "SECRET"},
                                   {"liveconfirmationuri", "https://shop.invalid/done"},
                                   {"callbackuri", "https://shop.invalid/end?way=in"},
                                   {"canceluri", "https://shop.invalid:443/end?way=out"}};
  QStringList Story;
  QList<std::function<void()>> Posted, Later;
  TAllowedNavigation Way = anBack;
  bool IsClosed = false, IsConcluding = false, PagesFinish = true;
};

TEST_F(Providers, KlarnaSignsItsCallsAndLeavesItsPageAsOneOfTheWeb) {
  Answer(KlarnaAnswers());
  EXPECT_EQ(Pay<TKlarnaPresenter>({Confirmed}), "4 calls: page|id K1|forward");
  QByteArrayList calls;
  for (const TServedCall& call : Server.Calls()) {
    calls << call.Method + ' ' + call.Path() + ' ' + call.Headers["content-type"].right(7);
    EXPECT_EQ(call.Headers["host"], "klarna.invalid");
    EXPECT_EQ(call.Headers["authorization"], CreateAuthenticationHeaderValue(call.Body, "SECRET"));
    EXPECT_EQ(Log.Count(call.Headers["authorization"].mid(7)), 0);
  }
  EXPECT_EQ(calls.join('|'), "POST /checkout/orders v2+json|GET /order |POST /order v2+json|GET /order ");
  EXPECT_EQ(Server.Calls()[2].Body, R"({"merchant_reference":{}})");
  EXPECT_EQ(ReadFile(ProgramFolder() + "Temp/KlarnaSnippet.html"),
            "\xEF\xBB\xBF<!DOCTYPE html><!-- saved from url=(0016)http://localhost -->\r\n"
            "<html><body>ä SECRET</body></html>\r\n");

  EXPECT_EQ(Pay<TKlarnaPresenter>(
                {"http://back-to-store.invalid/x", "https://checkout.invalid/", "https://a.invalid"}),
            "3 calls: page|caught|caught|page");
  EXPECT_FALSE(IsConcluding);
  PagesFinish = false;
  EXPECT_EQ(Pay<TKlarnaPresenter>({Confirmed}), "4 calls: page|id K1|forward")
      << "a page that never finishes";
}

TEST_F(Providers, EveryFailureOfKlarnaLeadsBackAndCancelsWhatWasConfirmed) {
  Basket().SetPayment(poKlarna);
  const std::string unfinished = "Die Bezahlung kann nicht abgeschlossen werden",
                    failed = "page|Ihre Zahlung über Klarna wird automatisch storniert.|back|error 55";
  const struct {
    int Call;
    TServedAnswer Answer;
    std::string Story;
  } cases[] = {{0, Lost, "1 calls: Das Bezahlformular kann nicht geladen werden.|back"},
               {0, Gibberish, "1 calls: Klarna-Server ist im Moment nicht erreichbar.|back"},
               {0, {200, "", KlarnaAnswers()[0].Headers}, "1 calls: back|error 55"},
               {0, {201, "SECRET"}, "1 calls: back|error 55"},
               {0, {201, "", {{"location", "file:///etc/passwd"}}}, "1 calls: back|error 55"},
               {1, Html, "2 calls: back|error 55"},
               {1, Cut, "2 calls: Das Bezahlformular kann nicht geladen werden.|back"},
               {2, Lost, "3 calls: page|" + unfinished + ".|back"},
               {2, {500}, "3 calls: " + failed},
               {3, Gibberish, "4 calls: page|" + unfinished + ", da der|back"},
               {3, Html, "4 calls: " + failed},
               {3, {200, R"({"id":"","gui":{"snippet":""}})"}, "4 calls: " + failed}};
  QByteArrayList cancelled;
  for (const auto& [call, answer, story] : cases) {
    Answer(KlarnaAnswers(), call, answer);
    EXPECT_EQ(Pay<TKlarnaPresenter>({Confirmed}), story);
    if (call >= 2) cancelled << "KL K1";
    EXPECT_EQ(Shop->Purchases().Cancelled(), cancelled) << story;
  }

  Answer(KlarnaAnswers());
  Server.Serve("/order", [this](const TServedCall& call) {
    if (const QString file = ProgramFolder() + "Temp/KlarnaSnippet.html";
        call.Method == "POST" && RemoveFile(file))
      CreateFolder(file);
    return KlarnaAnswers()[1];
  });
  EXPECT_EQ(Pay<TKlarnaPresenter>({Confirmed}), "4 calls: " + failed) << "the page cannot be written";
  EXPECT_EQ(Shop->Purchases().Cancelled().size(), cancelled.size() + 1);
  Entry.erase("livehost");
  EXPECT_EQ(Pay<TKlarnaPresenter>({}), "0 calls: back|error 55");
}

TEST_F(Providers, OnlyKlarnaItselfCanSayThatNothingWasBought) {
  const std::pair<TServedAnswer, bool> cases[] = {{{200, R"({"status":"checkout_incomplete"})"}, false},
                                                  {{200, R"({"status":"checkout_complete"})"}, true},
                                                  {{404}, false},
                                                  {{500}, true},
                                                  {Html, true}};
  TKlarnaManager klarna(Settings(), GetKlarnaConfig(*GetPayment(poKlarna)));
  for (const auto& [answer, isBought] : cases) {
    Server.Serve("/checkout/orders/K1", answer);
    EXPECT_EQ(klarna.IsBought("K1"), isBought) << answer.Status << answer.Content.data();
  }
}

TEST_F(Providers, PayPalExecutesOnceAndOnlyItsOwnPayment) {
  Answer(PayPalAnswers());
  EXPECT_EQ(Pay<TPayPalPresenter>({Returned, Returned, "https://shop.invalid/end?way=out"}),
            "3 calls: page|caught|caught|caught|id A1|blank|forward");
  EXPECT_TRUE(IsConcluding);
  const std::vector<TServedCall> calls = Server.Calls();
  EXPECT_EQ(calls.at(0).Headers["authorization"], "Basic " + QByteArray("clientid:SECRET").toBase64());
  EXPECT_EQ(calls.at(0).Body, "grant_type=client_credentials");
  EXPECT_EQ(calls.at(2).Headers["authorization"], "Bearer SECRET");
  EXPECT_EQ(calls.at(2).Body, R"({"payer_id":"P+1"})");
  for (const TServedCall& call : calls)
    EXPECT_TRUE(call.Headers["user-agent"].startsWith("Mozilla/5.001 (windows;"));

  const std::pair<const char*, const char*> addresses[] = {
      {"https://shop.invalid/end?token=1&way=out", "2 calls: page|caught|back"},
      {"https://shop.invalid/end?way=in&paymentId=PAY-2&PayerID=P", "2 calls: page|caught"},
      {"https://shop.invalid/end?way=in&way=out&paymentId=PAY-1", "2 calls: page|caught|back"},
      {"https://shop.invalid/end?way=in&way=out&paymentId=PAY-1&PayerID=P",
       "3 calls: page|caught|id A1|blank|forward"},
      {"https://shop.invalid/end?paymentId=PAY-1&PayerID=P", "2 calls: page"},
      {"http://shop.invalid/end?way=out", "2 calls: page"},
      {"https://shop.invalid/ending?way=out", "2 calls: page"},
      {"https://pay.invalid/?next=https://shop.invalid/end?way=out", "2 calls: page"}};
  for (const auto& [address, story] : addresses)
    EXPECT_EQ(Pay<TPayPalPresenter>({address}), story) << address;
}

TEST_F(Providers, EveryFailureOfPayPalLeadsBackWithOneMessage) {
  const std::string failed = "Bei der Zahlung mit PayPal ist ein Fehler aufgetreten.|back",
                    noLine = "Es konnte keine Verbindung zu PayPal hergestellt werden.|back";
  const struct {
    int Call;
    TServedAnswer Answer;
    std::string Story;
  } cases[] = {
      {0, {401, R"({"error":"invalid_client","error_description":"Who?"})"}, "1 calls: " + failed},
      {0, Html, "1 calls: " + failed},
      {0, Cut, "1 calls: " + noLine},
      {1,
       {401, R"({"error":"invalid_token","error_description":"The token SECRET is old"})"},
       "2 calls: " + failed},
      {1,
       {201, R"({"id":"PAY-1","links":[{"rel":"approval_url","href":"file:///etc/passwd"}]})"},
       "2 calls: " + failed},
      {1, Gibberish, "2 calls: back|error 65"},
      {2, Lost, "3 calls: page|caught|" + noLine},
      {2, Gibberish, "3 calls: page|caught|back|error 65"},
      {2,
       {400, R"({"name":"INSTRUMENT_DECLINED","message":"No","details":[{"a":1}]})"},
       "3 calls: page|caught|" + failed},
      {2, {200, PayPalAnswers()[2].Content.replace("approved", "failed")}, "3 calls: page|caught|" + failed},
      {2, {200, PayPalAnswers()[2].Content.replace("A1", "")}, "3 calls: page|caught|" + failed}};
  for (const auto& [call, answer, story] : cases) {
    Answer(PayPalAnswers(), call, answer);
    EXPECT_EQ(Pay<TPayPalPresenter>({Returned}), story);
  }
  EXPECT_EQ(
      Log.Count(
          R"(Errorname: "INSTRUMENT_DECLINED", Errormessage: "No", Errordescritpion: "", Errordetails: "[{"a":1}]")"),
      1);

  const TServerWithoutTls old;
  Entry["liveurl"] = old.Address();
  EXPECT_EQ(Pay<TPayPalPresenter>({}), "0 calls: Eine Zahlung mit PayPal ist leider nicht möglich.|back");
  const THttpServer untrusted(THttpServer::Secure);
  Entry["liveurl"] = untrusted.Address();
  EXPECT_EQ(Pay<TPayPalPresenter>({}), "0 calls: back|error 65");
  Entry.erase("canceluri");
  EXPECT_EQ(Pay<TPayPalPresenter>({}), "0 calls: back|error 65");
}

}  // namespace
