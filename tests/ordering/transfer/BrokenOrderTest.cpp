#include "../../basket/ui/BasketFixture.h"
#include "basket/context/TransferParams.h"
#include "ordering/transfer/OnlineTransferModule.h"
#include "ordering/transfer/OrderSettlement.h"
#include "ordering/transfer/frmOnlineTransfer.h"
#include "sampleshop/OrderService.h"
#include "support/OrderProgram.h"
#include "support/Pictures.h"
#include "support/UnreliableLine.h"

#include <QAbstractEventDispatcher>
#include <QProgressBar>
#include <QPushButton>

namespace {

struct TNoWaiting : IWaitingTools {
  void Wait(int, quint32) override {}
};

enum TMoment { AnswersAreLost, EndsAfter, EndsBefore, LosesOneAnswer, Freezes };

/// How an order is paid, and how many sub-orders it has.
struct TWay {
  const char* Name;
  TPaymentOption Payment;
  bool IsPaidElsewhere;
  size_t SubOrders;
  TMoment LastMoment;  ///< of those that are tried: ways that differ in little need not all
};

void PrintTo(const TWay& way, std::ostream* out) { *out << way.Name; }

/// The basket's window and the real transfer, with a line to the shop that fails where a test says.
class BrokenOrder : public TBasketFixture {
 protected:
  BrokenOrder() {
    for (const char* name : {"Connections.xml", "Portal.xml"})
      CopyFileTo(QString("portal/") + name, ResourcesFolder() + name);
    PointPortalAt(ResourcesFolder(), Line.Port());
    // The pages of the transfer would only take time.
    QFile::remove(ResourcesFolder() + "Html");
    Restart();
  }
  ~BrokenOrder() override { TContext<IOrderSettlement>::SetInstance(nullptr); }

  void Prepare(const TWay& way) {
    Line.Mend();
    Line.ForgetCalls();
    AddPrints("p", {{Print, 60}});
    WriteFileSafely(FileOf("p"), ReadFile(FileOf("p")).replace("3000", "600").replace("2000", "400"));
    static const QByteArray photo = EncodeJpeg(PhotoLike(600, 400));
    TOrderProgram::Put("p", "Images/IMG0.JPG", photo);
    if (way.SubOrders > 1) {
      AddDesigned("a", Canvas);
      TOrderProgram::Save(*TOrderProgram::NewDocument(), "a");
    }
    SetCustomer();
    Basket().SetDelivery(doHome);
    Basket().SetPayment(way.Payment);
    if (way.IsPaidElsewhere) Basket().SetPaymentId(Pay(way.Payment));
    CopyFolder(Settings().GetProjectsPath(), ProgramFolder() + "Kept", TExisting::Replace);
    OpenProgram();
  }
  void OpenProgram(double paceFactor = 1) {
    TMvpRegistry modules;
    const TOrderPace pace{std::make_shared<TNoWaiting>(), paceFactor};
    TContext<IOrderSettlement>::SetInstance(std::make_shared<TOrderSettlement>(TWasPaid(), pace));
    RegisterOnlineTransferModule(modules, pace);
    Controller().AddModule(*modules.GetItems(0));
    AddModule("EXTERNALPAYMENT", [this](const TActionParam& param) {
      const auto params = std::dynamic_pointer_cast<IOnlineTransferParams>(param);
      params->SetPurchaseId(Pay(Basket().GetPayment()));
      OrderNotes::NotePayment(Basket(), {Basket().GetPayment(), params->GetPurchaseId(), true});
      Controller().ExecuteOnTop("ONLINETRANSFER", param);
      Controller().Back();
    });
    OpenBasket();
    Click("chbTerms");
  }

