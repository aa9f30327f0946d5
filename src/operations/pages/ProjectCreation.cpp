/*
 * Takes a new project from a free name to its files on disk, and clears away folders of projects
 * that got no further than their photos. ProjectPathCreate sets name and folder in
 * Variables::Project; ProjectCreate and ProjectPathDelete work with the name that stands there.
 * ProjectCreate has the project's XML made in memory, lets TNewDocumentBuilder turn its sections
 * into pages, and saves first the document and then the project's file. DeleteAbandonedFolders
 * relies on that order when it takes a missing ".prj" as a sign.
 */
#include "operations/pages/ProjectCreation.h"

#include "document/model/dtpDocument.h"
#include "foundation/core/Exceptions.h"
#include "operations/pages/DragDropHints.h"
#include "operations/pages/NewProjectFile.h"
#include "operations/pages/Pages.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/SpineTitle.h"
#include "operations/templates/Furniture.h"
#include "operations/templates/Templates.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Format.h"
#include "products/lookups/BookGeometry.h"
#include "products/lookups/CatalogueDocuments.h"
#include "projects/files/LateFiles.h"
#include "projects/files/ProjectPaths.h"
#include "shell/services/ProjectsFolder.h"
#include "shell/state/Variables.h"

#include <algorithm>
#include <cerrno>

namespace CreativeEditorTools {

namespace {

/// Builds the page document of a new project from the sections of its file.
class TNewDocumentBuilder {
 public:
  // Keeps a reference to the project, which has to outlive the builder. The template's type stays
  // empty when its file is missing, and Fill then passes it over.
  TNewDocumentBuilder(const TXmlDocument& project, const std::vector<TNewProjectImage>& images,
                      const QString& templateFile, bool assistant)
      : FProject(project),
        FArticle(CatalogueArticleOf(project)),
        FTemplateFile(templateFile),
        FTemplateType(FileExists(templateFile) ? TTemplateFile(templateFile).Root().AttributeOr("type") : ""),
        FIsAssistant(assistant) {
    for (const TNewProjectImage& image : images) FPhotos.Images.push_back({image.Thumbnail});
    SetUpDocument();
  }

  // The result is a member and gone with the builder; ProjectCreate saves it within the same
  // expression, while the temporary builder still lives.
  TdtpDocument& Build() {
    for (const TXmlNode section : FProject.Root().Child("sections")) {
      // All of a section's pages are there before one is filled, or each would take itself for the last.
      const int first = FDocument.GetPageCount(), count = PageCountOfSection(section);
      for (int i = 0; i < count; ++i) AddPage(section);
      for (int i = 0; i < count; ++i) {
        TdtpPage& page = *FDocument.GetPages(first + i);
        // With 1 page there before and 26 in the section, first + count is 27, the number of pages
        // up to the end of this section.
        AddAccessories(FProject, Variables::Project.FileName, page, first + count);
        Fill(page, section, i == 0 || i == count - 1);
      }
    }
    AddDragDropHint(FDocument);
    return FDocument;
  }

 private:
  void SetUpDocument() {
    FDocument.SetStoreThumbnails(false);
    FDocument.SetGuidesVisible(true);
    FDocument.SetGuidesToFront(true);
    FDocument.SetGuideColor({0x0000FF});
    FDocument.ClearDoc();
    FDocument.SetUndoEnabled(false);
    FDocument.SetFontEmbedding(true);
    if (const TXmlNode preview = FArticle.Child("preview")) {
      FDocument.SetThumbnailWidth(CatalogueDocuments::Integer(preview, "width"));
      FDocument.SetThumbnailHeight(CatalogueDocuments::Integer(preview, "height"));
    }
  }

