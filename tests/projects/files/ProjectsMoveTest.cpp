#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/images/Jpeg.h"
#include "projects/files/LateFiles.h"
#include "projects/files/ProjectSwap.h"
#include "projects/files/ProjectsMove.h"
#include "support/FlushedFiles.h"
#include "support/FullDisk.h"
#include "support/Pictures.h"

#include <gtest/gtest.h>

#include <QFile>
#include <QTemporaryDir>

namespace {
class ProjectsMove : public testing::Test {
 protected:
  ProjectsMove() { Reset(); }

  /// A, B and C are to move; the target has a B and a C of its own.
  void Reset() {
    for (const QString& folder : {Source, Target}) RemoveFolder(folder);
    for (const char* id : {"A", "B", "C"}) Put(Source, id, "mine");
    for (const char* id : {"B", "C"}) Put(Target, id, "theirs");
  }
  static void Put(const QString& folder, const QString& id, const QByteArray& owner) {
    CreateFolder(folder + id + "/Images");
    WriteFileSafely(folder + id + "/Images/" + owner + ".jpg", owner);
    WriteFileSafely(folder + id + ".prj", owner);
  }
  /// "A:mine B:theirs", and whatever is no whole project by its name.
  static QString Content(const QString& folder) {
    QStringList parts;
    for (const TFolderEntry& entry : ListEntries(folder)) {
      const QString id = ChangeExtension(entry.Name, "");
      if (entry.IsFolder && FileExists(folder + entry.Name + ".prj")) continue;
      const QString owner = entry.IsFile ? ReadFile(folder + entry.Name) : "";
      const bool isWhole = ListFiles(folder + id + "/Images") == QStringList{owner + ".jpg"};
      parts << (isWhole ? id + ':' + owner : entry.Name);
    }
    return parts.join(' ');
  }
  TProjectsMove Move(QList<TProjectsMoveConflictMsgResult> answers, const QString& target) {
    TProjectsMove move(Source, target);
    move.OnProgress = [] {};
    move.OnConflict = [answers](const QString&) mutable {
      if (answers.isEmpty()) throw std::logic_error("one question too many");
      return answers.takeFirst();
    };
    move.OnCopied = [this](const QStringList&) { SourceWhenStored = Content(Source); };
    return move;
  }

  const QTemporaryDir Folder;
  const QString Source = Folder.filePath("old/"), Target = Folder.filePath("new/");
  const QString Mine = "A:mine B:mine C:mine";
  QString SourceWhenStored;
};
}  // namespace

TEST_F(ProjectsMove, DeletesOnlyWhatItHasCopiedAndOnlyOnceTheFolderIsStored) {
  const struct {
    const char* Name;
    QList<TProjectsMoveConflictMsgResult> Answers;
    bool IsMoved;
    QString Source, Target;
  } cases[] = {
      {"replace all", {{.ForAll = true, .Replace = true}}, true, "", Mine},
      {"skip all", {{.ForAll = true}}, true, "B:mine C:mine", "A:mine B:theirs C:theirs"},
      {"skip one", {{}, {.Replace = true}}, true, "B:mine", "A:mine B:theirs C:mine"},
      {"cancel", {{.Replace = true}, {.Cancel = true}}, false, Mine, "B:mine C:theirs"},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.Name);
    Reset();
    SourceWhenStored.clear();
    TProjectsMove move = Move(each.Answers, Target);
    EXPECT_EQ(move.Run(), each.IsMoved);
    EXPECT_EQ(Content(Source), each.Source);
    EXPECT_EQ(Content(Target), each.Target);
    EXPECT_EQ(SourceWhenStored, each.IsMoved ? Mine : "");
    EXPECT_EQ(move.HasLeftProjects(), each.IsMoved && !each.Source.isEmpty());
  }
}

TEST_F(ProjectsMove, AStickMayBePulledOutOnceTheOriginalsAreGone) {
  TProjectsMove move = Move({{.ForAll = true, .Replace = true}}, Target);
  bool areOnStick = false;
  move.OnCopied = [&](const QStringList&) {
    areOnStick = IsOnStick(Target + "A") && IsOnStick(Target + "A.prj") && IsOnStick(Target + "B");
  };
  EXPECT_TRUE(move.Run() && areOnStick);
}

