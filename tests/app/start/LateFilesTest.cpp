#include "foundation/core/Context.h"
#include "home/settings/MoveProjectsThread.h"
#include "home/window/FirstShowing.h"
#include "home/window/SavedProjectOpening.h"
#include "operations/shapes/ShapeQueries.h"
#include "operations/upgrade/ProjectConverterV3Cal.h"
#include "operations/upgrade/ProjectForUse.h"
#include "products/lookups/MessagePages.h"
#include "projects/files/DtpProjectRepairer.h"
#include "support/BasketWindow.h"
#include "support/OldProjects.h"

#include <gtest/gtest.h>

#include <QRegularExpression>

namespace {

/// A book, a calendar and a book of an earlier version lie in the basket, and in a folder whose files may be
/// late: a synchronised one, or one on a stick.
class LateFiles : public testing::Test, protected TBasketWindow {
 protected:
  LateFiles() {
    ReadAnew();
    PortalTools::DisableMessage("spineadjustmentconvert");
    const QString calendar = OldProjects::Designed("CAL000001");
    for (const QString& file : {OldProjects::Designed("ALB000020", 24), calendar})
      EXPECT_TRUE(ConvertProjectForUse(file));
    OldProjects::ChangeFile(calendar, [](TXmlNode root) {
      root.Child("design").SetAttribute("name", "Meer");
      for (const char* name : {"startyear", "startmonth"}) root.Child("calendar").SetAttribute(name, "1");
    });
    OldProjects::Book();
    for (const QString& name : ListFiles(Projects, "*.prj")) {
      BackupProject(Projects, ProjectPaths::IdOf(name));
      OldProjects::ChangePages(Projects + name, [](TdtpDocument& document) {
        document.GetLoadedPages(1)->SetDocWidth(400);  // which the backup does not have
      });
      Basket().AddProjectFile(Projects + name, 1);
    }
    CopyFolder(Projects, Whole);
  }
  ~LateFiles() override { Quit(); }

  /// Whatever has changed is saved by now.
  void Quit() {
    CloseProgram();
    MainApp.SetContainer(nullptr);
  }
  void ReadAnew() {
    Restart();
    const auto converters = std::make_shared<TProjectConverterFactory>(Settings());
    RegisterCalendarConverter(*converters);
    TContext<IProjectConverterRegistry>::SetInstance(converters);
    for (const char* module : {"BACKUPINFO", "CREATIVEEDITOR"}) AddModule(module, [](const TActionParam&) {});
  }
  static void Start() {
    QWidget window;
    PrepareFirstUse(window);
  }
  void OpenProjects() {
    QWidget window;
    const auto tell = [](const QString& name, const TActionParam& param) {
      MainApp.GetController()->ExecuteOnTop(name, param);
    };
    for (const QString& name : ListFiles(Projects, "*.prj"))
      if (RepairProjectBeforeUse(Projects + name, tell) == praContinue)
        OpenSavedProject(window, Projects + name);
  }
  void MoveProjects() {
    CreateFolder(NewFolder);
    const auto move = std::make_shared<TMoveProjectsThread>(NewFolder, Projects, [] {});
    move->Start();
    move->WaitFor();
    EXPECT_TRUE(move->GetSuccess());
  }

  /// Leaves so much of each file; none of them at all when `percent` is negative.
  QStringList MakeLate(const QString& pattern, int percent) const {
    const QRegularExpression wanted(pattern, QRegularExpression::CaseInsensitiveOption);
    QStringList late;
    for (const QString& file : ListFilesDeep(Whole).filter(wanted)) {
      late << file.mid(Whole.size());
      const QByteArray content = ReadFile(file);
      RemoveFile(Projects + late.last());
      if (percent >= 0)
        WriteFileSafely(Projects + late.last(), content.first(content.size() * percent / 100));
    }
    return late;
  }

  /// What the customer has: his basket, and of each project the photos and what its pages show of them.
  std::string Found() const {
    QStringList found = Basket().GetProjectReferenceKeys();
    for (const QString& name : ListFiles(Projects, "*.prj")) {
      const auto project = TXmlDocument::FromFile(Projects + name);
      found << name + project->Root().AttributeOr("repairstate");
      for (const TXmlNode image : project->Root().Child("images"))
        for (const char* copy : {"duplicate", "thumbnail"})
          found << Format("%s %d", {image.AttributeOr(copy), FileSize(image.AttributeOr(copy))});
      const auto document = TSampleProgram::OpenDocument(Projects + name);
      for (int index = 0; index < document->GetPageCount(); ++index) {
        found << QString::number(document->GetLoadedPages(index)->DocWidth());
        CreativeEditorTools::ForEachPhotoBox(*document->GetLoadedPages(index), [&](TdtpCropBitmap& box) {
          if (box.GetName().startsWith("PAGE"))
            found << Format("%s %d %s", {box.Image().GetFileName(), box.CropRect().Width(),
                                         QString(box.IsPictureMissing() ? "missing" : "")});
        });
      }
    }
    return found.join('\n').toStdString();
  }

  const QString Projects = ProgramFolder() + "Projects/", Whole = ProgramFolder() + "Whole/",
                NewFolder = ProgramFolder() + "New/";
};

}  // namespace

TEST_F(LateFiles, AreFoundOnceTheyHaveCome) {
  const struct {
    const char *Name, *Files;
    int Percent;
  } states[] = {{"no pages", "[.]dat$|/Backup/", -1},    {"empty pages", "[.]dat$|/Backup/", 0},
                {"empty project files", "prj$", 0},      {"no photos", "/Images/", -1},
                {"empty photos", "/Images/", 0},         {"half photos", "/Images/", 50},
                {"no small photos", "/Thumbnails/", -1}, {"empty small photos", "/Thumbnails/", 0}};
  const std::pair<const char*, std::function<void()>> visits[] = {{"start", Start},
                                                                  {"opening", [this] { OpenProjects(); }},
                                                                  {"basket", [this] { OpenBasket(); }},
                                                                  {"move", [this] { MoveProjects(); }}};
  const QString basketFile = ResourcesFolder() + "Basket.xml",
                settingsFile = ResourcesFolder() + "UserSettings.xml";
  const QByteArray basket = ReadFile(basketFile), settings = ReadFile(settingsFile);
  Start();
  const std::string expected = Found();
  for (const auto& state : states)
    for (const auto& [visit, run] : visits) {
      SCOPED_TRACE(std::string(state.Name) + ", " + visit);
      Quit();
      for (const QString& folder : {Projects, NewFolder}) RemoveFolder(folder);
      CopyFolder(Whole, Projects);
      WriteFileSafely(basketFile, basket);
      const QStringList late = MakeLate(state.Files, state.Percent);
      ReadAnew();
      run();
      Quit();
      WriteFileSafely(settingsFile, settings);  // back to the old folder
      for (const QString& file : late) CopyFileTo(Whole + file, Projects + file);
      ReadAnew();
      Start();
      EXPECT_EQ(Found(), expected);
    }
}
