#include "BasketFixture.h"
#include "basket/dialogs/PickPointsView.h"
#include "basket/dialogs/VoucherView.h"

namespace {

class Choices : public TBasketFixture {
 protected:
  using TPickPointForm = TfrmShoppingBasketPickpoint;

  template <class T = QWidget>
  static T& In(const QWidget& form, const char* name) {
    return *form.findChild<T*>(name);
  }
  static void Redeem(const QString& code) {
    WhenShown<TfrmShoppingBasketVoucher>([code](TfrmShoppingBasketVoucher& form) {
      Type(*form.edtVoucher, code);
      QTest::keyClick(form.edtVoucher, Qt::Key_Return);
      if (!form.isVisible()) return;
      EXPECT_EQ(form.edtVoucher->text(), code);
      MainApp.GetUIServices()->ShowInfoMessage("still open");
      SaveShot(form, "basket-voucher");
      QTest::keyClick(form.edtVoucher, Qt::Key_Escape);
    });
    Click("btnVoucher");
  }
  static void InPickPoints(const std::function<void(TPickPointForm&)>& act) {
    WhenShown<TPickPointForm>([act](TPickPointForm& form) {
      act(form);
      if (form.isVisible()) Click(In(form, "btnAbort"));
    });
    Click("btnShopAddress");
  }
  static QString CitiesIn(const TPickPointForm& form) {
    QStringList cities;
    const QAbstractItemModel& rows = *form.grdPickpoints->model();
    for (int row = 0; row < rows.rowCount(); ++row) cities << rows.index(row, ppcCity).data().toString();
    return cities.join(' ');
  }
};

}  // namespace

TEST_F(Choices, EachVoucherOfTheSampleShop) {
  AddDesigned("a", Book);
  AddDesigned("c", Canvas);
  const struct {
    const char *Code, *Told, *Total;
  } cases[] = {{" WILLKOMMEN ", "wurde erfolgreich aktiviert!", "61,85 €"},
               {"BUCH10", "wurde erfolgreich aktiviert!", "63,35 €"},
               {"ALLES15", "wurde erfolgreich aktiviert!", "56,82 €"},
               {"BENUTZT", "bereits verwendet", "71,80 €"},
               {"BALD", "noch nicht aktiv", "71,80 €"},
               {"VORBEI", "bereits abgelaufen", "71,80 €"},
               {"A&B", "nicht gefunden", "71,80 €"},
               {"FILIALE", "bestimmten Filiale", "63,85 €"}};
  OpenBasket();
  for (const auto& each : cases) {
    SCOPED_TRACE(each.Code);
    Basket().ClearVoucher();
    Click("lblHome");
    Redeem(each.Code);
    EXPECT_TRUE(TakeTold().contains(QString::fromUtf8(each.Told)));
    EXPECT_EQ(Total(), each.Total);
    EXPECT_EQ(Find("btnVoucher").isEnabled(), !Basket().GetVoucher().Active);
  }
  EXPECT_EQ(Log.Count("WILLKOMMEN"), 0);

  // The last one is bound to a pick point, and ends when another is chosen.
  Click("lblShopHint");
  EXPECT_TRUE(Text("lblShopAddress").startsWith("Velmora Berlin\n"));
  InPickPoints([](TPickPointForm& form) { Click(In(form, "btnForward")); });
  EXPECT_EQ(Total(), "56,90 €");
  InPickPoints([](TPickPointForm& form) {
    Type(In<QLineEdit>(form, "edOrt"), "köln");
    QTest::keyClick(form.focusWidget(), Qt::Key_Return);
  });
  EXPECT_EQ(Total(), "59,90 €");
  Click("imgShopAddress");
  EXPECT_EQ(TakeTold(), Shop->Address("/maps/place/Blendenstra%C3%9Fe%2028+50667+K%C3%B6ln"));
}

