/*
 * Checks how SetPortal turns the component entries of a portal document into controls inside a
 * window. Each test passes XML fragments to Build, which replaces the global portal, runs
 * SetPortal and shows the window; the controls are then found by name through Screen. The cases
 * cover owners, names, unreadable values, actions, label sizes, menus, anchors and stacking.
 * Entries are handled in document order, so an owner has to come before its children, and entries
 * ahead of a failing one stay in place.
 */
#include "foundation/core/Exceptions.h"
#include "home/startscreen/PortalLayout.h"
#include "home/startscreen/StartScreen.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/controls/ImageButton.h"
#include "platform/controls/Picture.h"
#include "platform/forms/ControlLayout.h"
#include "products/windows/ProductSelector.h"
#include "shell/state/Variables.h"
#include "support/ProgramFolderFixture.h"
#include "support/ProgramParts.h"

#include <QAction>
#include <QLabel>
#include <QSignalSpy>

namespace {
class PortalLayout : public TProgramFolderFixture {
 protected:
  // The window is named frmMain because the entries refer to it by that name as their owner. Its
  // width of 500 is the base for the menu and anchor positions expected below.
  PortalLayout() {
    Window.setObjectName("frmMain");
    Window.resize(500, 400);
    Basket = &Screen.AddAction("actGetBasket", [this] { ++BasketClicks; });
  }
  // The portal document is global and would otherwise outlive the test.
  ~PortalLayout() override { Variables::FreeGlobalXmls(); }

  void Build(const QByteArray& components) {
    Variables::xmlPortal =
        TXmlDocument::FromBytes("<portal><components>" + components + "</components></portal>");
    SetPortal(Screen);
    // Qt reports a child as visible only when its ancestors are shown too, so the isVisible checks
    // depend on this call. It is not reached when SetPortal throws.
    Window.show();
  }
  // Leaves out visible, and such a panel stays hidden; tests that check or click its children pass
  // visible='1'.
  static QByteArray Panel(const QByteArray& attributes) {
    return "<c type='panel' owner='frmMain' color='clWhite' width='100' height='50' " + attributes + "/>";
  }
  QLabel& Label(const char* name) { return *Screen.Find<QLabel>(name); }

  TProgramParts Parts;
  QWidget Window;
  // Holds on to Window, so it is declared after it and destroyed before it.
  TStartScreen Screen{Window};
  QAction* Basket;
  int BasketClicks = 0;
};
}  // namespace

TEST_F(PortalLayout, PlacesControlsInTheirOwners) {
  // ORPHAN names an owner that is created one entry later and is therefore dropped, while CHILD
  // and BOX come after the panel and find it. The mixed spellings of Later show that case does not
  // matter in names.
  Build("<c type='LABEL' owner='later' name='ORPHAN'/>" + Panel("name='Later' left='7' top='8' visible='1'") +
        "<c type='LABEL' owner='LATER' name='CHILD' left='3' de='Kind'/>" + Panel("name='HIDDEN'") +
        "<c type='SOMETHING' owner='frmMain' name='OTHER'/>"
        "<c type='COMBOBOX' owner='LATER' name='BOX' width='60' height='24' visible='1'/>");
  const auto* panel = Screen.ControlByName("LATER");
  EXPECT_EQ(panel->parent(), &Window);
  EXPECT_EQ(panel->geometry(), QRect(7, 8, 100, 50));
  EXPECT_EQ(Label("child").parent(), panel);
  EXPECT_EQ(Label("CHILD").text(), "Kind");
  EXPECT_TRUE(Label("CHILD").isVisible()) << "labels are visible unless they say otherwise";
  EXPECT_FALSE(Screen.Find<QWidget>("HIDDEN")->isVisible());
  EXPECT_EQ(Screen.Find<TChoiceBox>("BOX")->height(), 24);
  EXPECT_FALSE(Screen.Components.Find("ORPHAN") || Screen.Components.Find("OTHER"));
  // The name exists, but it belongs to an action and not to a control.
  EXPECT_THROW(Screen.ControlByName("actGetBasket"), EConversionError);
}

