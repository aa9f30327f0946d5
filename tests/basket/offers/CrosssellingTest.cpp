#include "basket/offers/CrosssellingTile.h"
#include "basket/offers/frmCrossselling.h"
#include "products/lookups/CatalogueDocuments.h"
#include "support/BasketProgram.h"
#include "support/FullDisk.h"
#include "support/KeptMessages.h"
#include "support/NewProjectFixture.h"
#include "support/Shots.h"

#include <QCheckBox>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QTest>

namespace {

class Crossselling : public testing::Test {
 protected:
  Crossselling() {
    LoadSkin("portal/KeyAccount/Skin.qss");
    Program.AddDesigned("ALB_1", "ALB000020");
  }

  /// Gives the result that the caller finds in its parameter.
  int Offer(int itemId, const std::function<void(TfrmCrossselling&)>& act,
            const std::shared_ptr<TXmlDocument>& document = {}) const {
    const auto param = CrosssellingParam(document, File, " Sommer & <Meer> " + QString(80, 'x'), itemId);
    TfrmCrossselling form(nullptr);
    form.SetParams(param);
    WhenShown<TfrmCrossselling>(act);
    form.ShowModal();
    return param->GetModalResult();
  }
  static auto Choosing(int tile) {
    return [tile](TfrmCrossselling& form) {
      form.Tiles[tile]->chbSelected->click();
      form.edtCrosssellingTitle->setText(" Rücken ");
      form.btnForward->click();
    };
  }
  static QString EntriesOf(const TXmlDocument& project) {
    QStringList entries;
    for (const TXmlNode entry : project.Root().Child("crosssellings"))
      for (const char* name : {"id", "article", "quantity", "title"}) entries << entry.AttributeOr(name);
    return entries.join(' ');
  }
  QString Entries() const { return EntriesOf(*TXmlDocument::FromFile(File)); }

  TBasketProgram Program;
  TKeptMessages Messages;
  const QString File = TBasketProgram::FileOf("ALB_1");
};

TEST_F(Crossselling, ShowsTheTotalThatTheBasketThenCharges) {
  const int result = Offer(ICrosssellingParam::NewItem, [](TfrmCrossselling& form) {
    ASSERT_EQ(form.Tiles.size(), 4);
    EXPECT_EQ(form.Tiles[3]->geometry(), QRect(772, 4, 252, 77));
    EXPECT_TRUE(form.Tiles[0]->chbSelected->isChecked());
    EXPECT_FALSE(form.pnlDescription->isVisible() || form.edtCrosssellingTitle->isEnabled());
    EXPECT_EQ(form.edtCrosssellingTitle->text().size(), 65);
    EXPECT_FALSE(form.imgTeaser->Image().isNull());
    SaveShot(form, "crossselling-none");
    // The rest of a double click on what led here.
    QTest::mouseDClick(form.Tiles[1]->lblDescription, Qt::LeftButton);
    QTest::mouseRelease(form.Tiles[1]->lblDescription, Qt::LeftButton);
    EXPECT_TRUE(form.Tiles[0]->chbSelected->isChecked());
    QTest::mouseClick(form.Tiles[2]->lblDescription, Qt::LeftButton);
    EXPECT_FALSE(form.Tiles[0]->chbSelected->isChecked());
    EXPECT_EQ(form.lblTotalPrice->text(), "47,90 €*");
    form.edtCrosssellingTitle->setText("Unser Sommer");
    SaveShot(form, "crossselling");
    form.btnForward->click();
  });
  EXPECT_EQ(result, mrOk);
  Program.Restart();
  Program.Basket().SetDelivery(doShop);
  Program.Price();
  EXPECT_EQ(Program.Basket().GetTotalGross(), 4790);
}

TEST_F(Crossselling, AddsChangesAndRemovesOneEntry) {
  const auto document = TXmlDocument::FromFile(File);
  document->Root().Remove(document->Root().Child("crosssellings"));
  document->SaveToFile(File);
  Offer(-1, Choosing(1));
  EXPECT_EQ(Entries(), "1 BOX000001 1 Rücken");
  WriteFileSafely(File, ReadFile(File).replace(R"(quantity="1" id="1")", R"(quantity="3" id="7")"));
  Offer(-1, Choosing(2));
  Offer(7, [](TfrmCrossselling& form) {
    EXPECT_TRUE(form.Tiles[1]->chbSelected->isChecked());
    Choosing(3)(form);
  });
  EXPECT_EQ(Entries(), "7 BOX000003 3 Rücken 8 BOX000002 1 Rücken");
  Offer(7, Choosing(0));
  Offer(-1, Choosing(0));
  EXPECT_EQ(Offer(8, [](TfrmCrossselling& form) { form.btnBackward->click(); }), mrAbort);
  EXPECT_EQ(Offer(8, [](TfrmCrossselling& form) { form.close(); }), mrNone);
  EXPECT_EQ(Entries(), "8 BOX000002 1 Rücken");
}

TEST_F(Crossselling, ChangesTheCallersDocumentOnlyTogetherWithTheFile) {
  const auto document = TXmlDocument::FromFile(File);
  const auto act = [&](TfrmCrossselling& form) {
    {
      const TFullDisk full(10);
      Choosing(1)(form);
    }
    EXPECT_EQ(Messages.Take().size(), 1);
    EXPECT_EQ(EntriesOf(*document) + Entries(), "");
    form.btnForward->click();
  };
  EXPECT_EQ(Offer(-1, act, document), mrOk);
  EXPECT_EQ(EntriesOf(*document), "1 BOX000001 1 Rücken");
  EXPECT_EQ(Entries(), EntriesOf(*document));
}

TEST_F(Crossselling, LeavesOutABoxWithoutAPriceInTheShopsCurrency) {
  for (const char* article : {"BOX000000", "BOX000001"})
    CatalogueDocuments::SpecArticle("BOX", article).Child("prices").SetAttribute("currency", "DEM");
  Offer(-1, Choosing(1));
  EXPECT_EQ(Entries(), "1 BOX000002 1 Rücken");
  Offer(1, Choosing(0));
  EXPECT_EQ(Entries(), "") << "no box costs nothing in every currency";
}

TEST_F(Crossselling, NothingIsTickedThatIsNotTaken) {
  CatalogueDocuments::SpecArticle("BOX", "BOX000000")
      .Child("prices")
      .Child("price")
      .SetAttribute("value", "100");
  EXPECT_EQ(Offer(-1,
                  [](TfrmCrossselling& form) {
                    EXPECT_FALSE(form.Tiles[0]->chbSelected->isChecked());
                    form.btnForward->click();
                  }),
            mrOk);
  EXPECT_EQ(Entries(), "");
}

TEST_F(Crossselling, WithoutABoxNothingHasToBeSaved) {
  const TFullDisk full(10);
  EXPECT_EQ(Offer(-1, Choosing(0)), mrOk);
  EXPECT_EQ(Messages.Take(), QStringList());
}

using CrosssellingOfNewProjects = TNewProjectFixture;

TEST_F(CrosssellingOfNewProjects, KnowsThePriceOfTheirPagesAndPaper) {
  const auto priceOf = [](const QString& file) {
    return TCrosssellingProject(*CrosssellingParam({}, file, {}, ICrosssellingParam::NewItem)).GetPrice();
  };
  EXPECT_EQ(priceOf(NewProject("ALB000020", 0, "pages;surface;", "28;GLO;")), 3495 + 200 + 400);
  EXPECT_EQ(priceOf(NewProject("DPB000002", 0, "pages;", "28;")), 1495 + 100);
}

}  // namespace
