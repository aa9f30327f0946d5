#include "editors/creative/preview/frmCreativeEditorPreviewAdv.h"
#include "editors/creative/questions/DescriptionDialog.h"
#include "editors/creative/questions/SaveDialog.h"
#include "home/projectlist/frmProjects.h"
#include "home/savedprojects/ProjectChanges.h"
#include "operations/shapes/PictureShapes.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/controls/FolderTree.h"
#include "shell/dialogs/MsgDlg.h"
#include "support/FullDisk.h"
#include "support/KeptMessages.h"
#include "support/OrdinaryUser.h"
#include "support/Shots.h"
#include "support/StandInModule.h"
#include "support/WaitUntil.h"
#include "support/WayToBasketFixture.h"

#include <sys/stat.h>

#include <QHeaderView>
#include <QLabel>
#include <QLineEdit>
#include <QListWidget>
#include <QPushButton>
#include <QTableView>
#include <QTest>

namespace {

class ProjectList : public TWayToBasketFixture {
 protected:
  ProjectList() {
    AddStandInModule(*Parts.Controller, "CROSSSELLING", [this](const TActionParam& param) {
      std::dynamic_pointer_cast<IModalResultParam>(param)->SetModalResult(mrOk);
      Parts.Controller->Back();
    });
  }

  static void FillBoxes(const QString& file) {
    const auto document = OpenDocument(file);
    CreativeEditorTools::ForEachPhotoBox(*document->GetLoadedPages(0), [&](TdtpCropBitmap& box) {
      if (box.Tag() != -1) return;
      box.SetTag(1);
      CreativeEditorTools::LoadPhoto(box, ProjectPaths::ProjectFolderOf(file) + "Thumbnails/IMG1.JPG");
    });
    document->GetCurrentPage()->SetModified(true);
    document->SaveToFile(ProjectPaths::DatFileOf(file));
  }
  static void GoOnInThePreview() {
    WhenShown<TfrmCreativeEditorPreviewAdv>(
        [](TfrmCreativeEditorPreviewAdv& preview) { preview.btnForward->click(); });
  }

