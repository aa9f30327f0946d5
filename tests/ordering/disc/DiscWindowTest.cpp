#include "../../basket/ui/BasketFixture.h"
#include "ScriptedDrives.h"
#include "ordering/disc/CDBurningModule.h"
#include "ordering/disc/frmCDBurning.h"
#include "ordering/generation/OrderFolders.h"
#include "platform/archive/ZipReader.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/images/Jpeg.h"
#include "platform/system/Programs.h"
#include "support/Pictures.h"

#include <QAbstractEventDispatcher>
#include <QPushButton>

namespace {

/// Two prints in the basket's window, to be taken to a branch on a disc.
class DiscWindow : public TBasketFixture {
 protected:
  DiscWindow() {
    AddPrints("p", {{Print, 2}, {Print, 1}});
    static const QByteArray photo = EncodeJpeg(PhotoLike(1500, 1000));
    CreateFolder(Settings().GetProjectsPath() + "p/Images");
    for (const char* name : {"IMG0.JPG", "IMG1.JPG"})
      WriteFileSafely(Settings().GetProjectsPath() + "p/Images/" + name, photo);
  }

  void Buy(const TDiscEquipment& equipment) {
    TMvpRegistry modules;
    RegisterCDBurningModule(modules, equipment);
    Controller().AddModule(*modules.GetItems(0));
    OpenBasket();
    Click("rbtShop");
    Click("rbtBurning");
    Click("chbTerms");
    Click("btnForward");
  }
  static TfrmCDBurning& Window() { return *MainWindow()->findChild<TfrmCDBurning*>(); }
  bool IsShown() { return Controller().IsActionActive("CDBURNING"); }

  /// Presses "Brennen", and acts the first time that the window says so.
  static void BurnAnd(const QString& words, const std::function<void()>& act) {
    bool hasActed = false;
    QObject listener;
    QObject::connect(QAbstractEventDispatcher::instance(), &QAbstractEventDispatcher::awake, &listener, [&] {
      if (hasActed || !(Window().lblAction->text() + Window().lblSubAction->text()).contains(words)) return;
      hasActed = true;
      act();
    });
    Click(*Window().btnBurn);
    EXPECT_TRUE(hasActed);
  }

