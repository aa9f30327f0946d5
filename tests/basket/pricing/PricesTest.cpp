#include "basket/pricing/BasketEnrichment.h"
#include "basket/pricing/DisplayCreator.h"
#include "basket/pricing/OrderDescriptionCreator.h"
#include "basket/pricing/PricingErrors.h"
#include "foundation/config/PortalXmlHelper.h"
#include "platform/images/ImageFile.h"
#include "products/lookups/ProjectPrice.h"
#include "support/BasketProgram.h"
#include "support/RecordingLogger.h"

#include <gtest/gtest.h>

#include <QRegularExpression>

namespace {

constexpr char BookA4[] = "ALB000020", BookA5[] = "ALB000019", Canvas[] = "LIN000001",
               KeyRing[] = "LAS000003", Print10[] = "PHO000002", Print13[] = "PHO000003";

/// The sample shop, but collecting costs 1,00 and books have the reduced rate.
class Prices : public testing::Test, protected TBasketProgram {
 protected:
  Prices() {
    ReplaceInResource("Specifications.xml", R"(<price currency="EUR" value="0"/>)",
                      R"(<price currency="EUR" value="100"/>)");
    const auto masterdata = TXmlDocument::FromFile(ResourcesFolder() + "Masterdata.xml");
    masterdata->Root().FindDeep("product").SetAttribute("vat", "reduced");
    masterdata->SaveToFile(ResourcesFolder() + "Masterdata.xml");
    Restart();
  }

  static void SetVoucher(const QString& type, int value,
                         const std::function<void(TVoucherInfo&)>& more = {}) {
    TVoucherInfo voucher;
    voucher.Active = true;
    voucher.Typ = type;
    voucher.Value = value;
    voucher.Description = "Gutschein";
    if (more) more(voucher);
    Basket().SetVoucher(voucher);
  }

  /// "group: project/article quantity x unit, ... = total @rate" for each sub-order.
  static QStringList SubOrders() {
    QStringList texts;
    for (int i = 0; i < Basket().GetSplitGroupsCount(); ++i) {
      const TBasketSplitGroup& group = Basket().GetSplitGroup(i);
      QStringList lines;
      for (int k = 0; k < group.GetItemsCount(); ++k) {
        const TBasketSplitItem& line = group.GetItem(k);
        EXPECT_EQ(line.GetTotalGross(), line.GetQuantity() * line.GetUnitGross());
        lines << QString("%1/%2 %3x%4")
                     .arg(line.GetFileID(), line.GetID())
                     .arg(line.GetQuantity())
                     .arg(line.GetUnitGross());
      }
      texts << QString("%1: %2 = %3 @%4")
                   .arg(group.GetGroupID(), lines.join(", "))
                   .arg(group.GetTotalGross())
                   .arg(group.GetVatRate());
    }
    return texts;
  }

  static TShoppingBasketDisplayContent Display() {
    Price();
    return TShoppingBasketDisplayCreator(Settings(), Data().GetMasterdata())
        .Get(Basket(), TPortalXmlHelper(Settings(), Variables::xmlPortal)
                           .GetDispatch(TDeliveryOptionHelper::ToString(Basket().GetDelivery())));
  }

  static int AmountIn(const QString& text) {
    return QRegularExpression(R"(-?\d+,\d\d(?= €$))").match(text).captured().remove(',').toInt();
  }

  TRecordingLog Log;
};

}  // namespace

