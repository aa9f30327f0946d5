#include "BasketFixture.h"
#include "basket/offers/CrosssellingTile.h"
#include "basket/offers/frmCrossselling.h"
#include "document/effects/dtpMaskEffects.h"
#include "document/effects/dtpMasks.h"
#include "document/model/dtpDocument.h"
#include "document/photos/dtpCropBitmap.h"
#include "projects/files/EditorParams.h"
#include "support/FullDisk.h"

#include <QCheckBox>
#include <QPushButton>
#include <QScrollArea>
#include <QScrollBar>

namespace {
class Lines : public TBasketFixture {};
}  // namespace

TEST_F(Lines, AQuantityIsTypedThroughTheReloads) {
  AddDesigned("a", Book);
  Basket().GetProjectReference("a").SetQuantity(0);
  OpenBasket();
  EXPECT_EQ(Total(), "39,90 €");
  auto& edit = Find<QLineEdit>("edtQuantity", BookLine);
  edit.setFocus();
  edit.selectAll();
  for (const char key : {'2', 'x', '3', '4', '5'}) {
    ASSERT_TRUE(edit.hasFocus()) << key;
    QTest::keyClick(&edit, key);
    Settle();
  }
  EXPECT_EQ(edit.text(), "234");
  EXPECT_EQ(Text("lblTotal", BookLine), "8178,30 €");

  for (const auto& [pasted, whenLeft] : {std::pair("0", 1), {"5000", 999}, {"-5", 1}, {"", 1}}) {
    Type(edit, "7");
    Type(edit, pasted);
    Settle();
    EXPECT_EQ(edit.text(), pasted);
    EXPECT_EQ(Basket().GetProjectReference("a").GetQuantity(), 7);
    Find("edtCity").setFocus();
    Settle();
    EXPECT_EQ(edit.text(), QString::number(whenLeft));
    EXPECT_EQ(Basket().GetProjectReference("a").GetQuantity(), whenLeft);
  }

  Log.Clear();
  Click("btnQuantityPlus", BookLine);
  EXPECT_EQ(Total(), "74,85 €");
  EXPECT_EQ(Log.Count("Called BasketChanged"), 2);
}

TEST_F(Lines, ABoxIsAddedCountedAndTakenOut) {
  const TThrowingThroughQt throwing;
  AddDesigned("a", Book, 2);
  OpenBasket();
  AddPages("a");
  WhenShown<TfrmCrossselling>([](TfrmCrossselling& form) {
    form.Tiles[2]->chbSelected->click();
    form.btnForward->click();
  });
  Click("btnCrossselling", BookLine);
  EXPECT_EQ(Total(), "87,80 €");
  const QString boxLine = "a_" + Basket().GetSplitGroup(0).GetItem(1).GetID();
  {
    const TFullDisk disk(10);
    Click("btnQuantityPlus", boxLine);
  }
  EXPECT_EQ(TakeTold(), "error 5");
  EXPECT_EQ(Text("edtQuantity", boxLine), "1");
  Click("btnQuantityPlus", boxLine);
  EXPECT_EQ(Total(), "100,75 €");
  for (const auto& [name, line] : {std::pair<QString, QString>("btnQuantityPlus", boxLine),
                                   {"btnQuantityMinus", BookLine},
                                   {"btnCrossselling", BookLine}})
    EXPECT_FALSE(Find(name, line).isEnabled());
  Click("lblDelete", boxLine);
  EXPECT_EQ(Total(), "74,85 €");
  EXPECT_FALSE(ReadFile(FileOf("a")).contains(Box));
}

TEST_F(Lines, DeletingKeepsABookButNotItsBoxNorPrints) {
  AddDesigned("a", Book, 1, {{Box, 1}});
  AddPrints("p", {{Print, 10}});
  OpenBasket();
  Find("edtQuantity", BookLine).setFocus();
  Click("lblDelete", BookLine);
  Click("lblDelete", "p_PHO000002");
  EXPECT_EQ(Total(), "0,00 €");
  EXPECT_FALSE(ReadFile(FileOf("a")).contains(Box));
  EXPECT_FALSE(FileExists(FileOf("p")));
}

