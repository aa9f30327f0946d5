#include "../context/EditorFixture.h"
#include "editors/creative/pages/PagesController.h"
#include "editors/creative/pages/PagesDeleteDialog.h"
#include "editors/creative/preview/NavigatorButtons.h"
#include "operations/shapes/PictureShapes.h"
#include "operations/shapes/ShapeQueries.h"
#include "products/lookups/CatalogueDocuments.h"
#include "products/windows/MessageWindows.h"
#include "shell/dialogs/MsgDlg.h"
#include "shell/dialogs/PleaseWaitProgress.h"
#include "shell/dialogs/ViewerHtmlMessage.h"
#include "shell/services/ViewerFrameMessage.h"
#include "support/ExamplePhotos.h"
#include "support/FullDisk.h"
#include "support/Shots.h"
#include "support/WaitUntil.h"

#include <QCheckBox>
#include <QDropEvent>
#include <QLabel>
#include <QMimeData>
#include <QPushButton>
#include <QTest>
#include <QThread>
#include <QToolButton>

namespace {

class Pages : public TEditorFixture {
 protected:
  Pages() {
    Slots.Store<IMessageWindows>(std::make_shared<TMessageWindows>());
    Row->setDirection(QBoxLayout::TopToBottom);
    Row->addWidget(&Strip);
    Row->addWidget(&Controller.ProductPreview);
  }

  void OpenBook(const QString& article, int pages) {
    PortalTools::DisableMessage("spineadjustment");
    OpenFile(NewProject(article, 0, "pages;", QString::number(pages) + ';'));
  }
  /// Gives a page a photo of its own colour, by which it is found again.
  void Mark(int index) {
    Controller.TurnTo(index);
    const TUndoBracket step(Context.UndoObj);
    AddPhotoBox(NewPhoto(QString("IMG%1.JPG").arg(index), {1600, 1200}, Qt::red), {20, 20, 400, 200})
        .SetName("MARK");
  }
  static int MarkedPage(TdtpDocument& document) {
    for (int index = 0; index < document.GetPageCount(); ++index)
      if (CreativeEditorTools::FindShapeByName("MARK", *document.GetLoadedPages(index))) return index;
    return -1;
  }
  static bool IsRed(const QColor& color) { return color.red() > 200 && color.green() < 60; }
  static bool ShowsMark(const QImage& picture) {
    return IsRed(picture.pixelColor(picture.width() / 3, picture.height() / 3));
  }
  void ClickTile(bool adds) {
    List.ScrollTo(List.Count() - 1);
    QTest::mouseClick(List.viewport(), Qt::LeftButton, {},
                      List.CellRect(List.Count() - 1).center() + QPoint(adds ? 20 : -20, 0));
  }
  void Settle() {
    ASSERT_TRUE(WaitUntil([&] { return Controller.Pictures.IsSettled(); }));
  }
  TStripPictures Files() const { return TStripPictures(Variables::Project.FileName); }
  std::unique_ptr<TdtpDocument> Stored() const { return OpenDocument(Variables::Project.FileName); }

