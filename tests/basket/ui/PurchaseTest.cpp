#include "BasketFixture.h"
#include "basket/checkout/TrackingUrlHelper.h"
#include "basket/context/TransferParams.h"
#include "foundation/config/CryptingTools.h"
#include "shell/modules/ModuleExceptions.h"
#include "shell/modules/PresenterAdapter.h"
#include "support/Environment.h"
#include "support/FullDisk.h"
#include "support/WaitUntil.h"

namespace {

class Purchase : public TBasketFixture {
 protected:
  Purchase() {
    AddDesigned("a", Book, 1, {{Box, 1}});
    AddPrints("p", {{Print, 10}});
    for (const char* name : {"ONLINETRANSFER", "EXTERNALPAYMENT", "CDBURNING", "FEEDBACK"})
      AddModule(name, [this, name](const TActionParam& param) {
        Opened << name;
        if (!param) return;
        Online = std::dynamic_pointer_cast<IOnlineTransferParams>(param);
        Disc = std::dynamic_pointer_cast<ICDBurningParams>(param);
        Transfer();
      });
  }

  void OpenAndAccept() {
    OpenBasket();
    Click("chbTerms");
  }
  /// The transfer ends inside its showing, as the real one does.
  void EndWith(const QString& orders) {
    Transfer = [this, orders] {
      Online->SetOrdersList(orders);
      Controller().Back();
    };
  }

  std::function<void()> Transfer = [] {};
  QStringList Opened;
  std::shared_ptr<IOnlineTransferParams> Online;
  std::shared_ptr<ICDBurningParams> Disc;
};

}  // namespace

TEST_F(Purchase, AnOrderEmptiesTheBasketBeforeAnythingIsShown) {
  const TCryptingTools scrambler;
  ReplaceInResource(
      "Connections.xml", "</connections>",
      QString(R"(<traces><trace url="%1" value="%2"/></traces></connections>)")
          .arg(scrambler.GetEncrypt("http://127.0.0.1/danke/"), scrambler.GetEncrypt("{ORDERID} {TOTAL}"))
          .toUtf8());
  WriteFileSafely(ResourcesFolder() + "Feedback.xml", R"(<feedback modify="1"/>)");
  const QString browser = ProgramFolder() + "xdg-open";
  WriteFileSafely(browser, "#!/bin/sh\nprintf %s \"$1\" > \"$0.new\"; mv \"$0.new\" \"$0.txt\"; exit 1\n");
  QFile::setPermissions(browser, QFile::ReadOwner | QFile::ExeOwner);
  const TEnvironment path("PATH", ProgramFolder() + ':' + qEnvironmentVariable("PATH"));

  Basket().SetPayment(poPayPal);
  Basket().SetPaymentId("PAID");
  OpenAndAccept();
  EndWith("91, <92>");
  User->WhileTold = [] {
    const QByteArray saved = ReadFile(ResourcesFolder() + "Basket.xml");
    EXPECT_FALSE(saved.contains("file=") || saved.contains("PAID"));
    EXPECT_EQ(Total(), "0,00 €") << "behind the message";
  };
  Click("btnForward");
  EXPECT_TRUE(TakeTold().contains("<b>Ihre Auftragsnummern lauten: 91, &lt;92&gt;</b>"));
  EXPECT_EQ(Opened, QStringList({"ONLINETRANSFER", "FEEDBACK"}));
  EXPECT_EQ(Online->GetPurchaseId() + ' ' + FileNameOf(Online->GetHtmlFilename()), "PAID HomePayPal.de");
  EXPECT_FALSE(IsOpen());
  EXPECT_FALSE(FileExists(FileOf("p")) || ReadFile(FileOf("a")).contains(Box));
  EXPECT_NE(TXmlDocument::FromFile(FileOf("a"))->Root().AttributeOr("transmitted"), "");

  ASSERT_TRUE(WaitUntil([&] { return FileExists(browser + ".txt"); }));
  EXPECT_EQ(ReadFile(browser + ".txt"),
            "http://127.0.0.1/danke/" + QByteArray("47091, <92> 57,70").toBase64());
  EXPECT_EQ(Log.Count("danke"), 0);
}

TEST_F(Purchase, AProjectThatCannotBeWrittenDoesNotKeepTheBasketFull) {
  AddDesigned("b", SmallBook, 1, {{Box, 1}});
  Basket().SetPaymentId("PAID");  // the order goes on an invoice all the same
  OpenAndAccept();
  Transfer = [this] { WriteFileSafely(FileOf("a"), "damaged"); };
  Click("btnForward");
  Online->SetOrdersList("91");
  Controller().Back();
  EXPECT_TRUE(TakeTold().contains("<b>Ihre Auftragsnummer: 91</b>"));
  EXPECT_EQ(Basket().GetProjectReferencesCount(), 0);
  EXPECT_EQ(Basket().GetPaymentId(), "PAID");
  EXPECT_FALSE(ReadFile(FileOf("b")).contains(Box));
}