TEST_F(Lines, ADoubleClickDeletesOne) {
  AddPrints("p", {{Print, 10}});
  AddPrints("q", {{Print, 10}});
  OpenBasket();
  DoubleClick(Find("lblDelete", "p_PHO000002"));
  EXPECT_FALSE(FileExists(FileOf("p")));
  EXPECT_TRUE(FileExists(FileOf("q")) && Find("lblDelete", "q_PHO000002").isVisible());
}

TEST_F(Lines, OneThatIsNoLongerSoldLeavesTheOthersForSale) {
  AddDesigned("a", Book, 1, {{"BOX999999", 1}, {Box, 1}});
  AddPrints("p", {{"PHO999999", 10}});
  AddDesigned("c", Canvas);
  OpenBasket();
  EXPECT_EQ(Total(), "31,90 €");
  SaveShot(*MainWindow(), "basket-not-offered");
  Click("chbTerms");
  Click("btnForward");
  EXPECT_EQ(TakeTold(), "Die Box zum Projekt \"Sommer & <Meer>\" wird nicht mehr angeboten.");
  Click("lblDelete", "p_OutOfReach");
  DoubleClick(Find("lblDelete", "a_OutOfReach"));
  EXPECT_FALSE(ReadFile(FileOf("a")).contains("BOX999999") || FileExists(FileOf("p")));
  EXPECT_EQ(Text("lblTotal", BookLine), "34,95 €") << "only its box is gone";
  EXPECT_EQ(Total(), "84,75 €") << "with the box that is still sold";
}

TEST_F(Lines, LeadToPreviewAndEditorButPrintsHaveNeither) {
  AddDesigned("a", Book);
  AddPrints("p", {{Print, 10}});
  QString opened;
  AddModule("CREATIVEEDITOR",
            [&](const TActionParam& param) { opened = dynamic_cast<IFileNameParam&>(*param).GetFilename(); });
  int previews = 0;
  AddModule("CREATIVEEDITORPREVIEW", [&](const TActionParam&) {
    ++previews;
    Controller().Back();
  });
  OpenBasket();
  AddPages("a");
  Click("lblPreview", BookLine);
  EXPECT_EQ(previews, 1);
  Click("imgPreview", "p_PHO000002");
  EXPECT_EQ(previews, 1);
  Click("lblEdit", "p_PHO000002");
  EXPECT_TRUE(TakeTold().startsWith("Dieses Projekt kann mit diesem Programm nicht bearbeitet werden."));

  Click("lblEdit", BookLine);
  EXPECT_EQ(opened, FileOf("a"));
  EXPECT_EQ(Variables::Select.Article, Book);
  ChangeProject("a", "MAT", "GLO");
  Controller().Back();
  Settle();
  EXPECT_EQ(Text("lblTotal", BookLine), "38,95 €");
}

TEST_F(Lines, TheEditorFindsTheMasksOfAProgramThatHasMoved) {
  AddDesigned("a", Book);
  TdtpDocument document;
  document.New();
  auto box = std::make_unique<TdtpCropBitmap>();
  auto& mask = box->EffectAddClass<TdtpMaskEffect>().MaskAddClass<TdtpBitmapMask>();
  mask.Image().SetStorage(rsExternal);
  mask.Image().SetFileName(R"(D:\Fotobuch\Resources\Masks\maske-kreis.png)");
  document.ShapeAdd(std::move(box));
  QString found;
  AddModule("CREATIVEEDITOR", [&](const TActionParam&) {
    TdtpDocument opened;
    opened.LoadFromFile(Settings().GetProjectsPath() + "a/a.dat");
    const auto& opening = dynamic_cast<TdtpCropBitmap&>(*opened.GetLoadedPages(0)->GetShapes(0));
    found = dynamic_cast<TdtpBitmapMask&>(*opening.EffectByClass<TdtpMaskEffect>()->GetMasks(0))
                .Image()
                .GetFileName();
  });
  OpenBasket();
  document.SaveToFile(Settings().GetProjectsPath() + "a/a.dat");
  Click("lblEdit", BookLine);
  EXPECT_TRUE(FileExists(found)) << qPrintable(found);
}

