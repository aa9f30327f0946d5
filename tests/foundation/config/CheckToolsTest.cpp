/*
 * Runs TCheckTools and RestoreDamagedXmlFiles against a program folder full of tiny XML files. The
 * fixture writes a complete valid set before each test; the tests then spoil, age or remove files
 * and look at the folder, its Backup subfolder and the log. Tools loads three documents at the
 * moment it is called, so a file has to be spoilt before that call if the loaded document is to
 * show the fault. Control runs from checking through restoring from a copy to keeping the refused
 * file under a ".damaged" name.
 */
#include "foundation/config/CheckTools.h"
#include "platform/files/Folders.h"
#include "support/ProgramFolderFixture.h"

#include <QDateTime>

namespace {

// The least content that passes the checks in depth. Article ALB2 shows that <sections> may be
// absent from the master data, whereas an empty one is refused. These 5 files and the 15 plain
// ones make the 20 copies counted below.
const std::map<QString, QByteArray> Files = {
    {"Portal.xml",
     "<portal><components><c/></components><startscreen><e/></startscreen><design><d/></design>"
     "<deliveries><delivery id='Shop'/></deliveries></portal>"},
    {"Specifications.xml",
     "<s><products><product id='ALB'><delivery/><handling/><articles><article id='ALB1'>"
     "<prices/></article></articles></product><other/></products></s>"},
    {"Masterdata.xml",
     "<m><products><product id='ALB'><articles><article id='ALB1'><sections><s/></sections></article>"
     "<article id='ALB2'/></articles></product></products></m>"},
    {"Basket.xml", "<basket><Customer><country/></Customer></basket>"},
    {"Pickpoints.xml", "<pickpoints><pickpoint/></pickpoints>"}};
// For these a well-formed file with any such root is enough.
const QStringList PlainFiles = {"Defaults.xml",    "Resources.xml", "Versions.xml",   "Calender.xml",
                                "Connections.xml", "Countries.xml", "Feedback.xml",   "Predefined.xml",
                                "Decorposter.xml", "Messages.xml",  "Photowall.xml",  "Screenshots.xml",
                                "Settings.xml",    "Tooltips.xml",  "Translation.xml"};

// Sets a fixed hour on one day, so that which file is older does not depend on how fast the test
// runs. The file must be open for writing, or its time cannot be set.
void SetTime(const QString& name, int hour) {
  QFile file(ResourcesFolder() + name);
  ASSERT_TRUE(file.open(QIODevice::ReadWrite));
  ASSERT_TRUE(file.setFileTime(QDateTime({2024, 3, 1}, {hour, 0}), QFileDevice::FileModificationTime));
}

}  // namespace

class CheckTools : public TProgramFolderFixture {
 protected:
  CheckTools() {
    for (const auto& [name, content] : Files) WriteResource(name, content);
    for (const QString& name : PlainFiles) WriteResource(name, "<root/>");
  }
  static std::shared_ptr<TXmlDocument> Load(const QString& name) {
    return TXmlDocument::FromFile(ResourcesFolder() + name);
  }
  // The documents are read here, while the checks of the other files find them on disk.
  static TCheckTools Tools() {
    return TCheckTools({Load("Portal.xml"), Load("Specifications.xml"), Load("Masterdata.xml")});
  }
  static QStringList Copies() { return ListFiles(ResourcesFolder() + "Backup"); }
};

TEST_F(CheckTools, BacksUpWhatPasses) {
  TCheckTools tools = Tools();
  EXPECT_TRUE(tools.CheckXmlFiles());
  EXPECT_TRUE(tools.CanShopMode());
  tools.BackupXmlFiles();
  EXPECT_EQ(Copies().size(), 20);
  EXPECT_EQ(Log.Count("WARN"), 0);

  WriteResource("Settings.xml", "<newer/>");
  SetTime("Settings.xml", 12);
  // Equal times: the copy is not older, so it stays although the content differs. One hour more on
  // the original, and it is replaced.
  SetTime("Backup/Settings.xml", 12);
  tools.BackupXmlFiles();
  EXPECT_EQ(ReadResource("Backup/Settings.xml"), "<root/>") << "not older than the file";
  SetTime("Settings.xml", 13);
  tools.BackupXmlFiles();
  EXPECT_EQ(ReadResource("Backup/Settings.xml"), "<newer/>");
  // The sizes are 8 and 7 bytes; divided by 1024 and rounded to two places, both give 0.01.
  EXPECT_EQ(
      Log.Count("Settings.xml Backup-File replaced by Original. Original-Size:0.01 KB Backup-Size:0.01 KB"),
      1);
}