TEST_F(PortalLayout, StopsAtWhatItCannotRead) {
  const struct {
    const char* Name;
    QByteArray Entry;
  } cases[] = {
      {"a panel without a colour", "<c type='PANEL' owner='frmMain' name='P'/>"},
      {"no colour", "<c type='PANEL' owner='frmMain' name='Q' color='greenish'/>"},
      {"a font without a colour", "<c type='LABEL' owner='frmMain' name='L'><font size='9'/></c>"},
  };
  int index = 0;
  for (const auto& test : cases) {
    // Controls from earlier rounds remain in Screen, so a fixed name would fail as a duplicate
    // before the bad entry is reached.
    const QByteArray first = "FIRST" + QByteArray::number(++index);
    EXPECT_THROW(Build(Panel("name='" + first + "'") + test.Entry), EConversionError) << test.Name;
    EXPECT_TRUE(Screen.Components.Find(first)) << test.Name;
  }
  EXPECT_THROW(Build(Panel("name='TWICE'") + Panel("name='twice'")), EDuplicateName);
}

TEST_F(PortalLayout, GivesTheNamelessANameAndSaysWhatIsMissing) {
  Build(Panel("") +
        "<c type='IMAGE' owner='frmMain' name='I' file='Resources\\none.png'/>"
        "<c type='IMAGEBUTTON' owner='frmMain' name='B'><imagenormal file='b.png'/></c>");
  // Missing files and names are logged, once each, and do not stop the build. The path is the
  // program folder followed by the file attribute as written, backslash included.
  for (const QString& line :
       {QString("Name for panel is empty/missing in Portal.xml"),
        "file not exists:" + ProgramFolder() + "Resources\\none.png",
        "file not exists:" + ProgramFolder() + "b.png", QString("Parent for IMAGEBUTTON is nil")})
    EXPECT_EQ(Log.Count("WARN frmMain.SetPortal: " + line), 1) << line.toStdString();
  EXPECT_FALSE(Screen.Find<TImageButton>("B")->isVisible());
}

TEST_F(PortalLayout, BindsActionsByNameInWhateverCase) {
  Basket->setToolTip("Zum Warenkorb");
  Build(Panel("name='P' visible='1'") +
        "<c type='IMAGE' owner='P' name='I' width='20' height='20' action='ACTGETBASKET'/>"
        "<c type='LABEL' owner='P' name='HIDDEN' visible='0' action='actGetBasket'/>"
        "<c type='LABEL' owner='P' name='PLAIN' action='actNothing' de='x'/>"
        "<c type='IMAGEBUTTON' owner='P' name='B' width='20' height='20' action='actGetBasket'/>");
  auto& image = *Screen.Find<TPicture>("I");
  EXPECT_TRUE(image.isVisible()) << "the action's state counts";
  EXPECT_EQ(image.toolTip(), "Zum Warenkorb");
  EXPECT_FALSE(Label("HIDDEN").isVisible());
  EXPECT_EQ(image.cursor().shape(), Qt::PointingHandCursor);
  EXPECT_EQ(Label("PLAIN").cursor().shape(), Qt::ArrowCursor);
  QTest::mouseClick(&image, Qt::LeftButton);
  QTest::keyClick(Screen.Find<QWidget>("B"), Qt::Key_Space);
  // One click comes from the mouse on the picture and one from the space key on the button.
  EXPECT_EQ(BasketClicks, 2);
}

TEST_F(PortalLayout, LabelsSizeThemselvesOnlyWhenAsked) {
  Build(
      "<c type='LABEL' owner='frmMain' name='AUTO' width='autosize' de='Text' alignment='Right'/>"
      "<c type='LABEL' owner='frmMain' name='FIXED' width='120' height='20' alignment='right'/>"
      "<c type='LABEL' owner='frmMain' name='WRONG' width='abc'/>");
  const int width = Label("AUTO").width();
  Label("AUTO").setText("Ein längerer Text");
  ProcessMessages();
  EXPECT_GT(Label("AUTO").width(), width);
  EXPECT_EQ(Label("FIXED").width(), 120);
  // An unreadable width counts as 0 and does not throw, unlike an unreadable colour.
  EXPECT_EQ(Label("WRONG").width(), 0);
  EXPECT_TRUE(Label("FIXED").alignment() & Qt::AlignRight);
  EXPECT_TRUE(Label("AUTO").alignment() & Qt::AlignLeft) << "only the exact word counts";
}