TEST_F(ProjectsMove, AFileWithoutItsFolderReplacesNoProject) {
  RemoveFolder(Source + "C");
  TProjectsMove move = Move({{.ForAll = true, .Replace = true}}, Target);
  EXPECT_TRUE(move.Run() && move.HasLeftProjects());
  EXPECT_EQ(Content(Source), "C.prj");
  EXPECT_EQ(Content(Target), "A:mine B:mine C:theirs");
}

TEST_F(ProjectsMove, WhatIsStillToComeComesToTheOldFolder) {
  const QByteArray photo = EncodeJpeg(PhotoLike(90, 60)), guest = Folder.filePath("1.JPG").toUtf8();
  const struct {
    QString Id;
    QByteArray Lists;
    QStringList Files;
  } cases[] = {{"book",
                R"(<images><image duplicate="C:\F\1.JPG" thumbnail="C:\F\1.JPG"/></images>)",
                {"book/book.dat", "book/Images/1.JPG", "book/Thumbnails/1.JPG", "book/Images/unlisted.JPG"}},
               {"prints", R"(<sections><section file="1"/></sections>)", {"prints/Images/1.JPG"}},
               {"guest",
                "<images><image duplicate=\"" + guest + "\" thumbnail=\"" + guest + "\"/></images>",
                {"guest/guest.dat", "../1.JPG"}}};
  for (const auto& [id, lists, files] : cases)
    for (const QString& late : files)
      for (const char* state : {"missing", "empty", "half there"}) {
        if (*state == 'h' && late.endsWith(".dat")) continue;
        if (*state != 'e' && late.contains("unlisted")) continue;
        SCOPED_TRACE((late + " is " + state).toStdString());
        Reset();
        WriteFileSafely(Source + id + ".prj", "<project>" + lists + "</project>");
        for (const QString& file : files) {
          CreateFolder(FolderOf(Source + file));
          WriteFileSafely(Source + file, photo);
        }
        WriteFileSafely(Source + late, *state == 'h' ? photo.chopped(photo.size() / 2) : QByteArray());
        if (*state == 'm') RemoveFile(Source + late);
        TProjectsMove move = Move({{.ForAll = true, .Replace = true}}, Target);
        EXPECT_TRUE(move.Run() && move.HasLeftProjects());
        EXPECT_EQ(move.LateIds(), QStringList(id));
        EXPECT_EQ(ListFolders(Source), QStringList(id));
        EXPECT_FALSE(FileExists(Target + id + ".prj"));

        WriteFileSafely(Source + late, photo);
        EXPECT_TRUE(Move({}, Target).Run());
        EXPECT_TRUE(ListEntries(Source).empty() && FileExists(Target + id + ".prj"));
      }
}

TEST_F(ProjectsMove, NothingIsExpectedOfWhatHasStayedHalfForAMonth) {
  const QByteArray photo = EncodeJpeg(PhotoLike(90, 60));
  const QString project = Source + "A.prj", full = Source + "A/Images/1.JPG";
  CreateFolder(Source + "A/Thumbnails");
  WriteFileSafely(Source + "A/A.dat", "pages");
  WriteFileSafely(Source + "A/Thumbnails/1.JPG", photo);
  WriteFileSafely(Source + "A/Images/.velmora-unfinished-1-abc", "");
  WriteFileSafely(project,
                  R"(<project><images><image duplicate="1.JPG" thumbnail="1.JPG"/></images></project>)");
  const auto isLateAfter = [&](int days) {
    return HasLateFiles(project, QDateTime::currentDateTime().addDays(days));
  };
  WriteFileSafely(full, photo.chopped(photo.size() / 4));
  EXPECT_TRUE(isLateAfter(29));
  EXPECT_FALSE(isLateAfter(31)) << "it is shown and printed as it is";
  WriteFileSafely(full, "");
  EXPECT_TRUE(isLateAfter(31));
  RemoveFile(full);
  EXPECT_TRUE(isLateAfter(31));
}

TEST_F(ProjectsMove, AProjectStaysWhoseCopyIsNotWhole) {
  // As if another computer had cleared it away: the copied link leads nowhere.
  WriteFileSafely(Source + "photo", "photo");
  QFile::link("../../photo", Source + "B/Images/link.jpg");
  TProjectsMove move = Move({{.ForAll = true, .Replace = true}}, Target);
  EXPECT_TRUE(move.Run() && move.HasLeftProjects());
  EXPECT_EQ(move.LateIds(), QStringList("B"));
  EXPECT_EQ(ListFiles(Source + "B/Images"), QStringList({"link.jpg", "mine.jpg"}));
  EXPECT_EQ(Content(Target), "A:mine C:mine");
}