TEST_F(CheckTools, ABadFileNeverReplacesItsGoodCopy) {
  WriteResource("Backup/Feedback.xml", "<good/>");
  // Makes the copy older than the file, so its age would allow replacing it and just the broken
  // content speaks against that.
  SetTime("Backup/Feedback.xml", 1);
  WriteResource("Pickpoints.xml", "<pickpoints");
  // With no delivery to a shop left, the torn Pickpoints.xml does not switch off the shop mode.
  WriteResource("Portal.xml", QByteArray(Files.at("Portal.xml")).replace("Shop", "Home"));
  TCheckTools tools = Tools();
  EXPECT_TRUE(tools.CheckXmlFiles());
  EXPECT_TRUE(tools.CanShopMode()) << "nothing is collected at shops";
  // Broken after the check has passed, so BackupXmlFiles must look at the content again itself.
  WriteResource("Feedback.xml", "<feedb");
  tools.BackupXmlFiles();
  EXPECT_EQ(ReadResource("Backup/Feedback.xml"), "<good/>");
  EXPECT_FALSE(Copies().contains("Pickpoints.xml"));
}

TEST_F(CheckTools, RestoresAndLoadsAgainWhatFails) {
  for (const char* name : {"Portal.xml", "Basket.xml", "Tooltips.xml"})
    CopyFileTo(ResourcesFolder() + name, ResourcesFolder() + "Backup/" + name);
  // Three ways to fail: well-formed but incomplete, torn, and gone altogether.
  WriteResource("Portal.xml", "<portal><design/></portal>");
  WriteResource("Tooltips.xml", "<tips");
  QFile::remove(ResourcesFolder() + "Basket.xml");
  // Loaded after the damage, so the shared document starts out incomplete. The check has to refill
  // this very object, as its holders would otherwise go on with the old content.
  const auto portal = Load("Portal.xml");
  TCheckTools tools({portal, Load("Specifications.xml"), Load("Masterdata.xml")});
  EXPECT_TRUE(tools.CheckXmlFiles());
  EXPECT_TRUE(portal->Root().Child("startscreen")) << "the program's own document";
  EXPECT_TRUE(FileExists(ResourcesFolder() + "Basket.xml"));
  EXPECT_EQ(Log.Count("CheckTools.CheckXmlPortal: Node <design> 0 ChildNodes exist."), 1);
}

TEST_F(CheckTools, SaysWhatIsMissing) {
  // Each case takes one piece out of a valid file. CanRun is the answer expected from
  // CheckXmlFiles: faults in Pickpoints.xml and Feedback.xml are reported, but do not stop the
  // program.
  const struct {
    const char *File, *From, *To, *Warning;
    bool CanRun;
  } cases[] = {
      {"Portal.xml", "<c/>", "", "CheckXmlPortal: Node <components> 0 ChildNodes exist.", false},
      {"Specifications.xml", "<handling/>", "", "CheckXmlSpecifications: Node <handling> does not exist.",
       false},
      {"Specifications.xml", "<delivery/>", "",
       "CheckXmlSpecifications: Node <product id=\"ALB\"><delivery> does not exist.", false},
      {"Specifications.xml", "<prices/>", "",
       "CheckXmlSpecifications: Node <article id=\"ALB1\"><price> does not exist.", false},
      {"Masterdata.xml", "<s/>", "",
       "CheckXmlMasterdata: Node <article id=\"ALB1\"><sections> 0 ChildNodes exist.", false},
      {"Masterdata.xml", " id='ALB2'", "",
       "CheckXmlMasterdata: Attribute \"id\" does not exist in Node <article>.", false},
      {"Basket.xml", "<country/>", "", "CheckXmlBasket: Node <customer><country> does not exist.", false},
      {"Pickpoints.xml", "<pickpoint/>", "", "CheckXmlPickpoints: Node <pickpoints> 0 ChildNodes exist.",
       true},
      {"Versions.xml", "/>", "", "CheckXmlDefaults: Versions.xml is not valid.", false},
      {"Feedback.xml", "/>", "", "CheckXmlDefaults: Feedback.xml is not valid.", true},
  };
  for (const auto& [file, from, to, warning, canRun] : cases) {
    const QByteArray old = ReadResource(file).toUtf8();
    // The copy is changed, since replace works in place and the old content is needed to mend the
    // file for the next case.
    WriteResource(file, QByteArray(old).replace(from, to));
    Log.Clear();
    TCheckTools tools = Tools();
    EXPECT_EQ(tools.CheckXmlFiles(), canRun) << warning;
    // The portal delivers to "Shop", so the shop mode needs the pickpoints.
    EXPECT_EQ(tools.CanShopMode(), QString(file) != "Pickpoints.xml");
    // No backup exists here, and the warning is counted twice; where a copy could be restored, it
    // stands once.
    EXPECT_EQ(Log.Count(QString("WARN CheckTools.") + warning), 2) << Log.Lines().join('\n').toStdString();
    WriteResource(file, old);
  }
}

