#pragma once

#include "catalogue/readers/ProductConfiguration.h"
#include "catalogue/readers/ProductReaderFactory.h"
#include "document/model/dtpDocument.h"
#include "document/tools/PageDocument.h"
#include "operations/pages/ProjectCreation.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/images/Jpeg.h"
#include "products/lookups/ArticleLookups.h"
#include "projects/files/DatFileReaderFactory.h"
#include "projects/files/ProjectPaths.h"
#include "projects/readers/ProjectBroker.h"
#include "projects/readers/ProjectConverters.h"
#include "projects/readers/ProjectsConfiguration.h"
#include "shell/state/AppConfiguration.h"
#include "shell/state/FoundationSteps.h"
#include "shell/state/NullUiServices.h"
#include "shell/state/Variables.h"
#include "support/Pictures.h"
#include "support/ProgramParts.h"
#include "support/RecordingLogger.h"

#include <unistd.h>

#include <QTemporaryDir>

/// The sample shop in a program folder of its own, with catalogue, services and a projects folder: real
/// projects are made in it as a click on a tile makes them. Messages are kept instead of shown.
/// For tests of rooms that stand on operations/pages.
///
/// The files in the subfolders of "Resources" are second names of those in portal/. Deleting one or replacing
/// it with WriteFileSafely is harmless; never write into one.
class TSampleProgram {
 public:
  TSampleProgram() {
    LinkPortal("portal", Folder.filePath("Resources"));
    SetProgramFolder(Folder.path());
    CreateFolder(ProjectsFolder);
    TSettings& settings = Parts.Settings();
    settings.SetProjectsPath(ProjectsFolder);
    settings.SetCurrencyId("EUR");
    settings.SetCurrencySymbol("€");
    MainApp.SetUIServices(Messages);
    RegisterDocumentClasses();
    FoundationSteps::Services(Slots);
    Slots.Store<IPageDocumentFactory>(std::make_shared<TPageDocumentFactory>());
    TProductConfiguration().Init();
    Slots.Store<IProjectsReaderRegistry>(std::make_shared<TBaseProjectReaderFactory>());
    Slots.Store<IProjectConverterRegistry>(std::make_shared<TProjectConverterFactory>(settings));
    Slots.Store<IDatFileReaderFactory>(std::make_shared<TDatFileReaderFactory>());
    TProjectsConfiguration().Init();
    FoundationSteps::PageTypeLayerPositions(Slots);
    TBrokerContext::GetRegistry().RegisterBroker(TEntityClass::Of<TBaseProject>(),
                                                 std::make_shared<TProjectBroker>());
    Variables::SetSettings();
    const TProductReaderFactory readers("de", "EUR");
    MainApp.GetContainer()->SetMasterdata(readers.CreateMasterdataReader("portal/Masterdata.xml")->Read());
    MainApp.GetContainer()->SetSpecification(
        readers.CreateSpecificationReader("portal/Specifications.xml")->Read());
  }
  ~TSampleProgram() {
    Variables::Select = {};
    Variables::ClearProject();
    Variables::FreeGlobalXmls();
    SetProgramFolder(FOldFolder);
  }

  /// Chooses the article, and makes the folders of a project that has no file yet.
  static void BeginProject(const QString& articleId) {
    Variables::Select = {};
    Variables::Select.Product = articleId.left(3);
    Variables::Select.Article = articleId;
    Variables::Select.Template = PortalTools::GetArticleTemplate(articleId.left(3), articleId);
    if (!CreativeEditorTools::ProjectPathCreate()) throw std::runtime_error("no project folder");
  }

  /// Gives the project's file; it is Variables::Project afterwards. So many photos lie in its pool.
  /// NewProject("ALB000020", 3, "pages;", "40;")
  static QString NewProject(const QString& articleId, int photoCount = 0, const QString& additiveIds = {},
                            const QString& additiveValues = {}) {
    BeginProject(articleId);
    CreativeEditorTools::ProjectCreate(NewPhotos(photoCount), {}, false, additiveIds, additiveValues);
    return Variables::Project.FileName;
  }

  /// Photos in both folders of the open project: "IMG1.JPG" and so on, every third one upright.
  static std::vector<TNewProjectImage> NewPhotos(int count) {
    const QString folder = Variables::Project.GetPatch() + Variables::Project.GetName();
    std::vector<TNewProjectImage> photos;
    for (int i = 1; i <= count; ++i) {
      static const QByteArray across = EncodeJpeg(PhotoLike(900, 600)),
                              upright = EncodeJpeg(PhotoLike(600, 900));
      const bool isUpright = i % 3 == 0;
      const QString name = QString("IMG%1.JPG").arg(i);
      photos.push_back({QString("/Urlaub/Foto %1.jpg").arg(i), folder + "/Images/" + name,
                        folder + "/Thumbnails/" + name, isUpright ? 600 : 900, isUpright ? 900 : 600});
      for (const QString& file : {photos.back().Duplicate, photos.back().Thumbnail})
        if (QFile copy(file); copy.open(QIODevice::WriteOnly)) copy.write(isUpright ? upright : across);
    }
    return photos;
  }

  /// All that the page editor can open.
  static QStringList DesignedArticles() {
    QStringList ids;
    for (const TXmlNode product : Variables::xmlMasterdata->Root().Child("products"))
      for (const TXmlNode article : product.Child("articles"))
        if (product.AttributeIs("module", "BOOK") && article.Child("sections"))
          ids << article.AttributeOr("id");
    return ids;
  }

  /// After a test has changed Variables::xmlMasterdata: the typed catalogue follows.
  static void TakeOverCatalogue() {
    const QString file = ResourcesFolder() + "Masterdata.xml";
    Variables::xmlMasterdata->SaveToFile(file);
    MainApp.GetContainer()->SetMasterdata(
        TProductReaderFactory("de", "EUR").CreateMasterdataReader(file)->Read());
  }

  static std::unique_ptr<TdtpDocument> OpenDocument(const QString& projectFile) {
    auto document = std::make_unique<TdtpDocument>();
    document->LoadFromFile(ProjectPaths::DatFileOf(projectFile));
    return document;
  }

  struct TMessages : TNullUiServices {
    void ShowInfoMessage(const QString& message) override { Shown << message; }
    void ShowWarningMessage(const QString& message) override { Shown << message; }
    void ShowWarningMessage(const QString& message, const QString&) override { Shown << message; }
    QStringList Shown;
  };

  const QTemporaryDir Folder;
  const QString ProjectsFolder = Folder.path() + "/Projects/";
  TRecordingLog Log;
  TProgramParts Parts;
  TServiceSlots Slots;
  const std::shared_ptr<TMessages> Messages = std::make_shared<TMessages>();

 private:
  static void LinkPortal(const QString& source, const QString& target) {
    QDir().mkpath(target);
    for (const QFileInfo& entry :
         QDir(source).entryInfoList(QDir::AllEntries | QDir::NoDotAndDotDot, QDir::Unsorted))
      if (entry.isDir())
        LinkPortal(entry.filePath(), target + '/' + entry.fileName());
      else if (const QString name = target + '/' + entry.fileName();
               source == "portal" || link(qPrintable(entry.filePath()), qPrintable(name)) != 0)
        QFile::copy(entry.filePath(), name);
  }

  const QString FOldFolder = ProgramFolder();
};

class TNewProjectFixture : public testing::Test, public TSampleProgram {};