TEST_F(Purchase, ABasketThatCannotBeSavedEmptyIsTold) {
  OpenAndAccept();
  std::optional<TFullDisk> disk;
  Transfer = [&] {
    disk.emplace(100);
    Online->SetOrdersList("91");
    Controller().Back();
  };
  Click("btnForward");
  disk.reset();
  const QString told = TakeTold();
  EXPECT_TRUE(told.contains("91") && told.contains("konnte nicht gespeichert werden")) << qPrintable(told);
}

TEST_F(Purchase, ATransferThatFailsInAnyWayLeavesTheBasketReadyForAnotherTry) {
  const TThrowingThroughQt throwing;
  OpenAndAccept();
  EndWith("");
  Click("btnForward");
  Transfer = [] { Raise(EInternalError("cannot show")); };
  Click("btnForward");
  EXPECT_EQ(TakeTold(), "error 1");
  Transfer = [] { Raise(EAbortShow("refused")); };
  Click("btnForward");
  Click("btnQuantityPlus", BookLine);
  EXPECT_EQ(Total(), "92,65 €");
  EXPECT_EQ(Opened.size(), 3);
}

TEST_F(Purchase, NothingChangesTheBasketWhileItIsOrdered) {
  Basket().DeleteProjectReference("p");
  OpenAndAccept();
  Transfer = [] {
    for (const auto& [name, line] :
         {std::pair("btnForward", ""), {"btnQuantityPlus", BookLine}, {"rbtShop", ""}})
      Find<QAbstractButton>(name, line).click();
    Settle();
  };
  Click("imgKlarna");
  Click("btnForward");
  Transfer();
  EXPECT_EQ(Opened, QStringList{"EXTERNALPAYMENT"});
  EXPECT_EQ(Online->GetHtmlFilename(), "");
  EXPECT_EQ(Basket().GetTotalGross(), 5285);
  EXPECT_EQ(Basket().GetDelivery(), doHome);
}

TEST_F(Purchase, WhatHasChangedOnTheDiskIsShownBeforeItIsBought) {
  OpenAndAccept();
  EndWith("");
  ChangeProject("a", "MAT", "GLO");
  Click("btnForward");
  EXPECT_EQ(TakeTold(), "Der Warenkorb hat sich geändert.\rBitte prüfen Sie Ihre Bestellung.");
  EXPECT_EQ(Total(), "61,70 €");

  for (const bool isDamaged : {false, true}) {
    if (isDamaged)
      WriteFileSafely(FileOf("p"), "damaged");
    else
      RemoveFile(FileOf("p"));
    Click("btnForward");
    EXPECT_EQ(TakeTold(), "Das Projekt \"p\" ist zurzeit nicht erreichbar.");
  }
  SaveShot(*MainWindow(), "basket-out-of-reach");
  EXPECT_TRUE(Opened.isEmpty());
  Click("lblDelete", "p_OutOfReach");
  EXPECT_TRUE(FileExists(FileOf("p")));
  Click("btnForward");
  EXPECT_EQ(Opened, QStringList{"ONLINETRANSFER"});
}

TEST_F(Purchase, WhoBuysAProjectFromItsBackupKnowsOfIt) {
  AddModule("BACKUPINFO", [this](const TActionParam&) {
    Opened << "BACKUPINFO";
    Controller().Back();
  });
  OpenAndAccept();
  EndWith("");
  AddPages("a");
  ChangeProject("a", "<project ", R"(<project repairstate="backupimported" )");
  Click("btnForward");
  EXPECT_EQ(Opened, QStringList{"BACKUPINFO"});
  for (const char* name : {"chbTerms", "btnForward"}) Click(name);
  EXPECT_EQ(Opened, QStringList({"BACKUPINFO", "ONLINETRANSFER"}));
}

TEST_F(Purchase, ABookThatCannotBeRepairedLeavesTheBasket) {
  AddModule("BACKUPINFO", [this](const TActionParam&) { Controller().Back(); });
  for (const char* id : {"b", "c"}) AddDesigned(id, SmallBook);
  OpenAndAccept();
  WriteFileSafely(Settings().GetProjectsPath() + "b/b.dat", "damaged");
  ChangeProject("b", "<project ", R"(<project repairstate="allbackupsdamaged" )");
  Click("btnForward");
  EXPECT_EQ(Log.Count(R"("b" is damaged and has been removed)"), 1);
}

