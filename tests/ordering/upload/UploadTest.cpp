#include "ordering/upload/RestOrderFileBuilder.h"
#include "ordering/upload/UploadManager.h"
#include "platform/xml/Xml.h"
#include "sampleshop/OrderService.h"
#include "support/FullDisk.h"
#include "support/HttpServer.h"
#include "support/PreparedOrder.h"
#include "support/TestShop.h"

#include <gtest/gtest.h>

#include <QElapsedTimer>
#include <QRegularExpression>
#include <QTimer>

namespace {

struct TCountedWaiting : IWaitingTools {
  void Wait(int time, quint32) override {
    Waited += time;
    if (OnWait) OnWait();
  }
  int Waited = 0;
  std::function<void()> OnWait;
};

class Upload : public testing::Test {
 protected:
  void Prepare(bool withCanvas) {
    Program.Restart();
    SubOrders = PrepareOrder(withCanvas);
    PutIntoSubOrder(SubOrders[0].Identifier, "a/Images/Ä & ö+1.JPG", "photo");
  }
  void PayOnline() {
    Basket().SetPayment(poPayPal);
    Basket().SetPaymentId("4711");
  }
  std::unique_ptr<TUploadManager> NewManager() {
    return std::make_unique<TUploadManager>(Basket(), Program.Settings(), Request, Basket().GetPaymentId(),
                                            TOrderPace{Waiting});
  }
  static TBasket& Basket() { return TBasketProgram::Basket(); }

