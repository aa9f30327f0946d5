/*
 * Checks the undo log of an editor: what makes a step, how many steps are kept, which page an undo
 * turns to and what an exception leaves behind. Changes are made inside brackets or directly on
 * shapes, and the tests then walk the log back and forth and compare pages by snapshots. After an
 * undo they look shapes up by name again, since only those that a step left alone are expected to
 * stay the same objects.
 */
#include "EditorFixture.h"

namespace {

// Starts on an emptied page 2 with an empty log, so a test counts only its own steps.
class TEditorUndoTest : public TEditorFixture {
 protected:
  TEditorUndoTest() {
    Open("ALB000020");
    ShowEmptyPage();
  }
  // Counts the steps by taking them all back, which leaves the document at the oldest state in
  // reach. Checks of the present state have to come first.
  int Undoable() {
    int steps = 0;
    for (; Steps.CanUndo(); ++steps) Steps.Undo();
    return steps;
  }
  TEditorUndo& Steps = Context.UndoObj;
};

TEST_F(TEditorUndoTest, KeepsTwentyStepsAndForgetsWhatWasUndoneAtTheNextChange) {
  TdtpShape& text = AddTextBox("Sommer", {20, 20, 80, 40});
  // The text box and 21 moves make 22 steps. The oldest two, the insertion and the move to 21,
  // drop out, so twenty undos end at 21.
  for (int i = 1; i <= 21; ++i) {
    const TUndoBracket step(Steps);
    text.DocMove(20.0F + static_cast<float>(i), 20);
  }
  EXPECT_EQ(Undoable(), 20);
  TdtpShape& restored = *CreativeEditorTools::FindShapeByName("MEMO", Context.Page());
  EXPECT_EQ(restored.DocLeft(), 21);
  EXPECT_TRUE(Steps.CanReddo());
  restored.DocMove(5, 5);
  EXPECT_FALSE(Steps.CanReddo());
}

TEST_F(TEditorUndoTest, WhatChangesNothingIsNoStepAndKeepsTheWayForward) {
  AddTextBox("Sommer", {20, 20, 80, 40});
  // Leaves a step to redo, which the empty bracket that follows must not discard.
  Steps.Undo();
  { const TUndoBracket step(Steps, undoGlobal); }
  EXPECT_FALSE(Steps.CanUndo());
  EXPECT_TRUE(Steps.CanReddo());
}

TEST_F(TEditorUndoTest, IsWrittenToItsFileAfterEachStep) {
  Steps.UndoXmlName = ProgramFolder() + "Undo.xml";
  AddTextBox("Sommer", {20, 20, 80, 40});
  const auto log = TXmlDocument::FromFile(Steps.UndoXmlName);
  // The newest step is the last child of the log's root.
  const TXmlNode step = log->Root().ChildAt(log->Root().ChildCount() - 1);
  const TXmlNode before = step.Child("PageBefore").Child("Page"),
                 after = step.Child("PageAfter").Child("Page");
  // The log counts pages from 1, the document from 0.
  EXPECT_EQ(after.AttributeOr("Index").toInt(), Document.CurrentPageIndex() + 1);
  EXPECT_EQ(after.ChildCount(), before.ChildCount() + 1);
}

TEST_F(TEditorUndoTest, ShapesThatAStepLeftAloneStayTheSameObjects) {
  const TdtpShape* photo = &AddPhotoBox(NewPhoto("IMG1.JPG"), {20, 20, 120, 95});
  AddTextBox("Sommer", {20, 20, 80, 40});
  Steps.Undo();
  EXPECT_GE(Context.Page().ShapeIndexOf(photo), 0);
  EXPECT_EQ(CreativeEditorTools::FindShapeByName("MEMO", Context.Page()), nullptr);
}

TEST_F(TEditorUndoTest, NestedBracketsMakeOneStepOverAllPagesThatChanged) {
  const TPageSnapshot there(*Document.GetLoadedPages(5));
  {
    const TUndoBracket outer(Steps);
    AddTextBox("Sommer", {20, 20, 80, 40});
    // Opened inside a bracket that has no undoGlobal, yet the one joint step must also cover the
    // change on page 5.
    const TUndoBracket inner(Steps, undoGlobal);
    Document.GetPages(5)->SetPageColor(TColor{0x336699});
  }
  // The step leaves page 7 alone, so undoing it has to turn back to page 2, where it was made.
  Document.SetCurrentPageIndex(7);
  EXPECT_EQ(Undoable(), 1);
  EXPECT_EQ(Document.CurrentPageIndex(), 2);
  EXPECT_EQ(CreativeEditorTools::FindShapeByName("MEMO", Context.Page()), nullptr);
  EXPECT_TRUE(TPageSnapshot(*Document.GetPages(5)) == there);
}

TEST_F(TEditorUndoTest, AStepOnSeveralPagesTurnsToItsOwnOnlyFromOneThatItLeavesAlone) {
  // The step changes pages 2 and 5. From either of them undo and redo stay put; from page 7 they
  // turn to the page where the step was made if it changed that one, as with 5, and otherwise, as
  // with 9, to page 2.
  for (const auto& [madeFrom, own] : {std::pair{5, 5}, {9, 2}}) {
    Document.SetCurrentPageIndex(madeFrom);
    {
      const TUndoBracket step(Steps, undoGlobal);
      // The colour depends on the round, so the second round really changes the pages and makes a
      // step.
      for (const int index : {2, 5})
        Document.GetLoadedPages(index)->SetPageColor(TColor::FromRgb(madeFrom, 0, 0));
    }
    for (const auto& [open, shown] : {std::pair{2, 2}, {5, 5}, {7, own}})
      for (const bool isUndo : {true, false}) {
        Document.SetCurrentPageIndex(open);
        isUndo ? Steps.Undo() : Steps.Reddo();
        EXPECT_EQ(Document.CurrentPageIndex(), shown);
      }
  }
}

TEST_F(TEditorUndoTest, AnExceptionPutsThePageBackAndLeavesNoStep) {
  const QString photo = NewPhoto("IMG1.JPG");
  AddPhotoBox(photo, {20, 20, 120, 95});
  const TPageSnapshot before(Context.Page());
  // The text box closes a bracket of its own before the exception, and even so no step may remain.
  // The one step counted at the end is the photo box.
  EXPECT_ANY_THROW({
    const TUndoBracket step(Steps);
    DeleteShapeByName(Context.Page(), "IMAGE");
    AddTextBox("Sommer", {20, 20, 80, 40});
    throw std::runtime_error("half done");
  });
  EXPECT_TRUE(TPageSnapshot(Context.Page()) == before);
  EXPECT_EQ(Context.UseCounts.CountOf(photo), 1);
  EXPECT_EQ(Undoable(), 1);
}

TEST_F(TEditorUndoTest, TheSpineKeepsItsTextWhenStepsOfTheCoversTitleAreUndone) {
  Document.SetCurrentPageIndex(0);
  const auto title = [this](const char* name) {
    return ShapeRoles::AsText(CreativeEditorTools::FindShapeByName(name, Context.Page()));
  };
  ASSERT_TRUE(title("COVERTITLEMASTER") && title("COVERTITLESLAVE"));
  // The spine gets a text unlike the cover's title, so an undo that carried the title over to it
  // would show.
  title("COVERTITLESLAVE")->SetText("Paul 2024");
  Steps.ShapesSelect();
  title("COVERTITLEMASTER")->SetText("Sommer\r\nam Meer");
  // Separates the new text from the move, so that they are undone one by one.
  Steps.ShapesSelect();
  title("COVERTITLEMASTER")->DocMove(250, 30);
  const TPageSnapshot after(Context.Page());
  for (int step = 0; step < 2; ++step) {
    Steps.Undo();
    EXPECT_EQ(title("COVERTITLESLAVE")->Text(), "Paul 2024");
  }
  for (int step = 0; step < 2; ++step) Steps.Reddo();
  EXPECT_TRUE(TPageSnapshot(Context.Page()) == after);
}

}  // namespace