TEST_F(Purchase, WhatWasShownWhenTheButtonWentDownIsBought) {
  Basket().GetProjectReference("a").SetQuantity(3);
  OpenAndAccept();
  EndWith("");
  Type(Find<QLineEdit>("edtQuantity", BookLine), "");
  QWidget& buy = Find("btnForward");
  buy.setFocus(Qt::MouseFocusReason);
  QTest::mousePress(&buy, Qt::LeftButton);
  Settle();
  EXPECT_EQ(Total(), "127,60 €");
  QTest::mouseRelease(&buy, Qt::LeftButton);
  Settle();
  EXPECT_EQ(TakeTold(), "Der Warenkorb hat sich geändert.\rBitte prüfen Sie Ihre Bestellung.");
  EXPECT_EQ(Total(), "57,70 €");
  EXPECT_TRUE(Opened.isEmpty());
  Click("btnForward");
  EXPECT_EQ(Opened, QStringList{"ONLINETRANSFER"});
}

TEST_F(Purchase, ABasketThatIsShownAgainHasNoTickUnlessTheCustomerOnlyLookedOrBrokeOff) {
  AddModule("CREATIVEEDITOR", [](const TActionParam&) {});
  for (const char* name : {"CREATIVEEDITORPREVIEW", "PRICELIST"})
    Controller().AddModule(*std::make_shared<TAdapterBuilder>(name, FormClass<TForm>(), mvmDesigned));
  OpenAndAccept();
  AddPages("a");
  EndWith("");
  for (int dialog = 0; dialog < 2; ++dialog) WhenShown([](TForm& form) { form.SetModalResult(mrCancel); });
  Click("lblPreview", BookLine);
  Controller().ExecuteOnTop("PRICELIST");
  Click("btnForward");
  Click("btnForward");
  EXPECT_EQ(Opened.size(), 2);

  const std::function<void()> ways[] = {
      [this] {
        Click("lblEdit", BookLine);
        Controller().Back();
      },
      [this] {  // as "Meine Projekte" does it
        Basket().AddProjectFile(FileOf("a"), 1);
        dynamic_cast<IActivateNotification&>(*Controller().GetActiveModule()).NotifyActivate();
      }};
  for (const auto& comeBack : ways) {
    comeBack();
    Settle();
    EXPECT_FALSE(IsChecked("chbTerms"));
    Click("btnForward");
    EXPECT_TRUE(TakeTold().endsWith("- AGB / Datenschutzerklärung\r"));
    EXPECT_TRUE(IsMarked("pnlTerms"));
    Click("chbTerms");
  }
  Click("btnForward");
  EXPECT_EQ(Opened.size(), 3);
}

TEST_F(Purchase, ADiscCountsOnceItIsBurnt) {
  OpenAndAccept();
  Click("rbtShop");
  Click("lblBurning");
  for (const bool isBurnt : {false, true}) {
    Click("btnForward");
    EXPECT_EQ(FileNameOf(Disc->GetHtmlFilename()), "ShopCD.de");
    Disc->SetBurnSuccessful(isBurnt);
    Controller().Back();
    EXPECT_EQ(IsOpen(), !isBurnt);
    EXPECT_EQ(Basket().GetProjectReferencesCount(), isBurnt ? 0 : 2);
  }
}

TEST_F(Purchase, TrackingDescribesEveryLine) {
  AddPrints("q", {{Print, 5}});
  AddPrints("r", {{Print, 50}});
  TVoucherInfo voucher;
  voucher.Active = true;
  voucher.Code = "FUENF";
  voucher.Typ = "VAE";
  voucher.Value = 500;
  voucher.Description = "Gutschein";
  Basket().SetVoucher(voucher);
  Basket().SetPayment(poInvoice);
  Price();
  const TTrackingUrlHelper tracking(Settings(), Basket());
  EXPECT_EQ(
      tracking.ReplaceQueryParameters("{TITLE} {EMAIL} {ZIP} {TOTAL} {VOUCHER} {PAYMENTMETHOD} {ZIP}", "1"),
      "w anna@example.org 80331 63,20 FUENF rechnung 80331");
  QStringList positions = tracking.ReplaceQueryParameters("{POSITIONS}", "1").split('#');
  ASSERT_EQ(positions.size(), 6);
  EXPECT_TRUE(
      positions.takeFirst().startsWith("1;Fotobuch - A4 hoch | Umfang 24 Seiten | Papier matt;34,95;ALB;"));
  EXPECT_TRUE(positions.takeFirst().contains(";12,95;BOX;"));
  EXPECT_EQ(positions, QStringList({"15;Fotoabzüge 10 x 15 cm matt;2,85;PHO;FA-10-M;19,00",
                                    "50;Fotoabzüge 10 x 15 cm matt;7,50;PHO;FA-10-M;19,00",
                                    "1;Versandkosten;4,95;;999998;19,00", "1;Gutschein;-5,00;;;19,00"}));

  Basket().GetCustomer().GetBillingAddress().SetTitle("Dr.");
  EXPECT_THROW(tracking.ReplaceQueryParameters("", "1"), ETrackingUrlReplaceError);
}