TEST_F(Lines, AProjectBeyondRepairLeavesTheBasketInsteadOfBeingOpened) {
  AddDesigned("a", Book);
  WriteFileSafely(Settings().GetProjectsPath() + "a/a.dat", "damaged");
  AddModule("CREATIVEEDITOR", [](const TActionParam&) { ADD_FAILURE() << "the editor was opened"; });
  AddModule("BACKUPINFO", [this](const TActionParam&) { Controller().Back(); });
  OpenBasket();
  Click("lblEdit", BookLine);
  EXPECT_EQ(Basket().GetProjectReferencesCount(), 0);
  EXPECT_EQ(Total(), "0,00 €");
}

TEST_F(Lines, AProjectWhoseFilesAreStillToComeStaysInTheBasket) {
  AddDesigned("a", Book);
  AddPrints("p", {{Print, 10}});
  const QByteArray content = ReadFile(FileOf("a"));
  const QString pages = Settings().GetProjectsPath() + "a/a.dat";
  WriteFileSafely(pages, QByteArray());
  for (const char* module : {"CREATIVEEDITOR", "CREATIVEEDITORPREVIEW"})
    AddModule(module, [](const TActionParam&) { ADD_FAILURE() << "opened without pages"; });
  OpenBasket();
  for (const char* link : {"lblEdit", "lblPreview", "lblPreview", "lblEdit"}) {
    Click(link, BookLine);
    EXPECT_EQ(TakeTold(), "Die Seiten dieses Projekts wurden nicht gefunden.");
    if (link == QLatin1String("lblPreview")) RemoveFile(pages);
  }

  WriteFileSafely(FileOf("a"), QByteArray());
  Click("lblEdit", BookLine);
  EXPECT_EQ(Text("lblDescription", "a_OutOfReach"), "Das Projekt \"a\" ist zurzeit nicht erreichbar.");
  CloseProgram();
  Restart();
  OpenBasket();
  EXPECT_EQ(Total(), "4,85 €");
  WriteFileSafely(FileOf("a"), content);
  CloseProgram();
  Restart();
  OpenBasket();
  EXPECT_EQ(Text("lblTotal", BookLine), "34,95 €");
}

TEST_F(Lines, TabNeverReachesTheStartScreenBelow) {
  AddDesigned("a", Book);
  OpenBasket();
  QSet<QString> visited;
  for (int press = 0; press < 80; ++press) {
    QTest::keyClick(MainWindow()->focusWidget(), Qt::Key_Tab);
    ASSERT_TRUE(Find("pnlBottom").parentWidget()->isAncestorOf(MainWindow()->focusWidget()));
    visited << MainWindow()->focusWidget()->objectName();
  }
  for (const char* name : {"edtFirstname", "edtQuantity", "lblDelete", "rbtHome", "chbTerms", "btnForward"})
    EXPECT_TRUE(visited.contains(name)) << name;
}

TEST_F(Lines, AFullDiskIsToldOnceAndTheWindowStaysTrue) {
  const TThrowingThroughQt throwing;
  AddDesigned("a", Book);
  OpenBasket();
  const QByteArray saved = ReadFile(ResourcesFolder() + "Basket.xml");
  const TFullDisk disk(10);
  Click("btnQuantityPlus", BookLine);
  EXPECT_EQ(TakeTold(), "error 8");
  EXPECT_EQ(Total(), "74,85 €");
  EXPECT_EQ(ReadFile(ResourcesFolder() + "Basket.xml"), saved);
}

TEST_F(Lines, ACardWhosePaperCannotBeReplacedKeepsNoOtherProjectOut) {
  AddDesigned("a", Book);
  AddDesigned("c", "CRD000005");
  ChangeProject("c", "<sections>",
                R"(<additives><additive id="SURFACE" value="DIM" note=")" + QByteArray(200'000, '.') +
                    R"("/></additives><sections>)");
  const TFullDisk disk(100'000);  // for all but the card
  OpenBasket();
  EXPECT_EQ(Text("lblTotal", BookLine), "34,95 €");
  EXPECT_EQ(Basket().GetProjectReferencesCount(), 2);
}

TEST_F(Lines, LeavingAsksWhetherTheBasketIsKept) {
  AddPrints("p", {{Print, 10}});
  OpenBasket();
  Type("edtCity", "Fürth & <Land>");
  Click("btnBackward");
  EXPECT_FALSE(IsOpen());
  const QString question = TakeTold();
  EXPECT_TRUE(question.contains("Warenkorb speichern?")) << qPrintable(question);

  CloseProgram();
  Restart();
  OpenBasket();
  EXPECT_EQ(Text("edtCity"), "Fürth & <Land>");
  EXPECT_EQ(Total(), "4,85 €");
  User->Answer = ctNo;
  Click("btnBackward");
  EXPECT_EQ(TakeTold(), question);
  EXPECT_EQ(Basket().GetProjectReferencesCount(), 0);
  EXPECT_FALSE(FileExists(FileOf("p")));
}