  void AddPage(TXmlNode section) {
    using Variables::Select;
    // Whole-number division: 26 and 27 pages both give 14.
    const int documentPages = CatalogueDocuments::Integer(FProject.Root(), "pages") / 2 + 1;
    const TXmlNode item = GetPagesItem(Select.Product, Select.Article,
                                       PortalTools::GetCataloguePageCount(Select.Product, documentPages));
    // The page is fetched by the index returned, since ProjectAddPage decides where it goes.
    TdtpPage& page = *FDocument.GetPages(ProjectAddPage(FProject, FDocument, -1, section, item));
    const TPageType type = PageTypeOf(page);
    if (!IsCoverWithSpine(type)) return;
    // As wide as the editor makes it when pages are added.
    const TXmlNode offered = SectionOf(FArticle, type);
    // Two covers and the spine. With fixedsize the width is the section's own and the spine the
    // article's, otherwise the reverse: 210 mm offered and a spine of 12 in the section give 432.
    page.SetDocWidth(section.AttributeIs("fixedsize", "1")
                         ? 2 * MillimetresOf(section, "width") + MillimetresOf(offered, "spine")
                         : 2 * MillimetresOf(offered, "width") + MillimetresOf(section, "spine"));
  }

  // The first rule that fits wins: the chosen template on sections of its type, then an empty page
  // where the section names no template, then the assistant from the document's second page on
  // while NextImage finds something, and last the section's own template. Printbook pages made
  // without the assistant take the sheet template at both ends of their section.
  void Fill(TdtpPage& page, TXmlNode section, bool isOutermost) {
    if (!FTemplateType.isEmpty() && section.AttributeIs("type", FTemplateType))
      return AddScaleTemplate(FProject, page, FTemplateFile,
                              {.Content = &FPhotos, .FitToPage = FIsAssistant});
    if (section.AttributeOr("template").isEmpty()) return;
    if (FIsAssistant && page.GetPageIndex() != 0 && FPhotos.NextImage()) return AddAssistent(page, FPhotos);
    const TPageType type = PageTypeOf(page);
    const bool takesPhotos = FIsAssistant || type == ptCollage || type == ptCanvas;
    const bool isSheet = !FIsAssistant && type == ptPrintbookPage && isOutermost;
    AddScaleTemplate(FProject, page, TemplateFileOf(section, isSheet ? "sheettemplate" : "template"),
                     {.Content = takesPhotos ? &FPhotos : nullptr});
  }

