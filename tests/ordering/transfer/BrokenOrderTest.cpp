/*
 * Breaks an order at one call to the shop after another and checks that the next click on "Kaufen"
 * still leaves exactly one order, paid at most once. An undisturbed run first records the calls;
 * these then get their accidents one at a time, with the whole scene set up afresh before it.
 * After an accident the line is mended, the customer clicks again unless an order number was told,
 * and the shop's orders, the payments and the basket's notes are compared. The last tests set up
 * single situations and check the words that the customer reads.
 */
#include "BrokenOrderFixture.h"
#include "ordering/transfer/frmOnlineTransfer.h"

#include <QAbstractEventDispatcher>
#include <QPushButton>

namespace {

constexpr TWay PayPal{"PayPal", poPayPal, false, 1}, TwoWithPayPal{"TwoWithPayPal", poPayPal, false, 2};
// Klarna is not offered for several sub-orders.
constexpr TWay Ways[] = {{"Invoice", poInvoice, false, 1},        PayPal,
                         {"Klarna", poKlarna, false, 1},          {"PaidElsewhere", poPayPal, true, 1},
                         {"TwoOnAnInvoice", poInvoice, false, 2}, TwoWithPayPal};

using TFault = TUnreliableLine::TFault;
using TAccidents = std::span<const TAccident>;
// Named apart from the list because single tests use them too. The leading flag separates before
// from after: with true the shop has already received the call, so the two sides may differ about
// what was done.
constexpr TAccident ShopStopsAfter{"the shop stops after it", {true}},
    ProgramEndsBefore{"the program ends before it", {false}, TAccident::Program},
    ProgramEndsAfter{"the program ends after it", {true}, TAccident::Program};
// The order counts: WithoutSilence takes the first six, so a silent accident belongs at the end.
constexpr TAccident All[] = {{"the shop stops before it", {false}},
                             ShopStopsAfter,
                             ProgramEndsBefore,
                             ProgramEndsAfter,
                             {"the shop is started again before it", {false, TFault::Once}, TAccident::Shop},
                             {"the shop is started again after it", {true, TFault::Once}, TAccident::Shop},
                             {"the shop freezes", {false, TFault::UntilMended, true}},
                             {"every answer comes too late from it on", {true, TFault::AnswersOnly, true}}};
// Silence takes half a second a time, and ends like a lost connection but for the words.
constexpr TAccidents WithoutSilence = TAccidents(All).first(6);

constexpr char WebPage[] = "<html><body>Wir sind gleich wieder da.</body></html>", Plain[] = "page not found";
/// Somebody else answers in the shop's place. Where each costs too much time, the first ones stand for all.
constexpr TAccident ForeignAnswers[] = {
    {"a web page with 200 stands in its place after it", {true, TFault::UntilMended, false, 200, WebPage}},
    {"a plain 404 stands in its place", {false, TFault::UntilMended, false, 404, Plain}},
    {"a plain 404 stands there once", {false, TFault::Once, false, 404, Plain}},
    {"a web page with 200 stands in its place", {false, TFault::UntilMended, false, 200, WebPage}},
    {"a web page with 404 stands in its place", {false, TFault::UntilMended, false, 404, WebPage}},
    {"a web page with 500 stands in its place", {false, TFault::UntilMended, false, 500, WebPage}},
    {"an empty 200 stands in its place", {false, TFault::UntilMended, false, 200}},
    {"a web page with 200 hides every answer", {true, TFault::AnswersOnly, false, 200, WebPage}},
    {"a web page with 404 hides every answer", {true, TFault::AnswersOnly, false, 404, WebPage}},
    {"a web page with 500 hides every answer", {true, TFault::AnswersOnly, false, 500, WebPage}},
    {"a plain 404 hides every answer", {true, TFault::AnswersOnly, false, 404, Plain}},
    {"an empty 200 hides every answer", {true, TFault::AnswersOnly, false, 200}}};

/// Has accidents happen at each call of one click on "Kaufen".
class BrokenAtEveryCall : public BrokenOrder {
 protected:
  /// Leads to the moment before that click, with a program of that pace.
  using TBegin = std::function<void(double pace)>;