TEST_F(Choices, AVoucherThatIsWorthNothingMakesWayForAnother) {
  AddDesigned("c", Canvas);
  OpenBasket();
  const struct {
    const char *Code, *Total;
    bool MakesWay;
  } cases[] = {{"BUCH10", "31,90 €", true}, {"WILLKOMMEN", "26,90 €", false}};
  for (const auto& [code, total, makesWay] : cases) {
    Redeem(code);
    EXPECT_TRUE(TakeTold().contains("wurde erfolgreich aktiviert!"));
    EXPECT_EQ(Basket().GetVoucher().Code, code);
    EXPECT_TRUE(Find("default_Voucher").isVisible()) << "it says what it is worth";
    EXPECT_EQ(Total(), total);
    EXPECT_EQ(Find("btnVoucher").isEnabled(), makesWay) << code;
  }
  Click("lblDelete", "c_LIN000001");
  TakeTold();
  EXPECT_TRUE(Find("btnVoucher").isEnabled()) << "nor has any a value in an empty basket";
}

TEST_F(Choices, TheVoucherDialogStaysOpenWithoutAVerdict) {
  const TThrowingThroughQt throwing;
  ReplaceInResource("Pickpoints.xml", R"(id="1" )", R"(id="1" maintenance="1" )");
  OpenBasket();
  Redeem("FILIALE");
  EXPECT_EQ(TakeTold(), "Der eingegebene Gutscheincode\rkonnte nicht aktiviert werden");
  Redeem("  ");
  EXPECT_EQ(TakeTold(), "still open");
  Settings().SetDbUrl(Shop->Address("/nowhere"));
  Redeem("WILLKOMMEN");
  EXPECT_EQ(TakeTold(), "error 7|still open");
  Shop.Stop();
  Redeem("WILLKOMMEN");
  EXPECT_TRUE(TakeTold().endsWith("Internetverbindung und\rversuchen Sie es erneut.|still open"));
  EXPECT_FALSE(Basket().GetVoucher().Active);

  Type("edtCity", "");
  Click("btnVoucher");
  EXPECT_EQ(TakeTold(), "Bitte überprüfen Sie die folgenden Pflichtfelder:\r\r- Ort\r");
}

TEST_F(Choices, PickPointsAreFilteredAndFoundByTheirNumber) {
  constexpr int Dresden = 6, Leipzig = 8, Hidden = 40;
  Basket().SetDelivery(doShop);
  Basket().SetPickpoint(Dresden);
  OpenBasket();
  InPickPoints([&](TPickPointForm& form) {
    TPickPointsGrid& grid = *form.grdPickpoints;
    SaveShot(form, "basket-pickpoints");
    EXPECT_EQ(grid.model()->rowCount(), 39);
    // Cottbus, between the two, is under maintenance.
    QTest::mouseClick(grid.viewport(), Qt::LeftButton, {},
                      grid.visualRect(grid.model()->index(1, ppcCity)).center());
    EXPECT_EQ(grid.CurrentId(), Dresden);
    QTest::keyClick(&grid, Qt::Key_Down);
    EXPECT_EQ(grid.CurrentId(), Leipzig);

    Type(In<QLineEdit>(form, "edPLZ"), "80");
    EXPECT_EQ(CitiesIn(form), "München München");
    Type(In<QLineEdit>(form, "edPLZ"), "03");
    EXPECT_EQ(CitiesIn(form), "Cottbus");
    Click(In(form, "btnForward"));
    EXPECT_TRUE(form.isVisible());

    auto& number = In<QLineEdit>(form, "edtPickpointId");
    Type(number, "4711");
    QTest::keyClick(&number, Qt::Key_Return);
    EXPECT_TRUE(CitiesIn(form).isEmpty() && form.lblSearchHiddenHint->isVisible());
    Click(In(form, "btnPickpointIdClear"));
    EXPECT_TRUE(grid.model()->rowCount() == 39 && form.lblSearchHiddenHint->isHidden());
    Type(number, QString::number(Hidden));
    Click(In(form, "btnSearchHidden"));
    Click(In(form, "btnForward"));
  });
  EXPECT_EQ(Basket().GetPickpoint(), Hidden);
  InPickPoints([](TPickPointForm&) {});
  EXPECT_EQ(Basket().GetPickpoint(), Hidden);
}

