#include "ViewFixture.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QMenu>
#include <QPushButton>

namespace {

class Keys : public ViewTest {
 protected:
  TdtpPolygonMemo& AddText(const QString& text) {
    auto& memo = Add<TdtpPolygonMemo>(Document, {20, 20, 90, 50}, "MEMO");
    memo.SetFontHeight(6);
    memo.SetText(text);
    return memo;
  }
};

TEST_F(Keys, TextsAreEditedInPlace) {
  TdtpPolygonMemo& text = AddText("Sommer");
  QString log;
  Document.OnShapeEditStart = [&](TdtpShape*) { log += "start "; };
  Document.OnShapeEditClosed = [&](TdtpShape*) { log += "closed "; };
  DoubleClick({30, 23});
  EXPECT_EQ(vsEdit, Document.Interaction.State);
  QTest::keyClicks(&View, "Am Meer");
  EXPECT_EQ("Am Meer", text.Text()) << "in the place of what was selected";
  QTest::keyClick(&View, Qt::Key_Home);
  QTest::keyClick(&View, Qt::Key_Right, Qt::ShiftModifier);
  QTest::keyClick(&View, Qt::Key_Right, Qt::ShiftModifier);
  QTest::keyClick(&View, Qt::Key_X, Qt::ControlModifier);
  QTest::keyClick(&View, Qt::Key_End);
  QTest::keyClick(&View, Qt::Key_Return);
  QTest::keyClick(&View, Qt::Key_V, Qt::ControlModifier);
  QInputMethodEvent accented;
  accented.setCommitString("é");
  QCoreApplication::sendEvent(&View, &accented);
  EXPECT_EQ(" Meer\r\nAmé", text.Text());
  SaveShot(View, "view with a text being edited");
  QTest::keyClick(&View, Qt::Key_Tab);
  EXPECT_EQ(vsNone, Document.Interaction.State);
  EXPECT_EQ(" Meer\r\nAmé", text.Text());

  DoubleClick({30, 23});
  QTest::keyClicks(&View, "x");
  QTest::keyClick(&View, Qt::Key_Escape);
  EXPECT_EQ(" Meer\r\nAmé", text.Text()) << "as it was";
  DoubleClick({30, 23});
  QTest::keyClicks(&View, "Wind");
  Click({110, 80});
  EXPECT_EQ("Wind", text.Text()) << "a click beside it ends the editing";
  EXPECT_EQ("start closed start closed start closed ", log);
  EXPECT_EQ("", SelectedNames());
}

TEST_F(Keys, TheKeysOfATextComeBeforeTheShortcutsOfTheWindow) {
  TdtpPolygonMemo& text = AddText("Sommer");
  QAction remove, save;
  remove.setShortcut(Qt::Key_Delete);
  save.setShortcut(Qt::CTRL | Qt::Key_S);
  QString log;
  QObject::connect(&remove, &QAction::triggered, [&] { log += "remove "; });
  QObject::connect(&save, &QAction::triggered, [&] { log += "save "; });
  View.addActions({&remove, &save});
  QApplication::setActiveWindow(&View);
  DoubleClick({30, 23});
  QTest::keyClick(&View, Qt::Key_Delete);
  QTest::keyClick(&View, Qt::Key_S, Qt::ControlModifier);
  EXPECT_EQ("", text.Text());
  EXPECT_EQ("save ", log);
  Document.DoEditClose(true);
  QTest::keyClick(&View, Qt::Key_Delete);
  EXPECT_EQ("save remove ", log);
}

TEST_F(Keys, AnInputMethodHasTheKeysOnlyWhileATextIsEdited) {
  /// Hears what the view answers when Qt asks whether it takes the letters of an input method.
  class TAnswers : public QObject {
   public:
    bool eventFilter(QObject* view, QEvent* event) override {
      if (event->type() != QEvent::InputMethodQuery) return false;
      auto& query = static_cast<QInputMethodQueryEvent&>(*event);
      if (query.queries().testFlag(Qt::ImEnabled))
        Last = static_cast<QWidget*>(view)->inputMethodQuery(Qt::ImEnabled).toBool();
      return false;
    }
    std::optional<bool> Last;
  } answers;
  AddText("Sommer");
  View.installEventFilter(&answers);
  QApplication::setActiveWindow(&View);
  Click({110, 80});
  const std::pair<const char*, std::function<void()>> ends[] = {
      {"given up", [this] { QTest::keyClick(&View, Qt::Key_Escape); }},
      {"a click beside it",
       [this] {
         Click({110, 80});
       }},
      {"deleted", [this] { Document.ShapeDelete(0); }}};
  for (const auto& [how, end] : ends) {
    DoubleClick({30, 23});
    EXPECT_EQ(true, answers.Last) << how;
    end();
    EXPECT_EQ(false, answers.Last) << how;
  }
}

TEST_F(Keys, TheClipboardTakesShapes) {
  AddField({10, 10, 40, 30});
  AddField({50, 10, 80, 30}, "fixed").SetAllowDelete(false);
  Click({20, 20});
  QTest::keyClick(&View, Qt::Key_C, Qt::ControlModifier);
  QTest::keyClick(&View, Qt::Key_V, Qt::ControlModifier);
  QTest::keyClick(&View, Qt::Key_V, Qt::ControlModifier);
  ASSERT_EQ(4, Document.GetShapeCount());
  ExpectRect({30, 30, 60, 50}, *Document.GetShapes(3));
  QTest::keyClick(&View, Qt::Key_X, Qt::ControlModifier);
  EXPECT_EQ(3, Document.GetShapeCount());
  bool isAsked = false;
  View.OnBeforeCtrlV = [&] { isAsked = true; };
  QTest::keyClick(&View, Qt::Key_V, Qt::ControlModifier);
  EXPECT_TRUE(isAsked);
  EXPECT_EQ(3, Document.GetShapeCount());
  Click({60, 20});
  QTest::keyClick(&View, Qt::Key_Delete);
  EXPECT_EQ(3, Document.GetShapeCount());
  Click({20, 15});
  View.AllowKeyInput = false;
  QTest::keyClick(&View, Qt::Key_Delete);
  EXPECT_EQ(3, Document.GetShapeCount());
  View.AllowKeyInput = true;
  QTest::keyClick(&View, Qt::Key_Delete);
  EXPECT_EQ(2, Document.GetShapeCount());
}

TEST_F(Keys, TheHostMovesShapesWithTheArrowsUnlessOneMustStay) {
  AddField({10, 10, 40, 30});
  AddField({50, 10, 80, 30}, "fixed").SetAllowMove(false);
  Click({20, 20});
  QKeyEvent arrow(QEvent::KeyPress, Qt::Key_Left, {});
  QCoreApplication::sendEvent(&View, &arrow);
  EXPECT_FALSE(arrow.isAccepted());
  Click({60, 20});
  QCoreApplication::sendEvent(&View, &arrow);
  EXPECT_TRUE(arrow.isAccepted());
}

TEST_F(Keys, AnEditedTextHasItsOwnMenu) {
  TdtpPolygonMemo& text = AddText("Sommer");
  QMenu menu;
  menu.addAction("Löschen");
  View.SetPopupMenu(&menu);
  const auto open = [this] {
    QContextMenuEvent event(QContextMenuEvent::Mouse, {100, 100}, View.mapToGlobal(QPoint(100, 100)));
    QCoreApplication::sendEvent(View.viewport(), &event);
    return qobject_cast<QMenu*>(QApplication::activePopupWidget());
  };
  EXPECT_EQ(&menu, open());
  menu.close();
  DoubleClick({30, 23});
  QMenu* own = open();
  ASSERT_NE(nullptr, own);
  ASSERT_EQ(3, own->actions().size());
  own->actions()[0]->trigger();
  EXPECT_EQ("", text.Text());
  EXPECT_EQ("Sommer", QGuiApplication::clipboard()->text());
  own->actions()[2]->trigger();
  own->actions()[2]->trigger();
  EXPECT_EQ("SommerSommer", text.Text());
  own->close();
}

}  // namespace