  TBasketProgram Program;
  TTestAbortRequest Request;
  const std::shared_ptr<TCountedWaiting> Waiting = std::make_shared<TCountedWaiting>();
  std::vector<TOrderSplitGroupInfo> SubOrders;
};

TEST_F(Upload, TheDocumentSaysWhoOrdersWhat) {
  Prepare(false);
  const auto text = [&] {
    return TRestOrderFileBuilder(Program.Settings())
        .Generate({{"a\\Images\\1.jpg", 5}, {"O.INF", 8}, {"a/a.dat", 3'000'000'000}}, Basket(), 0,
                  Basket().GetPaymentId())
        .replace(QRegularExpression(R"(>\s+<)"), "><")
        .replace(" />", "/>")
        .remove(QRegularExpression(R"( (os|device|clientVersion|description)="[^"]*")"))
        .trimmed();
  };
  const QString address =
      "<title>Frau</title><firstname>Anna</firstname><lastname>Müller</lastname><street>Hauptstraße</street>"
      "<streetnumber>1</streetnumber><zip>80331</zip><city>München</city><country>DE</country>";
  EXPECT_EQ(
      text().toStdString(),
      (R"(<?xml version="1.0" encoding="UTF-8"?><basket language="DE" version="2.0" portal="470">)"
       R"(<customer id="0"><billingAddress>)" +
       address +
       R"(<email>anna@example.org</email><phone/><mobile/></billingAddress></customer>)"
       R"(<payment code="IN" info=""/><dispatch code="HOME" pickpoint="0"><deliveryAddress>)" +
       address +
       R"(</deliveryAddress></dispatch><items total="3990" currency="EUR">)"
       R"(<item article="ALB000020" price="3495" vat="1900" quantity="1"/>)"
       R"(<item article="999998" price="495" vat="1900" quantity="1"/></items><files>)"
       R"(<file name="a/Images/1.jpg" type="image/jpeg" size="5"/><file name="O.INF" type="text/xml" size="8"/>)"
       R"(<file name="a/a.dat" type="text/plain" size="3000000000"/></files><meta/></basket>)")
          .toStdString());

  PayOnline();
  Basket().SetDelivery(doShop);
  Basket().SetPickpoint(1);
  Basket().GetCustomer().GetBillingAddress().SetTitle("Firma");
  Basket().GetCustomer().GetBillingAddress().SetCompany("A & B");
  Program.Price();
  for (const char* piece :
       {R"(<payment code="PPAC" info="4711"/>)", R"(<dispatch code="SHOP" pickpoint="1">)",
        "</lastname><company>A &amp; B</company><street>", R"(article="999997")"})
    EXPECT_TRUE(text().contains(piece)) << piece;
  Basket().SetTransferId("7");
  EXPECT_TRUE(text().contains(R"(transfer="WA")") && text().contains(R"(<payment code="PP" )"));
}

TEST_F(Upload, TwoSubOrdersArriveAndAreReleasedTogether) {
  const TTestShop shop;
  Prepare(true);
  const auto manager = NewManager();
  QStringList states;
  TTransferProgress last;
  manager->OnTransfer = [&](const TTransferProgress& progress) {
    last = progress;
    states.clear();
    for (const auto& order : shop->Service<TOrderService>().Orders()) states << order.State;
  };
  const TFileTransferResult result = manager->ExecuteTransfer(SubOrders);
  EXPECT_EQ(result.Code, trSuccess);
  EXPECT_EQ(result.OrderIDs, "100001, 100002");
  EXPECT_EQ(states, QStringList(2, "waiting for release"));
  EXPECT_EQ(last.TransferredBytes, 21);
  EXPECT_EQ(last.TotalBytes, 21);

  const auto orders = shop->Service<TOrderService>().Orders();
  ASSERT_EQ(orders.size(), 2u);
  EXPECT_EQ(ReadFile(orders[0].File("a/Images/Ä & ö+1.JPG")), "photo");
  int total = 0;
  for (const auto& order : orders) {
    EXPECT_EQ(order.State, "accepted");
    total += order.Document()->Root().Child("items").AttributeOr("total").toInt();
  }
  EXPECT_EQ(total, Basket().GetTotalGross());
}

TEST_F(Upload, TheShopTakesPaidOrdersOnlyAsFarAsTheirPurchaseReaches) {
  const TTestShop shop;
  Prepare(true);
  const auto order = [this](TPaymentOption payment, const char* id) {
    Basket().SetOrderNotes({});
    Basket().SetPayment(payment);
    Basket().SetPaymentId(id);
    return NewManager()->ExecuteTransfer(SubOrders).Code;
  };
  const int total = Basket().GetTotalGross();
  shop->Purchases().Confirm("PP", "short", total - 1);
  for (const char* id : {"whole", "void"}) shop->Purchases().Confirm("PP", id, total);
  shop->Purchases().Cancel("PP", "void");
  EXPECT_EQ(order(poKlarna, "whole"), trError);
  for (const char* id : {"unknown", "short", "void"}) EXPECT_EQ(order(poPayPal, id), trError) << id;
  EXPECT_EQ(order(poPayPal, "whole"), trSuccess);
  EXPECT_EQ(order(poPayPal, "whole"), trError) << "it is spent";
}

TEST_F(Upload, AStopLeavesNothingOpenAndCancelsThePaymentOnce) {
  TTestShop shop;
  Prepare(true);
  PayOnline();
  shop->Purchases().Confirm("PP", "4711", Basket().GetTotalGross());
  const auto manager = NewManager();
  manager->OnTransfer = [&](const TTransferProgress& progress) {
    Request.Aborted = progress.TransferredBytes > 0;
  };
  EXPECT_EQ(manager->ExecuteTransfer(SubOrders).Code, trAbort);
  manager->CancelCreatedOrders();
  EXPECT_EQ(shop->Purchases().Cancelled(), QByteArrayList{"PP 4711"});
  EXPECT_EQ(Basket().GetPaymentId(), "");

  shop.Restart();
  Request.Aborted = false;
  Basket().SetPayment(poInvoice);
  EXPECT_EQ(NewManager()->ExecuteTransfer(SubOrders).OrderIDs, "100002, 100003");
  EXPECT_EQ(shop->Service<TOrderService>().Orders().at(0).State, "cancelled");
}

TEST_F(Upload, WithoutALineItTriesFiveTimesUnlessAskedToStop) {
  TTestShop shop;
  Prepare(false);
  shop.Stop();
  EXPECT_EQ(NewManager()->ExecuteTransfer(SubOrders).Code, trNetworkConnectionError);
  EXPECT_EQ(std::exchange(Waiting->Waited, 0), 4 * 5000);
  Waiting->OnWait = [&] { Request.Aborted = true; };
  EXPECT_EQ(NewManager()->ExecuteTransfer(SubOrders).Code, trAbort);
  EXPECT_LE(Waiting->Waited, 100);
}

TServedAnswer InEnvelope(int status, const QByteArray& code, const QByteArray& data = {}) {
  const QByteArray kind = status == 200 ? "success" : "error";
  return {200, "<response><" + kind + "><code>" + code + "</code><httpStatusCode>" +
                   QByteArray::number(status) +
                   "</httpStatusCode><message/><requestedResource>/api</requestedResource>" +
                   (data.isEmpty() ? "" : "<data>" + data + "</data>") + "</" + kind + "></response>"};
}

/// A shop that answers each call as the test says.
class ScriptedShop : public Upload {
 protected:
  ScriptedShop() { PointPortalAt(ResourcesFolder(), Server.Port()); }

  static TServedAnswer Status(const QByteArray& satisfied) {
    return InEnvelope(200, "OrderStatusFetchedSuccessfully",
                      R"(<orders><order><images satisfied=")" + satisfied + R"("/></order></orders>)");
  }
  /// All goes well, but for one kind of call.
  void Answer(char call, const TServedAnswer& answer) {
    for (const QByteArray& path : Paths) Server.Serve(path, Order);
    Server.Serve(Paths['s'], Status("true"));
    if (call) Server.Serve(Paths[call], answer);
    Server.ForgetCalls();
    Basket().SetOrderNotes({});
    PayOnline();
  }
  std::string Calls() const {
    std::string calls;
    for (const TServedCall& served : Server.Calls()) calls += Paths.key(served.Path(), '?');
    return calls;
  }

  THttpServer Server;
  const TServedAnswer Order =
      InEnvelope(200, "PushedOrderSuccessfully", "<order><id>VELM7</id><transmitted>9</transmitted></order>");
  const QMap<char, QByteArray> Paths = {
      {'n', "/api/order"},         {'f', "/api/order/VELM7/9/file"},   {'s', "/api/order/status"},
      {'r', "/api/order/release"}, {'c', "/api/order/VELM7/9/cancel"}, {'p', "/api/order/470/cancelPayment"}};
};

TEST_F(ScriptedShop, WhateverItDoesWrongEveryOrderIsCancelledBeforeItsPayment) {
  Prepare(true);
  const struct {
    char Call;
    TServedAnswer Answer;
    TTransferResult Result;
    const char* Calls;
  } cases[] = {
      {'n', Order, trSuccess, "nffsnfsr"},
      {'n', {200, "<html>Wartung</html>"}, trError, "nnnnnp"},
      {'n', {502, "<html>Wartung</html>"}, trNetworkTransferError, "nnnnnp"},
      {'n', InEnvelope(400, "InvalidOrderData"), trError, "nnnnnp"},
      {'f', {.Content = Order.Content, .Fault = TServerFault::Cut}, trNetworkConnectionError, "nfffffcp"},
      {'f', InEnvelope(400, "ChecksumMismatch"), trError, "nffffffffffcp"},
      {'s', Status("false"), trError, "nffscp"},
      {'s', InEnvelope(500, "InternalError"), trError, "nffssssscp"},
      {'s', {.Content = Order.Content, .Fault = TServerFault::Cut}, trNetworkConnectionError, "nffssssscp"},
      {'r', InEnvelope(409, "ReleaseFailed"), trError, "nffsnfsrrrrrccp"},
      {'r', {503, "<html>Wartung</html>"}, trNetworkTransferError, "nffsnfsrrrrrccp"},
      {'r',
       {.Content = Order.Content, .Fault = TServerFault::Cut},
       trNetworkConnectionError,
       "nffsnfsrrrrrccp"},
  };
  for (const auto& [call, answer, result, expected] : cases) {
    Answer(call, answer);
    EXPECT_EQ(NewManager()->ExecuteTransfer(SubOrders).Code, result) << expected;
    EXPECT_EQ(Calls(), expected);
    EXPECT_EQ(Basket().GetPaymentId().isEmpty(), result != trSuccess) << expected;
    EXPECT_EQ(Basket().GetOrderNotes().IsEmpty(), result != trSuccess) << expected;
  }
}

TEST_F(ScriptedShop, AnOrderThatAwaitsNoReleaseIsPlacedOnceEveryFileIsAcknowledged) {
  Prepare(false);
  const std::pair<TServedAnswer, TTransferResult> cases[] = {
      {{.Content = Order.Content, .Fault = TServerFault::Cut}, trSuccess},
      {{200, "<html>Wartung</html>"}, trSuccess},
      {InEnvelope(503, "InternalError"), trSuccess},
      {InEnvelope(404, "InvalidOrderNotFound"), trError},
  };
  for (const auto& [answer, result] : cases) {
    Answer('s', answer);
    EXPECT_EQ(NewManager()->ExecuteTransfer(SubOrders).Code, result) << answer.Content.toStdString();
    EXPECT_EQ(Calls(), result == trSuccess ? "nffsssss" : "nffssssscp");
  }
  Answer('s', {200, "<html>Wartung</html>"});
  Waiting->OnWait = [this] { Request.Aborted = true; };
  EXPECT_EQ(NewManager()->ExecuteTransfer(SubOrders).Code, trAbort);
}

TEST_F(ScriptedShop, APaymentIsCancelledOnlyWhenItsOrderIsGone) {
  using TFate = TOrderCancellation::TPaymentFate;
  const TServedAnswer page{200, "<html>Wartung</html>"}, refusal{409, "<response/>"},
      lost{.Fault = TServerFault::HangUp}, unknown = InEnvelope(404, "InvalidOrderNotFound");
  const struct {
    char Call;
    TServedAnswer Answer;
    const char* Calls;
    TFate Fate;
    bool IsOpen = false;
    TServedAnswer Status = InEnvelope(404, "InvalidOrderNotFound");
    std::optional<TServedAnswer> Again = {};  ///< when that is not the first answer once more
  } cases[] = {{0, {}, "cp", TFate::pfCancelled},
               // In its own words, whatever HTTP says.
               {'c', InEnvelope(404, "InvalidOrderNotFound"), "cp", TFate::pfCancelled},
               {'c', InEnvelope(409, "InternalError"), "c", TFate::pfStands},
               {'c', InEnvelope(503, "InternalError"), "c", TFate::pfOpen, true},
               {'p', InEnvelope(400, "InvalidParameter"), "cp", TFate::pfRefused},
               {'p', {200, "<response/>"}, "cp", TFate::pfRefused},
               // Without them, while it can be reached.
               {'c', {404}, "cscp", TFate::pfCancelled},
               {'c', {409}, "csc", TFate::pfStands},
               {'c', {503}, "csc", TFate::pfOpen, true},
               {'c', {429}, "csc", TFate::pfOpen, true},
               {'c', page, "csc", TFate::pfStands},
               {'p', {200, "OK"}, "cpsp", TFate::pfCancelled},
               {'p', {400}, "cpsp", TFate::pfRefused},
               {'p', {504}, "cpsp", TFate::pfOpen, true},
               // While nobody knows who answers.
               {'p', {200}, "cps", TFate::pfCancelled, false, {404}},
               {'p', {200}, "cps", TFate::pfOpen, true, {200}},
               {'p', page, "cps", TFate::pfOpen, true, {404}},
               {'c', {404}, "cs", TFate::pfOpen, true, {404}},
               // Asked again, it may refuse what it has done, or do what it has refused.
               {'c', {200, "OK"}, "cscp", TFate::pfCancelled, false, unknown, refusal},
               {'p', {200}, "cpsp", TFate::pfCancelled, false, unknown, refusal},
               {'p', {200}, "cpsp", TFate::pfCancelled, false, unknown, lost},
               {'c', {409}, "csc", TFate::pfStands, false, unknown, refusal},
               {'p', {409}, "cpsp", TFate::pfCancelled, false, unknown, Order},
               {'p', {409}, "cpsp", TFate::pfOpen, true, unknown, lost}};
  Prepare(false);
  for (const auto& [call, answer, calls, fate, isOpen, status, again] : cases) {
    SCOPED_TRACE(testing::Message() << call << ' ' << answer.Status << ' ' << answer.Content.data());
    Answer(call, answer);
    if (again) Server.Serve(Paths[call], InTurn({answer, *again}));
    Server.Serve(Paths['s'], status);
    Basket().SetOrderNotes({{poPayPal, "4711", true}, {{{"VELM7", "9"}, true}}, coYes});
    TKavOrder kavOrder(Basket(), Program.Settings(), Request);
    const TOrderCancellation outcome = CancelNotedOrders(Basket(), kavOrder);
    EXPECT_EQ(Calls(), calls);
    EXPECT_EQ(outcome.PaymentFate, fate);
    EXPECT_EQ(outcome.IsOpen(), isOpen);
    EXPECT_EQ(Basket().GetOrderNotes().Complete, coNo);
    EXPECT_EQ(Basket().GetOrderNotes().IsEmpty(), fate == TFate::pfCancelled);
    ForgetRefused(Basket(), outcome);
    EXPECT_EQ(Basket().GetOrderNotes().IsEmpty(), !isOpen) << "or nobody could ever order again";
    EXPECT_EQ(Basket().GetPaymentId().isEmpty(), !isOpen);
  }
}

TEST_F(ScriptedShop, OnlyItsOwnWordPlacesAnOrderAndNoOtherAnswerKeepsItOpenForEver) {
  Prepare(false);
  TKavOrder kavOrder(Basket(), Program.Settings(), Request);
  const std::vector<TKavOrderInfo> orders{{"VELM7", "9"}};
  const TServedAnswer unknown = InEnvelope(404, "InvalidOrderNotFound"), page{200, "<html>Wartung</html>"};
  const struct {
    TServedAnswer Answer, ForUnknownOrder;
    TShopAnswer Means;
  } cases[] = {{Status("true"), unknown, saDone},
               {{200, "<response/>"}, unknown, saRefused},
               {{200, "OK"}, unknown, saRefused},
               {page, unknown, saRefused},
               {{500}, unknown, saRefused},
               {{502}, unknown, saNone},
               {page, page, saNone},
               {{404}, {404}, saNone}};
  for (const auto& [answer, forUnknownOrder, means] : cases) {
    SCOPED_TRACE(testing::Message() << answer.Status << ' ' << answer.Content.data());
    Server.Serve(Paths['r'], answer);
    Server.Serve(Paths['s'], [&](const TServedCall& call) {
      return call.Target.contains("VELM7") ? answer : forUnknownOrder;
    });
    EXPECT_EQ(kavOrder.AreWhole(orders), means);
    EXPECT_EQ(kavOrder.ReleaseAgain(orders), means);
  }
}

TEST_F(ScriptedShop, APaymentThatPerhapsWasMadeIsForgottenUnlessItsProviderKnowsBetter) {
  Prepare(false);
  Answer('p', {400});
  for (const bool wasPaid : {true, false}) {
    Basket().SetOrderNotes({{poKlarna, "K1", false}, {}, coNo});
    TKavOrder kavOrder(Basket(), Program.Settings(), Request);
    const auto outcome = CancelNotedOrders(Basket(), kavOrder, [&](const auto&) { return wasPaid; });
    EXPECT_EQ(outcome.HasRefusal(), wasPaid);
    EXPECT_EQ(Basket().GetOrderNotes().IsEmpty(), !wasPaid) << "until the customer has read of it";
  }
}

TEST_F(ScriptedShop, OnAFullDiskNoOrderIsMadeOrCancelledThatTheFileTellsOtherwise) {
  Prepare(false);
  const std::pair<const char*, const char*> cases[] = {{"/api/order", "ncp"},
                                                       {"/api/order/VELM7/9/file", "nfcp"}};
  for (const auto& [path, calls] : cases) {
    Answer(0, {});
    std::optional<TFullDisk> disk;
    Server.Serve(path, [&](const TServedCall&) {
      disk.emplace(100);
      return Order;
    });
    const auto manager = NewManager();
    EXPECT_THROW(manager->ExecuteTransfer(SubOrders), EUserException);
    manager->CancelCreatedOrders();
    EXPECT_EQ(Calls(), calls);
  }

  Answer(0, {});
  Basket().SetOrderNotes({{poPayPal, "4711", true}, {{{"VELM7", "9"}, true}}, coPerhaps});
  TKavOrder kavOrder(Basket(), Program.Settings(), Request);
  {
    const TFullDisk disk(100);
    const TOrderCancellation outcome = CancelNotedOrders(Basket(), kavOrder);
    EXPECT_TRUE(outcome.HasRefusal() && Calls().empty()) << "the file would go on calling it placed";
    ForgetRefused(Basket(), outcome);
    EXPECT_EQ(Basket().GetOrderNotes().Complete, coPerhaps);
  }
  {
    const TFullDisk disk(100);
    EXPECT_FALSE(OrderNotes::Change(Basket(), [](TOrderNotes& notes) { notes = {}; }));
    EXPECT_EQ(Basket().GetOrderNotes().Complete, coNo) << "or the next order would count as placed";
  }
}

TEST_F(ScriptedShop, ASilentShopHoldsNobodyUpWhoWantsToStop) {
  Prepare(false);
  Answer(0, {});
  for (const char call : {'f', 'c'}) Server.Serve(Paths[call], {.Fault = TServerFault::Silent});
  const TOrderPace twentyfold{Waiting, 0.05};
  TUploadManager manager(Basket(), Program.Settings(), Request, "4711", twentyfold);
  QTimer::singleShot(300, [this] { Request.Aborted = true; });
  QElapsedTimer time;
  time.start();
  EXPECT_EQ(manager.ExecuteTransfer(SubOrders).Code, trAbort);
  EXPECT_LT(time.elapsed(), 5000) << "the file alone would have had 7.8 seconds";
  EXPECT_EQ(Calls(), "nfc");
  EXPECT_EQ(Basket().GetOrderNotes().Orders.size(), 1U);
}

}  // namespace
