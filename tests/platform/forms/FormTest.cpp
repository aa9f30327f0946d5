/*
 * Checks how a form opens, closes and treats keys, as a modal dialog, as a free window and
 * embedded in a host. ShowModal returns only when the form is done, so whatever should happen
 * meanwhile is posted beforehand and runs inside its loop. TfrmProbe opens the protected hooks to
 * the tests. The main window is a global setting, and the test that sets it clears it again.
 */
#include "platform/application/Messages.h"
#include "platform/forms/Form.h"
#include "platform/forms/MainWindow.h"
#include "platform/forms/ScreenRoom.h"

#include <gtest/gtest.h>

#include <QBoxLayout>
#include <QCheckBox>
#include <QKeyEvent>
#include <QLineEdit>
#include <QPushButton>
#include <QScreen>
#include <QTest>
#include <QToolButton>
#include <QWindow>

namespace {
// A form with one field and one button that can refuse to close or swallow keys. Both controls are
// members as well as children: they are destroyed before the base class and leave their parent
// then, so Qt does not delete them a second time.
class TfrmProbe : public TForm {
 public:
  explicit TfrmProbe(QWidget* owner = nullptr) : TForm(owner) {
    SetButtonResult(Yes, mrYes);
    Yes.move(0, 30);
  }
  bool Refuse = false, SwallowKeys = false;
  QLineEdit Edit{this};
  QPushButton Yes{this};

 protected:
  // Refuses once only: the exchange clears the flag, so the next attempt goes through.
  bool CanClose() override { return !std::exchange(Refuse, false); }
  bool PreviewKey(QKeyEvent&) override { return SwallowKeys; }

 public:
  using TForm::SetKeyPreview;
};
}  // namespace

TEST(Form, LeavesItsModalLoopWithANumberedResult) {
  const struct {
    const char* Name;
    std::function<void(TfrmProbe&)> Act;
    TModalResult Result;
  } cases[] = {
      {"button", [](TfrmProbe& form) { form.Yes.click(); }, mrYes},
      {"close box", [](TfrmProbe& form) { form.close(); }, mrCancel},
      {"Escape", [](TfrmProbe& form) { QTest::keyClick(&form.Edit, Qt::Key_Escape); }, mrCancel},
      {"hidden by code", [](TfrmProbe& form) { form.hide(); }, mrCancel},
      {"refused once",
       [](TfrmProbe& form) {
         form.Refuse = true;
         form.close();
         EXPECT_TRUE(form.isVisible());
         // The refusal is used up by close(), so this ends the loop.
         form.SetModalResult(mrAbort);
       },
       mrAbort},
      {"Enter does not press a button that is only the first one",
       [](TfrmProbe& form) {
         // Qt's own dialogs may choose a default button by themselves. Here Enter does nothing
         // until setDefault is called.
         QTest::keyClick(&form.Edit, Qt::Key_Return);
         EXPECT_TRUE(form.isVisible());
         form.Yes.setDefault(true);
         QTest::keyClick(&form.Edit, Qt::Key_Return);
       },
       mrYes},
      {"Enter presses any button that has the keyboard, but leaves a choice to the space bar",
       [](TfrmProbe& form) {
         auto* tool = new QToolButton(&form);
         auto* choice = new QCheckBox(&form);
         bool isPressed = false;
         QObject::connect(tool, &QToolButton::clicked, [&] { isPressed = true; });
         form.Yes.setDefault(true);
         // A child added to a visible window stays hidden until it is shown, and a hidden one
         // cannot take the focus.
         tool->show();
         tool->setFocus();
         QTest::keyClick(tool, Qt::Key_Return);
         EXPECT_TRUE(isPressed);
         EXPECT_TRUE(form.isVisible());
         choice->show();
         choice->setFocus();
         // The box ignores Enter, which then goes to the default button and ends the loop with
         // mrYes.
         QTest::keyClick(choice, Qt::Key_Return);
         EXPECT_FALSE(choice->isChecked());
       },
       mrYes},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.Name);
    TfrmProbe form;
    // Must come before ShowModal, which blocks. An Act that leaves the form open would keep the
    // test waiting.
    PostTo(form, [&] { test.Act(form); });
    EXPECT_EQ(form.ShowModal(), test.Result);
  }
}

