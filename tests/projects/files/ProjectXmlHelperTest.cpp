#include "projects/files/ProjectAvailabilityChecker.h"
#include "projects/files/ProjectXmlHelper.h"
#include "shell/state/NullUiServices.h"
#include "support/FullDisk.h"
#include "support/ProjectFixture.h"

#include <QStringConverter>

namespace {

class ProjectFileValues : public TProjectFixture {
 protected:
  const std::shared_ptr<TProjectChecker> Checker =
      std::make_shared<TProjectChecker>(std::make_shared<TMasterdataTools>(Masterdata()));
  TProjectXmlHelper Helper{Checker};
};

/// Keeps what customers are told.
struct TMessages : TNullUiServices {
  void ShowInfoMessage(const QString& message) override { Texts << message; }
  QStringList Texts;
};

}  // namespace

TEST_F(ProjectFileValues, AreRead) {
  const QString book = AddSample("Photobook");
  EXPECT_EQ(Helper.GetDescription(book), "Südtirol & zurück");
  EXPECT_EQ(Helper.GetProductId(book), prgPhotobook);
  EXPECT_EQ(Helper.GetArticleId(book), "ALB000001");
  EXPECT_EQ(Helper.GetDesignName(book), "");
  EXPECT_EQ(Helper.GetDesignName(AddSample("Calendar")), "Wiese");
  const auto additives = Helper.GetAdditives(book);
  EXPECT_EQ(additives.Keys(), QList<QString>({"PAGES", "SURFACE", "COVER"}));
  EXPECT_EQ(additives.Get("PAGES"), "24");
  EXPECT_EQ(Helper.GetAdditives(AddSample("Photowall")).Count(), 0);
  EXPECT_EQ(Helper.GetRepairState(book), prsOk);

  EXPECT_THROW(Helper.GetAdditives(AddProject("Twice",
                                              "<project><additives><additive id=\"pages\" value=\"1\"/>"
                                              "<additive id=\"PAGES\" value=\"2\"/></additives></project>")),
               EReadException);
}

TEST_F(ProjectFileValues, OfDamagedFilesHaveDefaultsOrRaise) {
  const QString damaged = AddProject("Damaged", "<project repairstate=\"backupimported\"");
  EXPECT_EQ(Helper.GetDescription(damaged), "");
  EXPECT_EQ(Helper.GetRepairState(damaged), prsOk);
  EXPECT_THROW(Helper.GetArticleId(damaged), EReadException);
  EXPECT_THROW(Helper.UpdateOrderDate(damaged, 45000), EWriteException);
  EXPECT_EQ(ReadFile(damaged), "<project repairstate=\"backupimported\"");
  EXPECT_THROW(Helper.GetDescription(ProjectsFolder + "None.prj"), EFileNotExists);

  const QString stray = AddProject("Stray",
                                   "<project description=\"A\x01\x7f"
                                   "B\"/>");
  EXPECT_EQ(Helper.GetDescription(stray), "AB");
  EXPECT_EQ(ReadFile(stray), "<project description=\"AB\"/>");

  const QString text = "<project description=\"Südtirol\"/>";
  const QString wide = AddProject("Wide", QStringEncoder(QStringEncoder::Utf16LE).encode(text));
  EXPECT_EQ(Helper.GetDescription(wide), "Südtirol");
  EXPECT_EQ(ReadFile(wide).size(), text.size() * 2);
}

TEST_F(ProjectFileValues, AreChangedInPlace) {
  const QString book = AddSample("Photobook");
  Helper.UpdateOrderDate(book, *TextToDateTime(u"07.04.2025"));
  Helper.UpdatePagesCount(book, 26);
  Helper.UpdateCrosssellingQuantity(book, 3, 12);
  Helper.DeleteCrosssellingFromProjectFile(book, 7);
  QByteArray expected = ReadFile("tests/projects/samples/Photobook.prj");
  expected.replace("20.03.2024", "07.04.2025")
      .replace("id=\"PAGES\" value=\"24\"", "id=\"PAGES\" value=\"26\"");
  expected.replace(
      "    <crossselling id=\"7\" product=\"CAL\" article=\"CAL000001\" quantity=\"2\" "
      "title=\"Wandkalender\"/>\n",
      "");
  expected.replace("article=\"PHO000001\" quantity=\"1\"", "article=\"PHO000001\" quantity=\"12\"");
  EXPECT_EQ(QString(ReadFile(book)).remove(' '), QString(expected).remove(' '));

  const QByteArray before = ReadFile(book);
  Helper.DeleteCrosssellingFromProjectFile(book, 7);
  EXPECT_EQ(Log.Count("no crossselling with specified id found"), 1);
  EXPECT_EQ(ReadFile(book), before);
  Helper.DeleteAllCrosssellingsFromProjectFile(book);
  EXPECT_FALSE(ReadFile(book).contains("<crossselling "));
  EXPECT_THROW(Helper.UpdateCrosssellingQuantity(book, 3, 1), EWriteException);
  EXPECT_THROW(Helper.UpdatePagesCount(AddSample("Calendar"), 1), EWriteException);
}