TEST_F(PortalLayout, MenusEndAtTheirMargin) {
  const QByteArray items =
      "<items><i name='%A' action='actGetBasket' de='Preise'/><i name='%B' de='Hilfe'/><i name='%C' "
      "de='Info'/></items>";
  const auto menu = [&](const char* prefix, const QByteArray& attributes) {
    // Works on a copy, since replace changes the array itself. The prefix takes the place of each
    // % and keeps the names of the three menus apart: PA, SA, NA.
    return "<c type='MENU' owner='frmMain' margin='10' top='5' height='14' spacing='8' " + attributes + ">" +
           QByteArray(items).replace('%', prefix) + "</c>";
  };
  Build(menu("P", "alignment='right'") +
        menu("S", "alignment='right' separation='1' separationcolor='clGray'") +
        menu("N", "alignment='Right'"));
  const auto gap = [this](const char* left, const char* right) {
    // QRect::right() is x + width - 1, so one more is subtracted to get the free pixels between
    // two items.
    return Screen.Find<QWidget>(right)->x() - Screen.Find<QWidget>(left)->geometry().right() - 1;
  };
  // The window is 500 wide and the margin 10, so the last item ends at 490 and the others line up
  // to its left.
  EXPECT_EQ(Label("PC").geometry().right() + 1, 490);
  EXPECT_EQ(gap("PB", "PC"), 8);
  EXPECT_EQ(gap("PA", "PB"), 8);
  // The separator is 1 wide with 7 free on both sides: 7 + 1 + 7 = 15. It is named after the item
  // to its right, so the first item has none.
  EXPECT_EQ(gap("SB", "SC"), 15);
  EXPECT_EQ(gap("SCSEPARATOR", "SC"), 7);
  EXPECT_EQ(Screen.Find<QWidget>("SCSEPARATOR")->geometry().size(), QSize(1, 14));
  EXPECT_FALSE(Screen.Components.Find("SASEPARATOR"));
  // With the capitalised alignment the items are not created at all.
  EXPECT_FALSE(Screen.Components.Find("NA"));
  QTest::mouseClick(&Label("PA"), Qt::LeftButton);
  EXPECT_EQ(BasketClicks, 1);
}

TEST_F(PortalLayout, ControlsFollowTheWindow) {
  // The panel starts at x 0 and is anchored to the right, so widening the window from 500 to 700
  // moves it to 200. The selector's 500 equals the window width at build time.
  Build(Panel("name='P' visible='1'").replace("/>", "><anchors top='1' right='1'/></c>") +
        "<c type='PRODUCTSSELECTOR' owner='frmMain' name='S' left='0' width='AUTOMATIC' height='90'/>"
        "<c type='CAUSESSELECTOR' owner='frmMain' name='C' width='automatic'/>");
  Window.resize(700, 400);
  ProcessMessages();
  EXPECT_EQ(Screen.Find<QWidget>("P")->x(), 200);
  EXPECT_EQ(Screen.Find<TProductSelector>("S")->GetClientWidth(), 500);
  EXPECT_EQ(Screen.Find<TProductSelector>("C")->GetClientWidth(), 0);
  EXPECT_FALSE(Screen.Find<QWidget>("S")->isVisible()) << "shown once it has products";
  EXPECT_TRUE(Screen.Find<QWidget>("C")->isVisible());
}

TEST_F(PortalLayout, PicturesLieBelowTheirSiblingsWithWindows) {
  Build(Panel("name='P' visible='1'") +
        "<c type='IMAGE' owner='frmMain' name='I' width='100' height='50' visible='1'/>");
  // The picture is created last and covers the same area, so Qt would normally stack it on top.
  // Both are visible because childAt skips hidden widgets.
  EXPECT_EQ(Window.childAt(20, 20), Screen.Find<QWidget>("P"));
}
