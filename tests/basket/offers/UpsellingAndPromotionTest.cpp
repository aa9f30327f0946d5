#include "basket/offers/UpsellingTile.h"
#include "basket/offers/frmPromotion.h"
#include "basket/offers/frmUpselling.h"
#include "foundation/config/CryptingTools.h"
#include "products/lookups/CatalogueDocuments.h"
#include "shell/skin/Skin.h"
#include "support/BasketProgram.h"
#include "support/Shots.h"
#include "support/TestShop.h"
#include "support/WhenShown.h"

#include <QLabel>
#include <QPushButton>
#include <QTest>

namespace {

class Offers : public testing::Test {
 protected:
  Offers() { LoadSkin("portal/KeyAccount/Skin.qss"); }
  TBasketProgram Program;
};

TEST_F(Offers, UpsellingGivesTheArticleOfTheTileOrNone) {
  WhenShown<TfrmUpselling>([](TfrmUpselling& form) {
    ASSERT_EQ(form.Tiles.size(), 3);
    EXPECT_EQ(form.size(), QSize(753, 525));
    EXPECT_EQ(form.Tiles[1]->lblPrice->text(), "nur 44,95 €");
    SaveShot(form, "upselling");
    QTest::mouseClick(form.Tiles[1]->imgPreview, Qt::LeftButton);
  });
  EXPECT_EQ(TUpselling().Open("LIN", "LIN000001"), "LIN000002");
  WhenShown<TfrmUpselling>([](TfrmUpselling& form) { form.Tiles[2]->btnForward->click(); });
  EXPECT_EQ(TUpselling().Open("LIN", "LIN000001"), "LIN000003");

  TXmlNode offers = CatalogueDocuments::DefArticle("LIN", "LIN000001").Child("upselling");
  for (const char* id : {"LIN000004", "LIN000005"}) offers.Append("item").SetAttribute("id", id);
  WhenShown([](TForm& form) {
    EXPECT_EQ(form.width(), 1038);
    SaveShot(form, "upselling-many");
    form.close();
  });
  EXPECT_EQ(TUpselling().Open("LIN", "LIN000001"), std::nullopt);

  // Without a price in the shop's currency it is no longer sold.
  CatalogueDocuments::SpecArticle("LIN", "LIN000002").Child("prices").SetAttribute("currency", "DEM");
  EXPECT_EQ(TfrmUpselling("LIN", "LIN000001").Tiles.size(), 4);
  offers.Clear();
  EXPECT_EQ(TUpselling().Open("LIN", "LIN000001"), "LIN000001") << "nothing is left to choose from";
}

TEST_F(Offers, AnUpsellingPriceFollowsTheChosenAdditives) {
  Variables::Select.Additives = {"pages;surface;", "24;GLO;"};
  EXPECT_EQ(TfrmUpsellingTile("ALB", "ALB000020").lblPrice->text(), "nur 38,95 €");
}

TEST_F(Offers, AnUpsellingPictureFollowsTheChosenAdditives) {
  CatalogueDocuments::DefArticle("LIN", "LIN000002")
      .SetAttribute("image", "Articles\\ALB_SURFACE_{SURFACE}.png");
  Variables::Select.Additives = {"surface;", "GLO;"};
  EXPECT_FALSE(TfrmUpsellingTile("LIN", "LIN000002").imgPreview->Image().isNull());
  Variables::Select.Additives = {"surface;pages;", "GLO;"};
  EXPECT_TRUE(TfrmUpsellingTile("LIN", "LIN000002").imgPreview->Image().isNull());
}

TEST_F(Offers, ThePromotionShowsOnlyWhenThereIsOneAndTheShopAnswers) {
  TTestShop shop;
  int shown = 0;
  QTimer user;
  QObject::connect(&user, &QTimer::timeout, [&shown] {
    auto* form = qobject_cast<TfrmPromotion*>(QApplication::activeModalWidget());
    if (!form || form->pnlPleaseWait->isVisible()) return;
    ++shown;
    QTest::qWait(200);  // for the picture alone
    SaveShot(*form, "promotion");
    form->btnNext->click();
  });
  user.start(10);
  ShowPromotion();
  EXPECT_EQ(shown, 0);
  const QByteArray address = TCryptingTools().GetEncrypt(shop->Address("/aktion")).toLatin1();
  Program.ReplaceInResource("Connections.xml", "</connections>",
                            "<promotions><promotion url='" + address + "'/></promotions></connections>");
  ShowPromotion();
  EXPECT_EQ(shown, 1);
  shop.Stop();
  ShowPromotion();
  EXPECT_EQ(shown, 1);
}

}  // namespace