  static constexpr char Cancelled[] = "Sie haben die Auftragsgenerierung abgebrochen.";
  const TScriptedDrives Drives;
};

TEST_F(DiscWindow, TheDiscHoldsAnArchiveAndAnOrderFileUnderTheirWholeNames) {
  const QTemporaryDir folder;
  const QString disc = folder.filePath("disc"), read = folder.filePath("read/");
  Buy({.Drives = {{{"stdio:" + disc, {}, "DVD-RW 24"}}}});
  QTest::qWait(600);
  SaveShot(*MainWindow(), "disc-idle");
  BurnAnd("Schritt 8/9: Archive werden erstelltAuftrag 1/1", [] {
    for (const char* name : {"acTitleBarFeedback", "acTitleBarScreenshot"})
      EXPECT_FALSE(MainWindow()->findChild<QAbstractButton*>(name)->isEnabled());
    SaveShot(*MainWindow(), "disc-archiving");
  });
  EXPECT_TRUE(MainWindow()->findChild<QAbstractButton*>("acTitleBarFeedback")->isEnabled());
  EXPECT_TRUE(TakeTold().startsWith("Ihr Auftrag wurde erfolgreich gebrannt."));
  EXPECT_FALSE(IsOpen());
  EXPECT_EQ(Basket().GetProjectReferencesCount(), 0);
  EXPECT_TRUE(ListEntries(OrderWorkspace(Settings())).empty());

  const QByteArray descriptors = ReadFile(disc).mid(16 * 2048, 8 * 2048);
  EXPECT_EQ(descriptors.mid(40, 32).trimmed(), Settings().GetTitle());
  for (const char* system : {"\1CD001", "\2CD001", "NSR02"})
    EXPECT_TRUE(descriptors.contains(system)) << system;
  ASSERT_EQ(
      RunProgram({"xorriso", {"-no_rc", "-osirrox", "on", "-indev", "stdio:" + disc, "-extract", "/", read}}),
      0);
  QFile::setPermissions(read, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
  const QStringList names = ListFiles(read);
  ASSERT_EQ(ListEntries(read).size(), 2);
  EXPECT_EQ(names[0].size(), 37);
  EXPECT_EQ(names[1], ChangeExtension(names[0], ".ZIP"));
  TZipReader(read + names[1]).Extract(folder.filePath("order/"));
  EXPECT_EQ(ReadFile(folder.filePath("order/" + names[0])), ReadFile(read + names[0]));
  EXPECT_EQ(ListFiles(folder.filePath("order/p"), "IMG*").size(), 2);
}

TEST_F(DiscWindow, TheSecondClickOnKaufenDoesNothing) {
  Buy(Drives.With(""));
  const QList<QRect> burn = PlacesOf(*Window().btnBurn), cancel = PlacesOf(*Window().btnCancel);
  Click(*Window().btnCancel);
  const QList<QRect> buy = PlacesOf(Find("btnForward"));
  for (int i = 0; i < buy.size(); ++i)
    EXPECT_FALSE(burn[i].intersects(buy[i]) || cancel[i].intersects(buy[i])) << i;
}

TEST_F(DiscWindow, WithoutADriveTheBasketStaysFull) {
  Buy({.Drives = std::vector<TDiscDrive>()});
  EXPECT_EQ(TakeTold(), "Es wurde kein Brenner gefunden.\rIhr Auftrag konnte nicht erstellt werden.");
  EXPECT_FALSE(IsShown());
  EXPECT_TRUE(Find("btnForward").isVisible());
  EXPECT_EQ(Basket().GetProjectReferencesCount(), 1);
}

TEST_F(DiscWindow, AfterEveryFailureTheWindowIsReadyForAnotherDisc) {
  Buy(Drives.With(""));
  Window().cbbRecorder->Choose("2");
  User->WhileTold = [this] {
    const bool hasThrown = User->Told.last().startsWith("Ihr Auftrag konnte");
    EXPECT_TRUE(!hasThrown || ListEntries(OrderWorkspace(Settings())).empty());
  };
  const struct {
    const char *Medium, *Write, *Message;
  } cases[] = {
      {"echo 'Media status : is not present'", "", "^Legen Sie bitte eine leere CD"},
      {"echo 'Media status : is written , is closed'", "", "^Der Datenträger ist bereits beschrieben"},
      {"echo 'Media status : is blank'; echo 'Media space  : 5s'", "",
       "mindestens [1-9][0-9,]+ [KM]B freien"},
      {TScriptedDrives::Blank, "exit 5", "^Ihr Auftrag konnte nicht generiert werden.\rBitte starten"}};
  for (const auto& each : cases) {
    Drives.With(each.Medium, each.Write);
    Click(*Window().btnBurn);
    const QString told = TakeTold();
    EXPECT_TRUE(told.contains(QRegularExpression(each.Message))) << qPrintable(told);
    ASSERT_TRUE(IsShown());
  }
  ChangeProject("p", "quantity=\"1\" enhance", "quantity=\"3\" enhance");
  Click(*Window().btnBurn);
  EXPECT_EQ(TakeTold(), "Der Warenkorb hat sich geändert.\rBitte prüfen Sie Ihre Bestellung.");
  Click(*Window().btnCancel);
  EXPECT_FALSE(IsShown());
  EXPECT_EQ(Basket().GetProjectReferencesCount(), 1);
}

TEST_F(DiscWindow, ACancelStopsTheRunAndACloseRequestLeavesAfterIt) {
  Buy(Drives.With(TScriptedDrives::Blank, TScriptedDrives::Writes + QByteArray(TScriptedDrives::Stays)));
  Window().cbbRecorder->Choose("2");
  for (const char* moment : {"Schritt 3/9", "Schritt 8/9", "Schritt 9/9"}) {
    BurnAnd(moment, [] { Window().btnCancel->click(); });
    EXPECT_EQ(TakeTold(), Cancelled) << moment;
    ASSERT_TRUE(IsShown());
  }
  EXPECT_EQ(Drives.Calls(), "");
  BurnAnd("Daten werden geschrieben", [this] {
    SaveShot(*MainWindow(), "disc-writing");
    MainWindow()->close();
    EXPECT_TRUE(IsShown());
  });
  EXPECT_EQ(TakeTold(), Cancelled);
  EXPECT_FALSE(IsShown());
  EXPECT_EQ(Basket().GetProjectReferencesCount(), 1);
}

}  // namespace