TEST_F(Lines, AProjectThatCannotBeOrderedDoesNotVanishWithoutAWordWhenItWasJustAdded) {
  // A message lets what is due happen, and the customer sees the window behind it.
  User->WhileTold = [] {
    Settle();
    EXPECT_FALSE(Find<QLineEdit>("edtFirstname").text().isEmpty());
    EXPECT_TRUE(Find("rbtHome").isVisible());
  };
  for (const bool isNew : {true, false}) {
    AddDesigned("a", Book);
    WriteFileSafely(FileOf("a"), ReadFile(FileOf("a")).replace("<sections>", "<sections><nonsense/>"));
    if (!isNew) Restart();
    OpenBasket();
    EXPECT_EQ(Basket().GetProjectReferencesCount(), 0);
    EXPECT_EQ(TakeTold().section('\r', 0, 0),
              isNew ? "Das Projekt \"Sommer & <Meer>\" kann nicht bestellt werden," : "");
    CloseProgram();
  }
}

TEST_F(Lines, AProjectThatIsAddedAboveTheOpenBasketAndCannotBeOrderedIsNamed) {
  AddDesigned("a", Book);
  AddModule("CREATIVEEDITOR", [this](const TActionParam&) {
    AddDesigned("b", Book);
    WriteFileSafely(FileOf("b"), ReadFile(FileOf("b")).replace("<sections>", "<sections><nonsense/>"));
    Controller().Back();
  });
  OpenBasket();
  AddPages("a");
  Click("lblEdit", BookLine);
  Settle();
  EXPECT_EQ(TakeTold().section('\r', 0, 0), "Das Projekt \"Sommer & <Meer>\" kann nicht bestellt werden,");
  EXPECT_EQ(Basket().GetProjectReferenceKeys(), QStringList("a"));
}

TEST_F(Lines, OnlyTheListScrollsAndAllElseIsInView) {
  const auto look = [](const QString& name) {
    for (const auto& [size, ending] :
         {std::pair(QSize(1920, 1050), "-large"), {MainWindow()->minimumSize(), ""}}) {
      MainWindow()->resize(size);
      Settle();
      SaveShot(*MainWindow(), "basket-" + name + ending);
      for (const char* part : {"fraShoppingBasketCustomer", "pnlRight", "pnlTotal", "pnlBottom"}) {
        const QWidget& control = Find(part);
        EXPECT_EQ(control.visibleRegion().boundingRect(), control.rect()) << name.toStdString() << part;
        EXPECT_GE(control.height(), control.hasHeightForWidth() ? control.heightForWidth(control.width())
                                                                : control.minimumSizeHint().height())
            << name.toStdString() << part;
      }
    }
  };
  Basket().SetCustomer(TCustomer());
  Basket().GetCustomer().GetBillingAddress().SetCountryID("DE");
  ShowMainWindow();
  Click(*MainWindow()->findChild<QWidget*>("BASKET"));
  look("empty");
  Click("btnAddProduct");

  SetCustomer();
  AddDesigned("a", Book, 2, {{Box, 1}});
  AddPrints("p", {{Print, 60}, {"PHO000003", 4}});
  AddWall("w", {"PWA000001", "PWA000002"});
  Basket().SetPickpoint(5);
  OpenBasket();
  Click("rbtShop");
  look("full");
  QScrollBar& bar = *Find<QScrollArea>("scbBasket").verticalScrollBar();
  bar.setValue(50);
  Click("rbtBurning");
  EXPECT_EQ(bar.value(), 50);
  look("disc");
  Click("btnAddProduct");

  AddDesigned("c", LargeCanvas);
  OpenBasket();
  Choose("cbbCountry", "Österreich");
  Choose("cbbTitle", "Firma");
  Type("edtEmail", "anna");
  Type("edtCustomerCard", "123");
  Click("btnForward");
  TakeTold();
  look("wrong");
}