  const TXmlDocument& FProject;
  const TXmlNode FArticle;
  const QString FTemplateFile, FTemplateType;
  const bool FIsAssistant;
  TPageContent FPhotos;
  // No method reads it, so it can act only through its constructor and destructor. Declared before
  // FDocument, it exists before the document and outlives it.
  const TdtpCreateTemplate FReadsNoPictures;
  TdtpDocument FDocument;
};

// Shared by ProjectPathCreate, which writes it, and IsNameOfNewProject, which reads it back; with
// another format, folders named before would no longer be recognised.
constexpr char NameTimeFormat[] = "yyMMddHHmmss";

/// "ALB_241231235959"
bool IsNameOfNewProject(const QString& name) {
  // The position is compared first: without an underscore it is -1, and the range for all_of would
  // be invalid. "ALBUM_241231235959" fails here, and a thirteenth month fails the date.
  const qsizetype product = name.indexOf('_');
  const auto isCapital = [](QChar letter) { return letter >= u'A' && letter <= u'Z'; };
  return product == 3 && std::all_of(name.begin(), name.begin() + product, isCapital) &&
         QDateTime::fromString(name.mid(product + 1), NameTimeFormat).isValid();
}

bool HoldsOnlyOldPhotos(const QString& folder, const QDateTime& now) {
  const std::vector<TFolderEntry> entries = ListEntries(folder);
  const auto isOldFolder = [&](const TFolderEntry& entry) {
    return entry.IsFolder && !entry.IsLink && (entry.Name == "Images" || entry.Name == "Thumbnails") &&
           HasRested(folder + '/' + entry.Name, now);
  };
  // Exactly the two photo folders may lie there. A third entry, or a link in place of a folder,
  // keeps the whole from being deleted.
  return HasRested(folder, now) && entries.size() == 2 && std::ranges::all_of(entries, isOldFolder);
}

}  // namespace

bool ProjectPathCreate() {
  using Variables::Project;
  PortalTools::CheckProjectsPath();
  const QString projects = CatalogueDocuments::Settings().GetProjectsPath();
  QDateTime stamp = QDateTime::currentDateTime();
  QString name;
  // Tries second after second until neither file nor folder has the name, as a folder can exist
  // without its file. If 241231235959 is taken, 250101000000 comes next.
  do {
    name = Variables::Select.Product + '_' + stamp.toString(NameTimeFormat);
    stamp = stamp.addSecs(1);
  } while (FileExists(projects + name + ".prj") || FolderExists(projects + name));
  // A refused name leaves Variables::Project as it was.
  if (!IsPlainName(name)) return false;
  Project.SetName(name);
  Project.SetPatch(projects);
  Project.FileName = projects + name + ".prj";
  if (CreateFolder(projects + name + "/Images") && CreateFolder(projects + name + "/Thumbnails")) return true;
  RemoveChildFolder(projects, name);
  return false;
}

QString ProjectCreate(const std::vector<TNewProjectImage>& images, const QString& templateFile,
                      bool assistant, const QString& additiveIds, const QString& additiveValues) {
  using Variables::Project;
  const QString module = "CreativeEditorTools.ProjectCreate";
  const auto log = TDefaultLogger::GetInstance();
  log->Info(module,
            Format("Template:\"%s\"|Assistant:%s|attributes:\"%s\"|values:\"%s\",BEGIN",
                   {templateFile, QString(assistant ? "True" : "False"), additiveIds, additiveValues}));
  // Set before the document is built, because the builder hands this name to AddAccessories.
  Project.FileName = Project.GetPatch() + Project.GetName() + ".prj";
  if (FileExists(Project.FileName))
    Raise(EFileAlreadyExists("Project already exists", TSource(Project.FileName)), TRaisedIn(module));

  const auto project = NewProjectFile(images, templateFile, assistant, additiveIds, additiveValues);
  const QString datFile = ProjectPaths::DatFileOf(Project.FileName);
  CreateFolder(FolderOf(datFile));
  TNewDocumentBuilder(*project, images, templateFile, assistant).Build().SaveToFile(datFile);
  log->Info(module, "file " + datFile + " created");
  // Last, for it is this file that makes a folder a project.
  SaveProjectFile(*project, Project.FileName, module);
  log->Info(module, "file " + Project.FileName + " created");
  log->Info(module, "FINISHED");
  return datFile;
}

bool ProjectPathDelete() {
  const QString name = Variables::Project.GetName();
  const QString projects = CatalogueDocuments::Settings().GetProjectsPath();
  if (!IsPlainName(name)) return false;
  // The file goes first; if that fails, the folder with its photos is left alone.
  if (RemoveFile(projects + name + ".prj") && RemoveChildFolder(projects, name)) return true;
  // Made for the log line below and not thrown. It takes errno before the logging calls, which
  // could change it.
  const EFileError error(projects + name, "cannot be deleted", errno);
  TDefaultLogger::GetInstance()->Warn(
      "CreativeEditorTools.ProjectPathDelete",
      Format("Error (%s) with message \"%s\" on deleting project with name \"%s\" from projectspath \"%s\". "
             "GetLastError: %d",
             {ExceptionClassName(error), ExceptionMessage(error), name, projects, error.SystemError()}));
  return false;
}

void DeleteAbandonedFolders(const QString& projectsFolder, const QDateTime& now) {
  const QString projects = WithTrailingSlash(projectsFolder);
  for (const TFolderEntry& entry : ListEntries(projects)) {
    // One failed test keeps the folder. The project's file lies beside it, not inside, and
    // ProjectCreate writes it last, so a missing one points to a project that was not completed.
    if (!entry.IsFolder || entry.IsLink || !IsNameOfNewProject(entry.Name) ||
        FileExists(projects + entry.Name + ".prj") || !HoldsOnlyOldPhotos(projects + entry.Name, now))
      continue;
    const bool isDeleted = RemoveChildFolder(projects, entry.Name);
    TDefaultLogger::GetInstance()->Info(
        "CreativeEditorTools.DeleteAbandonedFolders",
        Format(isDeleted ? "Folder \"%s\" of a project that was never made was deleted"
                         : "Folder \"%s\" of a project that was never made could not be deleted",
               {entry.Name}));
  }
}

}  // namespace CreativeEditorTools
