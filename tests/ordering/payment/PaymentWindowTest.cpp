#include "../../basket/ui/BasketFixture.h"
#include "basket/context/TransferParams.h"
#include "foundation/core/PlatformTools.h"
#include "foundation/tools/OsTools.h"
#include "ordering/payment/CancelPurchase.h"
#include "ordering/payment/ExternalPaymentModule.h"
#include "ordering/payment/frmExternalPayment.h"
#include "ordering/transfer/OnlineTransferModule.h"
#include "ordering/transfer/OrderSettlement.h"
#include "ordering/transfer/frmOnlineTransfer.h"
#include "platform/images/Jpeg.h"
#include "platform/web/BrowserPane.h"
#include "sampleshop/OrderService.h"
#include "support/HttpServer.h"
#include "support/Pictures.h"
#include "support/WaitUntil.h"

#include <QAbstractEventDispatcher>
#include <QElapsedTimer>
#include <QPushButton>
#include <QSignalSpy>
#include <QWebEngineView>

namespace {

/// Prints in the basket's window, with the real payment behind its button, and the sample shop's pages in it.
class PaymentWindow : public TBasketFixture {
 protected:
  /// What the Tab key reaches on the two pages, counted from 1.
  enum TControl { Pay = 1, KlarnaTerms = 2, KlarnaReload = 3, PayPalCancel = 2, PayPalDecline = 3 };
  static constexpr QPoint Margin{4, 4};
  static constexpr int PatienceMs = 30'000;

  PaymentWindow() {
    AddPrints("p", {{Print, 60}});
    CreateFolder(Settings().GetProjectsPath() + "p/Images");
    static const QByteArray photo = EncodeJpeg(PhotoLike(3000, 2000));
    WriteFileSafely(Settings().GetProjectsPath() + "p/Images/IMG0.JPG", photo);
    Basket().SetDelivery(doHome);
    Register(RegisterExternalPaymentModule);
    TContext<IOrderSettlement>::SetInstance(std::make_shared<TOrderSettlement>(WasPaid));
    OpenBasket();
    Click("chbTerms");
  }
  ~PaymentWindow() override { TContext<IOrderSettlement>::SetInstance(nullptr); }

  void Register(void (*registerModule)(TMvpRegistry&)) {
    TMvpRegistry modules;
    registerModule(modules);
    Controller().AddModule(*modules.GetItems(0));
  }
  template <class T = TfrmExternalPayment>
  static T* Shown() {
    for (T* window : MainWindow()->findChildren<T*>())
      if (window->isVisible()) return window;
    return nullptr;
  }
  static QWebEngineView& View() { return *Shown()->findChild<QWebEngineView*>(); }