  QString Pay(TPaymentOption payment) {
    const QString id = "PAID" + QString::number(Shop->Purchases().Confirmed().size());
    Shop->Purchases().Confirm(TPaymentOptionHelper::ToLaborString(payment), id, 100'000);
    return id;
  }

  /// What a killed program leaves behind is what lay on the disk at that moment; the shop hears no more of
  /// it.
  void Kill() {
    CloseProgram();
    CopyFolder(ProgramFolder() + "Kept", Settings().GetProjectsPath(), TExisting::Replace);
    WriteFileSafely(ResourcesFolder() + "Basket.xml", Saved);
    Restart();
    TakeTold();
    OpenProgram();
  }
  /// Of the calls with `part` in their path, the line fails at the `call`-th.
  void BuyWhile(TMoment moment, int call, const QByteArray& part = {}) {
    const auto save = [this] { Saved = ReadFile(ResourcesFolder() + "Basket.xml"); };
    switch (moment) {
      case AnswersAreLost:
        return BuyWhile(call, part, TUnreliableLine::CutAfter);
      case LosesOneAnswer:
        return BuyWhile(call, part, TUnreliableLine::LostOnce);
      case Freezes:
        // Without that hurry each of the calls would wait half a minute. Cancellations have less time anyway,
        // and those before the frozen one must get through.
        CloseProgram();
        OpenProgram(part.isEmpty() ? 0.001 : 0.05);
        BuyWhile(call, part, TUnreliableLine::Frozen);
        CloseProgram();
        return OpenProgram();
      case EndsBefore:
      case EndsAfter:
        BuyWhile(call, part, moment == EndsBefore ? TUnreliableLine::Cut : TUnreliableLine::CutAfter, save);
        Kill();
    }
  }
  void BuyWhile(int call, const QByteArray& part, TUnreliableLine::TFault fault,
                const std::function<void()>& before = {}) {
    Line.FailAt(call, fault, before, part);
    Click("btnForward");
    EXPECT_GE(std::ranges::count_if(Line.Calls(), [&](const auto& path) { return path.contains(part); }),
              call);
  }

  /// The last one that was created has at least one file.
  bool HasSentFileOf(qsizetype order) const {
    const QByteArrayList calls = Line.Calls();
    return calls.count("/api/order") == order && calls.size() >= calls.lastIndexOf("/api/order") + 3;
  }

  std::vector<TOrderService::TOrder> Accepted() {
    auto orders = Shop->Service<TOrderService>().Orders();
    std::erase_if(orders, [](const auto& order) { return order.State != "accepted"; });
    return orders;
  }
  QByteArrayList ChargedPurchases() {
    QByteArrayList charged;
    for (const QByteArray& line : Shop->Purchases().Confirmed()) {
      const QByteArray purchase = line.left(line.lastIndexOf(' '));
      if (!Shop->Purchases().Cancelled().contains(purchase)) charged << purchase;
    }
    return charged;
  }
  /// An order that the shop prints has been named, and a payment that was called cancelled is cancelled.
  void ExpectTruth(const QString& told) {
    for (const auto& order : Accepted())
      EXPECT_TRUE(told.contains(order.Id.mid(4))) << qPrintable(told + " says nothing of " + order.Id);
    if (told.contains("wird automatisch storniert")) {
      EXPECT_TRUE(ChargedPurchases().isEmpty()) << qPrintable(told);
    }
    if (told.contains("Ihre Auftragsnummer")) {
      EXPECT_FALSE(Accepted().empty()) << qPrintable(told);
    }
  }
  void ExpectOneOrder(const TWay& way) {
    const auto accepted = Accepted();
    EXPECT_EQ(accepted.size(), way.SubOrders);
    const QByteArrayList charged = ChargedPurchases();
    const bool isPaidOnline = way.Payment != poInvoice;
    EXPECT_EQ(charged.size(), isPaidOnline ? 1 : 0);
    for (const auto& order : accepted)
      EXPECT_EQ(order.Document()->Root().Child("payment").AttributeOr("info"),
                charged.value(0).split(' ').value(1));
  }

  TUnreliableLine Line{Shop->Address()};
  QByteArray Saved;
};

constexpr TWay Ways[] = {
    {"Invoice", poInvoice, false, 1, LosesOneAnswer},    {"PayPal", poPayPal, false, 1, Freezes},
    {"Klarna", poKlarna, false, 1, EndsAfter},           {"PaidElsewhere", poPayPal, true, 1, EndsAfter},
    {"TwoOnAnInvoice", poInvoice, false, 2, EndsBefore}, {"TwoWithPayPal", poPayPal, false, 2, Freezes}};

class BrokenAtEveryCall : public BrokenOrder, public testing::WithParamInterface<TWay> {};

TEST_P(BrokenAtEveryCall, LeavesOneOrderAndOnePaymentAfterTheNextKaufen) {
  const TWay& way = GetParam();
  Prepare(way);
  Line.DelayMs = 60;
  Click("btnForward");
  Line.DelayMs = 0;
  const QByteArrayList calls = Line.Calls();
  ExpectTruth(TakeTold());
  ExpectOneOrder(way);
  for (int call = 1; call <= calls.size(); ++call) {
    // Of the files of an order, the first and the last; of two orders, what one alone does not have.
    const QByteArray path = calls[call - 1];
    const bool isKnown = way.SubOrders > 1 && call <= calls.indexOf("/api/order/status");
    if (isKnown || (path == calls.value(call - 2) && path == calls.value(call))) continue;
    for (int moment = AnswersAreLost; moment <= way.LastMoment; ++moment) {
      SCOPED_TRACE(testing::Message() << path.toStdString() << " is call " << call << ", moment " << moment);
      CloseProgram();
      Shop.Clear();
      Prepare(way);
      BuyWhile(TMoment(moment), call);
      const QString told = TakeTold();
      if (moment != EndsBefore && moment != EndsAfter) ExpectTruth(told);
      Line.Mend();
      if (IsOpen()) Click("btnForward");
      ExpectTruth(told + TakeTold());
      ExpectOneOrder(way);
      ASSERT_FALSE(HasFailure());
    }
  }
}

INSTANTIATE_TEST_SUITE_P(, BrokenAtEveryCall, testing::ValuesIn(Ways), testing::PrintToStringParamName());

TEST_F(BrokenOrder, ACancellationThatFailsIsMadeUpForByTheNextKaufen) {
  // The customer cancels once a file has arrived: of one order, or of the second. Then the shop is asked to
  // cancel each order, and last the payment.
  const struct {
    const TWay& Way;
    int Cancellations;
    std::vector<TMoment> Moments;
  } cases[] = {{Ways[1], 2, {AnswersAreLost, EndsAfter, EndsBefore, LosesOneAnswer}},
               {Ways[5], 3, {EndsAfter, LosesOneAnswer, Freezes}}};
  for (const auto& [way, cancellations, moments] : cases)
    for (int call = 1; call <= cancellations; ++call)
      for (const TMoment moment : moments) {
        SCOPED_TRACE(testing::Message() << way.Name << ", call " << call << ", moment " << moment);
        CloseProgram();
        Shop.Clear();
        Prepare(way);
        {
          QObject listener;
          QObject::connect(QAbstractEventDispatcher::instance(), &QAbstractEventDispatcher::awake, &listener,
                           [this, orders = way.SubOrders] {
                             if (!MainWindow()) return;
                             for (auto* window : MainWindow()->findChildren<TfrmOnlineTransfer*>())
                               if (window->lblCancel->isEnabled() && HasSentFileOf(orders))
                                 window->lblCancel->click();
                           });
          BuyWhile(moment, call, "/cancel");
        }
        const QString told = TakeTold();
        if (moment != EndsBefore && moment != EndsAfter) {
          EXPECT_TRUE(told.startsWith("Sie haben die Auftragsgenerierung abgebrochen.")) << qPrintable(told);
          ExpectTruth(told);
        }
        Line.Mend();
        Click("btnForward");
        ExpectTruth(TakeTold());
        ExpectOneOrder(way);
        ASSERT_FALSE(HasFailure());
      }
}

TEST_F(BrokenOrder, ASettlementThatFailsIsMadeUpForByTheNextKaufen) {
  const TWay& way = Ways[5];
  // Where the program ends first, and what the next "Kaufen" then asks: to cancel both orders and their
  // payment, or to release what is whole.
  const struct {
    const char* EndsAt;
    int Time;
    const char* Asks;
    int Questions;
  } cases[] = {{"/file", 5, "/cancel", 3}, {"/release", 1, "/release", 1}};
  for (const auto& [endsAt, time, asks, questions] : cases)
    for (int call = 1; call <= questions; ++call)
      for (const TMoment moment : {EndsAfter, LosesOneAnswer}) {
        SCOPED_TRACE(testing::Message() << endsAt << ", call " << call << ", moment " << moment);
        CloseProgram();
        Shop.Clear();
        Prepare(way);
        BuyWhile(EndsBefore, time, endsAt);
        Line.ForgetCalls();
        BuyWhile(moment, call, asks);
        const QString told = TakeTold();
        Line.Mend();
        Click("btnForward");
        ExpectTruth(told + TakeTold());
        ExpectOneOrder(way);
        ASSERT_FALSE(HasFailure());
      }
}

TEST_F(BrokenOrder, WithoutTheShopNothingIsOrderedOrPaidUntilTheOldOrderIsSettled) {
  Prepare(Ways[1]);
  BuyWhile(AnswersAreLost, 4);
  EXPECT_TRUE(TakeTold().contains("Ihr Auftrag 100001 ist möglicherweise schon vollständig angekommen."));
  Click("btnForward");
  const QString told = TakeTold();
  EXPECT_TRUE(told.contains("Deshalb wird jetzt nichts bestellt und nichts bezahlt.")) << qPrintable(told);
  EXPECT_TRUE(told.contains("Ihre Zahlung über PayPal wird storniert,\rsobald Sie")) << qPrintable(told);
  EXPECT_EQ(Shop->Purchases().Confirmed().size(), 1);

  bool isBurning = false;
  AddModule("CDBURNING", [&](const TActionParam&) {
    isBurning = true;
    Controller().Back();
  });
  Click("rbtShop");
  Click("rbtBurning");
  Click("btnForward");
  EXPECT_TRUE(isBurning) << "a disc needs no shop";
  EXPECT_TRUE(TakeTold().startsWith("Eine frühere Bestellung ist noch offen,"));
  EXPECT_FALSE(Basket().GetOrderNotes().IsEmpty());
}

TEST_F(BrokenOrder, AnOrderThatMayHaveBeenConfirmedIsNeverCancelledWithoutAWord) {
  Prepare(Ways[1]);
  BuyWhile(AnswersAreLost, 4);
  Line.Mend();
  TakeTold();
  User->Answer = ctNo;
  Click("btnForward");
  const QString told = TakeTold();
  EXPECT_TRUE(
      told.startsWith("Ihre letzte Bestellung wurde nicht abgeschlossen.\r\rIhr Auftrag 100001 ist "
                      "storniert.\r\rIhre Zahlung über PayPal ist storniert."))
      << qPrintable(told);
  EXPECT_TRUE(Accepted().empty() && ChargedPurchases().isEmpty());
  User->Answer = ctYes;
  Click("btnForward");
  ExpectTruth(TakeTold());
  ExpectOneOrder(Ways[1]);
}

TEST_F(BrokenOrder, WhatTheShopDoesNotCancelIsNamedOnceAndThenTheCustomerCanOrder) {
  Prepare(Ways[1]);
  const struct {
    const char *Refuses, *Told;
  } cases[] = {
      {"/api/order/VELM5/7/cancel",
       "Ihr Auftrag 5 konnte nicht storniert werden und bleibt bestehen.\rDas gilt auch für Ihre Zahlung "
       "über PayPal.\rBitte wenden Sie sich an unseren Kundendienst:"},
      {"/api/order/470/cancelPayment",
       "Ihre Zahlung über PayPal mit der Nummer P1 konnte nicht storniert werden.\rBitte wenden"}};
  for (const auto& [refuses, expected] : cases) {
    Line.Serve("/api/order/VELM5/7/cancel", {404});
    Line.Serve(refuses, {409});
    Basket().SetOrderNotes({{poPayPal, "P1", true}, {{{"VELM5", "7"}}}, coNo});
    Click("btnForward");
    const QString told = TakeTold();
    EXPECT_TRUE(told.contains(expected)) << qPrintable(told);
    EXPECT_TRUE(Basket().GetOrderNotes().IsEmpty());
    EXPECT_TRUE(Shop->Purchases().Confirmed().isEmpty()) << "this click orders nothing";
  }
  Click("btnForward");
  ExpectTruth(TakeTold());
  ExpectOneOrder(Ways[1]);
}

}  // namespace
