#include "InteractionFixture.h"
#include "editors/creative/interaction/PageAlignment.h"
#include "support/FullDisk.h"

#include <QRegularExpression>

#include <random>

namespace {

using namespace ShapeRoles;
using TEditCommandsTest = TInteractionFixture;

TEST_F(TEditCommandsTest, TheFirstDeleteEmptiesABoxAndTheSecondRemovesIt) {
  Select({&AddPhotoBox(Photo, {20, 20, 120, 95}), &AddTextBox("Sommer", {20, 120, 80, 140})});
  Commands.acDelete.trigger();
  ASSERT_EQ(Content().size(), 2U);
  EXPECT_EQ(Content()[0]->Tag(), PlaceholderTag);
  EXPECT_EQ(Content()[0]->DocWidth(), 100);
  EXPECT_EQ(AsText(Content()[1])->Text(), PlaceholderText);
  EXPECT_EQ(Context.UseCounts.CountOf(Photo), 0);
  Commands.acDelete.trigger();
  EXPECT_TRUE(Content().empty());
  Commands.acUndo.trigger();
  Commands.acUndo.trigger();
  EXPECT_EQ(Context.UseCounts.CountOf(Photo), 1);
}

TEST_F(TEditCommandsTest, AGroupIsDeletedOnlyWhenAllInItMayBe) {
  TdtpShape& text = AddTextBox("Sommer", {20, 120, 80, 140});
  Select({&AddPhotoBox(Photo, {20, 20, 120, 95}), &text});
  Interaction.Edits.acGroup.trigger();
  text.SetAllowDelete(false);
  Commands.acDelete.trigger();
  ASSERT_EQ(Content().size(), 1U);
  text.SetAllowDelete(true);
  Commands.acDelete.trigger();
  EXPECT_TRUE(Content().empty());
}

TEST_F(TEditCommandsTest, StackingNeverPassesFurnitureOrBackgrounds) {
  TdtpShape* ground = &AddPhotoBox(Photo, {0, 0, 200, 150});
  ground->SetName("BACKGROUND");
  TdtpShape *a = &AddTextBox("a", {20, 20, 80, 40}), *b = &AddTextBox("b", {20, 50, 80, 70}),
            *c = &AddTextBox("c", {20, 80, 80, 100});
  const int top = c->GetIndex();
  using TOrder = std::vector<TdtpShape*>;
  const struct {
    QAction& Command;
    TdtpShape* Moved;
    TOrder Order;
  } cases[] = {{Commands.acMoveFwd, c, {ground, a, b, c}},  {Commands.acMoveFwd, a, {ground, b, a, c}},
               {Commands.acMoveToFg, b, {ground, a, c, b}}, {Commands.acMoveBack, a, {ground, a, c, b}},
               {Commands.acMoveBack, b, {ground, a, b, c}}, {Commands.acMoveToBg, c, {ground, c, a, b}}};
  for (const auto& each : cases) {
    Select({each.Moved});
    each.Command.trigger();
    EXPECT_EQ(Content(), each.Order) << each.Command.text().toStdString();
    EXPECT_EQ(Content().back()->GetIndex(), top);
    EXPECT_TRUE(each.Moved->Selected());
  }
  Select({ground});
  EXPECT_FALSE(Commands.acMoveToFg.isEnabled() || Commands.acCopy.isEnabled());
}

TEST_F(TEditCommandsTest, AShapeIsAlignedOnItsHalfOfADoublePage) {
  TdtpShape& box = AddPhotoBox(Photo, {20, 20, 120, 95});
  Select({&box});
  TdtpPage& page = Context.Page();
  Interaction.Edits.SetAlignment(Qt::AlignRight | Qt::AlignBottom);
  EXPECT_FLOAT_EQ(box.DocRight(), page.DocWidth() / 2);
  EXPECT_FLOAT_EQ(box.DocBottom(), page.MarginRect().Bottom);
  AlignToPage(page, Qt::AlignRight, true);
  EXPECT_FLOAT_EQ(box.DocRight(), page.MarginRect().Right);
}

TEST_F(TEditCommandsTest, ATurnedShapeIsAlignedByTheEdgesThatAreSeen) {
  TdtpPage& page = Context.Page();
  const TFloatRect area = page.MarginRect();
  const float middle = page.DocWidth() / 2;
  // Its corner lies on the other half.
  TdtpShape& box = AddPhotoBox(Photo, {middle - 50, 20, middle + 70, 60});
  Select({&box});
  box.DocRotate(90);
  ASSERT_GT(box.Left(), middle - 11);
  Interaction.Edits.SetAlignment(Qt::AlignRight | Qt::AlignBottom);
  EXPECT_NEAR(box.Right(), area.Right, 0.01);
  EXPECT_NEAR(box.Bottom(), area.Bottom, 0.01);
  Interaction.Edits.SetAlignment(Qt::AlignLeft | Qt::AlignTop);
  EXPECT_NEAR(box.Left(), middle, 0.01);
  EXPECT_NEAR(box.Top(), area.Top, 0.01);
  Interaction.Edits.SetAlignment(Qt::AlignHCenter | Qt::AlignVCenter);
  EXPECT_NEAR((box.Left() + box.Right()) / 2, (middle + area.Right) / 2, 0.01);
  EXPECT_NEAR((box.Top() + box.Bottom()) / 2, page.DocHeight() / 2, 0.01);
}

TEST_F(TEditCommandsTest, CopiesCascadeAndATitleBecomesAPlainText) {
  TdtpShape& title = AddTextBox("Sommer", {20, 20, 80, 40});
  title.SetName("COVERTITLEMASTER");
  Select({&title, &AddPhotoBox(Photo, {20, 50, 120, 125})});
  Interaction.Edits.acGroup.trigger();
  EXPECT_FALSE(Commands.acPaste.isEnabled());
  Commands.acCopy.trigger();
  Commands.acPaste.trigger();
  Commands.acPaste.trigger();
  ASSERT_EQ(Content().size(), 3U);
  EXPECT_NEAR(Content()[2]->DocLeft(), Content()[0]->DocLeft() + 40, 0.01);
  EXPECT_EQ(Content()[2]->GetShapes(0)->GetName(), "MEMO");
  EXPECT_GE(ShapesOf(Context.Page()).back()->Tag(), FurnitureTag);
  EXPECT_EQ(Context.UseCounts.CountOf(Photo), 3);

  QGuiApplication::clipboard()->setText("<?xml version='1.0'?><Einkauf>Milch</Einkauf>");
  Commands.acPaste.trigger();
  EXPECT_EQ(Content().size(), 3U);
}

TEST_F(TEditCommandsTest, TheBackgroundStaysOutOfCopies) {
  TdtpShape& ground = AddPhotoBox(Photo, {0, 0, 200, 150});
  ground.SetName("BACKGROUND");
  ground.SetAllowMove(false);
  AddTextBox("Sommer", {20, 20, 80, 40});
  const auto press = [this](Qt::Key key) { Press(Qt::CTRL | key); };
  for (const Qt::Key key : {Qt::Key_A, Qt::Key_C, Qt::Key_V}) press(key);
  ASSERT_EQ(Content().size(), 3U);
  EXPECT_TRUE(ShapeRoles::AsText(Content()[2]));
  for (const Qt::Key key : {Qt::Key_A, Qt::Key_X}) press(key);
  EXPECT_EQ(Content(), std::vector{&ground});
}

TEST_F(TEditCommandsTest, WhatWouldBePastedBeyondThePageComesBackAsAWhole) {
  TdtpPage& page = Context.Page();
  const float right = page.DocWidth(), bottom = page.DocHeight();
  Select({&AddTextBox("Sommer", {right + 100, bottom - 60, right + 160, bottom - 40}),
          &AddPhotoBox(Photo, {right + 100, bottom + 50, right + 180, bottom + 110})});
  Commands.acCut.trigger();
  Commands.acPaste.trigger();
  ASSERT_EQ(Content().size(), 2U);
  const TdtpShape &text = *Content()[0], &photo = *Content()[1];
  EXPECT_NEAR(photo.DocRight(), right, 0.01);
  EXPECT_NEAR(photo.DocBottom(), bottom, 0.01);
  EXPECT_NEAR(text.DocLeft(), photo.DocLeft(), 0.01);
  EXPECT_NEAR(photo.DocTop() - text.DocTop(), 110, 0.01);

  // One that still shows a corner stays where it is, and the next one does not hide it.
  Commands.acPaste.trigger();
  EXPECT_NEAR(Content()[3]->DocLeft(), photo.DocLeft() + 20, 0.01);
}

TEST_F(TEditCommandsTest, APhotoFromAnotherProjectIsCopiedIn) {
  const QString other = ProjectsFolder + "Other/";
  for (const char* folder : {"Images/", "Thumbnails/"})
    ASSERT_TRUE(CreateFolder(other + folder) &&
                CopyFileTo(Context.ProjectFolder() + folder + "IMG1.JPG", other + folder + "IMG7.JPG"));
  Select({&AddPhotoBox(other + "Thumbnails/IMG7.JPG", {20, 20, 120, 95})});
  Commands.acCut.trigger();
  Interaction.Clipboard.Paste(TFloatPoint{50, 60});
  ASSERT_EQ(Content().size(), 1U);
  EXPECT_EQ(Content()[0]->DocTop(), 60);
  EXPECT_EQ(AsBitmap(Content()[0])->Image().GetFileName(), Context.ProjectFolder() + "Thumbnails/IMG7.JPG");
  EXPECT_EQ(ReadFile(Context.ProjectFolder() + "Images/IMG7.JPG"), ReadFile(other + "Images/IMG7.JPG"));

  // A small copy without its full photo could never be printed.
  const QString late = other + "Thumbnails/IMG8.JPG";
  ASSERT_TRUE(CopyFileTo(other + "Thumbnails/IMG7.JPG", late));
  Select({&AddPhotoBox(late, {20, 20, 120, 95})});
  Commands.acCut.trigger();
  Commands.acPaste.trigger();
  ASSERT_EQ(Content().size(), 2U);
  EXPECT_EQ(AsBitmap(Content()[1])->Image().GetFileName(), late) << "fetched when both are there";
  EXPECT_FALSE(FileExists(Context.ProjectFolder() + "Thumbnails/IMG8.JPG"));
}

TEST_F(TEditCommandsTest, APhotoThatIsLateCanBeMovedToAnotherPage) {
  const QByteArray content = ReadFile(Photo);
  for (const bool isEmpty : {false, true}) {
    ShowEmptyPage(2);
    Select({&AddPhotoBox(Photo, {20, 20, 120, 95})});
    const QStringList copies{Photo, Context.ProjectFolder() + "Images/" + FileNameOf(Photo)};
    for (const QString& copy : copies) isEmpty ? WriteFileSafely(copy, QByteArray()) : void(RemoveFile(copy));
    Commands.acCut.trigger();
    ShowEmptyPage(3);
    Commands.acPaste.trigger();
    ASSERT_EQ(Content().size(), 1U);
    EXPECT_TRUE(AsBitmap(Content()[0])->IsPictureMissing());
    for (const QString& copy : copies) WriteFileSafely(copy, content);
    EXPECT_FALSE(AsBitmap(Content()[0])->IsPictureMissing());
  }
}

TEST_F(TEditCommandsTest, NewTextsAreNeverWhiteOnWhitePaper) {
  constexpr TColor black, white = TColor::FromRgb(255, 255, 255);
  const auto lettersAfter = [this](TColor last) {
    Variables::Defaults.FontText.FontColor = last;
    Commands.acShapeAddText.trigger();
    return AsText(Document.GetSelection(0))->FontColor();
  };
  EXPECT_EQ(lettersAfter(white), black);
  const float nextTop = Document.GetSelection(0)->DocTop() + 20;
  TdtpShape& photo =
      AddPhotoBox(NewPhoto("NIGHT.JPG", {1600, 1200}, Qt::darkBlue), {0, nextTop + 10, 426, 303});
  EXPECT_EQ(lettersAfter(white), black) << "the photo begins below the words";
  photo.SetDocRect({0, 0, 426, 303});
  for (const TColor last : {white, black}) EXPECT_EQ(lettersAfter(last), last);
}

TEST_F(TEditCommandsTest, TextBoxesCascadeAndKeepTheirPlaceholderUntilSomethingIsTyped) {
  Commands.acShapeAddText.trigger();
  ASSERT_TRUE(Context.Editing());
  Type("Hallo");
  Commands.acShapeAddText.trigger();
  Type("  ");
  Commands.acShapeAddText.trigger();
  Type("verworfen");
  Press(Qt::Key_Escape);
  const auto boxes = Content();
  ASSERT_EQ(boxes.size(), 3U);
  EXPECT_EQ(AsText(boxes[0])->Text(), "Hallo");
  EXPECT_EQ(boxes[0]->Tag(), ContentTag);
  for (TdtpShape* box : {boxes[1], boxes[2]}) {
    EXPECT_EQ(AsText(box)->Text(), PlaceholderText);
    EXPECT_EQ(box->Tag(), PlaceholderTag);
  }
  EXPECT_NEAR(boxes[2]->DocLeft(), boxes[0]->DocLeft() + 20, 0.01);
  EXPECT_NEAR(boxes[2]->DocTop(), boxes[0]->DocTop() + 40, 0.01);
  Commands.acUndo.trigger();
  EXPECT_EQ(AsText(Content()[2])->Text(), "verworfen") << "Escape may have been meant for a list above it";
  EXPECT_EQ(Content()[2]->Tag(), ContentTag);
  // Three boxes and two texts: blanks are no step.
  for (int i = 0; i < 4; ++i) Commands.acUndo.trigger();
  ASSERT_EQ(Content().size(), 1U);
  EXPECT_EQ(AsText(Content()[0])->Text(), PlaceholderText);
}

/// What is printed: without what selecting a shape leaves on it.
QString Printed(TdtpDocument& document) {
  const auto xml = TXmlDocument::Create("Pages");
  for (const int index : {2, 3})
    for (TdtpShape* shape : ShapesOf(*document.GetLoadedPages(index)))
      if (shape->Tag() < FurnitureTag) shape->SaveToXml(xml->Root().Append(QString("On%1").arg(index)));
  return QString(xml->ToBytes()).remove(QRegularExpression("<(PreserveAspect|AspectRatio)>[^<]*"));
}

TEST_F(TEditCommandsTest, ALongRunOfEditsIsUndoneAndRedoneStopByStop) {
  ShowEmptyPage(3);
  std::mt19937 random(15);
  const auto upTo = [&](size_t count) { return static_cast<int>(random() % count); };
  const auto place = [&] { return static_cast<float>(20 + upTo(120)); };
  const std::function<void()> edits[] = {[&] {
                                           const float at = place();
                                           AddPhotoBox(Photo, {at, at, at + 60, at + 45});
                                         },
                                         [&] {
                                           const float at = place();
                                           AddTextBox("Sommer", {at, 30, at + 60, 45});
                                         },
                                         [&] { Commands.acDelete.trigger(); },
                                         [&] { Commands.acCut.trigger(); },
                                         [&] { Commands.acPaste.trigger(); },
                                         [&] { Commands.acMoveToBg.trigger(); },
                                         [&] { Commands.acMoveFwd.trigger(); },
                                         [&] { Interaction.Edits.acGroup.trigger(); },
                                         [&] { Interaction.Edits.acUngroup.trigger(); },
                                         [&] { Press(Qt::CTRL | Qt::Key_5); },
                                         [&] { Press(Qt::Key_Down), Press(Qt::Key_Left); },
                                         [&] { Interaction.Edits.AlignToEachOther(&TdtpDocument::AlignTop); },
                                         [&] { Document.SetCurrentPageIndex(2 + upTo(2)); }};
  for (int round = 0; round < 6; ++round) {
    Context.UndoObj.UndoClear();
    QStringList stops{Printed(Document)};
    while (stops.size() < 16) {
      Document.ClearSelection();
      for (TdtpShape* shape : Content())
        if (upTo(3) == 0) Document.AddToSelection(shape);
      edits[upTo(std::size(edits))]();
      if (Printed(Document) != stops.last()) stops << Printed(Document);
    }
    for (qsizetype i = stops.size() - 2; i >= 0; --i) {
      Commands.acUndo.trigger();
      ASSERT_EQ(Printed(Document), stops[i]) << "round " << round << ", back to " << i;
    }
    for (qsizetype i = 1; i < stops.size(); ++i) {
      Commands.acRedo.trigger();
      ASSERT_EQ(Printed(Document), stops[i]) << "round " << round << ", forward to " << i;
    }
  }
}

TEST_F(TEditCommandsTest, ARefusalBringsBackTheCustomersOwnStateAndCanBeTakenBackItself) {
  const auto placeIn = [](TdtpDocument& document) {
    return CreativeEditorTools::FindShapeByName("MEMO", *document.GetLoadedPages(2))->DocLeft();
  };
  const auto inFile = [&] { return placeIn(*OpenDocument(Variables::Project.FileName)); };
  float place = 20;
  AddTextBox("Sommer", {place, 20, 80, 40});
  // In a new project, which nobody has saved on purpose, looks count as his own, but for what he takes back.
  for (const bool looksCount : {true, false}) {
    SCOPED_TRACE(looksCount);
    Variables::Project.Saved = !looksCount;
    ASSERT_TRUE(Context.acFileSaveExecute());
    float own = placeIn(Document);
    std::vector<float> stops{own};  // before the first step, and after each
    size_t at = 0, owned = 0;       // the steps in effect, and those that belong to his own state
    const auto step = [&](float to) {
      owned = std::min(owned, at);
      stops.resize(++at);
      stops.push_back(to);
      if (at <= TEditorUndo::UndoCount) return;
      stops.erase(stops.begin());
      --at;
      if (owned > 0) --owned;
    };
    const auto undo = [&] {
      Commands.acUndo.trigger();
      if (at > 0 && --at < owned) own = stops[at];
    };
    std::mt19937 random(29);
    for (int round = 0; round < 300; ++round) {
      const unsigned choice = random() % 40;
      if (choice < 22) {
        const TUndoBracket bracket(Context.UndoObj);
        CreativeEditorTools::FindShapeByName("MEMO", Context.Page())->DocMove(place += 0.25F, 20);
        step(place);
      } else if (choice < 30) {
        undo();
      } else if (choice < 34) {
        Commands.acRedo.trigger();
        if (at < stops.size() - 1 && ++at <= owned) own = stops[at];
      } else if (choice < 38) {
        ASSERT_TRUE(Context.acFileSaveExecute(TUndoSteps::Kept));
        ASSERT_EQ(inFile(), stops[at]);
        if (looksCount && own != stops[at]) {
          own = stops[at];
          owned = std::max(owned, at);
        }
        ASSERT_EQ(Context.IsModified(), own != stops[at]) << "round " << round;
      } else if (choice < 39) {
        ASSERT_TRUE(Context.acFileSaveExecute());
        stops = {own = stops[at]};
        at = owned = 0;
      } else {
        const float shown = stops[at];
        ASSERT_TRUE(Context.RefuseChanges());
        ASSERT_EQ(inFile(), own) << "round " << round;
        if (placeIn(Document) != shown) {
          step(own);
          undo();
        }
      }
      ASSERT_EQ(placeIn(Document), stops[at]) << "round " << round;
      ASSERT_EQ(Context.UndoObj.HasOwnState(), own == stops[at]) << "round " << round;
    }
  }
}

TEST_F(TEditCommandsTest, ARefusalThatCannotBeSavedIsToldAndKeepsTheCustomerOnlyOnce) {
  AddTextBox("Sommer", {20, 20, 80, 40});
  ASSERT_TRUE(Context.SaveToLeave()) << "but his logout was called off";
  AddTextBox("Winter", {20, 50, 80, 70});
  ASSERT_TRUE(Context.acFileSaveExecute(TUndoSteps::Kept));
  const auto textsInFile = [] {
    const auto stored = OpenDocument(Variables::Project.FileName);
    return std::ranges::count_if(ShapesOf(*stored->GetLoadedPages(2)), AsTextBox);
  };
  for (const bool mayLeave : {false, true}) {
    const TFullDisk full(100);
    EXPECT_EQ(Context.RefuseChanges(), mayLeave);
    EXPECT_EQ(Messages->Shown.size(), mayLeave ? 2 : 1);
    EXPECT_TRUE(Context.HasUnsavedWork());
  }
  EXPECT_EQ(textsInFile(), 2);
  EXPECT_TRUE(Context.RefuseChanges());
  EXPECT_EQ(textsInFile(), 1);
}

}  // namespace