TEST_F(Prices, TheAmountsShownAddUpToWhatIsCharged) {
  const auto mixed = [] {
    AddDesigned("a", BookA4);
    AddDesigned("c", Canvas);
    AddDesigned("b", BookA5, 2);
  };
  const struct {
    const char* Name;
    TDeliveryOption Delivery;
    std::function<void()> Fill;
    QStringList SubOrders;
    int ToPay;
  } cases[] = {
      {"empty", doHome, [] {}, {}, 0},
      {"empty, with a voucher", doHome, [] { SetVoucher("VAE", 500); }, {}, 0},
      {"each sub-order has its own shipping",
       doHome,
       mixed,
       {"DRUCK: a/ALB000020 1x3495, b/ALB000019 2x1795 = 7580 @700", "WAND: c/LIN000001 1x2495 = 3190 @1900"},
       10770},
      {"or its own handling",
       doShop,
       mixed,
       {"DRUCK: a/ALB000020 1x3495, b/ALB000019 2x1795 = 7185 @700", "WAND: c/LIN000001 1x2495 = 2595 @1900"},
       9780},
      {"a voucher makes one sub-order, with the highest shipping",
       doHome,
       [&] { mixed(), SetVoucher("VAE", 500); },
       {"default: a/ALB000020 1x3495, c/LIN000001 1x2495, b/ALB000019 2x1795 = 10275 @700"},
       9775},
      {"extras do not grow with the book",
       doHome,
       [] {
         AddDesigned("a", BookA5, 3, {{KeyRing, 2}, {Canvas, 1}});
       },
       {"DRUCK: a/ALB000019 3x1795, a/1 2x1295, a/2 1x2495 = 10965 @700"},
       10965},
      {"a wall is one line",
       doHome,
       [] {
         AddWall("w", {"PWA000001", "PWA000001", "PWA000002"}, 2);
       },
       {"WAND: w/PWA000001 2x3185 = 6865 @1900"},
       6865},
      {"each project of prints has its own lines and scale",
       doHome,
       [] {
         AddPrints("p", {{Print10, 30}, {Print13, 2}, {Print10, 30}});
         AddPrints("q", {{Print10, 5}});
       },
       {"FOTO: p/PHO000002 60x15, p/PHO000003 2x39, q/PHO000002 5x19 = 1368 @1900"},
       1368},
      {"prints count once, for a voucher too",
       doShop,
       [] {
         AddPrints("p", {{Print10, 10}}, 3), SetVoucher("PCT", 1000);
       },
       {"default: p/PHO000002 10x19 = 290 @1900"},
       271},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.Name);
    Basket().ClearProjectReferences();
    Basket().ClearVoucher();
    Basket().SetDelivery(each.Delivery);
    each.Fill();
    const TShoppingBasketDisplayContent content = Display();
    EXPECT_EQ(SubOrders(), each.SubOrders);
    EXPECT_EQ(BasketPricing::AmountToPay(Basket()), each.ToPay);
    EXPECT_EQ(AmountIn(content.TotalCaption), each.ToPay);
    int shown = 0;
    for (const auto& item : content.GetItems()) shown += AmountIn(item.TotalCaption);
    EXPECT_EQ(shown, each.ToPay);
  }
  EXPECT_EQ(Log.Count("portal's flags"), 0);
}

TEST_F(Prices, ThePortalDecidesHowToSplit) {
  AddDesigned("a", BookA4);
  AddDesigned("c", Canvas);
  AddDesigned("k", KeyRing);
  for (const auto& [type, count] : {std::pair("PRODUCTGROUP", 3), {"VAT", 2}, {"NONE", 1}}) {
    Variables::xmlPortal->Root().Child("ordersplitting").SetAttribute("type", type);
    Price();
    EXPECT_EQ(Basket().GetSplitGroupsCount(), count) << type;
  }
  EXPECT_EQ(Basket().GetSplitGroup(0).GetDeliveryCost(), 695);
  EXPECT_EQ(Basket().GetSplitGroup(0).GetHandlingCost(), 100);
}

TEST_F(Prices, AnotherCarrierIsPaidToo) {
  ReplaceInResource("Specifications.xml", R"(shipper="DHL")", R"(shipper="POST")");
  Restart();
  AddDesigned("a", BookA4);
  EXPECT_EQ(Display().GetItems().size(), 2);
  EXPECT_EQ(Basket().GetTotalGross(), 3990);
}