TEST_F(CheckTools, BringsBackDamagedFilesBeforeAnythingReadsThem) {
  Tools().BackupXmlFiles();
  WriteResource("Backup/Settings.xml", "<copy/>");
  WriteResource("Backup/Portal.xml", "<torn");
  // Well-formed XML, but not settings, so being parsable is not enough to be kept.
  WriteResource("Settings.xml", "<html><body>Please log in</body></html>");
  WriteResource("Portal.xml", "");
  WriteResource("UserSettings.xml", "<sett");
  WriteResource("Backup/UserSettings.xml", "<mine/>");
  RestoreDamagedXmlFiles();
  EXPECT_EQ(ReadResource("Settings.xml"), "<copy/>");
  EXPECT_EQ(ReadResource("Portal.xml"), "") << "its copy is no better";
  EXPECT_EQ(Log.Count("..\\Backup\\Portal.xml is not valid."), 1);
  EXPECT_EQ(ReadResource("UserSettings.xml"), "<mine/>");

  // Now neither file nor copy can be read. Unlike Portal.xml above, the user's settings are then
  // moved away, so that nothing is left under their name.
  WriteResource("UserSettings.xml", "<sett");
  WriteResource("Backup/UserSettings.xml", "<torn");
  RestoreDamagedXmlFiles();
  EXPECT_FALSE(FileExists(ResourcesFolder() + "UserSettings.xml"));
  EXPECT_EQ(ReadResource("UserSettings.xml.damaged"), "<sett");
}

TEST_F(CheckTools, BringsBackWhatCannotBeReadAndGoesOnBesideIt) {
  Tools().BackupXmlFiles();
  WriteResource("Backup/Settings.xml", "<copy/>");
  const QString file = ResourcesFolder() + "Settings.xml";
  // As on a worn-out disk, each attempt to read it ends in an input/output error.
  for (int start = 0; start < 2; ++start) {
    // The link leads to the process's own memory, where reading at address 0 fails with an
    // input/output error. The file has to go first, because link does not replace one.
    ASSERT_TRUE(RemoveFile(file) && QFile::link("/proc/self/mem", file));
    RestoreDamagedXmlFiles();
    EXPECT_EQ(ReadResource("Settings.xml"), "<copy/>");
  }
  WriteResource("Settings.xml", "<torn");
  RestoreDamagedXmlFiles();
  EXPECT_EQ(ReadResource("Settings.xml"), "<copy/>");
  // The two unreadable files before it have used up ".damaged" and ".damaged2".
  EXPECT_EQ(ReadResource("Settings.xml.damaged3"), "<torn");
}

TEST_F(CheckTools, KeepsWhatWasRefusedAndSaysWhy) {
  TCheckTools tools = Tools();
  ASSERT_TRUE(tools.CheckXmlFiles());
  tools.BackupXmlFiles();
  const QByteArray good = Files.at("Portal.xml"), typo = "<portal>\n<components>\n</component>\n</portal>";
  WriteResource("Portal.xml", typo);
  RestoreDamagedXmlFiles();
  EXPECT_EQ(ReadResource("Portal.xml"), good);
  EXPECT_EQ(ReadResource("Portal.xml.damaged"), typo);
  EXPECT_EQ(Log.Count("Portal.xml cannot be used: Start-end tags mismatch (line 3)"), 1)
      << Log.Lines().join('\n').toStdString();
  EXPECT_EQ(Log.Count("WARN CheckTools.SetAside: Portal.xml was refused. It is kept as Portal.xml.damaged"),
            1);

  // Well-formed, but the check in depth refuses it. The first one may not have been looked at yet.
  const QByteArray incomplete = "<portal><design/></portal>";
  for (int start = 0; start < 2; ++start) {
    WriteResource("Portal.xml", incomplete);
    // Passes both times, because the copy made above is put back in place of the incomplete file.
    EXPECT_TRUE(Tools().CheckXmlFiles());
  }
  EXPECT_EQ(ReadResource("Portal.xml"), good);
  // An earlier refused file is not overwritten; another content gets the next number.
  EXPECT_EQ(ReadResource("Portal.xml.damaged"), typo);
  EXPECT_EQ(ReadResource("Portal.xml.damaged2"), incomplete);
  EXPECT_FALSE(FileExists(ResourcesFolder() + "Portal.xml.damaged3")) << "the same content once more";
}