  /// Until it is painted, for before that the engine drops input.
  void AwaitPage() {
    ASSERT_TRUE(Shown()) << qPrintable(TakeTold());
    ASSERT_TRUE(QSignalSpy(Shown()->wbHtml, &TBrowserPane::NavigationFinished).wait(PatienceMs));
    ASSERT_TRUE(WaitUntil([] { return IsPainted(View()); }));
  }
  /// The ground comes first, and on a busy machine long before the letters.
  static bool IsPainted(QWidget& pane) {
    const QImage before = pane.grab().toImage();
    QTest::qWait(50);
    const QImage page = pane.grab().toImage();
    return page == before && page.pixelColor(Margin) == QColor("#faf8f4") && ShowsHeading(page);
  }
  static bool ShowsHeading(const QImage& page) {
    for (int y = 0; y < page.height(); ++y)
      for (int x = 0; x < page.width(); ++x)
        if (page.pixel(x, y) == qRgb(0x17, 0x47, 0x4a)) return true;
    return false;
  }
  static bool HoldsInPage(const QString& condition) {
    const auto answer = std::make_shared<QVariant>();
    View().page()->runJavaScript(condition, [answer](const QVariant& value) { *answer = value; });
    return WaitUntil([&] { return answer->isValid(); }) && answer->toBool();
  }
  void GoToPayment(const char* choice) {
    Click(choice);
    QTest::mouseClick(&Find("btnForward"), Qt::LeftButton);
    AwaitPage();
  }
  /// By the keyboard, from the top of the page. Of Klarna's page the test can reach nothing else: it is a
  /// frame.
  static void Use(int control) {
    View().setFocus();
    ASSERT_TRUE(WaitUntil([] {
      QTest::mouseClick(View().focusProxy(), Qt::LeftButton, {}, Margin);
      QTest::qWait(100);
      return HoldsInPage("frames.length == 0 || document.activeElement.tagName == 'IFRAME'");
    }));
    for (int count = 0; count < control; ++count) QTest::keyClick(View().focusProxy(), Qt::Key_Tab);
    QTest::keyClick(View().focusProxy(), Qt::Key_Return);
  }
  /// Acts the first time that the windows breathe at that moment, as long as the result lives.
  static std::unique_ptr<QObject> At(std::function<bool()> moment, std::function<void()> act) {
    auto listener = std::make_unique<QObject>();
    QObject::connect(QAbstractEventDispatcher::instance(), &QAbstractEventDispatcher::awake, listener.get(),
                     [=, hasActed = std::make_shared<bool>()] {
                       if (!*hasActed && moment() && (*hasActed = true)) act();
                     });
    return listener;
  }
  static std::unique_ptr<QObject> InUpload(std::function<void(TfrmOnlineTransfer&)> act) {
    const auto window = Shown<TfrmOnlineTransfer>;
    return At([=] { return window() && window()->lblAction->text().startsWith("Schritt 8"); },
              [=] { act(*window()); });
  }
  void AwaitEnd() {
    EXPECT_TRUE(WaitUntil([this] { return !Controller().IsActionActive("EXTERNALPAYMENT"); }));
    Settle();
  }