TEST_F(Prices, AVoucherIsWorthWhatItAppliesTo) {
  AddDesigned("a", BookA5, 1, {{KeyRing, 1}});  // 17,95 and 12,95
  AddDesigned("c", Canvas);                     // 24,95; shipping is 6,95
  const QString wrongProduct = "Gutschein\rAktivierter Gutschein ist nicht für Produkt im Warenkorb gültig!";
  const struct {
    const char *Name, *Type;
    int Value;
    std::function<void(TVoucherInfo&)> More;
    int Worth;
    QString Hint = "Gutschein";
  } cases[] = {
      {"an amount", "VAE", 500, {}, 500},
      {"more than the goods", "VAE", 9000, {}, 5585},
      {"with shipping", "VAE", 9000, [](auto& v) { v.ShippingCharges = true; }, 6280},
      {"handling is not charged at home", "VAE", 9000, [](auto& v) { v.HandlingCharges = true; }, 5585},
      {"a half goes to the even side", "PCT", 1000, {}, 558},
      {"books, with their extras", "PCT", 1000,
       [](auto& v) {
         v.Articles = {{prgPhotobook, ""}};
       },
       309},
      {"an extra alone", "PCT", 10000,
       [](auto& v) {
         v.Articles = {{prgLaser, KeyRing}};
       },
       1295},
      {"just enough", "VAE", 500, [](auto& v) { v.BasketMinValue = 5585, v.BasketMinPositions = 2; }, 500},
      {"too little", "VAE", 500, [](auto& v) { v.BasketMinValue = 5586; }, 0, "Gutschein\r"},
      {"too few", "VAE", 500, [](auto& v) { v.BasketMinPositions = 3; }, 0, "Gutschein\r"},
      {"another article", "VAE", 500,
       [](auto& v) {
         v.Articles = {{prgPhotobook, BookA4}}, v.ShippingCharges = true;
       },
       0, wrongProduct},
      {"another delivery", "VAE", 0, [](auto& v) { v.HandlingCharges = true; }, 0,
       "Gutschein\rAktivierter Gutschein ist bei dieser Versandoption nicht gültig!"},
      {"never below 0", "VAE", -500, {}, 0, wrongProduct},
      {"never above the goods", "PCT", 2000000000, {}, 5585},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.Name);
    SetVoucher(each.Type, each.Value, each.More);
    const auto line = Display().GetItems().last();
    EXPECT_EQ(Basket().GetVoucherValue().Value, -each.Worth);
    EXPECT_EQ(Basket().GetTotalGross(), 6280);
    EXPECT_EQ(line.ItemType, bitVoucher);
    EXPECT_EQ(line.Description, each.Hint);
  }
}

TEST_F(Prices, WhatCannotBePricedGoesOutOfReachAlone) {
  const QString notOffered =
                    "Das Projekt \"Sommer & <Meer>\" wird in dieser Ausführung nicht mehr angeboten.",
                tooMany = "Für das Projekt \"Sommer & <Meer>\" gibt es in dieser Menge keinen Preis.";
  const struct {
    const char* Name;
    std::function<void()> Add;
    QString Text;
  } cases[] = {{"an article", [] { AddDesigned("x", "ALB999999"); }, notOffered},
               {"a product", [] { AddDesigned("x", "STR000001"); }, notOffered},
               {"a page count",
                [] {
                  AddDesigned("x", BookA4);
                  WriteFileSafely(FileOf("x"),
                                  ReadFile(FileOf("x")).replace(R"(value="24")", R"(value="25")"));
                },
                notOffered},
               {"prints",
                [] {
                  AddPrints("x", {{"PHO999999", 1}});
                },
                "Das Projekt \"x\" wird in dieser Ausführung nicht mehr angeboten."},
               {"more prints than the scale of prices",
                [] {
                  AddPrints("x", {{Print10, 100001}});
                },
                "Für das Projekt \"x\" gibt es in dieser Menge keinen Preis."},
               {"a box",
                [] {
                  AddDesigned("x", BookA4, 1, {{"BOX999999", 1}});
                },
                "Die Box zum Projekt \"Sommer & <Meer>\" wird nicht mehr angeboten."},
               {"two million boxes",
                [] {
                  AddDesigned("x", BookA4, 1, {{KeyRing, 2000000}});
                },
                "Für die Box zum Projekt \"Sommer & <Meer>\" gibt es in dieser Menge keinen Preis."},
               {"too many", [] { AddDesigned("x", BookA4, 1000000); }, tooMany},
               {"too many beside the others", [] { AddDesigned("x", BookA4, 614444); }, tooMany}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.Name);
    Basket().ClearProjectReferences();
    AddDesigned("a", BookA4);
    each.Add();
    const auto items = Display().GetItems();
    EXPECT_EQ(Basket().GetTotalGross(), 3990);
    EXPECT_EQ(items.last().ItemType, bitOutOfReach);
    EXPECT_EQ(items.last().Description, each.Text);
    EXPECT_EQ(items.last().ItemId, each.Text.contains("Box") ? "1" : "");
  }
}