  static QString TitleAt(const QModelIndex& row) { return row.siblingAtColumn(0).data().toString(); }
  /// The titles of the marked rows, that of the keyboard's place first. It must be in sight.
  static QStringList Marked(const TfrmProjects& list) {
    const QTableView& grid = *list.sgProjects;
    EXPECT_TRUE(grid.viewport()->rect().contains(grid.visualRect(grid.currentIndex())))
        << TitleAt(grid.currentIndex()).toStdString();
    QStringList titles;
    for (const QModelIndex& row : grid.selectionModel()->selectedRows()) titles << TitleAt(row);
    titles.sort();
    if (const qsizetype place = titles.indexOf(TitleAt(grid.currentIndex())); place >= 0)
      titles.move(place, 0);
    return titles;
  }
  static void ClickRow(const TfrmProjects& list, const QString& title, Qt::KeyboardModifiers keys = {}) {
    QTableView& grid = *list.sgProjects;
    const QModelIndexList found =
        grid.model()->match(grid.model()->index(0, 0), Qt::DisplayRole, title, 1, Qt::MatchExactly);
    ASSERT_FALSE(found.empty()) << title.toStdString();
    grid.scrollTo(found[0]);
    QTest::mouseClick(grid.viewport(), Qt::LeftButton, keys, grid.visualRect(found[0]).center());
  }
  static void ClickHeader(const TfrmProjects& list, int column) {
    QHeaderView& header = *list.sgProjects->horizontalHeader();
    QTest::mouseClick(header.viewport(), Qt::LeftButton, {},
                      {header.sectionViewportPosition(column) + 20, 10});
  }
  static void GiveTitle(QPushButton& button, const QString& title) {
    WhenShown<TfrmCreativeEditorDescription>([=](TfrmCreativeEditorDescription& dialog) {
      dialog.edDescription->setText(title);
      dialog.btnNextOne->click();
    });
    button.click();
  }
};

TEST_F(ProjectList, AProjectWithGapsIsOrderedOnlyAfterTheEditorsQuestion) {
  const std::pair<const char*, const char*> projects[] = {
      {"PRP000001", "enthält leere Bildboxen,"},
      {"ALB000020", "\nEinband\nSeite 1-2\nSeite 3-4\nSeite 5-6\nSeite 7-8\n…\n"}};
  for (const auto& [article, words] : projects) {
    SCOPED_TRACE(article);
    const QString file = NewProject(article);
    WhenShown<TfrmProjects>([&](TfrmProjects& list) {
      WhenShown<TfrmMsgDlg>([&](TfrmMsgDlg& question) {
        EXPECT_TRUE(question.lblMessage->text().contains(words)) << question.lblMessage->text().toStdString();
        SaveShot(question, QString("list-gaps-") + article);
        question.Buttons.btnYes->click();
      });
      list.btnBasket->click();
      EXPECT_TRUE(list.isVisible());
      EXPECT_FALSE(Container->Basket.IsProjectAdded(file));

      WhenShown<TfrmMsgDlg>([](TfrmMsgDlg& question) { question.Buttons.btnNo->click(); });
      GoOnInThePreview();
      list.btnBasket->click();
    });
    EXPECT_EQ(TfrmProjects().ShowModal(), mrOk);
    EXPECT_TRUE(Container->Basket.IsProjectAdded(file));
    RemoveFile(file);
  }

  const QString full = NewProject("PRP000001", 1);
  FillBoxes(full);
  WhenShown<TfrmProjects>([](TfrmProjects& list) {
    GoOnInThePreview();
    list.btnBasket->click();
  });
  EXPECT_EQ(TfrmProjects().ShowModal(), mrOk);
  EXPECT_TRUE(Container->Basket.IsProjectAdded(full));
}

TEST_F(ProjectList, NoCopyIsMadeOfAProjectWhosePagesAreStillToCome) {
  TKeptMessages messages;
  WriteFileSafely(ProjectPaths::DatFileOf(NewProject("PRP000001")), QByteArray());
  WhenShown<TfrmProjects>([&](TfrmProjects& list) {
    for (QPushButton* button : {list.btnDuplicate, list.btnExport}) {
      button->click();
      EXPECT_EQ(messages.Take(), QStringList{"Die Seiten dieses Projekts wurden nicht gefunden."});
    }
    list.close();
  });
  TfrmProjects().ShowModal();
}

TEST_F(ProjectList, AnExportAsksOrRefusesBeforeItBegins) {
  TKeptMessages messages;
  const QString file = NewProject("PRP000001", 2), photos = ProjectPaths::ProjectFolderOf(file) + "Images/";
  const QString target = Folder.filePath("Buch.EXP");
  chmod(qPrintable(Folder.path()), 0555);
  std::optional<TOrdinaryUser> user;
  const auto chooseArchive = [&](const QString& folder) {
    WhenShown<TfrmCreativeEditorSaveDialog>([&, folder](TfrmCreativeEditorSaveDialog& dialog) {
      dialog.ftShellTree->BrowseTo(folder);
      dialog.edtFilename->setText("Buch");
      user.emplace();
      dialog.btnSave->click();
    });
  };
  WhenShown<TfrmProjects>([&](TfrmProjects& list) {
    // One that was cut off a moment ago is not read.
    WriteFileSafely(photos + "IMG1.JPG", ReadFile(photos + "IMG1.JPG").chopped(1000));
    // The second has no room, like a disc that can only be read.
    for (const QString& folder : {Folder.path(), QString("/proc")}) {
      chooseArchive(folder);
      list.btnExport->click();
      user.reset();
      EXPECT_EQ(messages.Take(),
                QStringList{"Für das von Ihnen gewählte Verzeichnis\r\nbesitzt diese Anwendung keine "
                            "Schreibrechte.\r\n\r\nBitte wählen Sie ein anderes Verzeichnis."})
          << folder.toStdString();
    }
    RemoveFile(photos + "IMG2.JPG");
    WhenShown<TfrmCreativeEditorSaveDialog>([](TfrmCreativeEditorSaveDialog& dialog) { dialog.close(); });
    list.btnExport->click();
    EXPECT_EQ(messages.Take(),
              QStringList{"Fotos dieses Projekts wurden nicht gefunden.\rMöchten Sie es ohne "
                          "diese Fotos exportieren?"});
    list.close();
  });
  TfrmProjects().ShowModal();
  EXPECT_FALSE(FileExists(target));
  chmod(qPrintable(Folder.path()), 0755);  // or it could not be removed
}

TEST_F(ProjectList, TheQuestionBeforeProjectsAreDeletedSaysHowMany) {
  TKeptMessages messages;
  for (int i = 0; i < 4; ++i) NewProject("PRP000001");
  WhenShown<TfrmProjects>([&](TfrmProjects& list) {
    list.btnDelete->click();
    EXPECT_EQ(messages.Take(), QStringList{"Wollen Sie das ausgewählte Projekt löschen?"});
    list.sgProjects->selectAll();
    list.btnDelete->click();
    EXPECT_EQ(messages.Take(), QStringList{"Wollen Sie die 3 ausgewählten Projekte löschen?"});
    EXPECT_EQ(list.sgProjects->model()->rowCount(), 0);
    list.close();
  });
  TfrmProjects().ShowModal();
}

TEST_F(ProjectList, OffersNothingThatAProjectWithoutATitleCannotDo) {
  for (const char* hasTitle : {"0", "1"}) {
    const QString file = NewProject("ALB000020");
    const auto project = TXmlDocument::FromFile(file);
    project->Root().SetAttribute("describable", hasTitle);
    project->SaveToFile(file);
    WhenShown<TfrmProjects>([&](TfrmProjects& list) {
      for (const QPushButton* button : {list.btnDuplicate, list.btnRename})
        EXPECT_EQ(button->isEnabled(), *hasTitle == '1');
      list.close();
    });
    TfrmProjects().ShowModal();
    ProjectChanges::Delete(file);
  }
}

TEST(ProjectTable, SortsTitlesLikeADictionary) {
  TProjectTable table;
  std::vector<TSavedProject> projects;
  for (const char* title : {"ostern", "Paris", "Ägypten", "Zypern", "Ostern"})
    projects.emplace_back().Description = title;
  table.SetProjects(std::move(projects));
  QStringList titles;
  for (const TSavedProject& project : table.Projects()) titles << project.Description;
  EXPECT_EQ(titles, QStringList({"Zypern", "Paris", "Ostern", "ostern", "Ägypten"}));
}

TEST_F(ProjectList, ARowIsAsHighAsItsLongestText) {
  const QString title =
      "Unser Sommer an der Ostsee mit Oma und Opa, den Kindern aus Hamburg und allen Freunden aus Schweden";
  ProjectChanges::Rename(NewProject("ALB000020"), title);
  WhenShown<TfrmProjects>([&](TfrmProjects& list) {
    const QTableView& grid = *list.sgProjects;
    QStyleOptionViewItem cell;
    cell.initFrom(&grid);
    cell.features = QStyleOptionViewItem::HasDisplay | QStyleOptionViewItem::WrapText;
    cell.text = title;
    for (int width = 1000; width < 1200; width += 4) {
      list.resize(width, list.height());
      ProcessMessages();
      cell.rect = grid.visualRect(grid.model()->index(0, TProjectTable::Description));
      const QRect place = grid.style()->subElementRect(QStyle::SE_ItemViewItemText, &cell, &grid);
      const QRect needed =
          cell.fontMetrics.boundingRect({0, 0, place.width(), 1000}, Qt::TextWordWrap, title);
      EXPECT_LE(needed.height(), place.height()) << width;
    }
    list.close();
  });
  TfrmProjects().ShowModal();
}

TEST_F(ProjectList, TheMarkedProjectsStayMarkedWhereverTheirRowsGo) {
  TKeptMessages messages;
  const QString file = NewProject("ALB000020");
  ProjectChanges::Rename(file, "Kind 20");
  for (int i = 1; i < 20; ++i) ProjectChanges::Duplicate(file, QString::asprintf("Kind %02d", i));
  WhenShown<TfrmProjects>([&](TfrmProjects& list) {
    EXPECT_EQ(Marked(list), QStringList{"Kind 20"});
    ClickRow(list, "Kind 13");
    GiveTitle(*list.btnDuplicate, "Anna");
    EXPECT_EQ(Marked(list), QStringList{"Anna"});
    GiveTitle(*list.btnRename, "Zoe");
    EXPECT_EQ(Marked(list), QStringList{"Zoe"});
    GiveTitle(*list.btnRename, "Zoe");
    EXPECT_EQ(Marked(list), QStringList{"Zoe"});
    ClickHeader(list, TProjectTable::Description);
    EXPECT_EQ(Marked(list), QStringList{"Zoe"});
    SaveShot(list, "list-sorted");
    {
      const TFullDisk full(1000);
      GiveTitle(*list.btnDuplicate, "Kopie");
    }
    EXPECT_EQ(messages.Take(), QStringList{"Das Projekt konnte nicht dupliziert werden."});
    EXPECT_EQ(Marked(list), QStringList{"Zoe"});

    // In the place of the last one comes the one before it.
    list.btnDelete->click();
    EXPECT_EQ(Marked(list), QStringList{"Kind 20"});
    ClickRow(list, "Kind 05");
    ClickRow(list, "Kind 03", Qt::ControlModifier);
    ClickHeader(list, TProjectTable::Created);
    ClickHeader(list, TProjectTable::Description);
    EXPECT_EQ(Marked(list), (QStringList{"Kind 03", "Kind 05"}));
    list.btnDelete->click();
    EXPECT_EQ(Marked(list), QStringList{"Kind 04"});
    ClickRow(list, "Kind 02", Qt::ShiftModifier);
    EXPECT_EQ(Marked(list), (QStringList{"Kind 02", "Kind 04"}));

    ClickRow(list, "Kind 07");
    ClickRow(list, "Kind 07", Qt::ControlModifier);
    ClickHeader(list, TProjectTable::Description);
    EXPECT_EQ(Marked(list), QStringList());

    for (const bool isThere : {false, true}) {
      WhenShown<TfrmCreativeEditorSaveDialog>([&](TfrmCreativeEditorSaveDialog& dialog) {
        dialog.ftShellTree->BrowseTo(Folder.path());
        dialog.edtFilename->setText("Buch");
        if (isThere && WaitUntil([&] { return dialog.flShellList->count() == 1; }))
          dialog.flShellList->setCurrentRow(0);
        dialog.btnSave->click();
      });
      ClickRow(list, isThere ? "Kind 12" : "Kind 08");
      (isThere ? list.btnImport : list.btnExport)->click();
    }
    EXPECT_EQ(Marked(list), QStringList{"Kind 08"}) << "which has come from the archive";

    const auto doubleClick = [&](Qt::KeyboardModifiers keys) {
      ClickRow(list, "Kind 09", keys);
      QTest::mouseDClick(list.sgProjects->viewport(), Qt::LeftButton, keys,
                         list.sgProjects->visualRect(list.sgProjects->currentIndex()).center());
      return Log.Count("frmProjects.btnForwardClick");
    };
    ClickRow(list, "Kind 09", Qt::ControlModifier);
    EXPECT_EQ(doubleClick(Qt::ControlModifier), 0) << "it would open the other project";
    EXPECT_EQ(doubleClick({}), 1);
    list.close();
  });
  TfrmProjects().ShowModal();
}

}  // namespace