TEST_F(ProjectsMove, AFailureLeavesEveryProjectWhole) {
  TProjectsMove unstored = Move({{.ForAll = true}}, Target);
  unstored.OnCopied = [](const QStringList&) { throw std::runtime_error("settings"); };
  EXPECT_THROW(unstored.Run(), std::runtime_error);
  EXPECT_EQ(Content(Target), "B:theirs C:theirs");

  WriteFileSafely(Source + "B/B.dat", QByteArray(5000, 'x'));
  {
    const TFullDisk disk(1000);
    EXPECT_THROW(Move({{.ForAll = true, .Replace = true}}, Target).Run(), EFileError);
  }
  EXPECT_EQ(Content(Target), "B:theirs C:theirs");
  EXPECT_THROW(Move({}, Folder.filePath("pulled/")).Run(), EFileError);
  EXPECT_EQ(Content(Source), Mine);
}

TEST_F(ProjectsMove, NeverMovesOntoItself) {
  QFile::link(Source, Folder.filePath("link"));
  for (const QString& same : {Folder.filePath("link"), Folder.filePath("new/../OLD")})
    EXPECT_TRUE(Move({}, same).Run());
  CreateFolder(Source + "A/inner");
  EXPECT_FALSE(TProjectsMove::IsAllowedTarget(Source, Source + "A/inner"));
  EXPECT_THROW(Move({}, Source + "A/inner").Run(), EFileError);
  EXPECT_EQ(Content(Source), Mine);

  WriteFileSafely(Source + "...prj", "names the parent");
  EXPECT_TRUE(Move({{.ForAll = true, .Replace = true}}, Target).Run());
  EXPECT_EQ(ListFiles(Source), QStringList{"...prj"});
  EXPECT_EQ(Content(Target), Mine);
}

TEST_F(ProjectsMove, TakesOnlyFoldersWithNothingButProjects) {
  CreateFolder(ProjectSwap::IncomingFolderOf(Target));
  EXPECT_TRUE(TProjectsMove::IsAllowedTarget(Source, Target));
  for (const char* pages : {"B/B.dat", "C/C.dat"}) WriteFileSafely(Target + pages, "");
  MoveFileTo(Target + "B.prj", Target + "B.damaged_prj");
  RemoveFile(Target + "C.prj");
  CreateFolder(Target + "ALB_261227002425/Images");
  EXPECT_TRUE(TProjectsMove::IsAllowedTarget(Source, Target)) << "an earlier move left them there";
  for (const char* file : {"Desktop.ini", "Thumbs.db", ".sync_0815.db"}) WriteFileSafely(Target + file, "");
  for (const char* folder : {"System Volume Information", "$RECYCLE.BIN", "lost+found", ".Trash-1000"})
    CreateFolder(Target + folder);
  EXPECT_TRUE(TProjectsMove::IsAllowedTarget(Source, Target)) << "the customer has made none of them";
  CreateFolder(Target + "Urlaub");
  EXPECT_FALSE(TProjectsMove::IsAllowedTarget(Source, Target));
  EXPECT_TRUE(TProjectsMove::IsAllowedTarget(Source, Target + "Urlaub"));
  WriteFileSafely(Target + "Urlaub/Brief.txt", "");
  EXPECT_FALSE(TProjectsMove::IsAllowedTarget(Source, Target + "Urlaub"));
  EXPECT_EQ(TProjectsMove::RequiredBytes(Source), 24 + 2);
}

TEST_F(ProjectsMove, ASwapThatAKillCutOffIsFinishedOrDropped) {
  const QString incoming = ProjectSwap::IncomingFolderOf(Target);
  for (int steps = 0; steps <= 3; ++steps) {
    Reset();
    Put(incoming, "B", "mine");
    if (steps == 0) RemoveFile(incoming + "B.prj");
    CreateFolder(Target + ".velmora-replaced");
    if (steps >= 2) MoveFolder(Target + "B", Target + ".velmora-replaced/B");
    if (steps >= 3) MoveFolder(incoming + "B", Target + "B");
    ProjectSwap::Finish(Target);
    EXPECT_EQ(Content(Target), steps == 0 ? "B:theirs C:theirs" : "B:mine C:theirs") << steps;
  }
}