TEST_F(Prices, ADescriptionThatIsIncompleteChangesNothing) {
  AddDesigned("a", BookA4);
  Price();
  const QString totals = R"(totalGross="1" totalNet="0" totalVat="0" vatRate="0")";
  const auto cart = [&](const QString& content) {
    return "<r><success><data><cart " + totals + '>' + content + "</cart></data></success></r>";
  };
  for (const QString& text :
       {QString("<r"), QString("<r><success/></r>"),
        cart("<subCart id='' " + totals + "><products/></subCart>"), cart("<subCart id='x' " + totals + "/>"),
        cart("<subCart id='x' " + totals + "><products><other/></products></subCart>")}) {
    EXPECT_THROW(TBasketEnrichment::Get(text, Basket()), EReadException) << text.toStdString();
    EXPECT_EQ(Basket().GetTotalGross(), 3990);
  }
  TBasketEnrichment::Get(cart({}), Basket());
  EXPECT_EQ(Basket().GetTotalGross(), 1);
}

TEST_F(Prices, TheListTellsSubOrdersPrintsAndWhatIsOutOfReach) {
  AddDesigned("gone", BookA5);
  AddDesigned("a", BookA4, 2, {{KeyRing, 1}});
  AddPrints("p", {{Print10, 30}, {Print13, 2}});
  Settings().SetBonusDescription("Pointback");
  Basket().SetBonusSystem({bsiPointBack, "4711"});
  Price();
  RemoveFile(FileOf("gone"));

  const TShoppingBasketDisplayContent content = Display();
  QStringList lines;
  for (const auto& item : content.GetItems()) lines << item.Id + ": " + item.Description;
  EXPECT_TRUE(lines.takeFirst().contains("in 2 Teilaufträgen"));
  EXPECT_EQ(
      lines,
      QStringList(
          {"DRUCK_Group: 1. Auftrag",
           "a_ALB000020: Fotobuch\rA4 hoch | Umfang 24 Seiten | Papier matt\rProjekt: \"Sommer & <Meer>\"",
           "a_1: Gravur\rSchlüsselanhänger", "DRUCK_BonusCard: Pointback Kartennummer 4711",
           "DRUCK_Delivery: Versandkosten", "DRUCK_Sum: Summe (inkl. MwSt.): 87,80 €",
           "FOTO_Group: 2. Auftrag",
           "p_PHO000002: Fotoabzüge | matt\r30x | 10 x 15 cm je 0,19 €\r2x | 13 x 18 cm je 0,39 €",
           "FOTO_BonusCard: Pointback Kartennummer 4711", "FOTO_Delivery: Versandkosten",
           "FOTO_Sum: Summe (inkl. MwSt.): 9,43 €",
           "gone_OutOfReach: Das Projekt \"gone\" ist zurzeit nicht erreichbar."}));
  EXPECT_EQ(content.TotalCaption, "Gesamtbetrag (inkl. MwSt.): 97,23 €");
  EXPECT_EQ(content.ItemById("a_1")->ProjectTitle, "Titel: \"Sommer\"");
  EXPECT_FALSE(content.ItemById("a_1")->Preview.isNull());
  EXPECT_EQ(content.ItemById("p_PHO000002")->ItemActions, TBasketItemAction({biaEdit, biaDelete}));
  EXPECT_TRUE(content.ItemById("p_PHO000002")->VisibleElements.IsEmpty());
  EXPECT_EQ(content.ItemById("gone_OutOfReach")->ItemActions, TBasketItemAction({biaDelete}));
  EXPECT_EQ(content.ItemById("gone_OutOfReach")->TotalCaption, "");
  EXPECT_EQ(content.ItemById("nothing"), nullptr);
}

TEST_F(Prices, TheButtonsLeadToNoMoreExtrasThanBooks) {
  const struct {
    int Books, Extras;
    TBasketEnabledButton OfBook, OfExtra;
  } cases[] = {{1, 1, {bebQuantityPlus}, {}},
               {1, 3, {bebQuantityPlus}, {bebQuantityMinus}},
               {2, 3, {bebQuantityPlus}, {bebQuantityMinus}},
               {3, 3, {bebQuantityPlus}, {bebQuantityMinus}},
               {3, 1, {bebQuantityPlus, bebQuantityMinus, bebCrossselling}, {bebQuantityPlus}}};
  for (const auto& each : cases) {
    Basket().ClearProjectReferences();
    AddDesigned("a", BookA4, each.Books, {{KeyRing, each.Extras}});
    const auto items = Display().GetItems();
    EXPECT_EQ(items[0].EnabledButtons, each.OfBook) << each.Books << ' ' << each.Extras;
    EXPECT_EQ(items[1].EnabledButtons, each.OfExtra) << each.Books << ' ' << each.Extras;
  }
}

