/*
 * Drives the real transfer window from a click on "Kaufen" to an order number or an error message,
 * against the sample shop. The click returns when the transfer is over, so BuyAnd uses the event
 * dispatcher to let a test cancel, close, save or fill the disk at a chosen moment. Afterwards the
 * tests compare what the customer was told, the states of the shop's orders, and whether the
 * basket is back or emptied. Two tests hand an error straight to TTransferMessages and check the
 * wording alone.
 */
#include "../../basket/ui/BasketFixture.h"
#include "ordering/generation/IDesignServiceImageGetter.h"
#include "ordering/generation/OrderFolders.h"
#include "ordering/transfer/OnlineTransferModule.h"
#include "ordering/transfer/TransferMessages.h"
#include "ordering/transfer/frmMsgImagesError.h"
#include "ordering/transfer/frmOnlineTransfer.h"
#include "platform/images/Jpeg.h"
#include "platform/print/PrinterChoice.h"
#include "sampleshop/OrderService.h"
#include "support/FullDisk.h"
#include "support/Pictures.h"

#include <QAbstractEventDispatcher>
#include <QPlainTextEdit>
#include <QProgressBar>
#include <QPushButton>

namespace {

/// Two prints in the basket's window, with the real transfer behind "Kaufen".
class TransferWindow : public TBasketFixture {
 protected:
  TransferWindow() {
    AddPrints("p", {{Print, 2}, {Print, 1}});
    // Encoded once and shared by the tests of a run; both prints get the same picture under
    // different names.
    static const QByteArray photo = EncodeJpeg(PhotoLike(3000, 2000));
    CreateFolder(FolderOf(Photo(0)));
    for (const int index : {0, 1}) WriteFileSafely(Photo(index), photo);
    Basket().SetDelivery(doHome);
    Basket().SetPayment(poInvoice);
    TMvpRegistry modules;
    RegisterOnlineTransferModule(modules);
    Controller().AddModule(*modules.GetItems(0));
    OpenBasket();
    Click("chbTerms");
  }

  static QString Photo(int index) {
    return Settings().GetProjectsPath() + QString("p/Images/IMG%1.JPG").arg(index);
  }

  using TMoment = std::function<bool(TfrmOnlineTransfer&)>;
  // Compares just the beginning of the label, so InStep(7) holds for "Schritt 7/8: " whatever text
  // follows.
  static TMoment InStep(int step) {
    return [step](TfrmOnlineTransfer& window) {
      return window.lblAction->text().startsWith(QString("Schritt %1/8: ").arg(step));
    };
  }

  /// Presses "Kaufen", and acts the first time that the transfer lets its window breathe at that moment.
  static void BuyAnd(const TMoment& moment, const std::function<void(TfrmOnlineTransfer&)>& act) {
    bool hasActed = false;
    QObject listener;
    // The connection ends with the listener when this method returns, so the next order is not
    // disturbed by an old act.
    QObject::connect(QAbstractEventDispatcher::instance(), &QAbstractEventDispatcher::awake, &listener, [&] {
      for (auto* window : MainWindow()->findChildren<TfrmOnlineTransfer*>())
        if (!hasActed && window->isVisible() && moment(*window)) {
          // Set before act, which may let events run itself; the listener would otherwise be
          // entered again and act twice.
          hasActed = true;
          act(*window);
        }
    });
    Click("btnForward");
    // Without this check, a moment that does not come would let a test pass with nothing done.
    EXPECT_TRUE(hasActed);
  }

  /// Of the shop's orders, the oldest first.
  QString States() {
    // An empty result means that the shop has no order at all, not even a cancelled one.
    QStringList states;
    for (const auto& order : Shop->Service<TOrderService>().Orders()) states << order.State;
    return states.join('|');
  }
  void ExpectBasketAsItWas() {
    EXPECT_EQ(Controller().GetActiveModule()->GetName(), "SHOPPINGBASKET");
    EXPECT_EQ(Basket().GetProjectReferencesCount(), 1);
    EXPECT_TRUE(Find("btnForward").isVisible());
    EXPECT_TRUE(Find("pnlBottom").parentWidget()->isAncestorOf(MainWindow()->focusWidget()));
  }
  void ExpectOrderNumber() {
    const auto orders = Shop->Service<TOrderService>().Orders();
    ASSERT_FALSE(orders.empty());
    EXPECT_EQ(orders.back().State, "accepted");
    const QString told = TakeTold();
    // The customer's number is the shop's Id without its first four characters.
    EXPECT_TRUE(told.contains("Ihre Auftragsnummer: " + orders.back().Id.mid(4))) << qPrintable(told);
    EXPECT_FALSE(IsOpen());
    EXPECT_FALSE(qobject_cast<QAbstractButton*>(MainWindow()->focusWidget()));
    EXPECT_EQ(Basket().GetProjectReferencesCount(), 0);
  }

