#include "home/savedprojects/SavedProjects.h"

#include "document/model/dtpDocument.h"
#include "document/storage/dtpResource.h"
#include "foundation/core/LoggedObject.h"
#include "operations/photowall/Photowall.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"
#include "products/lookups/ArticleDescriptions.h"
#include "products/lookups/ArticleLookups.h"
#include "projects/files/ProjectChecker.h"
#include "projects/files/ProjectPaths.h"

namespace {
std::nullopt_t LeftOut(const char* reason, const QString& file) {
  TDefaultLogger::GetInstance()->Warn("frmProjects.FillDataSet", Format(reason, {file}));
  return std::nullopt;
}

TDateTime ParseProjectDate(const QString& text) {
  constexpr int dateLength = 10, fullLength = 19;
  return TextToDateTime(text.left(text.size() < fullLength ? dateLength : fullLength)).value_or(0);
}

/// One whose pages do not load is listed all the same, so that the repair can reach it.
QString DescribeSavedPhotowall(const TXmlDocument& project, const QString& datFile) try {
  const TdtpCreateTemplate withoutPhotos;
  TdtpDocument document;
  document.LoadFromFile(datFile);
  return GetPhotowallDescription(document, project);
} catch (const std::exception& error) {
  LogExceptAction("frmProjects", "FillDataSet", error, eaRemoved, datFile, llWarn);
  return PortalTools::GetProductDescription(project.Root().AttributeOr("product"));
}

std::optional<TSavedProject> ReadSavedProject(const QString& file) try {
  if (!PortalTools::CheckPrjFileSize(file))
    return LeftOut("File \"%s\" is empty. Project is not shown in project-list", file);
  const auto project = TXmlDocument::FromFile(file);
  const TXmlNode root = project->Root();
  if (!root)
    return LeftOut("Root-node in file \"%s\" does not exist. Project is not shown in project-list", file);
  const QString product = root.AttributeOr("product"), module = PortalTools::GetProductModuleAdv(product);
  if (module != "BOOK" && module != "PHOTOWALL" && module != "LASER") return std::nullopt;
  const QString datFile = ProjectPaths::DatFileOf(file);
  if (!FileExists(datFile)) return LeftOut("File \"%s\" does not exist.", datFile);
  return TSavedProject{
      .File = file,
      .Product = product,
      .Article = root.AttributeOr("article"),
      .Description = root.AttributeOr("description"),
      .ProductDescription = module == "PHOTOWALL" ? DescribeSavedPhotowall(*project, datFile)
                                                  : PortalTools::GetProductDescription(product) + ' ' +
                                                        PortalTools::GetDescriptionAdv(*project, true),
      .Size = FolderSize(FolderOf(datFile)),
      .Created = root.HasAttribute("created") ? ParseProjectDate(root.AttributeOr("created")) : Now(),
      .Ordered = ParseProjectDate(root.AttributeOr("transmitted")),
      .IsDescribable = root.AttributeIs("describable", "1")};
} catch (const std::exception& error) {
  LogExceptAction("frmProjects", "FillDataSet", error, eaRemoved, file, llWarn);
  return std::nullopt;
}
}  // namespace

QString TSavedProject::Id() const { return ProjectPaths::IdOf(File); }

std::vector<TSavedProject> ReadSavedProjects(const QString& projectsFolder) {
  std::vector<TSavedProject> projects;
  for (const QString& name : ListFiles(projectsFolder, "*.prj"))
    if (ProjectPaths::IsProjectId(ProjectPaths::IdOf(name)))
      if (auto project = ReadSavedProject(WithTrailingSlash(projectsFolder) + name))
        projects.push_back(std::move(*project));
  return projects;
}