TEST_F(Prices, TheChargeInTheTotalIsListedWhateverThePortalSays) {
  AddDesigned("a", BookA4);
  Price();
  const auto items = TShoppingBasketDisplayCreator(Settings(), Data().GetMasterdata())
                         .Get(Basket(), {"", "", true, false})
                         .GetItems();
  ASSERT_EQ(items.size(), 2);
  EXPECT_EQ(items[1].Description + ' ' + items[1].TotalCaption, "Versandkosten 4,95 €");
  EXPECT_EQ(Log.Count("portal's flags"), 1);
  EXPECT_THROW(
      TShoppingBasketDisplayCreator(Settings(), std::make_shared<TDefProductList>()).Get(Basket(), {}),
      EProductMissing);
}

TEST_F(Prices, APreviewIsReadOnceAndADamagedOneIsLeftOut) {
  AddDesigned("a", BookA4);
  Price();
  const QString file = Settings().GetProjectsPath() + "a/Previews/PREVIEW000.JPG";
  CreateFolder(FolderOf(file));
  SaveImageFile(TBitmap32(400, 200), file);
  TShoppingBasketDisplayCreator creator(Settings(), Data().GetMasterdata());
  const auto preview = [&] { return creator.Get(Basket(), {}).GetItems()[0].Preview; };
  const QImage first = preview();
  EXPECT_EQ(first.size(), QSize(192, 96));
  EXPECT_EQ(preview().cacheKey(), first.cacheKey());

  QFile damaged(file);
  ASSERT_TRUE(damaged.open(QIODevice::WriteOnly | QIODevice::Unbuffered) && damaged.write("no picture"));
  damaged.setFileTime(QDate(2020, 1, 1).startOfDay(), QFileDevice::FileModificationTime);
  EXPECT_TRUE(preview().isNull());
}

TEST_F(Prices, OrdersDescribeEachKindOfProjectInItsOwnWay) {
  AddDesigned("c", Canvas);
  AddPrints("p", {{Print10, 1}});
  AddWall("w", {"PWA000001", "PWA000002"});
  Price();
  QStringList texts;
  for (const QString& id : Basket().GetProjectReferenceKeys()) {
    const TBaseProject& project = *Basket().GetProjectReference(id).GetItem();
    texts << TOrderDescriptionCreator::GetDescription(project, project.GetArticle(0));
  }
  EXPECT_EQ(texts, QStringList({"Leinwand - 30 x 20 cm", "Fotoabzüge 10 x 15 cm matt",
                                "Fotowand Mini | 2 Elemente"}));
  EXPECT_EQ(TContext<IBasketProjects>::GetInstance()->GetProjectIds(prgPhoto), QStringList{"p"});
}

TEST_F(Prices, WhatIsDesignedHasItsPriceByQuantityToo) {
  ReplaceInResource("Specifications.xml", R"(<price type="BASE" vat="1900" value="2495"/>)",
                    R"(<price type="SCALE" vat="1900"><range min="1" max="9" value="2495"/>)"
                    R"(<range min="10" max="1000" value="1995"/></price>)");
  Restart();
  for (const auto& [quantity, unit] : {std::pair(1, 2495), {9, 2495}, {10, 1995}}) {
    Basket().ClearProjectReferences();
    AddDesigned("c", Canvas, quantity, {{Canvas, quantity}});
    Display();
    const int price = 2 * quantity * unit;
    EXPECT_EQ(SubOrders(), QStringList{QString("WAND: c/LIN000001 %1x%2, c/1 %1x%2 = %3 @1900")
                                           .arg(quantity)
                                           .arg(unit)
                                           .arg(price + 695)});
    // What the editor and the last look before the basket say.
    EXPECT_EQ(GetOrderPrice(*TXmlDocument::FromFile(FileOf("c")), quantity), price);
  }
}