TEST_F(Choices, WithoutPickPointsNothingGoesToAShop) {
  const TThrowingThroughQt throwing;
  RemoveFile(ResourcesFolder() + "Pickpoints.xml");
  AddDesigned("a", Book);
  Basket().SetDelivery(doShop);
  Basket().SetPickpoint(1);
  EXPECT_THROW(OpenBasket(), EUserException);
  OpenBasket();
  Click("btnShopAddress");
  EXPECT_EQ(TakeTold(), "error 20");
  Click("chbTerms");
  Click("btnForward");
  EXPECT_TRUE(TakeTold().endsWith("\r\r- Abholfiliale\r"));
  EXPECT_TRUE(IsMarked("lblShopAddress"));
}

TEST_F(Choices, ThePaymentIsJudgedByThePresentTotal) {
  AddDesigned("a", Book, 4);
  Basket().SetPayment(poKlarna);
  for (TXmlNode payment : Variables::xmlPortal->Root().Child("payments"))
    payment.SetAttribute("showonemptybasket", "0");
  OpenBasket();
  EXPECT_TRUE(IsChecked("rbtKlarna"));
  EXPECT_EQ(Text("btnForward"), "Zur Zahlung");
  Click("imgInvoice");
  EXPECT_EQ(Text("btnForward"), "Kaufen");
  Click("btnQuantityPlus", BookLine);
  EXPECT_TRUE(Find("pnlInvoice").isHidden() && IsChecked("rbtKlarna"));
}

TEST_F(Choices, AnEmptyBasketMayHaveNoPayment) {
  for (TXmlNode payment : Variables::xmlPortal->Root().Child("payments"))
    payment.SetAttribute("showonemptybasket", "0");
  OpenBasket();
  EXPECT_TRUE(Find("pnlPayment").isHidden() && !Find("btnForward").isEnabled());
}

TEST_F(Choices, ABasketThatCannotBePaidIsShownSoThatItCanBeChanged) {
  AddDesigned("a", Book, 5);
  for (TXmlNode payment : Variables::xmlPortal->Root().Child("payments"))
    payment.SetAttribute("maxbasketvalue", "15000");
  OpenBasket();
  EXPECT_EQ(Total(), "179,70 €");
  EXPECT_TRUE(Text("lblPaymentHint").startsWith("Für diese Bestellung gibt es leider keine Zahlungsart."));
  EXPECT_FALSE(Find("btnForward").isEnabled());
  SaveShot(*MainWindow(), "basket-without-payment");
  Click("btnQuantityMinus", BookLine);
  EXPECT_TRUE(Find("btnForward").isEnabled() && IsChecked("rbtInvoice"));
  EXPECT_EQ(Text("lblPaymentHint"), "Wählen Sie Ihre gewünschte Zahlungsart:");
  Click("lblDelete", BookLine);
  EXPECT_FALSE(Find("btnForward").isEnabled());
}

TEST_F(Choices, APartnersCardIsCheckedListedAndTakenOut) {
  Settings().SetBonusPartnerId("PB");
  Settings().SetBonusCardId("453957");
  Settings().SetBonusDescription("Pointback");
  AddDesigned("a", Book);
  OpenBasket();
  Click("btnBonussystem");
  EXPECT_TRUE(IsMarked("edtBonussystem"));
  Type("edtBonussystem", "8763621487");
  Click("btnBonussystem");
  EXPECT_TRUE(TakeTold().endsWith("konnte nicht gefunden werden!"));
  Type("edtBonussystem", "876362148699");
  Click("btnBonussystem");
  EXPECT_TRUE(TakeTold().endsWith("wurde erfolgreich aktiviert!"));
  EXPECT_EQ(Text("lblDescription", "DRUCK_BonusCard"), "Pointback Kartennummer 4539578763621486");
  SaveShot(*MainWindow(), "basket-bonus");
  Click("lblDelete", "DRUCK_BonusCard");
  EXPECT_EQ(Basket().GetBonusSystem(), TBonusSystem());
  Click("rbtShop");
  EXPECT_TRUE(Find("edtBonussystem").isHidden() && Find("lblShopInfo").isVisible());
}