  TPagesController Controller{Context};
  TPageStripPanel& Strip = Controller.Strip;
  TPageStripList& List = *Strip.vrtPages;
};

TEST_F(Pages, TheStripTurnsPagesAndFollowsTheWork) {
  Open("ALB000020");
  ASSERT_EQ(List.Count(), 14);
  EXPECT_EQ(List.Item(13).Caption, "2 Seiten");
  EXPECT_TRUE(Files().AreValid(13));
  QTest::mouseClick(List.viewport(), Qt::LeftButton, {}, List.CellRect(2).center());
  Controller.Navigator.btnNavigatorRightNext->click();
  EXPECT_EQ(Document.CurrentPageIndex(), 3);
  EXPECT_EQ(List.Selection(), std::vector{3});
  {
    const TBusyFlag busy(Context.Busy);
    QTest::keyClick(&List, Qt::Key_Right);
    EXPECT_EQ(List.Selection(), std::vector{3});
  }
  ClickTile(false);
  Settle();
  EXPECT_FALSE(Document.Modified());

  Mark(3);
  Settle();
  EXPECT_TRUE(ShowsMark(List.Item(3).Picture));
  EXPECT_FALSE(ShowsMark(Files().Load(3))) << "what is stored shows what was saved";
  SaveShot(Window, "editor-strip");
  Context.UndoObj.Undo();
  Settle();
  EXPECT_FALSE(ShowsMark(List.Item(3).Picture));
  Context.UndoObj.Reddo();
  Context.SaveDocument();
  EXPECT_TRUE(ShowsMark(Files().Load(3)));
}

TEST_F(Pages, StoredPicturesAreShownAtOnceAndDamagedOnesPaintedAnew) {
  const QString file = NewProject("ALB000020");
  QImage stale(10, 10, QImage::Format_RGB32);
  stale.fill(Qt::red);
  for (int index = 0; index < 13; ++index) Files().Save(index, stale);
  WriteFileSafely(Files().StripFile(4), "kaputt");
  OpenFile(file);
  EXPECT_TRUE(ShowsMark(List.Item(3).Picture));
  EXPECT_EQ(Files().Load(4).size(), TStripPictures::SizeIn(Document));
  Settle();
  EXPECT_FALSE(ShowsMark(List.Item(3).Picture));
  EXPECT_FALSE(Document.Modified());
}

TEST_F(Pages, PhotosThatAreBackShowAgainWithoutLeavingThePage) {
  Open("ALB000020");
  for (const int index : {2, 3}) Mark(index);
  Context.SaveDocument();
  Settle();
  const QString gone = Context.ProjectFolder() + "Thumbnails", away = Context.ProjectFolder() + "Away";
  WriteFileSafely(gone + "/IMG2.JPG", ReadFile(gone + "/IMG2.JPG"));
  Context.SaveDocument();
  EXPECT_TRUE(ShowsMark(Files().Load(2))) << "a file of another time is no reason to go without";
  ASSERT_TRUE(QDir().rename(gone, away));
  Context.Offers.AllPagesChanged();
  const auto isOnScreen = [&] {
    return IsRed(Context.View.viewport()->grab().toImage().pixelColor(PixelOf(200, 60)));
  };
  Controller.TurnTo(2);
  Controller.TurnTo(3);
  Settle();
  EXPECT_FALSE(isOnScreen() || ShowsMark(List.Item(2).Picture) || ShowsMark(List.Item(3).Picture));
  Context.SaveDocument();
  EXPECT_TRUE(Files().Load(3).isNull()) << "nobody wants to keep that";

  ASSERT_TRUE(QDir().mkdir(gone) && QFile::rename(away + "/IMG3.JPG", gone + "/IMG3.JPG"));
  EXPECT_TRUE(WaitUntil([&] { return isOnScreen() && ShowsMark(List.Item(3).Picture); }));
  EXPECT_FALSE(ShowsMark(List.Item(2).Picture));
  EXPECT_FALSE(Document.Modified());
  ASSERT_TRUE(QFile::rename(away + "/IMG2.JPG", gone + "/IMG2.JPG"));
  Context.SaveDocument();
  EXPECT_TRUE(ShowsMark(Files().Load(2)) && ShowsMark(Files().Load(3)));
}

TEST_F(Pages, ADriveThatAnswersSlowlyDoesNotStopTheWindow) {
  Open("ALB000020");
  const QString gone = Context.ProjectFolder() + "Thumbnails", away = Context.ProjectFolder() + "Away";
  Controller.TurnTo(3);
  for (int photo = 0; photo < 30; ++photo) {
    const float left = 10 + 13 * static_cast<float>(photo);
    AddPhotoBox(NewPhoto(QString("IMG%1.JPG").arg(photo), {800, 600}, Qt::red), {left, 20, left + 13, 200});
  }
  Document.SetStoreThumbnails(true);  // as in old books
  Context.SaveDocument();
  ASSERT_TRUE(QDir().rename(gone, away));
  QFile stored(ProjectPaths::DatFileOf(Variables::Project.FileName));
  ASSERT_TRUE(stored.open(QIODevice::ReadOnly));
  Context.LoadDocument(stored, 2);
  Settle();
  EXPECT_FALSE(ShowsMark(List.Item(3).Picture));

  int asked = 0, mostAtOnce = 0;
  Document.OnLocateFilename = [&, locate = Document.OnLocateFilename](QString& file) {
    QThread::msleep(5);
    ++asked;
    locate(file);
  };
  EXPECT_TRUE(WaitUntil([&] {
    const int before = asked;
    ProcessMessages();
    mostAtOnce = std::max(mostAtOnce, asked - before);
    return asked > 12;
  }));
  EXPECT_LE(mostAtOnce, 5) << "a click waits for them";
  ASSERT_TRUE(QDir().rename(away, gone));
  EXPECT_TRUE(WaitUntil([&] { return ShowsMark(List.Item(3).Picture); }));
}

TEST_F(Pages, ManyPicturesArePaintedUnderAWaitWindow) {
  Open("ALB000020");
  Settle();
  std::vector<int> positions;
  QObject::connect(&Controller.Pictures, &TPagePictures::Changed, &Window, [&] {
    positions.push_back(frmPleaseWaitProgress ? frmPleaseWaitProgress->GetPosition() : -1);
    EXPECT_TRUE(Context.Busy);
  });
  for (const int count : {2, 4}) {
    positions.clear();
    for (int index = 0; index < count; ++index) Document.GetPages(index)->SetIsThumbnailModified(true);
    Context.SaveDocument();
    EXPECT_EQ(positions, count == 2 ? std::vector({-1, -1}) : std::vector({0, 1, 2, 3}));
    EXPECT_FALSE(frmPleaseWaitProgress || Context.Busy);
  }
  positions.clear();
  const TPleaseWaitProgress outer(&Window, "Seiten werden hinzugefügt", 1);
  frmPleaseWaitProgress->SetPosition(1);
  Controller.Pictures.AllPagesChanged();
  Context.SaveDocument();
  EXPECT_EQ(positions, std::vector(static_cast<size_t>(Document.GetPageCount()), 1)) << "no bar goes back";
}

TEST_F(Pages, AddedPagesComeBehindTheCurrentOneAndAreSaved) {
  Open("ALB000020");
  Mark(3);
  Controller.TurnTo(2);
  WhenShown<TfrmCreativeEditorPages>([](TfrmCreativeEditorPages& dialog) {
    EXPECT_TRUE(dialog.lblAct->text().contains("aktuellen Seite (Seite 3-4)"));
    dialog.Stepper.btnQuantityPlus->click();
    dialog.Stepper.btnQuantityPlus->click();
    dialog.btNext->click();
  });
  WhenShown<TfrmViewerHtmlMessage>([](TfrmViewerHtmlMessage& note) {
    SaveShot(note, "editor-spine-note");
    note.chbDisable->setChecked(true);
    note.close();
  });
  Strip.btnPageAdd->click();
  EXPECT_EQ(Document.CurrentPageIndex(), 3);
  EXPECT_TRUE(CreativeEditorTools::FindShapeByName("DRAGDROPHINT", Context.Page())->Visible());
  EXPECT_EQ(MarkedPage(*Stored()), 6);
  EXPECT_TRUE(ShowsMark(List.Item(6).Picture) && ShowsMark(Files().Load(6)));
  EXPECT_EQ(List.Item(15).Caption, "Seite 29-30");
  EXPECT_FALSE(Context.UndoObj.CanUndo());
  ClickTile(true);
  EXPECT_EQ(TXmlDocument::FromFile(Variables::Project.FileName)->Root().AttributeOr("pages"), "32");
  EXPECT_TRUE(Files().AreValid(17));
}

TEST_F(Pages, TheTileAddsWhereItStandsWhateverPageIsOpen) {
  const struct {
    QString Article;
    int Last, FirstNew, LastAfterwards;
  } books[] = {{"ALB000020", 12, 13, 12}, {"DPB000002", 13, 13, 15}};
  for (const auto& [article, last, firstNew, lastAfterwards] : books) {
    SCOPED_TRACE(article.toStdString());
    OpenBook(article, 24);
    Mark(last);
    Controller.TurnTo(0);
    ClickTile(true);
    EXPECT_EQ(Document.CurrentPageIndex(), firstNew);
    EXPECT_EQ(MarkedPage(*Stored()), lastAfterwards);
    EXPECT_TRUE(List.viewport()->rect().contains(List.CellRect(List.Count() - 1))) << "for the next click";
  }
}

TEST_F(Pages, DeletedPagesAreGoneFromTheDiskTooAndTheSpineTitleShrinks) {
  OpenBook("DPB000002", 32);
  auto& title = dynamic_cast<TdtpTextBaseShape&>(
      *CreativeEditorTools::FindShapeByName("COVERTITLESLAVE", Context.Page()));
  title.SetFontHeightPts(30);
  Mark(6);
  Controller.TurnTo(3);
  WhenShown<TfrmCreativeEditorPagesDelete>([](TfrmCreativeEditorPagesDelete& dialog) {
    SaveShot(dialog, "editor-delete-pages");
    EXPECT_EQ(dialog.vrtPages->Count(), 15);
    EXPECT_EQ(dialog.vrtPages->Item(dialog.MarkedSheets().at(0)).Caption, "Seite 4-5");
    dialog.btNext->click();
  });
  WhenShown<TfrmMsgDlg>([](TfrmMsgDlg& dialog) {
    SaveShot(dialog, "editor-delete-pages-question");
    EXPECT_TRUE(dialog.lblMessage->text().startsWith("Es werden 4 Seiten"));
    dialog.Buttons.btnYes->click();
  });
  Strip.btnPageDelete->click();
  EXPECT_EQ(Stored()->GetPageCount(), 16);
  EXPECT_EQ(MarkedPage(*Stored()), 4);
  EXPECT_TRUE(ShowsMark(Files().Load(4)));
  EXPECT_EQ(Context.Offers.PageCaptions().last(), "Seite 28");
  EXPECT_NEAR(title.GetFontHeightPts(), 9, 0.01);
  EXPECT_EQ(Document.CurrentPageIndex(), 0);
  EXPECT_FALSE(Context.UndoObj.CanUndo());
}

TEST_F(Pages, AChangeThatCannotBeSavedIsTakenBackWithUnsavedWorkKept) {
  OpenBook("ALB000020", 24);
  Mark(3);
  const float width = Document.GetPages(0)->DocWidth();
  const QByteArray project = Context.xmlProject->ToBytes();
  {
    const TFullDisk full(FileSize(ProjectPaths::DatFileOf(Variables::Project.FileName)) / 2);
    ClickTile(true);
  }
  ASSERT_EQ(Messages->Shown.size(), 1);
  EXPECT_EQ(Document.GetPageCount(), 13);
  EXPECT_EQ(List.Count(), 14);
  EXPECT_EQ(Document.GetLoadedPages(0)->DocWidth(), width);
  EXPECT_EQ(Context.xmlProject->ToBytes(), project);
  EXPECT_EQ(MarkedPage(Document), 3);
  EXPECT_TRUE(Document.Modified());
  EXPECT_FALSE(Context.Busy);
  ClickTile(true);
  EXPECT_EQ(Stored()->GetPageCount(), 14);
  EXPECT_TRUE(ShowsMark(Files().Load(3)));
}

TEST_F(Pages, PagesMoveByButtonAndByDragging) {
  OpenBook("ALB000020", 24);
  Mark(2);
  Strip.btnPageRight->click();
  EXPECT_EQ(MarkedPage(*Stored()), 3);
  QMimeData page;
  page.setData("application/x-velmora-page", QByteArray::number(QCoreApplication::applicationPid()));
  const QPoint place = List.CellRect(0).center() + QPoint(20, 0);
  QDragEnterEvent enter(place, Qt::MoveAction, &page, Qt::LeftButton, {});
  QDropEvent drop(place, Qt::MoveAction, &page, Qt::LeftButton, {});
  QApplication::sendEvent(List.viewport(), &enter);
  QApplication::sendEvent(List.viewport(), &drop);
  ProcessMessages();
  EXPECT_EQ(MarkedPage(*Stored()), 1);
  EXPECT_EQ(List.Selection(), std::vector{1});
  EXPECT_TRUE(ShowsMark(List.Item(1).Picture));
  EXPECT_EQ(List.Item(1).Caption, "Seite 1-2");
  EXPECT_FALSE(Strip.btnPageLeft->isEnabled());
}

TEST_F(Pages, TheRulesKeepCoverOuterPagesAndLimits) {
  const auto rules = [](const QString& article, int count, int index, int interval = 0) {
    const auto project = TXmlDocument::Create("project");
    const bool isSoft = article.startsWith("DPB");
    project->Root().SetAttribute("product", article.left(3));
    project->Root().SetAttribute("article", article);
    TXmlNode pages = project->Root().Append("additives").Append("additive");
    pages.SetAttribute("id", "PAGES");
    pages.SetAttribute("value", QString::number(2 * count - (isSoft ? 4 : 2)));
    CatalogueDocuments::DefArticle(article.left(3), article)
        .SetAttribute("pageinterval", QString::number(interval));
    return TPageRules(*project, count, index, isSoft ? ptPrintbookPage : ptPhotobookPage);
  };
  const auto allowed = [](const TPageRules& page) {
    return QString(page.CanAdd() ? "+" : "") + (page.CanDelete() ? "-" : "") +
           (page.CanMoveLeft() ? "<" : "") + (page.CanMoveRight() ? ">" : "");
  };
  const QString hard = "ALB000020", soft = "DPB000002";
  EXPECT_EQ(allowed(rules(hard, 13, 5)), "+<>");
  EXPECT_EQ(allowed(rules(hard, 14, 0)), "+");
  EXPECT_EQ(allowed(rules(hard, 14, 1)), "+->");
  EXPECT_EQ(allowed(rules(hard, 51, 50)), "-<");
  EXPECT_EQ(allowed(rules(soft, 16, 1)), "+");
  EXPECT_EQ(allowed(rules(soft, 16, 2)), "+->");
  EXPECT_EQ(allowed(rules(soft, 16, 14)), "+-<");
  EXPECT_EQ(allowed(rules(soft, 16, 15)), "+");
  EXPECT_EQ(allowed(rules(soft, 15, 5)), "+<>") << "26 less 4 are too few";
  EXPECT_EQ(allowed(rules(soft, 51, 5)), "-<>") << "98 and 4 are too many";

  EXPECT_EQ(rules(hard, 20, 19, 6).RunToDelete(), (std::vector{17, 18, 19}));
  EXPECT_EQ(rules(hard, 20, 4, 4).RunToDelete(), (std::vector{4, 5}));
  EXPECT_EQ(rules(soft, 20, 18).RunToDelete(), (std::vector{17, 18}));

  const struct {
    QString Article;
    int From;
    TDropPlace Place;
    int To;
  } drops[] = {{hard, 5, {2, true}, 3},    {hard, 5, {8, false}, 7},   {hard, 5, {15, true}, 15},
               {hard, 5, {6, false}, -1},  {hard, 5, {4, true}, -1},   {hard, 5, {0, false}, -1},
               {hard, 0, {3, true}, -1},   {hard, 5, {16, false}, -1}, {hard, 5, {}, -1},
               {soft, 5, {0, true}, -1},   {soft, 5, {1, true}, -1},   {soft, 5, {2, false}, 2},
               {soft, 5, {15, false}, -1}, {soft, 1, {5, true}, -1},   {soft, 15, {5, true}, -1}};
  for (const auto& [article, from, place, to] : drops)
    EXPECT_EQ(rules(article, 16, from).DropIndex(place), to)
        << article.toStdString() << from << '>' << place.Index;
}

TEST_F(Pages, ACalendarHasNeitherButtonsNorTile) {
  Open("CAL000001");
  EXPECT_FALSE(List.HasLastTile() || Strip.pnlPageButtons->isVisible());
  EXPECT_EQ(List.Item(2).Caption, "2. Monat");
  TXmlNode start = Context.xmlProject->Root().FindOrAppend("calendar");
  start.SetAttribute("startyear", "2027");
  start.SetAttribute("startmonth", "3");
  Context.Offers.UpdatePageCaption();
  EXPECT_EQ(List.Item(2).Caption, "04.2027");
  SaveShot(Window, "editor-strip-calendar");
}

TEST_F(Pages, TheHintOnMoreDesignsLeadsThereUntilItIsSwitchedOff) {
  WriteFileSafely(ResourcesFolder() + "Messages.xml",
                  R"(<messages><message id="loaddesigns" enabled="1"/></messages>)");
  CreateFolder(ResourcesFolder() + "Html/LOADDESIGNS");
  WriteFileSafely(ResourcesFolder() + "Html/LOADDESIGNS/LOADDESIGNS001.de", "<p>Mehr Designs</p>");
  Context.Sheets.AddSheet(tabDesigns, new QWidget);
  int loads = 0;
  Context.Offers.LoadMoreDesigns = [&] { ++loads; };
  Open("CRD000001");
  WhenShown<TfrmViewerFrameMessage>([](TfrmViewerFrameMessage& hint) {
    hint.chbDisable->setChecked(true);
    hint.btnYes->click();
  });
  Context.Offers.ShowLightbox(true);
  Context.Offers.ShowLightbox(true);
  EXPECT_EQ(loads, 1);
  EXPECT_EQ(PortalTools::IsMessageEnabled("loaddesigns"), false);
}

TEST_F(Pages, ACupShowsItsPageFromThreeSides) {
  Open("GIF000003");
  EXPECT_FALSE(Strip.isVisible());
  CreativeEditorTools::ForEachPhotoBox(Context.Page(), [](TdtpCropBitmap& box) {
    box.SetTag(1);
    CreativeEditorTools::LoadPhoto(box, LayOutExamplePhotos(1).first());
  });
  Settle();
  TProductPreviewPanel& cup = Controller.ProductPreview;
  EXPECT_TRUE(cup.btnPreviewRight->isChecked());
  SaveShot(Window, "editor-cup");
  QWidget& picture = *cup.findChild<QWidget*>("pnlPreviewThumbnail");
  const QImage right = picture.grab().toImage();
  cup.btnPreviewLeft->click();
  EXPECT_NE(picture.grab().toImage(), right);
}

}  // namespace