TEST_F(ProjectFileValues, KeepTheRepairStateUntilItIsTold) {
  const QString book = AddSample("Photobook");
  Helper.SetRepairState(book, prsBackupImported);
  EXPECT_EQ(Helper.GetRepairState(book), prsBackupImported);
  Helper.SetRepairState(book, prsOk);
  EXPECT_EQ(Helper.GetRepairState(book), prsOk);
  EXPECT_TRUE(ReadFile(book).contains("repairstate=\"\""));

  // An article that is no longer sold must not keep anything from being saved.
  const QString old = AddSample("PhotobookV1");
  Helper.SetRepairState(old, prsAllBackupsDamaged);
  EXPECT_EQ(Helper.GetRepairState(old), prsAllBackupsDamaged);
}

TEST_F(ProjectFileValues, ListEachImageOnce) {
  const QString book = AddSample("Photobook");
  TProjectImage listed, added;
  listed.SetDuplicateFilename(R"(c:\fotoprojekte\photobook\images\img0001.jpg)");
  listed.SetWidth(10);
  added.SetDuplicateFilename(R"(C:\Fotoprojekte\Photobook\Images\IMG0003.JPG)");
  listed.SetThumbnailFilename("T");
  added.SetThumbnailFilename("T");
  Helper.AddImages(book, {&listed, &added});
  const auto project = Load<TNonPrintProject>(book);
  EXPECT_EQ(project->GetImageCount(), 3);
  EXPECT_EQ(project->GetImages(0).GetWidth(), 10);
  Helper.DeleteImages(book, {&listed, &added, &added});
  EXPECT_EQ(Load<TNonPrintProject>(book)->GetImageCount(), 1);
}

TEST_F(ProjectFileValues, AreComparedWithTheCatalogue) {
  const QByteArray sample = ReadFile("tests/projects/samples/Photobook.prj");
  const auto warnings = [&](const QByteArray& text, const QByteArray& replacement) {
    Log.Clear();
    Checker->CheckProjectAdditives(*TXmlDocument::FromBytes(QByteArray(sample).replace(text, replacement)),
                                   "Test");
    return Log.Lines().filter("WARN Test");
  };
  EXPECT_EQ(warnings("", ""), QStringList());
  EXPECT_EQ(warnings("id=\"PAGES\"", "id=\"pages\""), QStringList());
  EXPECT_EQ(warnings("<additive id=\"COVER\" value=\"BLUE\"/>", ""),
            QStringList({"WARN Test: Save prj-File. Additives in prj-file: \"PAGES=24\" \"SURFACE=MAT\" "
                         "Expected additives from Masterdata: \"PAGES\" \"SURFACE\" \"COVER\" "}));
  EXPECT_EQ(warnings("id=\"COVER\"", "id=\"COLOR\"").size(), 1);
  EXPECT_EQ(warnings("additives>", "additions>"), QStringList());
  EXPECT_THROW(warnings("ALB000001", "ALB999999"), EMasterdataToolsException);
}

TEST_F(ProjectFileValues, NameNothingThatIsNoLongerSold) {
  const auto messages = std::make_shared<TMessages>();
  TProjectAvailabilityChecker checker(messages);
  const QString card = AddSample("Card");
  {
    const TFullDisk full(10);
    EXPECT_TRUE(checker.CheckAndHandleAvailability(card)) << "one card must not keep the basket from loading";
  }
  EXPECT_EQ(messages->Texts, QStringList()) << "nothing was changed yet";
  EXPECT_TRUE(checker.CheckAndHandleAvailability(card));
  EXPECT_TRUE(checker.CheckAndHandleAvailability(card));
  EXPECT_EQ(Helper.GetAdditives(card).Get("SURFACE"), "MAT");
  ASSERT_EQ(messages->Texts.size(), 1);
  EXPECT_TRUE(messages->Texts[0].contains("\r\"Einladung\"\r"));

  const QByteArray sample = ReadFile("tests/projects/samples/Card.prj");
  for (const auto& [text, replacement] : {std::pair("CRD000005", "CRD000001"), {"DIM", "dim"}}) {
    const QByteArray content = QByteArray(sample).replace(text, replacement);
    const QString other = AddProject("Other", content);
    EXPECT_TRUE(checker.CheckAndHandleAvailability(other));
    EXPECT_EQ(ReadFile(other), content);
  }
  EXPECT_TRUE(checker.CheckAndHandleAvailability(AddSample("Calendar")));
  EXPECT_THROW(checker.CheckAndHandleAvailability(AddProject("Damaged", "<project")), EReadException);
  EXPECT_EQ(messages->Texts.size(), 1);
}
