/*
 * Checks what a document does with its selected shapes: ordering, aligning, grouping, deleting,
 * the clipboard and undo. The tests work on the Document of the fixture and call New where a case
 * needs a fresh start. Shapes are named with single digits, so ShapeNames shows their order from
 * back to front as one string. Several tests also look at what else refers to a shape, such as the
 * focus, a drag or an edit in progress, because these must let go when the shape leaves the
 * document.
 */
#include "DocumentFixture.h"

#include <QClipboard>
#include <QGuiApplication>

namespace {

class DocumentSelection : public DocumentTest {
 protected:
  // Replaces the selection by the shapes whose name occurs in the string, so "24" selects 2 and 4.
  // This needs names of one character. A shape without a name would be selected too, as any string
  // contains the empty one.
  void Select(const QString& names) {
    Document.ClearSelection();
    for (int i = 0; i < Document.GetShapeCount(); ++i)
      if (names.contains(Document.GetShapes(i)->GetName())) Document.GetShapes(i)->SetSelected(true);
  }

  TdtpDocument Document;
};

TEST_F(DocumentSelection, Order) {
  struct TCase {
    void (TdtpDocument::*Operation)();
    const char* Selected;
    const char* After;
  };
  // One step swaps a selected shape with its unselected neighbour: 2 and 4 moved back turn 12345
  // into 21435. Selected neighbours do not swap with each other, so 2 and 3 moved to the front
  // pass 4 together and give 14235, while 1 and 2 at the back stay put. The order among selected
  // shapes is kept.
  const TCase cases[] = {
      {&TdtpDocument::MoveBack, "24", "21435"},         {&TdtpDocument::MoveFront, "24", "13254"},
      {&TdtpDocument::MoveToBackground, "24", "24135"}, {&TdtpDocument::MoveToForeground, "24", "13524"},
      {&TdtpDocument::MoveBack, "12", "12345"},         {&TdtpDocument::MoveFront, "23", "14235"},
      {&TdtpDocument::MoveToForeground, "", "12345"},
  };
  for (const TCase& each : cases) {
    SCOPED_TRACE(each.After);
    Document.New();
    for (const char* name : {"1", "2", "3", "4", "5"}) Add(Document, {0, 0, 20, 20}, name);
    Select(each.Selected);
    (Document.*each.Operation)();
    EXPECT_EQ(each.After, ShapeNames(Document));
    EXPECT_EQ(qstrlen(each.Selected), static_cast<size_t>(Document.GetSelectionCount()));
  }
}

TEST_F(DocumentSelection, Alignment) {
  struct TCase {
    void (TdtpDocument::*Operation)();
    QRectF First, Second;
  };
  // On a page of 210 x 297 mm, the first shape at (20, 30) 40 x 20, the second at (100, 90) 60 x 100.
  const TCase cases[] = {
      {&TdtpDocument::AlignLeft, {20, 30, 40, 20}, {20, 90, 60, 100}},
      {&TdtpDocument::AlignRight, {120, 30, 40, 20}, {100, 90, 60, 100}},
      {&TdtpDocument::AlignTop, {20, 30, 40, 20}, {100, 30, 60, 100}},
      {&TdtpDocument::AlignBottom, {20, 170, 40, 20}, {100, 90, 60, 100}},
      {&TdtpDocument::AlignCenter, {70, 30, 40, 20}, {60, 90, 60, 100}},
      {&TdtpDocument::AlignMiddle, {20, 100, 40, 20}, {100, 60, 60, 100}},
      {&TdtpDocument::AlignHorizontalPageCenter, {85, 30, 40, 20}, {75, 90, 60, 100}},
      {&TdtpDocument::AlignVerticalPageCenter, {20, 68.5, 40, 20}, {100, 128.5, 60, 100}},
  };
  const auto place = [](const TdtpShape& shape) {
    return QRectF(shape.DocLeft(), shape.DocTop(), shape.DocWidth(), shape.DocHeight());
  };
  for (const TCase& each : cases) {
    SCOPED_TRACE(&each - cases);
    Document.New();
    // Add takes left, top, right and bottom, while the expected rectangles hold left, top, width
    // and height: {20, 30, 60, 50} is 40 x 20.
    const TdtpShape& first = Add(Document, {20, 30, 60, 50}, "1");
    const TdtpShape& second = Add(Document, {100, 90, 160, 190}, "2");
    Select("12");
    (Document.*each.Operation)();
    EXPECT_EQ(each.First, place(first));
    EXPECT_EQ(each.Second, place(second));
  }
  Document.New();
  // Its left edge at 300 would be the line to align to, but the line is held at the page width of
  // 210.
  const TdtpShape& beside = Add(Document, {300, 30, 340, 50}, "1");
  Select("1");
  Document.AlignLeft();
  EXPECT_EQ(210, beside.DocLeft()) << "never a line outside the page";
}

TEST_F(DocumentSelection, GroupsHoldTheirShapesAndGiveThemBack) {
  for (const char* name : {"1", "2", "3"}) Add(Document, {20, 30, 60, 50}, name);
  Select("13");
  Document.Group();
  ASSERT_EQ(2, Document.GetShapeCount());
  EXPECT_EQ(2, Document.GetShapes(0)->GetShapeCount());
  EXPECT_EQ(Document.GetShapes(0), Document.GetFocusedShape());
  Document.Ungroup();
  // The freed shapes take the place of the group, which lay behind 2. So 3 does not return to its
  // old position above it.
  EXPECT_EQ("132", ShapeNames(Document));
  EXPECT_EQ(2, Document.GetSelectionCount());
}

TEST_F(DocumentSelection, ChangesAreReportedOnce) {
  QString events;
  for (const char* name : {"1", "2", "3"}) Add(Document, {0, 0, 20, 20}, name);
  // The handlers are set after the shapes were added, so that adding leaves no events in the
  // string.
  Document.OnShapeChanged = [&](TdtpShape*) { events += "shape "; };
  Document.OnSelectionChanged = [&] { events += "selection "; };
  Document.OnFocusShape = [&](TdtpShape*) { events += "focus "; };
  Document.BeginUpdate();
  // Three selections, a focus and a tag are changed within the update. EndUpdate sends one event
  // of each kind, in a fixed order, and throws when no update is open.
  Select("123");
  Document.SetFocusedShape(Document.GetShapes(0));
  Document.GetShapes(1)->SetTag(5);
  Document.EndUpdate();
  EXPECT_EQ("shape selection focus ", events);
  EXPECT_THROW(Document.EndUpdate(), std::logic_error);
}

TEST_F(DocumentSelection, DeletingForgetsTheShapeAndLeavesTheProtected) {
  Add(Document, {0, 0, 20, 20}, "1");
  Add(Document, {0, 0, 20, 20}, "2").SetAllowDelete(false);
  Select("12");
  Document.SetFocusedShape(Document.GetShapes(0));
  // Set by hand as if a drag were under way. A pointer left behind here or in the focus would
  // refer to a deleted shape.
  Document.Interaction.DraggedShape = Document.GetShapes(0);
  Document.DeleteSelectedShapes();
  EXPECT_EQ("2", ShapeNames(Document));
  EXPECT_TRUE(Document.GetShapes(0)->Selected());
  EXPECT_EQ(nullptr, Document.GetFocusedShape());
  EXPECT_EQ(nullptr, Document.Interaction.DraggedShape);
}

TEST_F(DocumentSelection, WhatIsBeingEditedMayGoWithWhatItLiesIn) {
  // Four ways in which the group around the edited shape can leave the document. None of them
  // names the edited shape itself, so the document has to notice that it lies inside.
  const std::function<void()> removals[] = {
      [this] { Document.ShapeDelete(0); },
      [this] { Document.ShapeExtract(Document.GetShapes(0)); },
      [this] { Document.PageDelete(0); },
      [this] { Document.New(); },
  };
  for (const char* kind : {"TdtpPolygonText", "TdtpFreehandShape"})
    for (const auto& remove : removals) {
      SCOPED_TRACE(QString("%1 %2").arg(kind).arg(&remove - removals).toStdString());
      Document.New();
      // With a second page, PageDelete does not take away the only one.
      Document.PageAdd();
      Document.ShapeAdd(RetrieveShapeClass(kind)());
      Add(Document, {0, 0, 20, 20});
      for (int i = 0; i < 2; ++i) Document.GetShapes(i)->SetSelected(true);
      Document.Group();
      Document.DoEditStart(Document.GetShapes(0)->GetShapes(0));
      ASSERT_NE(nullptr, Document.Interaction.EditedShape);
      remove();
      EXPECT_EQ(nullptr, Document.Interaction.EditedShape);
      EXPECT_EQ(vsNone, Document.Interaction.State);
      int reports = 0;
      Document.OnSelectionChanged = [&] { ++reports; };
      // An edit that was not properly ended would still hold back events, and this selection would
      // go unreported.
      Add(Document, {0, 0, 20, 20}).SetSelected(true);
      EXPECT_EQ(1, reports) << "nothing is held back any longer";
      // The handler refers to reports, which ends with this round, so it must be gone before New
      // in the next one.
      Document.OnSelectionChanged = nullptr;
    }
}

TEST_F(DocumentSelection, ClipboardCarriesShapesFromDocumentToDocument) {
  Add(Document, {20, 30, 60, 50}, "1");
  auto& memo = Add<TdtpMemoShape>(Document, {50, 70, 90, 90}, "2");
  memo.SetText("Zwei Zeilen\r\n & mehr ");
  for (const bool usesSystem : {true, false}) {
    Document.SetUseClipboard(usesSystem);
    QGuiApplication::clipboard()->clear();
    // In the second round this also shows that the earlier Copy to the system clipboard left
    // nothing in the document's own store.
    EXPECT_FALSE(Document.HasClipboardData());
    Select("12");
    Document.Copy();
    EXPECT_TRUE(Document.HasClipboardData());
  }
  Document.SetUseClipboard(true);
  Select("12");
  Document.Cut();
  EXPECT_EQ(0, Document.GetShapeCount());
  // Each repeated paste goes one offset further: the second copy lies at 20 + 2 x 10 = 40 and 30 +
  // 2 x 10 = 50.
  Document.Paste(false, 10, 10);
  Document.Paste(false, 10, 10);
  ASSERT_EQ("1212", ShapeNames(Document));
  EXPECT_EQ(40, Document.GetShapes(2)->DocLeft());
  EXPECT_EQ(50, Document.GetShapes(2)->DocTop());
  EXPECT_EQ(Document.GetShapes(2), Document.GetFocusedShape());

  TdtpDocument other;
  // Without CanTextPaste one of the two shapes is left out. New then removes the one that was
  // taken, so that the paste below starts empty.
  other.CanTextPaste = false;
  EXPECT_EQ(1, other.SelectionFromText(QGuiApplication::clipboard()->text()));
  other.CanTextPaste = true;
  other.New();
  // With true the position is absolute: the first shape goes to (5, 6), and the other keeps its
  // distance of 30, which puts it at 35.
  other.Paste(true, 5, 6);
  ASSERT_EQ(2, other.GetShapeCount());
  EXPECT_EQ(5, other.GetShapes(0)->DocLeft());
  EXPECT_EQ(6, other.GetShapes(0)->DocTop());
  EXPECT_EQ(35, other.GetShapes(1)->DocLeft());
  EXPECT_EQ("TdtpMemoShape", other.GetShapes(1)->ClassName());
}

TEST_F(DocumentSelection, ForeignTextPastesNothing) {
  // An unfinished beginning that serves as a case of its own and as the head of the last three.
  // These are complete and fail later, by their class name or by what follows it.
  const QString damaged = "<?xml version=\"1.0\"?><Selection><shape>";
  for (const QString& text :
       {QString(), QString("Hello"), damaged, QString("<Other><shape/></Other>"), QString("<Selection/>"),
        damaged + "<ClassName>TdtpOfOthers</ClassName></shape></Selection>",
        damaged + "<ClassName>TdtpPage</ClassName></shape></Selection>",
        damaged + "<ClassName>TdtpShape</ClassName>/////w==</shape></Selection>"}) {
    EXPECT_EQ(0, Document.SelectionFromText(text)) << text.toStdString();
    EXPECT_EQ(0, Document.GetShapeCount());
  }
}

TEST_F(DocumentSelection, UndoFindsTheShapeThatChanged) {
  TTestView view;
  Document.SetView(&view);
  auto& memo = Add<TdtpMemoShape>(Document, {20, 30, 60, 50}, "1");
  memo.SetText("before");
  // Drops the steps recorded while the shape was set up, so that Undo takes back just the change
  // to "after".
  Document.UndoClear();
  memo.SetText("after");
  Document.Undo();
  EXPECT_EQ("before", memo.Text());
  Document.Redo();
  EXPECT_EQ("after", memo.Text());
  // No shape has this reference. Undo must then tell the view and carry on.
  Document.UndoAdd({.Ref = 4711, .Prop = "Text", .Value = "nobody's"});
  Document.Undo();
  EXPECT_EQ(QStringList("Unable to execute Undo"), view.Messages);
}

}  // namespace