TEST(Form, StandsOverTheMainWindowInTheSizeThatItWasGiven) {
  QWidget main;
  main.setGeometry(100, 80, 600, 400);
  main.show();
  SetMainWindow(&main);
  TfrmProbe form;
  form.resize(320, 240);
  form.ShowForm();
  EXPECT_EQ(form.size(), QSize(320, 240));
  EXPECT_LT((form.geometry().center() - main.geometry().center()).manhattanLength(), 10);
  // The centre of the main window is now at about x = 0, so a form 500 wide would start near -250
  // if it were not pushed back.
  main.move(-300, 80);
  TfrmProbe left;
  left.resize(500, 240);
  left.ShowForm();
  EXPECT_GE(left.x(), 0);
  SetMainWindow(nullptr);
}

TEST(Form, IsNeverLargerThanTheScreenWhateverItsSmallestSize) {
  const QSize screen = QGuiApplication::primaryScreen()->availableSize();
  TfrmProbe fixed, grown;
  fixed.setFixedSize(screen + QSize(200, 100));
  auto* tall = new QWidget;
  tall->setMinimumHeight(screen.height() + 100);
  (new QVBoxLayout(&grown))->addWidget(tall);
  for (TfrmProbe* form : {&fixed, &grown}) {
    form->ShowForm();
    // Lets pending layout events run, which could make the form grow again.
    QTest::qWait(1);
    EXPECT_LE(form->frameGeometry().width(), screen.width());
    EXPECT_LE(form->height(), screen.height() - 30) << "its title bar needs room too";
  }
  EXPECT_EQ(fixed.width(), RoomOnScreen(fixed).width());
}

TEST(Form, StandsOverTheDialogThatOpenedIt) {
  QWidget main;
  main.show();
  // Both have main as their owner, yet upper must stand over lower, the dialog open at that time.
  TfrmProbe lower(&main), upper(&main);
  PostTo(lower, [&] {
    PostTo(upper, [&] {
      EXPECT_EQ(upper.windowHandle()->transientParent(), lower.windowHandle());
      upper.close();
    });
    upper.ShowModal();
    lower.close();
  });
  lower.ShowModal();
}

TEST(Form, SeesKeysBeforeTheControlWithTheFocus) {
  TfrmProbe form;
  form.SetKeyPreview(true);
  form.ShowForm();
  form.Edit.setFocus();
  QTest::keyClick(&form.Edit, Qt::Key_A);
  form.SwallowKeys = true;
  QTest::keyClick(&form.Edit, Qt::Key_B);
  EXPECT_EQ(form.Edit.text(), "a");
}

TEST(Form, EmbeddedLeavesTheFocusToItsHostAndNotToAButton) {
  QWidget host;
  // A button that could take the focus when the form goes.
  new QPushButton(&host);
  host.show();
  auto* form = new TfrmProbe;
  form->Embed(host);
  form->ShowForm();
  form->Edit.setFocus();
  form->CloseForm();
  EXPECT_EQ(host.focusWidget(), &host);
}

TEST(Form, EmbeddedFillsItsHostAndIsFreedWhenClosed) {
  QWidget host;
  host.resize(300, 200);
  host.show();
  QPointer<TfrmProbe> form = new TfrmProbe;
  form->SetFreeOnClose(true);
  form->Embed(host);
  form->ShowForm();
  host.resize(310, 210);
  EXPECT_EQ(form->geometry(), QRect(0, 0, 310, 210));
  // Escape closes a modal form but not an embedded one.
  QTest::keyClick(&form->Edit, Qt::Key_Escape);
  EXPECT_TRUE(form->isVisible());
  form->Refuse = true;
  EXPECT_FALSE(form->CloseForm());
  EXPECT_TRUE(form->CloseForm());
  // The form may be freed only once events run, so the pointer is tested after a wait.
  QTest::qWait(1);
  EXPECT_TRUE(form.isNull());
}
