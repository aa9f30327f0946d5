#include "MainWindowFixture.h"
#include "basket/feedback/frmFeedback.h"
#include "home/window/Magnifier.h"
#include "products/windows/PriceList.h"

#include <QListWidget>
#include <QToolButton>
#include <QTreeWidget>

using MenuActions = TMainWindowFixture;

TEST_F(MenuActions, OpenWhatTheyPromise) {
  Open();
  const struct {
    const char *Menu, *Event, *Opened;
    const char* Told = "";
  } cases[] = {
      {"MENUTERMS", "startscreen.showTerms|module=MAIN", "http://127.0.0.1:8470/agb"},
      {"MENUPRIVACYSTATEMENT", "startscreen.showPrivacystatement|module=MAIN",
       "http://127.0.0.1:8470/datenschutz"},
      {"MENUDELIVERYTIMES", "startscreen.showDeliverytimes|module=MAIN", "http://127.0.0.1:8470/lieferzeiten",
       "Die Internetseite konnte nicht geöffnet werden."},
      {"MENUCONTACT", "", "Kontakt Contact.de"},
      {"MENUHELP", "startscreen.showHelp|module=MAIN", "http://127.0.0.1:8470/hilfe/index.html?mfr001.htm"},
  };
  for (const auto& [menu, event, opened, told] : cases) {
    SCOPED_TRACE(menu);
    for (const bool byKey : {false, true}) {
      Events->Added.clear();
      User->Opened.clear();
      User->Told.clear();
      if (byKey)
        QTest::keyClick(&Control<QWidget>(menu), Qt::Key_Return);
      else
        QTest::mouseClick(&Control<QWidget>(menu), Qt::LeftButton);
      EXPECT_EQ(Events->Added.join('\n'), event);
      EXPECT_EQ(User->Opened.join('\n'), opened);
      EXPECT_EQ(User->Told.join('\n'), told);
    }
  }
  User->Opened.clear();
  QTest::keyClick(MainWindow(), Qt::Key_F1);
  EXPECT_EQ(User->Opened, QStringList("http://127.0.0.1:8470/hilfe/index.html?mfr001.htm"));

  // A page of the portal that is gone is no reason for silence.
  RemoveFile(ResourcesFolder() + "Html/Contact.de");
  QTest::mouseClick(&Control<QWidget>("MENUCONTACT"), Qt::LeftButton);
  EXPECT_EQ(User->Told, QStringList("Kontakt-Informationen konnten nicht\n\rangezeigt werden."));
}

TEST_F(MenuActions, OpenTheirModules) {
  int shown = 0;
  struct TSettingsWindow : TForm {
    TSettingsWindow(QWidget* owner, int& shown) : TForm(owner), Shown(shown) {}
    void BeforeShow() override { SetModalResult(++Shown ? mrOk : mrNone); }
    int& Shown;
  };
  Add(TAdapterBuilder(
      "SETTINGS", [&](QWidget* owner) { return new TSettingsWindow(owner, shown); }, mvmDesigned));
  Open();
  Events->Added.clear();
  QTest::mouseClick(&Control<QWidget>("MENUSETTINGS"), Qt::LeftButton);
  EXPECT_EQ(shown, 1);
  EXPECT_EQ(Events->Added, QStringList("startscreen.openSettings|module=MAIN"));
}

TEST_F(MenuActions, ShowTheMagnifierUntilTheNextClick) {
  auto& window = Open();
  auto& button = Control<QToolButton>("acTitleBarMagnifier");
  Events->Added.clear();
  button.click();
  auto* lens = window.findChild<TMagnifier*>();
  ASSERT_TRUE(lens);
  QTest::mousePress(lens, Qt::LeftButton, {}, {10, 10});
  QTest::mouseMove(lens, {-120, 90});
  QTest::mouseRelease(lens, Qt::LeftButton, {}, {10, 10});
  SaveShot(window, "main-magnifier");
  button.click();
  EXPECT_FALSE(window.findChild<TMagnifier*>());
  EXPECT_EQ(Events->Added, QStringList(2, "global.titlebar.executeAction|action=magnifier|module=MAIN"));
}

TEST_F(MenuActions, AskForFeedbackWithAndWithoutAScreenshot) {
  Open();
  for (const auto& [button, action, pictures] :
       {std::tuple("acTitleBarFeedback", "feedback", 0), {"acTitleBarScreenshot", "screenshot", 1}}) {
    Events->Added.clear();
    WhenShown<TfrmFeedback>([](TfrmFeedback& form) { form.btnSave->click(); });
    ASSERT_TRUE(Control<QToolButton>(button).isVisible());
    Control<QToolButton>(button).click();
    EXPECT_EQ(ListFiles(ProgramFolder() + "Screenshots").size(), pictures);
    EXPECT_EQ(Events->Added,
              QStringList(QString("global.titlebar.executeAction|action=%1|module=MAIN").arg(action)));
  }
}

TEST_F(MenuActions, ShowThePricesOfAllThatIsOffered) {
  Open();
  WhenShown([](TForm& form) {
    auto& list = dynamic_cast<TfrmPriceList&>(form);
    for (int product = 0; product < list.lbxProductGroups->count(); ++product) {
      list.lbxProductGroups->setCurrentRow(product);
      int priced = 0;
      for (QTreeWidgetItemIterator row(list.vstPrices); *row; ++row) {
        const bool hasPrice = !(*row)->text(2).isEmpty();
        EXPECT_TRUE(hasPrice || (*row)->childCount() > 0) << (*row)->text(0).toStdString();
        priced += hasPrice;
      }
      EXPECT_GT(priced, 0) << list.lbxProductGroups->item(product)->text().toStdString();
      SaveShot(form, "prices-" + QString::number(product));
    }
    form.SetModalResult(mrOk);
  });
  QTest::mouseClick(&Control<QWidget>("MENUPRICES"), Qt::LeftButton);
}
