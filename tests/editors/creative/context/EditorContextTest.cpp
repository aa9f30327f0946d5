/*
 * Checks an editor's context over real project files: opening, turning pages, saving,
 * transactions, settings and the tabs beside the page. The tests drive the fixture's Context and
 * Document, and where files matter they read the project file or its document file back from disk,
 * so that a change made only in memory does not pass. Where loading itself is at issue, a second
 * context in a window of its own opens the same project. Some tests make a save or a transaction
 * fail and then require that the document still counts as modified.
 */
#include "EditorFixture.h"
#include "editors/creative/context/EditorGuards.h"
#include "support/FullDisk.h"

#include <QBuffer>

namespace {

using TEditorContextTest = TEditorFixture;

TEST_F(TEditorContextTest, OpeningAndTurningPagesChangeNothing) {
  std::vector<std::pair<int, int>> turns;
  const TSubscription heard =
      Context.Notices.PageTurned.Add([&](int from, int to) { turns.emplace_back(from, to); });
  Open("ALB000020");
  Document.SetCurrentPageIndex(3);
  {
    // While this lives, the six turns go unheard. When it goes out of scope, a single notice
    // covers the way from the page before to the page after: the loop starts on page 3 and ends on
    // 5, so the list gets {3, 5} and nothing in between.
    const TDetachedEvents detached(Context);
    for (int i = 0; i < 6; ++i) Document.SetCurrentPageIndex(i);
  }
  EXPECT_EQ(turns, (std::vector<std::pair<int, int>>{{0, 3}, {3, 5}}));
  EXPECT_FALSE(Document.Modified());
  EXPECT_FALSE(Context.UndoObj.CanUndo());
}

TEST_F(TEditorContextTest, OnlyASpineTitleThatLiesAmissModifiesAnOpenedBook) {
  const QString file = NewProject("DPB000002");
  // A copy of its own, read from the file. Moving the title in it leaves the document of the
  // context alone.
  const auto stored = OpenDocument(file);
  TdtpShape& title = *CreativeEditorTools::FindShapeByName("COVERTITLESLAVE", *stored->GetCurrentPage());
  const float left = title.DocLeft();
  OpenFile(file);
  EXPECT_FALSE(Document.Modified());

  // The moved title goes into the document file, so the next load finds it 30 too far right.
  // Loading has to put it back to the old left edge and mark the document as modified, because the
  // file still holds the wrong place.
  title.DocMove(left + 30, title.DocTop());
  stored->SaveToFile(ProjectPaths::DatFileOf(file));
  TForm window;
  TEditorContext next(window);
  next.ProjectLoad(file);
  EXPECT_TRUE(next.Document.Modified());
  EXPECT_NEAR(CreativeEditorTools::FindShapeByName("COVERTITLESLAVE", next.Page())->DocLeft(), left, 0.01);
}

TEST_F(TEditorContextTest, TheLabelOfAGiftBoxFollowsTheSpineAsLongAsBothSayTheSame) {
  const QString file = NewProject("DPB000002"), longTitle = QString("Oma ").repeated(30);
  OpenFile(file);
  TXmlNode boxes = Context.xmlProject->Root().FindOrAppend("crosssellings");
  // The first label equals the spine's title and the second does not, so only the first may follow
  // later changes.
  for (const char* label : {"Mia", "Für dich"}) boxes.Append("crossselling").SetAttribute("title", label);
  auto& spine = dynamic_cast<TdtpTextBaseShape&>(
      *CreativeEditorTools::FindShapeByName("COVERTITLESLAVE", Context.Page()));
  spine.SetText("Mia");
  Context.SaveDocument();

  TForm window;
  // A fresh context has to find out from the files alone that the first label and the spine agree.
  TEditorContext copy(window);
  copy.ProjectLoad(file);
  auto& title =
      dynamic_cast<TdtpTextBaseShape&>(*CreativeEditorTools::FindShapeByName("COVERTITLESLAVE", copy.Page()));
  // Reads the labels from the project file after the save, not from the XML in memory.
  const auto labelsWith = [&](const QString& text) {
    title.SetText(text);
    copy.SaveDocument();
    const auto saved = TXmlDocument::FromFile(file);
    QStringList labels;
    for (const TXmlNode box : saved->Root().Child("crosssellings"))
      labels << box.AttributeOr("title");
    return labels.join('|');
  };
  // An empty title or the placeholder changes no label, but the tie to the first box has to
  // survive both: its label is still "Mia" when the long title comes, and it follows all the same.
  EXPECT_EQ(labelsWith(""), "Mia|Für dich");
  EXPECT_EQ(labelsWith(ShapeRoles::PlaceholderText), "Mia|Für dich");
  // Thirty times four characters make 120, of which the label takes the first 65.
  EXPECT_EQ(labelsWith(longTitle), longTitle.left(65) + "|Für dich");
  EXPECT_EQ(labelsWith(" Paul "), "Paul|Für dich");

  title.SetText("Emil");
  // The save in the transaction already gives the label its new text, then the exception takes
  // that back. The next save must set "Emil" again, so whatever ties the label to the spine has to
  // go back along with the files.
  EXPECT_ANY_THROW({
    const TProjectTransaction transaction(copy);
    copy.SaveDocument();
    throw std::runtime_error("half done");
  });
  copy.SaveDocument();
  EXPECT_EQ(copy.xmlProject->Root().Child("crosssellings").FirstChild().AttributeOr("title"), "Emil");
}

TEST_F(TEditorContextTest, CountsPhotosInGroupsAndTheirTurnedCopies) {
  Open("ALB000020");
  ShowEmptyPage();
  const QString photo = NewPhoto("IMG1.JPG");
  Select(
      {&AddPhotoBox(photo, {20, 20, 120, 95}), &AddPhotoBox(NewPhoto("IMG1_090.JPG"), {130, 20, 200, 95})});
  // Once grouped, the boxes no longer lie directly on the page, so counting has to look inside
  // groups. The copy with _090 in its name adds to the count of IMG1.JPG.
  Document.Group();
  Context.SetImagePool();
  EXPECT_EQ(Context.UseCounts.CountOf(photo), 2);
  // This name also begins with IMG1, so a comparison of beginnings alone would count it.
  EXPECT_EQ(Context.UseCounts.CountOf("IMG11.JPG"), 0);
}

TEST_F(TEditorContextTest, AFullDiskIsToldAndSavingAgainWorks) {
  Open("ALB000020");
  ShowEmptyPage();
  AddTextBox("Sommer", {20, 20, 80, 40});
  {
    // The disk is full only while this object lives, so the save after the block can succeed.
    const TFullDisk full(100);
    EXPECT_FALSE(Context.acFileSaveExecute());
  }
  ASSERT_EQ(Messages->Shown.size(), 1);
  EXPECT_TRUE(Messages->Shown[0].contains("nicht gespeichert"));
  EXPECT_TRUE(Document.Modified() && Context.UndoObj.CanUndo());

  EXPECT_TRUE(Context.acFileSaveExecute());
  // A save without an argument also empties the undo log, unlike one with TUndoSteps::Kept.
  EXPECT_FALSE(Document.Modified() || Context.UndoObj.CanUndo() || Variables::Project.Saved);
  const QString file = Variables::Project.FileName;
  EXPECT_EQ(TXmlDocument::FromFile(file)->Root().AttributeOr("saved"), "1");
  EXPECT_TRUE(CreativeEditorTools::FindShapeByName("MEMO", *OpenDocument(file)->GetLoadedPages(2)));
}

TEST_F(TEditorContextTest, StepsThatOutliveASavingCanBeTakenBackAndSavedSo) {
  Open("ALB000020");
  ShowEmptyPage();
  // Very old pages hold pictures inside the document's own file.
  auto clipart = std::make_unique<TdtpBitmapShape>();
  clipart->SetStorage(rsArchive);
  clipart->Image().LoadFromBitmap(TBitmap32(40, 30, {0xFF00FF00}), ".png");
  AddShape(std::move(clipart), "CLIPART");
  // They also bring the letters of fonts that this computer lacks.
  TdtpFontManager fonts;
  const auto font = fonts.FontByNameAndStyle("Omas Schrift", {});
  // The unusual width 4321 is a mark: finding it again at the end shows that this very glyph came
  // through.
  font->AddGlyph('O', {4321, 0, 0, 0, 0, 0, {}});
  Document.FontManager()->LoadFromStream(fonts.SaveToStream(true));
  AddTextBox("O", {20, 50, 80, 70}).SetFontName("Omas Schrift");
  // This save empties the undo log, so the steps counted further down begin with the deletion.
  ASSERT_TRUE(Context.acFileSaveExecute());
  const auto stored = [&] {
    const auto document = OpenDocument(Variables::Project.FileName);
    QStringList names;
    for (TdtpShape* shape : ShapesOf(*document->GetLoadedPages(2)))
      if (shape->Tag() < FurnitureTag) names << shape->GetName();
    return names.join(' ');
  };
  {
    // One bracket around both deletions, so a single undo brings both shapes back.
    const TUndoBracket step(Context.UndoObj);
    for (const char* name : {"CLIPART", "MEMO"})
      Context.Page().ShapeDelete(
          Context.Page().ShapeIndexOf(CreativeEditorTools::FindShapeByName(name, Context.Page())));
  }
  // With both shapes deleted, the picture and the letter are wanted only by the undo log. Neither
  // this copy nor the save below may lose them.
  QBuffer copy;
  copy.open(QIODevice::WriteOnly);
  Document.SaveToStream(copy);  // for the assistant, which he then leaves again
  TdtpPolygonMemo& text = AddTextBox("Sommer", {20, 20, 80, 40});
  text.DocMove(30, 30);
  ASSERT_TRUE(Context.acFileSaveExecute(TUndoSteps::Kept));
  EXPECT_EQ(stored(), "MEMO");
  EXPECT_FALSE(Document.Modified());

  // If this move were joined to the one before the save, the undo would skip 30 and land on 20,
  // where the box was first placed.
  text.DocMove(40, 40);
  Context.UndoObj.Undo();
  EXPECT_EQ(CreativeEditorTools::FindShapeByName("MEMO", Context.Page())->DocLeft(), 30)
      << "what follows is a step of its own";
  // Three steps lie before the save: the move to 30, the new text box and the deletion of both
  // shapes. Going back past the saved state makes the document modified again.
  for (int step = 0; step < 3; ++step) Context.UndoObj.Undo();
  EXPECT_TRUE(Document.Modified());
  auto* picture = ShapeRoles::AsBitmap(CreativeEditorTools::FindShapeByName("CLIPART", Context.Page()));
  ASSERT_TRUE(picture);
  EXPECT_FALSE(picture->Image().GetStream().isEmpty());
  EXPECT_EQ(Document.FontManager()->FontByNameAndStyle("Omas Schrift", {})->GlyphByChar('O').IncX, 4321);
  ASSERT_TRUE(Context.acFileSaveExecute());
  EXPECT_EQ(stored(), "CLIPART MEMO");
}

TEST_F(TEditorContextTest, TheDocumentStaysModifiedWhenTheProjectFileCannotBeWritten) {
  Open("ALB000020");
  AddTextBox("Sommer", {20, 20, 80, 40});
  // A folder with something in it now bears the project file's name, so that file cannot be
  // written. The document has to stay modified whatever became of its own file.
  ASSERT_TRUE(RemoveFile(Variables::Project.FileName) &&
              CreateFolder(Variables::Project.FileName + "/in the way"));
  EXPECT_FALSE(Context.acFileSaveExecute());
  EXPECT_TRUE(Document.Modified());
}

TEST_F(TEditorContextTest, AFailedTransactionBringsBackFilesAndUnsavedWork) {
  Open("ALB000020");
  ShowEmptyPage();
  // Not saved before the transaction begins, so the photo box is in memory but not in the bytes
  // read below.
  AddPhotoBox(NewPhoto("IMG1.JPG"), {20, 20, 120, 95});
  const QString file = Variables::Project.FileName, documentFile = ProjectPaths::DatFileOf(file);
  const QByteArray project = ReadFile(file), pages = ReadFile(documentFile);
  const int count = Document.GetPageCount();
  // Memory must return to the state at the start of the transaction, unsaved photo box included,
  // and not to what the restored files hold. That is why the document is still modified afterwards
  // and the last save brings the photo into the file.
  EXPECT_ANY_THROW({
    const TProjectTransaction transaction(Context);
    Document.PageDelete(2);
    Context.xmlProject->Root().SetAttribute("article", "ALB000001");
    Context.SaveDocument();
    throw std::runtime_error("half done");
  });
  EXPECT_TRUE(ReadFile(file) == project && ReadFile(documentFile) == pages);
  EXPECT_EQ(Context.Article(), "ALB000020");
  EXPECT_EQ(Document.GetPageCount(), count);
  EXPECT_EQ(Document.CurrentPageIndex(), 2);
  EXPECT_TRUE(Document.Modified());
  ASSERT_TRUE(Context.acFileSaveExecute());
  EXPECT_EQ(CreativeEditorTools::IsFileUsedInDocument(*OpenDocument(file), "IMG1.JPG"), 1);
}

TEST_F(TEditorContextTest, NonsenseInTheSettingsCountsAsMissing) {
  // Good values stand among the bad ones: pool='4' and italic='1' must come through, while a size
  // of -3, an unknown colour, a flag of 2 and an alignment of 3 give way to defaults.
  Variables::xmlDefaults->Load(
      "<defaults><creativeeditor reversesort='2' leftpanel='wide'><thumbnails pool='4'/></creativeeditor>"
      "<text size='-3' color='bunt' bold='2' italic='1' alignment='3'/></defaults>");
  TEditorSettings settings;
  settings.LoadExplorerSettings();
  EXPECT_FALSE(settings.ReverseSort);
  EXPECT_EQ(settings.ColsPool, 4);
  EXPECT_EQ(settings.ColsMasks, 2);
  EXPECT_FALSE(settings.Progs.isEmpty());

  EXPECT_EQ(Variables::Defaults.FontText.FontSize, 12);
  // Sizes are stored as whole numbers, so 10.5 is written as 10.
  Variables::Defaults.FontText.FontSize = 10.5;
  settings.SaveExplorerSettings();
  const QString stored = ReadFile(ResourcesFolder() + "Defaults.xml");
  EXPECT_TRUE(stored.contains(R"(size="10" color="clBlack" bold="0" italic="1" alignment="0" font="Arial")"))
      << stored.toStdString();
}

TEST_F(TEditorContextTest, OnlyTabsWithASheetAndAUseAreShown) {
  TSheetPanel& sheets = Context.Sheets;
  // A sheet alone does not show the layouts tab, which also has to be set in use. The masks tab
  // appears without that call.
  sheets.AddSheet(tabLayouts, new QWidget);
  EXPECT_TRUE(sheets.isHidden());
  sheets.AddSheet(tabMasks, new QWidget);
  EXPECT_FALSE(sheets.isHidden());
  // Selecting a tab that is not shown has no effect, so masks stays in front.
  sheets.SelectTab(tabLayouts);
  EXPECT_TRUE(sheets.IsInFront(tabMasks));
  sheets.SetInUse(tabLayouts, true);
  sheets.SelectTab(tabLayouts);
  EXPECT_TRUE(sheets.IsInFront(tabLayouts));
}

}  // namespace