  // Gives the list that BreakEach goes through. It is copied before the check, because the check
  // may click again and add calls of its own.
  QByteArrayList CallsOf(const TBegin& begin) {
    begin(1);
    Click("btnForward");
    const QByteArrayList calls = Line.Calls();
    ExpectOneOrderAfterNextKaufen(TakeTold());
    return calls;
  }
  /// `part`: the calls are all those with that in their path.
  void BreakEach(const QByteArrayList& calls, TAccidents accidents, const TBegin& begin,
                 const QByteArray& part = {}) {
    for (int call = 1; call <= calls.size(); ++call) {
      // Of the files of an order, the first and the last.
      const QByteArray path = calls[call - 1];
      // Calls are counted from 1, so value(call - 2) is the one before and value(call) the one
      // after. Of four equal paths in a row, the second and third are skipped. Past either end
      // value() gives an empty array, so the first and the last call of the list are tried.
      if (path == calls.value(call - 2) && path == calls.value(call)) continue;
      for (const TAccident& accident : accidents) {
        SCOPED_TRACE(testing::Message()
                     << path.toStdString() << " is call " << call << ", " << accident.Name);
        // In a hurry, for a silent call would take half a minute; but the calls before it must get through.
        double pace = accident.Fault.IsSilent ? 0.001 : 1;
        // A silent accident is tried at 0.001, then 0.01, 0.1 and about 1, until its call is
        // reached, with a fresh start for each attempt. The others begin at 1, so for them a call
        // that is not made fails at once.
        for (begin(pace); !BuyWith(accident, call, part); begin(pace)) {
          ASSERT_LT(pace, 1) << "the call is not made";
          TakeTold();
          pace *= 10;
        }
        const QString told = TakeTold();
        // Kill() throws away what the ended program had told, so the shop may hold an order that
        // no message has named yet.
        if (accident.Restarts != TAccident::Program) ExpectNothingHidden(told);
        ExpectWholeOrdersPaid();
        ExpectOneOrderAfterNextKaufen(told);
        // HasFailure() covers the whole test, so after a failure a further BreakEach stops at its
        // first accident too.
        ASSERT_FALSE(HasFailure());
      }
    }
  }
  /// Who has read an order's number does not click again.
  void ExpectOneOrderAfterNextKaufen(const QString& told) {
    Line.Mend();
    if (!told.contains("Ihre Auftragsnummer")) Click("btnForward");
    // The messages of both clicks count together: an order named after the accident needs no
    // second mention.
    ExpectNothingHidden(told + TakeTold());
    ExpectOneOrder();
  }
};

TEST_F(BrokenAtEveryCall, ACancellationIsMadeUpForByTheNextKaufen) {
  // The customer cancels once a file of the last sub-order has arrived.
  const auto isLastUnderWay = [this] {
    // The exact path "/api/order" stands here once for each order that was begun. The list keeps
    // growing during the next "Kaufen", whose first order makes the count 3, so that one is not
    // cancelled again.
    const QByteArrayList calls = Line.Calls();
    return calls.count("/api/order") == 2 && calls.last().endsWith("/file") &&
           calls[calls.size() - 2].endsWith("/file");
  };
  QObject listener;
  // The transfer runs inside Click(), so the test gets its turn through the event dispatcher. The
  // window can be missing, because some accidents close and reopen the program while the listener
  // lives.
  QObject::connect(QAbstractEventDispatcher::instance(), &QAbstractEventDispatcher::awake, &listener, [&] {
    if (!MainWindow()) return;
    for (auto* window : MainWindow()->findChildren<TfrmOnlineTransfer*>())
      if (window->lblCancel->isEnabled() && isLastUnderWay()) window->lblCancel->click();
  });
  const TBegin begin = [this](double pace) { Prepare(TwoWithPayPal, pace); };
  const QByteArray part = "/cancel";
  QByteArrayList calls = CallsOf(begin);
  // "/cancelPayment" contains "/cancel" as well, so the payment stays in the list beside the two
  // orders.
  calls.removeIf([&](const QByteArray& path) { return !path.contains(part); });
  EXPECT_EQ(calls.size(), 3) << "two orders and their payment";
  BreakEach(calls, WithoutSilence, begin, part);
  BreakEach(calls, TAccidents(ForeignAnswers).first(3), begin, part);
}

// Two accidents befall one order: the first ends the program, the second strikes while the next
// click settles what was left behind.
TEST_F(BrokenAtEveryCall, ASettlementIsMadeUpForByTheNextKaufen) {
  // Where the program ends first: with orders that lack the last file, that have it, and that are noted as
  // whole.
  const struct {
    const TAccident& Ends;
    const char* At;
    int Time;
    QByteArrayList Asks;
  } cases[] = {{ProgramEndsBefore, "/file", 6, {"status", "status", "cancel", "cancel", "cancelPayment"}},
               {ProgramEndsAfter, "/file", 6, {"status", "status", "release"}},
               {ProgramEndsBefore, "/release", 1, {"release"}}};
  for (const auto& [ends, at, time, asks] : cases) {
    // The pace can be ignored, since WithoutSilence leads BreakEach to pass 1. Forgetting the
    // calls last makes the numbers start with the settlement.
    const TBegin begin = [&](double) {
      Prepare(TwoWithPayPal);
      EXPECT_TRUE(BuyWith(ends, time, at));
      Line.ForgetCalls();
    };
    QByteArrayList calls = CallsOf(begin);
    // From "/api/order" on, the calls belong to a new order. If the old one is released instead,
    // there may be no such call, and the list stays whole.
    if (calls.contains("/api/order")) calls.resize(calls.indexOf("/api/order"));
    ASSERT_EQ(calls.size(), asks.size());
    for (int i = 0; i < calls.size(); ++i) EXPECT_TRUE(calls[i].endsWith('/' + asks[i])) << calls[i].data();
    BreakEach(calls, WithoutSilence, begin);
  }
}

class BrokenOrderOfEveryWay : public BrokenAtEveryCall, public testing::WithParamInterface<TWay> {};

TEST_P(BrokenOrderOfEveryWay, IsMadeOnceByTheNextKaufen) {
  const TWay& way = GetParam();
  const TBegin begin = [&](double pace) { Prepare(way, pace); };
  const QByteArrayList calls = CallsOf(begin);
  // True for PayPal and TwoWithPayPal, which get all eight accidents; the other four ways get six.
  const bool isEachTried = way.Payment == poPayPal && !way.IsPaidElsewhere;
  BreakEach(calls, isEachTried ? All : WithoutSilence, begin);
  const TAccidents foreign = ForeignAnswers;
  if (isEachTried) BreakEach(calls, way.SubOrders == 1 ? foreign : foreign.first(1), begin);
}

// The test names end in what PrintTo writes, so the name of a way has to be unique and free of
// spaces and punctuation.
INSTANTIATE_TEST_SUITE_P(, BrokenOrderOfEveryWay, testing::ValuesIn(Ways), testing::PrintToStringParamName());

TEST_F(BrokenOrder, WithoutTheShopNothingIsOrderedOrPaidUntilTheOldOrderIsSettled) {
  Prepare(PayPal);
  EXPECT_TRUE(BuyWith(ShopStopsAfter, 4));
  EXPECT_TRUE(TakeTold().contains("Ihr Auftrag 100001 ist möglicherweise schon vollständig angekommen."));
  Click("btnForward");
  const QString told = TakeTold();
  EXPECT_TRUE(told.contains("Deshalb wird jetzt nichts bestellt und nichts bezahlt.")) << qPrintable(told);
  EXPECT_TRUE(told.contains("Ihre Zahlung über PayPal wird storniert,\rsobald Sie")) << qPrintable(told);
  // Still the one payment of the first click: the second click made none.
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
  Prepare(PayPal);
  EXPECT_TRUE(BuyWith(ShopStopsAfter, 4));
  Line.Mend();
  // Drops what was told at the accident, so that told below holds the words of the next click
  // alone.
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
  ExpectNothingHidden(TakeTold());
  ExpectOneOrder();
}

TEST_F(BrokenOrder, AShopOfFewWordsKeepsNobodyFromOrdering) {
  Line.Serve("/api/order/status", {200, "<response/>"});
  for (const char* nod : {"OK", ""}) {
    Prepare(PayPal);
    // What it has done, it refuses to do again.
    for (const char* path : {"/api/order/VELM5/7/cancel", "/api/order/470/cancelPayment"})
      Line.Serve(path, InTurn({{200, nod}, {409, "<response/>"}}));
    // Notes written by hand take the place of an order that an earlier click left open.
    Basket().SetOrderNotes({{poPayPal, "P1", true}, {{{"VELM5", "7"}}}, coPerhaps});
    Click("btnForward");
    EXPECT_TRUE(TakeTold().contains("Ihre Zahlung über PayPal ist storniert."));
    ExpectOneOrder();
  }
}

TEST_F(BrokenOrder, WhatTheShopDoesNotCancelIsNamedOnceAndThenTheCustomerCanOrder) {
  Prepare(PayPal);
  const struct {
    const char *Refuses, *Told;
  } cases[] = {
      {"/api/order/VELM5/7/cancel",
       "Ihr Auftrag 5 konnte nicht storniert werden und bleibt bestehen.\rDas gilt auch für Ihre Zahlung "
       "über PayPal.\rBitte wenden Sie sich an unseren Kundendienst:"},
      {"/api/order/470/cancelPayment",
       "Ihre Zahlung über PayPal mit der Nummer P1 konnte nicht storniert werden.\rBitte wenden"}};
  for (const auto& [refuses, expected] : cases) {
    // The order of these two lines matters: in the first case both name the same path, and the 409
    // has to replace the 404. In the second the order keeps its 404 and the payment is refused.
    Line.Serve("/api/order/VELM5/7/cancel", {404});
    Line.Serve(refuses, {409});
    Basket().SetOrderNotes({{poPayPal, "P1", true}, {{{"VELM5", "7"}}}, coNo});
    Click("btnForward");
    const QString told = TakeTold();
    EXPECT_TRUE(told.contains(expected)) << qPrintable(told);
    // The notes are dropped although the shop refused, or the click after the loop would meet the
    // same refusal again.
    EXPECT_TRUE(Basket().GetOrderNotes().IsEmpty());
    EXPECT_TRUE(Shop->Purchases().Confirmed().isEmpty()) << "this click orders nothing";
  }
  Click("btnForward");
  ExpectNothingHidden(TakeTold());
  ExpectOneOrder();
}

}  // namespace