  static constexpr char Cancelled[] = "Sie haben die Auftragsgenerierung abgebrochen.";
};

TEST_F(TransferWindow, BuyingEndsWithTheOrderNumberAndTheTotalThatWasShown) {
  // Read before buying, since the basket is empty afterwards. Just the digits are kept, so a shown
  // 12,34 becomes 1234, which is the form of the total in the order's document.
  const QString total = Total().remove(QRegularExpression("\\D"));
  BuyAnd([](TfrmOnlineTransfer& window) { return InStep(8)(window) && window.pgbProgress->value() > 300; },
         [](TfrmOnlineTransfer& window) {
           EXPECT_FALSE(Find("btnForward").isVisible());
           EXPECT_FALSE(window.lblSubAction->text().startsWith("0,00"));
           // Escape must not end the transfer: the window stays, and the order below still goes
           // through.
           QTest::keyClick(&window, Qt::Key_Escape);
           EXPECT_TRUE(window.isVisible());
           SaveShot(*MainWindow(), "transfer");
         });
  ExpectOrderNumber();
  ASSERT_EQ(States(), "accepted");
  const auto order = Shop->Service<TOrderService>().Orders().front();
  EXPECT_EQ(order.Document()->Root().Child("items").AttributeOr("total"), total);
  EXPECT_EQ(ListFiles(order.File("p"), "IMG*").size(), 2);
  EXPECT_TRUE(ListEntries(OrderWorkspace(Settings())).empty());
}

TEST_F(TransferWindow, TheSecondClickOnKaufenDoesNotStopTheOrder) {
  // Taken before the click, because the button is hidden during the transfer. The second half of a
  // double click lands on this place, so the label for cancelling must not lie there.
  const QList<QRect> buy = PlacesOf(Find("btnForward"));
  QList<QRect> cancel;
  BuyAnd(InStep(1), [&](TfrmOnlineTransfer& window) { cancel = PlacesOf(*window.lblCancel); });
  ExpectOrderNumber();
  // The places are compared in pairs by index, which needs two lists of equal length.
  ASSERT_EQ(cancel.size(), buy.size());
  for (int i = 0; i < buy.size(); ++i) EXPECT_FALSE(cancel[i].intersects(buy[i])) << i;
}

TEST_F(TransferWindow, NoOtherWindowOpensWhileTheOrderIsOnItsWay) {
  const auto areOn = [] {
    return MainWindow()->findChild<QAbstractButton*>("acTitleBarFeedback")->isEnabled() &&
           MainWindow()->findChild<QAbstractButton*>("acTitleBarScreenshot")->isEnabled();
  };
  EXPECT_TRUE(areOn());
  BuyAnd(InStep(8), [&](TfrmOnlineTransfer& window) {
    for (const char* name : {"acTitleBarFeedback", "acTitleBarScreenshot"})
      EXPECT_FALSE(MainWindow()->findChild<QAbstractButton*>(name)->isEnabled());
    // Ends the transfer early, since the buttons have been checked; afterwards both have to be
    // usable again.
    window.lblCancel->click();
  });
  EXPECT_EQ(TakeTold(), Cancelled);
  EXPECT_TRUE(areOn());
}

// All sixteen rounds share one window and one basket, so a round that leaves something behind can
// show up in the next.
TEST_F(TransferWindow, ACancelOrACloseRequestInAnyStepLeavesTheBasketReadyForAnotherTry) {
  for (int step = 1; step <= 8; ++step)
    for (const bool byClosing : {false, true}) {
      SCOPED_TRACE(testing::Message() << "step " << step << (byClosing ? ", closed" : ", cancelled"));
      BuyAnd(InStep(step), [&](TfrmOnlineTransfer& window) {
        if (byClosing)
          MainWindow()->close();
        else
          QTest::mouseClick(window.lblCancel, Qt::LeftButton);
        // Neither request tears the transfer down on the spot: right after it, the transfer is
        // still the active action.
        EXPECT_TRUE(Controller().IsActionActive("ONLINETRANSFER"));
      });
      EXPECT_EQ(TakeTold(), Cancelled);
      ExpectBasketAsItWas();
    }
  // Not even the rounds in step 8 left an order, because BuyAnd acts as soon as that step shows,
  // before the shop has one.
  EXPECT_EQ(States(), "");
  Click("btnForward");
  ExpectOrderNumber();
}

TEST_F(TransferWindow, ACancelBetweenTwoFilesCancelsTheOrderAndOneAfterTheLastComesTooLate) {
  // The progress bar counts in thousandths: 1 means that sending has begun, 1000 that everything
  // is sent.
  const auto sent = [](int thousandths) {
    return [thousandths](TfrmOnlineTransfer& window) {
      return InStep(8)(window) && window.pgbProgress->value() >= thousandths;
    };
  };
  // Here the shop already has an order, which has to be taken back; it remains in the list as
  // "cancelled".
  BuyAnd(sent(1), [](TfrmOnlineTransfer& window) { window.lblCancel->click(); });
  EXPECT_EQ(TakeTold(), Cancelled);
  ExpectBasketAsItWas();
  // With everything sent, the request to close is passed over and the order stands.
  BuyAnd(sent(1000), [](TfrmOnlineTransfer&) { MainWindow()->close(); });
  ExpectOrderNumber();
  EXPECT_EQ(States(), "cancelled|accepted");
}

TEST_F(TransferWindow, ThePauseBeforeAnotherTryIsExplainedAndCanBeCancelled) {
  Shop.Stop();
  // With the shop stopped the first attempt fails, and the window announces the second of five.
  // The cancel falls into the wait between them.
  BuyAnd([](TfrmOnlineTransfer& window) { return window.lblSubAction->text().contains("Versuch (2 von 5)"); },
         [](TfrmOnlineTransfer& window) {
           EXPECT_EQ(window.lblRemainingTime->text(), "");
           SaveShot(*MainWindow(), "transfer-retry");
           window.lblCancel->click();
         });
  EXPECT_EQ(TakeTold(), Cancelled);
  ExpectBasketAsItWas();
}

TEST_F(TransferWindow, WhatIsSavedWhileTheCustomerPaysIsNotPrinted) {
  // Raises a quantity by one and sets the file's time by hand. Called with 3 and then 4, it turns
  // 2 into 3 and 3 into 4; in another order it would find nothing to replace. The file is opened
  // because setFileTime() needs an open file, and Append keeps its content.
  const auto save = [](int quantity, const QDateTime& time) {
    WriteFileSafely(FileOf("p"), ReadFile(FileOf("p"))
                                     .replace("quantity=\"" + QByteArray::number(quantity - 1) + "\" enhance",
                                              "quantity=\"" + QByteArray::number(quantity) + "\" enhance"));
    QFile file(FileOf("p"));
    ASSERT_TRUE(file.open(QIODevice::Append));
    file.setFileTime(time, QFileDevice::FileModificationTime);
  };
  Click("rbtPaypal");
  QString total = Total();
  int quantity = 2;
  // The change is saved once at the first moment of the transfer and once in step 7, and both have
  // to be noticed.
  for (const TMoment& moment : {TMoment([](TfrmOnlineTransfer&) { return true; }), InStep(7)}) {
    // Set again for each round, since a cancelled payment is forgotten by the basket.
    Basket().SetPaymentId("PAID");
    BuyAnd(moment, [&](TfrmOnlineTransfer&) {
      ++quantity;
      save(quantity, QDate(2020, 1, quantity).startOfDay());
    });
    EXPECT_EQ(TakeTold(),
              "Der Warenkorb hat sich geändert.\rBitte prüfen Sie Ihre Bestellung.\r\rIhre Zahlung über "
              "PayPal wird automatisch storniert.");
    ExpectBasketAsItWas();
    // exchange() keeps the new total for the next round and hands back the old one, so each round
    // is compared with the one before.
    EXPECT_NE(std::exchange(total, Total()), Total()) << "shows what is to be checked";
  }
  EXPECT_EQ(States(), "");
  Click("rbtInvoice");
  // Now the content stays and just the file's time moves, by two seconds. That alone does not stop
  // the order.
  BuyAnd(InStep(7), [&](TfrmOnlineTransfer&) {
    QFile file(FileOf("p"));
    ASSERT_TRUE(file.open(QIODevice::Append));
    file.setFileTime(QDate(2020, 1, quantity).startOfDay().addSecs(2), QFileDevice::FileModificationTime);
  });
  ExpectOrderNumber();
}

TEST_F(TransferWindow, AFullDiskIsToldAndCanBeMended) {
  // Declared out here so that the disk stays full after act has returned, until the transfer has
  // given up.
  std::optional<TFullDisk> disk;
  // Checked while the message stands, so the unfinished order must be cleared away before the
  // customer is told.
  User->WhileTold = [] { EXPECT_TRUE(ListEntries(OrderWorkspace(Settings())).empty()); };
  BuyAnd(InStep(7), [&](TfrmOnlineTransfer&) { disk.emplace(100); });
  disk.reset();
  EXPECT_TRUE(TakeTold().contains("ob auf Ihrer Festplatte genug Platz frei ist"));
  ExpectBasketAsItWas();
  Click("btnForward");
  ExpectOrderNumber();
}

TEST_F(TransferWindow, APaymentIsCancelledOnceAndForgotten) {
  Click("rbtPaypal");
  QByteArrayList cancelled;
  for (const int step : {2, 7, 8}) {
    Basket().SetPaymentId("PAID" + QString::number(step));
    cancelled << "PP PAID" + QByteArray::number(step);
    // Below step 8, a change that finds the notes empty must also find the order's files gone, so
    // the files have to be deleted before the notes are dropped.
    const TSubscription hasRoom = Basket().OnChange().Add([step](TEntity&) {
      if (step < 8 && Basket().GetOrderNotes().IsEmpty()) {
        EXPECT_TRUE(ListEntries(OrderWorkspace(Settings())).empty());
      }
    });
    BuyAnd(InStep(step), [](TfrmOnlineTransfer& window) { window.lblCancel->click(); });
    EXPECT_EQ(TakeTold(), Cancelled + QString("\r\rIhre Zahlung über PayPal wird automatisch storniert."));
    // The list grows by one entry a round, so a payment cancelled twice would make it too long.
    EXPECT_EQ(Shop->Purchases().Cancelled(), cancelled);
    EXPECT_EQ(Basket().GetPaymentId(), "");
  }
}

TEST_F(TransferWindow, AFailedLineIsBlamedOnTheServerOnlyWhileTheInternetIsThere) {
  struct TReader : TUser {
    // Turns an HTML page into an ordinary message, so that its text can be checked like the
    // others.
    void ShowHtmlText(const QString& caption, const QString& html, int, int, bool) override {
      Tell(caption + html);
    }
  } user;
  TOrderCancellation cancelled;
  cancelled.Payment = {poKlarna, "1", true};
  cancelled.PaymentFate = TOrderCancellation::pfCancelled;
  const auto told = [&](TTransferResult code) {
    TTransferMessages(user, Settings(), cancelled).EvaluateTransferResultError(code);
    EXPECT_TRUE(user.Told.last().endsWith("Ihre Zahlung über Klarna wird automatisch storniert."));
    return user.Told.takeLast();
  };
  EXPECT_TRUE(told(trSocketError).startsWith("Tipps & Tricks<"));
  // The same result is worded by whether the shop can be reached: while it runs the server is
  // blamed, and after Stop() the customer's connection. A transfer error blames the server even
  // then.
  EXPECT_TRUE(told(trNetworkConnectionError).contains("da der Server im Moment nicht erreichbar ist"));
  Shop.Stop();
  EXPECT_TRUE(told(trNetworkConnectionError).contains("überprüfen Sie Ihre Internetverbindung"));
  EXPECT_TRUE(told(trNetworkTransferError).contains("da der Server im Moment nicht erreichbar ist"));

  cancelled.PaymentFate = TOrderCancellation::pfRefused;
  // Not called through told, which expects the sentence about the automatic cancellation. Trying
  // again while this payment stands could mean paying twice.
  TTransferMessages(user, Settings(), cancelled).EvaluateTransferResultError(trNetworkTransferError);
  EXPECT_FALSE(user.Told.last().contains("versuchen Sie es")) << "this payment stands";
}

TEST_F(TransferWindow, ACalendarWhoseDesignWasWithdrawnIsNamed) {
  TUser user;
  // The second argument is the calendar's name, which has to appear in the first message.
  TTransferMessages(user, Settings(), {}).HandleExceptionByTransferProcess(EDesignNotOffered("", "Oma"));
  EXPECT_TRUE(
      user.Told.join('|').startsWith("Das Design Ihres Kalenders \"Oma\" wird nicht mehr angeboten."));
}

TEST_F(TransferWindow, AMissingPhotoIsNamedBeforeTheShopHearsOfAnOrder) {
  ASSERT_TRUE(RemoveFile(Photo(1)));
  // Registered before the click, because the list opens while Click() is still running. Pressing
  // btnOK at the end lets the transfer finish.
  WhenShown<TfrmMsgImagesError>([](TfrmMsgImagesError& list) {
    const QString lines = list.memMessage->toPlainText();
    EXPECT_TRUE(lines.contains("IMG1.JPG") && !lines.contains("IMG0.JPG")) << qPrintable(lines);
    SaveShot(list, "transfer-faulty-images");
    const QString pdf = ProgramFolder() + "List.pdf";
    const TPrinterChoice usual = SetPrinterChoice(PrintToPdf(pdf));
    list.btnPrint->click();
    // The choice would outlast this list, so the usual printer is put back right after printing.
    SetPrinterChoice(usual);
    EXPECT_TRUE(ReadFile(pdf).startsWith("%PDF"));
    list.btnOK->click();
  });
  Click("btnForward");
  EXPECT_EQ(TakeTold(),
            "Auftragsgenerierung wurde aufgrund beschädigter\rProjekt- und/oder Bilddateien abgebrochen.");
  EXPECT_EQ(States(), "");
  ExpectBasketAsItWas();
}

}  // namespace