  void ExpectBasketAsItWas() {
    EXPECT_EQ(Controller().GetActiveModule()->GetName(), "SHOPPINGBASKET");
    EXPECT_EQ(Basket().GetProjectReferencesCount(), 1);
    EXPECT_TRUE(Find("btnForward").isVisible());
    EXPECT_FALSE(Shown());
  }
  /// The one order lives on the last purchase, which is the total that the basket showed.
  void ExpectOrderNumber(const QString& total, const QString& code) {
    const auto orders = Shop->Service<TOrderService>().Orders();
    ASSERT_EQ(orders.size(), 1u) << qPrintable(TakeTold());
    EXPECT_EQ(orders[0].State, "accepted");
    EXPECT_TRUE(TakeTold().contains("Ihre Auftragsnummer: " + orders[0].Id.mid(4)));
    const QByteArrayList purchase = Shop->Purchases().Confirmed().last().split(' ');
    const auto document = orders[0].Document();
    EXPECT_EQ(document->Root().Child("payment").AttributeOr("code"), code);
    EXPECT_EQ(document->Root().Child("payment").AttributeOr("info"), purchase[1]);
    EXPECT_EQ(purchase[2], QString(total).remove(QRegularExpression("\\D")));
    EXPECT_EQ(Basket().GetProjectReferencesCount(), 0);
    EXPECT_EQ(Log.Count("beispielgeheimnis") + Log.Count("beispielkennwort") + Log.Count("TOKEN") +
                  Log.Count("PAYER"),
              0);
  }
  void ExpectEveryPurchaseCancelledOnce(int count) {
    QByteArrayList purchases = Shop->Purchases().Confirmed();
    for (QByteArray& purchase : purchases) purchase.truncate(purchase.lastIndexOf(' '));
    EXPECT_EQ(purchases.size(), count);
    EXPECT_EQ(Shop->Purchases().Cancelled(), purchases);
  }
};

TEST_F(PaymentWindow, KlarnaLeadsToTheOrderNumberAndCannotBeLeftOnceItIsConfirmed) {
  Register([](TMvpRegistry& modules) { RegisterOnlineTransferModule(modules); });
  const QString total = Total();
  GoToPayment("rbtKlarna");
  SaveShot(*MainWindow(), "payment-klarna");
  EXPECT_FALSE(Find("btnForward").isVisible());
  Use(KlarnaReload);
  AwaitPage();
  EXPECT_EQ(Log.Count("Beginning building request"), 1);

  bool hasTried = false;
  const auto leaving =
      At([] { return Shown() && !Shown()->btnBackward->isEnabled(); },
         [&] {
           hasTried = true;
           MainWindow()->close();
           emit Shown()->btnBackward->clicked();
           emit Shown()->wbHtml->NavigationFinished(Shop->Address("/klarna/bestaetigung"), false);
         });
  const auto upload = InUpload([](TfrmOnlineTransfer& window) {
    EXPECT_EQ(window.wbHtml->Address().fileName(), "KlarnaSnippet.html");
    EXPECT_TRUE(WaitUntil([&] { return IsPainted(*window.wbHtml); }));
    SaveShot(*MainWindow(), "payment-klarna-transfer");
  });
  Use(Pay);
  AwaitEnd();
  EXPECT_TRUE(hasTried);
  ExpectOrderNumber(total, "KL");
  EXPECT_EQ(Log.Count("Merchant-reference successfully removed"), 1);
}

TEST_F(PaymentWindow, TheTermsOpenInTheCustomersBrowserAndTheCheckoutStays) {
  struct TShell : TOsTools {
    using TOsTools::ShellOpen;
    using TOsTools::TOsTools;
    quint32 ShellOpen(const QString& address, const QStringList&) override {
      Opened = address;
      return 42;
    }
    QString Opened;
  };
  const auto shell = std::make_shared<TShell>(std::make_shared<TVclTools>());
  TContext<IOsTools>::SetInstance(shell);
  GoToPayment("rbtKlarna");
  Use(KlarnaTerms);
  EXPECT_TRUE(WaitUntil([&] { return !shell->Opened.isEmpty(); }));
  EXPECT_EQ(shell->Opened, Shop->Address("/agb"));
  EXPECT_EQ(Shown()->findChildren<QWebEngineView*>().size(), 1);
  EXPECT_EQ(Shown()->wbHtml->Address().fileName(), "KlarnaSnippet.html");
}

TEST_F(PaymentWindow, PayPalCanBeCancelledOrDeclinedAndThenLeadsToTheOrderNumber) {
  Register([](TMvpRegistry& modules) { RegisterOnlineTransferModule(modules); });
  const QString total = Total();
  for (const TControl control : {PayPalCancel, PayPalDecline}) {
    GoToPayment("rbtPaypal");
    EXPECT_TRUE(HoldsInPage("document.cookie == ''")) << "the customer before is still logged in";
    EXPECT_TRUE(HoldsInPage("document.cookie = 'payer=anna'; document.cookie != ''"));
    Use(control);
    AwaitEnd();
    EXPECT_EQ(TakeTold().section('\r', 0, 0),
              control == PayPalCancel ? "" : "Bei der Zahlung mit PayPal ist ein Fehler aufgetreten.");
    ExpectBasketAsItWas();
  }
  ExpectEveryPurchaseCancelledOnce(0);

  GoToPayment("rbtPaypal");
  SaveShot(*MainWindow(), "payment-paypal");
  const auto upload = InUpload(
      [](TfrmOnlineTransfer& window) { EXPECT_EQ(window.wbHtml->Address().fileName(), "HomePayPal.de"); });
  Use(Pay);
  AwaitEnd();
  ExpectOrderNumber(total, "PPAC");
}

TEST_F(PaymentWindow, TheButtonAndACloseRequestLeadBackButNoKeyDoes) {
  for (const bool byClosing : {false, true}) {
    Click("rbtKlarna");
    Click("btnForward");
    ASSERT_TRUE(Shown());
    for (const Qt::Key key : {Qt::Key_Escape, Qt::Key_Return, Qt::Key_Space})
      QTest::keyClick(QApplication::focusWidget(), key);
    Settle();
    ASSERT_TRUE(Shown());
    byClosing ? void(MainWindow()->close()) : Shown()->btnBackward->click();
    AwaitEnd();
    ExpectBasketAsItWas();
  }
}

TEST_F(PaymentWindow, APurchaseThatLeadsToNoOrderIsCancelledOnce) {
  GoToPayment("rbtPaypal");
  Use(Pay);
  AwaitEnd();
  EXPECT_EQ(TakeTold(),
            "Fehler beim Bezahlprozess.\rBitte wenden Sie sich an unseren Kundendienst.\r\rIhre Zahlung über "
            "PayPal wird automatisch storniert.")
      << "there is no transfer to open";
  ExpectBasketAsItWas();
  ExpectEveryPurchaseCancelledOnce(1);

  Register([](TMvpRegistry& modules) { RegisterOnlineTransferModule(modules); });
  GoToPayment("rbtKlarna");
  const auto upload = InUpload([](TfrmOnlineTransfer&) { MainWindow()->close(); });
  User->WhileTold = [this] {
    if (User->Told.size() == 1) throw std::runtime_error("the transfer fails after it has cancelled");
  };
  Use(Pay);
  AwaitEnd();
  User->WhileTold = {};
  EXPECT_TRUE(
      TakeTold().contains("Ihre Zahlung über Klarna wird automatisch storniert.|Fehler beim Bezahlprozess."));
  ExpectBasketAsItWas();
  ExpectEveryPurchaseCancelledOnce(2);
}

TEST_F(PaymentWindow, APurchaseThatTheProgramNeverHeardOfIsCancelledByTheNextKaufen) {
  GoToPayment("rbtKlarna");
  const TNotedPayment noted = Basket().GetOrderNotes().Payment;
  EXPECT_FALSE(noted.IsMade);
  EXPECT_FALSE(WasPaid(noted));
  // The customer buys, and the line breaks before Klarna's page can say so.
  THttpRequest buying;
  buying.Method = THttpMethod::Post;
  buying.Address = Shop->Address() + "/klarna/kasse/" + noted.Id + "/kaufen";
  SendHttp(buying);
  EXPECT_TRUE(WasPaid(noted));
  Shown()->btnBackward->click();
  AwaitEnd();
  ExpectBasketAsItWas();
  GoToPayment("rbtPaypal");
  ExpectEveryPurchaseCancelledOnce(1);
  Shop.Stop();
  EXPECT_TRUE(WasPaid(noted)) << "for all that anybody knows";
}

TEST_F(PaymentWindow, WhoGoesBackWaitsForNoSilentProvider) {
  THttpServer silent;
  silent.ServeOthers([](const TServedCall&) { return TServedAnswer{.Fault = TServerFault::Silent}; });
  CloseProgram();
  CopyFileTo("portal/Portal.xml", ResourcesFolder() + "Portal.xml");
  PointPortalAt(ResourcesFolder(), silent.Port());
  Restart();
  Register(RegisterExternalPaymentModule);
  OpenBasket();
  Click("chbTerms");
  for (const char* choice : {"rbtKlarna", "rbtPaypal"}) {
    silent.ForgetCalls();
    Click(choice);
    const auto giveUp = At([&] { return Shown() && !silent.Calls().empty(); },
                           [] { QTest::mouseClick(Shown()->btnBackward, Qt::LeftButton); });
    QElapsedTimer time;
    time.start();
    Click("btnForward");
    EXPECT_LT(time.elapsed(), 15'000) << "of the thirty seconds that the call may take";
    EXPECT_EQ(silent.Calls().size(), 1u);
    ExpectBasketAsItWas();
  }
}

TEST_F(PaymentWindow, AProviderThatFailsAtOnceLeavesOneMessageAndTheBasket) {
  Shop.Stop();
  for (const char* choice : {"rbtKlarna", "rbtPaypal"}) {
    Click(choice);
    Click("btnForward");
    EXPECT_TRUE(User->Told.size() == 1 && TakeTold().contains("Internetverbindung"));
    ExpectBasketAsItWas();
  }
  Shop.Restart();
  Basket().GetCustomer().GetBillingAddress().SetCountryID("CH");
  Basket().SetPayment(poKlarna);
  for (const auto& [param, error] :
       {std::pair<TActionParam, const char*>{OnlineTransferParams(NewModel()), "error 55"},
        {nullptr, "error 54"}}) {
    Guarded([&] { Controller().ExecuteOnTop("EXTERNALPAYMENT", param); });
    EXPECT_EQ(TakeTold(), error);
    ExpectBasketAsItWas();
  }
}

}  // namespace
